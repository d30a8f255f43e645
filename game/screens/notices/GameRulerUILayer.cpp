/*
 * Shows the one page of rules that fits what is being played, chosen from the variant, the open
 * screens and the table's room type. The page of the ranked matches is the only one filled in by
 * code: its texts and its rows of prizes come from MatchModel each time the screen starts. The
 * other pages are shown as they stand in the scene.
 */
#include "game/screens/notices/GameRulerUILayer.h"

#include <ctime>

#include "game/models/MatchModel.h"
#include "game/playing/Playing.h"
#include "game/settings/player/TableSession.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/Rooms.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

bool isUpright() {
    return isPlayed(Play::FlipVariant);
}

// The order matters: the flip variant comes before the matches, and the matches before the room,
// since a room type is still set while the match screen is open. The room type is the index, so 1
// gives "ScrollViewMINGQI", and one beyond the table has no page.
const char* pageName() {
    constexpr const char* kPages[] = {"ScrollViewANQI", "ScrollViewMINGQI", "ScrollViewDANTIAO"};
    if (isUpright()) return "ScrollViewFF";
    if (UIManager::GetInstance().GetUILayer(UI_TYPE_MATCH)) return "ScrollViewMatch";
    const std::size_t room = TableSession::GetInstance().m_nGameRoomType;
    return room < std::size(kPages) ? kPages[room] : "";
}

// The first and the last one count, too.
int monthsOf(const MatchSvr::CMatchTypeInfo& match) {
    // Months are counted through the years, so a season may cross New Year: November of tm_year
    // 126 is 126 * 12 + 10 = 1522, the next February 127 * 12 + 1 = 1525, and the season has 1525
    // - 1522 + 1 = 4 months. The months are those of the phone's own time zone.
    const auto month = [](std::uint64_t seconds) {
        const std::time_t time = std::time_t(seconds);
        const std::tm* date = std::localtime(&time);
        return date ? date->tm_year * 12 + date->tm_mon : 0;
    };
    return month(match.ullRankedEndTime) - month(match.ullRankedStartTime) + 1;
}

std::string openTimes(const MatchSvr::CMatchTypeInfo& match) {
    std::string times;
    for (const auto& section : match.stMatchCfg.list_astOpenTimeSectionArray())
        times += (times.empty() ? "" : "、") + MatchModel::FormatOpenTime(section);
    return times;
}

// Without a current match the season is given as one month, and the line of opening times is left
// out. It is left out, too, when a match has no times.
std::string seasonText() {
    const MatchSvr::CMatchTypeInfo* match = MatchModel::GetInstance().GetCurMatchInfoByType(0);
    std::string text = textOf("MATCH_RULER_TEXT_TIME", {match ? monthsOf(*match) : 1}) + "。\n";
    if (const std::string times = match ? openTimes(*match) : ""; !times.empty())
        text += textOf("MATCH_RULER_TEXT_TIME2", {times}) + "。\n";
    return text + textOf("MATCH_RULER_TEXT_LEVEL", {MatchModel::GetOpenLevel()});
}

std::string ranksText() {
    const MatchModel& model = MatchModel::GetInstance();
    constexpr int kStars = 50;  // for the highest rank
    if (model.GetMatchCfgNum() == 0) return {};  // the ladder comes with the player's profile
    // The highest rank is named on its own, so the list stops before it: of ten ranks, last is 9
    // and the ids 0 to 8 are listed.
    const int last = model.GetMatchCfgNum() - 1;
    std::string names;
    for (int id = 0; id < last; ++id) names += (id ? "," : "") + model.GetMatchCfgNameByID(id);
    return textOf("MATCH_RULER_TEXT_DUANWEI",
                  {last, names, model.GetMatchCfgNameByID(model.GetMatchNextToLastRankID()), kStars,
                   model.GetMatchCfgNameByID(model.GetMatchMaxRankID())});
}

}  // namespace

GameRulerUILayer::GameRulerUILayer()
    : UIBaseLayer({.type = UI_TYPE_GAME_RULER,
                   .popUp = true,
                   .replace = true,
                   .bgNameForSideHide = isUpright() ? "ImageBGFF" : "ImageBGSG"},
                  {.layout = "UI/SelectFieldUI/GameRuler.csb",
                   .widgets = {{"ScrollViewMatch", &m_match},
                               {"BtnClose", &GameRulerUILayer::Hide},
                               {"BtnCloseFF", &GameRulerUILayer::Hide}}}) {}

// The two backgrounds exclude each other, by the same test that picks the page. Prizes are filled
// in only where the page is that of the matches.
void GameRulerUILayer::Start() {
    engine::show(FindChildNode("ImageBGSG"), !isUpright());
    engine::show(FindChildNode("ImageBGFF"), isUpright());
    engine::Node* page = FindChildNode(pageName());
    engine::show(page, true);
    if (page == m_match) RefreshMatchReward();
}

// --- the ranked matches

void GameRulerUILayer::RefreshMatchReward() {
    engine::setText(FindChildNode("TextSeason"), seasonText());
    engine::setText(FindChildNode("TextRanks"), ranksText());
    engine::Node* row = FindChildNode("PanelReward");
    // The row drawn in the scene serves as the pattern for the others. It is made the template
    // first and then taken out, or it would stay at the top as a row without a prize.
    m_match->setTemplate(row);
    m_match->removeItem(m_match->indexOf(row));
    const auto prizes = MatchModel::GetInstance().GetMatchInfo().list_astTMatchPrizeCfg();
    // The highest rank comes first, and rank 0 gets no row: ten prizes give the ranks 9 to 1. The
    // size is made an int before the subtraction, so an empty list starts at -1 and the loop
    // doesn't run.
    for (int rank = int(prizes.size()) - 1; rank > 0; --rank) ShowReward(rank, prizes[rank]);
    m_match->refresh();
    m_match->jumpToTop();
}

void GameRulerUILayer::ShowReward(int rank, const MatchSvr::TMatchPrizeArray& prize) {
    constexpr float kStep = 110;
    engine::Node* row = m_match->addCopy();
    if (!row) return;
    engine::setPicture(FindChildNode(row, "ImageRankIcon"),
                       MatchModel::GetInstance().GetMatchIconIndex(rank));
    engine::setText(FindChildNode(row, "TextRank"), MatchModel::GetInstance().GetMatchCfgNameByID(rank));
    // The items stand side by side from the left, 110 apart: the third is at 220.
    float x = 0;
    for (const auto& item : prize.list_astFixRewardList()) {
        // m_cells holds on to the cells for as long as the screen exists.
        const auto cell = m_cells.emplace_back(engine::make<ItemGrid>());
        cell->SetData(viewOf(ItemCount{item.iFixRewardID, item.iFixRewardPara}));
        cell->setPosition({x, 0});
        cell->setScale(0.9f);
        need(*row, "Node_items").add(cell);
        x += kStep;
    }
}

}  // namespace game
