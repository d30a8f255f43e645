// Profiles of others, from the first messaging service. The game's sinks get them through `OnGetPlayerInfo`: kind 1 are
// the player's friends who play, kind 2 those whom he named. He names an account of his own for it, which need not be the
// one that is logged in.
#pragma once

#include <string>
#include <vector>

#include "hall/core/TamboHall.h"
#include "hall/web/DownloadZankAccountInfo.h"

namespace SorvGame {

class CPlayerProfiles final : public HallPart {
public:
    explicit CPlayerProfiles(CTamboHallImp& hall) : hall_(hall) {}

    void DownloadZankAccountFriendInfo(std::uint32_t appId, const std::string& accessToken,
                                       const std::string& openId, std::uint32_t flag);
    void DownloadZankAccountStrangerInfo(std::uint32_t appId, const std::string& accessToken,
                                         const std::string& openId, const std::vector<std::string>& openIds);
    void endLogin() override;

private:
    ProfileQuery queryOf(const std::string& accessToken, const std::string& openId) const;

    CTamboHallImp& hall_;
    DownloadZankAccountInfo zank_;
};

}  // namespace SorvGame
