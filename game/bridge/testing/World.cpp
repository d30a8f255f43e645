/*
 * Builds and clears the surroundings of a test: local room addresses go into the settings, shared
 * objects are dropped, and the client starts afresh. A login takes the game's own way through
 * NetManager, and step() moves client and servers on in turn.
 */
#include "game/bridge/testing/World.h"

#include "engine/scene/Stage.h"
#include "hall/core/servers/ServerSettings.h"
#include "hall/platform/files/LoginInfo.h"

namespace game {

World::World() {
    // Set before startClient, so that the client finds the local address from its start.
    SorvGame::GetServerSettings().roomHosts.fill("127.0.0.1");
    SorvGame::GetServerSettings().roomPort = server.rooms.frames.port();
    releaseShared();
    startClient();
}

World::~World() {
    // Runs while server and phone still live, as members are destroyed only after this body.
    releaseShared();
    SorvGame::GetServerSettings() = {};
    SorvGame::ZKGLoginInfo::GetInstance() = {};
}

void World::startClient() {
    net().Initialize();
    hall().SetPublicKeyPath(phone.publicKey());
}

OBase::_tagOrvoAccountInfo World::accountOf(const localserver::Player& player) {
    OBase::_tagOrvoAccountInfo account;
    account.platform =
        player.family == localserver::Family::Zank ? OBase::OrvoPlatform::Zank : OBase::OrvoPlatform::Lurvi;
    account.openid = player.openId;
    account.uin = player.uin;
    account.tokens = {{OBase::_tagOrvoToken::Access, player.token, 0}};
    return account;
}

void World::logIn(std::string_view openId) {
    const auto player = std::ranges::find(server.world.players, openId, &localserver::Player::openId);
    // The openId must be that of a player in server.world.players.
    net().OnSendMessage(CS_TAMBOHALL_LOGIN, loginOf(accountOf(*player)));
}

void World::step() {
    engine::stage().step(0.0001f);
    server.Update(std::chrono::milliseconds(0));
}

}  // namespace game
