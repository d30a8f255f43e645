/*
 * Plays games of the flip variant from raw server frames and checks what the room makes of them on
 * the screen. The fixture begins a game before each test, so a test starts with an open table and
 * the state PLAY. hear pushes a frame through GameModel, which hands it to CXGameLogic while the
 * flip variant is played; the outcome is read from the open screens, from GameModel's state and
 * from the last question caught in asked.
 */
#include "game/models/room/FanfanRoom.h"

#include <gmock/gmock.h>

#include "game/bridge/HallRecords.h"
#include "game/flip/messages/TestFFRoom.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/room/GameModel.h"
#include "game/models/room/SelectFieldModel.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/ScreenTest.h"
#include "game/shell/screens/ways/AtTable.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Rooms.h"
#include "game/shell/screens/ways/Table.h"

namespace game {
namespace {

constexpr std::uint32_t kMe = 10001, kOpponent = 10002;

// In a room of the flip variant, where a game runs and it is my turn.
struct FanfanRoomTest : ScreenTest {
    struct Table : UIBaseLayer, TestFFTable {
        Table() : UIBaseLayer({.type = UI_TYPE_FANFAN_GAME}) {}
    };

    // The screens are registered before the frame at the end, since that frame begins the game and
    // opens the table through ways::FlipTable.
    FanfanRoomTest() {
        PlayerModel::GetInstance().SetMyUin(kMe);
        GameModel::GetInstance().Init();
        PlayerModel::GetInstance().AddPlayerInfo(kOpponent).strDisplayNick = "老赵";
        SelectFieldModel::GetInstance().SetFanfanMode(true);
        TableSession::GetInstance().m_adwSeatUin = {kMe, kOpponent, 0, 0};
        addScreen(ways::FlipTable, [] { return openScreen<Table>() != nullptr; });
        addScreen(ways::FlipRooms, [](const RoomList&) { return true; });
        addScreen(ways::Peace, [this](const PeaceQuestion& question) {
            asked = question;
            return true;
        });
        hear("36 00 1000  00 00*11");
    }
    static void hear(const std::string& hex) {
        const auto frame = bytesOf(hex);
        TCMD_GAME_MSG message{.iDataLen = std::int32_t(frame.size())};
        std::ranges::copy(frame, message.abyData.begin());
        GameModel::GetInstance().OnCommandDataRecv({SC_TAMBOHALL_GAME_MSG, message});
    }

    PeaceQuestion asked;
};

TEST_F(FanfanRoomTest, AGameOpensItsTable) {
    EXPECT_TRUE(isOpen(UI_TYPE_FANFAN_GAME));
    EXPECT_EQ(GameModel::GetInstance().GetGameState(), GAME_STATE_PLAY);

    hear("3b 00 f800  01 01 00*242");
    EXPECT_EQ(GameModel::GetInstance().GetGameState(), GAME_STATE_NONE);
    EXPECT_EQ(CXGameLogic::GetInstance().m_MyResult, FF_RESULT_WIN);
}

// He leaves first; the beginning and the end of a game that arrive afterwards must neither open a
// table nor move the state away from NONE.
TEST_F(FanfanRoomTest, WhoHasLeftSeesNoTable) {
    GameModel::GetInstance().ReqLeaveGame();
    frames(2);
    hear("36 00 1000  00 00*11");
    hear("3b 00 f800  01 01 00*242");
    EXPECT_FALSE(isOpen(UI_TYPE_FANFAN_GAME));
    EXPECT_EQ(GameModel::GetInstance().GetGameState(), GAME_STATE_NONE);
}

TEST_F(FanfanRoomTest, TheOpponentIsNamedWhereHeAsks) {
    hear("3a 00 0700  01 03 01");
    EXPECT_EQ(asked.name, "老赵");
}

TEST_F(FanfanRoomTest, WhoeverAsksAgainAndAgainForADrawIsRefusedUntilTheNextGame) {
    const auto isAsked = [this] {
        // Emptied first, so that a request refused without a question leaves the name empty and
        // isAsked returns false.
        asked = {};
        hear("3a 00 0700  01 03 01");
        if (asked.answer) asked.answer(false);
        return !asked.name.empty();
    };
    EXPECT_TRUE(isAsked());
    EXPECT_TRUE(isAsked());
    EXPECT_FALSE(isAsked());
    // After two refusals the third request was not shown; with the end of this game and the
    // beginning of the next, requests are shown again.
    hear("3b 00 f800  01 01 00*242");
    hear("36 00 1000  00 00*11");
    EXPECT_TRUE(isAsked());
}

TEST_F(FanfanRoomTest, WordOfADrawGoesWithItsTurn) {
    hear("3a 00 0700  01 04 00");
    frames(2);
    ASSERT_TRUE(isOpen(UI_TYPE_MESSAGE_BOX));
    hear("3a 00 0700  00 02 01");
    frames(2);
    EXPECT_FALSE(isOpen(UI_TYPE_MESSAGE_BOX));
}

TEST_F(FanfanRoomTest, QuestionsGoWithTheirGame) {
    int answers = 0;
    CXGameLogic::GetInstance().room().ask("surrender?", [&answers] { ++answers; });
    frames(2);
    ASSERT_TRUE(isOpen(UI_TYPE_MESSAGE_BOX));
    hear("3b 00 f800  01 01 00*242");
    frames(2);
    EXPECT_FALSE(isOpen(UI_TYPE_MESSAGE_BOX));
    // The box goes away without an answer, so the surrender it asked about is not carried out.
    EXPECT_EQ(answers, 0);
}

}  // namespace
}  // namespace game
