// Whose account is logged in, or was last: one for each messaging service.
//
//     auto& accounts = LoginInfoManager::GetInstance();
//     accounts.useAccount(LoginType::Zank, openid, uin);     // a login begins
//     accounts.getOpenID();                                  // of the one in use
//
// A device that was set up elsewhere may bring a first account in the file "MIRTEL". What else is known of an account stands
// in LoginRecord.h.
#pragma once

#include "game/bridge/account/LoginRecord.h"
#include "game/shared/CXSingleton.h"

namespace game {

// Whose accounts a logout forgets. With `None` only the way in is forgotten.
enum class LogoutType : std::int32_t { InUse = 0, Zank = 1, Lurvi = 2, Both = 3, None = 4 };

class LoginInfoManager : public LoginRecord, public CXSingleton<LoginInfoManager> {
public:
    LoginInfoManager();
    ~LoginInfoManager();
    void readLoginInfo();
    void writeLoginInfo() {}  // that file is for whoever sets the device up

    LoginType getLoginType() const { return type_; }
    void setLoginType(LoginType type);  // the accounts stay
    void useAccount(LoginType type, std::string openid, std::uint32_t uin);

    std::string getAppid() const { return appidOf(type_); }
    static std::string appidOf(LoginType type);  // under which that service knows the game

    void resetInfo(LogoutType which = LogoutType::InUse);  // when none is in use, both

    bool m_bLoginSuccessPosted = false;    // the screens know of this login
    LoginHandleType m_nLoginHandleType{};  // how it was begun
};

}  // namespace game
