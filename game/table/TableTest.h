// For tests of the table: a notebook in the place of its look, and a room of which the test has the server's side.
//
//     struct TurnTest : TableTest {};
//     TEST_F(TurnTest, ...) {
//         enter(ROOM_DANTIAO_ANQI);
//         beginGame();
//         play(20);                                  // seconds
//         EXPECT_EQ(view->clock[0], 0);
//     }
#pragma once

#include <deque>

#include "engine/media/Sound.h"
#include "game/board/messages/GameManager.h"
#include "game/board/model/BoardMap.h"
#include "game/board/referee/GameHost.h"
#include "game/board/result/GameResultModel.h"
#include "game/config/ConfigLoadModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/room/GameModel.h"
#include "game/notices/Table.h"
#include "game/shell/screens/ScreenTest.h"
#include "game/shell/screens/ways/AroundGame.h"
#include "game/shell/screens/ways/Rooms.h"
#include "game/shell/screens/ways/Table.h"
#include "game/table/GameController.h"

namespace game {

// What lies on a board, to compare it with another.
inline std::string cellsOf(const ChessLogic& board) {
    std::string cells;
    // An empty cell gives a dot, any other its side and a letter for its type: side 2 with type 3
    // becomes "2d". In a failed comparison the differing piece can thus be read from the text.
    for (const CHESSMAN_EX& cell : board.GetBoardContext())
        cells += cell.side < 0 ? "." : std::to_string(cell.side) + char('a' + cell.type);
    return cells;
}
// The server's position, as the board of that side should show it.
inline std::string cellsFor(SIDE side, const Referee& game, GameRoomType room) {
    // A board of its own, so the client's singleton stays untouched. Side and room type are set
    // before the cells are converted to local positions.
    ChessLogic board;
    board.SetMySide(side);
    board.SetRoomType(room);
    const GAME_CONTEXT_DATA position = game.contextFor(side, room == ROOM_SIGUO_MINGQI);
    for (int cell = 0; cell < CellCount; ++cell) {
        const WndCell at{std::uint8_t(cell % BoardSize), std::uint8_t(cell / BoardSize)};
        board.SetChessItem(board.GetChessPosLocalByWND(at), position.at(at).type, position.at(at).side);
    }
    return cellsOf(board);
}

// Stands in for the table's look and writes each call down in a public field, where tests read the
// latest state or a count. Only the board is a real node, so that moves can be made by touch.
struct Notebook : TableView {
    explicit Notebook(TableActions& fingers) : actions(fingers) {}
    static engine::Own<TableView> make(TableActions& fingers) { return engine::make<Notebook>(fingers); }
    static Notebook* of(const GameController& table) {
        // The controller holds its view as a child. The result is null if that view is not a
        // Notebook.
        for (const auto& child : table.children())
            if (auto* notebook = engine::cast<Notebook>(child)) return notebook;
        return nullptr;
    }

    void InitUI(NewChessBoardLayer& layer, const std::string&) override {
        // A new board replaces the old one and clears the tags and the ready seats. Clocks, marks
        // and the counters stay, so tests can count over several games.
        if (board) board->removeFromParent();
        board = engine::Own<NewChessBoardLayer>(&layer);
        add(board);
        tags.fill("");
        ready.clear();
        ++boards;
    }
    void SwitchPanelByState(bool on) override { playing = on; }
    void PlayGameStartAnimation() override { ++starts; }
    void PlayGameEndTipAction(int result) override { endTip = result; }
    void StopGameEndTipAction() override { endTip.reset(); }
    void showStartButton(StartButton button) override { startButton = button; }
    void Set3ButtonEnable(Button button, bool enable) override { enabled[int(button)] = enable; }
    void setPassButtonNumber(int left) override { passesLeft = left; }
    void ShowAutoSkip(bool show) override { passesByItself = show; }
    void waitForAnswer(bool on) override { asks = on; }
    void lockButtons(bool lock) override { locked = lock; }
    void InitPlayerHeadView() override {}
    void ShowHeadTag(int seat, HeadTag tag) override {
        // The tag's value is the index, so the order has to be that of HeadTag.
        constexpr const char* kTags[] = {"offline", "dead", "surrendered", "ran away"};
        tags[seat] = kTags[int(tag)];
    }
    void HideHeadTag(int seat) override { tags[seat] = ""; }
    void showOfflineMark(int seat, bool offline) override {
        // Only going offline is noted; coming back removes nothing, so this is a history of seats
        // and not their present state.
        if (offline) marks.push_back(seat);
    }
    void addReadyTips(int seat) override { ready.push_back(seat); }
    void removeReadyTips() override { ready.clear(); }
    engine::Node* getHeadbgSpriteBySeat(int) const override { return nullptr; }
    engine::Node* getEmojiRoot(int) const override { return board.get(); }
    void showStepClock(int seat, std::optional<int> secondsLeft) override { clock[seat] = secondsLeft; }
    void updateStepCountLabel(std::optional<int> count) override { steps = count; }
    void showRoundTimer(std::optional<int> secondsLeft) override { roundTimer = secondsLeft; }
    void waitOtherPlayersJoin(bool on) override { waits = on; }
    void showReconnectTips(std::optional<int> secondsLeft) override { reconnect = secondsLeft; }

