// The last moment of a game before its result, whatever has ended it. The table is the real one; what happens there is
// told to it as by a room.
#include "engine/loop/Ticker.h"
#include "engine/scene/Stage.h"
#include "game/board/messages/GameManager.h"
#include "game/models/player/PlayerModel.h"
#include "game/settings/player/TableSession.h"
#include "game/shell/screens/Pictures.h"
#include "game/shell/screens/ways/Table.h"

namespace game {
namespace {

constexpr const char* kNames[] = {"", "小红帽", "千里走单骑...", "老赵"};

ChessLogic& logic() {
    return ChessLogic::Singleton();
}

void tell(const GameEvent& event) {
    GameManager::GetInstance().HandleGameEvent(event);
}

// Sides are those of the board: of two, the other is 2.
void sitDown(GameRoomType room) {
    auto& players = PlayerModel::GetInstance();
    auto& session = TableSession::GetInstance();
    session.m_nGameRoomType = room;
    session.setCurGameSceneID(room == ROOM_DANTIAO_ANQI ? 10087 : 11087);
    session.m_adwSeatUin = {};
    for (const SIDE side : sidesOf(room)) {
        session.m_adwSeatUin[side] = side == 0 ? players.GetMyUin() : 10100 + side;
        if (side != 0) players.AddPlayerInfo(10100 + side).strDisplayNick = kNames[side];
    }
    session.m_adwSeatUinKept = session.m_adwSeatUin;
}

// I play blue, and it is my turn.
void play(GameRoomType room) {
    constexpr int kSteps = 60;  // enough for a draw to count
    sitDown(room);
    openScreen(ways::Table);
    tell(PLAYER_INFO{0});
    tell(NOTIFY_GAME_BEGIN{0});
    tell(NOTIFY_LEFT_TIME{.seconds = 12, .steps = kSteps, .side = 0});
}

// By then the real room has answered that the player of the picture before has left.
void later(std::function<void()> what) {
    engine::ticker().once(engine::stage().scene(), "ending", 2, [what](float) {
        sitDown(TableSession::GetInstance().m_nGameRoomType);
        what();
    });
}

void end(int mine, int kind = 0) {
    NOTIFY_GAME_END end{.endKind = kind};
    end.result[0] = mine;
    tell(end);
}

// The second chair of two is called 1.
auto isOut(GameRoomType room, SIDE chair, GAME_OVER_TYPE how, std::optional<int> mine) {
    return [=] {
        play(room);
        later([=] {
            tell(NOTIFY_GAME_OVER{.side = chair, .overType = how});
            if (mine) end(*mine);
        });
    };
}

void takeFlag() {
    play(ROOM_DANTIAO_ANQI);
    later([] {
        const Tuple from{8, 11}, to{7, 0};
        const WndCell start = logic().GetChessPosWNDByLocal(from), flag = logic().GetChessPosWNDByLocal(to);
        tell(MOVE_RESULT{.MoveType = MOVE_TAKES,
                         .x = start.x,
                         .y = start.y,
                         .xTo = flag.x,
                         .yTo = flag.y,
                         .iSeqID = 1,
                         .path = {start, flag}});
        tell(NOTIFY_GAME_OVER{.side = 1, .overType = GAME_OVER_MOVE});
        end(1);
    });
}

auto isDrawn(const GameEvent& before) {
    return [before] {
        play(ROOM_DANTIAO_ANQI);
        later([before] { tell(before), end(0, NOTIFY_GAME_END::Drawn); });
    };
}

constexpr GameRoomType kTwo = ROOM_DANTIAO_ANQI, kFour = ROOM_SIGUO_ANQI;
constexpr int kWon = 1, kLost = 2;
constexpr Pictures::Manner kSeen{.after = 3.3f}, kSeenSoon{.after = 3};

const Pictures kEndings = {
    "endings",
    {
        {"he surrenders", isOut(kTwo, 1, GAME_OVER_SURRENDER, kWon), kSeen},
        {"he runs away", isOut(kTwo, 1, GAME_OVER_ESCAPE, kWon), kSeen},
        {"he misses five turns", isOut(kTwo, 1, GAME_OVER_TIMEOUTS, kWon), kSeen},
        {"he can move nothing", isOut(kTwo, 1, GAME_OVER_MOVE, kWon), kSeenSoon},
        {"his flag is taken", takeFlag, {.after = 4.5f}},
        {"I miss five turns", isOut(kTwo, 0, GAME_OVER_TIMEOUTS, kLost), kSeen},
        {"I can move nothing", isOut(kTwo, 0, GAME_OVER_MOVE, kLost), kSeenSoon},
        {"a draw is agreed upon", isDrawn(REQ_PEACE{2}), kSeen},
        {"nothing is taken", isDrawn(SO_MSG_INFO{{}, SO_MSG_INFO::StepLimit}), kSeen},
        {"of four one runs away", isOut(kFour, 1, GAME_OVER_ESCAPE, {}), kSeen},
        {"of four one surrenders", isOut(kFour, 3, GAME_OVER_SURRENDER, kWon), kSeen},
        {"of four my partner is out", isOut(kFour, 2, GAME_OVER_TIMEOUTS, kLost), kSeen},
    },
};

}  // namespace
}  // namespace game
