/*
 * Makes a card for each room of a kind and decides what a touch on it does. OnRoomClick takes a
 * touch past the pause, the lock and the purse before m_chosen gets the scene. A purse of 0 takes
 * a detour: WaitForPurse asks for the coins, and either OnPurse or a time-out goes on with
 * m_wanted. The numbers of players are asked for by AskWhoPlays and written by OnGetOnlinePlayer
 * once their arrival is announced.
 */
#include "game/screens/rooms/RoomCards.h"

#include "engine/loop/Random.h"
#include "engine/loop/Ticker.h"
#include "engine/ui/Ui.h"
#include "game/models/LoginModel.h"
#include "game/models/TimeModel.h"
#include "game/models/player/FeatureSwitches.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/room/SelectFieldModel.h"
#include "game/notices/Network.h"
#include "game/notices/Players.h"
#include "game/notices/Rooms.h"
#include "game/shell/screens/LoadingLayer.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/TipsLayer.h"
#include "game/shell/screens/ways/Store.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

constexpr const char *kPause = "EnableEnterRoomClick", *kPurse = "WaitForPurse";

// Gives 0 for an unknown player too, so 0 coins can't be told from a profile that is still on its
// way.
std::int64_t myCoins() {
    const PlayerOnlineInfo* me = PlayerModel::GetInstance().GetMyInfo();
    return me ? me->llCoin : 0;
}

bool isLocked(const TPVPMatchCfg& room) {
    return room.locked >= 1 && !FeatureSwitches::GetInstance().m_bOpenAllRoom;
}

}  // namespace

RoomCards::RoomCards(engine::ListView& list, int roomKind, std::string pictures, Chosen chosen)
    : m_list(list), m_pictures(std::move(pictures)), m_chosen(std::move(chosen)) {
    // The template has to be taken while the first item is still in the list.
    m_list.setTemplate(m_list.item(0));
    m_list.removeItems();
    for (const TPVPMatchCfg* room : SelectFieldModel::GetInstance().GetMatchCfgVector(roomKind)) {
        m_scenes.push_back(room->sceneId);
        if (engine::Node* card = m_list.addCopy()) ShowRoom(*card, *room);
    }
    engine::notices().observe(this, NOTIFY_ON_GET_ONLINE_PLAYERINFO, [this] { OnGetOnlinePlayer(); });
    engine::notices().observe(this, NOTIFY_ONRECONNECTINCHOOSEPLAYSCENE, [this] { AskWhoPlays(); });
    engine::notices().observe(this, NOTIFY_ON_COIN_CHANGE, [this] { OnPurse(); });
    AskWhoPlays();
}

void RoomCards::AskWhoPlays() const {
    if (!m_scenes.empty()) LoginModel::GetInstance().ReqOnlinePlayerNum(m_scenes);
}

void RoomCards::ShowRoom(engine::Node& card, const TPVPMatchCfg& room) {
    engine::setPicture(
        &card, m_pictures + (isLocked(room) ? "lock_" : "") + std::to_string(room.roomIndex) + ".png");
    engine::setText(card.find("TextMoney"), std::to_string(room.baseCoins) + textOf("coinText"));
    engine::setText(card.find("TextLimitRate"), std::to_string(room.limitRate) + "%");
    engine::show(card.find("ImageLimit"), room.limitRate >= 1);
    engine::show(card.find("ImageNoLimit"), room.limitRate < 1);
    // Keeps the scene, not the room's index, which only picks the picture. The lock is looked up
    // again at the touch, so a switch opened later counts although the card isn't redrawn.
    engine::onClick(&card, [this, scene = room.sceneId](engine::Widget&) { OnRoomClick(scene); });
}

// Nobody likes an empty room.
void RoomCards::OnGetOnlinePlayer() {
    for (int i = 0; i < int(m_scenes.size()); ++i) {
        const auto players = LoginModel::GetInstance().GetOnlineNumber(m_scenes[i]);
        // No answer about this room yet: its card keeps the text it has.
        if (!players) continue;
        // 46 players at a factor of 0.5 show as 23. A single one at 0.5 is cut to 0, and then the
        // dice give a number.
        const int shown = int(TimeModel::GetInstance().GetOnlineNumTimes(m_scenes[i]) * float(*players));
        engine::setText(engine::find(m_list.item(i), "TextRoomPeople"),
                        std::to_string(shown ? shown : engine::dice().between(1, 9)));
    }
}

void RoomCards::OnRoomClick(std::int32_t scene) {
    if (engine::ticker().runs(this, kPause)) return;
    // The timer does nothing; that it runs is what holds off further touches. It starts before the
    // checks below, so a touch that leads nowhere counts too.
    if (m_fPause > 0) engine::ticker().once(this, kPause, m_fPause, [](float) {});
    const TPVPMatchCfg* room = SelectFieldModel::GetInstance().GetMatchCfg(scene);
    if (!room) return;
    if (isLocked(*room)) return TipsLayer::showTips(textOf("game_waitTips"));
    if (myCoins() == 0) return WaitForPurse(scene);
    if (CheckCoin(*room)) m_chosen(scene);
}

// A purse that hasn't come yet looks like an empty one. If none comes, the room decides.
void RoomCards::WaitForPurse(std::int32_t scene) {
    constexpr float kPatience = 10;
    m_wanted = scene;
    engine::ticker().once(this, kPurse, kPatience, [this](float) {
        LoadingLayer::HideLoadingLayer();
        m_chosen(m_wanted);
    });
    // Lasts a second longer than the timer, so it is the time-out above that ends the wait.
    LoadingLayer::ShowLoadingLayer(kPatience + 1);
    // Asked last, when the timer already runs: without it OnPurse ignores the notice.
    PlayerModel::GetInstance().ReqGetCoin();
}

void RoomCards::OnPurse() {
    if (!engine::ticker().runs(this, kPurse)) return;
    // Otherwise the time-out would choose the room once more.
    engine::ticker().cancel(this, kPurse);
    LoadingLayer::HideLoadingLayer();
    const TPVPMatchCfg* room = SelectFieldModel::GetInstance().GetMatchCfg(m_wanted);
    if (room && CheckCoin(*room)) m_chosen(m_wanted);
}

// Who has too few is asked whether he wants some.
bool RoomCards::CheckCoin(const TPVPMatchCfg& room) {
    // With minCoins at 500, 500 coins pass and 499 bring up the question.
    if (myCoins() >= room.minCoins) return true;
    MessageBoxUILayer::Ask(
        textOf("selectcoinless"), this, [] { openScreen(ways::Recharge, RECHARGE_TAB_COIN); },
        textOf("buyText") + textOf("coinText"));
    return false;
}

}  // namespace game
