/*
 * Draws the table from a scene file and sends touches back as table actions. The constructor lays
 * down in plan_ which button asks for what and which notices are heard; InitUI then loads the file
 * by that plan and builds heads, bar and tracker anew for the next game. Parts are found by name
 * under root_ whenever they are needed. Who sits where is not kept here: InitPlayerHeadView reads
 * it from the models again, whether the controller or a notice calls for it.
 */
#include "game/table/view/GameLayer.h"

#include "engine/loop/Ticker.h"
#include "engine/scene/Action.h"
#include "engine/scene/Picture.h"
#include "game/board/motion/SceneEffect.h"
#include "game/board/result/GameResultModel.h"
#include "game/bridge/account/LoginInfoManager.h"
#include "game/models/MatchModel.h"
#include "game/models/friends/FriendModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/notices/Network.h"
#include "game/notices/Players.h"
#include "game/notices/Table.h"
#include "game/playing/Playing.h"
#include "game/settings/player/TableSession.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

using engine::show;
using engine::Vec2;

constexpr int kTop = 1;
// Indexed by seat and joined to the names of nodes, so the order must stay that of the seats.
constexpr const char* kSeatNames[] = {"Bottom", "Top", "Left", "Right"};
// The end's picture lies above the start's animation, and its tag is how StopGameEndTipAction
// finds it again.
constexpr int kStartZ = 1000, kEndZ = 1001, kEndTag = -962;

// By TableView::Button
constexpr struct {
    // The rows follow the order of the enum. The picture has no file ending, since
    // Set3ButtonEnable adds the one for the button's state.
    const char *name, *picture;
} kButtons[] = {
    {"BtnSkip", "AtlasSiguo/sp_ic_tiaoguo"},
    {"BtnGiveUp", "AtlasSiguo/sp_ic_touxiang"},
    {"BtnForPeace", "AtlasSiguo/sp_ic_qiuhe"},
};

// By the game's result
constexpr struct {
    const char* picture;
    // In seconds. Each is longer than the half second in which the picture grows, so it goes on
    // brightening at its full size.
    float fadeIn;
} kEnds[] = {
    {"AtlasSiguo/sp_ic_pingju.png", 1.7f},
    {"AtlasSiguo/sp_ic_gongxihuosheng.png", 1.3f},
    {"AtlasSiguo/sp_ic_nishule.png", 2},
};

// Letter by letter: one, two, three dots.
void countDots(engine::Node& text) {
    // The length of the text is the counter, so the node may hold nothing but dots. An empty text
    // becomes one dot, and after three it begins again with one.
    const std::string dots = engine::textOf(&text);
    engine::setText(&text, dots.size() < 3 ? dots + "." : ".");
}

std::uint32_t friendAtTable() {
    return FriendModel::GetInstance().m_groupMember.dwUin;
}

// Who runs away from a game stays to be seen until its end, with the tag that says so. Before a game, a friend who plays
// along waits opposite, from when he is in the room.
const PlayerOnlineInfo* playerAt(int seat) {
    PlayerModel& players = PlayerModel::GetInstance();
    if (seat == 0) return players.GetMyInfo();
    const ChessLogic& board = ChessLogic::Singleton();
    const auto side = board.GetSideBySeat(seat);
    // A seat may have a side that this room doesn't play, so the side is also looked up among
    // those of the board.
    const bool isInRoom = side && std::ranges::find(board.sides(), *side) != board.sides().end();
    if (const auto* seated = isInRoom ? players.GetGamePlayerInfo(seat) : nullptr) return seated;
    if (!isPlayed(Play::Game)) return seat == kTop ? players.GetPlayerInfo(friendAtTable()) : nullptr;
    // The kept list is indexed by side, not by seat. isInRoom is true only if the side has a
    // value, so it may be read here.
    return isInRoom ? players.GetPlayerInfo(TableSession::GetInstance().m_adwSeatUinKept[*side]) : nullptr;
}

