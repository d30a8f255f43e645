// For tests of whoever talks to the servers: a world (World.h) with an empty stage.
//
//     struct FriendTest : OnlineTest {};
//     TEST_F(FriendTest, ...) {
//         logIn("lurvi-ming");
//         model.Init();
//         EXPECT_TRUE(stepUntil([&] { return model.friends().size() == 2; }));
//     }
#pragma once

#include "engine/scene/StageTest.h"
#include "game/bridge/testing/World.h"

namespace game {

class OnlineTest : public engine::StageTest, protected World {};

}  // namespace game
