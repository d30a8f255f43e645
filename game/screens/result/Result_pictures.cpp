/*
 * Sets up named pictures of the screens after a game. Each entry is a function that writes made-up
 * data into the shared models, opens a screen and, for the result, posts the notice that the
 * profile has come. showMe and endGame are the building blocks: the first writes the player
 * himself, the second the table, the opponents and the outcome. Functions such as after and
 * withBonuses do not act at once but return a function, so kResult can hold them until a picture
 * is wanted.
 */
#include "game/board/messages/GameManager.h"
#include "game/board/model/ChessLogic.h"
#include "game/board/result/GameResultModel.h"
#include "game/models/MatchModel.h"
#include "game/models/player/DisplayNick.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/ranks/RankListManager.h"
#include "game/models/tutorial/NewbieModel.h"
#include "game/notices/Players.h"
#include "game/notices/Table.h"
#include "game/playing/Playing.h"
#include "game/screens/result/GameReportUILayer.h"
#include "game/screens/result/JunxianUpUILayer.h"
#include "game/screens/result/LevelUpUILayer.h"
#include "game/settings/player/TableSession.h"
#include "game/shell/screens/Pictures.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/AroundGame.h"

namespace game {
namespace {

constexpr const char* kNames[] = {"", "赵子龙", "千里走单骑", "小红帽大战狼外婆"};
// By seat, as in a won game. The sign in endGame turns them round for a lost one, so -600 becomes
// 600, and makes them zero for a drawn one.
constexpr std::int32_t kWorth[] = {1200, 800, -600, -1400};

// Others sit at the table, and the game is over.
void endGame(GameRoomType room, int result) {
    auto& players = PlayerModel::GetInstance();
    auto& board = ChessLogic::Singleton();
    auto& table = TableSession::GetInstance();
    auto& model = GameResultModel::GetInstance();
    // Side and room come first, since GetSideBySeat is asked below and its answer depends on them.
    board.SetMySide(0);
    board.SetRoomType(room);

    table.m_nGameRoomType = room;
    // Init runs before anything is written to lastGame, so that it cannot undo what follows.
    model.Init();
    model.setAllResult(0, result);
    NOTIFY_GAME_END& end = model.lastGame.gameEnd;
    // 0 is drawn and 1 is won; any other result counts as lost.
    const int sign = result == 0 ? 0 : result == 1 ? 1 : -1;
    for (int seat = 0; seat < SideCount; ++seat) {
        // In the flip room the seat number is itself the side. Elsewhere the board translates, and
        // a seat without a side falls back to 0.
        const SIDE side = room == ROOM_FANFAN ? seat : board.GetSideBySeat(seat).value_or(0);
        const std::uint32_t uin = seat == 0 ? players.GetMyUin() : 90000 + seat;
        end.ScoreChange[seat] = kWorth[seat] * sign;
        end.ExpChange[seat] = 20 + seat * 5;
        // The session goes by side and the finished game by seat. With the same uin in all three,
        // nobody appears to have left.
        table.m_adwSeatUin[side] = table.m_adwSeatUinKept[side] = model.lastGame.players[seat] = uin;
        // Seat 0 is the player himself, whose profile showMe writes.
        if (seat == 0) continue;
        PlayerOnlineInfo& player = players.AddPlayerInfo(uin);
        player.strDisplayNick = kNames[seat];
        // Seats 1 to 3 get 900, 1800 and 2700 points, and membership levels 4, 8 and 12, so that
        // their rows differ.
        player.iJQMilitaryRankScore = player.iFFQMilitaryRankScore = 900 * seat;
        player.iVipLevel = seat * 4;
    }
    end.lMilitaryRankScore[0] = 18 * sign;
    if (result == 1) end.lWinFlag[0] = 3;
    if (result == 1) end.bonuses[0] = {12, 4, 2, 0, 0, 0, 0};
}

void showMe(int score) {
    auto& players = PlayerModel::GetInstance();
    PlayerOnlineInfo& me = players.AddPlayerInfo(players.GetMyUin());
    // Both scores are set alike, so it does not matter here which variant is played.
    me.iJQMilitaryRankScore = me.iFFQMilitaryRankScore = score;
    me.iLevel = 12;
}

auto after(GameRoomType room, int result) {
    return [room, result] {
        showMe(1350);
        endGame(room, result);
        // The notice has to come after the opening, as it is the open screen that takes the
        // profile up.
        openScreen(ways::GameResult);
        engine::notices().post(NOTIFY_UPDATE_GAMERESULT);
    };
}

// A ranked one, before which he has stood there.
auto afterMatch(MatchStand stand, int result, int stars) {
    return [=] {
        showMe(1350);
        auto& players = PlayerModel::GetInstance();
        PlayerOnlineInfo& me = players.AddPlayerInfo(players.GetMyUin());
        me.iPlatformLogin = 2;  // by Zank, which adds nothing here
        auto& mine = me.stMatchInfo.astMatchInfoData[0];
        mine.iMatchCurrRank = stand.rank;
        mine.iMatchCurrStar = stand.stars;
        endGame(ROOM_SIGUO_ANQI, result);
        // Written after endGame, because Init in there comes first. stand is the rank before the
        // game, and stars is the change, which may be negative.
        GameResultModel::GetInstance().lastGame.gameEnd.stStar[0] = stars;
        // The scene is that of a match only while the screen opens, and is set back before the
        // notice, so that the next picture does not start as a match.
        TableSession::GetInstance().setCurGameSceneID(MatchModel::kScene);
        openScreen(ways::GameResult);
        TableSession::GetInstance().setCurGameSceneID(0);
        engine::notices().post(NOTIFY_UPDATE_GAMERESULT);
    };
}

auto upright(std::function<void()> open) {
    return [open] {
        static std::optional<Playing> flipVariant;
        // The flip variant has to be on while open runs, since the screens choose their layout by
        // it. If open throws, the old value stays, and the next emplace replaces it.
        flipVariant.emplace(Play::FlipVariant);
        open();
        flipVariant.reset();
    };
}

void leaveOne() {
    after(ROOM_SIGUO_ANQI, 2)();
    // Seat 1 wants to go on and seat 2 leaves. Both notices need the open screen, whose rows carry
    // the bubbles.
    engine::notices().post(NOTIFY_QIPAO_SEATID, 1);
    engine::notices().post(NOTIFY_RECONNECTOK_PLAYERSTAND, 2);
}

// Cards, a membership and the service by which he came have made it more. A finger rests on the sum.
auto withBonuses(GameRoomType room, bool isExplained) {
    return [=] {
        showMe(1350);
        auto& players = PlayerModel::GetInstance();
        PlayerOnlineInfo& me = players.AddPlayerInfo(players.GetMyUin());
        me.iVipLevel = 5;
        // Two bits, so that he counts as having come by both services.
        me.iPlatformLogin = 2 | 4;
        endGame(room, 1);
        auto& end = GameResultModel::GetInstance().lastGame.gameEnd;
        // Replaces the shorter list that endGame wrote for a win, so it must stand after that
        // call.
        end.bonuses[0] = {12, 4, 2, 1, 12, 0, 3, 0, 5, 6, 0, 20};
        // Adds a bit and keeps those that endGame has set.
        end.lWinFlag[0] |= 1 << 18;
        openScreen(ways::GameResult);
        engine::notices().post(NOTIFY_UPDATE_GAMERESULT);
        // The explanation is switched directly, as no touch takes place here; this works only once
        // the screen is open.
        UIManager::GetInstance().GetUILayer(UI_TYPE_GAME_RESULT)->find("tips")->setVisible(isExplained);
    };
}

void levelUp() {
    showMe(1350);
    // GetMyInfo is dereferenced, so showMe has to add the profile first.
    openScreen<LevelUpUILayer>(*PlayerModel::GetInstance().GetMyInfo(),
                               std::vector<ItemCount>{{2004000003, 500}});
}

void promote() {
    showMe(1700);
    openScreen<JunxianUpUILayer>();
}

auto overtake(int place) {
    return [place] {
        showMe(1350);
        auto& players = PlayerModel::GetInstance();
        players.AddPlayerInfo(90001).strDisplayNick = displayNick(kNames[3]);
        players.AddPlayerInfo(90001).iLevel = 15;
        // He stands one place before the friend, with 18 against 17.
        Ranking week{.myPlace = place};
        week.players = {{.place = place, .uin = players.GetMyUin(), .value = 18},
                        {.place = place + 1, .uin = 90001, .value = 17}};
        // Both lists get the same week, so that the news is there in either variant.
        for (const auto list : {RANK_FRIENDS_WEEK, RANK_FRIENDS_FLIP_WEEK})
            RankListManager::GetInstance().OnResponseRelationRankDate(list, week);
        openScreen(ways::FriendOvertaken);
    };
}

void report() {
    GameData game;
    game.kills = 9;
    game.reportRecord = {0, 0, 1, 0, 1, 0, 1, 0, 1, 2, 0, 1, 0, 2};
    game.reportScore = {190, 50, 240};
    openScreen<GameReportUILayer>(game);
}

// Late enough for the movements to have ended. Pictures of something still moving give an earlier
// moment of their own, such as 0.6 or 2.15 seconds.
constexpr Pictures::Manner kDone{.after = 3.6f};

const Pictures kResult = {
    "result",
    {
        {"two, won", after(ROOM_DANTIAO_ANQI, 1), kDone},
        {"two, lost", after(ROOM_DANTIAO_ANQI, 2), kDone},
        {"two, drawn", after(ROOM_DANTIAO_ANQI, 0), kDone},
        {"four, won", after(ROOM_SIGUO_ANQI, 1), kDone},
        {"four, lost, others go on", leaveOne, kDone},
        {"four, drawn", after(ROOM_SIGUO_ANQI, 0), kDone},
        {"two, won for the first time",
         [] {
             // The flag must be set before the result opens. after only returns a function, hence
             // the second pair of brackets that runs it.
             NewbieModel::GetInstance().m_nGuideFlag = GUIDE_REWARDED;
             after(ROOM_DANTIAO_ANQI, 1)();
         },
         kDone},
        {"four, coming in", after(ROOM_SIGUO_ANQI, 1), {.after = 0.6f}},
        {"bonuses", withBonuses(ROOM_DANTIAO_ANQI, false), kDone},
        {"bonuses explained", withBonuses(ROOM_SIGUO_ANQI, true), kDone},
        {"flip variant, bonuses", upright(withBonuses(ROOM_FANFAN, false)), kDone},
        {"flip variant, bonuses explained", upright(withBonuses(ROOM_FANFAN, true)), kDone},
        {"match, star won", afterMatch({3, 1}, 1, 1), kDone},
        {"match, star flies in", afterMatch({3, 1}, 1, 1), {.after = 2.15f}},
        {"match, star lost", afterMatch({3, 2}, 2, -1), {.after = 2.3f}},
        {"match, promoted", afterMatch({3, 3}, 1, 1), kDone},
        {"match, degraded", afterMatch({4, 0}, 2, -1), kDone},
        {"match, at the top", afterMatch({9, 41}, 1, 1), kDone},
        {"match, drawn", afterMatch({5, 2}, 0, 0), kDone},
        {"flip variant, won", upright(after(ROOM_FANFAN, 1)), kDone},
        {"flip variant, lost", upright(after(ROOM_FANFAN, 2)), kDone},
        {"flip variant, drawn", upright(after(ROOM_FANFAN, 0)), kDone},
        {"new level", levelUp},
        {"new rank", promote},
        {"new rank, upright", upright(promote)},
        {"friend overtaken", overtake(3)},
        {"friend overtaken, changing places", overtake(1), {.after = 0.55f}},
        {"friend overtaken, upright", upright(overtake(12))},
        {"report", report},
    },
};

}  // namespace
}  // namespace game
