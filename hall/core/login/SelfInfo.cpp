#include "hall/core/login/SelfInfo.h"

#include "hall/core/TamboHall.h"
#include "hall/core/login/ResponseZankInfoPara.h"
#include "hall/platform/text/Utf8.h"

namespace SorvGame {
namespace {

using namespace std::chrono_literals;

constexpr int kOwnProfile = 0;  // what the profiles are that the sinks get
constexpr std::size_t kMaxLurviNick = 39;

}  // namespace

void SelfInfo::DownloadSelfInfo(const ProfileQuery& query) {
    stop();
    state_ = State::Waiting;
    patience_.once(10s, [this] { finish(); });
    switch (hall_.getLoginType()) {
        case LOGINTYPE_ZANK:
        case LOGINTYPE_ZANK_PC:
            DownloadZankAccountSelfInfo(query);
            break;
        case LOGINTYPE_GUEST:
            break;
        default:
            lurvi_.CGIRequest(query, {query.openId}, [this](const auto& reply) { take(reply); });
    }
}

void SelfInfo::DownloadZankAccountSelfInfo(const ProfileQuery& query) {
    zank_.RequestZankSelfInfo(query, [this](const auto& reply) { take(reply); });
}

void SelfInfo::stop() {
    state_ = State::Stopped;
    patience_.stop();
    zank_.close();
    lurvi_.close();
}

void SelfInfo::take(const _DownloadZankSelfInfoResponse& reply) {
    if (reply.ret != 0) return tell(reply.ret, {});
    const _ResponseZankInfoPara player{
        .gender = _ResponseZankInfoPara::genderOf(reply.gender),
        .nickName = reply.nickName,
        .headUrl = reply.picture100.empty() ? reply.picture40 : reply.picture100,
        .isLost = reply.is_lost,
    };
    store(player, player.nickName);
    tell(0, {player});
}

void SelfInfo::take(const _LRVBatchDownloadUserInfoResponse& reply) {
    if (reply.LRVUserInfo.empty()) return;
    const _LRVUserInfo& info = reply.LRVUserInfo.front();
    const _ResponseZankInfoPara player{
        .openId = info.openid,
        .gender = info.sex == 1 ? 'M' : 'F',
        .nickName = info.nickname,
        .headUrl = info.picture.empty() ? "" : info.picture + "/96",
    };
    store(player, ZKGPlatform::CutUtf8(player.nickName, kMaxLurviNick));
    tell(0, {player});
}

void SelfInfo::store(const _ResponseZankInfoPara& player, std::string_view nickName) {
    const std::int8_t gender = player.gender == 'M' ? 1 : 2;
    player_.SetZankBaseInfo({.gender = gender, .nickName = std::string(nickName)});
    player_.SetHeadUrl(player.headUrl);
}

void SelfInfo::tell(int code, const std::vector<_ResponseZankInfoPara>& players) {
    hall_.tell(&ITamboHallEventToGame::OnGetPlayerInfo, code, players, kOwnProfile);
    finish();
}

void SelfInfo::finish() {
    if (state_ == State::Stopped) return;  // a sink has ended the login
    state_ = State::In;
    patience_.stop();
    end_();
}

}  // namespace SorvGame