    // Some move that the rules allow, by touch; another each turn.
    void makeMove(int turn) {
        const ChessLogic& logic = board->logic();
        for (const Chess& piece : logic.standing(logic.mySide())) {
            // Pieces that can't move are skipped, and so is whatever stands in a headquarters.
            if (!canMove(piece.type) || boardMap().kind(piece.at) == MAP_HEADQUARTERS) continue;
            const CellSet targets = logic.GetTargets(piece.at);
            for (int k = 0; k < CellCount; ++k) {
                // Each turn starts its search 37 cells further on and wraps round at CellCount, so
                // every cell is still tried once but another target tends to be found first.
                const Tuple to = Tuple::of((k + turn * 37) % CellCount);
                if (!targets[to.number()]) continue;
                // The first touch picks the piece up, the second sets it down on the target.
                board->play().doTouchMove(piece.at);
                return board->play().doTouchMove(to);
            }
        }
        // Without a legal move the turn is passed, so the game goes on either way.
        actions.OnBtnSkip();
    }

    using Seconds = std::optional<int>;
    TableActions& actions;
    engine::Own<NewChessBoardLayer> board;
    // By seat; an empty value means that no clock is shown there.
    std::array<Seconds, SideCount> clock;
    std::array<std::string, SideCount> tags;
    std::array<bool, 3> enabled{};  // pass, surrender, draw
    std::vector<int> ready, marks;  // seats
    Seconds steps, roundTimer, reconnect;
    std::optional<int> endTip;
    StartButton startButton{};
    int boards = 0, starts = 0, passesLeft = 0;
    bool playing = false, passesByItself = false, locked = false, waits = false, asks = false;
};

// Joins client and referee in one process. What the client sends arrives in the private overrides
// and goes to the host; what the host sends my side waits in coming until hear() hands it to
// GameManager. Call enter() first, for before that there is neither view nor host.
class TableTest : public ScreenTest, protected GameMessage {
protected:
    static constexpr std::uint32_t kMe = 10001;  // the others are counted on from there, by side

    TableTest() {
        ConfigLoadModel::GetInstance().Init();
        PlayerModel::GetInstance().SetMyUin(kMe);
        PlayerModel::GetInstance().AddPlayerInfo(kMe).llCoin = 100'000;
        GameModel::GetInstance();  // it would speak to a real room
        // Comes after GameModel has been created, so that this fixture is the connection that
        // stays.
        GameManager::GetInstance().connect(*this);
        addScreen(ways::GameResult, [this] { return ++results > 0; });
        addScreen(ways::Rooms, [this](const RoomList&) { return ++roomLists > 0; });
    }
    ~TableTest() override {
        // The controller is a plain pointer and may be gone if the test has left the table, so
        // UIManager is asked first.
        if (UIManager::GetInstance().GetUILayer(UI_TYPE_GAME_CONTROLLER)) controller->Hide();
        engine::stage().reset();
    }

