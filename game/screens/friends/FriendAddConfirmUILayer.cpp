/*
 * Takes the line that goes with a request for friendship, keeps it within what the message can
 * carry while he types, and sends it to the player whose number the constructor got. It then asks
 * for the friend list again and closes without waiting for either answer.
 */
#include "game/screens/friends/FriendAddConfirmUILayer.h"

#include "game/bridge/community/CommunityCommands.h"
#include "game/models/friends/FriendModel.h"
#include "game/shell/screens/ways/Players.h"
#include "hall/platform/text/Utf8.h"

namespace game {

FriendAddConfirmUILayer::FriendAddConfirmUILayer(std::uint32_t uin)
    : UIBaseLayer({.type = UI_TYPE_FRIEND_ADD_CONFIRM,
                   .popUp = true,
                   .replace = true,
                   .bgNameForSideHide = "Img_AddBg"},
                  {.layout = "UI/FriendAddUI/FriendAddConfirmUI.csb",
                   .widgets = {{"txt_context", &m_field, &FriendAddConfirmUILayer::OnContentChanged},
                               {"btn_send", &FriendAddConfirmUILayer::OnBtnSendClick},
                               {"Btn_Close", &FriendAddConfirmUILayer::Hide}}}),
      m_uin(uin) {}

// He sees what the other will read.
void FriendAddConfirmUILayer::OnContentChanged(engine::TextField& field, engine::TextField::Edit) {
    // The last byte of szApply is left for the ending zero. Bytes are counted, not letters: a
    // common Chinese character takes three in UTF-8.
    constexpr std::size_t kMostBytes = sizeof(TCMD_OPER_GAME_FRIEND::szApply) - 1;
    if (field.text().size() > kMostBytes)
        field.setText(std::string(ZKGPlatform::CutUtf8(field.text(), kMostBytes)));
}

void FriendAddConfirmUILayer::OnBtnSendClick() {
    auto& friends = FriendModel::GetInstance();
    // An empty line is sent as well.
    friends.ReqOperGameFriend(m_uin, FriendOper::Apply, m_field->text());
    friends.ReqGetGameFriend();
    Hide();
}

}  // namespace game
