/*
 * Shows how a game has ended and then, one at a time, what it has brought. The outcome is fixed at
 * construction, but the player's data, ranks and opponents' profiles arrive later as notices;
 * their handlers redraw or raise a flag for ShowNext. That waits until the opening is over and no
 * screen from kAbove is open, then tries the news in order until one is told. Closing a screen
 * triggers the next round. The buttons lead on to another game, another table or out of the room,
 * depending on whether the room and the seat are still there.
 */
#include "game/screens/result/GameResultUILayer.h"

#include "engine/loop/Ticker.h"
#include "engine/scene/Stage.h"
#include "engine/ui/Ui.h"
#include "game/board/result/GameResultModel.h"
#include "game/bridge/account/LoginInfoManager.h"
#include "game/models/CenterControlManager.h"
#include "game/models/LayoutModel.h"
#include "game/models/friends/FriendModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/ranks/RankListManager.h"
#include "game/models/room/GameModel.h"
#include "game/models/room/SelectFieldModel.h"
#include "game/models/room/TableScreen.h"
#include "game/models/tutorial/NewbieModel.h"
#include "game/notices/App.h"
#include "game/notices/Friends.h"
#include "game/notices/Mail.h"
#include "game/notices/Players.h"
#include "game/notices/Replays.h"
#include "game/notices/Rooms.h"
#include "game/notices/Table.h"
#include "game/playing/Playing.h"
#include "game/screens/common/NewbieFinger.h"
#include "game/screens/common/PlayTimeReminder.h"
#include "game/screens/result/Confetti.h"
#include "game/screens/result/GameReportUILayer.h"
#include "game/screens/result/JunxianUpUILayer.h"
#include "game/screens/result/LevelUpUILayer.h"
#include "game/screens/result/MatchChange.h"
#include "game/screens/result/ResultPlayers.h"
#include "game/screens/result/ResultSum.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/TipsLayer.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/AroundGame.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Formations.h"
#include "game/shell/screens/ways/Items.h"
#include "game/shell/screens/ways/Login.h"
#include "game/shell/screens/ways/Players.h"
#include "game/sound/SoundManager.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

using engine::show;

constexpr const char* kOpening = "EffectCsb/result_opening.csb";
constexpr std::int32_t kCoins = 2004000003;
constexpr int kSaveTip = 100;
constexpr float kMatchChange = 2;  // seconds in which the player sees his new rank, with nothing above it

// Indexed by GameOutcome::Result, so the rows must keep the order drawn, won, lost.
constexpr struct {
    const char *name, *picture, *sound;
} kEndings[] = {{"Pingju", "UI/GameResultUI/Draw.csb", nullptr},
                {"Win", "UI/GameResultUI/Win.csb", "music/jiesuandejinbi.mp3"},
                {"Lose", "UI/GameResultUI/Lose.csb", "music/jiesuankoujinbi.mp3"}};

std::string layoutOf(const GameOutcome& outcome) {
    // The flip variant is asked first, since it also has two players and would otherwise pass for
    // 1V1. A lost flip game gives UI/GameResultUI/FanFanLose.csb.
    const char* game = outcome.isFlipVariant         ? "FanFan"
                       : outcome.isMatch             ? "Match"
                       : outcome.players.size() == 2 ? "1V1"
                                                     : "2V2";
    return std::string("UI/GameResultUI/") + game + kEndings[outcome.result].name + ".csb";
}

// Why a bad game has cost less than it should have. The first that holds is told: in a box, or on the screen.
constexpr struct {
    // The number of a bit in GameOutcome::flags, not a mask.
    int flag;
    const char *text, *flipText;
    bool isBox;
} kScoreNotices[] = {{16, "SCORE_AVOID_FALL_IN1", "SCORE_AVOID_FALL_IN1_2", true},
                     {17, "SCORE_AVOID_FALL_IN2", "SCORE_AVOID_FALL_IN2_2", true},
                     {18, "SCORE_AVOID_FALL_IN3", "SCORE_AVOID_FALL_IN3", false},
                     {19, "SCORE_AVOID_FALL_IN4", "SCORE_AVOID_FALL_IN4", false}};

// While one of them is open, the player reads something else.
constexpr eUIType kAbove[] = {UI_TYPE_MESSAGE_BOX, UI_TYPE_LEVEL_UP,    UI_TYPE_RANK_UP,
                              UI_TYPE_ITEM_GET,    UI_TYPE_SHARE,       UI_TYPE_LAYOUT_UNLOCK_SUC,
                              UI_TYPE_LOADING,     UI_TYPE_GAME_REPORT, UI_TYPE_FRIEND_INVITE_NOTIFY};

