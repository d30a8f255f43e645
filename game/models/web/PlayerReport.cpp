/*
 * Opens the report page with a query that describes the player and the one he reports, both taken
 * from the player model.
 */
#include "game/models/web/PlayerReport.h"

#include "game/bridge/WebPages.h"
#include "game/log/Log.h"
#include "game/models/player/PlayerModel.h"

namespace game {
namespace {

// As the report page numbers the messaging services; an account of another kind has none.
void addArea(PageQuery& query, const char* name, std::int32_t accountType) {
    // Type 1 becomes "1", while 0 and 2 both become "2". For other types the parameter is left out
    // altogether, not sent empty.
    if (accountType >= 0 && accountType <= 2) query.emplace_back(name, accountType == 1 ? "1" : "2");
}

}  // namespace

bool ReportWithURL(std::uint32_t uin, int scene) {
    constexpr const char* kAndroid = "1";
    PlayerModel& players = PlayerModel::GetInstance();
    const PlayerOnlineInfo *reported = players.GetPlayerInfo(uin), *me = players.GetMyInfo();
    // Both records are needed for the names and account types below, so this check comes before
    // they are used.
    if (!reported || !me) return false;

    const std::string id = std::to_string(uin);
    note("ReportWithURL Uin = " + id + ", rscene = " + std::to_string(scene));
    // The query is put together in pieces because either area may be missing; the other parameters
    // are there each time.
    PageQuery query = {
        {"role_id", std::to_string(me->dwUin)}, {"role_name", me->strNickName}, {"world_id", "1"}};
    addArea(query, "area", me->iAccountType);
    query.insert(query.end(), {{"plat_id", kAndroid}, {"t_plat_id", kAndroid}});
    addArea(query, "t_area", reported->iAccountType);
    query.insert(query.end(), {{"t_role_id", id},
                               {"t_role_name", reported->strNickName},
                               {"t_world_id", "1"},
                               {"t_user_id", id},
                               {"rscene", std::to_string(scene)}});
    openPage("playerReport", query);
    return true;
}

}  // namespace game
