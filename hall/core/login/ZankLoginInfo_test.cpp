#include "hall/core/login/ZankLoginInfo.h"

namespace SorvGame {
namespace {

TEST(ZankLoginInfo, TextsStayWithinTheirFields) {
    CZankLoginInfoImp login;
    login.SetZankBaseInfo({.gender = 1, .nickName = std::string(60, 'n')});
    EXPECT_EQ(login.GetNickName(), std::string(40, 'n'));
    std::string nick(39, 'n');
    login.SetZankInfoNickName(nick + "军");
    EXPECT_EQ(login.GetNickName(), nick) << "half a character";
    login.SetZankInfoNickName(std::string_view("ab\0garbage", 10));
    EXPECT_EQ(login.GetNickName(), "ab");

    login.SetHeadUrl(std::string(300, 'u'));
    EXPECT_EQ(login.GetHeadUrl(), std::string(255, 'u'));
}

}  // namespace
}  // namespace SorvGame
