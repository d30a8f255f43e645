// How far the player is in each activity, and what waits for him there.
#include <gmock/gmock.h>

#include "engine/assets/Files.h"
#include "engine/loop/Ticker.h"
#include "engine/media/Http.h"
#include "engine/ui/Ui.h"
#include "game/bridge/testing/OnlineTest.h"
#include "game/config/ConfigLoadModel.h"
#include "game/models/TimeModel.h"
#include "game/models/activities/ActivityModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/tasks/TaskModel.h"
#include "game/notices/Activities.h"
#include "game/shell/screens/Screen.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/Everywhere.h"

namespace game {
namespace {

using namespace ZIVOActivity;
using testing::ElementsAre;
using testing::IsEmpty;

constexpr std::uint32_t kMe = 10001;

// The answers are mostly handed straight to the model, without a server; only the test that logs
// in goes through one.
struct ActivitiesTest : OnlineTest {
    // The scene gives message boxes a place, the tables describe the activities, and the player's
    // number goes into the first-look keys. The model is a singleton, so its Init() also drops the
    // lists and states that an earlier test left.
    ActivitiesTest() {
        UIManager::GetInstance().EnterScene(open());
        ConfigLoadModel::GetInstance().Init();
        PlayerModel::GetInstance().SetMyUin(kMe);
        model.Init();
    }
    ~ActivitiesTest() override { engine::useHttp(nullptr); }

    // The type is deduced from the id alone; type_identity_t keeps the record out of it, so that
    // callers can write bare braces such as {.nFlag = 2}.
    template <class Record>
    void answer(TamboHallCallbackID<Record> id, std::type_identity_t<Record> record) {
        model.OnCommandDataRecv({id, record});
    }
    // Plays the servers' list of running activities. It replaces the earlier list, so a kind that
    // is left out has stopped running.
    void run(const std::vector<int>& kinds) {
        CRspFetchActivityInfo list;
        for (const int kind : kinds) list.add_astActivityInfo().iActivityID = kind;
        answer(SC_TAMBOHALL_ALL_ACTIVITY, list);
    }
    // The text of the open message box, which closes.
    static std::string box() {
        // No box gives an empty text, which the tests use to say that nothing was shown. Tapping
        // the button and letting frames pass clears the box away, so the next call can't read the
        // same text again.
        auto* open = UIManager::GetInstance().GetUILayer(UI_TYPE_MESSAGE_BOX);
        if (!open) return "";
        const std::string text = engine::textOf(open->find("Text_tips"));
        tap(*open->find("Button_ok"));
        frames();
        return text;
    }

