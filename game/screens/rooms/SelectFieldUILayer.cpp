/*
 * Shows the rooms of a mode below the player's bar and starts the way into a chosen one. Start
 * builds the bar and the cards, slides the panels in and then asks for the purse. A touch that
 * RoomCards lets through reaches OnRoomClick, which only sends the request. The screen stays until
 * NOTIFY_ON_ENTER_ROOM_SUCCESS hides it or the player goes back.
 */
#include "game/screens/rooms/SelectFieldUILayer.h"

#include "engine/scene/Action.h"
#include "game/models/NetStatusWatchModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/room/SelectFieldModel.h"
#include "game/notices/Rooms.h"
#include "game/shell/screens/ways/Home.h"
#include "game/sound/SoundManager.h"

namespace game {
namespace {

// By GameRoomType.
constexpr const char* kTitles[] = {"AtlasHome/sp_title_siguoanqi.png", "AtlasHome/sp_title_siguomingqi.png",
                                   "AtlasHome/sp_title_dantiaoanqi.png"};

void slideIn(engine::Node* node, engine::Vec2 from) {
    if (!node) return;
    // Read before the node is moved, since the slide must end here. A node at y 500 with from {0,
    // 200} starts at 700 and is back at 500 after 0.3 seconds.
    const engine::Vec2 stand = node->position();
    node->setPosition(stand + from);
    node->run(engine::moveTo(0.3f, stand));
}

}  // namespace

SelectFieldUILayer::SelectFieldUILayer(const RoomList& list)
    : UIBaseLayer(
          {.type = UI_TYPE_SELECT_FIELD, .replace = true, .showMask = false, .foregroundAutoLogin = true},
          {.layout = "UI/SelectFieldUI/SelectFieldLayer.csb",
           .widgets = {{"ListView", &m_listView},
                       {"btn_GoBack", &SelectFieldUILayer::OnBtnGoBackClick},
                       {"btn_help", opens(ways::Rules)}},
           .notices = {{NOTIFY_ON_ENTER_ROOM_SUCCESS, &SelectFieldUILayer::Hide}}}) {
    TableSession::GetInstance().m_nGameRoomType = GameRoomType(list.roomType);
}

void SelectFieldUILayer::Start() {
    constexpr int kPatience = 5;
    m_bar.emplace(NeedChildNode("TopBar"));
    RefreshView();
    PlayFadeInAnimation();
    NetStatusWatchModel::GetInstance().AddWatchInfo(CS_TAMBOHALL_QUERY_PERSONAL_INFO,
                                                    SC_TAMBOHALL_PERSONAL_INFO, kPatience, this);
    // Bar and cards listen by now, so the answer finds them.
    PlayerModel::GetInstance().ReqGetCoin();
}

void SelectFieldUILayer::OnDestroy() {
    // The watch was registered with this screen's pointer, so it has to go along with the screen.
    NetStatusWatchModel::GetInstance().RemoveWatchInfo(this);
}

void SelectFieldUILayer::PlayFadeInAnimation() {
    slideIn(FindChildNode("TopBar"), {0, 200});
    slideIn(FindChildNode("bg_SelectBack"), {0, -300});
}

void SelectFieldUILayer::RefreshView() {
    const int type = SelectFieldModel::GetInstance().m_eGameRoomType;
    // A type without a title keeps the picture of the layout.
    if (type >= 0 && type < int(std::size(kTitles)))
        engine::setPicture(FindChildNode("img_RoomTypeTag"), kTitles[type]);

    // The kinds count from 1, the types from 0: type 1 gets the second title and the rooms of kind
    // 2.
    m_rooms.emplace(*m_listView, type + 1, "Texture/sg_room_",
                    [this](std::int32_t scene) { OnRoomClick(scene); });
    CentreRooms();
}

// Where there are too few to fill the list.
void SelectFieldUILayer::CentreRooms() {
    const engine::Node* last = m_listView->item(m_listView->count() - 1);
    if (!last) return;
    // The right edge of the last card, whatever its anchor: at x 700, 200 wide and anchored at
    // 0.5, it ends at 800. A list 1000 wide shrinks to 800, one 600 wide stays as it is.
    const float end = last->position().x + last->size().width * (1 - last->anchor().x);
    m_listView->setSize({std::min(end, m_listView->size().width), m_listView->size().height});
}

void SelectFieldUILayer::OnRoomClick(std::int32_t scene) {
    auto& model = SelectFieldModel::GetInstance();
    // The mode is kept in the shared model, so it has to be set before the request goes out.
    model.SetFanfanMode(false);
    model.ReqEnterGame(scene);
}

void SelectFieldUILayer::OnBtnGoBackClick() {
    SoundManager::playSoundWithFilePath("music/selectBack.mp3");
    Hide();
    openScreen(ways::Home);
}

}  // namespace game
