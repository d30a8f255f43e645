#include "game/bridge/room/UserManager.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(UserManagerTest, FourPlayersEachOnce) {
    UserManager users;
    for (std::uint32_t uin : {1, 2, 3, 4, 5}) users.AddUser({.iPlayerID = 10 + int(uin), .dwPlayerUin = uin});
    EXPECT_FALSE(users.getUserByUin(5));
    users.AddUser({.iPlayerID = 20, .dwPlayerUin = 4, .szNick = "小明"});
    EXPECT_EQ(users.getUinByPlayerID(20), 4u);
    EXPECT_EQ(users.getUinByPlayerID(14), 0u);
    EXPECT_EQ(std::string_view(users.getUserByUin(4)->szNick), "小明");
    users.CleanUsers();
    EXPECT_FALSE(users.getUserByUin(4));
}

}  // namespace
}  // namespace game
