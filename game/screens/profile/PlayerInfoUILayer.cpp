/*
 * Shows one player's profile from the record that PlayerModel holds for his uin. init() finds that
 * record, Start() draws what is already known and then asks for news, and each
 * NOTIFY_GET_PLAYER_INFO draws everything again through OnGetPlayerInfo(). The drawing methods
 * keep no figures of their own but read m_player at each call, so they must cope with values that
 * have not come yet. The open tab decides which mode's figures and best record are shown.
 */
#include "game/screens/profile/PlayerInfoUILayer.h"

#include "game/board/result/GameResultModel.h"
#include "game/bridge/account/LoginInfoManager.h"
#include "game/bridge/community/CommunityCommands.h"
#include "game/models/MatchModel.h"
#include "game/models/player/FeatureSwitches.h"
#include "game/models/player/HeadPictures.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/web/Region.h"
#include "game/notices/Friends.h"
#include "game/notices/Players.h"
#include "game/notices/Questions.h"
#include "game/playing/Playing.h"
#include "game/screens/common/VipLevelNode.h"
#include "game/settings/player/TableSession.h"
#include "game/shell/screens/EmptyList.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/AroundGame.h"
#include "game/shell/screens/ways/Players.h"
#include "game/shell/screens/ways/Settings.h"
#include "game/shell/screens/ways/Table.h"
#include "game/shell/screens/ways/Vip.h"
#include "game/shell/widgets/Head.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

using namespace LogicSvc_PersonalInfo;
using engine::show;

// Start() asks for these sections and HasAnswer() tests for the same bits, so a bit added here
// also changes what counts as an answer.
constexpr int kRefreshed = BIT_FLAG_QUERY_ECSYS | BIT_FLAG_QUERY_PLAYER_INFO | BIT_FLAG_QUERY_SCENE_INFO |
                           BIT_FLAG_QUERY_ZANK_VIP_INFO | BIT_FLAG_QUERY_MATCH_INFO |
                           BIT_FLAG_QUERY_MATCH_CFG_INFO;

// The modes of the game, in the order of the tabs. Figures and records of three of them come by scene.
enum Tab { Flip, TwoPlayers, FourOpen, FourHidden, Matches };
// Indexed by Tab: Flip is scene 3, TwoPlayers 2, FourOpen 1 and FourHidden 0. Matches would be
// past the end, so it must be handled before this is read; its figures are in stMatchInfo.
constexpr int kSceneOf[] = {3, 2, 1, 0};

constexpr int kReportScene = 2;

// gamesOf() and allGames() fill this by position, so the order of the fields must stay as it is.
struct Games {
    int total = 0, won = 0, drawn = 0, escaped = 0;
};

// The factor 100ll makes the product 64 bits wide, so large counts do not overflow. The result is
// cut, not rounded, and a whole of zero or less gives 0.
int percentOf(int part, int whole) {
    return whole > 0 ? std::clamp(int(part * 100ll / whole), 0, 100) : 0;
}
// Drawn games do not count: 990 won of 1820 with 20 drawn is 990 of 1800, or 55. A negative number
// of draws is taken as none, and 7 draws in 5 games leave a whole of -2 and so a rate of 0.
int winRate(const Games& games) {
    return percentOf(games.won, games.total - std::max(games.drawn, 0));
}
// 12 escapes in 600 games give 2. A count that reaches or exceeds the total gives 0, not 100.
int escapeRate(const Games& games) {
    return games.escaped < games.total ? percentOf(games.escaped, games.total) : 0;
}

// The scene records and the match record name these four fields alike, so one template serves
// both.
template <class Record>
Games gamesOf(const Record& record) {
    return {record.iTotalGame, record.iWinGame, record.iEqualGame, record.iEscapeGame};
}

// Without the flip variant, of which the servers tell only how many there were.
Games allGames(const PlayerOnlineInfo& player) {
    // The escapes are summed over the scenes here. Scene 3, the flip variant, stays out because
    // iTotalGame lacks its games too, and the rate would come out too high.
    int escaped = 0;
    for (const int scene : {0, 1, 2}) escaped += player.astSceneInfo[scene].iEscapeGame;
    return {player.iTotalGame, player.iWinGame, player.iEqualGame, escaped};
}

bool isAnyOpen(std::initializer_list<eUIType> screens) {
    return std::ranges::any_of(
        screens, [](eUIType type) { return UIManager::GetInstance().GetUILayer(type) != nullptr; });
}

}  // namespace