    // --- The room
    void enter(GameRoomType room, SIDE side = 0) {
        mySide = side;
        TableSession::GetInstance().m_nGameRoomType = room;
        // The scene has to agree with the room type, as the host's number of players does below.
        TableSession::GetInstance().setCurGameSceneID(isForTwo(room) ? 10087 : 11087);
        controller = openScreen<GameController>(Notebook::make);
        view = engine::Own<Notebook>(Notebook::of(*controller));
        host = std::make_unique<GameHost>(GameHost::Options{.players = isForTwo(room) ? 2 : 4,
                                                            .isOpen = room == ROOM_SIGUO_MINGQI,
                                                            .thinkTime = std::chrono::seconds(1)},
                                          [this](SIDE to, const Frame& frame) {
                                              // Frames for other sides are dropped, for nobody
                                              // plays their clients. Mine are queued, not handled
                                              // at once, so the client never gets one in the
                                              // middle of the host's own work.
                                              if (to == mySide) coming.push_back(frame);
                                          });
    }
    void sitDown(bool withOpponents) {
        auto& session = TableSession::GetInstance();
        for (const SIDE other : host->sides()) {
            const std::uint32_t uin = other == mySide ? kMe : kMe + 1 + other;
            session.m_adwSeatUin[other] = session.m_adwSeatUinKept[other] = uin;
            PlayerModel::GetInstance().AddPlayerInfo(uin).strDisplayNick = "side" + std::to_string(other);
            if (withOpponents && other != mySide)
                host->seatOpponent(other, {.uin = uin});
            else
                host->seat(other, {.uin = uin});
        }
        // The welcome is handled before the client hears which side is mine and that the table has
        // changed.
        coming.push_back(host->welcome(mySide));
        hear();
        GameManager::GetInstance().HandleGameEvent(PLAYER_INFO{mySide});
        engine::notices().post(NOTIFY_ONCHANGETABLESUCCESS);
    }
    // With the local server's opponents, or with others who do as the test says.
    void beginGame(bool withOpponents = false) {
        view->actions.OnBtnGameStart();
        sitDown(withOpponents);
        for (const SIDE other : host->sides())
            if (other != mySide && !withOpponents) getReady(other);
        hear();
    }
    void getReady(SIDE side) {
        // Braces make this one byte of value 10, not ten bytes. The formation follows it.
        std::vector<std::uint8_t> layout{10};
        layout.insert(layout.end(), DefaultLayout.begin(), DefaultLayout.end());
        // The formation has to be with the host before that side is ready.
        ask(side, SID_GAME_LAYOUT, layout);
        host->ready(side);
        hear();
    }
    void ask(SIDE from, GAME_SID id, std::span<const std::uint8_t> data = {}) {
        XGAME_CMD_DATA frame(id, from);
        frame.SetData(data);
        // Goes straight to the host as if that side's client had sent it. The answers for my side
        // are handled before this returns.
        host->receive(from, frame.bytes());
        hear();
    }
    void move(SIDE side, WndCell from, WndCell to) {
        // The cells are in the server's coordinates, not turned to a side's own view.
        ask(side, SID_MOVE, std::array<std::uint8_t, 8>{8, 0, side, 0, from.x, from.y, to.x, to.y});
    }
    void tell(const auto& event) {
        // Bypasses the host, so the client can be told what the referee knows nothing of.
        coming.push_back(frameOf(event));
        hear();
    }
    void hear() {
        // Handling a frame may make the client answer and the host send more, so this runs until
        // the queue is empty. Each frame is taken out first, or a nested call would handle it
        // again.
        while (!coming.empty()) {
            const Frame frame = std::move(coming.front());
            coming.pop_front();
            GameManager::GetInstance().HandleUserGameMsg(frame);
        }
    }
    // Both sides' time goes by.
    void play(float time) {
        constexpr float kFrame = 1 / 30.f;
        // Half a frame of tolerance absorbs the rounding of repeated subtraction: play(1) runs 30
        // frames. The host gets 33 ms for each, 990 ms in all, so its clock lags slightly behind
        // the time asked for.
        for (; time > kFrame / 2; time -= kFrame) {
            host->advance(std::chrono::milliseconds(33));
            frames();
            hear();
        }
    }
    int count(GAME_SID id) const { return int(std::ranges::count(sent, id)); }

    static ChessLogic& logic() { return ChessLogic::Singleton(); }

    engine::SilentSound& sounds = engine::recordSound();
    GameController* controller = nullptr;
    engine::Own<Notebook> view;
    std::unique_ptr<GameHost> host;
    SIDE mySide = 0;
    std::deque<Frame> coming;
    std::vector<int> sent;  // kinds of frames
    int readies = 0, results = 0, roomLists = 0;

private:
    void SendGameMsg(std::span<const std::uint8_t> frame) override {
        // The first byte is the kind of frame, which count() compares; an empty frame must not
        // come here.
        sent.push_back(frame[0]);
        // Before enter() there is no host, and the frame is only noted.
        if (host) host->receive(mySide, frame);
    }
    void requestReady() override {
        ++readies;
        if (host) host->ready(mySide);
    }
    // Events are passed on to GameModel, as this fixture has taken the place of its connection.
    void heard(const GameEvent& event) override { GameModel::GetInstance().heard(event); }
};

}  // namespace game
