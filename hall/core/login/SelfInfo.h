// The player's own profile: nick name, gender and head picture. The messaging service of his account has it;
// it goes into the login store and to the game's sinks. The login waits ten seconds for it, and goes on
// without it.
#pragma once

#include <functional>

#include "hall/core/login/ZankLoginInfo.h"
#include "hall/core/timers/Timers.h"
#include "hall/web/DownloadZankAccountInfo.h"
#include "hall/web/LRVBatchDownloadUserInfo.h"

namespace SorvGame {

struct _ResponseZankInfoPara;

class SelfInfo {
public:
    // `end` is called when the profile is in, or nobody waits for it any longer. It may come once more, with
    // a late profile.
    SelfInfo(CTamboHallImp& hall, std::function<void()> end)
        : hall_(hall), player_(hall.part<CZankLoginInfoImp>()), end_(std::move(end)) {}

    void DownloadSelfInfo(const ProfileQuery& query);
    void DownloadZankAccountSelfInfo(const ProfileQuery& query);  // nobody waits for it
    void stop();
    bool isIn() const { return state_ == State::In; }

private:
    enum class State { Stopped, Waiting, In };

    void take(const _DownloadZankSelfInfoResponse& reply);
    void take(const _LRVBatchDownloadUserInfoResponse& reply);
    void store(const _ResponseZankInfoPara& player, std::string_view nickName);
    void tell(int code, const std::vector<_ResponseZankInfoPara>& players);
    void finish();

    CTamboHallImp& hall_;
    CZankLoginInfoImp& player_;
    std::function<void()> end_;
    DownloadZankAccountInfo zank_;
    LRVBatchDownloadUserInfo lurvi_;
    Timer patience_;
    State state_ = State::Stopped;
};

}  // namespace SorvGame
