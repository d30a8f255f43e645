#include "hall/entry/RoomLock.h"

#include <gmock/gmock.h>

#include "localserver/testing/CommunityTest.h"
#include "messages/testing/Bytes.h"

namespace SorvGame {
namespace {

using namespace std::chrono_literals;
using messages::testing::bytes;
using enum CRoomLock::Result;

class RoomLockTest : public localserver::CommunityTest {
protected:
    RoomLockTest() { logIn(); }

    std::vector<CRoomLock::Result> results;
    CRoomLock lock{hall.hall(), hall.community().link(), [this](auto result) { results.push_back(result); }};
};

const std::string kBlock = "000102030405060708090A0B0C0D0E0F ", kNoBlock = std::string(32, '0');

TEST_F(RoomLockTest, EachRequestHasItsResult) {
    for (int i = 0; i < 2; ++i) {
        EXPECT_TRUE(lock.RequestUnLock({2, 7, 13}));
        steps();
    }
    EXPECT_EQ(heard.back().body, bytes(kNoBlock + "00002711 0057 0002 0007 000D"));
    EXPECT_THAT(results, testing::ElementsAre(Free, Free));

    results.clear();
    server.community.isSilent = true;
    lock.RequestUnLock({2, 7, 13});
    steps();
    say(2053, bytes(kNoBlock + "0000 00000000 0000"));  // cut
    hall.timers.advance(9s);
    EXPECT_TRUE(results.empty());
    hall.timers.advance(60s);
    EXPECT_THAT(results, testing::ElementsAre(NoAnswer));
    lock.RequestUnLock({2, 7, 13});
    say(2053, bytes(kNoBlock + "0005 00000000 0000 0009 0000"));
    EXPECT_THAT(results, testing::ElementsAre(NoAnswer, Refused));
}

TEST_F(RoomLockTest, TheServerMayAskOfThePlayersOwnLock) {
    lock.RequestUnLock({2, 7, 13});
    steps();
    const std::string place = "0057 0002 0007 000D", rest = " 0000 0000 00000000 0000";
    const struct {
        std::string notice;
        std::optional<std::string> answer;
    } cases[] = {
        {kBlock + "0000 00002711" + place + rest, kBlock + "00002711" + place},
        {kBlock + "0004 00002711", kBlock + "00002711 0000 0000 0000 0000"},
        {kBlock + "0000 00002711" + place, {}},
        {kBlock + "0000 00002712" + place + rest, {}},
    };
    for (const auto& [notice, answer] : cases) {
        heard.clear();
        say(2052, bytes(notice));
        ASSERT_EQ(heard.size(), answer.has_value()) << notice;
        if (answer) {
            EXPECT_EQ(heard[0].body, bytes(*answer));
        }
    }
}

}  // namespace
}  // namespace SorvGame
