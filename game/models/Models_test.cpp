/*
 * Drives the models through their singletons, without a server. Web answers are laid out in `web`,
 * answers of the gateway go straight into `OnCommandDataRecv`, and `frames` and `seconds` move
 * time on. What comes of it is read back through the getters and through the notices that `hear`
 * collects. The models are shared objects, so a test sets up what it relies on, mostly by handing
 * over a record first, and the order of its steps matters.
 */
#include <gmock/gmock.h>

#include "engine/assets/Files.h"
#include "engine/draw/Texture.h"
#include "engine/media/Http.h"
#include "engine/ui/Ui.h"
#include "game/board/model/ChessLogic.h"
#include "game/config/ConfigLoadModel.h"
#include "game/models/CenterControlManager.h"
#include "game/models/LayoutModel.h"
#include "game/models/MatchModel.h"
#include "game/models/Models.h"
#include "game/models/NetStatusWatchModel.h"
#include "game/models/TimeModel.h"
#include "game/models/player/FeatureSwitches.h"
#include "game/models/player/PlayerModel.h"
#include "game/notices/App.h"
#include "game/notices/Formations.h"
#include "game/notices/Login.h"
#include "game/notices/Mail.h"
#include "game/notices/Network.h"
#include "game/notices/Rooms.h"
#include "game/settings/player/UserSettingInfo.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/ScreenTest.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Table.h"
#include "game/text/TextUtils.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// The configuration is loaded before each test, because the ranks have their names from there
// until a server's list replaces them. The recorder of web requests is a member, so it is in place
// before the constructor's body runs, and the destructor takes it out again.
struct ModelsTest : ScreenTest {
    ModelsTest() { ConfigLoadModel::GetInstance().Init(); }
    ~ModelsTest() override { engine::useHttp(nullptr); }

    // Keeps a reference to the notice, not a copy, so pass one that outlives the test, such as the
    // constants used here.
    void hear(const auto& notice) {
        engine::notices().observe(&ear, notice, [this, &notice] { heard.emplace_back(notice.name); });
    }
    // Hands over the names and leaves the list empty, so each check sees only what has come since
    // the one before.
    std::vector<std::string> told() { return std::exchange(heard, {}); }

    engine::HttpTable& web = engine::recordHttp();
    engine::Ref ear;
    std::vector<std::string> heard;
};

// --- feature switches

TEST_F(ModelsTest, FeaturesAreOnWhenTheServiceSaysOne) {
    auto& switches = FeatureSwitches::GetInstance();
    hear(NOTIFY_ON_HTTP_DOWNLOAD_LOGIN_CGI_SUCCESS);
    // The answer is there only after some frames, so nothing may be checked straight after
    // `GetCGI`.
    const auto fetch = [&](std::string body) {
        web.answer("Common_QueryConfig", 200, std::move(body));
        switches.GetCGI();
        frames(2);
    };
    // Nothing at all, a broken object, and three valid JSON values that aren't objects: none of
    // them counts as an answer.
    for (const char* body : {"", "{", "[]", "1", "\"x\""}) {
        fetch(body);
        EXPECT_FALSE(switches.m_bCgiReceived) << body;
    }
    EXPECT_TRUE(switches.m_bEnableVelmo);
    switches.CGITimeOut();
    EXPECT_FALSE(switches.m_bVipOn);
    // One notice for all five useless bodies and the timeout together. Whoever waits for the
    // switches goes on once.
    EXPECT_EQ(told().size(), 1);

    // The number 1 and the string "1" switch on; "true", 2 and an object don't. `m_bEnableVelmo`
    // was true until now and goes off, since a good answer that leaves a switch out counts as a no
    // for it.
    fetch(R"({"openallroom":1,"enablewhitelist":"1","autoorvologin":"true","foregroundautologin":2,)"
          R"("enableandroidzankvip":{"a":[]}})");
    EXPECT_TRUE(switches.m_bOpenAllRoom && switches.m_bEnableWhiteList && switches.m_bVipOn);
    EXPECT_FALSE(switches.m_bOrvoAutoLogin || switches.m_bForegroundOrvoAutoLogin ||
                 switches.m_bEnableZankVip || switches.m_bEnableVelmo);
    // A timeout that comes after a good answer changes no switch and posts nothing: the single
    // notice below is that of the answer.
    switches.CGITimeOut();
    EXPECT_TRUE(switches.m_bVipOn);
    EXPECT_EQ(told().size(), 1);
}

