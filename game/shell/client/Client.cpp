#include "game/shell/client/Client.h"

#include "engine/base/Single.h"
#include "engine/loop/Notices.h"

namespace game {
namespace {

std::unique_ptr<Client>& held() {
    return engine::single<std::unique_ptr<Client>>();
}

}  // namespace

void Client::useDefaultSwitches() {
    engine::notices().post(kSwitchesKnown);
}

Client& client() {
    if (!held()) useClient(nullptr);
    return *held();
}

void useClient(std::unique_ptr<Client> client) {
    held() = client ? std::move(client) : std::make_unique<Client>();
}

}  // namespace game
