/*
 * Replays a stored game on its own board. The constructor works out the position before each step
 * and after the last, so a jump forwards or backwards just lays a finished position instead of
 * undoing moves. The buttons, the slider and the timer meet in ShowStep, which sets the index,
 * lays the board and then animates a move or tells an event. MoveAnimation reports when its
 * finished state changes, and that locks or frees the step buttons. Board and animation must exist
 * before the first ShowStep.
 */
#include "game/screens/replays/ReviewBoardUILayer.h"

#include <cmath>

#include "engine/loop/Ticker.h"
#include "engine/media/Sound.h"
#include "engine/scene/Action.h"
#include "engine/ui/Ui.h"
#include "game/models/player/DisplayNick.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/replays/PlayThrough.h"
#include "game/notices/Network.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/TipsLayer.h"
#include "game/shell/screens/ways/AroundGame.h"
#include "game/shell/screens/ways/Players.h"
#include "game/shell/widgets/FrameShape.h"
#include "game/shell/widgets/Head.h"
#include "game/sound/SoundManager.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

using engine::show;

constexpr const char* kPlay = "updateGameReviewData";
constexpr float kStepTime = 3;
constexpr const char* kHeads[] = {"PanelHeadBottom", "PanelHeadTop", "PanelHeadLeft", "PanelHeadRight"};

// What is said of a player, after his name. Null: nothing.
const char* textFor(const GAME_STATUS_x& event) {
    switch (event.kind) {
        case GAME_STATUS_x::TimedOut:
            return "whotimeout";
        case GAME_STATUS_x::HasLeft:
            return "whoexit";
        case GAME_STATUS_x::IsOut:
            return event.reason == GAME_STATUS_x::GaveUp    ? "whogiveup"
                   : event.reason == GAME_STATUS_x::RanAway ? "whoescape"
                                                            : "whogameover";
        default:
            return nullptr;
    }
}

}  // namespace

// The members depend on their order of declaration: m_boards is worked out from m_game, because
// the parameter has been moved from by then, and m_logic copies the first board. There must be at
// least one, the opening position, even for a game without steps.
ReviewBoardUILayer::ReviewBoardUILayer(const ReviewFileSummaryRecord& record, ReviewFileOneGame game)
    : UIBaseLayer({.type = UI_TYPE_REVIEW_BOARD, .showMask = false},
                  {.layout = "UI/ReviewBoardUI/ReviewBoardUILayer.csb",
                   .widgets = {{"TitleBar/BtnExit", &ReviewBoardUILayer::OnBtnExit},
                               {"TitleBar/PanelRoom/TextStepNum", &m_txtShortStepNum},
                               {"PanelPlay/TextStepNum", &m_txtStepNum},
                               {"BtnPlay", &m_btnPlay, &ReviewBoardUILayer::OnBtnPlay},
                               {"BtnPause", &m_btnPause, &ReviewBoardUILayer::OnBtnPause},
                               {"BtnPre", &m_btnPre, &ReviewBoardUILayer::OnBtnPre},
                               {"BtnNext", &m_btnNext, &ReviewBoardUILayer::OnBtnNext},
                               {"SliderBar", &m_slider}},
                   .notices = {{NotifyOnEnterRoomBegin, &ReviewBoardUILayer::Hide}}}),
      m_record(record),
      m_game(std::move(game)),
      m_boards(playThrough(m_game)),
      m_logic(m_boards.front()) {}

void ReviewBoardUILayer::Start() {
    SoundManager::playMusic(SOUND_GAME_BG_MUSIC, true);
    engine::setText(FindChildNode("TextTime"), m_record.timeAs("%Y-%m-%d %H:%M:%S"));
    engine::setText(FindChildNode("TextRoom"), m_record.sceneName);

    m_board = engine::make<NewChessBoardLayer>(m_logic);
    m_moves = engine::make<MoveAnimation>(*m_board);
    m_moves->onFinishedChange = [this] { updateButtonState(); };
    m_board->add(m_moves);
    if (engine::Node* place = FindChildNode("PanelBoard")) place->add(m_board);
    // It lies above the dark that the board comes out of.
    engine::Node& controls = NeedChildNode("PanelPlay");
    controls.setOpacity(0);
    controls.run(seq(engine::delay(0.2f), engine::fadeIn(0.3f)));
    m_slider->onSlide([this](engine::Slider& slider, bool released) { sliderEvent(slider, released); });

    for (int seat = 0; seat < SideCount; ++seat) InitHeadBySeat(seat);
    ShowStep(-1);
}

void ReviewBoardUILayer::OnDestroy() {
    Stop();
    m_moves->ClearMoveAnimation();
    SoundManager::playMusic(SOUND_GAME_BG_MUSIC, true);
}

void ReviewBoardUILayer::InitHeadBySeat(int seat) {
    // Heads are placed by seat, but players and faces are stored by side, so the seat is
    // translated first. Each seat must have a side here; an empty chair shows as a side without a
    // player, and its head is hidden.
    const SIDE side = *m_logic.GetSideBySeat(seat);
    const auto& player = m_game.seats[side];
    engine::Node* head = FindChildNode(kHeads[seat]);
    show(head, player.has_value());
    if (!player) return;
    showHead(FindChildNode(head, "ImageHead"), m_record.faces[side]);
    engine::setPicture(FindChildNode(head, "Stone"), chessPlate(side, false));
    engine::setText(FindChildNode(head, "TextName"), displayNick(playerName(player->name, player->uin)));
    engine::onClick(FindChildNode(head, "ImageHead"), [uin = player->uin](engine::Widget&) {
        if (!uin) return;
        PlayerModel::GetInstance().AddPlayerInfo(uin);  // he may have played before the client's last start
        openScreen(ways::PlayerInfo, uin);
    });
}