// --- time

TEST_F(ModelsTest, TheRealTimeConfiguration) {
    web.answer("RealTimeConfig", 200,
               R"({"MatchOpenLevel":12,"OnlineNumTimes_11087":1.5,"OnlineNumTimes_11088":"x"})");
    auto& time = TimeModel::GetInstance();
    // -1 stands until the first answer; an answer without the field gives 0, as seen further down.
    EXPECT_EQ(time.GetMatchOpenLevel(), -1);
    time.Init();
    frames(2);
    EXPECT_EQ(time.GetMatchOpenLevel(), 12);
    // A factor that is a number is taken as it is, one that can't be read becomes 0, and a room
    // that isn't listed gets 1.
    EXPECT_EQ(time.GetOnlineNumTimes(11087), 1.5);
    EXPECT_EQ(time.GetOnlineNumTimes(11088), 0);
    EXPECT_EQ(time.GetOnlineNumTimes(1), 1);

    web.answer("RealTimeConfig", 200, "{}");
    // The model asks again by itself within 301 seconds, and the empty object then replaces the 12
    // from before.
    seconds(301);
    EXPECT_EQ(time.GetMatchOpenLevel(), 0);
    time.Destroy();
    // After `Destroy` the repeated question must stop, so the count of requests stays the same
    // over another such span.
    const auto asked = web.sent.size();
    seconds(301);
    EXPECT_EQ(web.sent.size(), asked);
}

TEST_F(ModelsTest, RemindsOfLongPlayUnlessSwitchedOff) {
    auto& time = TimeModel::GetInstance();
    hear(NOTIFY_VELMO_EVENT);
    const auto come = [&](int type) {
        AppStatusSvr::CNotifyVelmoEvent event{.iRemindedType = type, .iCurrGameTime = 7199};
        time.OnCommandDataRecv({SC_TAMBOHALL_VELMO_EVENT, event});
    };
    // Type 0 is no reminder and posts nothing.
    come(0);
    EXPECT_THAT(told(), IsEmpty());
    come(1);
    EXPECT_EQ(told().size(), 1);
    // Whole hours, cut off: 7199 seconds are one short of two hours and give 1. A negative time
    // gives 0, not -1.
    EXPECT_EQ(TimeModel::SecToHour(time.GetVelmoEvent().iCurrGameTime), 1);
    EXPECT_EQ(TimeModel::SecToHour(-5000), 0);
    // Clears the event of type 1 first. The 0 found below then proves that the event of type 2 was
    // dropped while the switch was off, and not merely kept from the player.
    time.ResetVelmoEventMsg();
    FeatureSwitches::GetInstance().m_bEnableVelmo = false;
    come(2);
    EXPECT_EQ(time.GetVelmoEvent().iRemindedType, 0);
    EXPECT_THAT(told(), IsEmpty());
}

// --- the watchdog

TEST_F(ModelsTest, WatchesForAnswers) {
    auto& watch = NetStatusWatchModel::GetInstance();
    hear(NOTIFY_INGAME_WEAK_NETWORK_START);
    hear(NOTIFY_INGAME_WEAK_NETWORK_END);
    watch.AddWatchInfo(300, 150, 3);
    seconds(2);
    // Had this one replaced the first, the alarm would come 30 seconds from now and not after 3 in
    // all.
    watch.AddWatchInfo(300, 150, 30);  // the first one counts
    watch.AddWatchInfo(201, 202, 1, &watch);
    watch.AddWatchInfo(213, 214, 1);
    // Now 2.9 seconds have passed for request 300 and 0.9 for the two others, so none is due. The
    // next step takes all three over their limits, yet only 300 posts a notice.
    seconds(0.9f);
    EXPECT_THAT(told(), IsEmpty());
    seconds(0.2f);
    EXPECT_THAT(told(), ElementsAre(NOTIFY_INGAME_WEAK_NETWORK_START.name));
    // The watch itself went with its timeout. The end is posted all the same, because it hangs on
    // the answer's number and not on a watch that is still open.
    watch.OnRecvNetCmd(150);
    EXPECT_THAT(told(), ElementsAre(NOTIFY_INGAME_WEAK_NETWORK_END.name));

    // A screen that closes on the news takes its own watches along.
    engine::notices().observe(&ear, NOTIFY_INGAME_WEAK_NETWORK_START, [&] { watch.RemoveWatchInfo(&ear); });
    // Both are due at the same moment, and the observer removes the owner's watches while the
    // first alarm is still being told. This must not upset the list.
    watch.AddWatchInfo(300, 150, 1, &ear);
    watch.AddWatchInfo(217, 218, 1, &ear);
    seconds(2);
    // Request 300 can be watched anew, since its timeout took the old watch away. The answer also
    // cancels the timer, so no alarm follows in the two seconds after `told` has emptied the list.
    watch.AddWatchInfo(300, 150, 1);
    watch.OnRecvNetCmd(150);
    told();
    seconds(2);
    EXPECT_THAT(told(), IsEmpty());
}

