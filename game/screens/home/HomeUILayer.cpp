/*
 * The home screen: it leads to the rooms and all other screens, and shows what the models know of
 * the player. Start builds the parts, starts the timers and sends the requests; the answers arrive
 * as notices, most of which end in a redraw straight from the models. When a list of rooms opens,
 * WaitBehind hides the screen and stops its notices, and ComeBack undoes this, redraws and asks
 * again. While the panels slide in, m_bEntering holds back most ways into the games.
 */
#include "game/screens/home/HomeUILayer.h"

#include "clocks/Clocks.h"
#include "engine/assets/Prefs.h"
#include "engine/loop/Ticker.h"
#include "engine/scene/Action.h"
#include "engine/scene/Stage.h"
#include "engine/ui/Ui.h"
#include "game/board/tables/PVPMatchCfg.h"
#include "game/bridge/NetManager.h"
#include "game/bridge/WebPages.h"
#include "game/bridge/account/LoginInfoManager.h"
#include "game/config/ConfigTable.h"
#include "game/log/Log.h"
#include "game/models/CenterControlManager.h"
#include "game/models/LoginModel.h"
#include "game/models/MatchModel.h"
#include "game/models/TimeModel.h"
#include "game/models/activities/ActivityModel.h"
#include "game/models/friends/FriendModel.h"
#include "game/models/mail/MailBoxManager.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/ranks/RankListManager.h"
#include "game/models/sharing/Sharing.h"
#include "game/models/tasks/TaskModel.h"
#include "game/models/tutorial/FFNewbieModel.h"
#include "game/models/tutorial/NewbieModel.h"
#include "game/notices/Activities.h"
#include "game/notices/App.h"
#include "game/notices/Items.h"
#include "game/notices/Login.h"
#include "game/notices/Mail.h"
#include "game/notices/Network.h"
#include "game/notices/Replays.h"
#include "game/notices/Rooms.h"
#include "game/notices/Tasks.h"
#include "game/screens/broadcasts/BrocastLayer.h"
#include "game/screens/common/NetworkTipsUILayer.h"
#include "game/screens/common/PlayTimeReminder.h"
#include "game/screens/common/PlayerCard.h"
#include "game/screens/common/VipLevelNode.h"
#include "game/settings/player/TableSession.h"
#include "game/shell/models/CXModelManager.h"
#include "game/shell/screens/TipsLayer.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/Activities.h"
#include "game/shell/screens/ways/AroundGame.h"
#include "game/shell/screens/ways/Formations.h"
#include "game/shell/screens/ways/Home.h"
#include "game/shell/screens/ways/Login.h"
#include "game/shell/screens/ways/Mail.h"
#include "game/shell/screens/ways/Players.h"
#include "game/shell/screens/ways/Rooms.h"
#include "game/shell/screens/ways/Settings.h"
#include "game/shell/screens/ways/Store.h"
#include "game/shell/screens/ways/Vip.h"
#include "game/shell/widgets/Head.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

using engine::show;
using engine::Vec2;
using namespace LogicSvc_PersonalInfo;

constexpr int kBelowAllScreens = -1;  // what has opened while it was away would else lie under it for good
// The entry lasts longer than the slide, so the panels have stood still for 0.2 seconds before the
// games can be entered.
constexpr float kSlide = 0.3f, kEntry = 0.5f;
constexpr std::int32_t kHiddenScene = 11087, kOpenScene = 21087;
constexpr std::int32_t kMyProfile = 11199;  // the sections of a profile that this screen shows

// The panels at the edges: from where they come in, where they stand, and how much higher on tall frames.
constexpr struct {
    const char* node;
    Vec2 away, stand;
    // The share of the screen's vertical offset that is added: with an offset of 100, Node_left
    // stands 50 higher and the two top panels 100.
    float rises;
} kPanels[] = {
    {"Node_left", {-169, 340}, {0, 340}, 0.5f},
    {"Node_lefttop", {-6, 843}, {-6, 643}, 1},
    {"Node_righttop", {1152, 822}, {1152, 622}, 1},
};

