/*
 * Holds the one `Client` that the shell talks to, and puts in a plain one when none was given.
 */
#include "game/shell/client/Client.h"

#include "engine/base/Single.h"
#include "game/notices/Notices.h"

namespace game {
namespace {

std::unique_ptr<Client>& held() {
    return engine::single<std::unique_ptr<Client>>();
}

}  // namespace

void Client::useDefaultSwitches() {
    // Posted here without any network, so whoever waits for the switches can go on.
    engine::notices().post(NOTIFY_ON_HTTP_DOWNLOAD_LOGIN_CGI_SUCCESS);
}

Client& client() {
    if (!held()) useClient(nullptr);
    return *held();
}

void useClient(std::unique_ptr<Client> client) {
    held() = client ? std::move(client) : std::make_unique<Client>();
}

}  // namespace game
