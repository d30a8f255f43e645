// Before a game: the formation, the search for players, and the company that wants to go on.
#include "engine/loop/Ticker.h"
#include "game/board/messages/GameManager.h"
#include "game/log/Log.h"
#include "game/models/LayoutModel.h"
#include "game/models/friends/FriendModel.h"
#include "game/models/room/GameModel.h"
#include "game/models/room/MatchingScreen.h"
#include "game/models/room/SelectFieldModel.h"
#include "game/notices/Table.h"
#include "game/settings/player/UserSettingInfo.h"
#include "game/shell/screens/ways/AroundGame.h"
#include "game/shell/screens/ways/Formations.h"
#include "game/shell/screens/ways/Players.h"
#include "game/sound/SoundManager.h"
#include "game/table/GameController.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

constexpr float kTimeToThinkBetter = 5;

ChessLogic& logic() {
    return ChessLogic::Singleton();
}

void close(eUIType type) {
    UIManager::GetInstance().Close(type);
}

}  // namespace

// --- a new board

void GameController::onGameInit() {
    engine::ticker().cancelAll(this);
    GameModel::GetInstance().UnscheduleReqSitDown();
    GameModel::GetInstance().ClearRecordChess();
    clock_.stop();
    early_.clear();
    outs_.clear();
    players_ = {};
    startsSoon_ = false;
    round_ = {};
    logic().m_bMyTurn = false;
    SetGameState(GAME_STATE_NONE);

    const SelectFieldModel& rooms = SelectFieldModel::GetInstance();
    logic().LoadGameLayout();
    view_->InitUI(board_.renew(), rooms.GetSceneName(rooms.m_nCurSceneId));
    view_->InitPlayerHeadView();
    InitGroupGameUI();
}

// Nobody has come, or the player has thought better of it.
void GameController::refreshGameLayer() {
    SaveRecentLayout();
    again_.end();
    onGameInit();
}

void GameController::removeChessSprite(int seat) {
    if (startsSoon_) return early_.push_back([this, seat] { removeChessSprite(seat); });
    if (seat >= 0 && seat < SideCount) board_.takeAway(seat);
}

// The server has told where I sit. All pieces are made anew for that side, so mine are laid again.
void GameController::TakeSide(SIDE mySide) {
    if (isRunning() && mySide == logic().mySide()) return;
    logic().SetMySide(mySide);
    logic().SetRoomType(SelectFieldModel::GetInstance().m_eGameRoomType);
    board_.layer().clearChess();
    board_.layMine();
}

void GameController::on(const NOTIFY_ROOM_TYPE& room) {
    GameManager::GetInstance().gameData().roomType = room.nRoomType;
    const bool tellsSeat = room.nUserNewChairId && isForTwo(SelectFieldModel::GetInstance().m_eGameRoomType);
    if (tellsSeat) TakeSide(*room.nUserNewChairId);
}

void GameController::on(const MASS_ROOM_INFO& room) {
    GameData& game = GameManager::GetInstance().gameData();
    game.roomType = room.roomType;
    game.roomSubType = room.roomSubType;
}

// --- the formation

void GameController::OnBtnChessLayout() {
    SoundManager::playSound(SOUND_MENU_BUTTON);
    if (logic().m_gameState != GAME_STATE_NONE) return;
    SaveRecentLayout();
    board_.layer().layout().clearChessSelectForLayout();
    close(UI_TYPE_LAYOUT_POPUP);
    if (openScreen(ways::FormationChoice)) SetGameState(GAME_STATE_LAYOUT);
}

void GameController::SaveRecentLayout() {
    if (logic().m_isRearranged)
        LayoutModel::GetInstance().KeepLayout(UserSettingInfo::getInstance().m_nSelectLayout,
                                              logic().m_layout);
}

// He changes only what is known to be his. Until then the usual one lies there.
bool GameController::mayRearrange() {
    auto& layouts = LayoutModel::GetInstance();
    const bool isThere = layouts.Has(UserSettingInfo::getInstance().m_nSelectLayout);
    if (isThere || isPlayed(Play::Tutorial)) return !TakeLayout();
    const ListNews news = layouts.GetListNews();
    if (!news.isAsked) layouts.ReqLayoutInfo();
    showTips(textOf(news.isKnown ? "LayoutNotThere" : "ListOnItsWay"));
    return false;
}

// The servers may tell his formations only now. True: another one lies there.
bool GameController::TakeLayout() {
    if (logic().m_isRearranged || isPlayed(Play::Tutorial)) return false;
    const Layout before = logic().m_layout;
    logic().LoadGameLayout();
    if (logic().m_layout == before) return false;
    board_.changeMine();
    return true;
}

// --- looking for players

void GameController::OnBtnGameStart() {
    if (logic().m_gameState != GAME_STATE_NONE)
        return note("OnBtnGameStart pLogic->GetGameState() == " + std::to_string(logic().m_gameState));
    if (!SelectFieldModel::GetInstance().JudgeCoinNum()) return note("OnBtnGameStart: too few coins");
    if (again_.hasJoined()) return playerStartAction();
    ShowMatchAnimation();
    GameModel::GetInstance().ScheduleReqSitDown(kTimeToThinkBetter);
}

void GameController::ShowMatchAnimation() {
    SaveRecentLayout();
    board_.layer().layout().clearChessSelectForLayout();
    SetGameState(GAME_STATE_READY);
    if (openMatching()) return;
    close(UI_TYPE_FRIEND_INVITE_NOTIFY);
    SoundManager::playEffectMusic(SOUND_MATCHING, true);
    openScreen(ways::Matching);
}