// A template, so that each list has a plain function whose address fits into the table below.
template <RankList list>
void askRanks() {
    RankListManager::GetInstance().refreshRankFromIndex(0, list, 100);
}

// Requests that can wait, in seconds after the screen has come.
constexpr struct {
    float after;
    // Also the timer's name, by which DelayReq cancels it. Two equal names here, or one shared
    // with another timer of this screen, would cancel each other.
    const char* name;
    void (*ask)();
} kRequests[] = {
    {0, "DelayReqFriendMatches", askRanks<RANK_FRIENDS_MATCH>},
    {0, "DelayReqFriendWealth", askRanks<RANK_FRIENDS_WEALTH_WEEK>},
    {1, "DelayReq1s", askRanks<RANK_WORLD_MATCH>},
    {2, "DelayReqWeek", askRanks<RANK_FRIENDS_WEEK>},  // so that a game tells whom he has overtaken
    {2, "DelayReqFlipWeek", askRanks<RANK_FRIENDS_FLIP_WEEK>},
    {2, "DelayReqActivities", [] { ActivityModel::GetInstance().QueryAllActivityInfo(); }},
    {3, "DelayReq3s", askRanks<RANK_FRIENDS_WEALTH>},
    {3, "DelayReqFriends", [] { FriendModel::GetInstance().ReqGetGameFriend(); }},
    {4, "DelayReqTasks", [] { TaskModel::GetInstance().ReqGetTaskList(); }},
    {4, "DelayReqMail", [] { MailBoxManager::GetInstance().sendRequestToMail(); }},
};

// Accepts a missing node. An earlier slide is stopped first, or both would move the node at once.
void slide(engine::Node* node, Vec2 from, Vec2 to) {
    if (!node) return;
    node->stopActions();
    node->setPosition(from);
    node->run(engine::moveTo(kSlide, to));
}

// The activity centre fills its list when it hears the notice.
auto opensActivities(Activities kind) {
    // The notice must follow the opening, since only an open screen can hear it; if the screen
    // does not open, nothing is posted.
    return [kind] {
        if (openScreen(ways::Activity, kind)) engine::notices().post(NOTIFY_ON_QUERY_ALL_ACTIVITY);
    };
}

// May be null, and the callers check for it before they read the level a room opens at.
const TPVPMatchCfg* GetMatchCfg(std::int32_t scene) {
    return configTable<PVPMatchCfgLoader>().forScene(scene);
}

// Null until the player's own record has come.
const PlayerOnlineInfo* myInfo() {
    return PlayerModel::GetInstance().GetMyInfo();
}

// What no server has told of him yet is not nothing.
bool knows(LogicSvc_PersonalInfo::QueryInfoBitflag section) {
    return PlayerModel::GetInstance().knowsOfMe(section);
}

// Else he reads so, and it is asked for.
bool knowsLevel() {
    // A level above 0 speaks for itself; a 0 counts only once the server has answered for that
    // section. Otherwise this asks the server, shows a tip and returns false, and the caller drops
    // the press, so the player has to press again.
    const PlayerOnlineInfo* me = myInfo();
    if ((me && me->iLevel > 0) || knows(BIT_FLAG_QUERY_PLAYER_INFO)) return true;
    PlayerModel& players = PlayerModel::GetInstance();
    players.ReqPersonalInfo(players.GetMyUin());
    TipsLayer::showTips(textOf("cross_check"));
    return false;
}

LoginType loginType() {
    return LoginInfoManager::GetInstance().getLoginType();
}

}  // namespace

