// A login over a line that isn't there for some seconds, or that loses an answer: nothing of the player's is missing in the end,
// and he can go where he may.
#include "game/launch/LaunchedTest.h"
#include "game/models/LayoutModel.h"
#include "game/models/MatchModel.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Home.h"
#include "game/shell/screens/ways/Rooms.h"

namespace game {
namespace {

struct BadLoginTest : LaunchedTest {
    BadLoginTest() {
        PlayerModel::GetInstance().ReqSetOpenInfo(1);
        live(1, [] { return false; });
    }
    // What he still lacks.
    std::string missing() const {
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
        live(60, [this] { return missing().empty() && !isOpen(UI_TYPE_LOBBY_RECONNECT); });
        ASSERT_EQ(missing(), "");
        live(1, [] { return false; });
        for (const char* button : {"button_siguo", "button_anqi"}) press(UI_TYPE_HOME, button);
        EXPECT_TRUE(isOpen(UI_TYPE_SELECT_FIELD));
    }
};

TEST_F(BadLoginTest, TheLineIsAwayForSomeSeconds) {
    for (const float from : {0.f, 0.1f, 0.3f, 0.6f, 1.f, 1.5f, 2.5f, 4.f})
        for (const float seconds : {1.f, 5.f}) {
            SCOPED_TRACE(std::to_string(from) + " s after the login, for " + std::to_string(seconds));
            kill();
            begin();
            live(from, [] { return false; });
            server.community.frames.goDown();
            live(seconds, [] { return false; });
            server.community.frames.comeBack();
            enterRooms();
        }
}

TEST_F(BadLoginTest, AnAnswerIsLost) {
    for (const std::int16_t lost : {9914, 14705, 14712, 16033, 16096, 23001}) {
        SCOPED_TRACE(lost);
        int left = 2;  // the home screen asks for some of it as well
        server.community.frames.onReply = [&](std::int16_t command, auto send) {
            if (command != lost || left-- <= 0) send();
        };
        kill();
        begin();
        enterRooms();
        server.community.frames.onReply = nullptr;
    }
}

}  // namespace
}  // namespace game
