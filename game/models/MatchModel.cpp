/*
 * Keeps the last good answer about the ranked matches and the ladder of ranks, and works out from
 * them what the screens show. Questions about a rank go through rank(), which reads the ladder
 * once SetMatchCfgInfo has filled it and the configuration before that. The movement after a game
 * is computed by after() from the same data. Init empties the ladder but leaves the match info
 * alone.
 */
#include "game/models/MatchModel.h"

#include <algorithm>

#include "engine/draw/Texture.h"
#include "game/config/ConfigTable.h"
#include "game/log/Log.h"
#include "game/models/TimeModel.h"
#include "game/models/room/SelectFieldModel.h"
#include "game/notices/Rooms.h"
#include "game/settings/player/TableSession.h"
#include "game/shell/screens/ways/Rooms.h"
#include "game/text/TextUtils.h"

namespace game {
namespace {

// Valid ids run from 0 to 31, whatever the length of the ladder.
constexpr int kMostRanks = 32;

std::string nameOf(const LogicSvc_PersonalInfo::CMatchRankData& rank) {
    const auto* name = reinterpret_cast<const char*>(rank.szName);
    // The field may be full and have no zero at its end, so the length is bounded by its size.
    return Utils::GB2312ToUTF_8({name, strnlen(name, std::size(rank.szName))}).c_str();  // without its zero
}

std::string twoDigits(int number) {
    return (number > 9 ? "" : "0") + std::to_string(number);
}

}  // namespace

std::span<const MatchModel::Route> MatchModel::routes() {
    static constexpr Route kRoutes[] = {
        route<SC_TAMBOHALL_MATCH_INFO, &MatchModel::OnQueryMatchModel, &MatchModel::askAgain>};
    return kRoutes;
}

// New configuration may bring another ladder. The matches go on.
void MatchModel::Init() {
    NetModel::Init();
    ranks_.clear();
}

// --- the matches

bool MatchModel::IsMatchMode() {
    return IsMatchScene(TableSession::GetInstance().getCurGameSceneID());
}

void MatchModel::OnQueryMatchModel(const MatchSvr::CRspMatchInfoPara& info) {
    const auto refuse = [](const char* field, std::int32_t value) {
        warn("MatchModel::OnQueryMatchModel error rsp->" + (field + ("=" + std::to_string(value))));
    };
    // A refused answer returns before info_ is touched, so the last good one stays and no notice
    // is posted.
    if (info.iResult != 0) return refuse("iResult", info.iResult);
    if (info.iMatchTypeNum <= 0) return refuse("iMatchTypeNum", info.iMatchTypeNum);
    info_ = info;
    engine::notices().post(NOTIFY_MATCH_ENTRANCE);
}

const MatchSvr::CMatchTypeInfo* MatchModel::GetCurMatchInfoByType(int type) const {
    const auto types = info_.list_astMatchTypeInfo();
    const auto match = std::ranges::find_if(
        types, [type](auto& match) { return match.iPeriod == 1 && match.bMatchType == type; });
    return match == types.end() ? nullptr : &*match;
}

const MatchSvr::TMatchPrizeArray* MatchModel::GetPrize(int rank) const {
    const auto prizes = info_.list_astTMatchPrizeCfg();
    // Ranks count from 1 here and entry 0 is never given out. With 4 entries, ranks 1 to 3 have a
    // prize.
    return rank > 0 && rank < std::ssize(prizes) ? &prizes[rank] : nullptr;
}

int MatchModel::GetOpenLevel() {
    const int told = TimeModel::GetInstance().GetMatchOpenLevel();
    const TPVPMatchCfg* room = SelectFieldModel::GetInstance().GetMatchCfg(kScene);
    // A level below 0 stands for none told. The room's own level then takes its place, if the room
    // is configured.
    return told < 0 && room ? room->unlockLevel : told;
}

bool MatchModel::ShowMatchUI() {
    return openScreen(ways::Match);
}

std::string MatchModel::FormatOpenTime(const MatchSvr::CTimeSection& section) {
    const auto time = [](const MatchSvr::CTimeHMS& at) {
        return twoDigits(at.iHour) + ":" + twoDigits(at.iMinute);
    };
    return time(section.stStartTime) + "-" + time(section.stEndTime);
}

// --- the ranks

void MatchModel::SetMatchCfgInfo(std::span<const LogicSvc_PersonalInfo::CMatchRankData> ranks) {
    // An empty list doesn't wipe out a ladder that is already there.
    if (ranks.empty()) return;
    ranks_.clear();
    for (const auto& rank : ranks.first(std::min<std::size_t>(ranks.size(), kMostRanks)))
        ranks_.push_back({rank.nID, nameOf(rank), rank.iStar, rank.iTicket, rank.iPicID});
}

int MatchModel::GetMatchMaxRankID() const {
    return ranks_.empty() ? kMostRanks - 1 : GetMatchCfgNum() - 1;
}

int MatchModel::GetMatchNextToLastRankID() const {
    return ranks_.empty() ? kMostRanks - 1 : GetMatchCfgNum() - 2;
}

const TMatchRankCfg& MatchModel::rank(int id) const {
    static const TMatchRankCfg kNone;
    // Ids out of range get an empty rank. Within the range, an id above the ladder is lowered to
    // its top: with 10 ranks, 15 reads entry 9. Ladder entries are found by position, not by their
    // own id.
    if (id < 0 || id >= kMostRanks) return kNone;
    if (!ranks_.empty()) return ranks_[std::min(id, GetMatchCfgNum() - 1)];
    const TMatchRankCfg* row = configTable<MatchRankCfgLoader>().find(id);
    return row ? *row : kNone;
}

std::string MatchModel::GetMatchCfgNameByID(int id) const {
    return rank(id).name;
}
int MatchModel::GetMatchCfgStarByID(int id) const {
    return rank(id).stars;
}
int MatchModel::GetMatchCfgTicketByID(int id) const {
    return rank(id).ticket;
}

std::string MatchModel::icon(std::string_view name, int id) const {
    const auto picture = [name](int number) {
        return "AtlasMatch/" + std::string(name) + std::to_string(number) + ".png";
    };
    const int number = rank(std::clamp(id, 0, kMostRanks - 1)).picture;
    // Picture 1 stands in for numbers below 2 and for those that have no frame in the sheets.
    return number > 1 && engine::sheets().frame(picture(number)) ? picture(number) : picture(1);
}

std::string MatchModel::GetMatchIconIndex(int id) const {
    return icon("duanwei", id);
}
std::string MatchModel::GetMatchSmallIconIndex(int id) const {
    return icon("duanwei_small_", id);
}

MatchStand MatchModel::after(MatchStand before, int change) const {
    const int stars = before.stars + change;
    const int top = GetMatchMaxRankID();
    // Without a ladder nobody knows how many stars a rank takes, so the rank stays and the stars
    // stop at 0.
    if (ranks_.empty()) return {before.rank, std::max(stars, 0)};
    if (stars > GetMatchCfgStarByID(before.rank)) {
        // Take 10 ranks, where rank 3 needs 4 stars. One more than 4 leads to rank 4 with 1 star.
        // From rank 8 the next is the top, which keeps the whole count, and there it goes on
        // growing.
        const int next = std::min(before.rank + 1, top);
        return {next, next < top ? 1 : stars};
    }
    if (stars >= 0) return {before.rank, stars};
    if (before.rank < 1) return {};
    // The rank below the highest is passed on the way down.
    const int below = before.rank - 1 == GetMatchNextToLastRankID() ? before.rank - 2 : before.rank - 1;
    return {std::max(below, 0), std::max(GetMatchCfgStarByID(below) - 1, 0)};
}

engine::Vec2 MatchModel::GetStarPosition(int stars, int index) {
    using Places = std::array<engine::Vec2, 5>;
    constexpr Places kThree = {{{-50, 113}, {0, 125}, {50, 113}}};
    constexpr Places kFour = {{{-95, 82}, {-40, 117}, {40, 117}, {95, 82}}};
    constexpr Places kFive = {{{-95, 82}, {-50, 113}, {0, 125}, {50, 113}, {95, 82}}};
    if (index < 1 || index > 5) return {};
    // Any number of stars but 3 and 4 uses the five places. Three and four leave the rest of their
    // arrays at zero, which is the middle.
    return (stars == 3 ? kThree : stars == 4 ? kFour : kFive)[index - 1];
}

}  // namespace game
