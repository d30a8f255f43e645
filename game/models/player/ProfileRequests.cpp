/*
 * Keeps the profile requests that are still open and logs their course: asked() adds one,
 * answered() strikes out the oldest with the same uin and flags, then reports and drops those that
 * have waited too long.
 */
#include "game/models/player/ProfileRequests.h"

#include <algorithm>

#include "clocks/Clocks.h"
#include "game/log/Log.h"

namespace game {
namespace {

constexpr std::int64_t kPatience = 15;

}  // namespace

void ProfileRequests::asked(std::uint32_t uin, std::int32_t flags) {
    note("PlayerModel::ReqPersonalInfo uin=" + std::to_string(uin) + ", flag=" + std::to_string(flags));
    open_.push_back({uin, flags, clocks::seconds()});
}

void ProfileRequests::answered(const PlayerOnlineInfo& player, std::int32_t flags) {
    note("PlayerModel::OnQueryPersonalInfo uin = " + std::to_string(player.dwUin) +
         ",AccountType = " + std::to_string(player.iAccountType) + " ,faceurl = " + player.strFaceUrl +
         ",nickName = " + player.strNickName + ",reqFlag = " + std::to_string(flags));
    const auto answered = std::ranges::find_if(
        open_, [&](const auto& request) { return request.uin == player.dwUin && request.flags == flags; });
    if (answered != open_.end()) open_.erase(answered);
    // The sweep runs just when an answer comes, so a lost request is reported with some later
    // answer, whomever that is about. One asked at second 100 still stays at 115 and goes at 116.
    std::erase_if(open_, [now = clocks::seconds()](const auto& request) {
        if (now - request.askedAt <= kPatience) return false;
        note("PlayerModel::OnQueryPersonalInfo req not back uin = " + std::to_string(request.uin) +
             ", flag = " + std::to_string(request.flags));
        return true;
    });
}

}  // namespace game
