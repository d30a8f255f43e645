// A login over a line that isn't there for some seconds, or that loses an answer: nothing of the player's is missing in the end,
// and he can go where he may.
#include <gmock/gmock.h>

#include <set>

#include "game/board/model/ChessLogic.h"
#include "game/launch/LaunchedTest.h"
#include "game/models/LayoutModel.h"
#include "game/models/MatchModel.h"
#include "game/models/friends/FriendModel.h"
#include "game/notices/Friends.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Home.h"
#include "game/shell/screens/ways/Rooms.h"
#include "game/shell/screens/ways/Table.h"

namespace game {
namespace {

struct BadLoginTest : LaunchedTest {
    BadLoginTest() {
        // Put on record before the tests kill the client, because missing() counts the setting as
        // lacking unless it reads 1 afterwards.
        PlayerModel::GetInstance().ReqSetOpenInfo(1);
        wait(1);
    }
    // What he still lacks.
    std::string missing() const {
        // Empty when he has everything; otherwise a word for each gap, so that a failed comparison
        // prints what is lacking. While his own record is still null, level, coins and setting
        // count as missing together: the test for null comes first in each condition and guards
        // the access behind it.
        const PlayerOnlineInfo* me = PlayerModel::GetInstance().GetMyInfo();
        std::string all;
        if (!me || me->iLevel != server.community.players.career.level) all += " level";
        if (!me || me->llCoin == 0) all += " coins";
        if (!me || me->iOpenInfo != 1) all += " setting";
        if (LayoutModel::GetInstance().GetLayoutNum() == 0) all += " formations";
        if (!MatchModel::GetInstance().GetCurMatchInfoByType(0)) all += " matches";
        return all;
    }
    void enterRooms() {
        if (!live(20, [] { return PlayerModel::GetInstance().GetMyUin() != 0; }))
            logIn(kPlayer);  // he is at the login still, and touches its button once more
        // The result is not looked at: if the 60 seconds run out, the comparison below fails and
        // says what is missing.
        live(60, [this] { return missing().empty() && !isOpen(UI_TYPE_LOBBY_RECONNECT); });
        ASSERT_EQ(missing(), "");
        wait(1);
        for (const char* button : {"button_siguo", "button_anqi"}) press(UI_TYPE_HOME, button);
        EXPECT_TRUE(isOpen(UI_TYPE_SELECT_FIELD));
    }
};

TEST_F(BadLoginTest, TheLineIsAwayForSomeSeconds) {
    loseLineAtLogin({&server.community.frames}, [this] { enterRooms(); });
}

TEST_F(BadLoginTest, AnAnswerIsLost) {
    for (const std::int16_t lost : {9914, 14705, 14712, 16033, 16096, 23001}) {
        SCOPED_TRACE(lost);
        // Counts down for the lost command alone, since the condition stops earlier for others.
        // Two of its answers are swallowed, at 2 and at 1; at 0 the third passes, and so do those
        // after it.
        int left = 2;  // the home screen asks for some of it as well
        server.community.frames.onReply = [&](std::int16_t command, auto send) {
            if (command != lost || left-- <= 0) send();
        };
        kill();
        begin();
        enterRooms();
        // The handler refers to `left` and `lost`, which end with this turn of the loop, so it has
        // to go first.
        server.community.frames.onReply = nullptr;
    }
}

// It is asked again now and then. Meanwhile the rooms know it.
TEST_F(BadLoginTest, WhoseLevelIsNotKnownPlaysAllTheSame) {
    constexpr std::int16_t kProfile = 16033;
    server.community.frames.onReply = [](std::int16_t command, auto send) {
        if (command != kProfile) send();
    };
    kill();
    begin();
    // The condition is never true, so nothing cuts the 240 seconds short.
    doze(240, [] { return false; });
    press(UI_TYPE_HOME, "button_dantiao");
    press(UI_TYPE_SELECT_FIELD, "ImageItem");
    ASSERT_TRUE(live(15, [] { return isOpen(UI_TYPE_GAME_CONTROLLER); }));
    // Shows that he sits at the table without his level; had it arrived after all, the rest would
    // prove nothing.
    EXPECT_THAT(missing(), testing::HasSubstr("level"));
    wait(1);
    press(UI_TYPE_GAME_CONTROLLER, "BtnStartGame");
    EXPECT_TRUE(live(20, [] { return ChessLogic::Singleton().m_gameState == GAME_STATE_PLAY; }));
}

TEST_F(BadLoginTest, AServerWhoseAnswersNobodyCanReadIsntAskedAllTheTime) {
    int asked = 0;
    server.community.frames.rewrites[23001] = [&asked](auto) {
        ++asked;
        return SorvGame::Bytes(1);
    };
    kill();
    begin();
    wait(60);
    EXPECT_LE(asked, 5);
    // With the real answers back, enterRooms demands a complete record: asking seldom must not
    // have become giving up.
    server.community.frames.rewrites.clear();
    enterRooms();
}

TEST_F(BadLoginTest, WhatALostLineHasCostIsAskedSoonWhateverTheServerRefuses) {
    server.community.frames.rewrites[23001] = [](auto) { return SorvGame::Bytes(1); };
    kill();
    begin();
    wait(10);
    bool isKnown = false;
    engine::Ref ear;
    engine::notices().observe(&ear, NOTIFY_GET_TO_FRIEND_LIMIT, [&isKnown] { isKnown = true; });
    server.community.frames.goDown();
    // Asked while the line is down, so the answer has to wait for comeBack. It gets ten seconds
    // then, though 23001 is still unreadable: holding back with the one must not delay the other.
    FriendModel::GetInstance().getToFriendLimit();
    wait(1);
    server.community.frames.comeBack();
    EXPECT_TRUE(live(10, [&isKnown] { return isKnown; }));
}

// The same while a game of his runs: he is led back into it.
struct BadLoginInGameTest : LaunchedTest {
    static bool isPlaying() {
        return isOpen(UI_TYPE_GAME_CONTROLLER) && ChessLogic::Singleton().m_gameState == GAME_STATE_PLAY;
    }
    void play() {
        ASSERT_NO_FATAL_FAILURE(enter({"button_dantiao"}));
        press(UI_TYPE_GAME_CONTROLLER, "BtnStartGame");
        ASSERT_TRUE(live(15, isPlaying));
    }
    void comeBack() {
        if (!live(20, [] { return PlayerModel::GetInstance().GetMyUin() != 0; })) logIn(kPlayer);
        // The condition acts as well as looks: a message box in his way is confirmed, until the
        // game is on the screen and in play.
        EXPECT_TRUE(live(90, [] {
            if (isOpen(UI_TYPE_MESSAGE_BOX)) press(UI_TYPE_MESSAGE_BOX, "Button_ok");
            return isPlaying();
        }));
    }
};

TEST_F(BadLoginInGameTest, TheLineIsAwayForSomeSeconds) {
    server.rooms.options.thinkTime = std::chrono::minutes(5);
    ASSERT_NO_FATAL_FAILURE(play());
    loseLineAtLogin({&server.community.frames, &server.rooms.frames}, [this] { comeBack(); });
}

TEST_F(BadLoginInGameTest, AnAnswerIsLost) {
    server.rooms.options.thinkTime = std::chrono::minutes(5);
    ASSERT_NO_FATAL_FAILURE(play());
    std::set<std::int16_t> answers;
    auto& toHall = server.community.frames.onReply;
    auto& toRoom = server.rooms.frames.onReply;
    // The first start loses nothing and only collects which commands both servers answer on the
    // way back into the game. The loop below then loses them one by one.
    toHall = toRoom = [&](std::int16_t command, auto send) { answers.insert(command), send(); };
    kill();
    begin();
    comeBack();
    int unasked = 0;
    for (const std::int16_t lost : std::set(answers)) {
        SCOPED_TRACE(lost);
        bool isLost = false;
        toHall = toRoom = [&](std::int16_t command, auto send) {
            // Only the first answer to the lost command is swallowed: exchange returns false then
            // and leaves true behind, so a second one is sent.
            if (command != lost || std::exchange(isLost, true)) send();
        };
        kill();
        begin();
        comeBack();
        // If the command was not answered at all this time, nothing was lost and the round has
        // proved nothing. Such rounds are counted, and more than two fail the test.
        unasked += !isLost;
    }
    EXPECT_LE(unasked, 2) << "his home, which he sees for a moment only, may not come to all its questions";
    // Both handlers refer to variables of the loop that are gone by now.
    toHall = toRoom = nullptr;
}

}  // namespace
}  // namespace game
