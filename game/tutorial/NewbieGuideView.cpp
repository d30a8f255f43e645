/*
 * Walks the player through the list from frames(). Play shows one frame by letting the Check
 * methods set mask, slip, panel and hand from it; a touch or a button leads to PlayNext, which
 * runs the frame's `leave` and plays the next. m_nCurIndex holds how far he is, and m_bBusy shuts
 * out his touches while a Pause runs. Others can close the table at any time, so Play and PlayNext
 * look for it first, and the Check methods rely on that.
 */
#include "game/tutorial/NewbieGuideView.h"

#include "engine/loop/Ticker.h"
#include "engine/scene/Stage.h"
#include "engine/ui/Ui.h"
#include "game/board/motion/SceneEffect.h"
#include "game/bridge/account/LoginInfoManager.h"
#include "game/models/rewards/LoginRewardModel.h"
#include "game/models/tutorial/NewbieModel.h"
#include "game/notices/Tasks.h"
#include "game/screens/common/GuestLoginLayer.h"
#include "game/shell/screens/ways/Home.h"
#include "game/shell/screens/ways/Items.h"
#include "game/shell/screens/ways/Tutorials.h"
#include "game/sound/SoundManager.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

using engine::show;
using engine::Vec2;

constexpr int kAboveAll = 99999;
constexpr const char* kPanel = "UI/NewbieGuideUI/aniamtion_PanelGuideCenter.csb";
constexpr const char* kMarked = "UI/NewbieGuideUI/animation_bjcg.csb";
// In seconds, for Pause.
constexpr float kRulesAreRead = 4, kMarkIsSeen = 1.5f, kFlagIsDown = 3;
constexpr float kRoomForHand = 90;  // below what it points at

// Where the hand leaves a button's letters free: beside them, or above where it would stick out of the screen.
Vec2 pastLetters(const engine::Node* button, float x) {
    constexpr float kHandsWidth = 120;
    if (!button) return {};
    const float aside = button->size().width / 3;
    // On a stage 1280 wide, a button 180 wide at x 1100 gives 1100 + 60 + 120 = 1280, which
    // doesn't fit, so the hand moves up by a third of the button's height.
    const bool fits = x + aside + kHandsWidth < engine::stage().size().width;
    return fits ? Vec2{aside, 0} : Vec2{0, button->size().height / 3};
}

}  // namespace

// BtnGo is bound straight to PlayNext, past the checks of OnTouchEnded. So it can leave the
// welcome, whose tap is Nowhere.
NewbieGuideView::NewbieGuideView()
    : UIBaseLayer({.type = UI_TYPE_NEWBIE_GUIDE_VIEW, .showMask = false},
                  {.layout = "UI/NewbieGuideUI/NewbieLayer.csb",
                   .widgets = {{"Sp_bg", &m_pBg},
                               {"Mask", &m_pMask},
                               {"PanelGuideTips", &m_pTipsPanel},
                               {"PanelGuideCenter", &m_pCenterPanel},
                               {"ImageNext", &m_pImageNext},
                               {"Finger", &m_pFinger},
                               {"BtnGo", &NewbieGuideView::PlayNext},
                               {"ImageSkip", &NewbieGuideView::OnImageSkipClick}},
                   .notices = {{NOTIFY_ON_NEWBIE_INFO, &NewbieGuideView::OnNewbieInfo}},
                   .timelines = {{"Finger", "UI/NewbieGuideUI/effect_Finger.csb"}}}) {
    setZ(kAboveAll);
}

// --- its life

void NewbieGuideView::Start() {
    // Before :: only types and namespaces are looked up, so the method Play doesn't hide the outer
    // one.
    m_tutorial.emplace(Play::Tutorial);
    // Has to come before Play, which hides the screen when it finds no table.
    m_table.open();
    Play(0);
    // Besides moving the hand, this is how the screen notices that its table was closed.
    engine::ticker().every(this, "CheckPointer", 0,
                           [this](float) { m_table.find() ? CheckPointer() : Hide(); });
}

void NewbieGuideView::OnDestroy() {
    m_tutorial.reset();
    m_table.close();
}

void NewbieGuideView::GameEnd() {
    Hide();
    openScreen(ways::Home);
    LoginRewardModel::GetInstance().ReqLoginReward(ZIVOLoginReward::LOGIN_REWARD_QUERY);
    if (LoginInfoManager::GetInstance().getLoginType() == LoginType::Guest)
        GuestLoginLayer::ShowGuestLogin(GuestLoginLayer::AfterTutorial);
}