// --- matches

TEST_F(ModelsTest, MatchRanks) {
    auto& match = MatchModel::GetInstance();
    EXPECT_EQ(match.GetMatchCfgNameByID(3), "黄金") << "as the configuration has it";
    EXPECT_EQ(match.GetMatchIconIndex(3), "AtlasMatch/duanwei4.png");
    EXPECT_EQ(match.GetMatchMaxRankID(), 31);

    // From here on ten ranks of the server stand in for the 32 of the configuration. Their names
    // travel in GB2312 and come out of the model in UTF-8.
    LogicSvc_PersonalInfo::CMatchRankData ranks[10];
    for (int i = 0; i < 10; ++i) {
        const std::string name = Utils::UTF_8ToGB2312("第" + std::to_string(i));
        std::ranges::copy(name, ranks[i].szName);
        ranks[i].iStar = i;
        ranks[i].iTicket = 100 * i;
    }
    // A name may fill its whole field without a closing zero. Reading has to stop at the field's
    // 64 bytes.
    std::ranges::fill(ranks[0].szName, 'x');  // without an end
    match.SetMatchCfgInfo(ranks);
    EXPECT_EQ(match.GetMatchCfgNameByID(0).size(), 64);
    EXPECT_EQ(match.GetMatchCfgNameByID(2), "第2");
    EXPECT_EQ(match.GetMatchCfgStarByID(12), 9) << "beyond the ladder: its highest";
    // Tickets don't follow the stars here: rank 40 gives 0, not the 900 of the last rank. A
    // negative rank gives 0 as well.
    EXPECT_EQ(match.GetMatchCfgTicketByID(40), 0);
    EXPECT_EQ(match.GetMatchCfgStarByID(-1), 0);
    EXPECT_EQ(match.GetMatchNextToLastRankID(), 8);
    EXPECT_EQ(MatchModel::GetStarPosition(4, 5), engine::Vec2());
    EXPECT_EQ(MatchModel::GetStarPosition(3, 2), engine::Vec2(0, 125));
}

TEST_F(ModelsTest, StarsLeadUpAndDownTheRanks) {
    LogicSvc_PersonalInfo::CMatchRankData ranks[6];
    // Rank 3 takes four stars, the others three. Rank 5 is the top.
    for (int i = 0; i < 6; ++i) ranks[i].iStar = i == 3 ? 4 : 3;
    auto& match = MatchModel::GetInstance();
    EXPECT_EQ(match.after({2, 3}, 1), MatchStand(2, 4)) << "nobody knows the ranks yet";
    match.SetMatchCfgInfo(ranks);
    // A star too many leads up: rank 2 is full with 3, so one more gives rank 3 with 1. A star
    // lost at 0 leads down to a rank that lacks one: from rank 4 to rank 3 with 4 - 1 = 3. Rank 0
    // with 0 stays. The top has no limit and counts on from the rank below, so rank 4 with 3
    // becomes rank 5 with 4. The top without stars falls past rank 4, to rank 3 with 3.
    const struct {
        MatchStand before;
        int change;
        MatchStand after;
    } kCases[] = {
        {{2, 1}, 1, {2, 2}},  {{2, 3}, 1, {3, 1}},  {{2, 0}, -1, {1, 2}}, {{4, 0}, -1, {3, 3}},
        {{0, 0}, -1, {0, 0}}, {{2, 2}, 0, {2, 2}},  {{4, 3}, 1, {5, 4}},  {{5, 7}, 1, {5, 8}},
        {{5, 0}, -1, {3, 3}}, {{5, 7}, -1, {5, 6}}, {{1, 0}, -1, {0, 2}},
    };
    for (const auto& game : kCases)
        EXPECT_EQ(match.after(game.before, game.change), game.after)
            << game.before.rank << " with " << game.before.stars << " and " << game.change;
}