// --- the player's fingers

void ReviewBoardUILayer::OnBtnExit() {
    SoundManager::playSoundWithFilePath("music/guanbi.mp3");
    Hide();
}

void ReviewBoardUILayer::OnBtnPlay() {
    SoundManager::playSound(SOUND_MENU_BUTTON);
    show(m_btnPlay, false);
    show(m_btnPause, true);
    engine::ticker().every(this, kPlay, kStepTime, [this](float) { updateGameReviewData(); });
}

void ReviewBoardUILayer::OnBtnPause() {
    SoundManager::playSound(SOUND_MENU_BUTTON);
    Stop();
}

void ReviewBoardUILayer::OnBtnPre() {
    SoundManager::playSound(SOUND_MENU_BUTTON);
    Stop();
    ShowStep(m_NowIndex - 1);
}

void ReviewBoardUILayer::OnBtnNext() {
    SoundManager::playSound(SOUND_MENU_BUTTON);
    Stop();
    ShowStep(m_NowIndex + 1);
}

void ReviewBoardUILayer::sliderEvent(const engine::Slider& slider, bool released) {
    Stop();
    // Dragging merely halts the playback; the step is shown on release. With 40 steps, 25 percent
    // gives ceil(10) - 1 = 9, which is counted as 10 / 40; 0 percent gives -1, the opening.
    // Rounding up makes good the rounding down in UpdateStepNum: a count of 1 in 3 stands at 33
    // percent, and ceil(0.99) is 1 again.
    if (released) ShowStep(int(std::ceil(slider.percent() * float(total()) / 100)) - 1);
}

// Called by m_moves when its finished state changes. Until a move has been made, neither step
// button takes a touch, but the slider and the timer may still interrupt it.
void ReviewBoardUILayer::updateButtonState() {
    constexpr std::uint8_t kDimmed = 128;
    for (engine::Node* button : {m_btnPre, m_btnNext}) {
        engine::setTouchable(button, m_moves->isFinished());
        button->setOpacity(m_moves->isFinished() ? 255 : kDimmed);
    }
}

// --- the steps

// The longest games are stored without their end.
void ReviewBoardUILayer::updateGameReviewData() {
    ShowStep(m_NowIndex + 1);
    // Past the last step, ShowStep has just cancelled the timer, so this comes once. The index can
    // equal kMostSteps only in a game at least that long, since it is clamped to total().
    if (m_NowIndex == int(ReviewFileOneGame::kMostSteps)) ShowEvent({GAME_STATUS_x::GameIsOver});
}

// The board may show another step's move at the moment. It is over then.
void ReviewBoardUILayer::ShowStep(int step) {
    // total() is allowed: it means one past the last step, where the board stays as it is and the
    // playback ends. The shown count is capped, so the last step and the place beyond it read the
    // same, as 40 / 40.
    m_NowIndex = std::clamp(step, -1, total());
    UpdateStepNum(std::min(m_NowIndex + 1, total()));
    if (m_NowIndex < 0) return Lay(m_boards.front());
    if (m_NowIndex >= int(m_boards.size()) - 1) return Stop();

    TipsLayer::RemoveTipsLayer(this);
    const ReviewFileOneGame::Step& shown = m_game.steps[std::size_t(m_NowIndex)];
    // There is no move to animate for an event, so the position after it is laid at once. A move
    // needs the position before it, on which it is then animated.
    if (const auto* event = std::get_if<GAME_STATUS_x>(&shown)) {
        Lay(m_boards[std::size_t(m_NowIndex) + 1]);
        return ShowEvent(*event);
    }
    Lay(m_boards[std::size_t(m_NowIndex)]);
    MOVE_RESULT move = std::get<MOVE_RESULT>(shown);
    // Must follow Lay: GetWay works on m_logic, which now holds the position before this move. The
    // move is a copy, since m_game is const.
    m_logic.GetWay(move);
    m_moves->updateMoveResultMessage(move);
}

void ReviewBoardUILayer::UpdateStepNum(int count) {
    engine::setText(m_txtShortStepNum, std::to_string(count));
    engine::setText(m_txtStepNum, std::to_string(count) + " / " + std::to_string(total()));
    m_slider->setPercent(total() ? float(count * 100 / total()) : 0);
}

void ReviewBoardUILayer::Lay(const ChessLogic& board) {
    engine::sound().stopEffects();
    m_moves->ClearMoveAnimation();
    m_logic = board;
    m_board->clearChess();
    for (int seat = 0; seat < SideCount; ++seat) m_board->initChessSprite(seat);
}

void ReviewBoardUILayer::Stop() {
    show(m_btnPlay, true);
    show(m_btnPause, false);
    engine::sound().stopEffects();
    engine::ticker().cancel(this, kPlay);
}

void ReviewBoardUILayer::ShowEvent(const GAME_STATUS_x& event) {
    if (event.kind == GAME_STATUS_x::GameIsOver)
        return MessageBoxUILayer::ShowMessage(
            {.text = textOf("gameovertips"), .answer = {this, [this](int) { Hide(); }}});
    const char* text = textFor(event);
    // The side is checked before it serves as an index. Events that have no text, or whose player
    // is not recorded, pass silently.
    if (!text || event.side >= SideCount || !m_game.seats[event.side]) return;
    const auto& player = *m_game.seats[event.side];
    TipsLayer::showTips(this, playerName(player.name, player.uin) + textOf(text),
                        {kDesignSize.width / 2, kDesignSize.height / 2});
}

}  // namespace game
