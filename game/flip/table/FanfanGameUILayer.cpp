// The table while a game goes on. What comes after it stands in FanfanGameEnd.cpp.
#include "game/flip/table/FanfanGameUILayer.h"

#include "engine/loop/Ticker.h"
#include "engine/scene/Action.h"
#include "engine/scene/Stage.h"
#include "engine/ui/Ui.h"
#include "game/board/motion/SceneEffect.h"
#include "game/flip/view/FanfanMenu.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/room/GameModel.h"
#include "game/models/room/Refusal.h"
#include "game/models/room/SelectFieldModel.h"
#include "game/notices/App.h"
#include "game/notices/Network.h"
#include "game/notices/Players.h"
#include "game/screens/chat/ChatPaoPaoLayer.h"
#include "game/settings/player/TableSession.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/TipsLayer.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/AroundGame.h"
#include "game/shell/screens/ways/AtTable.h"
#include "game/shell/screens/ways/Formations.h"
#include "game/shell/screens/ways/Items.h"
#include "game/shell/screens/ways/Players.h"
#include "game/shell/screens/ways/Rooms.h"
#include "game/shell/screens/ways/Table.h"
#include "game/shell/screens/ways/Tutorials.h"
#include "game/shell/widgets/Upright.h"
#include "game/sound/SoundManager.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

constexpr TurnClock::Hurry kLastSeconds{.ticksFrom = 5, .tremblesAt = 5};
constexpr int kEffectZ = 100;

// The tutorial plays at this table too, and nobody is hurried there.
bool isLesson() {
    // Told by the tutorial's own layer being open; it silences the nudge in OnNextTurn() and the
    // big countdown in ShowClock().
    return UIManager::GetInstance().GetUILayer(UI_TYPE_FF_NEWBIE) != nullptr;
}

// Drawn for the lower half; the upper one has it upside down.
void playTowards(FFSeat::Place place, const char* sceneFile, engine::Node& table) {
    engine::Node* middle = table.find("NodeEffect");
    if (!middle) return;
    if (engine::Node* effect = playAnimation(sceneFile, *middle, {.at = {}, .z = kEffectZ}))
        effect->setRotation(place == FFSeat::Bottom ? 0 : 180);
}

}  // namespace

// Only the wiring is done here; board, seats and tips come with Start(). m_line is handed m_clock,
// so the clock has to stay declared before it in the class, as members are built in that order.
FanfanGameUILayer::FanfanGameUILayer()
    : UIBaseLayer({.type = UI_TYPE_FANFAN_GAME, .showMask = false, .foregroundAutoLogin = true},
                  {.layout = "UI/FanfanGameUI/FanfanGameLayer.csb",
                   .widgets = {{"PanelHeadButtom/ImageHead", [this] { OpenPlayerInfoView(0); }},
                               {"PanelHeadTop/ImageHead", [this] { OpenPlayerInfoView(1); }},
                               {"BtnChat", opens(ways::Chat)},
                               {"BtnRule", opens(ways::FlipRules)},
                               {"BtnMenu", &FanfanGameUILayer::OnBtnMenu}},
                   .notices =
                       {
                           {NOTIFY_ON_FF_GAME_START, &FanfanGameUILayer::OnGameStart},
                           {NotifyOnFanfanNextTurn, &FanfanGameUILayer::OnNextTurn},
                           {NOTIFY_ON_FF_SIDE_RESOLVE, &FanfanGameUILayer::OnSideResolve},
                           {NOTIFY_ON_FF_OPEN_CHESS, &FanfanGameUILayer::UpdateHeadTag},
                           {NOTIFY_ON_FF_MOVE_CHESS, &FanfanGameUILayer::UpdateHeadTag},
                           {NOTIFY_ON_FF_GAME_STATE_INFO, &FanfanGameUILayer::OnGetStateInfo},
                           {NOTIFY_ON_FF_CHESS_STEP, &FanfanGameUILayer::Redraw},
                           {NOTIFY_ON_FF_OFFLINE, &FanfanGameUILayer::ShowOfflineTags},
                           {NOTIFY_ON_FF_GAME_END, &FanfanGameUILayer::OnGameEnd},

                           {NOTIFY_GAMEUSER_OFFLINE, &FanfanGameUILayer::OnOtherUserOffline},
                           {NOTIFY_GETRANKHEADURL_SUCCESS, &FanfanGameUILayer::InitPlayerHeadView},
                           {NOTIFY_VOVIDADUDTIMEUPDATE, &FanfanGameUILayer::InitPlayerHeadView},
                           {NOTIFY_ONCHATMSG, &FanfanGameUILayer::onSoMessageChat},
                           {send_chat_message, &FanfanGameUILayer::sendChatMessage},
                           {NOTIFY_ONCALLPLAYER, [this] { showTips(textOf("CoinPresentTip")); }},

                           {NOTIFY_ONCLIENTONLINE, [this] { m_game.RequestGameInfo(); }},
                           {NOTIFY_ONDISCONNECT, [this] { m_line.lose(); }},
                           {NOTIFY_RECONNECTFAILED, [this] { m_line.giveUp(); }},
                           {NOTIFY_INGAME_WEAK_NETWORK_START, [this] { m_line.weaken(); }},
                           {NOTIFY_INGAME_WEAK_NETWORK_END, [this] { m_line.strengthen(); }},
                           {NOTIFY_RECONNECTOK_GAMECONTINUE, &FanfanGameUILayer::OnNetConnectContinue},
                           {NOTIFY_RECONNECTGAMEISFINISH, &FanfanGameUILayer::OnNetConnectFinish},
                           {NOTIFY_ONMULTILOGIN_INGAME, [this] { tellLoggedInElsewhere(this); }},
                       }}),
      m_clock([this](int seat, auto secondsLeft) { ShowClock(seat, secondsLeft); }, [] {}, kLastSeconds),
      m_line(
          m_clock, [this](auto secondsLeft) { showReconnectTips(m_pReconnectLayer, secondsLeft); },
          LostLine::WhenWeak::Ask) {}