TEST_F(ModelsTest, BadgesOfRanksMayComeFromASheet) {
    auto& files = engine::files();
    // Any picture will do, as only the frame's name is looked for. The sheet has a badge 3 and no
    // badge 99.
    files.write(files.writable() + "badges.png", files.read("UI/HomeUI/blink.png"));
    files.write(
        files.writable() + "badges.plist",
        "<sheet picture='badges.png'><frame name='AtlasMatch/duanwei3.png' width='4' height='4'/></sheet>");
    const std::string sheet = files.writable() + "badges.plist";
    engine::sheets().add(sheet);
    LogicSvc_PersonalInfo::CMatchRankData ranks[2];
    ranks[0].iPicID = 3;
    ranks[1].iPicID = 99;
    auto& match = MatchModel::GetInstance();
    match.SetMatchCfgInfo(ranks);
    EXPECT_EQ(match.GetMatchIconIndex(0), "AtlasMatch/duanwei3.png");
    EXPECT_EQ(match.GetMatchIconIndex(1), "AtlasMatch/duanwei1.png") << "nobody has drawn that one";
    // The checks above are EXPECTs, which don't leave the test, so the sheet is taken out even
    // when one of them fails.
    engine::sheets().remove(sheet);
}

TEST_F(ModelsTest, KeepsTheLastGoodMatches) {
    auto& match = MatchModel::GetInstance();
    hear(NOTIFY_MATCH_ENTRANCE);
    const auto info = std::make_unique<MatchSvr::CRspMatchInfoPara>();
    const auto come = [&](int result, int types) {
        info->iResult = result;
        info->iMatchTypeNum = types;
        match.OnCommandDataRecv({SC_TAMBOHALL_MATCH_INFO, *info});
    };
    // Two matches of one type: the later entry, with period 1, is the current one.
    info->astMatchTypeInfo[0] = {.bMatchType = 0, .iMatchID = 7, .iPeriod = 2};
    info->astMatchTypeInfo[1] = {.bMatchType = 0, .iMatchID = 8, .iPeriod = 1};
    come(0, 2);
    // A failed answer and one without matches both leave the list as it was and post nothing,
    // hence the single notice.
    come(1, 2);
    come(0, 0);
    EXPECT_EQ(told().size(), 1);
    ASSERT_TRUE(match.GetCurMatchInfoByType(0));
    EXPECT_EQ(match.GetCurMatchInfoByType(0)->iMatchID, 8);
    EXPECT_FALSE(match.GetCurMatchInfoByType(1));
    EXPECT_EQ(MatchModel::FormatOpenTime({{9, 5, 0}, {21, 30, 0}}), "09:05-21:30");
}

// --- formations

TEST_F(ModelsTest, FormationsOutlastOtherAnswers) {
    using namespace LogicSvc_LayoutOperation;
    auto& layouts = LayoutModel::GetInstance();
    layouts.Init();
    hear(NOTIFY_ON_LAYOUT_FUNCTION);
    CRspChessboardLayout reply{.nCmdID = LayoutModel::Fetch};
    // Picks the part of the record that belongs to the command. This comes before that part is
    // filled.
    reply.stRspData.construct(LayoutModel::Fetch);
    auto& group = reply.stRspData.stRspFetch.stChessBoardLayoutGroup;
    group.nCount = 3;
    std::ranges::copy(std::string_view("abc\0", 4), group.astChessBoardLayout[1].szName);
    // The length counts the closing zero, which must not end up in the name.
    group.astChessBoardLayout[1].iNameLen = 4;
    group.astChessBoardLayout[1].szLayout[0] = CHESS_FLAG;
    // 77 is no piece, so the cell comes out empty.
    group.astChessBoardLayout[1].szLayout[1] = 77;
    layouts.OnCommandDataRecv({SC_TAMBOHALL_LAYOUT_FUNCTION, reply});
    EXPECT_EQ(layouts.GetLayouts()[1].name, "abc");
    EXPECT_EQ(layouts.GetLayouts()[1].cells, Layout{CHESS_FLAG});

    installModels();
    // Selects the formation with only a flag, which the board must refuse in favour of the default
    // one.
    UserSettingInfo::getInstance().m_nSelectLayout = 1;
    ChessLogic::Singleton().LoadGameLayout();
    EXPECT_EQ(ChessLogic::Singleton().m_layout, DefaultLayout) << "nobody can play with a flag alone";
    NetManager::Finalize();

    EXPECT_TRUE(layouts.CheckUnlockLayout(10));
    EXPECT_FALSE(layouts.CheckUnlockLayout(11));
    // An answer to another command, and a failed one at that: its result is kept for whoever
    // asked, while the three formations stay. Each of the two answers posts one notice.
    reply.nCmdID = LayoutModel::Unlock;
    reply.iRet = 5;
    reply.stRspData.construct(LayoutModel::Unlock);
    layouts.OnCommandDataRecv({SC_TAMBOHALL_LAYOUT_FUNCTION, reply});
    EXPECT_EQ(layouts.GetResLayoutData()->iRet, 5);
    EXPECT_EQ(layouts.GetLayoutNum(), 3);
    EXPECT_EQ(told().size(), 2);

    PlayerModel::GetInstance().SetMyUin(10002);
    EXPECT_EQ(layouts.GetLayoutNum(), 0) << "they are the last player's";
}

