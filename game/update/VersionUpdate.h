// Brings the client up to date, one stage behind the other (Stages.h). Who shows it to the player moves it on:
//
//     VersionUpdate update;
//     ... every frame: update.step();
//     switch (update.state()) ...
//
// Only a new program is offered; all else is loaded without a question. Whatever goes wrong, it comes to an end, and the
// client is as it was: only a program that the player must have is offered again and again.
#pragma once

#include <optional>

#include "game/update/Download.h"
#include "game/update/Stages.h"

namespace game {

// Where the list of releases is; by default as config/services.plist says. With an empty address nobody asks for updates.
void useUpdateServer(std::optional<std::string> listAddress);

class VersionUpdate {
public:
    enum State {
        Checking,
        Offered,       // `accept` or `decline`
        Downloading,   // see `download`
        Disconnected,  // `retry`
        Ended,
    };

    VersionUpdate();
    void step();

    void accept();
    bool decline();  // false: the player must have it, or leave
    void retry();
    void failureIsRead();

    State state() const { return state_; }
    const Release& release() const { return release_; }  // the one that the state is about
    const Download* download() const { return download_ ? &*download_ : nullptr; }
    UpdateError failure() const { return failure_; }  // what the player should know of; 0: nothing

private:
    void findNext();
    void load();
    void install();
    void goOn();
    void fail(UpdateError error);

    State state_ = Checking;
    web::Transfers transfers_;
    Releases releases_;
    std::size_t stage_ = 0;
    Release release_;
    std::optional<Download> download_;
    std::optional<std::uint64_t> brokenAt_;  // so much was there when the network failed
    UpdateError failure_ = 0;
};

}  // namespace game