void FanfanGameUILayer::Start() {
    UIManager::ClearTextureMemory();
    standUpright(m_pRootNode);
    m_tips = engine::make<FFTips>(NeedChildNode("Image_tips"));
    // The order makes the index: m_seats[0] is the bottom one and mine, m_seats[1] the opponent's.
    for (const auto place : {FFSeat::Bottom, FFSeat::Top}) m_seats.emplace_back(*m_pRootNode, place);
    m_pBoardLayer = engine::make<FFChessBoardLayer>(m_game);
    NeedChildNode("Node_chessBoard").add(m_pBoardLayer);
    // Draws on the board and both seats, so it has to follow their making.
    InitView();
    PlayerModel::GetInstance().ReqGetCoin();
}

void FanfanGameUILayer::OnDestroy() {
    m_clock.stop();
    m_line.find();
    // m_game refers to the singleton, which outlives this layer, so it has to be told explicitly.
    m_game.Initialize();
    ClosePanels();
    SoundManager::playMusic(SOUND_GAME_BG_MUSIC, true);
}

// Left open, they would lie below the next table, where nobody can open them again.
void FanfanGameUILayer::ClosePanels() {
    // OnGameEnd(), both steps to the result and OnDestroy() rely on this list, so a new panel that
    // opens from the table belongs in it too.
    for (const auto type : {UI_TYPE_CHAT, UI_TYPE_FANFAN_MENU, UI_TYPE_FAN_FAN_RULE, UI_TYPE_PLAYER_INFO})
        UIManager::GetInstance().Close(type);
}

void FanfanGameUILayer::showTips(const std::string& text) {
    // Not the strip of FFTips: this goes to the general TipsLayer, and a tip standing in m_tips
    // stays as it is.
    TipsLayer::showTips(text);
}

// --- what the rules say now

int FanfanGameUILayer::seatToMove() {
    // Whenever it is not my turn this says 1, even if no game is on. That is why ShowTurn() and
    // StartClock() ask isPlaying() as well.
    return CXGameLogic::GetInstance().IsMyTurn() ? 0 : 1;
}

void FanfanGameUILayer::InitView() {
    m_pBoardLayer->InitChessBoard();
    Redraw();
    StartClock();
}

