/*
 * Sets up the scenes for two sets of pictures, the table and the tracker. Most of them put a
 * SampleTable over the current scene, bring its view into the wanted state and leave it there. The
 * others enter a room through SelectFieldModel and use timers to tap once the table should be up.
 * The models are singletons, so what a scene changes in them can reach the next one; some helpers
 * therefore clear up after themselves.
 */
#include "engine/loop/Ticker.h"
#include "engine/scene/Stage.h"
#include "game/models/LayoutModel.h"
#include "game/models/friends/FriendModel.h"
#include "game/models/room/GameModel.h"
#include "game/models/room/SelectFieldModel.h"
#include "game/notices/Network.h"
#include "game/notices/Players.h"
#include "game/notices/Table.h"
#include "game/shell/screens/Pictures.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/AtTable.h"
#include "game/table/GameController.h"
#include "game/table/MarkChessUILayer.h"
#include "game/table/view/SampleTable.h"

namespace game {
namespace {

using HeadTag = TableView::HeadTag;
using Button = TableView::Button;
using StartButton = TableView::StartButton;

// Over the home screen, where the player is known.
TableView& showTable(GameRoomType room, GAME_STATE state) {
    const auto table = engine::make<SampleTable>(room, state);
    // From here on the scene holds the table, which keeps the returned view alive. The ping is
    // posted afterwards, when there is a table to show it.
    engine::stage().scene()->add(table);
    engine::notices().post(NOTIFY_PING, 45);
    return *table->view;
}
TableView& waiting(GameRoomType room) {
    return showTable(room, GAME_STATE_NONE);
}
TableView& playing(GameRoomType room) {
    TableView& view = showTable(room, GAME_STATE_PLAY);
    view.updateStepCountLabel(16);
    return view;
}

// It isn't my turn, so my three buttons are disabled before the clock starts at the other seat.
void theirTurn(int seat, int secondsLeft) {
    TableView& view = playing(ROOM_SIGUO_ANQI);
    for (const Button button : {Button::Pass, Button::Surrender, Button::Draw})
        view.Set3ButtonEnable(button, false);
    view.showStepClock(seat, secondsLeft);
}

void showTags() {
    TableView& view = playing(ROOM_SIGUO_ANQI);
    view.ShowHeadTag(0, HeadTag::Offline);
    view.ShowHeadTag(1, HeadTag::Dead);
    view.ShowHeadTag(2, HeadTag::Surrendered);
    view.ShowHeadTag(3, HeadTag::RanAway);
}

void waitWithFriend(StartButton button) {
    constexpr std::uint32_t kFriend = 10077;
    PlayerModel::GetInstance().AddPlayerInfo(kFriend).strDisplayNick = "老战友";
    // The friend must be known before the table is built, and is forgotten right after it, so that
    // later pictures don't find him in the shared model.
    FriendModel::GetInstance().m_groupMember.dwUin = kFriend;
    TableView& view = waiting(ROOM_SIGUO_ANQI);
    FriendModel::GetInstance().m_groupMember = {};
    view.showStartButton(button);
    if (button == StartButton::GroupWaits) view.addReadyTips(0);
}

void showReady() {
    TableView& view = playing(ROOM_SIGUO_ANQI);
    for (int seat = 0; seat < SideCount; ++seat) view.addReadyTips(seat);
}

void showHeadFrames() {
    constexpr std::int32_t kFrames[] = {0, 2007030001, 2007030002, 2007130001};
    playing(ROOM_SIGUO_ANQI);
    PlayerModel& players = PlayerModel::GetInstance();
    for (int seat = 1; seat < SideCount; ++seat) {
        // playing() has seated everybody by now, so each seat has a player to ask for his number.
        // The same number leads back to his entry, which is then changed in place.
        PlayerOnlineInfo& player = players.AddPlayerInfo(players.GetGamePlayerInfo(seat)->dwUin);
        player.iAvatarCount = 1;
        player.iAvatarID = kFrames[seat];
    }
    // The heads were drawn while nobody had a frame, so the change has to be announced to be seen.
    engine::notices().post(NOTIFY_VOVIDADUDTIMEUPDATE);
}

// Some pieces of both opponents are counted already.
void countLosses(bool isEditing) {
    // No count exceeds three, as the panel draws no dots for more. The codes 3 and 2 lie below 4
    // and get grey dots, the others the colour of the player.
    constexpr struct {
        int seat, code, count;
    } kLost[] = {{2, 9, 1},  {2, 10, 2}, {2, 16, 3}, {2, 18, 2}, {2, 3, 1},
                 {3, 12, 1}, {3, 15, 3}, {3, 11, 1}, {3, 2, 2}};
    playing(ROOM_SIGUO_ANQI).showStepClock(2, 14);
    GameModel& room = GameModel::GetInstance();
    room.m_bRecordChessOn = true;
    // Counts add up in the shared model, so those of an earlier picture have to go first.
    room.ClearRecordChess();
    for (const auto& [seat, code, count] : kLost)
        for (int i = 0; i < count; ++i) room.AddRecordChess(seat, code);
    // Drawn while the tracker is on. Switching it off at the end leaves this drawing alone and
    // spares the next picture.
    engine::notices().post(NOTIFY_ON_RECORD_CHESS, 0);
    if (isEditing && openScreen(ways::PieceTracker, 2)) tap("Button_16");
    room.m_bRecordChessOn = false;
}

void showMarks() {
    theirTurn(2, 14);
    const engine::Vec2 piece{568, 500};
    // Both answers do nothing: the picture needs the marks on the screen, not a choice.
    openScreen<MarkChessUILayer>(piece, MarkChessUILayer::Answer{[](std::uint8_t) {}, [] {}});
}

// The real thing: into the room, and on to a game against whoever the servers find.
void playIn(std::int32_t room) {
    SelectFieldModel::GetInstance().ReqEnterGame(room);
    // Gives the table two seconds to open before the start button is tapped. The times in the
    // lists below count from the request, this wait included.
    engine::ticker().once(engine::stage().scene(), "start", 2, [](float) { tap("BtnStartGame"); });
}

void slowDown() {
    playIn(10087);
    // Falls into the running game; the picture follows 0.6 seconds later, at 20.6.
    engine::ticker().once(engine::stage().scene(), "slow", 20,
                          [](float) { engine::notices().post(NOTIFY_INGAME_WEAK_NETWORK_START); });
}

// Needs an open table, as the board is reached through its controller. The callers wait or check
// for it first.
void touch(Tuple cell) {
    tap(UIManager::GetInstance().GetGameController()->getChessBoard().ConvertMapIndexToWorldPos(cell));
}

// In my first turn, at the touch of one of my pieces or of one at the top.
auto enlargeBoard(bool atTop) {
    // Returns the scene as a function, for the list to run later. atTop is captured by value,
    // since the parameter is gone by then.
    return [atTop] {
        playIn(10087);
        // When my turn comes depends on the game, so it is looked for once a second.
        engine::ticker().every(engine::stage().scene(), "touch", 1, [atTop](float) {
            const ChessLogic& logic = ChessLogic::Singleton();
            if (!UIManager::GetInstance().GetGameController() || !logic.m_bMyTurn) return;
            // Cancelled before the touch, so that the piece is touched once and not again a second
            // later.
            engine::ticker().cancel(engine::stage().scene(), "touch");
            touch(atTop ? Tuple{7, 1} : logic.standing(logic.mySide()).front().at);
        });
    };
}

void comeBack() {
    // Scene and room are all that the session is told. The table opens without a game to show and
    // has to wait for it.
    TableSession::GetInstance().setCurGameSceneID(11087);
    TableSession::GetInstance().m_nGameRoomType = ROOM_SIGUO_ANQI;
    openScreen(ways::Table);
    openTable()->WaitForGame();
}

void chooseFormation() {
    SelectFieldModel::GetInstance().ReqEnterGame(10087);
    engine::ticker().once(engine::stage().scene(), "choose", 2, [](float) { tap("BtnLayout"); });
}

void rearrangeTooEarly() {
    SelectFieldModel::GetInstance().ReqEnterGame(10087);
    engine::ticker().once(engine::stage().scene(), "touch", 2, [](float) {
        // Forgotten just before the touch, which thus comes while the player's formation isn't
        // known. The picture is taken 0.3 seconds later.
        LayoutModel::GetInstance().forgetPlayer();
        touch({8, 11});
    });
}

// Each entry has a name, a function that sets the scene and, where something must run its course
// first, the seconds to wait. The functions run when their picture is due, not when this list is
// built.
const Pictures kTable = {
    "table",
    {
        {"a real game of two", [] { playIn(10087); }, {.after = 45}},
        {"a real game of four", [] { playIn(21087); }, {.after = 50}},
        {"the line is slow", slowDown, {.after = 20.6f}},
        {"enlarged", enlargeBoard(false), {.after = 20}},
        {"enlarged at the top", enlargeBoard(true), {.after = 20}},
        {"waiting, two players", [] { waiting(ROOM_DANTIAO_ANQI); }},
        {"waiting, four players", [] { waiting(ROOM_SIGUO_ANQI); }},
        {"chooses a formation", chooseFormation, {.after = 4}},
        {"rearranges it too early", rearrangeTooEarly, {.after = 2.3f}},
        {"with a friend", [] { waitWithFriend(StartButton::GroupReady); }},
        {"with a friend, ready", [] { waitWithFriend(StartButton::GroupWaits); }},
        {"ready", showReady},
        {"begins", [] { playing(ROOM_SIGUO_ANQI).PlayGameStartAnimation(); }, {.after = 1}},
        {"two players", [] { playing(ROOM_DANTIAO_ANQI).showStepClock(0, 20); }},
        {"my turn", [] { playing(ROOM_SIGUO_ANQI).showStepClock(0, 18); }},
        {"left turn, 9 seconds", [] { theirTurn(2, 9); }, {.after = 0.6f}},
        {"top turn, 4 seconds", [] { theirTurn(1, 4); }, {.after = 0.6f}},
        {"right turn, 0 seconds", [] { theirTurn(3, 0); }},
        {"marks", showMarks},
        {"what befalls them", showTags, {.after = 0.7f}},
        {"tags", showTags, {.after = 2.5f}},
        {"head frames", showHeadFrames},
        {"offline", [] { playing(ROOM_SIGUO_ANQI).showOfflineMark(2, true); }},
        {"passes by himself", [] { playing(ROOM_SIGUO_ANQI).ShowAutoSkip(true); }},
        {"waits for an answer", [] { playing(ROOM_SIGUO_ANQI).waitForAnswer(true); }},
        {"back in a game that isn't known yet", comeBack, {.after = 4}},
        {"reconnects", [] { playing(ROOM_SIGUO_ANQI).showReconnectTips(15); }},
        {"won", [] { playing(ROOM_SIGUO_ANQI).PlayGameEndTipAction(1); }, {.after = 2.2f}},
        {"lost", [] { playing(ROOM_SIGUO_ANQI).PlayGameEndTipAction(2); }, {.after = 2.2f}},
        {"drawn", [] { playing(ROOM_SIGUO_ANQI).PlayGameEndTipAction(0); }, {.after = 2.2f}},
        {"waits for the others", [] { playing(ROOM_SIGUO_ANQI).waitOtherPlayersJoin(true); }},
        {"next game in 30 seconds",
         [] {
             TableView& table = playing(ROOM_SIGUO_ANQI);
             table.showRoundTimer(30);
             for (int seat = 0; seat < SideCount; ++seat) table.addReadyTips(seat);
         }},
        {"next game in 9 seconds", [] { playing(ROOM_SIGUO_ANQI).showRoundTimer(9); }},
    },
};

const Pictures kTracker = {
    "tracker",
    {
        {"of both opponents", [] { countLosses(false); }},
        {"counting", [] { countLosses(true); }},
    },
};

}  // namespace
}  // namespace game