// --- the player's taps

void NewbieGuideView::OnTouchEnded(const engine::Touch& touch) {
    const NewbieFrame& now = frame();
    if (m_bBusy || now.tap == NewbieFrame::Tap::Nowhere || !m_table.find()) return;
    if (now.tap == NewbieFrame::Tap::AtFinger) {
        // The reach lies around the target, not around the hand, which pastLetters may have moved
        // aside. With a reach of 20, a target at x 100 takes touches from 80 to 120. While the
        // target can't be found, touches do nothing.
        const auto place = GetCurFramePointerPos();
        if (!place || std::abs(touch.at.x - place->x) > now.reach.x ||
            std::abs(touch.at.y - place->y) > now.reach.y)
            return;
    }
    PlayNext();
}

void NewbieGuideView::OnImageSkipClick() {
    // The last frame goes up before the request, since OnNewbieInfo heeds a notice only there.
    Play(int(frames().size()) - 1);
    NewbieModel::GetInstance().ReqNewbieInfo(1, GUIDE_WON);
}

// It ends by itself, unless the player has a reward before him.
void NewbieGuideView::OnNewbieInfo() {
    const bool isLast = m_nCurIndex + 1 == std::ssize(frames());
    if (isLast && !UIManager::GetInstance().GetUILayer(UI_TYPE_ITEM_GET)) PlayNext();
}

// --- frame by frame

void NewbieGuideView::Play(int index) {
    if (!m_table.find()) return Hide();
    m_nCurIndex = index;
    CheckMask();
    CheckGuideTips();
    CheckCenterPanel();
    CheckPointer();
}

void NewbieGuideView::PlayNext() {
    if (!m_table.find()) return Hide();
    const NewbieFrame& left = frame();
    if (left.leave) (this->*left.leave)();
    // Behind the last frame there is nothing to play; its `leave`, GameEnd, has hidden the screen.
    if (!left.stays && m_nCurIndex + 1 < std::ssize(frames())) Play(m_nCurIndex + 1);
}

// Returns at once, so PlayNext may put up the next frame while the time still runs. That is how
// the rules opened by EnlargeFormation stay for 4 seconds: the frame with CloseRules is already
// there but can't be tapped.
void NewbieGuideView::Pause(float seconds, std::function<void()> then) {
    m_bBusy = true;
    CheckPointer();
    engine::ticker().once(this, "Pause", seconds, [this, then](float) {
        // Cleared first, as `then` may begin a Pause of its own, whose flag has to last.
        m_bBusy = false;
        then();
    });
}

void NewbieGuideView::CheckMask() {
    using Mask = NewbieFrame::Mask;
    const NewbieFrame& now = frame();
    show(m_pMask, now.mask == Mask::Screen);
    // One mask is a node of this screen, the others belong to the board. Both are set for each
    // frame, so the mask of the frame before goes away.
    m_table.board().ShowNewbieMask(now.mask == Mask::UnderBoard  ? NewbieBoard::Mask::Under
                                   : now.mask == Mask::OverBoard ? NewbieBoard::Mask::Over
                                                                 : NewbieBoard::Mask::Hidden);
    // Both pieces are set each time, which puts back the one that was bright before.
    for (const Tuple cell : {NewbieTable::kEngineer, NewbieTable::kFlag})
        m_table.find()->getChessBoard().SwitchChessZOrder(cell, cell == now.bright);
}

void NewbieGuideView::CheckGuideTips() {
    const NewbieFrame::Slip& slip = frame().slip;
    show(m_pTipsPanel, slip.text);
    if (!slip.text) return;
    engine::setText(FindChildNode(m_pTipsPanel, "TextContext"), textOf(slip.text));
    // With an offset of 80, a low slip moves down by 40.
    m_pTipsPanel->setPosition(slip.at - Vec2{0, slip.isLow ? UIManager::GetScreenOffsetY() / 2 : 0});
}

void NewbieGuideView::CheckCenterPanel() {
    const NewbieFrame::Panel& panel = frame().panel;
    show(m_pCenterPanel, panel.title);
    if (!panel.title) return;
    for (const auto& [widget, text] :
         {std::pair{"Title", panel.title}, {"Text", panel.text}, {"Note", panel.note}})
        engine::setText(FindChildNode(m_pCenterPanel, widget), textOf(text));
    // One panel serves all frames, so what an earlier one showed has to be hidden again.
    show(FindChildNode("TextForButton_Learn"), panel.kind != panel.End);
    show(FindChildNode("TextForButton_OK"), panel.kind == panel.End);
    show(FindChildNode("ImageSkip"), panel.kind == panel.Welcome);
    engine::play(m_pCenterPanel, kPanel, "once");
}