// --- orders

struct OrdersTest : ModelsTest {
    OrdersTest() {
        engine::notices().observe(&ear, REQUEST_LOGOUT_DIRECT, [this] { ++logouts; });
    }
    // Null while no box is open; `shown` turns that into an empty text.
    static auto* box() { return UIManager::GetInstance().GetUILayer<MessageBoxUILayer>(UI_TYPE_MESSAGE_BOX); }
    std::string shown() { return box() ? engine::textOf(box()->find("Text_tips")) : ""; }

    CenterControlManager& orders = CenterControlManager::GetInstance();
    int logouts = 0;
};

TEST_F(OrdersTest, ComeFromTheCommunityServer) {
    AppStatusSvr::CCenterControlNotifyPara push{.iMsgType = CenterControlManager::Forbid};
    push.stMsgDetail.construct(push.iMsgType);
    // The text comes URL-encoded: the bytes E7 A6 81 are one character in UTF-8, and the plus is a
    // space.
    std::ranges::copy(std::string_view("%E7%A6%81+1"), push.stMsgDetail.stForbid.szZkMsg);
    orders.OnCommandDataRecv({SC_TAMBOHALL_CENTER_CONTROL, push});
    orders.Check();
    EXPECT_EQ(shown(), "禁 1");
}

TEST_F(OrdersTest, WaitForTheEndOfAGame) {
    struct Table : UIBaseLayer {
        Table() : UIBaseLayer({.type = UI_TYPE_GAME_CONTROLLER}) {}
    };
    // An open layer of this type is what counts as a game here, so the order is kept and no box
    // appears.
    openScreen<Table>();
    orders.Enque(CenterControlManager::Forbid, "a", "禁止登录");
    EXPECT_FALSE(box());
    UIManager::GetInstance().ClearAllUILayer();
    orders.Check();  // the screen behind the game
    ASSERT_EQ(shown(), "禁止登录");
    // The back key can't get around the order: it leads to the logout just as the button does.
    engine::stage().releaseKey(engine::kBackKey);
    frames();
    EXPECT_EQ(logouts, 1);
}

TEST_F(OrdersTest, TheStrictestWaitsUntilItIsDone) {
    orders.Enque(CenterControlManager::Remind, "a", "请注意");
    orders.Enque(CenterControlManager::Forbid, "b", "禁止登录");
    orders.Enque(CenterControlManager::Remind, "c", "又一条");
    // An order of an unknown kind is not shown. The ban stays in front whether a reminder came
    // before it or after.
    orders.Enque(9, "d", "?");
    EXPECT_EQ(shown(), "禁止登录");
    // An ordinary message can't push the order aside; it appears once the order has been answered.
    MessageBoxUILayer::ShowMessage("别的");
    orders.Check();
    EXPECT_EQ(shown(), "禁止登录");
    tap(*box()->find("Button_ok"));
    EXPECT_EQ(logouts, 1);
    frames();
    orders.Check();
    EXPECT_EQ(shown(), "别的") << "it has waited for the answer";
}

}  // namespace
}  // namespace game