const PlayerOnlineInfo* myInfo() {
    return PlayerModel::GetInstance().GetMyInfo();
}

// Who has come since the game has ended goes before its company: they will get a table of their own.
bool hasNewFriend() {
    return FriendModel::GetInstance().m_groupMember.dwUin != 0 &&
           TableSession::GetInstance().GetMyServerSeat() < 0;
}

RankList friendsOf(const GameOutcome& outcome) {
    return outcome.isFlipVariant ? RANK_FRIENDS_FLIP_WEEK : RANK_FRIENDS_WEEK;
}

int rankOf(const PlayerOnlineInfo& player, bool isFlipVariant) {
    const auto* rank =
        GameResultModel::GetInstance().GetMilitaryRankByScore(militaryScore(player, isFlipVariant));
    // 0 stands for unknown; UpdateInfo relies on it.
    return rank ? rank->id : 0;
}

}  // namespace

// The base class is initialised first, so layoutOf and the timeline still read the parameter
// before m_outcome moves it away.
GameResultUILayer::GameResultUILayer(GameOutcome outcome)
    : UIBaseLayer({.type = UI_TYPE_GAME_RESULT, .popUp = true, .replace = true},
                  {.layout = layoutOf(outcome),
                   .widgets = {{"btn_back", &GameResultUILayer::OnBtnBackClick},
                               {"btn_change", &GameResultUILayer::OnBtnChangeClick},
                               {"btn_continue", &m_btnContinue, &GameResultUILayer::OnBtnContinueClick},
                               {"btn_tips", &GameResultUILayer::OnTouchTipsClick}},
                   .notices = {{NOTIFY_QIPAO_SEATID, &GameResultUILayer::showContinueQiPao},
                               {NOTIFY_RECONNECTOK_PLAYERSTAND, &GameResultUILayer::showLeaveQiPao},
                               {NOTIFY_ENTERREADYLAYER, &GameResultUILayer::Hide},
                               {NOTIFY_ONLEAVEROOM, &GameResultUILayer::OnLeaveRoom},
                               {NOTIFY_RANKSUCCESS, &GameResultUILayer::OnRankInfo},
                               {NOTIFY_UPDATE_GAMERESULT, &GameResultUILayer::UpdateInfo},
                               {NOTIFY_GET_PLAYER_INFO, &GameResultUILayer::ShowPlayers},
                               {NOTIFY_ON_REVIEW_SAVED, &GameResultUILayer::OnGameSaved},
                               {NOTIFY_ON_REVIEW_NOT_SAVED,
                                [this] { TipsLayer::showTips(this, textOf("GameNotSaved"), {}, false); }},
                               {NOTIFY_VELMO_EVENT, &GameResultUILayer::ShowNextSoon},
                               {NOTIFY_ON_UI_LAYER_HIDE, &GameResultUILayer::ShowNextSoon}},
                   .timelines = {{"Ending", kEndings[outcome.result].picture}}}),
      m_outcome(std::move(outcome)) {}

// --- opening

void GameResultUILayer::Start() {
    RankListManager& friends = RankListManager::GetInstance();
    // The old place and rank are noted before fresh ones are asked for. OnRankInfo and UpdateInfo
    // compare against them to find out whether he has climbed.
    m_nOldPlace = friends.GetRelationRankData(friendsOf(m_outcome)).myPlace;
    friends.refreshRankFromIndex(0, friendsOf(m_outcome), 100);
    if (const PlayerOnlineInfo* me = myInfo()) m_nOldRank = rankOf(*me, m_outcome.isFlipVariant);
    BindExtras();
    ShowOutcome();
    ShowPlayers();
    for (int seat = 1; seat < int(m_outcome.players.size()); ++seat)
        if (m_outcome.players[seat].hasLeft) showLeaveQiPao(seat);
    AskForPlayers();
    if (const auto opening = engine::play(m_pRootNode, kOpening, "once"))
        opening->onEnd([this] {
            // Until this has run, ShowNext holds the news back.
            engine::ticker().once(this, "OnOpeningDone", m_outcome.isMatch ? kMatchChange : 0,
                                  [this](float) { OnOpeningDone(); });
        });
    CenterControlManager::GetInstance().Check();
    FriendModel::GetInstance().ShowNextInvite();  // it may have come since the game's end
}