// The layout is chosen once, when the screen is made, so the mode must be set before that.
// SetBtnState() also listens to NOTIFY_ON_QUESTION because one of its texts depends on whether a
// question about this player is open.
PlayerInfoUILayer::PlayerInfoUILayer(std::uint32_t uin)
    : UIBaseLayer(
          {.type = UI_TYPE_PLAYER_INFO, .popUp = true, .replace = true},
          {.layout = isPlayed(Play::FlipVariant) ? "UI/PlayerInfoUI/Upright.csb"
                                                 : "UI/PlayerInfoUI/PlayerInfoUILayer.csb",
           .widgets = {{"NodeTab", &m_tabs},
                       {"BtnSetting", opens(ways::Settings)},
                       {"ImageLRVCenter1", opens(ways::Startup, Platform::Lurvi)},
                       {"ImageLRVCenter2", opens(ways::Startup, Platform::Lurvi)},
                       {"BtnReportPeople", opens(ways::ReportPlayer, {.uin = uin, .scene = kReportScene})},
                       {"BtnClose", &PlayerInfoUILayer::Hide}},
           .notices = {{NOTIFY_GET_PLAYER_INFO, &PlayerInfoUILayer::OnGetPlayerInfo},
                       {NOTIFY_GETRANKHEADURL_SUCCESS, &PlayerInfoUILayer::InitBaseInfo},
                       {NOTIFY_FRIEND_REDPOINT, &PlayerInfoUILayer::SetBtnState},
                       {NOTIFY_ON_QUESTION, &PlayerInfoUILayer::SetBtnState}}}),
      m_uin(uin) {}

// A uin of 0 is not looked up at all. The other methods use m_player without testing it, so the
// screen must not start when this returns false.
bool PlayerInfoUILayer::init() {
    m_player = m_uin ? PlayerModel::GetInstance().GetPlayerInfo(m_uin) : nullptr;
    return m_player != nullptr;
}

void PlayerInfoUILayer::Start() {
    show(FindChildNode("ImageTitle1"), IsSelf());
    show(FindChildNode("ImageTitle2"), !IsSelf());
    // Must exist before OnGetPlayerInfo(), which calls InitView() on it. The tab is checked first
    // for the same reason, as it decides what is drawn.
    m_vip = VipLevelNode::create(&NeedChildNode("ImageHead"), {0, 0}, m_uin, false);
    m_tabs.setChecked(Flip);
    OnGetPlayerInfo();

    PlayerModel& players = PlayerModel::GetInstance();
    // The question is left out only if both hold: he sits at my table and some of his sections are
    // here. An opponent without any known section is asked for, and so is everyone away from the
    // table.
    if (!SitsWithMe() || !HasAnswer()) players.ReqPersonalInfo(m_uin, kRefreshed);
    if (!IsSelf()) return;
    players.ReqOpenInfo();
    askRegion(this, [this](const std::string& region) {  // the service knows only where I am
        engine::setText(FindChildNode("TextIP"), region);
        // The labels stay hidden until a region has come, so a failed request leaves no empty
        // label behind.
        show(FindChildNode("TextIP"), true);
        show(FindChildNode("TextIP_s"), true);
    });
}

// Draws for the tab that is open now, so an answer that comes late does not take the reader back
// to the first one.
void PlayerInfoUILayer::OnGetPlayerInfo() {
    InitBaseInfo();
    RefreshMatchInfo(m_tabs.open());
    SetBtnState();
}

bool PlayerInfoUILayer::IsSelf() const {
    return m_uin == PlayerModel::GetInstance().GetMyUin();
}

// Then his profile should have come with him.
bool PlayerInfoUILayer::SitsWithMe() const {
    // The kept seats count only while one of the two game screens is open.
    return isAnyOpen({UI_TYPE_GAME_CONTROLLER, UI_TYPE_FANFAN_GAME}) &&
           std::ranges::count(TableSession::GetInstance().m_adwSeatUinKept, m_uin) > 0;
}

bool PlayerInfoUILayer::HasAnswer() const {
    // One of the bits is enough; it does not wait for all the sections that were asked for.
    return (m_player->iKnownSections & kRefreshed) != 0;
}

std::string PlayerInfoUILayer::figure(int number, std::string_view unit) const {
    // Only numbers below 1 are masked. Of a player who hides his figures a total of 5 still reads
    // "5", while a rate of 0 reads "--" and not "0%".
    return number < 1 && hidesFigures() ? "--" : std::to_string(number).append(unit);
}