// Reads everything afresh from the rules except the clock and the offline tags. Callers that need
// those see to them afterwards, as OnGetStateInfo() does.
void FanfanGameUILayer::Redraw() {
    const auto& rooms = SelectFieldModel::GetInstance();
    engine::setText(FindChildNode("TextRoom"), rooms.GetSceneName(rooms.m_nCurSceneId));
    m_pBoardLayer->RefreshAllOpenChess();
    InitPlayerHeadView();
    InitStepDateView();
    ShowColours();
    ShowTurn();
}

void FanfanGameUILayer::InitStepDateView() {
    engine::setText(FindChildNode("TextStepNum"), std::to_string(m_game.m_GameRule.m_vecChessStep.size()));
}

void FanfanGameUILayer::ShowColours() {
    const int mine = m_game.GetMyChairID();
    for (int seat = 0; seat < FFChairs; ++seat) {
        // Seats are turned so that mine is 0: with my chair 1, seat 0 reads chair 1 and seat 1
        // reads chair 0.
        const int chair = seat == 0 ? mine : 1 - mine;
        // Without a chair mine is -1, and the two seats would read chairs -1 and 2, both out of
        // range. What was drawn before stays.
        if (mine < 0) continue;
        m_seats[seat].showPieces(m_game.m_GameRule.m_eChairSide[chair], m_game.m_GameRule);
        m_seats[seat].showLatestOpen(m_game.m_stLatestOpen[chair]);
    }
}

void FanfanGameUILayer::ShowTurn() {
    const bool isPlaying = m_game.isPlaying();
    for (int seat = 0; seat < FFChairs; ++seat)
        m_seats[seat].showTurn(isPlaying && seat == seatToMove(), m_game.m_GameRule.sideToMove());
}

const PlayerOnlineInfo* FanfanGameUILayer::playerAt(int seat) const {
    PlayerModel& players = PlayerModel::GetInstance();
    if (seat == 0) return players.GetMyInfo();
    for (int chair = 0; chair < FFChairs; ++chair) {
        const std::uint32_t uin = TableSession::GetInstance().m_adwSeatUinKept[chair];
        if (uin != 0 && uin != players.GetMyUin()) return players.GetPlayerInfo(uin);
    }
    return nullptr;
}

void FanfanGameUILayer::InitPlayerHeadView() {
    for (int seat = 0; seat < FFChairs; ++seat) {
        const PlayerOnlineInfo* player = playerAt(seat);
        player ? m_seats[seat].showPlayer(*player) : m_seats[seat].showNobody();
    }
}

// --- the game

void FanfanGameUILayer::OnGameStart() {
    // The last result, with all that may lie above it, and the menu.
    for (const auto type :
         {UI_TYPE_GAME_RESULT, UI_TYPE_GAME_REPORT, UI_TYPE_SHARE, UI_TYPE_LEVEL_UP, UI_TYPE_RANK_UP,
          UI_TYPE_ITEM_GET, UI_TYPE_LAYOUT_UNLOCK_SUC, UI_TYPE_FANFAN_MENU})
        UIManager::GetInstance().Close(type);
    m_line.find();
    Redraw();
    StartClock();
}

void FanfanGameUILayer::OnNextTurn() {
    constexpr const char* kTellHim = "PlayVibrate";
    StartClock();
    InitStepDateView();
    ShowColours();
    ShowTurn();
    // Each turn starts the second anew, so turns that follow quickly leave one nudge waiting and
    // not several.
    engine::ticker().cancel(this, kTellHim);
    engine::ticker().once(this, kTellHim, 1, [this](float) {
        if (!m_game.isPlaying() || !m_game.IsMyTurn() || isLesson()) return;
        SoundManager::playVibrate(500, false);
        SoundManager::playSoundWithFilePath("music/lundaoziji.mp3");
    });
}

void FanfanGameUILayer::OnSideResolve() {
    ShowColours();
    ShowTurn();
}

void FanfanGameUILayer::OnGetStateInfo() {
    // OnNetConnectContinue() leaves m_line waiting for the game. The state that arrives ends the
    // wait only if it still gives me a chair.
    if (m_game.GetMyChairID() >= 0) m_line.find();
    m_pBoardLayer->InitChessBoard();
    Redraw();
    // Goes on from the countdown that came with the state; the other callers start from kStepTime,
    // as for a new turn.
    StartClock(m_game.m_nCountDown);
    ShowOfflineTags();
}