// Not every game can be kept, reported or shown to friends.
void GameResultUILayer::BindExtras() {
    constexpr std::pair<const char*, void (GameResultUILayer::*)()> kExtras[] = {
        {"btn_share", &GameResultUILayer::OnBtnShareClick},
        {"btn_report", &GameResultUILayer::OnBtnReportClick},
        {"btn_save", &GameResultUILayer::OnBtnSaveClick}};
    for (const auto& [name, pressed] : kExtras)
        engine::onClick(m_pRootNode->findIfAny(name),
                        [this, pressed](engine::Widget&) { (this->*pressed)(); });
}

void GameResultUILayer::ShowOutcome() {
    const auto& ending = kEndings[m_outcome.result];
    // A ranked match shows its change of rank in place of the ending's sound; a draw has none.
    if (m_outcome.isMatch)
        showMatchChange(*m_pRootNode, m_outcome);
    else if (ending.sound)
        SoundManager::playSoundWithFilePath(ending.sound);
    if (m_outcome.result == GameOutcome::Won)
        m_pRootNode->add(engine::make<Confetti>(engine::stage().size()), -1);
    show(FindChildNode("vovidadud"), m_outcome.has(GameOutcome::FirstWin));
    show(FindChildNode("sp_sanliansheng"), m_outcome.has(GameOutcome::ThreeWins));
    showMilitaryChange(*m_pRootNode, m_outcome);
}

void GameResultUILayer::AskForPlayers() {
    constexpr std::int32_t kProfile = 2233;
    // When player data arrives, NOTIFY_GET_PLAYER_INFO has ShowPlayers draw again; an unknown
    // player, with uin 0, is not asked for.
    for (const GameOutcome::Player& player : m_outcome.players)
        if (player.uin) PlayerModel::GetInstance().ReqPersonalInfo(player.uin, kProfile);
}

void GameResultUILayer::OnOpeningDone() {
    m_bOpeningDone = true;
    CheckNewbie();
    ShowNext();
    if (m_outcome.reward.count == 0) return;
    // The item comes a second after the other news has had its first chance. Its flag is raised
    // here and not in Start, so an earlier ShowNext passes it by.
    engine::ticker().once(this, "ShowItemReward", 1, [this](float) {
        m_bItemReward = true;
        ShowNext();
    });
}

// After his first win he learns that a game can be kept.
void GameResultUILayer::CheckNewbie() {
    NewbieModel& tutorial = NewbieModel::GetInstance();
    const engine::Node* save = m_pRootNode->findIfAny("btn_save");
    // The hint needs a win outside the tutorial, a button to point at, and a guide flag below
    // GUIDE_SAVE_TIP; a player who is already at that mark or beyond it is left alone.
    if (m_outcome.result != GameOutcome::Won || isPlayed(Play::Tutorial) || !save ||
        tutorial.m_nGuideFlag >= GUIDE_SAVE_TIP)
        return;
    // The button may lie deeper in the layout, so its middle goes through world coordinates into
    // those of the root, where the finger is added.
    const engine::Vec2 middle = save->worldFrom({save->size().width / 2, save->size().height / 2});
    AddNewbieFingerTips(*m_pRootNode, m_pRootNode->localFrom(middle), textOf("newbie_game_save"), kSaveTip);
    tutorial.ReqNewbieInfo(1, GUIDE_SAVE_TIP);
}

// --- late answers

void GameResultUILayer::ShowPlayers() {
    if (!isPlayed(Play::Tutorial)) showDataChange(*m_pRootNode, m_outcome);
}

void GameResultUILayer::UpdateInfo() {
    const PlayerOnlineInfo* me = myInfo();
    if (!me) return;
    // The notice can come more than once. The bonuses and the military score are shown the first
    // time the player's data is there; later calls look for a new rank and draw the players again.
    if (!std::exchange(m_bKnowsMe, true)) {
        explainBonuses(*m_pRootNode, m_outcome, *me);
        if (!m_outcome.isMatch) showMilitary(*m_pRootNode, militaryScore(*me, m_outcome.isFlipVariant));
    }
    const int rank = rankOf(*me, m_outcome.isFlipVariant);
    // From 4 to 5 is a promotion. From 0, the unknown rank, to 5 is not, as there is nothing to
    // compare with. The flag is kept until showJunxianUp takes it.
    if (m_nOldRank && rank > m_nOldRank) m_bJunxianUp = true;
    m_nOldRank = rank;
    ShowPlayers();
    ShowNextSoon();
}