void NewbieGuideView::CheckPointer() {
    const auto place = m_bBusy ? std::nullopt : GetCurFramePointerPos();
    show(m_pImageNext, !m_bBusy && frame().finger.screen == UI_TYPE_NEWBIE_GUIDE_VIEW);
    show(m_pFinger, place.has_value());
    if (!place) return;
    m_pFinger->setPosition(m_pBg->localFrom(*place + pastLetters(pointedWidget(), place->x)));
    // Close to the lower edge the hand is flipped, to point from above.
    m_pFinger->setScale({1, place->y < kRoomForHand ? -1.f : 1.f});
}

engine::Node* NewbieGuideView::pointedWidget() const {
    const NewbieFrame::Finger& finger = frame().finger;
    return finger.widget
               ? engine::findIfAny(UIManager::GetInstance().GetUILayer(finger.screen), finger.widget)
               : nullptr;
}

std::optional<Vec2> NewbieGuideView::GetCurFramePointerPos() const {
    const NewbieFrame::Finger& finger = frame().finger;
    // The cell goes first, then the widget, then `at`. A finger with a widget must therefore leave
    // its cell off the board.
    if (finger.cell.onBoard()) return m_table.find()->getChessBoard().ConvertMapIndexToWorldPos(finger.cell);
    if (const engine::Node* widget = pointedWidget())
        return widget->worldFrom({widget->size().width / 2, widget->size().height / 2});
    // Zero means that no place was given, so a finger can't be put at {0, 0}.
    return finger.at == Vec2{} ? std::nullopt : std::optional(m_pBg->worldFrom(finger.at));
}

// --- the formation

void NewbieGuideView::EnlargeFormation() {
    SoundManager::playSound(SOUND_MENU_BUTTON);
    m_table.board().ScaleBoardBig();
    m_table.board().ShowNewbieTips(true);
    Pause(kRulesAreRead, [] {});
}

void NewbieGuideView::CloseRules() {
    SoundManager::playSound(SOUND_MENU_BUTTON);
    m_table.board().ShowNewbieTips(false);
}

void NewbieGuideView::PickPiece() {
    m_table.board().SelectChessForNewBie();
}

void NewbieGuideView::ExchangePieces() {
    m_table.board().LayoutForNewBie();
}

void NewbieGuideView::ShowWholeBoard() {
    SoundManager::playSound(SOUND_MENU_BUTTON);
    m_table.board().ScaleBoardSmall();
}

// --- the game

void NewbieGuideView::BeginGame() {
    SoundManager::playSound(SOUND_MENU_BUTTON);
    m_table.playGame();
}

void NewbieGuideView::OfferMarks() {
    m_table.board().SelectChessForNewBie2(NewbieTable::kFlag);
}

void NewbieGuideView::MarkFlag() {
    // This screen keeps the touch, so the button below has to be pressed for the player. If it is
    // gone, the story goes on without it.
    if (auto* mark = engine::cast<engine::Widget>(pointedWidget())) mark->click();
    playAnimation(kMarked, *m_pBg, {.at = {kDesignSize.width / 2, kDesignSize.height / 2}});
    // By then the frame with TakeTurn is up, and this leaves it.
    Pause(kMarkIsSeen, [this] { PlayNext(); });
}

void NewbieGuideView::TakeTurn() {
    m_table.startTurn();
}

void NewbieGuideView::ChoosePiece() {
    SoundManager::playSound(SOUND_MENU_BUTTON);
    m_table.board().ScaleBoardBig();
    m_table.board().SelectChessForNewBie3(NewbieTable::kEngineer);
}

void NewbieGuideView::TakeFlag() {
    m_table.board().ScaleBoardSmall();
    // The frame stays up for 3 more seconds, so its mask and slip are taken away by hand for the
    // player to see the move.
    m_table.board().ShowNewbieMask(NewbieBoard::Mask::Hidden);
    m_table.takeFlag();
    show(m_pTipsPanel, false);
    Pause(kFlagIsDown, [this] { Play(m_nCurIndex + 1); });
}

void NewbieGuideView::Win() {
    m_table.win();
    NewbieModel::GetInstance().ReqNewbieInfo(1, GUIDE_WON);
}

}  // namespace game
