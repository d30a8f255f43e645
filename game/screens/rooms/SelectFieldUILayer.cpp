#include "game/screens/rooms/SelectFieldUILayer.h"

#include "engine/loop/Clock.h"
#include "engine/scene/Action.h"
#include "game/models/LoginModel.h"
#include "game/models/NetStatusWatchModel.h"
#include "game/models/TimeModel.h"
#include "game/models/player/FeatureSwitches.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/room/SelectFieldModel.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/TipsLayer.h"
#include "game/sound/SoundManager.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

// By GameRoomType.
constexpr const char* kTitles[] = {"AtlasHome/sp_title_siguoanqi.png", "AtlasHome/sp_title_siguomingqi.png",
                                   "AtlasHome/sp_title_dantiaoanqi.png"};

bool isLocked(const TPVPMatchCfg& room) {
    return room.locked >= 1 && !FeatureSwitches::GetInstance().m_bOpenAllRoom;
}

void slideIn(engine::Node* node, engine::Vec2 from) {
    if (!node) return;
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
           .notices = {{NOTIFY_ON_ENTER_ROOM_SUCCESS, &SelectFieldUILayer::Hide},
                       {NOTIFY_ON_GET_ONLINE_PLAYERINFO, &SelectFieldUILayer::OnGetOnlinePlayer}}}) {
    TableSession::GetInstance().m_nGameRoomType = GameRoomType(list.roomType);
}

void SelectFieldUILayer::Start() {
    constexpr int kPatience = 5;
    m_bar.emplace(*FindChildNode("TopBar"));
    RefreshView();
    PlayFadeInAnimation();
    if (!m_scenes.empty()) LoginModel::GetInstance().ReqOnlinePlayerNum(m_scenes);
    NetStatusWatchModel::GetInstance().AddWatchInfo(CS_TAMBOHALL_QUERY_PERSONAL_INFO,
                                                    SC_TAMBOHALL_PERSONAL_INFO, kPatience, this);
    PlayerModel::GetInstance().ReqGetCoin();
}

void SelectFieldUILayer::OnDestroy() {
    NetStatusWatchModel::GetInstance().RemoveWatchInfo(this);
}

void SelectFieldUILayer::PlayFadeInAnimation() {
    slideIn(FindChildNode("TopBar"), {0, 200});
    slideIn(FindChildNode("bg_SelectBack"), {0, -300});
}

// --- the cards

void SelectFieldUILayer::RefreshView() {
    const auto& model = SelectFieldModel::GetInstance();
    const int type = model.m_eGameRoomType;
    if (type >= 0 && type < int(std::size(kTitles)))
        engine::setPicture(FindChildNode("img_RoomTypeTag"), kTitles[type]);

    m_listView->setTemplate(m_listView->item(0));
    m_listView->removeItems();
    for (const TPVPMatchCfg* room : model.GetMatchCfgVector(type + 1)) {
        m_scenes.push_back(room->sceneId);
        if (engine::Node* card = m_listView->addCopy()) ShowRoom(*card, *room);
    }
    CentreRooms();
}

void SelectFieldUILayer::ShowRoom(engine::Node& card, const TPVPMatchCfg& room) {
    const std::string number = std::to_string(room.roomIndex);
    engine::setPicture(&card,
                       (isLocked(room) ? "Texture/sg_room_lock_" : "Texture/sg_room_") + number + ".png");
    engine::setText(card.find("TextMoney"), std::to_string(room.baseCoins) + textOf("coinText"));
    engine::setText(card.find("TextLimitRate"), std::to_string(room.limitRate) + "%");
    engine::show(card.find("ImageLimit"), room.limitRate >= 1);
    engine::show(card.find("ImageNoLimit"), room.limitRate < 1);
    engine::onClick(&card, [this, scene = room.sceneId](engine::Widget&) { OnRoomClick(scene); });
}

// Where there are too few to fill the list.
void SelectFieldUILayer::CentreRooms() {
    const engine::Node* last = m_listView->item(m_listView->count() - 1);
    if (!last) return;
    const float end = last->position().x + last->size().width * (1 - last->anchor().x);
    m_listView->setSize({std::min(end, m_listView->size().width), m_listView->size().height});
}

void SelectFieldUILayer::OnGetOnlinePlayer() {
    for (int i = 0; i < int(m_scenes.size()); ++i) {
        const auto players = LoginModel::GetInstance().GetOnlineNumber(m_scenes[i]);
        if (!players) continue;
        const int shown = int(TimeModel::GetInstance().GetOnlineNumTimes(m_scenes[i]) * float(*players));
        engine::setText(engine::find(m_listView->item(i), "TextRoomPeople"),
                        std::to_string(shown ? shown : engine::dice().between(1, 9)));
    }
}

// --- what the player does

void SelectFieldUILayer::OnRoomClick(std::int32_t scene) {
    auto& model = SelectFieldModel::GetInstance();
    const TPVPMatchCfg* room = model.GetMatchCfg(scene);
    if (!room) return;
    if (isLocked(*room)) return TipsLayer::showTips(textOf("game_waitTips"));
    if (!CoinNumJudge(room->minCoins)) return;
    model.SetFanfanMode(false);
    model.ReqEnterGame(scene);
}

bool SelectFieldUILayer::CoinNumJudge(int least) {
    const PlayerOnlineInfo* me = PlayerModel::GetInstance().GetMyInfo();
    if ((me ? me->llCoin : 0) >= least) return true;
    MessageBoxUILayer::ShowMessage({.text = textOf("selectcoinless"),
                                    .ok = textOf("buyText") + textOf("coinText"),
                                    .cancel = textOf("cancelText"),
                                    .answer = {this, [](int button) {
                                                   if (button == MessageBoxUILayer::kOk)
                                                       openScreen(ways::Recharge, RECHARGE_TAB_COIN);
                                               }}});
    return false;
}

void SelectFieldUILayer::OnBtnGoBackClick() {
    SoundManager::playSoundWithFilePath("music/selectBack.mp3");
    Hide();
    openScreen(ways::Home);
}

}  // namespace game
