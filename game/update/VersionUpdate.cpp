/*
 * Fetches the list of releases and takes the stages in turn, loading and installing what is newer
 * than the version in use. The screen drives it through step() and reacts to the state: Offered
 * waits for accept or decline, Disconnected for retry, and Ended means that nothing is left to do.
 * A failure mostly passes to the next stage instead of stopping the player.
 */
#include "game/update/VersionUpdate.h"

#include "game/log/Log.h"
#include "game/models/web/Services.h"
#include "game/shared/CXSingleton.h"
#include "game/update/Resources.h"
#include "hall/web/WebSettings.h"

namespace game {
namespace {

using namespace std::chrono_literals;

// The order is that of the update. The addresses serve as identity, too: comparing with
// &kApplication picks out the stage that needs the player's consent.
constexpr const Stage* kStages[] = {&kApplication, &kConfiguration, &kResources};
constexpr auto kLongestCheck = 5s;

struct UpdateServer : CXSingleton<UpdateServer> {
    std::optional<std::string> list;
    bool knowsOfRoom = false;
};

}  // namespace

// Has to come before a VersionUpdate is made. None means the address from the service settings, an
// empty one no updates at all.
void useUpdateServer(std::optional<std::string> listAddress) {
    UpdateServer::GetInstance().list = std::move(listAddress);
}

VersionUpdate::VersionUpdate() {
    const auto& other = UpdateServer::GetInstance().list;
    const std::string list = other ? *other : serviceSetting("updates").text();
    if (list.empty()) {
        state_ = Ended;
        return;
    }
    transfers_.send({.url = list,
                     .connecting = kLongestCheck,
                     .whole = kLongestCheck,
                     .trustedCertificates = SorvGame::GetWebSettings().trustedCertificates.string()},
                    [this](const web::Reply& reply) {
                        if (reply.code != 200) {
                            warn("update: no list, code " + std::to_string(reply.code) + " " + reply.error);
                            state_ = Ended;  // what has come of an update is still good
                            return;
                        }
                        releases_ = readReleases(reply.body);
                        findNext();
                    });
}

void VersionUpdate::step() {
    // The reply may come within this call and change the state, so a download can begin in the
    // same step.
    if (state_ == Checking) transfers_.step();
    if (state_ != Downloading) return;
    download_->step();
    if (download_->state() == Download::Done) install();
    else if (download_->state() == Download::Failed) fail(download_->error());
}

void VersionUpdate::findNext() {
    for (; stage_ < std::size(kStages); ++stage_) {
        const Stage& stage = *kStages[stage_];
        const auto found = releases_.find(stage.name);
        if (found != releases_.end() && found->second.version > stage.current()) {
            release_ = found->second;
            note(std::string("update: ") + stage.name + " " + release_.version.text());
            if (&stage != &kApplication) return load();
            state_ = Offered;
            return;
        }
        // Only reached with a list at hand, so a start without a network keeps its half-loaded
        // files.
        Download::removeOthers(stage.folder(), stage.file);
    }
    state_ = Ended;
}

void VersionUpdate::accept() {
    if (state_ != Offered) return;
    failure_ = 0;
    load();
}

bool VersionUpdate::decline() {
    if (release_.isForced) return false;
    state_ = Ended;
    return true;
}

void VersionUpdate::retry() {
    if (state_ == Disconnected) load();
}

void VersionUpdate::failureIsRead() {
    if (failure_ == kNoRoom) UpdateServer::GetInstance().knowsOfRoom = true;
}

void VersionUpdate::load() {
    const Stage& stage = *kStages[stage_];
    state_ = Downloading;
    // A new Download on the same stage and file, which is how a retry picks up what is there.
    download_.emplace(release_, stage.folder(), stage.file);
}

void VersionUpdate::install() {
    const Stage& stage = *kStages[stage_];
    // The download must outlive this call, as fail() still asks it how far it came.
    if (const UpdateError error = stage.install(download_->file(), release_)) return fail(error);
    if (&stage == &kApplication) {  // the system asks the player now; should he say no, he is asked here again
        state_ = Offered;
        return;
    }
    goOn();
}

void VersionUpdate::goOn() {
    download_.reset();
    // The place belongs to the file just finished and would mislead the next one.
    brokenAt_.reset();
    ++stage_;
    findNext();
}

void VersionUpdate::fail(UpdateError error) {
    fault(std::string("update: ") + kStages[stage_]->name + " failed, error code = " + std::to_string(error));
    // Say the line breaks at 40,000: nothing was noted before, so the player is asked. If the
    // retry breaks at 40,000 again, that branch is passed over; at 60,000 he is asked once more.
    const std::uint64_t loaded = download_->loaded();
    // The same place twice, with a network, means that their server is down, and not the player's line.
    if (isOfNetwork(error) && std::exchange(brokenAt_, loaded) != loaded) {
        state_ = Disconnected;
        return;
    }
    if (kStages[stage_] == &kApplication) {
        // If he accepts again, the first break asks him again.
        brokenAt_.reset();
        failure_ = error;
        state_ = release_.isForced ? Offered : Ended;
    } else if (isOfNetwork(error) || error == kTooSlow) {
        state_ = Ended;
    } else {
        // He hasn't asked for it, and may log in often: once a start is enough.
        if (error == kNoRoom && !UpdateServer::GetInstance().knowsOfRoom) failure_ = error;
        goOn();  // what is wrong with this one says nothing of the next
    }
}

}  // namespace game