// I have a seat, and the others may see that I am ready.
void GameController::NotifyChangeTableSuccess() {
    if (logic().m_gameState != GAME_STATE_READY) return;
    TakeLayout();
    GameManager::GetInstance().SendGameLayout();
}

// The line was lost outside of a game, and with it the seat that he may have had.
void GameController::NotifyOfflineStopMatch() {
    line_.find();
    const bool hadCompany = again_.hasJoined();
    if (!hadCompany && logic().m_gameState != GAME_STATE_READY) return;
    close(UI_TYPE_GAME_MATCH);
    refreshGameLayer();
    showTips(textOf(hadCompany ? "player_leave1" : "mattchFailed"));
}

void GameController::on(const GAME_USER_READY& ready) {
    const auto seat = logic().GetSeatbySide(ready.side);
    if (seat && again_.hasJoined()) view_->addReadyTips(*seat);
}

// --- the same company once more

void GameController::NotifyGameContinue() {
    again_.join();
    onGameInit();
    if (!GameModel::GetInstance().CheckAllPlayerSitDown()) return LoseCompany(kFriendSeat);
    GameManager::GetInstance().ReportContinueGame();
    for (const SIDE side : again_.agreed()) board_.layFaceDown(*logic().GetSeatbySide(side));
}

void GameController::on(const NOTIFY_GAME_CONTINUE& wish) {
    if (isRunning()) return;
    const SIDE side = SIDE(GameModel::ToNewSeatId(wish.nPlayerNum));
    if (again_.hasJoined() && side != logic().mySide()) board_.layFaceDown(*logic().GetSeatbySide(side));
    if (again_.agree(side)) engine::notices().post(NOTIFY_ENTERREADYLAYER);
}

void GameController::playerStartAction() {
    if (logic().m_gameState == GAME_STATE_READY) return;
    close(UI_TYPE_LAYOUT_POPUP);
    board_.layer().layout().clearChessSelectForLayout();
    SaveRecentLayout();
    TakeLayout();
    SetGameState(GAME_STATE_READY);
    view_->SwitchPanelByState(true);
    InitDrawBtnStatus();
    GameManager::GetInstance().SendGameLayout();
}

// Somebody has left his seat. Where the same company was to play again, it is one no longer. Who wanted that gives his seat
// up, too: strangers would come to it.
void GameController::LoseCompany(int seat) {
    if (seat < 1 || isRunning() || !again_.hasJoined()) return;
    GameModel::GetInstance().requestStand();
    refreshGameLayer();
    showTips(textOf("player_leave1"));
}

// --- a friend plays along

void GameController::InitGroupGameUI() {
    if (isRunning() || awaitsResult()) return;  // whoever comes now waits for its result
    const FriendModel& friends = FriendModel::GetInstance();
    // Where the same company plays on, all have their seats already.
    const bool isWith = friends.m_groupMember.dwUin != 0 && !again_.hasJoined();
    if (isWith)
        board_.layFaceDown(kFriendSeat);
    else if (!again_.hasJoined())
        board_.takeAway(kFriendSeat);
    using enum TableView::StartButton;
    if (logic().m_gameState == GAME_STATE_NONE) view_->SwitchPanelByState(false);  // also if he was refused
    view_->showStartButton(!isWith ? Start : friends.m_readyMember.bReady ? GroupWaits : GroupReady);
    if (isWith && friends.m_readyMember.bReady) view_->addReadyTips(0);
    if (isWith && friends.m_groupMember.bReady) view_->addReadyTips(kFriendSeat);
}

void GameController::OnBtnInviteFriendClick() {
    if (!openMatching()) openScreen(ways::InviteFriends);
}

void GameController::OnBtnGroupPlayerReady() {
    GameModel::GetInstance().RequestGroupMemberReady();
}

// He goes before strangers, also those of the last game. The room may tell late of one who sits here already.
void GameController::makeRoomForFriend() {
    GameModel& room = GameModel::GetInstance();
    const std::uint32_t uin = FriendModel::GetInstance().m_groupMember.dwUin;
    if (uin == 0 || std::ranges::count(room.m_adwSeatUin, uin) != 0) return;
    room.EmptySeats();
    if (again_.hasJoined()) refreshGameLayer();
}

void GameController::OnGroupMemberEnterRoom() {
    if (isRunning()) return;
    makeRoomForFriend();
    if (awaitsResult()) return;
    if (openMatching()) {
        close(UI_TYPE_GAME_MATCH);
        GameModel::GetInstance().UnscheduleReqSitDown();
        SetGameState(GAME_STATE_NONE);
    }
    close(UI_TYPE_FRIEND_INVITE_LIST);
    InitGroupGameUI();
    view_->InitPlayerHeadView();
}

void GameController::OnGroupMemberLeaveRoom() {
    if (isRunning()) return view_->InitPlayerHeadView();
    if (awaitsResult()) return;  // which tells that he has gone
    close(UI_TYPE_GAME_MATCH);
    // Or the room would begin a game at his seat with whoever comes next.
    if (logic().m_gameState == GAME_STATE_READY) GameModel::GetInstance().requestStand();
    refreshGameLayer();
    showTips(textOf("GroupMemberLeave"));
}

void GameController::OnGroupShowMatching() {
    FriendModel& friends = FriendModel::GetInstance();
    friends.m_readyMember.bReady = friends.m_groupMember.bReady = false;
    view_->removeReadyTips();
    ShowMatchAnimation();
    GameModel::GetInstance().ScheduleReqSitDown(kTimeToThinkBetter, friends.m_groupReady.dwKey);
}

}  // namespace game