// The winner's colour comes up from below, for whoever it is drawn.
void FanfanGameUILayer::PlayGameStartAnimation() {
    // One scene file serves both: blue sees it as drawn, and any other side sees it turned by 180
    // degrees.
    playTowards(m_game.GetMySide() == FF_SIDE_BLUE ? FFSeat::Bottom : FFSeat::Top,
                "UI/FanfanGameUI/effect_fanfan.csb", *m_pRootNode);
}

// The first flip of a game waits until it is clear whose it is.
void FanfanGameUILayer::PlayFlyLightAnimation() {
    playTowards(m_game.IsMyTurn() ? FFSeat::Bottom : FFSeat::Top, "UI/FanfanGameUI/animation_guangsu.csb",
                *m_pRootNode);
    // The timer does not depend on the animation. If that could not be played, flipping is still
    // allowed after a second.
    engine::ticker().once(this, "ResetStartOpenState", 1,
                          [this](float) { m_pBoardLayer->SetCanStartOpen(true); });
}

void FanfanGameUILayer::ToastOvertimeTips(bool mine, int times) {
    m_pBoardLayer->StopGameStartTipActionWithoutNext();
    m_tips->ToastOvertimeTips(mine, times, [this] {
        // Asked when the tip has gone, as the colours may have been found meanwhile. If another
        // tip replaces this one first, the question is never put.
        if (m_game.m_GameRule.m_nGameState == FF_STATE_FLIPPING) ShowGameStateTips();
    });
}

void FanfanGameUILayer::ToastRepeatMoveTips(bool mine, int repeats, int steps) {
    m_tips->ToastRepeatMoveTips(mine, repeats, steps, m_game.m_GameRule.m_stSetting.nMaxRepeatMoves);
}

// --- who is there

void FanfanGameUILayer::UpdateHeadTag() {
    // Runs when a piece was opened or moved, and counts on the turn having passed already. After
    // my own move seatToMove() is 1, so the tag comes off seat 0.
    m_seats[1 - seatToMove()].showOffline(false);
}

void FanfanGameUILayer::ShowOfflineTags() {
    const int mine = m_game.GetMyChairID();
    // Chairs -1 and 2 would be read otherwise, as in ShowColours().
    if (mine < 0) return;
    m_seats[0].showOffline(m_game.m_abOffline[mine]);
    m_seats[1].showOffline(m_game.m_abOffline[1 - mine]);
}

void FanfanGameUILayer::OnOtherUserOffline(std::uint32_t uin) {
    showTips(textOf("playeroffline"));
    // The message shows in any case, but the tag needs a known uin that is not mine: 0 or my own
    // leaves the opponent's head alone.
    if (uin != 0 && uin != PlayerModel::GetInstance().GetMyUin()) m_seats[1].showOffline(true);
}

// --- the clock, and the line

void FanfanGameUILayer::StartClock(int secondsLeft) {
    // The clock runs only during a game, so callers need not ask first; calling this after the end
    // stops it.
    m_game.isPlaying() ? m_clock.start(seatToMove(), secondsLeft) : m_clock.stop();
}

// m_clock calls this for either seat. The head's clock takes each value, none included, while the
// big number over the board is for my own last seconds; a call for seat 1 hides it.
void FanfanGameUILayer::ShowClock(int seat, std::optional<int> secondsLeft) {
    m_seats[seat].showClock(secondsLeft);
    // secondsLeft is tested for being there, not for its value, so 0 still counts and draws 0.png.
    const bool isLast = seat == 0 && secondsLeft && m_clock.isTicking() && !isLesson();
    engine::Node* last = FindChildNode("Image_countdownBg");
    engine::show(last, isLast);
    if (!isLast || !last) return;
    engine::setPicture(FindChildNode("Image_countdownNumber"),
                       "AtlasSiguo/" + std::to_string(*secondsLeft) + ".png");
    // No further number replaces the 0, so it takes itself away after a second.
    if (*secondsLeft == 0) last->run(seq(engine::delay(1), engine::show(false)));
}

