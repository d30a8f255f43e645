/*
 * Checks that a request of an unsupported type is answered as not reached, and only once the main
 * queue runs.
 */
#include "game/shell/web/HttpsCommonProtocolHandler.h"

#include <gtest/gtest.h>

#include "engine/loop/MainQueue.h"

namespace game {
namespace {

TEST(HttpsCommonProtocolHandlerTest, WhoAsksForMoreThanPagesIsToldSo) {
    const HttpsCommonProtocolHandler web;
    SorvGame::WebExchange exchange;
    int code = 0;
    exchange.send({.url = "https://localhost:1/", .type = SorvGame::HttpType::Download},
                  [&](const SorvGame::WebReply& reply) { code = reply.code; });
    // Still untouched: the answer waits in the queue until step().
    EXPECT_EQ(code, 0);
    engine::mainQueue().step();
    EXPECT_EQ(code, SorvGame::WebReply::kNotReached);
}

}  // namespace
}  // namespace game
