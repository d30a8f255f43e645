/*
 * Lets simple opponents play in a GameHost and shows their games from the messages meant for one
 * side. The host's frames wait in a queue, and update() hands them to the hear() overloads until
 * one of them sets a waiting time for its animation. The host's own clock goes on only when the
 * queue is empty and that time is over, so the game cannot run ahead of the picture. A
 * NOTIFY_GAME_BEGIN has to be heard before pieces or moves, because it makes the board and the
 * animation that they use.
 */
#include "game/board/watch/GameWatch.h"

#include "engine/scene/Stage.h"
#include "engine/ui/Layouts.h"
#include "engine/ui/Ui.h"
#include "game/board/motion/SeatAnimation.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

using namespace engine;

constexpr SIDE kWatched = 0;  // whose view of the board is shown
// The names go by side but the heads by seat, so a side has to be turned into its seat before its
// head is looked up.
constexpr const char* kNames[SideCount] = {"蓝方", "绿方", "橙方", "黄方"};
constexpr const char* kHeads[SideCount] = {"HeadBottom", "HeadTop", "HeadLeft", "HeadRight"};
constexpr float kHeight = 640;
constexpr int kBoardZ = 4;
constexpr float kDarkTime = 0.3f, kNextArmyTime = 0.35f, kOutTime = 2.5f, kEndTime = 6;

// Without the scene file only the board is seen.
Own<Node> loadTable() {
    const Own<Node> table = loadLayout("UI/GameUI/GameWatch.csb");
    return table ? table : make<Node>();
}

// The table of one who only looks: he asks for nothing, and has no zoom.
class Spectator final : public BoardTable, BoardZoom {
public:
    explicit Spectator(Own<Node> root) : root_(std::move(root)) {}

private:
    void onTouch() override {}
    void MakeMovePacket(Tuple, Tuple) override {}
    void showSignLayer(Vec2) override {}
    void sendSignToServer(Tuple, std::uint8_t) override {}
    // GameWatch finds the heads through this too. The seat is an index into kHeads and must be
    // from 0 to SideCount - 1.
    Node* getHeadBgSpriteBySeat(int seat) override { return find(root_, kHeads[seat]); }
    void showTips(const std::string&) override {}
    void FangDaPingBi() override {}
    void SuoXiaoJieFang() override {}
    bool tutorialRuns() const override { return false; }
    BoardZoom& zoom() override { return *this; }

    void registNode(NewChessBoardLayer&) override {}
    void setZoomEnable(bool) override {}
    void setCanMove(bool) override {}
    bool getCanMove() const override { return false; }
    void setIsBig(bool) override {}
    bool getIsBig() const override { return false; }

    Own<Node> root_;
};

}  // namespace

// The host's callback fills messages_, a member that is made after host_, so the host may send
// nothing while it is being constructed.
GameWatch::GameWatch(int players, unsigned seed)
    : host_({.players = players, .isOpen = true, .thinkTime = std::chrono::milliseconds(300), .seed = seed},
            [this](SIDE to, const Frame& frame) {
                if (to == kWatched) messages_.push_back(frame);
            }),
      root_(loadTable()),
      table_(std::make_unique<Spectator>(root_)) {
    add(root_);
    // On a screen 720 high the scene is raised by 40, which leaves equal strips above and below
    // it.
    root_->setPosition({0, (size().height - kHeight) / 2});  // some screens are higher than the scene
    if (Node* felt = engine::find(root_, "Table")) felt->setSize(size());
    // The welcome is queued before the seats are filled, so it is heard ahead of whatever that
    // sends.
    messages_.push_back(host_.welcome(kWatched));
    for (const SIDE side : host_.sides()) host_.seatOpponent(side, {.nick = kNames[side]});
    wantUpdates();
}

GameWatch::~GameWatch() = default;

void GameWatch::update(float seconds) {
    wait_ -= seconds;
    if (wait_ > 0) return;
    // The turn is lit only now, when the last message has been seen to its end, though turn_ was
    // set when it was heard.
    showTurn();
    while (wait_ <= 0 && !messages_.empty()) {
        const Frame message = std::move(messages_.front());
        messages_.pop_front();
        // A frame that cannot be read is dropped, and the next one follows in the same update.
        if (const auto event = readGameMsg(message)) std::visit([this](const auto& e) { hear(e); }, *event);
    }
    if (wait_ > 0) return;
    if (!host_.isRunning()) begin();
    // The fraction of a millisecond is cut off: a frame of 1/60 second gives the host 16. Time
    // spent on waiting is not given to it at all, so thinking starts after the animation.
    host_.advance(std::chrono::milliseconds(int(seconds * 1000)));
}