// Ties the layout's nodes to members and handlers by their names, so a name changed in the layout
// must change here too. The notices listed are those that fall silent while the screen waits
// behind the rooms. The More panel closes as soon as another screen shows itself.
HomeUILayer::HomeUILayer()
    : UIBaseLayer({.type = UI_TYPE_HOME, .showMask = false, .foregroundAutoLogin = true},
                  {.layout = "UI/HomeUI/HomeLayer.csb",
                   .widgets = {{"Node_right/Node_1", &m_pPage1},
                               {"Node_right/Node_2", &m_pPage2},
                               {"Node_more", &m_pMore},
                               {"button_fanfan", &HomeUILayer::OnBtnFanfanClick},
                               {"button_siguo", &HomeUILayer::OnBtnSiguoClick},
                               {"button_match", &HomeUILayer::OnBtnMatchClick},
                               {"button_anqi", &HomeUILayer::OnBtnAnqiClick},
                               {"button_mingqi", &HomeUILayer::OnBtnMingqiClick},
                               {"button_dantiao", &HomeUILayer::OnBtnDantiaoClick},
                               {"ButtonBack", &HomeUILayer::OnBtnRightPageClick},
                               {"ImageMoreClick", &HomeUILayer::OnBtnMoreClick},
                               {"Button_friends", opens(ways::Friends)},
                               {"Button_community", opensPage("community")},
                               {"Button_lrvGroup", &openLurviGroup},
                               {"ImageRankClick", &HomeUILayer::OnBtnPageClick},
                               {"Button_pop", &HomeUILayer::OnBtnPageClick},
                               {"Button_head", &HomeUILayer::OnBtnHeadClick},
                               {"BtnChangeAccount", opens(ways::GuestLogin)},
                               {"ImageMailClick", opens(ways::Mail)},
                               {"ImageReviewClick", opens(ways::Replays)},
                               {"ImageLayoutClick", opens(ways::Formations)},
                               {"ImageTaskClick", opens(ways::Tasks)},
                               {"Button_setting", opens(ways::Settings)},
                               {"Button_shop", opens(ways::Store, STORE_TAB_COUPON_MARKET)},
                               {"Button_bag", opens(ways::Store, STORE_TAB_BAG)},
                               {"Button_ZankVIP", opens(ways::ZankVip)},
                               {"Button_zankStart", opens(ways::Startup, Platform::Zank)},
                               {"Button_lrvStart", opens(ways::Startup, Platform::Lurvi)},
                               {"BtnActivity", opensActivities(Activities::All)},
                               {"BtnActivityVip", opensActivities(Activities::Vip)},
                               {"Button_diamond", opens(ways::Recharge, RECHARGE_TAB_DIAMOND)},
                               {"Button_coin", opens(ways::Recharge, RECHARGE_TAB_COIN)},
                               {"Button_ticket", opens(ways::Recharge, RECHARGE_TAB_COUPON)}},
                   .notices = {{NOTIFY_VOVIDADUDTIMEUPDATE, &HomeUILayer::OnLoadMyInfo},
                               {NOTIFY_ON_COIN_CHANGE, &HomeUILayer::InitView},
                               {NOTIFY_ON_BUY_COIN, &HomeUILayer::InitView},
                               {NOTIFY_RANKUPDATE_UI, &HomeUILayer::loadRankDataCompleted},
                               {NOTIFY_GETRANKHEADURL_SUCCESS, &HomeUILayer::UpdateRankInfo},
                               {NOTIFY_HAVEMAIL_UNREAD, &HomeUILayer::UpdateMailRedPoint},
                               {NOTIFY_ON_GET_TASK_LIST, &HomeUILayer::OnGetTaskList},
                               {NOTIFY_UPDATE_TASK_DATA, &HomeUILayer::OnGetTaskList},
                               {NOTIFY_ON_SEND_COIN, &HomeUILayer::onSendCoinCallBack},
                               {NOTIFY_ONDISCONNECTINCHOOSEPLAYSCENE, &HomeUILayer::ShowReconnectTips},
                               {NOTIFY_ONRECONNECTINCHOOSEPLAYSCENE, &HomeUILayer::NotifyReConnSuccess},
                               {NOTIFY_ON_SHARE_SUCCESS, &HomeUILayer::OnShareSuccess},
                               {NOTIFY_ON_SHARE_ERROR, &HomeUILayer::OnShareError},
                               {NOTIFY_ON_PAY_SUCCESS, &HomeUILayer::OnPaySuccess},
                               {NOTIFY_ON_ALL_ACTIVITY, &HomeUILayer::ShowActivities},
                               {NOTIFY_ON_ACTIVITY_RED_POINT_CHANGE, &HomeUILayer::ShowActivities},
                               {NOTIFY_ON_GET_NOTICE_DATA, &HomeUILayer::OnNoticeLoad},
                               {NOTIFY_VELMO_EVENT, [] { showPlayTimeReminder(); }},
                               {NOTIFY_MATCH_ENTRANCE, &HomeUILayer::OnMatchEntrance},
                               {NOTIFY_ON_UI_LAYER_SHOW, [this] { show(m_pMore, false); }},
                               {engine::kFrameChanged, &HomeUILayer::OnFrameChanged}},
                   .timelines = {{.animation = "fadein", .loop = false},
                                 {"button_fanfan", "EffectCsb/button_fanfan.csb"},
                                 {"button_siguo", "EffectCsb/button_siguo.csb"},
                                 {"button_match", "EffectCsb/button_match.csb"},
                                 {"button_anqi", "EffectCsb/button_anqi.csb"},
                                 {"button_mingqi", "EffectCsb/button_mingqi.csb"},
                                 {"button_dantiao", "EffectCsb/button_dantiao.csb"},
                                 {"Node_diamond", "EffectCsb/button_daimn.csb"},
                                 {"Node_coin", "EffectCsb/button_gold.csb"},
                                 {"Node_ticket", "EffectCsb/button_ticket.csb"},
                                 {"Node_officer", "EffectCsb/officer.csb"}},
                   .rises = {{"Node_right", 0.5f}, {"Node_brocast", 1}},
                   .grows = {{"Sp_bg/bg", 1}}}) {}

