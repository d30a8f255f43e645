// The login. The game hands in an account of one of the two messaging services; the login service checks it
// and gives the player's user id, signature and session key:
//
//     auto& login = hall.part<CGameLogin>();
//     login.SetLoginInfo(openId, accessToken, LOGINTYPE_LURVI);
//     login.GameLoginBegin();
//
// The game's sinks hear `OnLoginStage`: first whether the request has left, then whether the account was
// accepted. The rest of the hall goes on from `IGameLoginEvent`:
//
//     heard_ = login.AddEventHandler(this);   // OnLoginAccepted: connect
//
// A new `GameLoginBegin`, another account and the end of the login close what is under way; a late reply changes
// nothing. New tokens of the same account are only stored, for the next login and for web services.
#pragma once

#include <array>
#include <string>

#include "hall/core/TamboHall.h"
#include "hall/core/WithoutEffect.h"
#include "hall/core/events/Event.h"
#include "hall/core/login/Account.h"
#include "hall/core/login/SelfInfo.h"
#include "hall/core/timers/Timers.h"
#include "hall/web/WebExchange.h"

namespace SorvGame {

class CMixDataManagerImp;
class CMixGameRecon;

class IGameLoginEvent : public JBX::IEvent {
public:
    virtual void OnAuthBegin() {}  // the account is on its way to the login service
    // The login store holds the new user id, signature and key: time to connect to the community server.
    virtual void OnLoginAccepted() {}
    virtual void OnLoginRefused() {}
    // The player's own profile is in, or the login waits for it no longer. May come again with a late
    // profile.
    virtual void OnSelfInfoEnd() {}
};

class CGameLogin final : public HallPart,
                         public JBX::IEventProducerImpl<IGameLoginEvent>,
                         public LoginWithoutEffect {
public:
    explicit CGameLogin(CTamboHallImp& hall);

    void SetLoginInfo(std::string openId, std::string accessToken, LOGINTYPE type);
    void GameLoginBegin();  // guests and unknown types: nothing happens
    void InitLoginCgi();    // logins go to the built-in service again, whatever a server list has said

    // How the login service has decided; the game may know it from elsewhere, and then marks it for the statistics.
    void OnAuthBegin() { FireEvent(&IGameLoginEvent::OnAuthBegin); }  // it is being asked
    void OnAuthSuccess(bool flag = false);
    void OnAuthFailure();
    bool GetAuthFlag() const { return authFlag_; }  // of the last success

    // All that is known of the last account of each service. It proves the account: never log it.
    const Account& GetAccountFromLurviLogin() const { return accounts_[Lurvi]; }
    const Account& GetAccountFromZankLogin() const { return accounts_[Zank]; }
    const Account& GetAccountFromGuest() const { return accounts_[Guest]; }

    // Of the account that the hall's login type names; 0 or empty without one.
    std::int32_t GetAccountType() const;  // 1 to 4
    const std::string& GetOpenID() const { return account().openId; }
    const std::string& GetAccessToken() const { return account().accessToken; }
    const std::string& GetBase64WebSKey() const { return account().reply.webSKey; }
    const Bytes& GetST() const { return account().reply.signature; }

    // What web services want to know of who asks. It proves the account: never log it.
    std::string FixedCookie() const;
    std::string GetCGIFixedCookie() const;  // as the hall's own web clients write it

    int GetZankVipInfo() const { return isZank() ? zankVip().info : 0; }
    int GetZankVip() const { return isZank() ? zankVip().bits : 0; }
    int GetZankVipLevel() const { return isZank() ? zankVip().level : 0; }
    // Of the last Zank account, whoever is logged in now.
    bool IsZankVip() const { return zankVip().bits & 1; }
    bool IsZankVip4Year() const { return zankVip().bits & 2; }
    bool IsZankVip4Super() const { return zankVip().bits & 4; }

    bool isSelfInfoIn() const { return selfInfo_.isIn(); }  // or no longer waited for
    // As far as he needs one: of Lurvi's players the hall's servers know enough.
    bool hasProfile() const { return !isZank() || isSelfInfoIn(); }
    // Loads the player's own profile anew, with any account of the first messaging service.
    void DownloadZankAccountSelfInfo(const std::string& accessToken, const std::string& openId);

    void endLogin() override;

private:
    enum Record { None, Lurvi, Zank, Guest, Records };
    using CookieField = std::pair<std::string, std::string>;
    using CookieFields = std::vector<CookieField>;

    Record record() const;
    const Account& account() const { return accounts_[record()]; }
    const ZankVip& zankVip() const { return accounts_[Zank].reply.vip; }
    bool isZank() const { return record() == Zank; }

    CookieFields cookieFields() const;
    bool RequestSafeLoginCgi();
    void refuse(int webError);
    void take(const SafeLoginReply& reply);
    void endSelfInfo();

    CTamboHallImp& hall_;
    CMixDataManagerImp& servers_;
    CMixGameRecon& last_;
    CZankLoginInfoImp& player_;
    std::array<Account, Records> accounts_;  // the first stays empty
    WebExchange exchange_;
    Timer reply_;
    SelfInfo selfInfo_;
    unsigned login_ = 0;  // counts beginnings and ends
    bool authFlag_ = false;
};

}  // namespace SorvGame
