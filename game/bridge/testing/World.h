// For tests: the phone on which the client runs, the servers that it talks to, and the clock that it goes by. The whole
// way from a request of the game to a server and back is real.
//
//     World world;
//     world.logIn("lurvi-ming");
//     EXPECT_TRUE(world.stepUntil([&] { return PlayerModel::GetInstance().GetMyInfo(); }));
//     world.clock += 20s;
//
//     world.logInToSilence();
//     world.answer(16095, refusal);
//
// The phone stands in China. Whatever the client shares (CXSingleton.h) is new in a new world, and gone with it.
#pragma once

#include "clocks/TestClock.h"
#include "clocks/TestZone.h"
#include "engine/scene/Stage.h"
#include "game/bridge/HallRecords.h"
#include "game/bridge/NetManager.h"
#include "game/bridge/account/AccountLogin.h"
#include "hall/core/TestWait.h"
#include "hall/core/servers/ServerSettings.h"
#include "hall/logger/testing/OwnLog.h"
#include "hall/platform/files/LoginInfo.h"
#include "localserver/testing/LocalHall.h"
#include "messages/testing/Bytes.h"

namespace game {

struct World {
    World();
    World(const World&) = delete;
    ~World();

    static NetManager& net() { return NetManager::sharedNetManager(); }
    static SorvGame::CTamboHallImp& hall() { return *SorvGame::GetTamboHallInstance(); }
    void startClient();

    static OBase::_tagOrvoAccountInfo accountOf(const localserver::Player& player);
    void logIn(std::string_view openId);

    // For tests that want to answer themselves: the servers hear him from now on, and say nothing.
    void logInToSilence() {
        logIn("lurvi-ming");
        if (!stepUntil([] { return hall().part<SorvGame::CCommunityLink>().isInUse(); }))
            throw std::runtime_error("nobody has logged in");
        server.community.isSilent = true;
    }
    template <class Record>
    static void answer(std::int16_t command, const Record& record) {
        hall().tell(&SorvGame::ITamboHallEventToGame::OnLirraSvrCommonProtocolResult,
                    SorvGame::_tagMsgHead{.shMsgID = command}, messages::testing::packed(record));
    }

    // Frame by frame, for some seconds at most. The game's own time stands nearly still.
    template <class Done>
    bool stepUntil(Done done) {
        return hall::waitFor(done, [this] { step(); });
    }
    void step();

    const clocks::TestZone china{"CST-8"};
    clocks::TestClock clock;
    const ZKGLoggerSystem::OwnLog ownLog;
    localserver::LocalServer server;
    localserver::LocalPhone phone{server};
};

}  // namespace game
