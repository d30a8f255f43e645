/*
 * Answers two events of the VIP side: an accepted invitation lifts a player out of level 0, and a
 * login brings the gift of the day. The kept Days hold the number of gifts and the day of the last
 * one, and decide whether a login brings anything.
 */
#include "localserver/property/VipGifts.h"

#include "localserver/property/SignIn.h"
#include "messages/community/ZIVOVip.h"

namespace localserver {
namespace {

using namespace ZIVOVip;

constexpr std::int32_t kOpenInvitation = 1, kLogin = 2;
constexpr std::int32_t kInvite = 1608801;

}  // namespace

VipGifts::VipGifts(Database& database, Commands& commands, PlayerAnswers& players, Property& property)
    : players_(players), property_(property), powers_(readTable("VIPPowerCfg")), days_(database, "vipGifts") {
    commands.on<CReqVipEventPara>({.shMsgID = 16088, .service = 160}, [this](const CReqVipEventPara& event) {
        CRspVipEventPara answer{.iCmdID = event.iCmdID};
        if (event.iCmdID == kOpenInvitation) accept(event.dwUin);
        if (event.iCmdID == kLogin) give(event.dwUin, answer);
        return answer;
    });
}

void VipGifts::accept(std::uint32_t uin) {
    constexpr std::int32_t kFirstLevel = 100;
    // A player who has a level already gets nothing from a repeated event.
    if (players_.vipOf(uin).level == 0) players_.grow(uin, kFirstLevel);
}

void VipGifts::give(std::uint32_t uin, CRspVipEventPara& answer) {
    constexpr std::size_t kGrowth = 1, kCoupons = 2;
    constexpr std::int32_t kCouponItem = 2004000005, kFirst = 1, kDouble = 2;
    const std::int32_t level = players_.vipOf(uin).level;
    if (level == 0) {
        if (players_.gainsOf(uin).games[0] > 0) answer.iResult = kInvite;
        return;
    }
    Days& days = of(uin);
    const bool isToday = days.lastDay == SignIn::today();
    // A missed day doesn't set the count back, as it counts gifts and not days in a row. A second
    // login on the same day reports the count and ends there.
    if (!isToday) days = {days.gifts + 1, SignIn::today()};
    answer.iIntervalDays = days.gifts;
    if (isToday) return;
    // The gifts 7, 14, 21 and so on are double. The first one has a flag of its own but the plain
    // amount.
    const bool isDouble = days.gifts % 7 == 0;
    // The level is the index, so the first row must stand for level 0, and at() throws for a level
    // beyond the table.
    const Row& power = powers_.at(std::size_t(level));
    answer.iPrizeFlag = days.gifts == 1 ? kFirst : isDouble ? kDouble : 0;
    answer.iPrizeVipGrowth = std::int32_t(power.number(kGrowth)) * (isDouble ? 2 : 1);
    answer.iPrizeVipDianQuan = std::int32_t(power.number(kCoupons)) * (isDouble ? 2 : 1);
    players_.grow(uin, answer.iPrizeVipGrowth);
    property_.give(uin, kCouponItem, answer.iPrizeVipDianQuan);
}

}  // namespace localserver
