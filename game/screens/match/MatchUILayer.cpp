/*
 * Fills the entrance to the ranked matches from what the models hold at the moment. Start() shows
 * what is already known and then sends its requests; later notices run Refresh() or
 * OnGetOnlinePlayer(), so each part has to cope with data that hasn't come yet. The screen keeps
 * no copy of season, rank or prize but reads them anew on each refresh. Its own state is the bar
 * at the top and the reward cells. The start button only asks for the room, and the notice of
 * success hides the screen.
 */
#include "game/screens/match/MatchUILayer.h"

#include <ctime>

#include "engine/ui/Ui.h"
#include "game/models/LoginModel.h"
#include "game/models/MatchModel.h"
#include "game/models/TimeModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/ranks/RankListManager.h"
#include "game/models/room/SelectFieldModel.h"
#include "game/notices/Players.h"
#include "game/notices/Rooms.h"
#include "game/screens/common/MatchBadge.h"
#include "game/screens/common/PictureNumber.h"
#include "game/shell/screens/ways/Home.h"
#include "game/shell/screens/ways/Rooms.h"
#include "game/shell/widgets/Grid.h"
#include "game/sound/SoundManager.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

// Null until the player's own info is known. The pointer leads into the model's data, so callers
// fetch it anew instead of keeping it.
const LogicSvc_PersonalInfo::MatchInfoData* myMatches() {
    const PlayerOnlineInfo* me = PlayerModel::GetInstance().GetMyInfo();
    return me ? &me->stMatchInfo.astMatchInfoData[0] : nullptr;
}

// Uses the local time zone. tm_year counts from 1900 and tm_mon from 0, so 120, 4 and 7 give
// "2020.5.7", without leading zeros. A time that can't be converted gives "".
std::string dateOf(std::uint64_t seconds) {
    const auto time = std::time_t(seconds);
    const std::tm* date = std::localtime(&time);
    if (!date) return "";
    return std::to_string(date->tm_year + 1900) + "." + std::to_string(date->tm_mon + 1) + "." +
           std::to_string(date->tm_mday);
}

// The first match was a trial.
int seasonOf(const MatchSvr::CMatchTypeInfo* match) {
    // IDs 2 to 100 give the seasons 1 to 99, so ID 12 is season 11. Null, ID 1 and anything above
    // 100 give 0, which ShowSeason() takes as no season. The limit also keeps the number within
    // the two digits for which ShowSeason() has room.
    constexpr int kLast = 100;
    return match && match->iMatchID > 1 && match->iMatchID <= kLast ? match->iMatchID - 1 : 0;
}

// The best that he has reached counts, unless he has reached the highest rank.
int rewardedRank() {
    const auto* matches = myMatches();
    if (!matches) return 0;
    const bool isAtTop = matches->iMatchCurrRank == MatchModel::GetInstance().GetMatchMaxRankID();
    // At the top the current rank counts even if the stored best is lower: current 7 of 7 with a
    // best of 2 gives 7.
    return isAtTop ? matches->iMatchCurrRank : matches->iMatchMaxRank;
}

// The comma is set only between two texts that aren't empty, so a loop can start from "" and add
// names that may be missing.
std::string joined(const std::string& list, const std::string& next) {
    return list.empty() || next.empty() ? list + next : list + "," + next;
}

// "流星(7天)"
std::string named(const ItemView& item) {
    return item.name + (item.time.empty() ? "" : "(" + item.time + ")");
}

