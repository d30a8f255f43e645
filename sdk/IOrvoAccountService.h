// Logs players in with one of the messaging services and keeps the account.
#pragma once

#include <optional>

#include "sdk/AccountRecords.h"
#include "sdk/Orvo.h"
#include "sdk/WithoutEffect.h"

namespace NOrvo {

// A result of 0 is success.
class IOrvoAccountServiceObserver : public OrvoAccountObserverWithoutEffect {
public:
    virtual void OnAccountInitializeProc(int /*result*/) {}
    virtual void OnAccountLoginProc(int /*result*/, const OBase::_tagOrvoAccountInfo* /*account*/) {}
    virtual void OnAccessTokenRefreshed(int /*result*/, const OBase::OArray<OBase::_tagOrvoToken>&) {}
    virtual void OnAccountLogoutProc(int /*result*/) {}
    virtual void OnAccountResetProc(int /*result*/) {}
};

class IOrvoAccountService : public IObservedService<IOrvoAccountServiceObserver> {
public:
    static constexpr int kId = 0;

    virtual void Initialize(std::string_view initInfo) = 0;  // an encoded _tagPlsdkAccountInitInfo
    virtual void Login(OBase::OrvoPlatform platform) = 0;
    virtual void Logout() = 0;  // forgets the account
    // The account of the last login, also of one before this start.
    virtual std::optional<OBase::_tagOrvoAccountInfo> GetRecord() const = 0;
    virtual bool IsPlatformInstalled(OBase::OrvoPlatform platform) const = 0;
};

}  // namespace NOrvo
