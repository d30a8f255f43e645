/*
 * Runs whole logins against local servers and checks what the models and the player's stored data
 * look like afterwards. The fixture starts the models as at launch and writes the login notices
 * into one string, in the order in which they come. The tests log in, step the game until a
 * condition holds, and compare that string, the models or what the server has heard. They cover
 * good, refused and failed logins, a seat at a table, and the reading of the operators' notice.
 */
#include <gmock/gmock.h>

#include "engine/assets/DictFile.h"
#include "engine/assets/Files.h"
#include "engine/media/Http.h"
#include "game/bridge/testing/OnlineTest.h"
#include "game/models/LayoutModel.h"
#include "game/models/LoginModel.h"
#include "game/models/Models.h"
#include "game/models/TimeModel.h"
#include "game/models/WhiteListModel.h"
#include "game/models/player/FeatureSwitches.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/rewards/LoginRewardModel.h"
#include "game/notices/Login.h"
#include "game/notices/Network.h"
#include "game/notices/Tasks.h"
#include "game/settings/player/TableSession.h"
#include "game/settings/player/UserSettingInfo.h"
#include "game/shell/models/CXModelManager.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Home.h"
#include "messages/community/QuerySingleMirrorMsgPara.h"

namespace game {
namespace {

using testing::HasSubstr;

// The models from launch on, and a login at the local servers.
struct LoginTest : OnlineTest {
    LoginTest() {
        // Comes first, because LoginModel's Init unpacks the key into the writable folder.
        engine::files().setWritable(phone.folder.string());
        UIManager::GetInstance().EnterScene(open());
        installModels();
        CXModelManager::GetInstance().Init();
        const auto hear = [this](const auto& notice) {
            // The notice is held by reference, so only one that outlives the observation may be
            // passed in.
            engine::notices().observe(&ear, notice,
                                      [this, &notice] { story += std::string(notice.name) + " "; });
        };
        hear(NotifyOnLoginEnd);
        // This notice and the one for success carry a value, so they are heard apart from the
        // others and written as "name:value". Every entry ends with a space, which is why the
        // tests look for "NotifyOnLoginEnd " with one.
        engine::notices().observe(&ear, NOTIFY_ONLOGINFAILED, [this](const std::string& reason) {
            story += NOTIFY_ONLOGINFAILED.name + (":" + reason) + " ";
        });
        hear(NOTIFY_ON_PLAYER_CHANGED);
        engine::notices().observe(&ear, NOTIFY_ONLOGINSUCCESS, [this](std::uint32_t uin) {
            story += NOTIFY_ONLOGINSUCCESS.name + (":" + std::to_string(uin)) + " ";
        });
    }