// That of his pieces; before the game they have none.
SIDE colourOf(int seat) {
    const ChessLogic& board = ChessLogic::Singleton();
    return board.isIdle() ? NoSide : board.GetSideBySeat(seat).value_or(NoSide);
}

std::string rankOf(const PlayerOnlineInfo& player) {
    // In a match the rank comes from the first entry of the player's match data, otherwise from
    // his score. A score without a rank gives an empty text.
    if (MatchModel::IsMatchMode())
        return MatchModel::GetInstance().GetMatchCfgNameByID(
            player.stMatchInfo.astMatchInfoData[0].iMatchCurrRank);
    const auto* rank = GameResultModel::GetInstance().GetMilitaryRankByScore(player.iJQMilitaryRankScore);
    return rank ? rank->name : "";
}

// Before a game of four, a friend may be asked to the place opposite.
bool mayInvite() {
    const GameRoomType room = TableSession::GetInstance().m_nGameRoomType;
    const GAME_STATE state = ChessLogic::Singleton().m_gameState;
    return (room == ROOM_SIGUO_ANQI || room == ROOM_SIGUO_MINGQI) && state != GAME_STATE_READY &&
           state != GAME_STATE_PLAY && !MatchModel::IsMatchMode() && !isPlayed(Play::Tutorial) &&
           LoginInfoManager::GetInstance().getLoginType() != LoginType::Guest;
}

}  // namespace

GameLayer::GameLayer(TableActions& actions) {
    // The closures hold a reference to the actions, not a copy, so whoever implements them must
    // outlive this layer's buttons.
    const auto asks = [&actions](void (TableActions::*what)()) {
        return [&actions, what] { (actions.*what)(); };
    };
    const auto opensProfile = [&actions](int seat) {
        return [&actions, seat] { actions.OpenPlayerInfoView(seat); };
    };
    // Two buttons count lost pieces, for seats 2 and 3, which are left and right. A ping is stored
    // in ping_ as well as shown, so that it outlasts the bar.
    plan_ = {
        .layout = "UI/GameUI/GameLayer.csb",
        .widgets = {{"BtnStartGame", asks(&TableActions::OnBtnGameStart)},
                    {"BtnLayout", asks(&TableActions::OnBtnChessLayout)},
                    {"BtnGroupPlayerReady", asks(&TableActions::OnBtnGroupPlayerReady)},
                    {"Btn_InviteFriend", asks(&TableActions::OnBtnInviteFriendClick)},
                    {"BtnSkip", asks(&TableActions::OnBtnSkip)},
                    {"BtnGiveUp", asks(&TableActions::OnBtnGiveUp)},
                    {"BtnForPeace", asks(&TableActions::OnBtnForPeace)},
                    {"BtnAutoPass", asks(&TableActions::OnBtnAutoPass)},
                    {"BtnQuit", asks(&TableActions::OnBtnQuit)},
                    {"BtnChat", asks(&TableActions::OnBtnChat)},
                    {"PanelRecordChess/Button_1", [&actions] { actions.OnBtnOpenRecordChessOpt(2); }},
                    {"PanelRecordChess/Button_2", [&actions] { actions.OnBtnOpenRecordChessOpt(3); }},
                    {"PanelHeadBottom/ImageHead", opensProfile(0)},
                    {"PanelHeadTop/ImageHead", opensProfile(1)},
                    {"PanelHeadLeft/ImageHead", opensProfile(2)},
                    {"PanelHeadRight/ImageHead", opensProfile(3)}},
        .notices = {{NOTIFY_ON_SID_ROOM_TYPE, &GameLayer::InitPlayerHeadView},
                    {NOTIFY_ON_USER_ENTER_BEFORE_ME, &GameLayer::InitPlayerHeadView},
                    {NOTIFY_ON_USER_ENTER_AFTER_ME, &GameLayer::InitPlayerHeadView},
                    {NOTIFY_ON_GAME_CONTEXT, &GameLayer::InitPlayerHeadView},
                    {NOTIFY_GETRANKHEADURL_SUCCESS, &GameLayer::InitPlayerHeadView},
                    {NOTIFY_VOVIDADUDTIMEUPDATE, &GameLayer::InitPlayerHeadView},
                    {NOTIFY_ON_RECORD_CHESS, [this](int chosen) { tracker_.show(chosen); }},
                    {NOTIFY_PING, [this](int milliseconds) { bar_.showPing(*(ping_ = milliseconds)); }}}};
    observe(*this, plan_);
}

