/*
 * Checks against the local test server that a broadcast reaches TakeDue with its text and first
 * parameter.
 */
#include "game/models/broadcasts/BroadcastManager.h"

#include <gtest/gtest.h>

#include "game/bridge/testing/OnlineTest.h"

namespace game {
namespace {

struct BroadcastsOnlineTest : OnlineTest {};

TEST_F(BroadcastsOnlineTest, WhatTheServerTellsAllComesIn) {
    auto& manager = BroadcastManager::GetInstance();
    manager.Init();
    logIn("lurvi-ming");
    ASSERT_TRUE(
        stepUntil([&] { return server.community.hasHeard(localserver::CommunityServer::kEndOfGreeting); }));
    // Only once the greeting is over is the server's time moved on by a minute.
    server.community.advance(std::chrono::seconds(60));
    std::optional<BrocastMsg::BrocastMessage> message;
    // As soon as there is a message, TakeDue isn't called again: another call could count a
    // showing and put a different one in its place.
    ASSERT_TRUE(stepUntil([&] { return message || (message = manager.TakeDue()); }));
    EXPECT_EQ(message->text_szContent(), server.world.broadcasts[0].text);
    EXPECT_EQ(message->astBroPara[0].text_szContent(), server.world.broadcasts[0].parameters[0]);
}

}  // namespace
}  // namespace game