// --- opening

void HomeUILayer::Start() {
    setZ(kBelowAllScreens);
    UIManager::ClearTextureMemory();
    // Has to exist before OnLoadMyInfo and the timer below, which use it without asking.
    m_firstWin.emplace(*m_pRootNode);
    m_ranks.emplace(*m_pRootNode);
    m_pVip = VipLevelNode::create(FindChildNode("Node_lefttop"), {110, -80},
                                  PlayerModel::GetInstance().GetMyUin(), true);
    if (engine::Node* place = FindChildNode("Node_brocast")) place->add(engine::make<BrocastLayer>());
    engine::setText(FindChildNode("Uin"), std::to_string(PlayerModel::GetInstance().GetMyUin()));
    engine::setText(FindChildNode("txt_ChangTips"),
                    textOf(PlayerModel::IsEnableLRVLogin() ? "ChangeTips" : "ChangeTipsIOS"));
    for (const char* hidden : {"Text_level", "Node_more", "Button_community", "ImageRankClick"})
        show(FindChildNode(hidden), false);
    PlayAllAnimation();
    // Draws what the models already hold, without waiting for the answers to DelayReq.
    OnLoadMyInfo();

    engine::ticker().every(this, "OnModelDataUpdateTimer", 1,
                           [](float) { CXModelManager::GetInstance().Update(); });
    // The interval has to be one second, because each Tick takes exactly one off the clock.
    engine::ticker().every(this, "update", 1, [this](float) { m_firstWin->Tick(); });
    engine::ticker().once(this, "OnCheckMyInfoTimer1", 5, [this](float) { OnCheckMyInfoTimer1(); });
    engine::ticker().once(this, "OnCheckMyInfoTimer2", 18, [this](float) { OnCheckMyInfoTimer2(); });
    DelayReq();
    FriendModel::GetInstance().FollowInvitation();
    OnNoticeLoad();
    CenterControlManager::GetInstance().Check();
}

void HomeUILayer::OnDestroy() {
    m_reconnect->NotifyReConnSuccess();
}

// Whatever was announced while the screen was hidden has gone unheard, so everything is drawn
// again from the models and asked for anew.
void HomeUILayer::ComeBack() {
    m_amongRooms.reset();
    show(m_pRootNode, true);
    // Before the requests, so that their answers are heard.
    ObserveNotices();
    PlayAllAnimation();
    OnLoadMyInfo();
    DelayReq();
    OnNoticeLoad();  // it may have come meanwhile
}

