#include "hall/community/CommunityLink.h"

#include "hall/core/servers/MixDataManagerImp.h"
#include "hall/log/Log.h"

namespace SorvGame {
namespace {

using namespace std::chrono_literals;

constexpr int kMostAttempts = 3;
constexpr auto kConnectTime = 5s;
constexpr int kTimedOut = -5;

}  // namespace

CCommunityLink::CCommunityLink(CTamboHallImp& hall)
    : hall_(hall),
      servers_(hall.part<CMixDataManagerImp>()),
      login_(hall.part<CGameLogin>()),
      session_(hall.part<CGameHallProtocolManagerImp>()) {
    heard_.push_back(login_.AddEventHandler(this));
    heard_.push_back(session_.AddEventHandler(this));
}

void CCommunityLink::endLogin() {
    attempt_.stop();
    attempts_ = 0;
    hasStood_ = false;
    loginEnded_ = false;
}

void CCommunityLink::OnLoginAccepted() {
    endLogin();
    ConnectToLirraSvr();
}

void CCommunityLink::ConnectToLirraSvr() {
    attempts_ = 0;
    attempt(false);
}

void CCommunityLink::attempt(bool useDefaultAddress) {
    ++attempts_;
    attempt_.once(kConnectTime, [this] { OnConnectLirraSvrFailed(kTimedOut); });
    session_.ConnectToLirraSvr(useDefaultAddress);
}

void CCommunityLink::OnConnectLirraSvrSuccess() {
    attempt_.stop();
    attempts_ = 0;
    hasStood_ = true;
    hall_.tell(&ITamboHallEventToGame::OnLirraSvrConnectSuccess);
    hall_.tell(&ITamboHallEventToGame::OnLoginStage, LOGIN_STAGE_LIRRA, true);
    CheckToNotifyGameSceneOnline();
}

void CCommunityLink::OnConnectLirraSvrFailed(int error) {
    attempt_.stop();
    hall::log(hall::LogLevel::Warning, "Community",
              "attempt " + std::to_string(attempts_) + " failed: " + std::to_string(error));
    if (session_.IsBaseProtocolValid()) return;
    if (attempts_ < kMostAttempts) {
        hall_.tell(&ITamboHallEventToGame::OnConnectRetry, CONNTYPE_LIRRA, attempts_ + 1);
        if (attempts_ > 0) attempt(!session_.GetUseDefaultAdd());  // unless the player has logged out
        return;
    }
    attempts_ = 0;
    session_.Release();  // or it might still come up after all
    hall_.tell(&ITamboHallEventToGame::OnConnectFailed, CONNTYPE_LIRRA);
}

void CCommunityLink::OnConnectLirraSvrDisconnect() {
    hall_.tell(&ITamboHallEventToGame::OnConnDisconnect, CONNTYPE_LIRRA);
}

void CCommunityLink::OnLirraSvrCommonProtocolResult(const _tagMsgHead& head, BytesView body) {
    hall_.tell(&ITamboHallEventToGame::OnLirraSvrCommonProtocolResult, head, body);
}

void CCommunityLink::CheckToNotifyGameSceneOnline() {
    const LOGINTYPE type = hall_.getLoginType();
    const bool needsProfile = type == LOGINTYPE_ZANK || type == LOGINTYPE_ZANK_PC;
    if (!hasStood_ || (needsProfile && !login_.isSelfInfoIn())) return;

    servers_.refresh();
    hall_.sinks().firstToLast([this](ITamboHallEventToGame& sink) {
        sink.OnGetStuffSuccess();
        if (!hasStood_ || std::exchange(loginEnded_, true)) return;
        sink.OnGameLoginEnd();
    });
}

}  // namespace SorvGame
