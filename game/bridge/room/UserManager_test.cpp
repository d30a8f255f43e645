/*
 * Runs one table through arrivals, a change of seat, a departure and a clearing, and checks after
 * these who can still be found by uin or by the room's number.
 */
#include "game/bridge/room/UserManager.h"

#include <gtest/gtest.h>

#include "messages/room/BexoGameSvr.h"

namespace game {
namespace {

// Rooms tell of all players anew after a lost line, whoever has come and gone meanwhile.
TEST(UserManagerTest, ASeatHasOneUserAndAUserOneSeat) {
    constexpr std::uint32_t kGone = 10001, kMoved = 10002, kNew = 10003, kNobody = 10004;
    UserManager users;
    // The last number is the seat: 65539 takes seat 0 from 1, 2 moves from seat 1 to 3, and seat 4
    // does not exist.
    for (const BexoGameSvr::TPlayerDetailInfoBXG& user :
         {BexoGameSvr::TPlayerDetailInfoBXG{1, kGone, 0, 7, 0},
          {2, kMoved, 0, 7, 1},
          {65539, kNew, 0, 7, 0},
          {2, kMoved, 0, 8, 3},
          {4, kNobody, 0, 7, 4}})
        users.AddUser(user);

    // 65539 is 65536 + 3, so it is found as 3.
    for (const auto& [id, uin] : {std::pair(1, 0u), {2, kMoved}, {3, kNew}, {4, 0u}})
        EXPECT_EQ(users.getUinByPlayerID(std::int16_t(id)), uin) << id;
    ASSERT_TRUE(users.getUserByUin(kMoved));
    EXPECT_EQ(users.getUserByUin(kMoved)->GetTableID(), 8);
    users.DeleteUserByUin(kMoved);
    EXPECT_FALSE(users.getUserByUin(kMoved));
    EXPECT_TRUE(users.getUserByUin(kNew));
    users.CleanUsers();
    EXPECT_EQ(users.getUinByPlayerID(3), 0u);
}

}  // namespace
}  // namespace game