GameLayer::~GameLayer() {
    // The tips are held here by a weak pointer, so the end of this layer wouldn't by itself take
    // them away.
    showReconnectTips(std::nullopt);
}

engine::Node* GameLayer::seatPart(std::string_view what, int seat) const {
    // "PanelHead" and seat 2 give "PanelHeadLeft"; with a slash at the end, as in "EmojiRoot/",
    // the seat's name is a child instead. A seat outside 0 to 3 gives null.
    return seat >= 0 && seat < kSeats ? part(std::string(what) + kSeatNames[seat]) : nullptr;
}

// --- the table

void GameLayer::InitUI(NewChessBoardLayer& board, const std::string& roomName) {
    engine::remove(root_);
    root_ = load(*this, plan_);
    if (engine::Node* place = part("PanelBoard")) place->add(engine::Own<engine::Node>(&board));
    // A head's panel belongs to the scene file but its arm to the board, so both must be there
    // before the heads are put together.
    for (int seat = 0; seat < kSeats; ++seat)
        heads_[seat] = {seatPart("PanelHead", seat),
                        board.boardNode().find(std::string("Arm") + kSeatNames[seat])};
    myClock_ = {part("MyClock"), nullptr};
    // Kept because showMyClock() reads the position of this node, which changes as the player
    // drags the board.
    board_ = engine::Own<engine::Node>(&board.boardNode());
    isMyTurn_ = isEnlarged_ = false;
    tracker_ = RecordChessPanel(root_);
    bar_ = TableBar(root_);
    bar_.showRoom(roomName);
    bar_.showTime();
    // The new bar knows no ping yet; without this it would wait for the next notice.
    if (ping_) bar_.showPing(*ping_);
    engine::ticker().cancel(this, "SysTimeStep");
    engine::ticker().every(this, "SysTimeStep", 1, [this](float) { bar_.showTime(); });
    // Comes after the heads have their new panels, which it fills from the models.
    InitPlayerHeadView();
}

void GameLayer::SwitchPanelByState(bool playing) {
    show(part("PanelChat"), playing);
    show(part("PanelGameControl"), playing);
    show(part("PanelLayout"), !playing);
    // Before a game the button isn't brought back here; InitPlayerHeadView decides whether anybody
    // may be invited.
    if (playing) SetBtnInviteFriend(false);
}

void GameLayer::PlayGameStartAnimation() {
    playAnimation("UI/GameUI/animation_djks.csb", *this,
                  {.at = {size().width / 2, size().height / 2}, .z = kStartZ});
}

void GameLayer::PlayGameEndTipAction(int result) {
    using namespace engine;
    // An unknown result is dropped before the old picture is stopped, so that one stays.
    if (result < 0 || result >= int(std::size(kEnds))) return;
    StopGameEndTipAction();
    const auto end = Picture::create(kEnds[result].picture);
    if (!end) return;
    end->setPosition({size().width / 2, size().height / 2});
    end->setOpacity(0);
    end->setScale(0.7f);
    // Fading and growing run side by side: from 0.7 the picture overshoots to 1.06 in 0.35 seconds
    // and settles at 1 in another 0.15.
    end->run(together(fadeIn(kEnds[result].fadeIn), seq(scaleTo(0.35f, 1.06f), scaleTo(0.15f, 1))));
    add(end, kEndZ, kEndTag);
}