void FanfanGameUILayer::WaitForGame() {
    GameModel::GetInstance().SetGameState(GAME_STATE_PLAY);
    m_line.awaitGame();
}

void FanfanGameUILayer::OnNetConnectContinue() {
    m_line.find();
    // Has to come after find(), since it sets m_line waiting again. OnGetStateInfo() draws the
    // game once its state is here.
    WaitForGame();
    m_game.RequestGameInfo();
}

// Who knows how his game has ended looks at the result, or waits for the next one.
void FanfanGameUILayer::OnNetConnectFinish() {
    m_line.find();
    if (!m_game.isPlaying() && m_game.m_MyResult != FF_RESULT_NONE) return;
    m_clock.stop();
    m_game.m_GameRule.EndGame();
    GameModel::GetInstance().TellUnseenEnd();
}

// --- what the player does

void FanfanGameUILayer::sendChatMessage(const std::string& text) {
    if (!m_talk.say(text)) showTips(PlayerModel::GetInstance().getTips("OperatorTooOften"));
}

void FanfanGameUILayer::onSoMessageChat(const TableChat& chat) {
    // The result covers the board, so a bubble would have no place; the message is dropped, not
    // kept for later.
    if (UIManager::GetInstance().GetUILayer(UI_TYPE_GAME_RESULT)) return;
    const int seat = chat.uin == PlayerModel::GetInstance().GetMyUin() ? 0 : 1;
    // The text ends at its first zero: 'h', 'i', 0, 0 gives "hi". Without a zero the whole array
    // is taken.
    ShowChatPaoPao(seat, {chat.text.begin(), std::ranges::find(chat.text, 0)});
}

// A bubble lies above the board, and its tail points at the head.
void FanfanGameUILayer::ShowChatPaoPao(int seat, const std::string& text) {
    constexpr engine::Vec2 kTail{30, 36};
    const auto bubble = createScreen<ChatPaoPaoLayer>();
    const engine::Node* head = m_seats[seat].head();
    const engine::Node* emojiRoot = m_seats[seat].emojiRoot();
    // Any of the three may be null, and then no bubble is shown.
    if (!bubble || !head || !emojiRoot) return;
    const PlayerOnlineInfo* player = playerAt(seat);
    // A player who is not known yet counts as 'M'.
    bubble->setGender(player ? player->cGender : 'M');
    bubble->setString(text);
    // Measured after setString(), so that the height is that of this text. The upper seat's bubble
    // is flipped and hangs below the head: at a height of 60 it goes down by 2 * 36 + 60 = 132,
    // which puts it at y = 36 - 132 = -96 from the head.
    const float below = seat == 0 ? 0 : 2 * kTail.y + bubble->getPaoPaoSize().height;
    if (seat != 0) bubble->setFlipY();
    // An emoji has no tail to aim, so it sits right on its root, and the shift does not apply to
    // it.
    bubble->setPosition(bubble->isEmoji() ? emojiRoot->worldFrom({})
                                          : head->worldFrom(kTail - engine::Vec2{0, below}));
    bubble->SetLand(true);
    m_talk.show(seat, *bubble);
}

void FanfanGameUILayer::OpenPlayerInfoView(int seat) {
    // While nobody is known at that seat, a touch on the head opens nothing.
    if (const PlayerOnlineInfo* player = playerAt(seat)) openScreen(ways::PlayerInfo, player->dwUin);
}

void FanfanGameUILayer::OnBtnMenu() {
    openScreen<FanfanMenu>();
}

// --- where others find it

FanfanGameUILayer* UIManager::GetFFGameUILayer() const {
    return GetUILayer<FanfanGameUILayer>(UI_TYPE_FANFAN_GAME);
}

FFChessBoardLayer* UIManager::GetFFChessBoardLayer() const {
    FanfanGameUILayer* table = GetFFGameUILayer();
    // board() gives only the FFGameBoard interface, hence the cast. The answer is null without a
    // table, and also before Start() has made the board, so callers have to check it.
    return table ? dynamic_cast<FFChessBoardLayer*>(table->board()) : nullptr;
}

}  // namespace game