// Brings the panels in from the edges and the right side back to its first page, both at the start
// and on every return.
void HomeUILayer::PlayAllAnimation() {
    m_bEntering = true;
    for (const auto& panel : kPanels) {
        // With an offset of 100, Node_left slides from (-169, 390) to (0, 390).
        const Vec2 higher{0, UIManager::GetScreenOffsetY() * panel.rises};
        slide(FindChildNode(panel.node), panel.away + higher, panel.stand + higher);
    }
    OnBtnRightPageClick();
    // A timer left from an entry shortly before would end this one too early.
    engine::ticker().cancel(this, "PlayAllAnimationEnd");
    engine::ticker().once(this, "PlayAllAnimationEnd", kEntry, [this](float) { m_bEntering = false; });
}

// A slide under way is heading for the old height, so it is stopped and the panel put at once
// where it belongs in the new frame.
void HomeUILayer::OnFrameChanged() {
    for (const auto& panel : kPanels) {
        engine::Node* node = FindChildNode(panel.node);
        if (!node) continue;
        node->stopActions();
        node->setPosition(panel.stand + Vec2{0, UIManager::GetScreenOffsetY() * panel.rises});
    }
}

// --- the player

void HomeUILayer::InitView() {
    // May be null; ShowMyself then draws blanks, and RefreshLockView leaves the locks alone.
    const PlayerOnlineInfo* me = myInfo();
    ShowActivities();
    show(FindChildNode("NodeChangeAccount"), loginType() == LoginType::Guest);
    ShowMyself(me);
    if (m_pVip) m_pVip->InitView();
    RefreshLockView(me);
    CheckZankVip(me);
    CheckZankLRVStartup();
    // Counts the visible buttons, so it comes after the steps that show and hide them.
    ResetMoreButtonSize();
    UpdateMailRedPoint();
    OnGetTaskList();
    showPlayTimeReminder();
}

void HomeUILayer::ShowMyself(const PlayerOnlineInfo* me) {
    // Without a record an empty one is drawn, which clears whatever the layout has in its texts.
    const PlayerOnlineInfo player = me ? *me : PlayerOnlineInfo{};
    const bool guest = me && loginType() == LoginType::Guest;
    // The name stays blank until it is known. A guest counts as named at once: he goes by his
    // number, since his nick is withheld from playerName below.
    const bool isNamed = guest || knows(BIT_FLAG_QUERY_FACE_NICK) || !player.strDisplayNick.empty();
    engine::setText(FindChildNode("Text_nickName"),
                    isNamed ? playerName(guest ? "" : player.strDisplayNick, player.dwUin) : "");
    engine::setText(FindChildNode("Text_level"), "Lv " + std::to_string(player.iLevel));
    // An amount of 0 is written only when its section has been answered; until then it reads "…",
    // so that nobody thinks his coins are gone. Any other amount is proof enough. Diamonds and
    // coupons are widened to 64 bits because the entries of the list must be of one type.
    for (const auto& [text, amount, section] :
         {std::tuple{"Text_coinnum", player.llCoin, BIT_FLAG_QUERY_ECSYS},
          {"Text_diamondnum", std::int64_t{player.iDiamond}, BIT_FLAG_QUERY_DIAMOND},
          {"Text_ticketNum", std::int64_t{player.iCoupon}, BIT_FLAG_QUERY_ECSYS}})
        engine::setText(FindChildNode(text),
                        amount != 0 || knows(section) ? UIManager::FormatMoneyText(amount) : "…");
    showHead(FindChildNode("Image_head"), player.strFacePath);
    // Without any frames of his own the number is passed as 0, whatever iAvatarID still says.
    showHeadFrame(FindChildNode("Image_headItem"), player.iAvatarCount > 0 ? player.iAvatarID : 0);
}