// The first item, and a box with whatever else there is, if that is more than one.
std::vector<ItemView> packed(const MatchSvr::TMatchPrizeArray& prize, const std::string& rank) {
    constexpr std::int32_t kBox = 2099010003;
    std::vector<ItemView> items;
    for (const auto& item : prize.list_astFixRewardList())
        items.push_back(viewOf(ItemCount{item.iFixRewardID, item.iFixRewardPara}));
    // One or two items are shown as they are. From the third on, everything after the first goes
    // into the box, so the result never has more than two entries.
    if (items.size() < 3) return items;

    // The box gets no time, so named() writes its name without brackets.
    ItemView box{.id = kBox, .text = rank + textOf("TEXT_GIFT")};
    box.name = box.text;
    // Starts at 1 because the first item keeps its own cell. Items without a name are left out.
    // One with a time is described by name and time, the others by name, a star and their text.
    for (std::size_t i = 1; i < items.size(); ++i)
        if (const ItemView& item = items[i]; !item.name.empty())
            box.description =
                joined(box.description, item.name + (item.time.empty() ? "*" + item.text : item.time));
    return {items.front(), box};
}

}  // namespace

MatchUILayer::MatchUILayer()
    : UIBaseLayer({.type = UI_TYPE_MATCH, .replace = true, .showMask = false, .foregroundAutoLogin = true},
                  {.layout = "UI/MatchUI/MatchUILayer.csb",
                   .widgets = {{"btn_GoBack", &MatchUILayer::OnBtnGoBackClick},
                               {"btn_help", opens(ways::Rules)},
                               {"BtnStartGame", &MatchUILayer::OnBtnStartGame}},
                   .notices = {{NOTIFY_MATCH_ENTRANCE, &MatchUILayer::Refresh},
                               {NOTIFY_VOVIDADUDTIMEUPDATE, &MatchUILayer::Refresh},
                               {NOTIFY_ON_GET_ONLINE_PLAYERINFO, &MatchUILayer::OnGetOnlinePlayer},
                               {NOTIFY_ON_ENTER_ROOM_SUCCESS, &MatchUILayer::Hide}},
                   .timelines = {{}}}) {}

void MatchUILayer::Start() {
    TableSession::GetInstance().setCurGameSceneID(0);
    TableSession::GetInstance().m_nGameRoomType = ROOM_SIGUO_ANQI;
    // The bar needs a node of the layout, so it is built here and not in the constructor; until
    // then the optional is empty.
    m_bar.emplace(NeedChildNode("TopBar"));
    Refresh();
    AskForNews();
}

// Sends the requests without waiting for an answer. It touches nothing of the screen, which is why
// it can be static.
void MatchUILayer::AskForNews() {
    PlayerModel& players = PlayerModel::GetInstance();
    players.ReqGetCoin();
    players.ReqPersonalInfo(players.GetMyUin(), LogicSvc_PersonalInfo::BIT_FLAG_QUERY_MATCH_INFO);
    MatchModel::GetInstance().QueryMatchInfo();
    RankListManager::GetInstance().refreshRankFromIndex(0, RANK_WORLD_MATCH, 100);
    LoginModel::GetInstance().ReqOnlinePlayerNum({&MatchModel::kScene, 1});
}

// --- what is known

void MatchUILayer::Refresh() {
    RefreshMatchInfo();
    ShowPlayerInfo();
    ShowReward();
}

void MatchUILayer::RefreshMatchInfo() {
    constexpr int kMostSections = 3;
    const MatchSvr::CMatchTypeInfo* match = MatchModel::GetInstance().GetCurMatchInfoByType(0);
    ShowSeason(seasonOf(match));
    engine::setText(FindChildNode("TextMatchTime"),
                    match ? dateOf(match->ullRankedStartTime) + "-" + dateOf(match->ullRankedEndTime) : "");
    const auto sections =
        match ? match->stMatchCfg.list_astOpenTimeSectionArray() : std::span<const MatchSvr::CTimeSection>();
    // The three lines are the nodes TextTime2 to TextTime4, hence i + 2. Lines without a section
    // are hidden, which without a match means all three, and sections after the third are not
    // shown.
    for (int i = 0; i < kMostSections; ++i) {
        engine::Node* text = FindChildNode("TextTime" + std::to_string(i + 2));
        engine::show(text, i < std::ssize(sections));
        if (i < std::ssize(sections)) engine::setText(text, MatchModel::FormatOpenTime(sections[i]));
    }
}

