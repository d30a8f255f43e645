/*
 * Runs CRoomLock against the local community server of the fixture. The tests compare the bytes
 * that the server heard with the results that the callback collected, and step a simulated clock
 * for the timeout. The judgement of a lock is tested without any message, by the room in
 * CMixGameRecon and the fields of the query.
 */
#include "hall/entry/RoomLock.h"

#include <gmock/gmock.h>

#include "localserver/testing/CommunityTest.h"
#include "messages/testing/Bytes.h"

namespace SorvGame {
namespace {

using namespace std::chrono_literals;
using messages::testing::bytes;

class RoomLockTest : public localserver::CommunityTest {
protected:
    RoomLockTest() { logIn(); }

    using Result = CRoomLock::Result;
    static Result free(std::int16_t value) { return {{}, value}; }

    std::vector<Result> results;
    // Declared after `results`, so it is destroyed first and its callback cannot meet a vector
    // that is gone.
    CRoomLock lock{hall.hall(), hall.community().link(), [this](auto result) { results.push_back(result); }};
};

// Sixteen bytes that lead a body. Those of kBlock all differ, so a test can see that they come
// back unchanged and in order.
const std::string kBlock = "000102030405060708090A0B0C0D0E0F ", kNoBlock = std::string(32, '0');

TEST_F(RoomLockTest, EachRequestHasItsResult) {
    for (int i = 0; i < 2; ++i) {
        EXPECT_TRUE(lock.RequestUnLock({2, 7, 13}));
        steps();
    }
    // The last three words are the lock asked for: type 2, server 7, room 000D, which is 13.
    EXPECT_EQ(heard.back().body, bytes(kNoBlock + "00002711 0057 0002 0007 000D"));
    EXPECT_THAT(results, testing::ElementsAre(free(0), free(0)));

    results.clear();
    server.community.isSilent = true;
    lock.RequestUnLock({2, 7, 13});
    steps();
    // Too short to be a reply, so it neither gives a result nor stops the timer.
    say(2053, bytes(kNoBlock + "0000 00000000 0000"));  // cut
    hall.timers.advance(9s);
    EXPECT_TRUE(results.empty());
    // Far beyond the ten seconds, to show that the timeout is told once. Its value 2 is the type
    // of the lock, as no answer brought one.
    hall.timers.advance(60s);
    EXPECT_THAT(results, testing::ElementsAre(Result{UNLOCK_ERR_TIMEOUT, 2}));
    const std::pair<std::string, Result> answers[] = {
        {"0003", free(9)}, {"0005", {UNLOCK_ERR_SVR_5, 9}}, {"FFFF", {UNLOCK_ERR_SVR_OTHER, 9}}};
    for (const auto& [code, result] : answers) {
        lock.RequestUnLock({2, 7, 13});
        // The server is still silent, so this is the only answer. The 0009 in it comes back as the
        // value of the result.
        say(2053, bytes(kNoBlock + code + "00000000 0000 0009 0000"));
        EXPECT_EQ(results.back(), result) << code;
    }
}

TEST_F(RoomLockTest, TheServerMayAskOfThePlayersOwnLock) {
    lock.RequestUnLock({2, 7, 13});
    steps();
    const std::string place = "0057 0002 0007 000D", rest = " 0000 0000 00000000 0000";
    // A notice is answered with its own leading bytes and place. The second case is short but
    // begins with 0004 and is answered with zeros for the place; the third is as short as a cut
    // one and gets nothing. The fourth names 2712, another player.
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
        // The bool counts as 0 or 1, so exactly one message or none must have left.
        ASSERT_EQ(heard.size(), answer.has_value()) << notice;
        if (answer) {
            EXPECT_EQ(heard[0].body, bytes(*answer));
        }
    }
}

TEST_F(RoomLockTest, ALockIsJudgedByRoomStateAndFlags) {
    auto& last = hall.hall().part<CMixGameRecon>();
    // Server 7 and room 13 are where he stands; a query about room 14 gives 0, whatever its flags.
    last.SetServerID(7);
    last.SetSceneRoomID(13);
    // The flag 0x10 alone gives 4, but 6 with state 2. 0x40 is in none of the masks and gives 0,
    // while no flags at all give 4.
    const struct {
        std::int16_t room, lockRoom, flags;
        std::int32_t state;
        int code;
    } cases[] = {{13, 13, 0x20, 0, 3}, {13, 14, 0x20, 0, 8}, {13, 13, 0x10, 0, 4},
                 {13, 13, 0, 0, 4},    {13, 13, 0x40, 0, 0}, {13, 13, 0x10, 2, 6},
                 {13, 13, 0, 3, 7},    {13, 13, 0, 1, 0},    {14, 13, 0x20, 0, 0}};
    for (const auto& c : cases) {
        const ReqQueryLock asked{.shSvrID = 7,
                                 .shRoomID = c.room,
                                 .shLockSvrID = 7,
                                 .shLockRoomID = c.lockRoom,
                                 .shFlags = c.flags,
                                 .iLockState = c.state};
        EXPECT_EQ(lock.CheckLockRoomNotInHallStatus(&asked), c.code) << c.flags << " " << c.state;
    }
    EXPECT_EQ(lock.CheckLockRoomNotInHallStatus(nullptr), 0);
}

}  // namespace
}  // namespace SorvGame
