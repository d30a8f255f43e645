// The end of a game of the flip variant: how it is shown, what is kept of it, and the way to the next one.
#include "engine/assets/Files.h"
#include "engine/loop/Ticker.h"
#include "engine/scene/Stage.h"
#include "game/board/result/GameResultModel.h"
#include "game/flip/table/FanfanGameUILayer.h"
#include "game/models/room/GameModel.h"
#include "game/models/room/MatchingScreen.h"
#include "game/shell/screens/ways/AroundGame.h"
#include "game/shell/screens/ways/AtTable.h"
#include "game/shell/screens/ways/Players.h"
#include "game/sound/SoundManager.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

// Until the result covers the board, by eFFResult.
constexpr struct {
    int sound;
    float delay, delayAfterFlag;
} kEnds[] = {{SOUND_DRAW, 1.2f, 1.2f}, {SOUND_WIN, 1, 1}, {SOUND_LOSE, 1.2f, 1.5f}};

constexpr const char* kResult = "ShowResultUI";

}  // namespace

void FanfanGameUILayer::OnGameEnd() {
    const eFFResult result = m_game.m_MyResult;
    if (result < FF_RESULT_DRAW || result > FF_RESULT_LOSS) return;
    m_clock.stop();
    m_line.find();
    m_tips->HideTips();
    ShowTurn();
    ClosePanels();
    KeepResult();

    const bool isFlagTaken = m_game.m_stEndInfo.reason == FF_END_INFO::FlagTaken;
    if (isFlagTaken)
        m_pBoardLayer->PlayFlagAnimation(m_game.m_GameRule.m_eChairSide[m_game.m_stEndInfo.loserChair]);
    SoundManager::playSound(kEnds[result].sound);
    m_pBoardLayer->PlayGameEndTipAction(result);
    engine::ticker().once(this, kResult, isFlagTaken ? kEnds[result].delayAfterFlag : kEnds[result].delay,
                          [this](float) { ShowResultUI(); });
}

// The result's screens read it by seat, but what only one player gets by chair.
void FanfanGameUILayer::KeepResult() const {
    auto& model = GameResultModel::GetInstance();
    const FF_END_INFO& end = m_game.m_stEndInfo;
    const int mine = m_game.GetMyChairID();
    NOTIFY_GAME_END& kept = model.lastGame.gameEnd = {};
    for (int seat = 0; seat < FFChairs; ++seat) {
        const int chair = seat == 0 ? mine : 1 - mine;
        model.lastGame.players[seat] = GameModel::GetInstance().m_adwSeatUinKept[chair];
        kept.ScoreChange[seat] = end.lPlayerMoney[chair];
        kept.ExpChange[seat] = end.lPlayerExp[chair];
        kept.lMilitaryRankScore[seat] = end.lPlayerMilitaryRankScore[chair];
        kept.lWinFlag[seat] = end.lWinFlag[chair];
        kept.rewards[chair] = end.rewards[chair];
        kept.bonuses[chair] = end.bonuses[chair];
    }
    kept.notice = end.notice;
    model.setAllResult(0, m_game.m_MyResult);
}

void FanfanGameUILayer::forgetResult() {
    engine::ticker().cancel(this, kResult);
    m_picture = nullptr;
    m_pBoardLayer->ClearFlagAnimation();
    m_pBoardLayer->StopGameEndTipAction();
}

// Who has won can show it to his friends. Without the picture he still sees what he has won.
void FanfanGameUILayer::ShowResultUI() {
    SoundManager::stopMusic();
    if (m_game.m_MyResult != FF_RESULT_WIN) return ProcessFanFanEndScreenShot();
    auto& files = engine::files();
    const std::string picture = files.writable() + kScreenshot;
    files.remove(picture);
    ClosePanels();  // or they would be in it
    UIManager::GetInstance().Close(UI_TYPE_FRIEND_INVITE_NOTIFY);  // it comes back with the result
    m_picture = engine::make<engine::Ref>();
    engine::stage().capture(picture, m_picture.get(),
                            [this](bool, const std::string&) { ProcessFanFanEndScreenShot(); });
}

void FanfanGameUILayer::ProcessFanFanEndScreenShot() {
    forgetResult();
    ClosePanels();  // also what he has opened since the end
    openScreen(ways::GameResult);
}

// --- the next one

// The old position makes room for a board that waits. With his line he has lost his seat here.
void FanfanGameUILayer::NotifyGameContinue() {
    if (m_game.GetMyChairID() < 0) return showTips(textOf("player_leave1"));
    m_game.m_GameRule.InitChessBoard();
    m_pBoardLayer->InitChessBoard();
    Redraw();
    GameModel::GetInstance().SetGameState(GAME_STATE_READY);
    GameModel::GetInstance().requestReady();
}

void FanfanGameUILayer::LookForAnotherTable() {
    constexpr float kPause = 3;
    UIManager::GetInstance().Close(UI_TYPE_GAME_RESULT);
    if (!openMatching()) openScreen(ways::Matching);
    GameModel::GetInstance().ClearTable();
    m_game.m_GameRule.InitChessBoard();
    m_pBoardLayer->InitChessBoard();
    Redraw();
    GameModel::GetInstance().ScheduleReqSitDown(kPause);
}

}  // namespace game