void GameLayer::StopGameEndTipAction() {
    removeByTag(kEndTag);
}

// --- buttons

void GameLayer::showStartButton(StartButton button) {
    show(part("BtnStartGame"), button == StartButton::Start);
    show(part("BtnGroupPlayerReady"), button != StartButton::Start);
    // While the friend is awaited the button stays in sight but can't be pressed again.
    engine::setEnabled(part("BtnGroupPlayerReady"), button == StartButton::GroupReady);
}

void GameLayer::Set3ButtonEnable(Button button, bool enable) {
    const auto& [name, picture] = kButtons[int(button)];
    engine::Node* widget = part(name);
    engine::setEnabled(widget, enable);
    // A disabled pass button, for example, takes AtlasSiguo/sp_ic_tiaoguo_02.png.
    engine::setPicture(engine::find(widget, "Image"), picture + std::string(enable ? ".png" : "_02.png"));
}

void GameLayer::setPassButtonNumber(int left) {
    engine::setText(part("BtnSkip/TextNum"), std::to_string(left));
}

void GameLayer::ShowAutoSkip(bool shown) {
    show(part("AutoPass"), shown);
}

void GameLayer::waitForAnswer(bool waits) {
    show(part("WaitAnswer"), waits);
}

void GameLayer::lockButtons(bool lock) {
    // BtnQuit and BtnAutoPass are not in this list, so the lock leaves them as they are.
    for (const char* button : {"BtnSkip", "BtnGiveUp", "BtnForPeace", "BtnChat"})
        engine::setTouchable(part(button), !lock);
    for (const TableHead& head : heads_) engine::setTouchable(engine::find(head.panel(), "ImageHead"), !lock);
    isEnlarged_ = lock;
    showMyClock();
}

// The player drags the board, so each second may show another part of it.
void GameLayer::showMyClock() {
    constexpr float kLowest = 300;  // where the side arms still leave my head free
    // With the board enlarged on my turn, the clock shows at a height of 299 and is gone at 300.
    // lockButtons() and showStepClock() both come here, since either can change the answer.
    myClock_.show(isEnlarged_ && isMyTurn_ && board_->position().y < kLowest);
}

// --- the people

TableHead* GameLayer::head(int seat) {
    return seat >= 0 && seat < kSeats ? &heads_[seat] : nullptr;
}

void GameLayer::InitPlayerHeadView() {
    // The heads come first, the invitation last: showPlayer() hides an empty place opposite, and
    // SetBtnInviteFriend() may then show it again as a frame without a face.
    for (int seat = 0; seat < kSeats; ++seat) showPlayer(seat);
    const PlayerOnlineInfo* opposite = playerAt(kTop);
    show(part("Img_GroupFlag"), opposite && opposite->dwUin == friendAtTable() && !MatchModel::IsMatchMode());
    SetBtnInviteFriend(!opposite && mayInvite());
}

// In the tutorial nobody sits there. Each is called by what he is to the learner.
void GameLayer::showPupil(int seat) {
    // A seat without a colour is one that the lesson doesn't use, or the board is still idle; its
    // head is hidden. Otherwise seat 2 is named by the text newbie_nickname2.
    if (colourOf(seat) == NoSide) return heads_[seat].show(false);
    PlayerOnlineInfo player;
    player.strDisplayNick = textOf("newbie_nickname" + std::to_string(seat));
    heads_[seat].showPlayer(player, rankOf(player), colourOf(seat));
}

void GameLayer::showPlayer(int seat) {
    if (isPlayed(Play::Tutorial)) return showPupil(seat);
    const PlayerOnlineInfo* player = playerAt(seat);
    // My own panel stays even while my data is missing; other empty seats vanish.
    if (!player) return heads_[seat].show(seat == 0);
    heads_[seat].showPlayer(*player, rankOf(*player), colourOf(seat));
}