void MatchUILayer::ShowSeason(int season) {
    constexpr float kDigit = 26;
    // Half the width of the number: 13 for one digit, 26 for two. The title and the description
    // are placed from it on either side, at -39 and 61 for season 1 and at -52 and 74 for season
    // 11, so the gaps stay the same.
    const float half = (season > 9 ? 2 : 1) * kDigit / 2;
    for (const char* node : {"NodeSeasonNum", "ImageSeasonTitle", "ImageSeasonDesc"})
        engine::show(FindChildNode(node), season > 0);
    if (engine::Node* number = FindChildNode("NodeSeasonNum"))
        showNumber(*number, "AtlasMatch/season", std::uint64_t(season), kDigit);
    if (engine::Node* title = FindChildNode("ImageSeasonTitle")) title->setPosition({-half - 26, 0});
    if (engine::Node* desc = FindChildNode("ImageSeasonDesc")) desc->setPosition({half + 48, 0});
}

void MatchUILayer::ShowPlayerInfo() {
    const auto* matches = myMatches();
    engine::show(FindChildNode("DuanWei"), matches != nullptr);
    if (matches) showMatchBadge(FindChildNode("DuanWei"), {matches->iMatchCurrRank, matches->iMatchCurrStar});
}

void MatchUILayer::ShowReward() {
    const MatchModel& model = MatchModel::GetInstance();
    const int rank = rewardedRank();
    // Null when the table has no prize for this rank. The hint then replaces the rank's name, and
    // the empty list of items clears the summary and the cells of an earlier refresh.
    const MatchSvr::TMatchPrizeArray* prize = model.GetPrize(rank);
    const std::string name = model.GetMatchCfgNameByID(rank);
    engine::setText(FindChildNode("Text1"), prize ? name : textOf("MATCH_REWARD_TIP"));

    const std::vector<ItemView> items = prize ? packed(*prize, name) : std::vector<ItemView>();
    std::string summary;
    for (const ItemView& item : items) summary = joined(summary, named(item));
    engine::setText(FindChildNode("Text3"), summary);
    ShowCells(items);
}

void MatchUILayer::ShowCells(const std::vector<ItemView>& items) {
    constexpr float kStep = 120;
    // Has to come before the loop, which takes a cell for each item by its index.
    EnsureGridCount(FindChildNode("NodeRewardItem"), m_cells, int(items.size()));
    // Centres the row around 0: one cell stands at 0, two at -60 and 60. The size becomes an int
    // before 1 is taken off, because an unsigned 0 would wrap around to a huge number.
    float x = -kStep * float(int(items.size()) - 1) / 2;
    for (std::size_t i = 0; i < items.size(); ++i, x += kStep) {
        m_cells[i]->SetData(items[i]);
        m_cells[i]->setPosition({x, 0});
    }
}

void MatchUILayer::OnGetOnlinePlayer() {
    const auto players = LoginModel::GetInstance().GetOnlineNumber(MatchModel::kScene);
    // While the number is unknown the text stays as it is.
    if (!players) return;
    const float times = TimeModel::GetInstance().GetOnlineNumTimes(MatchModel::kScene);
    // The product is cut, not rounded: 45 players times 1.5 are shown as 67.
    engine::setText(FindChildNode("TextOnlineNum"), std::to_string(int(times * float(*players))));
}

// --- in and out

void MatchUILayer::OnBtnStartGame() {
    // The screen stays open after the request. Only the notice that the room has been entered
    // hides it, so a request that fails leaves the player here.
    auto& rooms = SelectFieldModel::GetInstance();
    rooms.SetFanfanMode(false);
    rooms.ReqEnterGame(MatchModel::kScene);
}

void MatchUILayer::OnBtnGoBackClick() {
    SoundManager::playSoundWithFilePath("music/selectBack.mp3");
    Hide();
    openScreen(ways::Home);
}

}  // namespace game
