// The game: whose turn it is, what he does with it, and who is out.
#include "engine/loop/Ticker.h"
#include "game/board/messages/GameManager.h"
#include "game/board/result/GameResultModel.h"
#include "game/bridge/NetManager.h"
#include "game/models/replays/ReviewDataModel.h"
#include "game/models/room/GameModel.h"
#include "game/models/room/MatchingScreen.h"
#include "game/models/room/SelectFieldModel.h"
#include "game/playing/Playing.h"
#include "game/settings/MyUserDefault.h"
#include "game/settings/player/TableSession.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/ways/AroundGame.h"
#include "game/shell/screens/ways/AtTable.h"
#include "game/shell/screens/ways/Formations.h"
#include "game/shell/widgets/FrameShape.h"
#include "game/sound/SoundManager.h"
#include "game/table/GameController.h"
#include "game/table/MarkChessUILayer.h"
#include "game/table/TableTips.h"
#include "game/text/StringParser.h"
#include "game/text/TextUtils.h"

namespace game {
namespace {

// The names of this table's timers; each is cancelled before it is started anew. While kSwitchTurn
// runs, a move may still be on show, and the handlers of a pass and of a lost side ask for that
// before they change the turn.
constexpr const char *kSwitchTurn = "SwitchTurn", *kTakeOut = "takeOut", *kNoTurn = "awaitTurn";
constexpr int kMostPasses = 5;

constexpr engine::Vec2 kMiddle{kDesignSize.width / 2, kDesignSize.height / 2};

ChessLogic& logic() {
    return ChessLogic::Singleton();
}

GameManager& room() {
    return GameManager::GetInstance();
}

}  // namespace

// --- it begins

// The pieces lie there from now on, for what comes next is about them. The player sees them once he has seen against whom
// he plays.
void GameController::on(const NOTIFY_GAME_BEGIN&) {
    forgetResult();
    UIManager::GetInstance().Close(UI_TYPE_GAME_RESULT);
    replay_.clear();
    players_ = GameModel::GetInstance().m_adwSeatUinKept;
    ReviewDataModel::GetInstance().ForgetLastGame();
    again_.end();
    board_.begin();
    view_->SwitchPanelByState(true);
    // Set before StartGame(), which returns at once without it. As long as it is set,
    // on(NOTIFY_LEFT_TIME) ignores what it hears, and a position without steps is merely laid on
    // the board.
    startsSoon_ = true;
    MatchingScreen* matching = openMatching();
    if (!matching) return StartGame();
    matching->ShowMatchSuccess([table = engine::Weak<GameController>(this)] {
        GameController* here = table.get();
        // When the animation ends, the table may be gone, or the game may have been started or
        // replaced by a full position, which clears startsSoon_. A second start would wipe round_
        // in the middle of play.
        if (!here || !here->startsSoon_) return;
        here->StartGame();
        room().ReqCurrentUserLeftTime();  // the server's clock has run meanwhile
    });
}

void GameController::StartGame() {
    // The flag is cleared as it is read, so the first caller starts the game and a later one
    // changes nothing.
    if (!std::exchange(startsSoon_, false)) return;
    MessageBoxUILayer::Withdraw(&leaveQuestion_);
    round_ = {};
    GameData& game = room().gameData();
    game.started = true;
    game.kills = 0;
    game.reportRecord = {};
    game.reportScore = {};
    auto& last = GameResultModel::GetInstance().lastGame;
    last.m_bSharedToFriend = last.m_bSharedToFeed = false;
    GameModel::GetInstance().m_strChatInput.clear();
    UIManager::GetInstance().Close(UI_TYPE_LAYOUT_POPUP);

    board_.turnOver();
    view_->PlayGameStartAnimation();
    setSteps(0);
    setPasses(0);
    SwitchTurn();
    // Done last, for these events need the fresh round_ and the opened turn. They run in the order
    // in which they were put in. early_ is emptied beforehand because an event may change it: a
    // full position clears it, which would break a loop over early_ itself.
    for (const auto& happen : std::exchange(early_, {})) happen();
}

// --- turns

void GameController::SwitchTurn() {
    // This may be called directly while a timed change is pending. Left alone, the timer would
    // open the same turn again, and with automatic passing send a second pass.
    engine::ticker().cancel(this, kSwitchTurn);
    if (!isRunning()) return;
    const SIDE side = room().gameData().sideToMove;
    // The state matters as well as the side: once the player is out, it is GAME_STATE_OVER, and a
    // turn of his side is no longer his to play.
    const bool isMine = side == logic().mySide() && logic().m_gameState == GAME_STATE_PLAY;
    // With automatic passing the turn is his, but he may not touch it: board, zoom and buttons go
    // by m_bMyTurn and stay closed, while isMine still leads to pass() below.
    logic().m_bMyTurn = isMine && !round_.passesByItself;
    board_.layer().qipanScale();
    board_.layer().releaseScreen();
    zoom_.setZoomEnable(logic().m_bMyTurn);
    MyUserDefault::sharedUserDefault().setZoomEnable(logic().m_bMyTurn && !isPlayed(Play::Tutorial));
    zoom_.setCanMove(logic().m_bMyTurn);
    if (const auto seat = logic().GetSeatbySide(side)) clock_.start(*seat);
    // The clock has just been started with its usual time. In a room with longer steps the
    // server's answer corrects it through on(NOTIFY_LEFT_TIME).
    if (hasLongSteps_) room().ReqCurrentUserLeftTime();
    InitDrawBtnStatus();
    if (!isMine) return;
    if (round_.passesByItself) return pass();

    SoundManager::playVibrate(500, false);
    SoundManager::playSoundWithFilePath("music/lundaoziji.mp3");
    if (UIManager::GetInstance().Close(UI_TYPE_MARK_CHESS)) showTips(textOf("notyourturn"));
    UIManager::GetInstance().Close(UI_TYPE_RECORD_CHESS);
}

void GameController::SwitchTurnAfter(float seconds) {
    engine::ticker().cancel(this, kSwitchTurn);
    engine::ticker().once(this, kSwitchTurn, seconds, [this](float) { SwitchTurn(); });
}

void GameController::on(const MOVE_RESULT& move) {
    if (!isRunning()) return;
    // A side that was thrown out before this move has to leave the board first, even if its last
    // moment is still being shown.
    takeOut();
    closeQuestions();
    // Compared before board_.move() changes the board. If the move doesn't fit, the whole position
    // is asked for, and the move is shown all the same until that arrives.
    if (!logic().fits(move)) room().ReqReplayInfo();
    if (move.MoveType != MOVE_PLAIN) round_.nearsStepLimit = false;
    clock_.stop();
    logic().m_bMyTurn = false;
    setSteps(round_.steps + 1);
    // board_.move() tells how long the move will be seen. Until then m_bMyTurn stays false, so
    // nobody plays into a moving board.
    SwitchTurnAfter(board_.move(move));
}

void GameController::on(const NOTIFY_TIME_OUT& pass) {
    if (!isRunning()) return;
    closeQuestions();
    constexpr int kPassed = 1, kFromNowOn = 0;
    const bool isMine = pass.side == logic().mySide();
    const bool isOffline = TableSession::GetInstance().seats[pass.side].offline;
    if (isMine) {
        board_.layer().play().hidePreSelectEffect();
        setPasses(pass.passCount);
        // Automatic passing isn't switched on while the kComesBack timer runs, for what is heard
        // then is old and may no longer hold.
        if (pass.tipCount == kFromNowOn && !engine::ticker().runs(this, kComesBack)) ShowAutoSkip(true);
    }
    const std::string name = isMine ? textOf("send_tips_name1") : nameOn(pass.side);
    TipsLayer::showTips(this,
                        isOffline && !isMine ? offlinePassTips(wholeNameOn(pass.side), pass.passCount)
                                             : passTips(name, pass.tipCount == kPassed, pass.passCount),
                        pass.passCount < kMostPasses ? kMiddle : kAboveTheEnd);
    setSteps(round_.steps + 1);
    if (!engine::ticker().runs(this, kSwitchTurn)) SwitchTurn();  // else a move is still being shown
}

void GameController::on(const NOTIFY_LEFT_TIME& time) {
    if (!isRunning() || startsSoon_) return;
    // Once a longer time has been seen this stays true, although later answers in the same room
    // may be short because a step is nearly over.
    hasLongSteps_ = hasLongSteps_ || time.seconds > TurnClock::kStepTime;
    if (const auto seat = logic().GetSeatbySide(time.side)) clock_.adjust(*seat, time.seconds);
    setSteps(time.steps);
    // When the player is out, SeatIsOut() has set his passes to the maximum, so that none is left
    // to show. The server's count would bring them back.
    if (!round_.out[0]) setPasses(time.passCount);
}

void GameController::SendPlayerTimeoutMessage() {
    board_.layer().qipanScale();
    room().SendPlayerTimeoutMessage();
    awaitTurn();
}

// A room that ignores what the player does knows another board or another turn than he sees. An answer that is only late
// has a moment more.
void GameController::awaitTurn() {
    // If an answer counts as late after 8 seconds, the whole position is asked for after 10.
    // closeQuestions() stops this timer, which the handlers of a move, a pass, a lost side and the
    // game's end call.
    constexpr int kMoment = 2;
    const int patience = NetManager::sharedNetManager().secondsUntilLate() + kMoment;
    engine::ticker().cancel(this, kNoTurn);
    engine::ticker().once(this, kNoTurn, float(patience), [](float) { room().ReqReplayInfo(); });
}

void GameController::setSteps(int steps) {
    round_.steps = steps;
    view_->updateStepCountLabel(steps);
    // Giving up depends on the number of steps, so the buttons are set again with every change of
    // it.
    InitDrawBtnStatus();
}

void GameController::setPasses(int passes) {
    round_.passes = passes;
    view_->setPassButtonNumber(kMostPasses - passes);
    InitDrawBtnStatus();
}

void GameController::InitDrawBtnStatus() {
    using enum TableView::Button;
    constexpr int kOpening = 2;
    const bool isMine = logic().m_bMyTurn;
    view_->Set3ButtonEnable(Draw, isMine);
    // The button opens at step 3, long before giving up is allowed. In between, OnBtnGiveUp()
    // answers with the number of steps that must be passed.
    view_->Set3ButtonEnable(Surrender, isMine && round_.steps > kOpening);
    // With 3 passes used the button is on. With 4 used the label still shows 1, but the button is
    // off.
    view_->Set3ButtonEnable(Pass, isMine && round_.passes < kMostPasses - 1);
}

// The questions of a turn have no meaning after it.
void GameController::closeQuestions() {
    engine::ticker().cancel(this, kNoTurn);
    view_->waitForAnswer(false);
    round_.drawIsOffered = false;
    MessageBoxUILayer::Withdraw(&turnQuestions_);
    UIManager::GetInstance().Close(UI_TYPE_SUR_FOR_PEACE);
}

// --- the whole position

void GameController::on(const GAME_CONTEXT_DATA& position) {
    // It may come with the start. Then the player still sees first against whom he plays.
    if (startsSoon_ && position.steps == 0) return board_.lay(position);
    for (const SIDE side : logic().sides())
        if (position.uins[side] != 0) players_[side] = position.uins[side];
    // Compared before setSteps() below takes over the new number. If it is the same, the turn
    // hasn't passed, and an open question still has its meaning.
    if (position.steps != round_.steps) closeQuestions();
    // Pending turns and removals, and events kept for later, belong to the board before this
    // position. Played out afterwards, they would be applied to it a second time.
    engine::ticker().cancelAll(this);
    early_.clear();
    outs_.clear();
    startsSoon_ = false;
    again_.end();
    SoundManager::stopMusic();
    line_.find();
    for (const auto type : {UI_TYPE_GAME_MATCH, UI_TYPE_MARK_CHESS, UI_TYPE_RECORD_CHESS})
        UIManager::GetInstance().Close(type);

    board_.lay(position);
    view_->InitPlayerHeadView();
    view_->SwitchPanelByState(true);
    setSteps(position.steps);
    for (const SIDE side : logic().sides()) {
        const int seat = *logic().GetSeatbySide(side);
        const bool wasOut = std::exchange(round_.out[seat], logic().IsSeatGameOver(seat));
        // A side that was already out keeps its tag. Otherwise one that had surrendered or run
        // away would be marked as dead each time a position comes.
        if (round_.out[seat] && !wasOut) view_->ShowHeadTag(seat, TableView::HeadTag::Dead);
    }
    // Set before SwitchTurn(), which would otherwise take a turn of this side for the player's
    // own.
    if (round_.out[0]) SetGameState(GAME_STATE_OVER);
    SwitchTurn();
    room().ReqCurrentUserLeftTime();
}

// --- a side is out

void GameController::on(const NOTIFY_GAME_OVER& over) {
    const SIDE side = SIDE(GameModel::ToNewSeatId(over.side));
    const auto seat = logic().GetSeatbySide(side);
    if (!isRunning() || !seat) return;
    closeQuestions();
    round_.lastOver = over.overType;
    setSteps(round_.steps + 1);
    if (*seat == 0) ShowAutoSkip(false);

    // The move that has thrown him out is seen first. His end comes before the next turn.
    const float wait = over.overType == GAME_OVER_MOVE ? board_.timeOfMove() : 0;
    // Several sides may fall before the timer runs. They gather here, and the one timer, started
    // again each time, takes them all out.
    outs_.emplace_back(*seat, over.overType);
    engine::ticker().cancel(this, kTakeOut);
    engine::ticker().once(this, kTakeOut, wait, [this](float) { takeOut(); });
    // Without a wait, a running timer is left alone, because it stands for a move that is still
    // being shown; replacing it with 0 would cut that move short.
    if (wait > 0 || !engine::ticker().runs(this, kSwitchTurn)) SwitchTurnAfter(wait);
}

// What the room has told before comes first, seen to its end or not.
void GameController::takeOut() {
    // The timer comes here, but so does the next move if it is earlier. Cancelling the timer and
    // emptying outs_ makes sure that a side is taken out once.
    engine::ticker().cancel(this, kTakeOut);
    board_.hurry();
    for (const auto& [seat, how] : std::exchange(outs_, {})) SeatIsOut(seat, how);
}

// Also after the game's last move, when only the look of it matters.
void GameController::SeatIsOut(int seat, GAME_OVER_TYPE how) {
    using enum TableView::HeadTag;
    const SIDE side = *logic().GetSideBySeat(seat);
    round_.out[seat] = true;
    view_->ShowHeadTag(seat, how == GAME_OVER_SURRENDER ? Surrendered
                             : how == GAME_OVER_ESCAPE  ? RanAway
                                                        : Dead);
    tellWhyOut(seat, how);
    if (how == GAME_OVER_MOVE) board_.waveFlagOf(side);
    board_.takeAway(seat);
    // What follows concerns the player himself, and while a game still runs. After its end the
    // state must not go back to GAME_STATE_OVER.
    if (seat != 0 || !isRunning()) return;
    MessageBoxUILayer::Withdraw(&leaveQuestion_);
    SetGameState(GAME_STATE_OVER);
    logic().m_bMyTurn = false;
    // This brings the number on the pass button to 0 and keeps the button off.
    setPasses(kMostPasses);
}

void GameController::tellWhyOut(int seat, GAME_OVER_TYPE how) {
    const SIDE side = *logic().GetSideBySeat(seat);
    const auto tell = [this](const auto& text) { TipsLayer::showTips(this, text, kAboveTheEnd); };
    if (seat == 0) {
        if (how == GAME_OVER_TIMEOUTS) return tell(textOf("5TimesGameOver"));
        if (how == GAME_OVER_SURRENDER) return;  // it was his own wish
    } else if (TableSession::GetInstance().seats[side].offline) {
        const bool isPartner =
            logic().sides().size() == SideCount && logic().areFriends(side, logic().mySide());
        return tell(textOf(isPartner ? "otherNoReconnect0" : "otherNoReconnect1"));
    }
    const std::string name = seat == 0 ? textOf("send_tips_name1") : nameOn(side);
    tell(outTips(name, whyOut(how, board_.hasLostFlag(side))));
}

// --- to pass

void GameController::OnBtnSkip() {
    board_.layer().qipanScale();
    if (!logic().m_bMyTurn) return;
    if (round_.passes > kMostPasses) return MessageBoxUILayer::ShowMessage("拒绝跳过 type1");
    pass();
}

// m_bMyTurn isn't asked here, because SwitchTurn() calls this for automatic passing, when it is
// false. OnBtnSkip() checks it for the player's own press.
void GameController::pass() {
    room().ProcessGamePass();
    awaitTurn();
}

void GameController::ShowAutoSkip(bool on) {
    round_.passesByItself = on;
    view_->ShowAutoSkip(on);
}

// --- to give up

void GameController::OnBtnGiveUp() {
    const int opening = isForTwo(SelectFieldModel::GetInstance().m_eGameRoomType) ? 20 : 40;
    // The limit itself is still too early: in a game for two, step 20 is refused and step 21
    // allowed.
    if (round_.steps <= opening) {
        std::string tips = textOf("can_not_surrender");
        Utils::string_replace(tips, "{0}", std::to_string(opening));
        return showTips(tips);
    }
    if (!logic().m_bMyTurn) return showTips(textOf("notselfturn"));
    // turnQuestions_ owns the question, so closeQuestions() withdraws it with the turn, and a yes
    // can't come from a turn that is over.
    MessageBoxUILayer::Ask(textOf("confirm_request_surrender_tips"), &turnQuestions_, [this] {
        view_->waitForAnswer(true);  // his partner's
        GameModel::ReqGiveUp();
    });
}

// --- to draw

void GameController::OnBtnForPeace() {
    MessageBoxUILayer::Ask(textOf("confirm_request_draw_tips"), &turnQuestions_, [this] { doReqDraw(); });
}

void GameController::doReqDraw() {
    if (!logic().m_bMyTurn) return;
    round_.offersDraw = round_.drawIsOffered = true;
    // Off until InitDrawBtnStatus() runs again, so that the same offer isn't sent twice in a row.
    view_->Set3ButtonEnable(TableView::Button::Draw, false);
    view_->waitForAnswer(true);
    room().ProcessGameCeasefire();
}

void GameController::on(GAME_PEACE_REASON reason) {
    view_->waitForAnswer(false);
    constexpr const char* kWhyNot[] = {"", "ESPR_HAS_OFFLINE", "ESPR_WAIT_ANSWER", "ESPR_INVALID_ACTION"};
    // The code itself is the index, so the texts must stand in the order of the enum. ESPR_NONE
    // and values beyond the last are passed over in silence.
    if (reason > ESPR_NONE && reason <= ESPR_INVALID_ACTION) showTips(textOf(kWhyNot[reason]));
}

void GameController::on(const DENY_PEACE& refusal) {
    // The player's own refusal needs no word. Reading offersDraw also clears it, so if both
    // opponents refuse, he is told of the first.
    if (refusal.side == logic().mySide() || !std::exchange(round_.offersDraw, false)) return;
    round_.drawIsOffered = false;
    view_->waitForAnswer(false);
    MessageBoxUILayer::ShowMessage(
        {.text = nameOn(refusal.side) + textOf("deny_draw_tips"), .answer = {&turnQuestions_, nullptr}});
}

void GameController::on(const REQ_PEACE& offer) {
    if (!isRunning() || GameModel::GetInstance().m_adwSeatUin[offer.side] == 0) return;
    round_.drawIsOffered = true;
    const PeaceQuestion question{
        .name = nameOn(offer.side), .text = textOf("ReqPeaceTip"), .answer = [](bool yes) {
            // The answer doesn't hold on to this table. It may be given when the table has been
            // closed, so it looks for an open one before it sends.
            if (openTable()) room().ReqPeaceAnsw(yes);
        }};
    if (GameModel::GetInstance().questions.ask(playerOn(offer.side), question))
        SoundManager::playSound(SOUND_MENU_BUTTON);
}

void GameController::on(const SO_MSG_INFO& info) {
    constexpr int kWarning = 65;
    if (info.kind != SO_MSG_INFO::StepLimit) return;
    // It holds until a move other than MOVE_PLAIN clears it. If the game is drawn while it is set
    // and no draw is on offer, the last word speaks of the quiet end.
    round_.nearsStepLimit = true;
    TipsLayer::showTips(this, stepLimitTips(kWarning), kMiddle);
}

// --- the board's requests

void GameController::MakeMovePacket(Tuple from, Tuple to) {
    room().MakeMovePacket(from, to);
    // Nothing is moved here: the board changes when on(MOVE_RESULT) brings the room's answer, and
    // this wait covers the case that none comes.
    awaitTurn();
}

void GameController::sendSignToServer(Tuple cell, std::uint8_t mark) {
    room().MakeSignReqMsg(cell, std::int8_t(mark));
}

// The piece may have gone on, or be gone, by the time the player has chosen.
void GameController::showSignLayer(engine::Vec2 world) {
    // The number of the piece is remembered, not its cell, because it may move while the window is
    // open. If no piece is selected, the choice has no effect.
    const auto piece = logic().GetChessIndex(board_.layer().play().curSelectPos);
    const engine::Weak<GameController> table = this;
    const auto chosen = [=](std::uint8_t mark) {
        if (table && piece) table.get()->updateChess(*piece, mark);
    };
    const auto closed = [=] {
        if (table) table.get()->board_.layer().marks().stopMarkChessSelectAction();
    };
    openScreen<MarkChessUILayer>(world, MarkChessUILayer::Answer{chosen, closed});
}

void GameController::updateChess(int piece, std::uint8_t mark) {
    const Tuple cell = logic().chess()[piece].at;
    // The record of a piece that is gone may still name its last cell. If piece 12 stands where
    // piece 7 was, the cell gives 12, and the mark meant for 7 is dropped.
    if (logic().GetChessIndex(cell) != piece) return;
    sendSignToServer(cell, mark);
    logic().SetChessSign(cell, mark);
    board_.SignChessAt(cell);
}

}  // namespace game
