#include "hall/core/login/PlayerProfiles.h"

#include "hall/core/login/GameLogin.h"
#include "hall/core/login/ResponseZankInfoPara.h"
#include "hall/core/servers/MixDataManagerImp.h"

namespace SorvGame {
namespace {

enum Kind { Friends = 1, Strangers = 2 };

std::string pictureOf(const ZankGameFriendsList& player) {
    return player.figureurl_zank.empty() ? "" : player.figureurl_zank + "/100";
}

std::string pictureOf(const ZankStrangeList& player) {
    return player.zankpicture100.empty() ? player.zankpicture40 : player.zankpicture100;
}

template <class Profile>
void tell(const CTamboHallImp& hall, const ZankProfiles<Profile>& reply, Kind kind) {
    std::vector<_ResponseZankInfoPara> players;
    for (const Profile& profile : reply.lists)
        players.push_back({.openId = profile.openid,
                           .gender = _ResponseZankInfoPara::genderOf(profile.gender),
                           .nickName = profile.nickName,
                           .headUrl = pictureOf(profile),
                           .isLost = reply.is_lost});
    hall.tell(&ITamboHallEventToGame::OnGetPlayerInfo, reply.ret, players, int(kind));
}

}  // namespace

void CPlayerProfiles::endLogin() {
    zank_.close();
}

ProfileQuery CPlayerProfiles::queryOf(const std::string& accessToken, const std::string& openId) const {
    return {hall_.part<CMixDataManagerImp>().GetGameCGIHost(), openId, accessToken,
            hall_.part<CGameLogin>().FixedCookie()};
}

void CPlayerProfiles::DownloadZankAccountFriendInfo(std::uint32_t appId, const std::string& accessToken,
                                                    const std::string& openId, std::uint32_t flag) {
    zank_.RequestZankPlayFriendInfo(appId, queryOf(accessToken, openId), flag,
                                    [this](const auto& reply) { tell(hall_, reply, Friends); });
}

void CPlayerProfiles::DownloadZankAccountStrangerInfo(std::uint32_t appId, const std::string& accessToken,
                                                      const std::string& openId,
                                                      const std::vector<std::string>& openIds) {
    zank_.RequestZankPlayStrangerInfo(appId, queryOf(accessToken, openId), openIds,
                                      [this](const auto& reply) { tell(hall_, reply, Strangers); });
}

}  // namespace SorvGame