void HomeUILayer::RefreshLockView(const PlayerOnlineInfo* me) {
    const auto *hidden = GetMatchCfg(kHiddenScene), *open = GetMatchCfg(kOpenScene);
    // With the player or either room unknown, the locks stay as they are.
    if (!me || !hidden || !open) return;
    // A room opens at its level: with an unlockLevel of 6 the lock shows at 5 and is gone at 6.
    show(FindChildNode(m_pPage2, "Image_lockanqi"), me->iLevel < hidden->unlockLevel);
    show(FindChildNode(m_pPage2, "Image_lockmingqi"), me->iLevel < open->unlockLevel);
}

void HomeUILayer::CheckZankVip(const PlayerOnlineInfo* me) {
    show(FindChildNode("Button_ZankVIP"), offersMembership());
    showMembership(FindChildNode("Image_zankvip"), me);
}

// One way of logging in excludes the other, so at most one of the two buttons shows.
void HomeUILayer::CheckZankLRVStartup() {
    show(FindChildNode("Button_zankStart"), loginType() == LoginType::Zank);
    show(FindChildNode("Button_lrvStart"), loginType() == LoginType::Lurvi);
}

// One row from the right, as wide as what is in it.
void HomeUILayer::ResetMoreButtonSize() {
    engine::Node* background = FindChildNode("Image_morebg");
    if (!background || !background->parent()) return;
    int shown = 0;
    // Hidden buttons take no place, so there are no gaps: three visible ones stand at -50, -140
    // and -230. The background is a child of the same parent and must not be counted.
    for (const auto& button : background->parent()->children())
        if (button.get() != background && button->visible())
            button->setPosition({-50 - 90.f * float(shown++), 0});
    // Three buttons make it 300 wide; with none it shrinks to nothing.
    background->setSize({100.f * float(shown), 98});
}

// --- ways into the games

void HomeUILayer::OnBtnFanfanClick() {
    // Sent even when the press comes too early to open the rooms.
    FFNewbieModel::GetInstance().ReqFFNewbieInfo(1, 0);
    if (!m_bEntering) WaitBehind(openScreen(ways::FlipRooms, RoomList{}));
}

void HomeUILayer::OnBtnSiguoClick() {
    // Opens no screen, only the second page on the right, with the hidden, open and duel games.
    if (!m_bEntering) PlayNodeRight2Animation();
}

void HomeUILayer::PlayNodeRight2Animation() {
    show(m_pPage1, false);
    show(m_pPage2, true);
    slide(m_pPage2, {220, 0}, {-204, 0});
    // Asked for when the page opens, before one of its games has been chosen.
    NewbieModel::GetInstance().ReqNewbieInfo();
}

// Serves the back button and also PlayAllAnimation, so an entry starts from the first page
// whatever was shown before.
void HomeUILayer::OnBtnRightPageClick() {
    show(m_pPage1, true);
    show(m_pPage2, false);
    slide(m_pPage1, {220, 0}, {-230, 0});
}

void HomeUILayer::OnBtnAnqiClick() {
    EnterFourPlayers(kHiddenScene, ROOM_SIGUO_ANQI);
}

void HomeUILayer::OnBtnMingqiClick() {
    EnterFourPlayers(kOpenScene, ROOM_SIGUO_MINGQI);
}

void HomeUILayer::OnBtnDantiaoClick() {
    if (m_bEntering) return;
    NewbieModel::GetInstance().ReqNewbieInfo();
    // Needs no level, unlike the two games beside it.
    WaitBehind(openScreen(ways::Rooms, RoomList{ROOM_DANTIAO_ANQI}));
}

// Opens the rooms if the player's level reaches what the scene's configuration demands; otherwise
// a toast names that level. At level 5 with an unlockLevel of 6, its text begins with 6.
void HomeUILayer::EnterFourPlayers(std::int32_t scene, std::int32_t roomType) {
    const PlayerOnlineInfo* me = myInfo();
    const TPVPMatchCfg* room = GetMatchCfg(scene);
    // The order matters: knowsLevel may send a request and show a tip, so it is asked only when
    // the panels are in and the room exists. The record is still checked after it, because the
    // section can be known without one.
    if (m_bEntering || !room || !knowsLevel() || !me) return;
    if (me->iLevel >= room->unlockLevel) return WaitBehind(openScreen(ways::Rooms, RoomList{roomType}));
    ShowToast(std::to_string(room->unlockLevel) + textOf("PlayerTypeLimitTip"));
}