    // Member initializers run before the constructor's body, so the recorded web is in place when
    // model.Init() starts the extras.
    engine::HttpTable& web = engine::recordHttp();
    ActivityModel& model = ActivityModel::GetInstance();
};

// --- red points

struct Progress {
    int reached;
    std::vector<std::uint8_t> taken;
};

// Works for the records that share set_szGetPrizeFlag(), and takes a copy so that a temporary can
// be filled and passed on in one expression.
template <class Record>
Record withFlags(Record record, const Progress& progress) {
    record.set_szGetPrizeFlag(progress.taken);
    return record;
}

TEST_F(ActivitiesTest, ARedPointMeansThatSomethingCanBeTaken) {
    // Puts one progress into the record that its kind uses: a flag, days, a level or a sum. What
    // the switch doesn't return for is the key exchange, where reached is the number of keys and
    // taken counts the exchanges of each prize.
    const auto tell = [this](int kind, const Progress& progress) {
        // Braces refuse a narrowing from int, so the number is made small enough for the fields
        // beforehand.
        const auto reached = std::int16_t(progress.reached);
        switch (kind) {
            case ACTIVITY_SPEC_LOGIN:
                return answer(SC_TAMBOHALL_SPEC_LOGIN_ACTIVITY, {.nFlag = reached});
            case ACTIVITY_ACC_LOGIN:
                return answer(SC_TAMBOHALL_ACC_LOGIN_ACTIVITY,
                              withFlags(CRspAccLoginActivity{.nAccLoginDays = reached}, progress));
            case ACTIVITY_VIP_LEVEL:
                return answer(SC_TAMBOHALL_VIP_LEVEL_ACTIVITY,
                              withFlags(CRspVipLvlActivity{.nMaxVipLvl = reached}, progress));
            case ACTIVITY_CHARGE:
                return answer(SC_TAMBOHALL_CHARGE_ACTIVITY,
                              withFlags(CRspAccPayActivity{.iTotalPay = reached}, progress));
            case ACTIVITY_LIMIT_TOTAL_CHARGE:
                return answer(SC_TAMBOHALL_LIMIT_TOTAL_CHARGE_ACTIVITY,
                              withFlags(CRspCommonAccPayActivity{.iTotalPay = reached}, progress));
        }
        CRspBexoExchangeActivity exchange{.iKeyCount = reached};
        exchange.set_szExchangeTimes(progress.taken);
        answer(SC_TAMBOHALL_KEY_EXCHANGE_ACTIVITY, exchange);
    };
    // The rows stand on both sides of a threshold. Accumulated logins give their first prize at 3
    // days and the second at 6: with the first taken, 5 days show nothing and 6 do. The first
    // exchange can be had ten times, so 9 leaves one and 10 leaves none.
    const struct {
        int kind;
        Progress progress;
        bool hasRedPoint;
    } cases[] = {
        {ACTIVITY_SPEC_LOGIN, {0, {}}, true},
        {ACTIVITY_SPEC_LOGIN, {2, {}}, false},
        {ACTIVITY_ACC_LOGIN, {2, {}}, false},
        {ACTIVITY_ACC_LOGIN, {3, {}}, true},
        {ACTIVITY_ACC_LOGIN, {5, {1}}, false},
        {ACTIVITY_ACC_LOGIN, {6, {1}}, true},
        {ACTIVITY_ACC_LOGIN, {9, {1, 1, 2}}, true},  // only a 1 means that it was taken
        {ACTIVITY_VIP_LEVEL, {14, {1, 1, 1, 1}}, false},
        {ACTIVITY_VIP_LEVEL, {15, {1, 1, 1, 1}}, true},
        {ACTIVITY_CHARGE, {5, {}}, false},
        {ACTIVITY_CHARGE, {29, {}}, true},
        {ACTIVITY_CHARGE, {29, {1}}, false},
        {ACTIVITY_CHARGE, {100, {1, 1}}, true},
        {ACTIVITY_LIMIT_TOTAL_CHARGE, {97, {1, 1}}, false},
        {ACTIVITY_LIMIT_TOTAL_CHARGE, {98, {1, 1}}, true},
        {ACTIVITY_KEY_EXCHANGE, {0, {}}, false},
        {ACTIVITY_KEY_EXCHANGE, {1, {9}}, true},
        {ACTIVITY_KEY_EXCHANGE, {1, {10}}, false},
        {ACTIVITY_KEY_EXCHANGE, {99, {10, 5, 3, 2}}, false},  // the fifth isn't worth a red point
    };
    // A kind that doesn't run has no red point whatever its progress, so all the kinds in the
    // table are set running first.
    run({1, 2, 6, 7, 10, 11});
    for (const auto& [kind, progress, hasRedPoint] : cases) {
        tell(kind, progress);
        EXPECT_EQ(model.GetRedPointState(kind), hasRedPoint) << kind << " at " << progress.reached;
    }
    // Three days would earn a red point. The next list leaves this kind out, and that alone must
    // put the point out, though the progress is still stored.
    tell(ACTIVITY_ACC_LOGIN, {3, {}});
    run({1});
    EXPECT_FALSE(model.GetRedPointState(ACTIVITY_ACC_LOGIN)) << "it is over";
}

TEST_F(ActivitiesTest, TasksBelongToTheirActivityInTheirOrder) {
    run({13, 18});
    Murnel::CRspGetQuestInfoPara quests{.iResult = 0};
    // Sent out of their order, and with numbers that the expected list must leave out. Just
    // 2005050013 gets state 2, the one whose reward waits, so only the activity that it belongs to
    // may show a red point.
    for (const std::int32_t id : {2005050013, 2005050003, 2005050001, 2005010001, 4711})
        quests.add_astActivityList() = {.iQuestID = id,
                                        .bQuestState = std::uint8_t(id == 2005050013 ? 2 : 1)};
    TaskModel::GetInstance().OnCommandDataRecv({SC_TAMBOHALL_TASK_LIST, quests});
    std::vector<std::int32_t> ids;
    for (const auto& task : model.GetTasks(ACTIVITY_TASK)) ids.push_back(task.iQuestID);
    // 2005050003 was sent before 2005050001; the order here comes from the place in the task
    // table, not from the answer.
    EXPECT_THAT(ids, ElementsAre(2005050001, 2005050003));
    EXPECT_FALSE(model.GetRedPointState(ACTIVITY_TASK));
    EXPECT_TRUE(model.GetRedPointState(ACTIVITY_FESTIVAL_TASKS));
    // An activity without a task group gets no tasks at all, rather than those whose group is 0.
    EXPECT_THAT(model.GetTasks(ACTIVITY_ACC_LOGIN), IsEmpty());
}

TEST_F(ActivitiesTest, WhatIsNewIsNewToEachPlayerOnce) {
    run({2});
    // No day is reached, so there is no prize to take: the red point comes from the first look
    // alone and goes once that is noted.
    answer(SC_TAMBOHALL_ACC_LOGIN_ACTIVITY, {.nAccLoginDays = 0});
    EXPECT_TRUE(model.IsNormalActRedPoint());
    model.SetFirstRedPointState(ACTIVITY_ACC_LOGIN, false);
    EXPECT_FALSE(model.IsNormalActRedPoint());

    // Leaves progress and member days behind for the next player to trip over, if forgetPlayer()
    // should miss one of them.
    answer(SC_TAMBOHALL_ACC_LOGIN_ACTIVITY, {.nAccLoginDays = 9});
    model.SetVipLoginDays(3);
    model.forgetPlayer();
    PlayerModel::GetInstance().SetMyUin(10002);
    EXPECT_EQ(model.GetState(ACTIVITY_ACC_LOGIN).reached, 0);
    EXPECT_EQ(model.GetVipLoginDays(), 0);
    EXPECT_FALSE(model.IsNormalActRedPoint()) << "nobody has told him of any";
    // The first look is stored with the player's number, so what 10001 has seen is still new to
    // 10002.
    run({2});
    EXPECT_TRUE(model.IsNormalActRedPoint());
}

TEST_F(ActivitiesTest, MembersAreInvitedNoMoreAndGrowForTwoWeeks) {
    run({4, 5, 6, 17});
    // The edges: 0 is no member, who can be invited; 1 and 13 are the first and last day of
    // growth; 14 is past it.
    const struct {
        int days;
        bool invites, grows;
    } cases[] = {{0, true, false}, {1, false, true}, {13, false, true}, {14, false, false}};
    for (const auto& [days, invites, grows] : cases) {
        model.SetVipLoginDays(days);
        EXPECT_EQ(model.GetActOpenState(ACTIVITY_VIP_INVITE), invites) << days;
        EXPECT_EQ(model.GetActOpenState(ACTIVITY_VIP_GROW), grows) << days;
    }
    // Closed by a rule of the model, whatever the servers run.
    EXPECT_FALSE(model.GetActOpenState(ACTIVITY_COMMENT));
}

// --- refusals

TEST_F(ActivitiesTest, ARefusedQuestionClosesAnActivityAndARefusedClaimDoesNot) {
    const std::string isOver = "活动已经结束了，欢迎下次参加。";
    // A refused query closes the activity and a refused claim leaves it open. Only claims bring a
    // text for this kind, even when the result is the same 1012.
    const struct {
        int command, result;
        std::string text;
        bool isOpen;
    } cases[] = {
        {ACTIVITY_QUERY, 1012, "", false},
        {ACTIVITY_QUERY, 1005, "", false},  // he has claimed nothing
        {ACTIVITY_CLAIM, 1012, isOver, true},
        {ACTIVITY_CLAIM, 1010, "您的点券不足。", true},
    };
    for (const auto& [command, result, text, isOpen] : cases) {
        // A refused query in the row before has closed the activity, so each row opens it again.
        run({2});
        answer(SC_TAMBOHALL_ACC_LOGIN_ACTIVITY, {.nAccLoginDays = 4});
        answer(SC_TAMBOHALL_ACC_LOGIN_ACTIVITY, {.iCmdID = command, .iResult = result});
        EXPECT_EQ(box(), text) << result;
        EXPECT_EQ(model.GetActOpenState(ACTIVITY_ACC_LOGIN), isOpen) << result;
        // A refusal carries no progress of its own; the 4 days from the good answer have to
        // survive it.
        EXPECT_EQ(model.GetState(ACTIVITY_ACC_LOGIN).reached, 4);
    }
    // These two kinds end quietly like the one above, while the special login tells the player
    // that it is over.
    answer(SC_TAMBOHALL_CHARGE_ACTIVITY, {.iCmdID = ACTIVITY_QUERY, .iResult = 1012});
    answer(SC_TAMBOHALL_LIMIT_TOTAL_CHARGE_ACTIVITY, {.iCmdID = ACTIVITY_QUERY, .iResult = 1012});
    EXPECT_EQ(box(), "");
    answer(SC_TAMBOHALL_SPEC_LOGIN_ACTIVITY, {.iCmdID = ACTIVITY_QUERY, .iResult = 1012});
    EXPECT_EQ(box(), isOver);
    // 999 lies just below the results that have a text of their own, so the number itself must
    // appear in the general one.
    EXPECT_THAT(ActivityModel::GetResultInfo(999), testing::HasSubstr("999"));
}

// --- at the servers

TEST_F(ActivitiesTest, EachActivityIsAskedForAndItsPrizeTakenOnce) {
    const struct {
        int kind;
        std::int32_t item;  // of the first prize
    } cases[] = {
        {ACTIVITY_SPEC_LOGIN, 2007000011},         {ACTIVITY_ACC_LOGIN, 2007000012},
        {ACTIVITY_VIP_LEVEL, 2007000011},          {ACTIVITY_CHARGE, 2007000012},
        {ACTIVITY_LIMIT_TOTAL_CHARGE, 2010020001}, {ACTIVITY_KEY_EXCHANGE, 2004000003},
    };
    PlayerModel::GetInstance().Init();
    logIn("lurvi-ming");
    ASSERT_TRUE(stepUntil([&] { return hall().part<SorvGame::CCommunityLink>().isInUse(); }));
    // The sum paid and the VIP level bring first prizes within reach; the loop below expects red
    // points for them before it claims.
    server.community.recharge.pay(kMe, 60);
    server.community.players.career.vipLevel = 3;
    std::set<int> told;
    engine::Ref ear;
    // Collects the kinds that have been answered. A wait erases the kind it was waiting for, so an
    // old notice can't satisfy the next wait.
    engine::notices().observe(&ear, NOTIFY_ON_QUERY_ACTIVITY, [&told](int kind) { told.insert(kind); });
    const auto ask = [&](int kind, ActivityCommand command) {
        model.QueryActivity(kind, command);
        // Looked at before any step is made, while the answer can't have come yet: a claim is
        // under way and a query is not.
        EXPECT_EQ(model.IsClaiming(kind), command == ACTIVITY_CLAIM);
        return stepUntil([&] { return told.erase(kind) > 0; });
    };
    // One question for the list is enough: its answer makes the model ask for the progress of each
    // kind that runs.
    model.QueryAllActivityInfo();
    ASSERT_TRUE(stepUntil([&] {
        return std::ranges::all_of(cases, [&](const auto& row) { return told.contains(row.kind); });
    })) << "all that run tell how far he is";
    told.clear();

    for (const auto& [kind, item] : cases) {
        SCOPED_TRACE(kind);
        EXPECT_TRUE(model.GetRedPointState(kind) || kind == ACTIVITY_KEY_EXCHANGE);
        ASSERT_TRUE(ask(kind, ACTIVITY_CLAIM));
        EXPECT_FALSE(model.IsClaiming(kind));
        const ActivityState& state = model.GetState(kind);
        EXPECT_EQ(state.timesTaken(0), 1);
        EXPECT_TRUE(std::ranges::count(state.items, item, &ItemCount::id));
        if (kind == ACTIVITY_KEY_EXCHANGE) continue;  // others can be had again
        // The same prize again. A refusal doesn't post NOTIFY_ON_QUERY_ACTIVITY, so the wait is
        // for the message box instead, and the activity has to stay open.
        model.QueryActivity(kind, ACTIVITY_CLAIM);
        ASSERT_TRUE(stepUntil([] { return UIManager::GetInstance().GetUILayer(UI_TYPE_MESSAGE_BOX); }));
        EXPECT_NE(box(), "");
        EXPECT_TRUE(model.GetActOpenState(kind));
    }
    const auto& estate = server.community.property.of(kMe);
    // The prizes are booked at the servers first. The model asks for the player's belongings after
    // each claim, so his own numbers catch up some steps later.
    EXPECT_TRUE(stepUntil([&] {
        const auto* me = PlayerModel::GetInstance().GetMyInfo();
        return me && me->llCoin == estate.coins && me->iDiamond == estate.diamonds;
    })) << "his purse shows what he has got, whether a screen is open or not";
    EXPECT_THAT(server.refusals, IsEmpty());
}

// --- those that are only a picture

struct ExtrasTest : ActivitiesTest {
    // The step of 600 brings the ticker to the next request for the file, and the frames let the
    // answer arrive and be read.
    void publish(std::string file) {
        web.answer("ActivityExtraCfg.json", 200, std::move(file));
        engine::ticker().step(600);
        frames(2);
    }
    // Writes each entry as number and tab name, with a plus if it is open now: "1a+ 2b " is an
    // open first and a closed second.
    std::string names() {
        std::string names;
        for (const auto& [number, extra] : model.GetExtras().all())
            names += std::to_string(number) + extra.tabName + (extra.isOpen(clocks::seconds()) ? "+ " : " ");
        return names;
    }
};

TEST_F(ExtrasTest, ANewerFileReplacesThemAndNoTimeIsNever) {
    publish(R"({"version": 3, "activity": {
        "1": {"tab_name": "a", "start_time": "2020-01-01 00:00:00", "end_time": "2037-01-01 00:00:00"},
        "2": {"tab_name": "b", "start_time": "soon", "end_time": "2037-01-01 00:00:00"},
        "3": {"tab_name": "c", "start_time": "2020-01-01 00:00:00", "end_time": 5},
        "5": {"tab_name": "e"}}})");
    // Four entries make the numbers 1 to 4: 4 is missing in the file and stays blank, and 5 lies
    // beyond the count. Times that can't be read, such as "soon" or 5, leave an entry closed.
    EXPECT_EQ(names(), "1a+ 2b 3c 4 ") << "so many as there are, with a gap";
    // Unreadable files, the same version and an older one all leave the entries as they were.
    for (const char* file : {"", "[]", R"({"version": 3, "activity": {}})", R"({"version": 2})"}) {
        publish(file);
        EXPECT_EQ(names(), "1a+ 2b 3c 4 ") << file;
    }
    // A newer version replaces everything, even where its entry is only a text: number 1 remains,
    // without name or times.
    publish(R"({"version": 4, "activity": {"1": "text"}})");
    EXPECT_EQ(names(), "1 ");
    publish(R"({"version": 5, "activity": 7})");
    EXPECT_EQ(names(), "");
}

