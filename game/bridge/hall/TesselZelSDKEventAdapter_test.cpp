/*
 * Plays the hall's part against the adapter and the room listener, and checks which numbers the
 * game is told, in which order, and what the two remember afterwards. Events go in through the
 * hall and session interfaces; each answer lands in ids, and look can examine its record on the
 * way. told hands the numbers over and empties the list, so each check sees only what came since
 * the last one. Where an event reaches into the hall itself, the test starts one first.
 */
#include "game/bridge/hall/TesselZelSDKEventAdapter.h"

#include <gmock/gmock.h>

#include "game/bridge/HallRecords.h"
#include "game/bridge/hall/TesselTimerManager.h"
#include "hall/core/TamboHall.h"
#include "hall/entry/StartHall.h"
#include "hall/platform/text/Gbk.h"
#include "messages/community/AppQuickGameSvr.h"
#include "messages/community/CPdxTLVUtil.h"
#include "messages/room/Units.h"

namespace game {
namespace {

using namespace SorvGame;
using BexoGameSvr::CResponseLoginBXGPara;
using testing::ElementsAre;
using testing::IsEmpty;

struct AdapterTest : testing::Test {
    std::vector<int> told() { return std::exchange(ids, {}); }

    static std::unique_ptr<CResponseLoginBXGPara> refusal(std::uint32_t result) {
        auto reply = std::make_unique<CResponseLoginBXGPara>();
        reply->dwResultID = result;
        return reply;
    }
    // The lock is the second unit, behind a match id, so it has to be found by its kind and not by
    // its place. The scene goes into the list under 2, the number by which takeLock fetches it.
    static std::unique_ptr<CResponseLoginBXGPara> lockedIn(const _SvrInfo& room) {
        auto reply = refusal(10509);
        addUnit(*reply, BexoGameSvr::ETLV_MATCH_ID);
        auto& lock = addUnit(*reply, BexoGameSvr::ETLV_LOCK_INFO).stLockInfo;
        lock.nLockedSvrID = room.shSvrID;
        lock.nLockedRoomID = room.shRoomID;
        CPdxTLVUtil list;
        list.initTLVEncodeBuffer(lock.szExtendBuf);
        list.Push(2, static_cast<std::int32_t>(room.unSceneID));
        // Taken after the Push, when the buffer has its final length.
        lock.nExtendBufLen = static_cast<std::int16_t>(list.GetBuffLen());
        return reply;
    }