// --- who he is

void PlayerInfoUILayer::InitBaseInfo() {
    // Asks for the picture while none is known. NOTIFY_GETRANKHEADURL_SUCCESS then runs this
    // method again, and the new path is shown.
    if (m_player->strFacePath.empty()) HeadPictures::GetInstance().GetHeadImgByUrl(*m_player);
    showHead(FindChildNode("ImageHead"), m_player->strFacePath);
    m_vip->InitView();

    // Flip games are added to the total below but not to the two rates, since their wins and
    // escapes are not in here.
    const Games games = allGames(*m_player);
    const std::pair<const char*, std::string> texts[] = {
        {"TextName", playerName(m_player->strNickName, m_uin)},
        {"TextLV", "Lv " + (hidesFigures() ? "--" : std::to_string(m_player->iLevel))},
        {"TextUin", std::to_string(m_uin)},
        {"TextGoldNum", UIManager::FormatMoneyText(m_player->llCoin)},
        {"TextTotalMatchNum", figure(games.total + m_player->iFFQTotalGame)},
        {"TextTotalWinNum", figure(winRate(games), "%")},
        {"TextTotalEscapeNum", figure(escapeRate(games), "%")},
    };
    for (const auto& [name, text] : texts) engine::setText(FindChildNode(name), text);
    ShowMatchRanks();
    InitPlatformInfo();
}

void PlayerInfoUILayer::ShowMatchRanks() {
    const MatchInfoData& match = m_player->stMatchInfo.astMatchInfoData[0];
    const auto showRank = [this](int rank, const char* name, const char* badge) {
        engine::setText(FindChildNode(name), MatchModel::GetInstance().GetMatchCfgNameByID(rank));
        engine::setPicture(FindChildNode(badge), MatchModel::GetInstance().GetMatchSmallIconIndex(rank));
    };
    showRank(match.iMatchCurrRank, "TextCurMatchMilitaryValue", "ImageCurRank");
    showRank(match.iMatchHistoryMaxRank, "TextMaxMatchMilitaryValue", "ImageMaxRank");
}

// What he is at the messaging service by which I came, and whether he came by its game centre.
void PlayerInfoUILayer::InitPlatformInfo() {
    // kMember covers two bits and kSuper is a third one that goes before them: 5 shows only
    // ImageZankIcon2, while 1, 2 or 3 show ImageZankIcon1.
    constexpr int kSuper = 4, kMember = 3;
    const LoginType service = LoginInfoManager::GetInstance().getLoginType();
    const int member = service == LoginType::Zank ? m_player->iZankVipFlag : 0;
    show(FindChildNode("NodePlatform"), FeatureSwitches::GetInstance().m_bEnableZankVip);
    show(FindChildNode("ImageZankIcon2"), member & kSuper);
    show(FindChildNode("ImageZankIcon1"), !(member & kSuper) && (member & kMember));

    // The full badge hides the lesser one: for ImageZankCenter 0x12 shows only badge 1, and 0x10
    // alone shows badge 2.
    const auto showStart = [this](const std::string& badge, int start, int full, int lesser) {
        show(FindChildNode(badge + "1"), start & full);
        show(FindChildNode(badge + "2"), !(start & full) && (start & lesser));
    };
    const int start = m_player->iPlatformLogin;
    showStart("ImageZankCenter", service == LoginType::Zank ? start : 0, 0x02, 0x10);
    showStart("ImageLRVCenter", service == LoginType::Lurvi ? start : 0, 0x04, 0x08);
}

// --- how he plays