// Who watches for a side sees its pieces as well, like a player who comes back.
void GameWatch::begin() {
    // The pieces are queued behind what ready() has sent, since they can be drawn only on a board
    // that is already there.
    if (host_.ready(kWatched)) messages_.push_back(frameOf(host_.game()->piecesOf(kWatched)));
}

void GameWatch::hear(const NOTIFY_ROOM_TYPE& room) {
    // My side is set first, because the seats of the heads below depend on it.
    logic_.SetMySide(room.nUserNewChairId.value_or(kWatched));
    logic_.SetRoomType(room.nRoomType);
    // All heads are hidden before those in use are shown, so with two players the other two stay
    // away.
    for (const char* head : kHeads) engine::show(engine::find(root_, head), false);
    for (const SIDE side : host_.sides()) {
        engine::show(head(side), true);
        setPicture(part(side, "Plate"), chessPlate(side, false));
        setText(part(side, "TextName"), kNames[side]);
    }
}

// Each game has a board of its own, as at the table.
void GameWatch::hear(const NOTIFY_GAME_BEGIN& begin) {
    logic_.m_gameState = GAME_STATE_PLAY;
    logic_.ClearAllChess();
    if (board_) board_->removeFromParent();
    board_ = make<NewChessBoardLayer>(logic_, table_.get());
    board_->lockScreen();
    moves_ = make<MoveAnimation>(*board_);
    // As a child of the board, the animation leaves the scene together with it when the next game
    // begins.
    board_->add(moves_);
    root_->add(board_, kBoardZ);

    steps_ = 0;
    tell("");
    for (const SIDE side : host_.sides()) engine::show(part(side, "Out"), false);
    turn_ = begin.firstSide;
    wait_ = kDarkTime;
}

void GameWatch::hear(const SHOW_SIDE_CHESS& pieces) {
    // The side's old pieces go first, so a repeated message replaces them instead of adding to
    // them.
    logic_.ClearChessItem(pieces.side);
    for (const auto& [type, cell] : pieces.pieces)
        logic_.SetChessItem(logic_.GetChessPosLocalByWND(cell), type, pieces.side);
    if (const auto seat = logic_.GetSeatbySide(pieces.side)) initChessSpriteForStart(*board_, *seat);
    wait_ = kNextArmyTime;
}

void GameWatch::hear(const MOVE_RESULT& move) {
    moves_->updateMoveResultMessage(move);
    setText(engine::find(root_, "TextStep"), std::to_string(++steps_));
    turn_ = move.cCurOrder;
    // The gap is asked for after the move has been handed over, so that it can be that move's.
    wait_ = moves_->getMoveAnimationGap();
}

void GameWatch::hear(const NOTIFY_TIME_OUT& pass) {
    turn_ = pass.nextSide;
}

void GameWatch::hear(const NOTIFY_GAME_OVER& over) {
    const auto seat = logic_.GetSeatbySide(over.side);
    if (!seat) return;
    moves_->removeAnimation();
    // The flag's animation may take longer than kOutTime, and the longer of the two counts.
    wait_ = std::max(kOutTime, moves_->getFlagAnimation(over.side));
    // Sprites are numbered seat by seat, so those of seat 2 begin at 2 * ChessPerSeat.
    for (int k = 0; k < ChessPerSeat; ++k) updateChessSprite(*board_, *seat * ChessPerSeat + k);
    logic_.ClearChessItem(over.side);
    setText(part(over.side, "Out"), textOf(whyOut(over.overType, moves_->hasTakenFlagOf(over.side))));
    engine::show(part(over.side, "Out"), true);
    turn_ = over.nextSide;
}

void GameWatch::hear(const NOTIFY_GAME_END& end) {
    std::string winners;
    for (const SIDE side : host_.sides()) {
        // The names of several winners are run together. With no winner at all the banner tells of
        // a draw.
        if (end.result[side] == 1) winners += kNames[side];
    }
    turn_.reset();
    // update() would not put out the light until kEndTime is over, so it is done here.
    showTurn();
    tell(winners.empty() ? "和棋" : winners + "获胜");
    wait_ = kEndTime;
}

void GameWatch::showTurn() {
    for (const SIDE side : host_.sides()) engine::show(part(side, "Turn"), side == turn_);
}

void GameWatch::tell(std::string_view text) {
    engine::show(engine::find(root_, "Banner"), !text.empty());
    setText(engine::find(root_, "TextBanner"), text);
}

Node* GameWatch::head(SIDE side) {
    // A side without a seat gets the head of seat 0.
    return table_->getHeadBgSpriteBySeat(logic_.GetSeatbySide(side).value_or(0));
}

Node* GameWatch::part(SIDE side, std::string_view name) {
    return engine::find(head(side), name);
}

void watchGame(int players) {
    const auto scene = make<Scene>();
    scene->add(make<GameWatch>(players));
    stage().run(scene);
}

}  // namespace game