void HomeUILayer::OnBtnMatchClick() {
    const PlayerOnlineInfo* me = myInfo();
    // Without a configuration for the match scene the press does nothing, not even ask for the
    // level.
    if (!GetMatchCfg(MatchModel::kScene) || !knowsLevel() || !me) return;
    const int threshold = MatchModel::GetOpenLevel();
    // The level comes from MatchModel, the same source that decides about the lock in
    // OnMatchEntrance, so lock and press agree.
    if (me->iLevel >= threshold) return WaitBehind(MatchModel::ShowMatchUI());
    ShowToast(std::to_string(threshold) + textOf("PlayerTypeLimitTip2"));
}

// Behind a list of rooms, where it hears nothing until it comes back.
void HomeUILayer::WaitBehind(bool hasOpened) {
    // If nothing has opened, the home screen must stay as it is, or the player would face a hidden
    // screen that hears nothing.
    if (!hasOpened) return;
    // Held until ComeBack resets it.
    m_amongRooms.emplace(Play::Rooms);
    show(m_pRootNode, false);
    IgnoreNotices();
}

// --- other buttons

void HomeUILayer::OnBtnMoreClick() {
    // Each press turns the panel over; a panel missing from the layout is passed over.
    show(m_pMore, m_pMore && !m_pMore->visible());
}

void HomeUILayer::OnBtnHeadClick() {
    openScreen(ways::PlayerInfo, PlayerModel::GetInstance().GetMyUin());
}

void HomeUILayer::OnBtnPageClick() {
    ShowToast(textOf("FeatureOffline"));
}

// Of the screen's own, so that it lies below whatever opens next.
void HomeUILayer::ShowToast(std::string_view text) {
    TipsLayer::showTips(this, text, {kDesignSize.width / 2, kDesignSize.height / 2 + 10});
}

// --- what the servers are asked for, and what they tell

void HomeUILayer::DelayReq() {
    // Runs at the start and on every return. The player's own data and the match are asked for at
    // once, the rest spread over four seconds.
    PlayerModel& players = PlayerModel::GetInstance();
    // Limited to the sections that this screen shows; knowsLevel asks without such a limit.
    players.ReqPersonalInfo(players.GetMyUin(), kMyProfile);
    MatchModel::GetInstance().QueryMatchInfo();
    for (const auto& request : kRequests) {
        // After a quick return the timers of the last round may still be waiting, and each request
        // would go out twice.
        engine::ticker().cancel(this, request.name);
        // The entry may be held by reference, because the table lives as long as the program.
        engine::ticker().once(this, request.name, request.after, [&request](float) { request.ask(); });
    }
}

// The meeting point for everything that bears on the player: the start, the return, the notice
// about his first win and the retry for the time all come here.
void HomeUILayer::OnLoadMyInfo() {
    if (myInfo()) MessageBoxUILayer::Withdraw(this);  // it asked whether to log in again without
    // 0 or less means that the servers' time is not known yet; until it is, the first-win clock
    // cannot run.
    if (TimeModel::GetInstance().GetServerTime() <= 0) AskServerTime();
    m_firstWin->Update();
    InitView();
    OnMatchEntrance();
}

// An answer without a time brings us here again, hence the pause.
void HomeUILayer::AskServerTime() {
    // While the timer below is waiting, a question has been sent less than ten seconds ago, and
    // further calls change nothing.
    if (engine::ticker().runs(this, "AskServerTime")) return;
    TimeModel::GetInstance().ReqServerTime();
    // Goes through OnLoadMyInfo, which updates the first-win clock if the time has come, and
    // returns here if it has not.
    engine::ticker().once(this, "AskServerTime", 10, [this](float) { OnLoadMyInfo(); });
}