void GameResultUILayer::OnRankInfo() {
    const int place = RankListManager::GetInstance().GetRelationRankData(friendsOf(m_outcome)).myPlace;
    if (place < 1) return;
    // A smaller place is better: from 5 to 3 counts as overtaking. An old place of 0 yields no
    // news, since no valid place is below it. The exchange moves the mark, so the same answer
    // twice does not raise the flag again.
    if (place < std::exchange(m_nOldPlace, place)) m_bRankUp = true;
    ShowNextSoon();
}

// --- what the player has earned

void GameResultUILayer::ShowNextSoon() {
    // Left to the ticker, so ShowNext does not open a screen from inside the notice, for instance
    // while another layer is just hiding.
    engine::ticker().once(this, "ShowNext", 0, [this](float) { ShowNext(); });
}

void GameResultUILayer::ShowNext() {
    // The order matters. showLevelUp finds out whether a layout was unlocked, so it must stand
    // before ShowUnlockedLayout. A true result means that something is now in front of the player;
    // the rest then wait for the notice that it has closed.
    constexpr bool (GameResultUILayer::*kNews[])() = {
        &GameResultUILayer::ShowVelmoEvent, &GameResultUILayer::ShowScoreNotice,
        &GameResultUILayer::showLevelUp,    &GameResultUILayer::ShowUnlockedLayout,
        &GameResultUILayer::showRankUp,     &GameResultUILayer::showJunxianUp,
        &GameResultUILayer::ShowItemReward,
    };
    const auto isOpen = [](eUIType type) { return UIManager::GetInstance().GetUILayer(type) != nullptr; };
    // The friend's table would close it unread.
    const bool isLeaving = FriendModel::GetInstance().m_isLeavingForFriend;
    // Returning here loses nothing: the flags stay raised, and the next notice or timer asks
    // again.
    if (!m_bOpeningDone || isLeaving || std::ranges::any_of(kAbove, isOpen)) return;
    for (const auto tell : kNews)
        if ((this->*tell)()) return;
}

bool GameResultUILayer::ShowVelmoEvent() {
    return showPlayTimeReminder();
}

bool GameResultUILayer::ShowScoreNotice() {
    // The exchange makes this a one-time message. It comes after the tutorial test, so the flag is
    // left untouched there.
    if (isPlayed(Play::Tutorial) || !std::exchange(m_bScoreNotice, false)) return false;
    // If bits 17 and 18 are both set, row 17 is told: the table is searched from the top.
    const auto notice = std::ranges::find_if(
        kScoreNotices, [this](const auto& row) { return m_outcome.flags >> row.flag & 1; });
    if (notice == std::end(kScoreNotices)) return false;
    const std::string text =
        textOf(m_outcome.isFlipVariant ? notice->flipText : notice->text, {m_outcome.scoreSaved});
    if (notice->isBox && !text.empty()) {
        MessageBoxUILayer::ShowMessage(text);
        return true;
    }
    engine::setText(FindChildNode("text_fcm"), text);
    show(FindChildNode("text_fcm"), true);
    // A line on the screen covers nothing, so false lets ShowNext go on to the next piece of news.
    return false;
}

bool GameResultUILayer::showLevelUp() {
    PlayerModel& players = PlayerModel::GetInstance();
    const PlayerOnlineInfo* me = myInfo();
    // Without the player's data the reward stays in the model, and UpdateInfo leads to another
    // try.
    if (!me || players.getLevelUpReward() <= 0) return false;
    const auto coins = std::int32_t(players.getLevelUpReward());
    // Cleared before the screen opens, so that the same reward is not celebrated twice.
    players.setLevelUpReward(0);
    m_bLayoutUnlocked = LayoutModel::GetInstance().CheckUnlockLayout(me->iLevel);
    return openScreen<LevelUpUILayer>(*me, std::vector<ItemCount>{{kCoins, coins}}) != nullptr;
}

bool GameResultUILayer::ShowUnlockedLayout() {
    // The flag is used up even if no screen opens; here and in the functions below, ShowNext then
    // simply goes on.
    return std::exchange(m_bLayoutUnlocked, false) && openScreen(ways::FormationUnlocked);
}

bool GameResultUILayer::showRankUp() {
    return std::exchange(m_bRankUp, false) && openScreen(ways::FriendOvertaken);
}

bool GameResultUILayer::showJunxianUp() {
    return std::exchange(m_bJunxianUp, false) && openScreen<JunxianUpUILayer>() != nullptr;
}

bool GameResultUILayer::ShowItemReward() {
    if (!std::exchange(m_bItemReward, false)) return false;
    std::vector<ItemCount> items;
    for (int i = 0; i < m_outcome.reward.count; ++i)
        items.push_back({m_outcome.reward.item[i], m_outcome.reward.amount[i]});
    return openScreen(ways::ItemsReceived, items);
}

