// What happens around a login: who has come, whether he may play, and what is asked for first.
//
//     "NOTIFY_ONLOGINSUCCESS"             he is in, with his id. Once a login
//     "NOTIFY_ONLOGINFAILED"              he isn't; the text for him
//     "NotifyOnLoginEnd"                  after either
//     "NOTIFY_ON_GET_NOTICE_DATA"         the operators' notice has come: GetNotice()
//     "NOTIFY_ON_GET_ONLINE_PLAYERINFO"   how many play where: GetOnlineNumber(scene)
//
// AccountLogin.h in the gateway begins a login.
#pragma once

#include <map>
#include <optional>
#include <string>

#include "game/bridge/account/LoginInfoManager.h"
#include "game/config/Build.h"
#include "game/models/NetModel.h"

namespace Pellor {
struct CRspGetSceneOnlinePara;
}

namespace game {

struct TCMD_LOGIN_FAILED;
struct TCMD_LOGIN_INFO;

struct LoginNotice {
    int version = 0;                  // 0: there is none
    std::int64_t start = 0, end = 0;  // seconds since 1970; it is shown in between
    std::string header{}, content{};
};

class LoginModel : public NetModel<LoginModel> {
public:
    void Init() override;

    // --- How he logs in. Where nobody knows whether an app is installed, it counts as there.
    static bool IsZankPlatform();
    static bool IsZankInstalled();
    static bool IsLRVInstalled();
    static constexpr int GetClientType() { return Utils::getClientType(); }
    void ReqPCLogin(std::string_view account, std::string_view password);
    static void Logout(LogoutType which);  // only on the login screen

    void ReqNoticeInfo();
    const LoginNotice& GetNotice() const { return notice_; }

    void ReqOnlinePlayerNum(std::span<const std::int32_t> scenes);  // 32 at most
    std::optional<int> GetOnlineNumber(std::int32_t scene) const;   // none: the last answer told of others

private:
    friend NetModel;
    static std::span<const Route> routes();
    void OnLoginSuccess();
    void AskForEverything();
    void OnLoginFailed(const TCMD_LOGIN_FAILED& failure);
    void OnLoginInfo(const TCMD_LOGIN_INFO& info);
    static void checkLoginDone();
    void OnGetOnLinePlayerInfo(const Pellor::CRspGetSceneOnlinePara& numbers);
    void OnGetNoticeInfo(std::string_view body);

    LoginNotice notice_;
    std::map<std::int32_t, int> online_;
};

}  // namespace game