    // The observations are made in its name.
    engine::Ref ear;
    // The notices heard so far, oldest first. Some tests overwrite or clear it to wait for
    // something new.
    std::string story;
};

TEST_F(LoginTest, FillsTheModels) {
    // Both numbers are chosen for their size: the id doesn't fit a signed 32-bit integer, and the
    // coins don't fit 32 bits at all.
    server.community.property.of(3000000001).coins = 5'000'000'000;
    server.community.players.career.level = 9;
    logIn("zank-gang");
    auto& players = PlayerModel::GetInstance();
    // The three answers come on their own, so the test waits until all of them are there.
    ASSERT_TRUE(stepUntil([&] {
        return players.GetMyInfo() && TimeModel::GetInstance().GetServerTime() &&
               LayoutModel::GetInstance().GetResLayoutData();
    })) << story;
    // Success stands before the end, because OnLoginSuccess asks for the login info before it
    // posts the end.
    EXPECT_EQ(story, "NOTIFY_ON_PLAYER_CHANGED NOTIFY_ONLOGINSUCCESS:3000000001 NotifyOnLoginEnd ");

    const PlayerOnlineInfo& me = *players.GetMyInfo();
    EXPECT_EQ(me.dwUin, 3000000001);
    EXPECT_EQ(me.strDisplayNick, "阿刚");
    EXPECT_EQ(me.iLevel, 9);
    EXPECT_EQ(me.llCoin, 5'000'000'000);
    EXPECT_EQ(me.iAccountType, 2);
    EXPECT_EQ(TableSession::GetInstance().getPlayerOnlineInfo(0).dwUin, me.dwUin);
    // The file name carries the id as a signed number: 3000000001 - 4294967296 = -1294967295.
    // Players with such ids would lose their settings if it were written unsigned.
    EXPECT_TRUE(engine::files().exists(phone.folder.string() + "/QHDRJEBEIDPSKWIP-1294967295SettingFile"));

    // The hall asks who it is again, for instance after a reconnection.
    net().OnSendMessage(CS_TAMBOHALL_GET_LOGIN_INFO);
    // The first and the last place are the same, so the word occurs once. That it occurs at all
    // was checked above.
    EXPECT_EQ(story.find("SUCCESS"), story.rfind("SUCCESS"));
}

// Whoever has looked at it in the tasks is not shown it again because the line was lost.
TEST_F(LoginTest, ASignInThatIsTakenOpensOnlyForWhoWantsToSeeIt) {
    int opened = 0;
    addScreen(ways::SignIn, [&] { return ++opened > 0; });
    const auto answered = [&] {
        engine::notices().observe(&ear, NOTIFY_LOGINREWARD_GET, [this] { story = "taken"; });
        // Either is enough: the reward's notice, or the screen that opens by itself.
        return stepUntil([&] { return story == "taken" || opened > 0; });
    };
    auto& rewards = LoginRewardModel::GetInstance();
    logIn("lurvi-ming");
    ASSERT_TRUE(answered());
    rewards.ReqLoginReward(ZIVOLoginReward::LOGIN_REWARD_GET);
    ASSERT_TRUE(stepUntil([&] { return story == "taken"; }));
    // The login may have opened the screen already. From here on only the opening that is asked
    // for counts.
    opened = 0;
    rewards.ShowLoginReward();
    ASSERT_TRUE(stepUntil([&] { return opened == 1; }));

    story.clear();
    // A repeated end of login makes LoginModel ask for everything again, the reward included. The
    // answer must come without opening the screen a second time.
    LoginModel::GetInstance().OnCommandDataRecv({SC_TAMBOHALL_LOGIN_END});
    EXPECT_TRUE(stepUntil([&] { return story == "taken"; }));
    EXPECT_EQ(opened, 1);
}

TEST_F(LoginTest, OldFormationsGoOnlyWhereNothingOfHisOwnIs) {
    constexpr std::int16_t kFormations = 16096;
    auto& stored = server.community.formations.of(10001);
    // Makes slot 1 differ from the way it was, so that it counts as his own. Slots 0 and 2 stay
    // untouched.
    std::swap(stored[1].szLayout[0], stored[1].szLayout[4]);
    const auto cellsOf = [&](int slot) { return std::to_array(stored[slot].szLayout); };
    const auto his = cellsOf(1);

    auto old = cellsOf(0);
    // One swap makes the old formation differ from the one stored in slot 0, so that an upload can
    // be seen.
    std::swap(old[0], old[1]);
    engine::Value list{{"formationNum", 3}};
    for (const std::string n : {"0", "1", "2"}) {
        engine::Value cells{engine::Value::Dictionary()};
        for (std::size_t cell = 0; cell < old.size(); ++cell)
            cells.at("chessboardID" + std::to_string(cell)) = int(old[cell]);
        list.at("layoutInfo" + n) = engine::Value{{"name", "旧阵"}, {"ChessboardLayoutInfo" + n, cells}};
    }
    // Has to be written before the login, because checkLoginDone reads the settings then.
    engine::DictFile::write(phone.folder.string() + "/QHDRJEBEIDPSKWIP10001SettingFile",
                            {{"formations", list}});

    std::vector<std::function<void()>> held;
    server.community.frames.onReply = [&](std::int16_t command, auto send) {
        // Replies with this number pass while the model has no formations yet. Once it has some,
        // they are held back, as if the link were slow.
        const bool isSaved = command == kFormations && LayoutModel::GetInstance().GetLayoutNum() > 0;
        isSaved ? held.push_back(send) : send();
    };
    logIn("lurvi-ming");
    // Three old formations, but two replies: slot 1 holds his own and isn't sent.
    ASSERT_TRUE(stepUntil([&] { return held.size() == 2; }));
    EXPECT_FALSE(UserSettingInfo::getInstance().oldLayouts().empty()) << "a lost link loses none";
    // The list is emptied before the replies go out, so that one held meanwhile doesn't disturb
    // the loop.
    for (const auto& send : std::exchange(held, {})) send();
    EXPECT_TRUE(stepUntil([] { return UserSettingInfo::getInstance().oldLayouts().empty(); }));
    EXPECT_EQ(cellsOf(0), old);
    EXPECT_EQ(cellsOf(1), his);
    EXPECT_EQ(cellsOf(2), old);
}

TEST_F(LoginTest, WhoShowsHisFiguresKnowsThatHeDoes) {
    using namespace QuerySingleMirrorMsgPara;
    server.community.commands.on<CReqSingleMirrorInfo>(
        {.shMsgID = 9914, .service = 160}, [](const CReqSingleMirrorInfo&) {
            // The server tells of one player, with a single value of 1. The test asks for nothing
            // itself, so the login must lead to the question.
            auto reply = std::make_unique<CRspSingleMirrorInfo>();
            auto& player = reply->add_astSingleMirrorAllElementInfo();
            player.dwUin = 10001;
            player.add_astSingleMirrorElement().dwElementFieldValue = 1;
            return reply;
        });
    logIn("lurvi-ming");
    EXPECT_TRUE(stepUntil([] {
        const auto* me = PlayerModel::GetInstance().GetMyInfo();
        return me && me->iOpenInfo == 1;
    }));
}

TEST_F(LoginTest, OnlyForPlayersOnTheList) {
    engine::HttpTable& web = engine::recordHttp();
    web.answer("WhiteList", 200, "10002|3000000001|");
    WhiteListModel::GetInstance().GetWhiteList();
    FeatureSwitches::GetInstance().m_bEnableWhiteList = true;
    // Gives the list time to arrive before the login is judged by it.
    frames(2);

    logIn("lurvi-ming");
    EXPECT_TRUE(stepUntil([&] { return !story.empty() && story.ends_with("NotifyOnLoginEnd "); }));
    // He isn't on the list, so OnLoginInfo stops before the success is announced. OnLoginSuccess
    // posts the end all the same.
    EXPECT_EQ(story, "NOTIFY_ON_PLAYER_CHANGED NotifyOnLoginEnd ");
    EXPECT_TRUE(UIManager::GetInstance().GetUILayer(UI_TYPE_MESSAGE_BOX));
    // Serves as a marker: when the server has heard this request, those sent before it should have
    // been heard too, and the absence below means something.
    net().OnSendMessage(CS_TAMBOHALL_SERVER_TIME);
    constexpr std::int16_t kTime = 14705;
    EXPECT_TRUE(stepUntil([&] { return std::ranges::count(server.community.heard, kTime) > 0; }));
    EXPECT_THAT(server.community.heard, testing::Not(testing::Contains(16033)))
        << "nothing else was asked for";

    // This list has no bar at its end, unlike the first, and must be read just as well.
    web.answer("WhiteList", 200, "10001");
    WhiteListModel::GetInstance().GetWhiteList();
    frames(2);
    EXPECT_TRUE(WhiteListModel::GetInstance().mayPlay(10001));
    EXPECT_FALSE(WhiteListModel::GetInstance().mayPlay(10002)) << "the new list counts";
    EXPECT_FALSE(WhiteListModel::GetInstance().mayPlay(0));
}

TEST_F(LoginTest, TellsWhyItFailed) {
    auto account = accountOf(server.world.players[0]);
    // All tokens are spoiled, so that none of them can carry the login.
    for (auto& token : account.tokens) token.value = "wrong";
    AccountLogin::LoginWithOrvoInfo(account);
    EXPECT_TRUE(stepUntil([&] { return story.ends_with("NotifyOnLoginEnd "); }));
    EXPECT_THAT(story, HasSubstr("NOTIFY_ONLOGINFAILED:多次重连"));
}

// --- at a table

TEST_F(LoginTest, WhoSitsAtTheTableIsKnownUntilHeLeaves) {
    constexpr std::uint32_t kMing = 10001;
    logIn("lurvi-ming");
    ASSERT_TRUE(stepUntil([&] { return !story.empty() && story.ends_with("NotifyOnLoginEnd "); }));
    const auto isThere = [] { return TableSession::GetInstance().m_adwSeatUin[0] == kMing; };
    // Sitting down has to wait for the answer to entering, so it is sent from the watch.
    net().SetWatch({.came = [](int answer) {
        if (answer == SC_TAMBOHALL_ENTER_ROOM_SUCCESS) net().OnSendMessage(CS_TAMBOHALL_SIT_DOWN);
    }});
    net().OnSendMessage(CS_TAMBOHALL_ENTER_GAME, {.dwSceneID = 10087});
    EXPECT_TRUE(stepUntil(isThere));
    net().OnSendMessage(CS_TAMBOHALL_LEAVE_ROOM);
    EXPECT_TRUE(stepUntil([&] { return !isThere(); }));
}

// --- the operators' notice

TEST_F(LoginTest, ReadsTheNotice) {
    engine::HttpTable& web = engine::recordHttp();
    auto& model = LoginModel::GetInstance();
    const auto fetch = [&](std::string body) {
        web.answer("notice.json", 200, std::move(body));
        model.ReqNoticeInfo();
        frames(2);
        // Returns a copy, so a result stays as it was when the next fetch changes the model.
        return model.GetNotice();
    };
    EXPECT_EQ(
        fetch(R"({"version":3,"start":"2026-01-01 08:00:00","end":"2026-01-02 08:00:00","header":"公告"})")
            .header,
        "公告");
    // Only the distance is compared, which doesn't depend on the time zone in which the text is
    // read.
    EXPECT_EQ(model.GetNotice().end - model.GetNotice().start, 24 * 3600);
    // Neither an array nor an empty body is an object, so the notice of version 3 stays.
    EXPECT_EQ(fetch("[1]").version, 3);
    EXPECT_EQ(fetch("").version, 3);
    // This one is an object, so it does replace the notice, though its version is text and counts
    // as 0.
    EXPECT_EQ(fetch(R"({"version":"9","start":5,"header":{}})").version, 0);
    EXPECT_THAT(web.sent.back().url, HasSubstr("https://"));
}

}  // namespace
}  // namespace game
