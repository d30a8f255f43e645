/*
 * Prepares the search for opponents in its different rooms and stages so that each can be drawn.
 * An entry pairs a name with a function that fills the models and opens the screen, and with the
 * seconds to wait: 1.6 is still within the way back's three, 3.4 is past them. What the screen
 * reads has to be set before it opens, and success can be reported only once it is open.
 */
#include "game/board/model/ChessLogic.h"
#include "game/models/friends/FriendModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/room/MatchingScreen.h"
#include "game/models/room/SelectFieldModel.h"
#include "game/shell/screens/Pictures.h"
#include "game/shell/screens/ways/AroundGame.h"

namespace game {
namespace {

constexpr std::uint32_t kOthers[] = {20001, 20002, 20003};

// Seats three known players after mine. They differ on purpose: levels 9, 10 and 11, VIP levels 0,
// 6 and 12, and the last has no name.
void meetOthers() {
    constexpr const char* kNames[] = {"常胜将军", "小红", ""};
    auto& session = TableSession::GetInstance();
    ChessLogic::Singleton().SetMySide(0);
    session.m_adwSeatUin = {PlayerModel::GetInstance().GetMyUin(), kOthers[0], kOthers[1], kOthers[2]};
    for (int i = 0; i < 3; ++i) {
        PlayerOnlineInfo& player = PlayerModel::GetInstance().AddPlayerInfo(kOthers[i]);
        player.strDisplayNick = kNames[i];
        player.iLevel = 9 + i;
        player.iVipLevel = i * 6;
        player.bHasPersonalInfo = true;
    }
}

// The function is run later, so it keeps copies of room and found.
auto searches(GameRoomType room, bool found = false) {
    return [=] {
        TableSession::GetInstance().m_nGameRoomType = room;
        TableSession::GetInstance().setCurGameSceneID(11087);
        SelectFieldModel::GetInstance().SetFanfanMode(room == ROOM_FANFAN);
        if (found) meetOthers();
        openScreen(ways::Matching);
        if (found) openMatching()->ShowMatchSuccess([] {});
    };
}

// The friend sits at index 2, opposite. Success isn't reported, so the search goes on for the
// other two.
void searchesWithFriend() {
    meetOthers();
    FriendModel::GetInstance().m_groupMember.dwUin = kOthers[1];
    searches(ROOM_SIGUO_MINGQI)();
}

const Pictures kMatching = {
    "matching",
    {
        {"two players", searches(ROOM_DANTIAO_ANQI), {.after = 1.6f}},
        {"two players, way back closed", searches(ROOM_DANTIAO_ANQI), {.after = 3.4f}},
        {"two players found", searches(ROOM_DANTIAO_ANQI, true), {.after = 1.5f}},
        {"four players", searches(ROOM_SIGUO_ANQI), {.after = 1.6f}},
        {"four players, one a friend", searchesWithFriend, {.after = 1.6f}},
        {"four players found", searches(ROOM_SIGUO_ANQI, true), {.after = 1.5f}},
        {"flip variant", searches(ROOM_FANFAN), {.after = 1.6f}},
        {"flip variant, found", searches(ROOM_FANFAN, true), {.after = 1.5f}},
    },
};

}  // namespace
}  // namespace game
