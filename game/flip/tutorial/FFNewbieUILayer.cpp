/*
 * Plays a scripted game on the real table while this screen lies above it and takes the touches.
 * Open seats the players, opens the table and then this screen, whose Start plays the first step.
 * PlayTutorStep carries out one step and then waits for a timer or a touch, either of which leads
 * to PlayNextTutorStep, until kLastStep shows the reward. The steps change the rules in
 * CXGameLogic first and then have the table or board show it. OnDestroy takes the table down as
 * well.
 */
#include "game/flip/tutorial/FFNewbieUILayer.h"

#include "engine/loop/Random.h"
#include "engine/loop/Ticker.h"
#include "engine/scene/Action.h"
#include "engine/ui/Ui.h"
#include "game/board/motion/SceneEffect.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/room/GameModel.h"
#include "game/models/tutorial/FFNewbieModel.h"
#include "game/notices/Flip.h"
#include "game/settings/player/TableSession.h"
#include "game/shell/screens/ways/Rooms.h"
#include "game/shell/screens/ways/Table.h"
#include "game/shell/screens/ways/Tutorials.h"
#include "game/shell/widgets/Upright.h"
#include "game/sound/SoundManager.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

constexpr std::uint32_t kGirl = 1;  // nobody has that number
constexpr std::int32_t kRoom = 41087;
constexpr int kLearner = 1;  // his chair
// The tag is how HideHandAnimation finds the hand again, as no pointer to it is kept.
constexpr int kHandZ = 999, kHandTag = 103;

CXGameLogic& game() {
    return CXGameLogic::GetInstance();
}
CXGameRule& rule() {
    return game().m_GameRule;
}

}  // namespace

// Opening at kLastStep is what marks somebody who knows the game: he sees no step, only the
// reward.
FFNewbieUILayer::FFNewbieUILayer(int step)
    : UIBaseLayer({.type = UI_TYPE_FF_NEWBIE, .replace = true, .showMask = false},
                  {.layout = "UI/FFNewbie/FFNewbie.csb",
                   .widgets = {{"NodeTutorTips", &m_nodeTips},
                               {"ImageClick", &m_imgClick, &FFNewbieUILayer::PlayNextTutorStep}}}),
      m_bExpertStart(step == kLastStep),
      m_nCurStep(step) {}

void FFNewbieUILayer::Open(int step) {
    seatPlayers();
    openScreen(ways::FlipTable);
    openScreen<FFNewbieUILayer>(step);
}

void FFNewbieUILayer::Start() {
    standUpright(m_pRootNode);
    PlayTutorStep(m_nCurStep);
}

// Whichever way this screen goes, the table below it and the seats go too. m_upright is an
// optional so that it can be given up here, before the object itself ends.
void FFNewbieUILayer::OnDestroy() {
    UIManager::GetInstance().Close(UI_TYPE_FANFAN_GAME);
    GameModel::GetInstance().ClearTable();
    GameModel::GetInstance().SetGameState(GAME_STATE_NONE);
    m_upright.reset();  // whatever opens next begins anew
}

// --- the table

void FFNewbieUILayer::seatPlayers() {
    PlayerModel& players = PlayerModel::GetInstance();
    // One draw picks both name and portrait, so the two belong together.
    const std::string number = std::to_string(engine::dice().between(1, 2));
    PlayerOnlineInfo& girl = players.AddPlayerInfo(kGirl);
    girl.strDisplayNick = textOf("FFNewbieGirlName" + number);
    girl.strFacePath = "AtlasSiguo/Head_Frame_Girl" + number + ".png";
    girl.iLevel = 99;

    TableSession& session = TableSession::GetInstance();
    session.setCurGameSceneID(kRoom);
    // The girl has chair 0 and the learner chair 1, which has to agree with kLearner.
    session.m_adwSeatUin = session.m_adwSeatUinKept = {kGirl, players.GetMyUin(), 0, 0};
    game().Initialize();
    rule().m_stSetting = {};  // the last room may have had rules of its own
}

FanfanGameUILayer* FFNewbieUILayer::table() const {
    return UIManager::GetInstance().GetFFGameUILayer();
}

FFChessBoardLayer* FFNewbieUILayer::board() const {
    return UIManager::GetInstance().GetFFChessBoardLayer();
}

// --- step by step

void FFNewbieUILayer::PlayTutorStep(int number) {
    m_nCurStep = number;
    FFNewbieModel::GetInstance().ReportStep(number);
    // This also hides the touch area, so during a timed step a touch can't lead on to the next one
    // early.
    HideHandAnimation();
    // This check must come before the steps are read, as kLastStep is one past the last entry.
    if (number >= kLastStep) return ShowFinishUI();
    if (!board()) return Hide();  // whoever has closed the table has ended this

    const FFTutorStep& step = ffTutorSteps()[number];
    // No tip at all leaves the former one in place, while an empty one takes it away.
    if (step.tip) ShowTutorTips(step.tip);
    switch (step.act) {
        case FFTutorStep::Nothing:
            break;
        case FFTutorStep::BeginGame:
            BeginGame();
            break;
        case FFTutorStep::Play:
            // Actions are counted from 1, because 0 means that a step has none.
            Play(ffTutorActions()[step.action - 1]);
            break;
        case FFTutorStep::Choose:
            // Goes the way of a real touch on the board, so that the piece is chosen as in a game.
            board()->OnClickChessBoard(board()->worldOf(ffTutorActions()[step.action - 1].from));
            break;
        case FFTutorStep::ResolveSides:
            ResolveSides();
            break;
        case FFTutorStep::Celebrate:
            PlayWinAnimation();
            break;
    }
    // A step without seconds waits for the learner, the others go on by themselves.
    if (step.seconds == 0) return waitForTouch(step);
    engine::ticker().once(this, "PlayNextTutorStep", step.seconds, [this](float) { PlayNextTutorStep(); });
}