void GameLayer::SetBtnInviteFriend(bool shown) {
    const bool isEmpty = !playerAt(kTop) && !isPlayed(Play::Tutorial);
    show(part("Btn_InviteFriend"), shown);
    // If somebody sits opposite, or in the tutorial, the head there is not this method's to
    // change; the button is shown or hidden all the same.
    if (!isEmpty) return;
    heads_[kTop].show(shown);
    heads_[kTop].showFace(false);
}

void GameLayer::ShowHeadTag(int seat, HeadTag tag) {
    if (TableHead* his = head(seat)) his->showTag(tag);
}
void GameLayer::HideHeadTag(int seat) {
    if (TableHead* his = head(seat)) his->hideTag();
}
void GameLayer::showOfflineMark(int seat, bool offline) {
    if (TableHead* his = head(seat)) his->showOffline(offline);
}

void GameLayer::addReadyTips(int seat) {
    show(seatPart("Ready", seat), true);
}
void GameLayer::removeReadyTips() {
    for (int seat = 0; seat < kSeats; ++seat) show(seatPart("Ready", seat), false);
}

engine::Node* GameLayer::getHeadbgSpriteBySeat(int seat) const {
    return seat >= 0 && seat < kSeats ? heads_[seat].panel() : nullptr;
}
engine::Node* GameLayer::getEmojiRoot(int seat) const {
    return seatPart("EmojiRoot/", seat);
}

// --- clocks and counters

void GameLayer::showStepClock(int seat, std::optional<int> secondsLeft) {
    if (TableHead* his = head(seat)) his->showClock(secondsLeft);
    if (seat != 0) return;
    myClock_.showClock(secondsLeft);
    // Having a value is what makes it my turn, so 0 seconds still counts as mine and only none
    // ends it.
    isMyTurn_ = secondsLeft.has_value();
    showMyClock();
}

void GameLayer::updateStepCountLabel(std::optional<int> steps) {
    bar_.showSteps(steps);
}

void GameLayer::showRoundTimer(std::optional<int> secondsLeft) {
    show(part("RoundTimer"), secondsLeft.has_value());
    if (!secondsLeft) return;
    // There are two digits to show, so the number is kept within 0 to 99. 37 becomes 3.png and
    // 7.png.
    const int left = std::clamp(*secondsLeft, 0, 99);
    const auto digit = [](int value) { return "AtlasSiguo/" + std::to_string(value) + ".png"; };
    show(part("RoundTimer/Tens"), left > 9);
    engine::setPicture(part("RoundTimer/Tens"), digit(left / 10));
    engine::setPicture(part("RoundTimer/Ones"), digit(left % 10));
    // A single digit is placed at the middle of its parent; beside a ten it moves 25 to the right.
    if (Node* ones = part("RoundTimer/Ones"))
        ones->setPosition({ones->parent()->size().width / 2 + (left > 9 ? 25.f : 0.f), ones->position().y});
}

void GameLayer::waitOtherPlayersJoin(bool waits) {
    show(part("WaitOthers"), waits);
    engine::setText(part("TextWait"), textOf("waitOthers"));
    engine::Node* dots = part("TextDots");
    if (!dots) return;
    // Also needed when the waiting goes on: a second loop beside the first would add dots twice as
    // fast.
    dots->stopActions();
    if (waits) dots->run(engine::forever(engine::seq(engine::delay(0.5f), engine::callWith(countDots))));
}

void GameLayer::showReconnectTips(std::optional<int> secondsLeft) {
    // Without game:: the name would mean this method itself, which takes no tips.
    game::showReconnectTips(reconnectTips_, secondsLeft);
}

engine::Own<TableView> makeGameLayer(TableActions& actions) {
    return engine::make<GameLayer>(actions);
}

}  // namespace game
