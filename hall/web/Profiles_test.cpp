#include "hall/web/DownloadZankAccountInfo.h"
#include "hall/web/LRVBatchDownloadUserInfo.h"
#include "hall/web/WebRecorder.h"

namespace SorvGame {
namespace {

const ProfileQuery kQuery{"https://game.test", "O1", "T1", "C1"};

struct Profiles : testing::Test {
    std::optional<_DownloadZankSelfInfoResponse> askZank(const std::string& reply, int code = 200) {
        std::optional<_DownloadZankSelfInfoResponse> heard;
        DownloadZankAccountInfo zank;
        zank.RequestZankSelfInfo(kQuery, [&](const auto& info) { heard = info; });
        web.answer(reply, code);
        return heard;
    }
    _LRVBatchDownloadUserInfoResponse askLurvi(const std::string& reply, int code = 200) {
        _LRVBatchDownloadUserInfoResponse heard;
        LRVBatchDownloadUserInfo lurvi;
        lurvi.CGIRequest(kQuery, {"O1", "O2"}, [&](const auto& response) { heard = response; });
        web.answer(reply, code);
        return heard;
    }
    WebRecorder web;
};

TEST_F(Profiles, ZankGivesTheOwnOne) {
    const auto info = askZank(
        R"({"ret":0,"nickName":"小明","gender":"女","picture40":"p40","picture100":"p100",
            "ochre_vip":1.9,"ochre_vip_level":true,"ochre_year_vip":"5","is_lost":"1"})");
    ASSERT_TRUE(info);
    EXPECT_EQ(info->ret, 0);
    EXPECT_EQ(info->nickName, "小明");
    EXPECT_EQ(info->gender, "女");
    EXPECT_EQ(info->picture40 + info->picture100, "p40p100");
    EXPECT_EQ(info->ochre_vip, 1);
    EXPECT_EQ(info->ochre_vip_level, 1);
    EXPECT_EQ(info->ochre_year_vip, 0);
    EXPECT_TRUE(info->is_lost);

    const WebRequest& request = web.requests.front();
    EXPECT_EQ(request.url,
              "https://game.test/cgi-bin/CommonMobileCGI/Common_MobileOpenZank_FetchProfile?fetchtype=100");
    EXPECT_EQ(request.cookie, "C1");
    EXPECT_EQ(request.body, R"({
   "accessToken" : "T1",
   "appid" : 1000087,
   "openid" : "O1"
}
)");
}

TEST_F(Profiles, ZankRefusesWhatItCannotRead) {
    const std::string deep =
        R"({"nickName":"x","a":)" + std::string(2000, '[') + std::string(2000, ']') + "}";
    for (const std::string& reply :
         {std::string(), std::string("[]"), std::string("5"), std::string("<html>"),
          std::string(R"({"ret":0,"nickName":"x")"), deep}) {
        const auto info = askZank(reply);
        ASSERT_TRUE(info);
        EXPECT_EQ(info->ret, -1) << reply.substr(0, 40);
    }
    EXPECT_EQ(askZank(R"({"ret":-5,"nickName":"x"})")->ret, -5);
    EXPECT_EQ(askZank(R"({"gender":"女"})")->gender, "女") << "what is there is taken";
    EXPECT_FALSE(askZank(R"({"ret":0,"nickName":"x"})", 500));
}

TEST_F(Profiles, ZankGivesThoseOfFriendsAndOfOthers) {
    _DownloadZankPlayFriendInfoResponse friends;
    _DownloadZankPlayStrangerInfoResponse strangers;
    DownloadZankAccountInfo zank;
    const auto askFriends = [&](const std::string& reply) {
        zank.RequestZankPlayFriendInfo(9, kQuery, 3, [&](const auto& response) { friends = response; });
        web.answer(reply);
        return friends.ret;
    };
    const auto askStrangers = [&](const std::vector<std::string>& openIds, const std::string& reply) {
        zank.RequestZankPlayStrangerInfo(9, kQuery, openIds,
                                         [&](const auto& response) { strangers = response; });
        web.answer(reply);
    };
    EXPECT_EQ(askFriends(R"({"ret":0,"is_lost":1,"lists":[{"openid":"F1","nickName":"a","gender":"女"},7,
                            {"openid":"F2","figureurl_zank":"p"}]})"),
              0);
    ASSERT_EQ(friends.lists.size(), 2u);
    EXPECT_EQ(friends.lists[0].gender, "女");
    EXPECT_EQ(friends.lists[1].figureurl_zank, "p");
    EXPECT_TRUE(friends.is_lost);
    EXPECT_TRUE(web.requests[0].url.ends_with("?fetchtype=101"));
    EXPECT_EQ(web.requests[0].body, R"({
   "accessToken" : "T1",
   "appid" : 9,
   "flag" : 3,
   "openid" : "O1"
}
)");
    EXPECT_EQ(askFriends(R"({"ret":0,"lists":[]})"), 0);
    EXPECT_TRUE(friends.lists.empty());
    for (const char* reply : {R"({"ret":0})", R"({"lists":3})", "<html>", ""})
        EXPECT_EQ(askFriends(reply), -1) << reply;
    EXPECT_EQ(askFriends(R"({"ret":-5,"lists":[]})"), -5);

    askStrangers({"S1"}, R"({"lists":[{"openid":"S1","zankpicture100":"p100","pelmopicture50":"p50"}]})");
    ASSERT_EQ(strangers.lists.size(), 1u);
    EXPECT_EQ(strangers.lists[0].zankpicture100 + strangers.lists[0].pelmopicture50, "p100p50");
    EXPECT_TRUE(web.requests.back().url.ends_with("?fetchtype=102"));
    EXPECT_NE(web.requests.back().body.find(R"("openid" : "S1")"), std::string::npos);
    askStrangers({}, "");
    EXPECT_NE(web.requests.back().body.find(R"("vcopenid" : null)"), std::string::npos);
}

TEST_F(Profiles, LurviGivesThoseOfAList) {
    const auto response = askLurvi(
        R"({"profilelist":[{"openid":"O1","authorize":1,"nickname":"a","sex":2,"picture":"p"},3,
            {"openid":"O2","nickname":4,"city":true,"sex":99999999999}]})");
    ASSERT_EQ(response.LRVUserInfo.size(), 2u);
    EXPECT_EQ(response.LRVUserInfo[0].nickname, "a");
    EXPECT_EQ(response.LRVUserInfo[0].sex, 2);
    EXPECT_EQ(response.LRVUserInfo[1].nickname, "");
    EXPECT_EQ(response.LRVUserInfo[1].city, "true");
    EXPECT_EQ(web.requests.front().body, R"(urlindex=1&getparastart&access_token=T1&getparaend&postparastart&{
   "openidlist" : 
   [
      {
         "openid" : "O1"
      },
      {
         "openid" : "O2"
      }
   ]
}
&postparaend)");

    const auto refused = askLurvi(R"({"errcode":5,"errmsg":"no"})");
    EXPECT_EQ(refused.errcode, 5);
    EXPECT_EQ(refused.errmsg, "no");
    for (const char* reply : {"[]", "5", "<html>", R"({"profilelist":3})"})
        EXPECT_TRUE(askLurvi(reply).LRVUserInfo.empty()) << reply;
    EXPECT_EQ(askLurvi("", WebReply::kTimedOut).failure, WebReply::kTimedOut);
}

}  // namespace
}  // namespace SorvGame