// --- buttons

void GameResultUILayer::OnBtnShareClick() {
    if (LoginInfoManager::GetInstance().getLoginType() == LoginType::Guest) {
        openScreen(ways::GuestLogin);
        return;
    }
    m_pRootNode->removeByTag(kSaveTip);
    openScreen(ways::Share);
}

void GameResultUILayer::OnBtnReportClick() {
    openScreen<GameReportUILayer>(GameManager::GetInstance().gameData());
}

void GameResultUILayer::OnBtnSaveClick() {
    m_pRootNode->removeByTag(kSaveTip);
    openScreen(ways::SaveGame);
}

// Its record may come from the server a while after the result.
void GameResultUILayer::OnGameSaved() {
    TipsLayer::showTips(this, textOf("saveGameReview"), {}, false);
    engine::Node* button = FindChildNode("btn_save");
    engine::setTouchable(button, false);
    if (button) button->setOpacity(128);
}

void GameResultUILayer::OnTouchTipsClick(engine::Widget&, engine::TouchPhase phase) {
    // Pressing shows the hint, letting go or a cancelled touch hides it. Movement is ignored, or a
    // trembling finger would hide it at once.
    if (phase != engine::TouchPhase::Moved) show(FindChildNode("tips"), phase == engine::TouchPhase::Began);
}

void GameResultUILayer::OnBtnContinueClick() {
    // The obstacles are tried in turn: a room that has been left, then a friend who needs another
    // table, then the coins.
    if (CheckIsLeaveRoom()) return;
    if (hasNewFriend()) return OnBtnChangeClick();
    if (SelectFieldModel::GetInstance().JudgeCoinNum()) {
        TableScreen* table = openTable();
        // Nothing has been sent, so the button stays enabled for another try.
        if (!table) return;
        table->NotifyGameContinue();
    }
    DisableContinue();
}

void GameResultUILayer::OnBtnChangeClick() {
    if (m_bLeftRoom) return MessageBoxUILayer::ShowMessage(textOf("LeaveRoomTips2"));
    if (m_outcome.isFlipVariant) return ChangeFlipTable();
    // A new friend, as hasNewFriend sees it, already implies that the player has no seat, so there
    // is nothing to stand up from.
    if (!hasNewFriend()) GameModel::GetInstance().requestStand();
    if (TableScreen* table = openTable()) table->refreshGameLayer();
    Hide();
}

// The table closes this screen itself, once the player has stood up. When the opponent has gone, he already has.
void GameResultUILayer::ChangeFlipTable() {
    TableScreen* table = openTable();
    if (table && TableSession::GetInstance().GetMyServerSeat() < 0) return table->LookForAnotherTable();
    constexpr float kPatience = 6;
    GameModel::GetInstance().requestStand();
    // Without an answer he goes on as well: who asks for another seat gives up the one that he has.
    engine::ticker().once(this, "ChangeFlipTable", kPatience, [](float) {
        // The table is looked up again, as it may have closed within these seconds.
        if (TableScreen* table = openTable()) table->LookForAnotherTable();
    });
}

void GameResultUILayer::OnBtnBackClick() {
    GameModel::GetInstance().ReqLeaveGame();
}

// --- the others, and the room

bool GameResultUILayer::CheckIsLeaveRoom() {
    // The box and the result belong together: the caller stops on true, while the box's answer
    // takes the player out through BackToSelectRoom.
    if (m_bLeftRoom)
        MessageBoxUILayer::ShowMessage(
            {.text = textOf("LeaveRoomTips"), .answer = {this, &GameResultUILayer::BackToSelectRoom}});
    return m_bLeftRoom;
}

void GameResultUILayer::BackToSelectRoom(int) {
    GameModel::GetInstance().DoLeaveGame();
    Hide();
}

void GameResultUILayer::showContinueQiPao(int seat) {
    showWish(*m_pRootNode, seat, Wish::PlayAgain);
}

void GameResultUILayer::showLeaveQiPao(int seat) {
    if (seat < 1 || seat >= int(m_outcome.players.size())) return;  // it is me, or nobody
    showWish(*m_pRootNode, seat, Wish::Leave);
    // With one player gone the same company cannot play again, so the way on is a change of table.
    DisableContinue();
}

void GameResultUILayer::DisableContinue() {
    engine::setEnabled(m_btnContinue, false);
}

}  // namespace game
