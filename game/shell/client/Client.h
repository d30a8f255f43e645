// What the shell asks of the rest of the client. The rest stands on the shell, which therefore can't name it:
// whoever puts the client together derives from this and answers.
//
//     struct Zozuv : Client {
//         void startNetwork() override { NetManager::sharedNetManager()->Initialize(); }
//         ...
//     };
//     useClient(std::make_unique<Zozuv>());    // before launch
//
// What isn't overridden does nothing, so a client may be put together piece by piece.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Geometry.h"

namespace OBase {
struct _tagOrvoAccountInfo;
enum class OrvoPlatform : std::int32_t;
}  // namespace OBase

namespace game {

class Client {
public:
    virtual ~Client() = default;

    // --- Launch, in this order.
    virtual void keepFrameSize(engine::Size /*pixels*/) {}
    virtual void createPlayer() {}
    virtual void startReports() {}
    virtual void startNetwork() {}
    virtual void reportInterruptedGame() {}
    virtual void dropOldLogs() {}

    // --- The splash. The answer to the first is NOTIFY_ON_HTTP_DOWNLOAD_LOGIN_CGI_SUCCESS; after the
    // third it must have been posted.
    virtual void requestSwitches() {}
    virtual void requestWhiteList() {}
    virtual void useDefaultSwitches();

    // --- The account, in and out. What `logIn` comes to is told as "NOTIFY_ONLOGINSUCCESS" or
    // "NOTIFY_ONLOGINFAILED".
    virtual bool switchesArrived() const { return true; }  // from the network, not by default
    virtual bool logsInByItself() const { return false; }  // the feature switch for it
    virtual void forgetPlayer() {}                         // the login screen is there
    virtual void logInStoredAccount() {}
    virtual void logIn(const OBase::_tagOrvoAccountInfo&) {}
    virtual void logOut() {}  // of the hall; and nobody has woken the app any more
    // What the operators have to say: "1" on the login screen, "2" after the login.
    virtual std::vector<std::string> notices(std::string_view /*scene*/) { return {}; }
    virtual std::string tip(std::string_view /*key*/) { return {}; }

    // --- A messaging service has opened the app.
    struct WakeUp {
        enum Kind { ZankCentre = 0x02, LurviCentre = 0x04, Zank = 0x10, Lurvi = 0x20 };
        unsigned kinds = 0;
        OBase::OrvoPlatform platform{};
        std::string openid{};
        bool pending = false;  // nobody has answered it yet
    };
    virtual WakeUp wakeUp() const { return {}; }
    virtual void answerWakeUp() {}  // not pending any more
    virtual void forgetWakeUp() {}
    // He is logged in with another account. The answer is told as "NOTIFY_ON_DADUVIDUVI_CHANGE_ACCOUNT_OK" or
    // "..._CANCEL".
    virtual void askToChangeAccount(OBase::OrvoPlatform /*to*/) {}

    // --- Purchases. What was bought is asked for once, then it counts as told.
    enum class Purchase { None, Goods, Renewal };
    virtual Purchase takePurchase() { return Purchase::None; }
    virtual void requestItems() {}
    virtual void requestTasks() {}

    // --- The app leaves the foreground and comes back.
    virtual void enterBackground() {}
    virtual void enterForeground() {}

    // --- The end, in this order.
    virtual void forgetSeats() {}
    virtual void forgetFormations() {}
    virtual void stopNetwork() {}
    virtual void stopReports() {}

    // --- What goes on, for the screens.
    virtual bool refreshesLoginInForeground() const { return false; }
    virtual void useNewTokens(const OBase::_tagOrvoAccountInfo&) {}
    virtual void report(std::string_view /*event*/) {}
};

Client& client();
void useClient(std::unique_ptr<Client> client);  // null: one that does nothing

}  // namespace game
