/*
 * Sets the flip variant's table up in many states, each of them a scene for a picture. The helpers
 * build on one another: sitDown seats two players and opens the table, seekColours turns four
 * pieces over, and playOn settles the sides. They write straight into the shared game, session and
 * player objects, after which InitView or a posted notice makes the table show the new state.
 * playInRoom goes through the list of rooms instead.
 */
#include "engine/loop/Ticker.h"
#include "engine/scene/Stage.h"
#include "game/flip/table/FanfanGameUILayer.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/room/SelectFieldModel.h"
#include "game/notices/Flip.h"
#include "game/notices/Table.h"
#include "game/settings/player/TableSession.h"
#include "game/shell/screens/Pictures.h"
#include "game/shell/screens/ways/AtTable.h"
#include "game/shell/screens/ways/Rooms.h"

namespace game {
namespace {

constexpr std::uint32_t kOpponent = 10102;

CXGameLogic& game() {
    return CXGameLogic::GetInstance();
}
CXGameRule& rule() {
    return game().m_GameRule;
}

// Against somebody whom the player knows.
FanfanGameUILayer& sitDown(int first) {
    PlayerModel& players = PlayerModel::GetInstance();
    PlayerOnlineInfo& other = players.AddPlayerInfo(kOpponent);
    other.strDisplayNick = "千里走单骑...";
    other.iLevel = 17;
    other.iVipLevel = 5;
    other.iFFQMilitaryRankScore = 900;
    SelectFieldModel::GetInstance().SetFanfanMode(true);
    TableSession& session = TableSession::GetInstance();
    session.setCurGameSceneID(41087);
    // The player has chair 0 here and the opponent chair 1, so first = 0 lets the player begin and
    // first = 1 the opponent.
    session.m_adwSeatUin = session.m_adwSeatUinKept = {players.GetMyUin(), kOpponent, 0, 0};
    game().Initialize();
    rule().StartGame(std::uint8_t(first));
    return *openScreen<FanfanGameUILayer>();
}

void comeBack() {
    UIManager::GetInstance().Close(UI_TYPE_FANFAN_GAME);
    // The seats are emptied between closing the old table and opening the new one, so that the new
    // one starts with nobody seated.
    TableSession::GetInstance().m_adwSeatUin = TableSession::GetInstance().m_adwSeatUinKept = {};
    openScreen<FanfanGameUILayer>()->WaitForGame();
}

void flip(stBoardPos cell, eChessSide side, eChessType type) {
    // The entry belongs to the chair whose turn it is, so it is looked up before OpenChess carries
    // the turn out. The new piece goes to the front and the former front moves to second place.
    auto& latest = game().m_stLatestOpen[rule().m_ucCurChair];
    latest = {stChessNode{true, true, side, type}, latest.front()};
    rule().OpenChess(cell, side, type);
}

// Taken in turn from chair 0, the pieces come out red, red, blue, blue: each chair has one of
// either colour, so the sides are still open. InitView follows because the table was opened before
// these flips.
FanfanGameUILayer& seekColours() {
    FanfanGameUILayer& table = sitDown(0);
    flip({1, 5}, FF_SIDE_RED, FF_CHESS_MARSHAL);
    flip({3, 6}, FF_SIDE_RED, FF_CHESS_MINE);
    flip({0, 3}, FF_SIDE_BLUE, FF_CHESS_ENGINEER);
    flip({4, 8}, FF_SIDE_BLUE, FF_CHESS_BOMB);
    table.InitView();
    return table;
}

FanfanGameUILayer& playOn(eChessSide mine) {
    FanfanGameUILayer& table = seekColours();
    flip({2, 6}, FF_SIDE_BLUE, FF_CHESS_GENERAL);
    flip({2, 10}, FF_SIDE_RED, FF_CHESS_COMPANY);
    rule().m_ucDeadCount[FF_SIDE_RED] = {1, 0, 2, 0, 0, 1, 0, 0, 0, 2, 1, 0};
    // Sides go by chair, and the player has chair 0, so his comes first.
    rule().ResolveSides({mine, opponentOf(mine)});
    table.InitView();
    return table;
}

// One of whom the servers know more.
void readOfOpponent() {
    constexpr std::uint32_t kKnown = 20001;
    playOn(FF_SIDE_RED);
    PlayerModel::GetInstance().AddPlayerInfo(kKnown).strNickName = "黄老将";
    // This has to follow playOn, since sitDown puts kOpponent into both lists.
    TableSession::GetInstance().m_adwSeatUin[1] = TableSession::GetInstance().m_adwSeatUinKept[1] = kKnown;
    tap("PanelHeadTop/ImageHead");
}

// The real thing: from the list of rooms into a game, where the player turns over one piece after the other.
void playInRoom() {
    openScreen(ways::FlipRooms, {.roomType = 3});
    tap("Button_mask");
    tap("PanelItem");
    // A tick turns over one piece at most: the return inside the loop leaves the callback at the
    // first cell that may be opened. Ticks without a board or out of turn do nothing.
    engine::ticker().every(engine::stage().scene(), "play", 1, [](float) {
        auto* board = UIManager::GetInstance().GetFFChessBoardLayer();
        if (!board || !game().IsMyTurn()) return;
        for (const stBoardPos cell : FFCells)
            if (rule().CanOpenChess(cell)) return board->OnClickChessBoard(board->worldOf(cell));
    });
}

// A row holds a name, the function that sets the scene and, where something has to run first, a
// delay. The two real games differ only in theirs, 24 against 60.
const Pictures kFlipTable = {
    "flip table",
    {
        {"a real game begins", playInRoom, {.after = 24}},
        {"a real game", playInRoom, {.after = 60}},
        {"face-down", [] { sitDown(1); }},
        {"colours are sought", [] { seekColours(); }},
        {"hint", [] { seekColours().ShowGameStateTips(); }},
        {"I am blue", [] { playOn(FF_SIDE_BLUE); }},
        {"I am red", [] { playOn(FF_SIDE_RED); }},
        {"colours are given out", [] { playOn(FF_SIDE_BLUE).PlayGameStartAnimation(); }, {.after = 0.6f}},
        {"who begins", [] { sitDown(0).PlayFlyLightAnimation(); }, {.after = 0.5f}},
        {"last seconds",
         [] {
             playOn(FF_SIDE_RED);
             // Counting down from 7, the clock stands at 4 after 3.5 seconds, within the last
             // seconds that the table marks.
             game().m_nCountDown = 7;
             engine::notices().post(NOTIFY_ON_FF_GAME_STATE_INFO);
         },
         {.after = 3.5f}},
        {"offline",
         [] {
             playOn(FF_SIDE_RED);
             game().m_abOffline = {true, true};
             engine::notices().post(NOTIFY_ON_FF_OFFLINE);
         },
         {.after = 3}},
        {"out of time", [] { playOn(FF_SIDE_RED).ToastOvertimeTips(true, 2); }},
        {"the same move", [] { playOn(FF_SIDE_RED).ToastRepeatMoveTips(false, 4, 6); }},
        {"the line is cut", [] { playOn(FF_SIDE_RED), engine::notices().post(NOTIFY_ONDISCONNECT); }},
        {"back in a game that isn't known yet",
         [] { sitDown(0), game().Initialize(), comeBack(); },
         {.after = 4}},
        {"talk",
         [] {
             playOn(FF_SIDE_RED);
             const auto say = [](std::uint32_t uin, std::string_view text) {
                 engine::notices().post(
                     NOTIFY_ONCHATMSG,
                     {uin, {reinterpret_cast<const std::uint8_t*>(text.data()), text.size()}});
             };
             say(PlayerModel::GetInstance().GetMyUin(), "你好，请多指教！");
             say(kOpponent, "别催，好棋要慢慢翻");
         }},
        {"emojis",
         [] {
             playOn(FF_SIDE_RED);
             constexpr std::string_view kEmoji = "@10103";
             for (const std::uint32_t uin : {PlayerModel::GetInstance().GetMyUin(), kOpponent})
                 engine::notices().post(
                     NOTIFY_ONCHATMSG,
                     {uin, {reinterpret_cast<const std::uint8_t*>(kEmoji.data()), kEmoji.size()}});
         }},
        {"chat", [] { playOn(FF_SIDE_RED), tap("BtnChat"); }},
        {"profile", readOfOpponent},
        {"a draw is offered",
         [] {
             playOn(FF_SIDE_RED);
             openScreen(ways::Peace, {.name = "千里走单骑", .text = "向您求和，是否同意？"});
         }},
        {"result",
         [] {
             playOn(FF_SIDE_RED);
             game().m_MyResult = FF_RESULT_WIN;
             // Both lists go by chair: the player in chair 0 wins 400, and the opponent in chair 1
             // loses as much.
             game().m_stEndInfo = {.loserChair = 1, .lPlayerMoney = {400, -400}, .lPlayerExp = {20, 5}};
             engine::notices().post(NOTIFY_ON_FF_GAME_END);
         },
         {.after = 4}},
        {"menu", [] { playOn(FF_SIDE_RED), tap("BtnMenu"); }},
    },
};

}  // namespace
}  // namespace game
