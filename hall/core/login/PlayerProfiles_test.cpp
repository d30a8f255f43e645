#include "hall/core/login/PlayerProfiles.h"

#include "hall/core/TestHall.h"
#include "hall/core/login/ResponseZankInfoPara.h"
#include "hall/web/WebRecorder.h"

namespace SorvGame {
namespace {

struct PlayerProfilesTest : testing::Test, TestHall, ITamboHallEventToGame {
    void OnGetPlayerInfo(int code, std::span<const _ResponseZankInfoPara> players, int kind) override {
        heard = std::to_string(kind) + ":" + std::to_string(code);
        for (const auto& player : players) heard += " " + player.openId + player.gender + player.headUrl;
    }
    WebRecorder web;
    hall::Subscription listening = hall().AddHallEvent(this);
    std::string heard;
};

TEST_F(PlayerProfilesTest, TheGameHearsOfFriendsAndOfThoseItNamed) {
    auto& profiles = hall().part<CPlayerProfiles>();
    profiles.DownloadZankAccountFriendInfo(1, "T", "O", 0);
    web.answer(R"({"lists":[{"openid":"a","gender":"女","figureurl_zank":"p"},{"openid":"b"}]})");
    EXPECT_EQ(heard, "1:0 aFp/100 bM");
    profiles.DownloadZankAccountStrangerInfo(1, "T", "O", {"c", "d"});
    web.answer(R"({"lists":[{"openid":"c","zankpicture40":"40","zankpicture100":"100"},
                            {"openid":"d","zankpicture40":"40"}]})");
    EXPECT_EQ(heard, "2:0 cM100 dM40");
    profiles.DownloadZankAccountFriendInfo(1, "T", "O", 0);
    web.answer(R"({"ret":-5})");
    EXPECT_EQ(heard, "1:-5");
}

}  // namespace
}  // namespace SorvGame
