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

#include <memory>
#include <string_view>

#include "engine/base/Geometry.h"

namespace OBase {
struct _tagOrvoAccountInfo;
}

namespace game {

enum GameMainScene { MAIN_SCENE_LOGIN = 0, MAIN_SCENE_GAMESELECT = 1, MAIN_SCENE_SELECTFIELD = 5 };

// Posted once the feature switches are known, from the network or by default.
inline constexpr const char* kSwitchesKnown = "NOTIFY_ON_HTTP_DOWNLOAD_LOGIN_CGI_SUCCESS";

class Client {
public:
    virtual ~Client() = default;

    // --- Launch, in this order.
    virtual void listenForAccountEvents() {}
    virtual void keepFrameSize(engine::Size /*pixels*/) {}
    virtual void createPlayer() {}
    virtual void startReports() {}
    virtual void startNetwork() {}
    virtual void reportInterruptedGame() {}
    virtual void dropOldLogs() {}

    // --- The splash. The answer to the first is `kSwitchesKnown`; after the third it must have been posted.
    virtual void requestSwitches() {}
    virtual void requestWhiteList() {}
    virtual void useDefaultSwitches();

    // --- A new main scene.
    virtual void openFirstScreen(GameMainScene) {}
    virtual void logInStoredAccount() {}

    // --- The app leaves the foreground and comes back.
    virtual void enterBackground() {}
    virtual void enterForeground() {}

    // --- The end, in this order.
    virtual void ignoreAccountEvents() {}
    virtual void forgetSeats() {}
    virtual void forgetFormations() {}
    virtual void stopNetwork() {}
    virtual void stopReports() {}

    // --- What goes on, for the screens.
    virtual bool tutorialRuns() const { return false; }
    virtual bool playsFlipVariant() const { return false; }  // its screens are held upright
    virtual bool gameInPlay() const { return false; }
    virtual bool refreshesLoginInForeground() const { return false; }
    virtual void useNewTokens(const OBase::_tagOrvoAccountInfo&) {}
    virtual void report(std::string_view /*event*/) {}
};

Client& client();
void useClient(std::unique_ptr<Client> client);  // null: one that does nothing

}  // namespace game
