/*
 * Keeps one flip game in step with the room server. OnGameMessage decodes a frame into one event,
 * and the matching on() puts it into m_GameRule before the board or a listener looks there.
 * Requests only send bytes: a flip or move changes the rules when the server's answer comes, not
 * before. Answers to flips and moves carry running numbers, and a gap in them makes
 * RequestGameInfo fetch the whole position, which replaces what was held. Flips, moves, passes and
 * timeouts all go through turnPassed, while Initialize clears the game before a start or a whole
 * position.
 */
#include "game/flip/messages/CXGameLogic.h"

#include "engine/base/Single.h"
#include "game/board/result/GameResultModel.h"
#include "game/flip/messages/FFGameLog.h"
#include "game/log/Log.h"
#include "game/notices/Flip.h"
#include "game/notices/Table.h"
#include "game/settings/player/TableSession.h"
#include "game/shared/CXSingleton.h"
#include "game/sound/SoundManager.h"

namespace game::inline ZankJQFFQ_NAMESPACE {
namespace {

void tell(const engine::Notice<>& notice) {
    engine::notices().post(notice);
}

std::uint32_t uinOn(int chair) {
    return TableSession::GetInstance().m_adwSeatUin[chair];
}

// A frame holds only the latest of a long game's steps. What the player has seen before them is kept, but not what he has seen
// since: a step may have come alone, after others that he has missed.
std::vector<stChessStep> joined(std::vector<stChessStep> seen, const std::vector<stChessStep>& told) {
    // Pieces and result are left out of the comparison, because oldStep gives a flip from the
    // history its cell only.
    const auto same = [](const stChessStep& a, const stChessStep& b) {
        return a.stepType == b.stepType && a.from == b.from && a.to == b.to;
    };
    // A list below the limit is the whole game so far, so it replaces what was seen, even when it
    // is shorter.
    if (std::ssize(told) < FF_CHESS_STEPS::Most) return told;
    // Tries each place in seen as the start of told and keeps the one with the longest run of
    // equal steps. With steps 0 to 130 and a lone 134 seen, and 35 to 134 told, the run from 35 is
    // 96 long, so 35 steps stay and 100 are added: 135. If nothing matches, before stays at the
    // front and told replaces everything.
    auto before = seen.begin();
    std::ptrdiff_t longest = 0;
    for (auto begin = seen.begin(); begin != seen.end(); ++begin) {
        const auto end = std::ranges::mismatch(std::ranges::subrange(begin, seen.end()), told, same).in1;
        if (end - begin > longest) longest = end - (before = begin);
    }
    seen.erase(before, seen.end());
    seen.insert(seen.end(), told.begin(), told.end());
    return seen;
}

// A number of 0 marks an empty chair and is skipped before the test, or the "not me" of
// GetOppoChairID would take an empty chair for an opponent.
template <class Matches>
int findChair(Matches matches) {
    for (int chair = 0; chair < FFChairs; ++chair)
        if (uinOn(chair) != 0 && matches(uinOn(chair))) return chair;
    return -1;
}

}  // namespace

CXGameLogic& CXGameLogic::GetInstance() {
    return CXSingleton<CXGameLogic>::GetInstance();
}

// Initialize already calls the room, so m_pRoom must be bound before the body runs.
CXGameLogic::CXGameLogic() : m_pRoom(&engine::single<FFGameRoom>()) {
    Initialize();
}

// Leaves m_bInRoom and m_stEndInfo alone: the first belongs to the room, the second to the last
// finished game.
void CXGameLogic::Initialize() {
    m_GameRule.EndGame();
    m_GameRule.InitChessBoard();
    m_stLatestOpen = {};
    m_abOffline = {};
    m_nCountDown = 0;
    m_abReady = {};
    m_MyResult = FF_RESULT_NONE;
    m_moves.restart();
    m_pRoom->setPlaying(false);
}

// The numbers of flips and moves start anew here, as those heard before need not continue. The
// position itself stays until a start or a whole position replaces it.
void CXGameLogic::EnterRoom() {
    m_bInRoom = true;
    m_moves.restart();
}

// The rules aren't reset, so isPlaying() may still be true afterwards. Whatever runs later has to
// ask m_bInRoom as well, as StartGameUI does.
void CXGameLogic::LeaveRoom() {
    m_bInRoom = false;
    m_pRoom->setPlaying(false);
    m_pRoom->withdrawQuestions();
}

// --- who sits where

int CXGameLogic::GetMyChairID() const {
    return findChair([](std::uint32_t uin) { return uin == Players::GetInstance().me; });
}

int CXGameLogic::GetOppoChairID() const {
    return findChair([](std::uint32_t uin) { return uin != Players::GetInstance().me; });
}

eChessSide CXGameLogic::GetMySide() const {
    const int chair = GetMyChairID();
    return chair < 0 ? FF_SIDE_UNKNOWN : m_GameRule.m_eChairSide[chair];
}

// --- to the room server

void CXGameLogic::RequestOpenChess(stBoardPos cell) {
    noteFlip(cell);
    // Each request begins with four bytes: the message, a zero, and the length of the whole frame
    // with its low byte first. The body follows, here x and y.
    m_pRoom->SendGameMsg(std::array<std::uint8_t, 6>{FF_MSG_OPEN_CHESS, 0, 6, 0, cell.x, cell.y});
}

void CXGameLogic::RequestMoveChess(stBoardPos from, stBoardPos to, std::span<const eDirection> path) {
    noteMove(from, to, path);
    // The frame always has room for the longest path, whatever the real one is. As kFrame stands
    // in a braced list of bytes, a length above 255 would not compile.
    constexpr std::size_t kPath = 9;
    constexpr std::size_t kFrame = kPath + FFMaxPath;
    std::array<std::uint8_t, kFrame> frame = {FF_MSG_MOVE_CHESS, 0, kFrame, 0, from.x, from.y, to.x, to.y};
    // Cut before it is counted and copied, so the copy can't run past the frame. The count is
    // needed because the unused bytes are 0, which is also FF_DIR_UP.
    path = path.first(std::min(path.size(), FFMaxPath));
    frame[kPath - 1] = std::uint8_t(path.size());
    std::ranges::copy(path, frame.begin() + kPath);
    m_pRoom->SendGameMsg(frame);
}

void CXGameLogic::RequestGameAction(eFFAction action, std::uint8_t param) {
    noteAction(action, param);
    m_pRoom->SendGameMsg(std::array<std::uint8_t, 6>{FF_MSG_GAME_ACTION, 0, 6, 0, action, param});
}

void CXGameLogic::RequestGameInfo() {
    m_pRoom->SendGameMsg(std::array<std::uint8_t, 4>{FF_MSG_GAME_INFO, 0, 4, 0});
}

void CXGameLogic::OnReqDrawCallback(bool agrees) {
    RequestGameAction(FF_ACTION_ANSWER_DRAW, agrees);
}

// --- from there

void CXGameLogic::OnGameMessage(std::span<const std::uint8_t> frame) {
    if (!m_bInRoom) return;
    // A frame that can't be read ends here and leaves no trace, not even in the move numbers.
    const auto event = readFFGameMsg(frame);
    if (!event) return;
    noteEvent(*event);
    std::visit([this](const auto& e) { on(e); }, *event);
}

// Null while no table is open or the table has no board, so callers ask each time.
FFGameBoard* CXGameLogic::board() {
    FFGameTable* table = m_pRoom->table();
    return table ? table->board() : nullptr;
}

void CXGameLogic::on(const tagXSettingData& setting) {
    m_GameRule.m_stSetting = setting;
    tell(NOTIFY_ON_FF_GAME_SETTING);
}

// The steps are taken out before Initialize and put back after it, for joined() needs the old ones
// when the next steps message holds only the latest. The nodes come in the order of FFCells, so
// number 13 belongs to (1, 1).
void CXGameLogic::on(const FF_STATE_INFO& state) {
    if (state.state != FF_STATE_NONE) m_pRoom->joinGame();
    auto steps = std::move(m_GameRule.m_vecChessStep);  // which follow
    Initialize();
    m_GameRule.m_vecChessStep = std::move(steps);
    for (std::size_t k = 0; k < FFCells.size(); ++k) m_GameRule.at(FFCells[k]) = state.nodes[k];
    m_GameRule.m_nGameState = state.state;
    m_GameRule.m_ucFirstChair = state.firstChair;
    m_GameRule.m_ucCurChair = state.curChair;
    m_GameRule.m_eChairSide = state.sides;
    m_GameRule.m_ucOpenCount = state.openCount;
    m_GameRule.m_ucDeadCount = state.deadCount;
    m_nCountDown = state.secondsLeft;
    m_stLatestOpen = state.latestOpen;
    m_abOffline = state.offline;
    m_pRoom->setPlaying(isPlaying());
    tell(NOTIFY_ON_FF_GAME_STATE_INFO);
}

void CXGameLogic::on(const FF_CHESS_STEPS& steps) {
    // The count must be read before the vector is moved away. A different count afterwards means
    // that an offered draw is out of date.
    const std::size_t seen = m_GameRule.m_vecChessStep.size();
    m_GameRule.m_vecChessStep = joined(std::move(m_GameRule.m_vecChessStep), steps.steps);
    if (m_GameRule.m_vecChessStep.size() != seen) m_pRoom->withdrawDraw();  // turns have passed without him
    if (FFGameTable* table = m_pRoom->table(); table && steps.refresh) table->InitStepDateView();
    tell(NOTIFY_ON_FF_CHESS_STEP);
}

void CXGameLogic::on(const FF_START_INFO& start) {
    Initialize();
    m_GameRule.StartGame(start.firstChair);
    m_pRoom->setPlaying(true);
    auto& last = GameResultModel::GetInstance().lastGame;
    last.m_bSharedToFriend = last.m_bSharedToFeed = false;
    SoundManager::stopMusic();
    // The callback may run much later, so it captures nothing and StartGameUI checks the state
    // again.
    m_pRoom->whenMatched([] { GetInstance().StartGameUI(); });
    tell(NOTIFY_ON_FF_GAME_START);
}

// It may come late: the player has left by then, or the game is over.
void CXGameLogic::StartGameUI() {
    if (!m_bInRoom || !isPlaying()) return;
    // A table that is already open is cleared for the new game; otherwise one is opened, which may
    // fail.
    FFGameTable* shown = m_pRoom->table();
    if (shown) shown->InitView();
    FFGameTable* table = shown ? shown : m_pRoom->openTable();
    if (!table) return;
    table->InitStepDateView();
    if (FFGameBoard* board = table->board()) {
        board->PlayGameStartTipAction();
        board->SetCanStartOpen(false);
    }
    SoundManager::playSound(SOUND_START);
}

void CXGameLogic::on(const FF_SIDE_RESOLVE& resolved) {
    // The colours enter the rules first, since the board refreshes its open pieces further down.
    m_GameRule.ResolveSides(resolved.sides);
    if (FFGameTable* table = m_pRoom->table()) {
        table->HideTips();
        table->PlayGameStartAnimation();
    }
    if (FFGameBoard* shown = board()) {
        shown->PlayGameStartTipAction();
        shown->RefreshAllOpenChess();
    }
    SoundManager::playSound(SOUND_BEGIN);
    tell(NOTIFY_ON_FF_SIDE_RESOLVE);
}

void CXGameLogic::on(const FF_OPEN_CHESS& flip) {
    if (flip.success) {
        // The chair must be read before OpenChess hands the turn on, or the flip would count for
        // the other player. The newest piece goes in front and the former front becomes second.
        FFLatestOpen& latest = m_stLatestOpen[m_GameRule.m_ucCurChair];
        latest = {stChessNode{true, true, flip.side, flip.type}, latest.front()};
        turnPassed(m_GameRule.OpenChess(flip.cell, flip.side, flip.type));
    }
    if (FFGameBoard* shown = board()) flip.success ? shown->DoTurnChess(flip.cell) : shown->TurnChessFail();
    // Refused flips carry a number too, so it is checked whether or not the flip succeeded.
    if (!m_moves.follows(flip.sequence)) RequestGameInfo();
    tell(NOTIFY_ON_FF_OPEN_CHESS);
}

void CXGameLogic::on(const FF_MOVE_CHESS& move) {
    if (move.success) turnPassed(m_GameRule.MoveChess(move.step));
    if (FFGameBoard* shown = board())
        move.success ? shown->DoMoveChess(move.step, move.path) : shown->MoveChessFail();
    if (move.success) warnOfRepeats();
    if (!m_moves.follows(move.sequence)) RequestGameInfo();
    tell(NOTIFY_ON_FF_MOVE_CHESS);
}

// An offered draw lasts for one turn only. Wrong piece counts are logged and reported, but the
// game goes on.
void CXGameLogic::turnPassed(bool isKnownGame) {
    if (!isKnownGame) return RequestGameInfo();  // its begin seems lost, and the player still waits for it
    m_pRoom->withdrawDraw();
    tell(NotifyOnFanfanNextTurn);
    if (m_GameRule.CheckChessTypeNum(FF_SIDE_RED) && m_GameRule.CheckChessTypeNum(FF_SIDE_BLUE)) return;
    warnOfCounts(m_GameRule);
    m_pRoom->reportWrongCount();
}

// At the room's limit the server ends the game.
void CXGameLogic::warnOfRepeats() {
    const auto [count, span] = m_GameRule.GetRepeatMoveCount();
    // Moving to and fro repeats a move every second time, so 2 repeats span 3 moves and 3 span 5.
    // Two repeats within 5 moves are too far apart for a warning, as 5 > 4.
    const bool matters = count > 1 && count < m_GameRule.m_stSetting.nMaxRepeatMoves && span <= 2 * count;
    FFGameTable* table = m_pRoom->table();
    // The turn has already passed, so whoever is not to move now made the repeated move.
    if (matters && table) table->ToastRepeatMoveTips(!IsMyTurn(), count, span);
}

void CXGameLogic::on(const FF_GAME_ACTION& action) {
    FFGameTable* table = m_pRoom->table();
    const bool isOpponent = action.chair == GetOppoChairID();
    switch (action.action) {
        case FF_ACTION_PASS:
            turnPassed(m_GameRule.Pass());
            break;
        case FF_ACTION_TIMEOUT:
            // Must come before Timeout(), which passes the turn: until then IsMyTurn() still tells
            // whose time ran out.
            if (table) table->ToastOvertimeTips(IsMyTurn(), action.param);
            turnPassed(m_GameRule.Timeout());
            break;
        case FF_ACTION_OFFER_DRAW:
            if (isOpponent) m_pRoom->askForDraw(uinOn(action.chair));
            break;
        case FF_ACTION_ANSWER_DRAW:
            // Only a refusal, 0, is shown; an agreement is passed over here.
            if (isOpponent && action.param == 0) m_pRoom->tellDrawRefused(uinOn(action.chair));
            break;
        case FF_ACTION_SURRENDER:
            break;  // the end follows
    }
    tell(NOTIFY_ON_FF_GAME_ACTION);
}

void CXGameLogic::on(const FF_END_INFO& end) {
    // The game is closed even for somebody without a chair; only the result below needs one.
    m_GameRule.EndGame();
    m_stLatestOpen = {};
    m_pRoom->setPlaying(false);
    m_pRoom->withdrawQuestions();
    const int mine = GetMyChairID();
    if (mine < 0) return;  // he has stood up: it is nobody's result

    m_stEndInfo = end;
    // The draw is asked first, because loserChair isn't read from the frame of a draw.
    m_MyResult = end.isDraw() ? FF_RESULT_DRAW : end.loserChair == mine ? FF_RESULT_LOSS : FF_RESULT_WIN;
    note("CXGameLogic::OnNotifyEndInfo EndType=" + std::to_string(end.reason) +
         " m_MyResult=" + std::to_string(m_MyResult));
    m_pRoom->openTable();
    tell(NOTIFY_ON_FF_GAME_END);
}

void CXGameLogic::on(const FF_READY& ready) {
    engine::notices().post(NOTIFY_QIPAO_SEATID, ready.chair == GetMyChairID() ? 0 : 1);
    // One may say so, leave, and somebody else say it on his chair.
    const bool isNews = !std::exchange(m_abReady[ready.chair], true);
    // Asks for the ready layer once, when the second chair becomes ready. A repeated word posts
    // only its seat notice, and the flags last until Initialize.
    if (isNews && m_abReady[1 - ready.chair]) tell(NOTIFY_ENTERREADYLAYER);
}

void CXGameLogic::on(const FF_OFFLINE& offline) {
    m_abOffline = offline.offline;
    tell(NOTIFY_ON_FF_OFFLINE);
}

void CXGameLogic::on(const FF_RECONNECT_INFO& reconnection) {
    if (reconnection.isGameOver) tell(NOTIFY_RECONNECTGAMEISFINISH);
}

}  // namespace game::inline ZankJQFFQ_NAMESPACE
