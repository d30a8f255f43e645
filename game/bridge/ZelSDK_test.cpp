/*
 * Plays a host of the exported C functions: arrays of 32-bit words go in, and the numbers that
 * come back through the callback are collected. Each test gets a new bridge, which the destructor
 * ends by passing null. The callback is a plain function pointer and can't capture the fixture, so
 * what it hears is kept in static storage. The tests cover a hall's start and end, short and
 * unknown records, and queries that the hall completes.
 */
#include "game/bridge/ZelSDK.h"

#include <gmock/gmock.h>

#include "game/bridge/HallRecords.h"
#include "game/bridge/TamboHallIds.h"
#include "hall/logger/testing/OwnLog.h"
#include "host/DeviceLog.h"

namespace game {
namespace {

struct ZelSDKTest : testing::Test {
    ZelSDKTest() {
        // The list is static and outlives each test, so what an earlier one heard goes first.
        told().clear();
        InitCallBackFunc([](unsigned long length, unsigned long id, void*) {
            told().push_back(id);
            lastLength = length;
        });
    }
    ~ZelSDKTest() override { InitCallBackFunc(nullptr); }

    const ZKGLoggerSystem::OwnLog ownLog;
    static std::vector<unsigned long>& told() {
        static std::vector<unsigned long> ids;
        return ids;
    }
    static inline unsigned long lastLength = 0;
    template <class... Words>
    static void send(Words... words) {
        // The number comes first and each word takes 4 bytes: send(CS_TAMBOHALL_INIT, 87) makes a
        // record of 8.
        std::int32_t record[] = {words...};
        EXPECT_EQ(OnZelSDKMessage(sizeof record, record), -1);
    }
};

TEST_F(ZelSDKTest, AHostOfItsOwn) {
    send(CS_TAMBOHALL_INIT, 87);
    send(CS_TAMBOHALL_RESET);
    UpdateFrame();
    UpdateTimer();
    send(CS_TAMBOHALL_GET_LOGIN_INFO);
    EXPECT_THAT(told(), testing::ElementsAre(SC_TAMBOHALL_LOGIN_INFO));
    EXPECT_EQ(lastLength, 848u);

    // The first four bytes are the number, low byte first, and the fifth is the platform. All
    // others stay zero, so no token is sent.
    std::array<std::uint8_t, 2442> login{CS_TAMBOHALL_LOGIN, 0, 0, 0, TCMD_LOGIN::Lurvi};
    OnZelSDKMessage(login.size(), login.data());  // nobody has told where the login service's key is
    EXPECT_EQ(told().back(), std::uint32_t(SC_TAMBOHALL_LOGIN_FAILED));
}

TEST_F(ZelSDKTest, NonsenseDoesNothing) {
    for (std::int32_t id = 0; id < 1000; ++id)  // before there is a hall
        if (id != CS_TAMBOHALL_INIT) send(id, 0, 0);
    // From here a hall exists, but no room and no login, and the requests still have to stay
    // without an answer.
    send(CS_TAMBOHALL_INIT, 87);
    send(CS_TAMBOHALL_SIT_DOWN);  // or a room
    send(CS_TAMBOHALL_LOGIN);
    send(CS_TAMBOHALL_GAME_MSG, 4000);
    for (std::int32_t id : {-1, 0, 8, 400, 925}) send(id);
    char rest[] = "abc";
    // Three bytes can't hold a number, so this returns before anything is read.
    OnZelSDKMessage(3, rest);
    OnZelSDKMessage(0, nullptr);
    InitCallBackFunc(nullptr);
    send(CS_TAMBOHALL_RESET);
    UpdateFrame();
    EXPECT_THAT(told(), testing::IsEmpty());
}

TEST_F(ZelSDKTest, OnlyWhatIsUnknownOrShortIsRefused) {
    send(CS_TAMBOHALL_INIT, 87);
    std::string refused;
    const auto printer = host::printTo([&](auto, auto, std::string_view line) {
        // Gathers only the refusals looked for, in the order of the log, so other lines can't
        // disturb the comparison.
        for (const std::string_view word : {":925 not handle", "short record for 9", ":9 not", ":924 not",
                                            ":8 not", ":17 not", ":400 not", ":4 not"})
            if (line.find(word) != line.npos) refused += std::string(word) + "; ";
    });
    send(925);
    send(CS_TAMBOHALL_ENTER_GAME, 10087, 0, -1);  // scene, inviter, match
    // The scene alone is 4 bytes of the 12 that the line above sends, hence the one short record
    // for 9.
    send(CS_TAMBOHALL_ENTER_GAME, 10087);
    send(CS_TAMBOHALL_ENTER_FRIEND_INVITE_ROOM, 7, 11087, 0, -1);
    // Known numbers with 40 bytes behind them: none may turn up as not handled.
    for (const std::int32_t id : {4, 8, 17, 400}) send(id, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0);
    // Puts the former printer back while refused, which the lambda writes to, still exists.
    host::printTo(printer);
    EXPECT_EQ(refused, ":925 not handle; short record for 9; ");
}

// A host may leave the account and the client to the hall, and finds there what they are.
TEST_F(ZelSDKTest, AQuestionForAProfileIsCompleted) {
    send(CS_TAMBOHALL_INIT, 87);
    std::int32_t query[] = {CS_TAMBOHALL_QUERY_PERSONAL_INFO, 10001, 4, 0, -1, -1};
    OnZelSDKMessage(sizeof query, query);
    EXPECT_EQ(query[4], 0) << "nobody is logged in";
    EXPECT_EQ(query[5], 64);
    std::int32_t full[] = {CS_TAMBOHALL_QUERY_PERSONAL_INFO, 10001, 4, 0, 2, 13};
    OnZelSDKMessage(sizeof full, full);
    // Only -1 asks for completion, so the 2 and 13 given here must come back unchanged.
    EXPECT_THAT(full, testing::ElementsAre(CS_TAMBOHALL_QUERY_PERSONAL_INFO, 10001, 4, 0, 2, 13));
}

TEST_F(ZelSDKTest, AHallEndsAndAnotherStarts) {
    send(CS_TAMBOHALL_INIT, 87);
    send(CS_TAMBOHALL_UNINIT);
    // The bridge is still there, but the hall that would answer is gone.
    send(CS_TAMBOHALL_GET_LOGIN_INFO);
    EXPECT_THAT(told(), testing::IsEmpty());
    send(CS_TAMBOHALL_INIT, 87);
    send(CS_TAMBOHALL_GET_LOGIN_INFO);
    EXPECT_THAT(told(), testing::ElementsAre(SC_TAMBOHALL_LOGIN_INFO));
}

// In the middle of whatever has told him.
TEST_F(ZelSDKTest, WhoeverHearsOfAFailureMayEndTheHall) {
    InitCallBackFunc([](unsigned long, unsigned long id, void*) {
        told().push_back(id);
        send(CS_TAMBOHALL_UNINIT);
    });
    send(CS_TAMBOHALL_INIT, 87);
    send(CS_TAMBOHALL_RESET);
    std::array<std::uint8_t, 2442> login{CS_TAMBOHALL_LOGIN, 0, 0, 0, TCMD_LOGIN::Lurvi};
    OnZelSDKMessage(login.size(), login.data());
    // The hall has ended inside its own callback; a frame and a timer after that must neither fail
    // nor tell anything more.
    UpdateFrame();
    UpdateTimer();
    EXPECT_THAT(told(), testing::ElementsAre(SC_TAMBOHALL_LOGIN_FAILED));
}

}  // namespace
}  // namespace game
