#include "game/screens/friends/FriendAddConfirmUILayer.h"

#include "game/models/friends/FriendModel.h"

namespace game {

FriendAddConfirmUILayer::FriendAddConfirmUILayer(std::uint32_t uin)
    : UIBaseLayer({.type = UI_TYPE_FRIEND_ADD_CONFIRM,
                   .popUp = true,
                   .replace = true,
                   .bgNameForSideHide = "Img_AddBg"},
                  {.layout = "UI/FriendAddUI/FriendAddConfirmUI.csb",
                   .widgets = {{"txt_context", &m_field},
                               {"btn_send", &FriendAddConfirmUILayer::OnBtnSendClick},
                               {"Btn_Close", &FriendAddConfirmUILayer::Hide}}}),
      m_uin(uin) {}

void FriendAddConfirmUILayer::OnBtnSendClick() {
    auto& friends = FriendModel::GetInstance();
    friends.ReqOperGameFriend(m_uin, FriendOper::Apply, engine::textOf(m_field));
    friends.ReqGetGameFriend();
    Hide();
}

}  // namespace game
