// After a game: its result, and what the server has counted.
#include "engine/loop/Ticker.h"
#include "game/board/messages/GameManager.h"
#include "game/board/result/GameResultModel.h"
#include "game/models/MatchModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/replays/ReviewDataModel.h"
#include "game/models/room/GameModel.h"
#include "game/settings/player/UserSettingInfo.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/ways/AroundGame.h"
#include "game/shell/screens/ways/AtTable.h"
#include "game/sound/SoundManager.h"
#include "game/table/GameController.h"
#include "game/table/TableTips.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

// Two timers bear this name in turn: the poll that waits for the draw notice to go, then the pause
// before ShowResult(). One cancel stops whichever is running, and awaitsResult() is true through
// both.
constexpr const char* kResult = "resultAct";  // its timer runs from the game's end on

ChessLogic& logic() {
    return ChessLogic::Singleton();
}

// Seat 0 is the player's own. The value belongs to this game once KeepResult() has stored it;
// before that it is whatever was stored last.
int myResult() {
    return GameResultModel::GetInstance().getAllResult()[0];
}

}  // namespace

// From now on nothing is sent, and no clock runs; what is left of the last move is still seen.
void GameController::on(const NOTIFY_GAME_END& end) {
    if (!isRunning()) return;
    // It does nothing unless the opponents are still being introduced. In that case the game has
    // to be set up before it can end: round_ is reset and early_ is worked off, and the lines
    // below read round_.
    StartGame();
    ShowAutoSkip(false);
    // Settled before closeQuestions(), which clears drawIsOffered; after it an agreed draw could
    // no longer be told from the others.
    lastWord_ = end.endKind != NOTIFY_GAME_END::Drawn ? ""
                : round_.drawIsOffered                ? textOf("drawn_agreed_tips")
                : round_.nearsStepLimit               ? textOf("drawn_quiet_tips")
                                                      : "";
    closeQuestions();
    MessageBoxUILayer::Withdraw(&leaveQuestion_);
    closePanels();
    UIManager::GetInstance().Close(UI_TYPE_GAME_MATCH);
    clock_.stop();
    line_.find();
    logic().m_bMyTurn = false;
    board_.layer().qipanScale();
    board_.layer().play().hidePreSelectEffect();
    board_.layer().lockScreen();
    // The end counts as a step too, and has to be counted before KeepResult() stores the number
    // and whyDrawn() compares it.
    setSteps(round_.steps + 1);
    // CountForFormation() and resultAct() read the player's result from what is stored here, so
    // this comes before them.
    KeepResult(end);
    KeepReplay();
    CountForFormation();

    const std::string why = whyDrawn(end);
    if (why.empty()) return resultAct();
    // The answer itself does nothing. The poll below goes on to the result as soon as the notice
    // is gone, however it went.
    MessageBoxUILayer::ShowMessage({.text = why, .answer = {&drawNotice_, [](int) {}}});
    // Another question may take its place, and then nobody answers it.
    engine::ticker().every(this, kResult, 0, [this](float) {
        if (MessageBoxUILayer::Asks(&drawNotice_)) return;
        // Cancelled before resultAct(), which starts its own timer under the same name; in the
        // other order that timer would be lost and the result would not open.
        engine::ticker().cancel(this, kResult);
        resultAct();
    });
}

bool GameController::awaitsResult() const {
    return engine::ticker().runs(this, kResult);
}

void GameController::forgetResult() {
    engine::ticker().cancel(this, kResult);
    MessageBoxUILayer::Withdraw(&drawNotice_);
    board_.lowerFlags();
    view_->StopGameEndTipAction();
}

// He sees it at once, and it counts for nothing.
void GameController::SimulateWin(const NOTIFY_GAME_END& end) {
    // No server has counted the steps here, so a fixed number goes through setSteps() into
    // stepToGameOver. Neither replay nor formation is touched.
    constexpr int kSteps = 105;
    engine::ticker().cancelAll(this);
    SetGameState(GAME_STATE_NONE);
    setSteps(kSteps);
    KeepResult(end);
    SoundManager::playSound(SOUND_WIN);
    openScreen(ways::GameResult);
}

// The screens after the game count by seat.
void GameController::KeepResult(const NOTIFY_GAME_END& end) {
    GameResultModel& results = GameResultModel::GetInstance();
    results.lastGame.stepToGameOver = round_.steps;
    // The whole message is copied first, then the arrays below are put in order of seats. They are
    // read from end, not from kept: if side 1 sits on seat 3, writing kept[3] would destroy side
    // 3's value before its turn. kept.result stays in order of sides; the results by seat go
    // through setAllResult().
    NOTIFY_GAME_END& kept = results.lastGame.gameEnd = end;
    for (SIDE side = 0; side < SideCount; ++side) {
        const int seat = *logic().GetSeatbySide(side);
        results.setAllResult(seat, end.result[side]);
        results.lastGame.players[seat] = playerOn(side);
        kept.ScoreChange[seat] = end.ScoreChange[side];
        kept.ExpChange[seat] = end.ExpChange[side];
        kept.lWinFlag[seat] = end.lWinFlag[side];
        kept.lMilitaryRankScore[seat] = end.lMilitaryRankScore[side];
        kept.stStar[seat] = end.stStar[side];
        view_->HideHeadTag(seat);
    }
}