void HomeUILayer::OnMatchEntrance() {
    const PlayerOnlineInfo* me = myInfo();
    const bool isOpen = MatchModel::GetInstance().GetCurMatchInfoByType(0) != nullptr;
    // Depends on the match alone, while the lock below also heeds the level. So a player whose
    // level is too low sees a lock but can still press, and OnBtnMatchClick tells him the level he
    // needs.
    engine::setTouchable(FindChildNode("button_match"), isOpen);
    show(FindChildNode("Node_match/Image_lockanqi"),
         !isOpen || !me || me->iLevel < MatchModel::GetOpenLevel());
}

void HomeUILayer::OnGetTaskList() {
    show(FindChildNode("Button_task/Image_redPoint"), TaskModel::GetInstance().GetFinishTaskNum() > 0);
}

void HomeUILayer::UpdateMailRedPoint() {
    show(FindChildNode("Button_mail/Image_redPoint"), MailBoxManager::GetInstance().HaveUnread());
}

// Shows each version of the notice once. It is called at the start, on every return and when the
// notice arrives, so it must bear being repeated.
void HomeUILayer::OnNoticeLoad() {
    const LoginNotice& notice = LoginModel::GetInstance().GetNotice();
    if (notice.version < 1) {
        // A version below 1 means there is no notice yet. It is asked for only once in the life of
        // this screen, or an empty answer would bring the question back again and again.
        if (!std::exchange(m_bNoticeAsked, true)) LoginModel::GetInstance().ReqNoticeInfo();
        return;
    }
    // The last version shown is kept in the preferences: with 3 stored, notice 3 stays away and
    // notice 4 is shown.
    if (engine::Prefs::number("NoticeVersion") >= notice.version) return;
    const std::int64_t now = clocks::seconds();
    // Leaves before the version is stored, so a notice whose time has not begun can still be shown
    // later.
    if (now < notice.start || now > notice.end) return note("HomeUILayer::OnNoticeLoad notice out date");
    openScreen(ways::Notice, 0);
    engine::Prefs::set("NoticeVersion", notice.version);
}

void HomeUILayer::OnPaySuccess() {
    // Draws the membership again before the message covers the screen.
    CheckZankVip(myInfo());
    MessageBoxUILayer::ShowMessage(textOf("ZankVipOpenSuccess"));
}

void HomeUILayer::onSendCoinCallBack(const CoinsSent& answer) {
    // Success is silent here; only failures bring a message.
    if (answer.result == 0) return;
    // The codes 1 to 8 have texts of their own, so 3 becomes mail_huoqu3; 9 or a negative code
    // falls back to the general one.
    const bool isKnown = answer.result >= 1 && answer.result <= 8;
    MessageBoxUILayer::ShowMessage(
        textOf(isKnown ? "mail_huoqu" + std::to_string(answer.result) : "MailPresentError"));
}

void HomeUILayer::UpdateRankInfo(const HeadPicture& picture) {
    PlayerModel& players = PlayerModel::GetInstance();
    if (!players.GetPlayerInfo(picture.uin))
        note("HomeUILayer::UpdateInfo can't update item info ,info is null");
    // Pictures of other players are announced by the same notice, but only his own is drawn by
    // InitView.
    if (picture.uin == players.GetMyUin()) InitView();
}

void HomeUILayer::OnShareSuccess() {
    ShowToast(textOf("ShareSuccessTips"));
}

void HomeUILayer::OnShareError(int why) {
    ShowToast(shareErrorText(why));
}

void HomeUILayer::OnCheckMyInfoTimer1() {
    // The first of two steps when the player's record stays away: the tips get a condition by
    // which they can tell that it has arrived.
    if (!myInfo()) openScreen<NetworkTipsUILayer>([] { return myInfo() != nullptr; });
}

// The second step, 18 seconds after the start. Whichever button is pressed, the answer is a
// logout. The box carries this screen as its owner, by which OnLoadMyInfo can withdraw it if the
// record comes after all.
void HomeUILayer::OnCheckMyInfoTimer2() {
    if (myInfo()) return;
    MessageBoxUILayer::ShowMessage(
        {.text = textOf("DontGetMyInfoTips"),
         .answer = {this, [](int) { engine::notices().post(REQUEST_LOGOUT_DIRECT); }}});
}

}  // namespace game