TEST_F(ExtrasTest, OnlyPicturesAreKeptAndOnlyInTheirFolder) {
    // The name is built from the last part of the address, so "../../x" can't lead out of the
    // folder and gives "x". Where that part isn't usable, as with "..", the entry's number stands
    // in. The long body has 1'048'577 bytes, one more than a mebibyte.
    const struct {
        const char* address;
        int code;
        std::string body;
        const char* file;  // none: nothing is kept
    } cases[] = {
        {"https://web/pic/a.png", 200, "png", "ActExtraa.png.png"},
        {"https://web/pic/../../x", 200, "png", "ActExtrax.png"},
        {"https://web/other", 200, "png", "ActExtra1.png"},
        {"https://web/pic/..", 200, "png", "ActExtra1.png"},
        {"https://web/pic/b", 200, "GIF89a", ""},
        {"https://web/pic/b", 200, "", ""},
        {"https://web/pic/b", 200, "pn", ""},
        {"https://web/pic/b", 200, std::string((1 << 20) + 1, 'x'), ""},
        {"https://web/pic/b", 404, "png", ""},
        {"file:///pic/b", 200, "png", ""},
    };
    int version = 0;
    for (const auto& [address, code, body, file] : cases) {
        SCOPED_TRACE(std::string(address) + " " + body.substr(0, 6));
        // Only a newer version is taken, so the number rises with each row; the new entry also
        // starts without the picture of the row before.
        publish(R"({"version": )" + std::to_string(++version) + R"(, "activity": {"1": {"pic": ")" + address +
                R"("}}})");
        web.answer(address, code, body);
        model.GetExtras().RequestExtraImage(1);
        frames(2);
        const std::string& path = model.GetExtras().find(1)->localPic;
        EXPECT_EQ(path, *file ? engine::files().writable() + file : "");
        // With nothing kept the path is empty, and reading it has to give an empty body too.
        EXPECT_EQ(engine::files().read(path), *file ? body : "");
    }
}

TEST_F(ExtrasTest, APictureThatComesTooLateIsNobodys) {
    publish(R"({"version": 1, "activity": {"1": {"pic": "https://web/old"}}})");
    web.answer("https://web/old", 200, "png");
    model.GetExtras().RequestExtraImage(1);
    model.GetExtras().RequestExtraImage(2);  // there is none
    // The new file is prepared while the old picture is still on its way, and Init() has it
    // fetched. Both entries have the number 1, so the number alone can't tell whose picture
    // arrives.
    web.answer("ActivityExtraCfg.json", 200,
               R"({"version": 2, "activity": {"1": {"pic": "https://web/new"}}})");
    model.Init();
    frames(3);
    EXPECT_EQ(model.GetExtras().find(1)->localPic, "");
}

}  // namespace
}  // namespace game