void FFNewbieUILayer::ShowTutorTips(std::string_view tip) {
    for (const auto& node : m_nodeTips->children()) node->setVisible(node->name() == tip);
    engine::Node* shown = tip.empty() ? nullptr : m_nodeTips->find(tip);
    if (!shown) return;
    shown->setScale(0.4f);
    shown->run(engine::scaleTo(0.1f, 1));
}

// On the cell that the hand points at, or anywhere.
void FFNewbieUILayer::waitForTouch(const FFTutorStep& step) {
    // The touch area first covers the whole screen. With an action, ShowHandAnimation then shrinks
    // it to a single cell, so only a touch there counts.
    engine::show(m_imgClick, true);
    m_imgClick->setPosition({m_pRootNode->size().width / 2, m_pRootNode->size().height / 2});
    m_imgClick->setSize(m_pRootNode->size());
    if (step.action == 0) return;
    const FFTutorAction& action = ffTutorActions()[step.action - 1];
    // Once a piece is chosen, the hand points at its goal. For action 5 it first shows {4, 7} and,
    // after the Choose step, {3, 7}. A Choose step thus needs an action with a goal.
    ShowHandAnimation(step.act == FFTutorStep::Choose ? *action.to : action.from);
}

void FFNewbieUILayer::ShowHandAnimation(stBoardPos cell) {
    constexpr engine::Size kCell{110, 54};
    // The board gives world coordinates, but hand and touch area are placed within m_pRootNode.
    const engine::Vec2 place = m_pRootNode->localFrom(board()->worldOf(cell));
    m_imgClick->setSize(kCell);
    m_imgClick->setPosition(place);
    playAnimation("UI/NewbieGuideUI/effect_Finger.csb", *m_pRootNode,
                  {.at = place, .z = kHandZ, .tag = kHandTag, .loop = true});
}

void FFNewbieUILayer::HideHandAnimation() {
    engine::show(m_imgClick, false);
    m_pRootNode->removeByTag(kHandTag);
}

// --- the game

void FFNewbieUILayer::BeginGame() {
    rule().StartGame(kLearner);
    table()->InitView();
}

void FFNewbieUILayer::Play(const FFTutorAction& action) {
    action.to ? MoveGameChess(action) : OpenGameChess(action);
}

void FFNewbieUILayer::OpenGameChess(const FFTutorAction& flip) {
    // Looked up before OpenChess, while the current chair is still the one that turns the piece
    // over.
    FFLatestOpen& latest = game().m_stLatestOpen[rule().m_ucCurChair];
    latest = {stChessNode{true, true, flip.side, flip.type}, latest.front()};
    rule().OpenChess(flip.from, flip.side, flip.type);
    engine::notices().post(NotifyOnFanfanNextTurn);
    board()->DoTurnChess(flip.from);
}

void FFNewbieUILayer::MoveGameChess(const FFTutorAction& move) {
    // Path, result and both pieces are read before MoveChess changes the board. The animation
    // afterwards still needs them as they were.
    const auto path = rule().CanMoveChess(move.from, *move.to);
    const stChessStep step{.stepType = FF_STEP_MOVE,
                           .result = rule().ChessNodeVS(move.from, *move.to),
                           .from = move.from,
                           .to = *move.to,
                           .fromNode = rule().at(move.from),
                           .toNode = rule().at(*move.to)};
    rule().MoveChess(step);
    engine::notices().post(NotifyOnFanfanNextTurn);
    board()->DoMoveChess(step, path.value_or(FFPath{}));
}

void FFNewbieUILayer::ResolveSides() {
    // By chair: the girl gets red and the learner blue, the colour of both pieces he has turned
    // over by then.
    rule().ResolveSides({FF_SIDE_RED, FF_SIDE_BLUE});
    table()->HideTips();
    table()->PlayGameStartAnimation();
    board()->RefreshAllOpenChess();
    SoundManager::playSound(SOUND_BEGIN);
    engine::notices().post(NOTIFY_ON_FF_SIDE_RESOLVE);
}

void FFNewbieUILayer::PlayWinAnimation() {
    rule().EndGame();
    table()->InitView();
    board()->PlayFlagAnimation(FF_SIDE_BLUE);
    SoundManager::playSound(SOUND_WIN);
}

// --- the reward

void FFNewbieUILayer::ShowFinishUI() {
    engine::Node *again = nullptr, *start = nullptr, *coins = nullptr;
    ShowTutorTips("");
    load(*m_pRootNode, {.layout = "UI/FFNewbie/FFNewbieFinish.csb",
                        .widgets = {{"TextGoldNum", &coins},
                                    {"ButtonAgain", &again, [this] { OnBtnFinishAgain(); }},
                                    {"ButtonQuickStart", &start, [this] { OnBtnFinishQuickStart(); }}}});
    engine::setText(coins, std::to_string(FFNewbieModel::GetInstance().m_nRewardGold));
    if (m_bExpertStart && again && start) {
        // The remaining button moves to the middle between the two: with x at 300 and 700 it would
        // stand at 500.
        start->setPosition((again->position() + start->position()) * 0.5f);
        again->setVisible(false);
    }
    SoundManager::playSoundWithFilePath("music/gongxihuode.mp3");
}

void FFNewbieUILayer::OnBtnFinishAgain() {
    // Nothing of this object is used after Hide, here or in OnBtnFinishQuickStart.
    Hide();
    FFNewbieModel::GetInstance().StartFFNewbie();
}

void FFNewbieUILayer::OnBtnFinishQuickStart() {
    Hide();
    openScreen(ways::FlipRooms, {});
}

}  // namespace game
