// For tests: the phone on which the client runs, the servers that it talks to, and the clock that it goes by. The whole
// way from a request of the game to a server and back is real.
//
//     World world;
//     world.logIn("lurvi-ming");
//     EXPECT_TRUE(world.stepUntil([&] { return PlayerModel::GetInstance().GetMyInfo(); }));
//     world.clock += 20s;
//
// Whatever the client shares (CXSingleton.h) is new in a new world, and gone with it.
#pragma once

#include "clocks/TestClock.h"
#include "engine/scene/Stage.h"
#include "game/bridge/HallRecords.h"
#include "game/bridge/NetManager.h"
#include "game/bridge/account/AccountLogin.h"
#include "hall/core/TestWait.h"
#include "hall/core/servers/ServerSettings.h"
#include "hall/logger/testing/OwnLog.h"
#include "hall/platform/files/LoginInfo.h"
#include "localserver/testing/LocalHall.h"

namespace game {

struct World {
    World() {
        SorvGame::GetServerSettings().roomHosts.fill("127.0.0.1");
        SorvGame::GetServerSettings().roomPort = server.rooms.frames.port();
        releaseShared();
        startClient();
    }
    ~World() {
        releaseShared();
        SorvGame::GetServerSettings() = {};
        SorvGame::ZKGLoginInfo::GetInstance() = {};
    }

    static NetManager& net() { return NetManager::sharedNetManager(); }
    static SorvGame::CTamboHallImp& hall() { return *SorvGame::GetTamboHallInstance(); }
    void startClient() {
        net().Initialize();
        hall().SetPublicKeyPath(phone.publicKey());
    }

    static OBase::_tagOrvoAccountInfo accountOf(const localserver::Player& player) {
        OBase::_tagOrvoAccountInfo account;
        account.platform = player.family == localserver::Family::Zank ? OBase::OrvoPlatform::Zank
                                                                      : OBase::OrvoPlatform::Lurvi;
        account.openid = player.openId;
        account.uin = player.uin;
        account.tokens = {{OBase::_tagOrvoToken::Access, player.token, 0}};
        return account;
    }
    void logIn(std::string_view openId) {
        const auto player = std::ranges::find(server.world.players, openId, &localserver::Player::openId);
        net().OnSendMessage(CS_TAMBOHALL_LOGIN, loginOf(accountOf(*player)));
    }

    // Frame by frame, for some seconds at most. The game's own time stands nearly still.
    template <class Done>
    bool stepUntil(Done done) {
        return hall::waitFor(done, [this] {
            engine::stage().step(0.0001f);
            server.Update(std::chrono::milliseconds(0));
        });
    }

    clocks::TestClock clock;
    const ZKGLoggerSystem::OwnLog ownLog;
    localserver::LocalServer server;
    localserver::LocalPhone phone{server};
};

}  // namespace game
