// For tests: the whole way from a request of the game to the local servers and back, without screens.
//
//     struct FriendTest : OnlineTest {};
//     TEST_F(FriendTest, ...) {
//         logIn("lurvi-ming");
//         model.Init();
//         EXPECT_TRUE(stepUntil([&] { return model.friends().size() == 2; }));
//     }
#pragma once

#include "engine/scene/StageTest.h"
#include "game/bridge/HallRecords.h"
#include "game/bridge/NetManager.h"
#include "game/bridge/account/AccountLogin.h"
#include "hall/platform/files/LoginInfo.h"
#include "localserver/testing/LocalHall.h"

namespace game {

class OnlineTest : public engine::StageTest {
protected:
    OnlineTest() {
        phone.hall().Unitialize();  // the one without a game
        SorvGame::ForgetHallModules();
        SorvGame::GetServerSettings().roomHosts.fill("127.0.0.1");
        SorvGame::GetServerSettings().roomPort = server.rooms.frames.port();
        net().Initialize();
        phone.hall().SetPublicKeyPath((phone.folder / localserver::LocalServer::kPublicKey).string());
    }
    ~OnlineTest() override {
        NetManager::Finalize();
        SorvGame::GetServerSettings() = {};
        SorvGame::ZKGLoginInfo::GetInstance() = {};
    }

    static NetManager& net() { return NetManager::sharedNetManager(); }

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
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(5);
        while (std::chrono::steady_clock::now() < end) {
            if (done()) return true;
            engine::stage().step(0.0001f);
            server.Update(std::chrono::milliseconds(0));
        }
        return false;
    }

    localserver::LocalServer server;
    localserver::LocalHall phone{server};
};

}  // namespace game
