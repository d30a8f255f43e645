#include "game/models/activities/ActivityModel.h"

#include "game/bridge/community/CommunityCommands.h"
#include "game/notices/Notices.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

constexpr std::int32_t kTicketActivity = 8, kDiamondActivity = 9;

// Keeps a good answer and tells of it. A refusal the player reads.
template <class Reply>
void take(const Reply& answer, Reply& kept, const engine::Notice<>& notice) {
    if (answer.iResult != 0)
        return MessageBoxUILayer::ShowMessage(ActivityModel::GetResultInfo(answer.iResult));
    kept = answer;
    engine::notices().post(notice);
}

}  // namespace

std::span<const ActivityModel::Route> ActivityModel::routes() {
    static constexpr Route kRoutes[] = {
        route<SC_TAMBOHALL_TICKET_ACTIVITY, &ActivityModel::OnQueryActivityTicketInfo>,
        route<SC_TAMBOHALL_DIAMOND_ACTIVITY, &ActivityModel::OnQueryActivityDiamondInfo>,
    };
    return kRoutes;
}

void ActivityModel::forgetPlayer() {
    m_ticketInfo = {};
    m_diamondInfo = {};
}

void ActivityModel::QueryActivityTicketInfo(ActivityCommand command, std::int32_t coupons) {
    request(CS_TAMBOHALL_TICKET_ACTIVITY, {command, kTicketActivity, coupons});
}

void ActivityModel::QueryActivityDiamondInfo(ActivityCommand command, std::int32_t diamonds) {
    request(CS_TAMBOHALL_DIAMOND_ACTIVITY, {command, kDiamondActivity, diamonds});
}

std::string ActivityModel::GetResultInfo(std::int32_t result) {
    constexpr std::int32_t kFirst = 1000, kLast = 1015;
    if (result < kFirst || result > kLast) return textOf("can_not_get_reward", {result});
    return textOf("ActivityGetRewardError" + std::to_string(result - kFirst));
}

void ActivityModel::OnQueryActivityTicketInfo(const ZIVOActivity::CRspBuyDianQuanActivity& answer) {
    take(answer, m_ticketInfo, NOTIFY_ON_QUERY_ACTIVITY_TICKET);
}

void ActivityModel::OnQueryActivityDiamondInfo(const ZIVOActivity::CRspBuyDiamondActivity& answer) {
    take(answer, m_diamondInfo, NOTIFY_ON_QUERY_ACTIVITY_DIAMOND);
}

}  // namespace game
