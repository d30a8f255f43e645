// Whose account is logged in, or was last: one for each messaging service.
//
//     auto& accounts = LoginInfoManager::GetInstance();
//     accounts.useAccount(LoginType::Zank, openid, uin);     // a login begins
//     accounts.getOpenID();                                  // of the one in use
//
// A device that was set up elsewhere may bring a first account in the file "MIRTEL".
#pragma once

#include <cstdint>
#include <string>

#include "game/shared/CXSingleton.h"

namespace game {

enum class LoginType : std::int32_t { None = 0, Lurvi = 1, Zank = 2, Guest = 3 };

// Whose accounts a logout forgets. With `None` only the way in is forgotten.
enum class LogoutType : std::int32_t { InUse = 0, Zank = 1, Lurvi = 2, Both = 3, None = 4 };

class LoginInfoManager : public CXSingleton<LoginInfoManager> {
public:
    LoginInfoManager();

    LoginType getLoginType() const { return type_; }
    void setLoginType(LoginType type) { type_ = type; }  // the accounts stay
    void useAccount(LoginType type, std::string openid, std::uint32_t uin);

    // Unless it is Zank's, Lurvi's counts as the one in use.
    const std::string& getOpenID() const { return current().openid; }
    std::uint32_t getUin() const { return current().uin; }
    std::string getAppid() const { return appidOf(type_); }
    static std::string appidOf(LoginType type);  // under which that service knows the game

    void resetInfo(LogoutType which = LogoutType::InUse);  // when none is in use, both

    bool m_bLoginSuccessPosted = false;  // the screens know of this login

private:
    struct Account {
        std::string openid{};
        std::uint32_t uin = 0;
    };
    const Account& current() const { return type_ == LoginType::Zank ? zank_ : lurvi_; }
    Account& current() { return type_ == LoginType::Zank ? zank_ : lurvi_; }

    LoginType type_ = LoginType::None;
    Account zank_, lurvi_;
};

}  // namespace game
