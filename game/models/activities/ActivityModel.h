// What the operators give around purchases: coupons for diamonds, and twice as many diamonds for the first purchase of an
// offer.
//
//     auto& activities = ActivityModel::GetInstance();
//     activities.QueryActivityTicketInfo(ACTIVITY_CLAIM, 60);      // 60 coupons, please
//     activities.QueryActivityDiamondInfo(ACTIVITY_QUERY, 0);      // which offers are still without a purchase?
//
//     "NOTIFY_ON_QUERY_ACTIVITY_TICKET"    the answers, as `GetTicketInfo`
//     "NOTIFY_ON_QUERY_ACTIVITY_DIAMOND"   and `GetDiamondInfo`
//
// Of refusals the player is told here; the last good answers stay.
#pragma once

#include "game/models/NetModel.h"
#include "messages/community/ZIVOActivity.h"

namespace game {

enum ActivityCommand { ACTIVITY_QUERY = 1, ACTIVITY_CLAIM = 2 };

class ActivityModel : public NetModel<ActivityModel> {
public:
    void forgetPlayer() override;

    void QueryActivityTicketInfo(ActivityCommand command, std::int32_t coupons);
    void QueryActivityDiamondInfo(ActivityCommand command, std::int32_t diamonds);

    const ZIVOActivity::CRspBuyDianQuanActivity& GetTicketInfo() const { return m_ticketInfo; }
    const ZIVOActivity::CRspBuyDiamondActivity& GetDiamondInfo() const { return m_diamondInfo; }

    static std::string GetResultInfo(std::int32_t result);  // why not, for the player

private:
    friend NetModel;
    static std::span<const Route> routes();
    void OnQueryActivityTicketInfo(const ZIVOActivity::CRspBuyDianQuanActivity& answer);
    void OnQueryActivityDiamondInfo(const ZIVOActivity::CRspBuyDiamondActivity& answer);

    ZIVOActivity::CRspBuyDianQuanActivity m_ticketInfo;
    ZIVOActivity::CRspBuyDiamondActivity m_diamondInfo;
};

}  // namespace game