void PlayerInfoUILayer::RefreshMatchInfo(int tab) {
    const bool isMatch = tab == Matches;
    const MatchInfoData& match = m_player->stMatchInfo.astMatchInfoData[0];
    // The flip variant has a score of its own, and the other tabs share one. Without a matching
    // rank the result is null and the name becomes "--".
    const auto* rank = GameResultModel::GetInstance().GetMilitaryRankByScore(
        tab == Flip ? m_player->iFFQMilitaryRankScore : m_player->iJQMilitaryRankScore);
    const std::string rankName = rank ? textOf("playerLevelName" + std::to_string(rank->id)) : "--";
    show(FindChildNode("TextMilitaryNode"), !isMatch);
    show(FindChildNode("TextMatchMilitaryNode"), isMatch);
    engine::setText(FindChildNode("TextMilitary"), hidesFigures() ? "--" : rankName);
    engine::setText(
        FindChildNode("TextMatchMilitary"),
        hidesFigures() ? "--" : MatchModel::GetInstance().GetMatchCfgNameByID(match.iMatchCurrRank));

    const Games games = isMatch ? gamesOf(match) : gamesOf(m_player->astSceneInfo[kSceneOf[tab]]);
    engine::setText(FindChildNode("TextTypeMatchNum"), figure(games.total));
    engine::setText(FindChildNode("TextWinRate"), figure(winRate(games), "%"));
    engine::setText(FindChildNode("TextEscapeRate"), figure(escapeRate(games), "%"));

    // The flip tab has no best record, so NodeRight is hidden and the figures move over. The other
    // tabs must move them back, as it is the same node.
    constexpr float kBesideTheRecord = 384, kAlone = 538;
    engine::Node* figures = FindChildNode("NodeLeft");
    if (figures) figures->setPosition({tab == Flip ? kAlone : kBesideTheRecord, figures->position().y});
    show(FindChildNode("NodeRight"), tab != Flip);
    if (isMatch) ShowBestRecord(m_player->stMatchInfo.stBestRecord.astBestRecord[0]);
    if (!isMatch && tab != Flip) ShowBestRecord(m_player->stBestRecord.astBestRecord[kSceneOf[tab]]);
}

void PlayerInfoUILayer::ShowBestRecord(const BestRecord& best) {
    constexpr int kMarshal = 3, kGeneral = 4;  // among the kinds of pieces lost to him
    // The count can be negative when nobody has told it. Then the record is not read and all three
    // numbers are passed on as 0.
    const bool hasKilled = best.nKillCount > 0;
    engine::setText(FindChildNode("TextKillNum"), figure(hasKilled ? best.nKillCount : 0));
    engine::setText(FindChildNode("TextKillSiLing"), figure(hasKilled ? best.KillInfo[kMarshal] : 0));
    engine::setText(FindChildNode("TextKillJunZhang"), figure(hasKilled ? best.KillInfo[kGeneral] : 0));

    const std::pair<const char*, int> stars[] = {
        {"NodeAttackLV", GameResultModel::getAttackStarCntByScore(best.nAttackScore)},
        {"NodeDefendLV", GameResultModel::getDefenseStarCntByScore(best.nDefendScore)},
        {"NodeFinalLV", GameResultModel::getComprehensiveStarCntByScore(best.nTotalScore)},
    };
    // All five stars are set each time, so a count of 3 after one of 5 also hides the last two.
    for (const auto& [row, count] : stars)
        for (int i = 1; i <= 5; ++i)
            show(FindChildNode(std::string(row) + "/Image" + std::to_string(i)), i <= count);
}

// --- what can be done here

void PlayerInfoUILayer::SetBtnState() {
    const bool isKnown = m_player->iPlayInfoResult >= 0, isHidden = m_player->iOpenInfo == 0;
    // A review board counts as playing here, unlike in SitsWithMe(). Meanwhile my own profile has
    // no settings button, but may show that my figures are hidden.
    const bool isPlaying = isAnyOpen({UI_TYPE_GAME_CONTROLLER, UI_TYPE_FANFAN_GAME, UI_TYPE_REVIEW_BOARD});
    const bool isGuest = LoginInfoManager::GetInstance().getLoginType() == LoginType::Guest;
    show(FindChildNode("BtnSetting"), IsSelf() && !isPlaying);
    show(FindChildNode("BtnReportPeople"), !IsSelf());
    show(FindChildNode("NodeSelfOpenInfo"), IsSelf() && isPlaying && isKnown && isHidden);
    // The question must be about this player, as others may be open too. Together with HasAnswer()
    // it lets the text tell a missing answer from a profile that came with its figures hidden.
    // Guests do not get this text.
    const bool isAsked = NetManager::sharedNetManager().isOpen(
        CS_TAMBOHALL_QUERY_PERSONAL_INFO, [this](const auto& question) { return question.dwUin == m_uin; });
    // Of one who hides his figures all comes but those.
    showWhyEmpty(FindChildNode("NodeOtherOpenInfo"), !IsSelf() && !isGuest && isHidden,
                 {.isKnown = HasAnswer(), .isAsked = isAsked}, textOf("ProfileHidden"));
}

}  // namespace game