    TesselTimerManager timers;
    std::vector<int> ids;
    std::function<void(const Answer& answer)> look = [](auto&) {};
    // Members are built in the order they stand: tell must come before the adapter, which keeps a
    // reference to it. look is called anew for each answer, so a test may exchange it midway.
    Tell tell = [this](const Answer& answer) {
        ids.push_back(answer.number);
        look(answer);
    };
    LirraMsgManager community{tell};
    RoomListener room{tell};
    TesselZelSDKEventAdapter adapter{tell, community, room};
    // The adapter's overrides are private, and are reached through the interface.
    ITamboHallEventToGame& hall = adapter;
    IMainSvrProtocolManagerEvent& session = room;
};

TEST_F(AdapterTest, TheRoomThatHoldsThePlayer) {
    hall.OnEnterRoomFailed(*refusal(10509), "");  // without a word of where
    EXPECT_THAT(told(), IsEmpty());

    look = [](const Answer& answer) {
        // An answer of another kind gives null here, which counts as 0 and fails the comparison
        // instead of crashing.
        const auto* lock = answer.get(SC_TAMBOHALL_ROOM_LOCKED);
        EXPECT_EQ(lock ? lock->dwSceneID : 0, 10087u);
    };
    hall.OnEnterRoomFailed(*lockedIn({7, 3, 10087}), "");
    EXPECT_THAT(told(), ElementsAre(SC_TAMBOHALL_ROOM_LOCKED));
    // The answers that follow include one without a lock, which the check above would refuse.
    look = [](auto&) {};
    EXPECT_EQ(adapter.LockedRoom.shSvrID, 7);
    EXPECT_EQ(adapter.LockedRoom.shRoomID, 3);

    auto damaged = lockedIn({7, 3, 10087});
    // Unit 1 is the lock, behind the match id. Its list no longer decodes with this length, yet
    // the lock itself is still told.
    damaged->astTLVInfo[1].stValue.stLockInfo.nExtendBufLen = 9000;
    hall.OnEnterRoomFailed(*damaged, "");
    EXPECT_THAT(told(), ElementsAre(SC_TAMBOHALL_ROOM_LOCKED));

    hall.OnEnterRoomSuccess(*refusal(0), true);
    EXPECT_EQ(adapter.LockedRoom.unSceneID, 0u);
    EXPECT_THAT(told(), ElementsAre(SC_TAMBOHALL_ENTER_ROOM_SUCCESS));
}

TEST_F(AdapterTest, TheSearchForARoom) {
    AppQuickGameSvr::CRspRecommandRoom reply;
    reply.stSearchResultInfo.dwSceneID = 11087;
    reply.stSearchResultInfo.nSvrID = 7;
    // Not locked and entering: the room is remembered as the last one, but there is nothing to
    // tell yet.
    hall.OnResponseQuickGame(reply, true);
    EXPECT_THAT(told(), IsEmpty());
    EXPECT_EQ(adapter.LastRoom.unSceneID, 11087u);

    reply.bIsLocked = 1;
    reply.nLockRoomID = 4;
    hall.OnResponseQuickGame(reply, true);
    EXPECT_THAT(told(), ElementsAre(SC_TAMBOHALL_ROOM_LOCKED));
    EXPECT_EQ(adapter.LockedRoom.shRoomID, 4);

    reply.stSearchResultInfo.iResultID = 1;
    // This scene must not reach LastRoom, as the search has failed.
    reply.stSearchResultInfo.dwSceneID = 1;
    hall.OnResponseQuickGame(reply, true);
    EXPECT_THAT(told(), IsEmpty());
    EXPECT_EQ(adapter.LastRoom.unSceneID, 11087u);
}

// A game that goes on is not disturbed by news of doors that stay closed.
TEST_F(AdapterTest, WhatCountsDependsOnTheGame) {
    // Two refusals in one: the room turns him away, then the link to the room server fails.
    const auto refused = [this] {
        hall.OnEnterRoomFailed(*refusal(5), "房满");
        hall.OnConnectFailed(CONNTYPE_LIRRA);
        return told();
    };
    EXPECT_THAT(refused(), ElementsAre(SC_TAMBOHALL_ENTER_ROOM_FAILED, SC_TAMBOHALL_LOGIN_FAILED));
    const auto start = std::make_unique<BexoGameSvr::TGameEvent>();
    start->iEventID = BexoGameSvr::EGEID_GAME_START;
    // The event sets the state to InGame, which silences both refusals.
    session.OnRoomEvent(*start);
    EXPECT_THAT(told(), ElementsAre(SC_TAMBOHALL_GAME_START));
    EXPECT_THAT(refused(), IsEmpty());
    // Now the two differ: a refused room is kept quiet only in InGame, a failed link in all states
    // but Normal.
    room.state = RoomListener::State::Reconnecting;
    EXPECT_THAT(refused(), ElementsAre(SC_TAMBOHALL_ENTER_ROOM_FAILED));
    // Nobody asked to leave, so the missing answer is not told; the state still returns to Normal
    // and both refusals count again.
    hall.OnLeaveRoom(-1, -1, "");
    EXPECT_THAT(told(), IsEmpty());
    EXPECT_THAT(refused(), testing::SizeIs(2));
    // Even in Normal a failed link is told only for the room server.
    hall.OnConnectFailed(CONNTYPE_MAINSVR);
    EXPECT_THAT(told(), IsEmpty());
}

TEST_F(AdapterTest, OnlyWhoReconnectsHearsHowItEnds) {
    using enum eumReconnect;
    const auto started = StartTamboHall(87, SERVER_ANDROID, timers);  // whose room he leaves in the end
    using enum RoomListener::State;
    const struct {
        eumReconnect phase;
        RoomListener::State after;  // when he was reconnecting
    } cases[] = {{eStartRecon, Reconnecting},
                 {eEndRecon, Reconnecting},
                 {eReconSuccess, Normal},
                 {eReconSuccessInGame, InGame}};
    // All twelve pairs of state and phase are tried, each from a state set by hand.
    for (const auto before : {Normal, InGame, Reconnecting}) {
        for (const auto& [phase, after] : cases) {
            SCOPED_TRACE(testing::Message() << int(before) << " " << int(phase));
            room.state = before;
            session.OnReConnectInfo(phase);
            // A start counts from any state and leads to Reconnecting. The other phases count only
            // for someone already there; otherwise nothing is told and the state stays. As a
            // number, counts is the 0 or 1 answers expected.
            const bool counts = before == Reconnecting || phase == eStartRecon;
            EXPECT_EQ(told().size(), counts);
            EXPECT_EQ(room.state, counts ? after : before);
        }
    }
}

TEST_F(AdapterTest, WhoeverHearsOfALostLineMayEndTheHall) {
    auto started = StartTamboHall(87, SERVER_ANDROID, timers);
    // The first answer destroys the hall while the listener is still at work, and the second event
    // arrives with no hall left. Both must be told all the same.
    look = [&started](const Answer&) { started.reset(); };
    session.OnReConnectInfo(eumReconnect::eStartRecon);
    session.OnReConnectInfo(eumReconnect::eEndRecon);
    EXPECT_THAT(told(), testing::SizeIs(2));
}

// A refusal must not look like a player who is ready.
TEST_F(AdapterTest, WhyIMayNotPlay) {
    const auto started = StartTamboHall(87, SERVER_ANDROID, timers);
    const auto reply = std::make_unique<BexoGameSvr::CResponseReadyBXGPara>();
    reply->dwResultID = 10611;
    // The text goes in as GB2312, as the room sends it, and has to reach the game as UTF-8.
    reply->set_szResultStr(GBK_HELPER::UTF_8ToGB2312("金币"));
    look = [](const Answer& answer) {
        const auto* ready = answer.get(SC_TAMBOHALL_USER_READY);
        ASSERT_TRUE(ready);
        EXPECT_EQ(ready->iResultID, 10611);
        EXPECT_EQ(std::string_view(ready->stResult), "金币");
    };
    session.OnStartGameResult(*reply);
    EXPECT_THAT(told(), ElementsAre(SC_TAMBOHALL_USER_READY));
}

TEST_F(AdapterTest, WhatTheGameHasAskedFor) {
    std::string heard;
    // get gives null unless the record fits, so each answer writes heard through its own branch,
    // and one that is never told leaves the old text standing.
    look = [&heard](const Answer& answer) {
        if (const auto* money = answer.get(SC_TAMBOHALL_QUERY_MONEY)) heard = std::to_string(money->llMoney);
        if (const auto* scenes = answer.get(SC_TAMBOHALL_ONLINE_NUMBER))
            heard = std::to_string(scenes->iCount) + " " + std::to_string(scenes->aiOnline[9]);
        if (const auto* page = answer.get(SC_TAMBOHALL_HTTP_RESULT))
            heard = std::to_string(page->iCode) + " " + std::to_string(page->abyBody[1023]);
        EXPECT_FALSE(answer.get(SC_TAMBOHALL_SEND_DONNER)) << "which has the same number as a page";
    };
    // More than 32 bits can hold, so a narrowed amount would show.
    hall.OnResponseQueryMoney(true, 10001, 5'000'000'000);
    hall.OnResponseQueryMoney(false, 10001, 0);
    EXPECT_EQ(heard, "5000000000") << "the question that has failed says nothing of the amount";
    // Twelve scenes for ten places: the count stops at 10 and index 9 is the last one filled.
    hall.OnGetGameOnlineNumber(87, std::vector<SceneOnline>(12, {10087, 7}));
    EXPECT_EQ(heard, "10 7");
    // The body is longer than the record; byte 1023 shows that it was filled that far.
    hall.OnHttpReceive(SorvGame::Bytes(5000, 3), 500);
    EXPECT_EQ(heard, "200 3");
    // The error stands where the 200 stood, and no byte of the page before is left.
    hall.OnHttpRequestFailed(8000, 500);
    EXPECT_EQ(heard, "8000 0");
}

}  // namespace
}  // namespace game
