/*
 * Posts notices from worker threads and from inside an observer, then steps the main queue by hand
 * to check the thread, the order and the step in which they are heard.
 */
#include "game/notices/SorvNotificationQueue.h"

#include <gmock/gmock.h>

#include <thread>

namespace game {
namespace {

using testing::ElementsAre;

constexpr engine::Notice<std::string> kSaid{"said"};

TEST(SorvNotificationQueueTest, OtherThreadsAreHeardOnTheMainThreadInTheirOrder) {
    engine::mainQueue().reset();
    engine::Ref observer;
    std::vector<std::string> heard;
    const auto here = std::this_thread::get_id();
    engine::notices().observe(&observer, kSaid, [&](const std::string& text) {
        EXPECT_EQ(std::this_thread::get_id(), here);
        heard.push_back(text);
        if (text == "A") SorvNotificationQueue::postNotification(kSaid, "answer");  // for the next frame
    });
    // Each thread is joined before the next starts, so A, B, C, D is the one possible posting
    // order.
    for (const auto& words : {std::array{"A", "B"}, std::array{"C", "D"}})
        std::thread([words] {
            for (const std::string word : words) SorvNotificationQueue::postNotification(kSaid, word);
        }).join();
    EXPECT_TRUE(heard.empty());
    engine::mainQueue().step();
    EXPECT_THAT(heard, ElementsAre("A", "B", "C", "D"));
    // The answer was posted while the first step ran, so it waits for this one.
    engine::mainQueue().step();
    EXPECT_THAT(heard, ElementsAre("A", "B", "C", "D", "answer"));
}

}  // namespace
}  // namespace game