// The game's record may come before its end or after it.
void GameController::on(const SAVED_GAME& game) {
    replay_ = game.record;
    // During a game the record waits in replay_ for on(NOTIFY_GAME_END); otherwise it is saved at
    // once.
    if (!isRunning()) KeepReplay();
}

void GameController::KeepReplay() {
    // The exchange leaves replay_ empty, so that a second call doesn't save the same game again.
    if (!replay_.empty()) ReviewDataModel::GetInstance().SaveNewGame(std::exchange(replay_, {}));
}

void GameController::CountForFormation() {
    UserSettingInfo& formations = UserSettingInfo::getInstance();
    if (!formations.m_recentLayoutInfo.empty()) formations.m_recentLayoutInfo.front().result = myResult();
    // A negative m_nSelectLayout means that there is no formation to credit with the win.
    if (myResult() == GameResultModel::Won && formations.m_nSelectLayout >= 0)
        formations.IncreaseLayoutWinTimes(formations.m_nSelectLayout);
    formations.writeUserDefaultInfo();
}

// Why a game that has hardly begun is drawn; else nothing.
std::string GameController::whyDrawn(const NOTIFY_GAME_END& end) const {
    constexpr int kNamed = 3;
    const bool isForTwoPlayers = logic().sides().size() == 2;
    // The end has already been counted as a step. A game for two that ends after 19 steps stands
    // at 20 here and gets its box; after 20 steps it stands at 21 and gets none.
    if (end.endKind != NOTIFY_GAME_END::Drawn || round_.steps > (isForTwoPlayers ? 20 : 40)) return "";
    if (isForTwoPlayers) return textOf("pingjuTip1V1");
    std::string name;
    for (SIDE side = 0; side < SideCount; ++side)
        if (end.result[side] == kNamed) name = nameOn(side);
    return name + textOf("pingjuTip2V2");
}

void GameController::resultAct() {
    constexpr float kPause = 1.5f, kPauseAfterMove = 1.2f;
    view_->PlayGameEndTipAction(myResult());
    if (!lastWord_.empty()) TipsLayer::showTips(this, lastWord_, kAboveTheEnd);
    if (!MatchModel::IsMatchMode())
        SoundManager::playSound(myResult() == GameResultModel::Won ? SOUND_WIN
                                : myResult() == 0                  ? SOUND_DRAW
                                                                   : SOUND_LOSE);
    const bool byMove = round_.lastOver == GAME_OVER_MOVE;
    // After a deciding move the pause is added to the time the move still needs: with 2 seconds of
    // it, the result opens after 3.2 seconds, otherwise after 1.5.
    engine::ticker().once(this, kResult, byMove ? board_.timeOfMove() + kPauseAfterMove : kPause,
                          [this](float) { ShowResult(); });
}

void GameController::ShowResult() {
    forgetResult();
    closePanels();  // also what he has opened since the end
    for (int seat = 0; seat < SideCount; ++seat) board_.takeAway(seat);
    board_.layMine();
    makeRoomForFriend();
    PlayerModel::GetInstance().ReqGetCoin();
    // A result screen that is still open is closed first, so that the new one is opened with the
    // values just stored.
    UIManager::GetInstance().Close(UI_TYPE_GAME_RESULT);
    openScreen(ways::GameResult);
    if (std::exchange(ranOutOfTime_, false))
        engine::ticker().once(this, "stepTimeOutDialog", 1,
                              [this](float) { askToLeave("removed_step_time"); });
    if (heldGift_) openScreen(ways::CoinGift, *std::exchange(heldGift_, std::nullopt));
}

// --- what the server has counted

void GameController::on(const STAT_INFO& kills) {
    GameData& game = GameManager::GetInstance().gameData();
    game.kills = int(kills.kills.size());
    game.reportRecord = {};
    for (const CHESS_TYPE type : kills.kills)
        if (type < ChessTypes) ++game.reportRecord[type];

    TableSession::BattleRecord battle = TableSession::GetInstance().getBattleRecordInfo();
    battle.kills = game.kills;
    battle.marshals += game.reportRecord[CHESS_MARSHAL];
    battle.generals += game.reportRecord[CHESS_GENERAL];
    TableSession::GetInstance().setBattleRecordInfo(battle);
}

// This fills other fields of the battle record than on(STAT_INFO) does, so the two may come in
// either order. The record is worked on as a copy and has to be set back.
void GameController::on(const NOTIFY_SCORE& score) {
    GameManager::GetInstance().gameData().reportScore = score;
    TableSession::BattleRecord battle = TableSession::GetInstance().getBattleRecordInfo();
    battle.attack = score.attack;
    battle.defence = score.defence;
    battle.overall = score.overall;
    TableSession::GetInstance().setBattleRecordInfo(battle);
}

}  // namespace game
