// The list of the flip variant's rooms, with the test as player and servers.
#include "engine/media/Device.h"
#include "engine/ui/Ui.h"
#include "game/bridge/community/PersonalInfo.h"
#include "game/config/ConfigLoadModel.h"
#include "game/flip/rooms/FanfanSelectFieldUILayer.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/room/SelectFieldModel.h"
#include "game/notices/Login.h"
#include "game/notices/Network.h"
#include "game/notices/Rooms.h"
#include "game/shell/screens/ScreenTest.h"
#include "game/shell/screens/ways/AroundGame.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Rooms.h"

namespace game {
namespace {

using namespace engine;

// Plays the server by posting notices and the player by tapping, and lets time pass by hand. The
// counters tell what came of it: rooms asked for, logouts, and searches begun. The constructor
// loads the configuration and gives the player his data before a test opens the screen. Tests then
// call open, press a card and, where the server is to agree, tellRoomEntered.
struct FlipRoomsTest : ScreenTest {
    static constexpr std::uint32_t kMe = 10001;

    FlipRoomsTest() {
        ConfigLoadModel::GetInstance().Init();
        SelectFieldModel::GetInstance().Init();
        PlayerModel::GetInstance().SetMyUin(kMe);
        TCMD_LOGIN_INFO info;
        info.dwUin = kMe;
        info.iRspQueryFlag = LogicSvc_PersonalInfo::BIT_FLAG_QUERY_PLAYER_INFO;
        PlayerModel::GetInstance().OnCommandDataRecv({SC_TAMBOHALL_PERSONAL_INFO, info});
        me().iLevel = 20;
        me().llCoin = 1'000'000;
        notices().observe(&ear, NotifyOnEnterRoomBegin, [this] { ++asked; });
        notices().observe(&ear, REQUEST_LOGOUT_DIRECT, [this] { ++logouts; });
        // Stands in for the search screen: it counts the call and returns true, as the raised
        // count is above zero.
        addScreen(ways::Matching, [this] { return ++searches > 0; });
    }

    // Called for each change, so it relies on AddPlayerInfo giving back the same record for a
    // known player; otherwise the level set first would be lost with the coins.
    static PlayerOnlineInfo& me() { return PlayerModel::GetInstance().AddPlayerInfo(kMe); }
    void open() {
        screen = openScreen<FanfanSelectFieldUILayer>(RoomList{});
        // Well short of the two seconds for which the cards are locked.
        seconds(0.5f);
    }
    bool asksToTurn() { return screen->findIfAny("Button_mask"); }
    void press(int number) {
        // Cards are numbered from 1 here, the list's items from 0.
        tap(*find<ListView>(screen, "ListView")->item(number - 1));
        frames();
    }
    void tellRoomEntered() {
        notices().post(NotifyOnEnterRoomEnd);
        notices().post(NOTIFY_ON_ENTER_ROOM_SUCCESS);
        // Time for the fade-out, as the search begins only at its end.
        seconds(1);
    }

    Ref ear;
    FanfanSelectFieldUILayer* screen = nullptr;
    int asked = 0, logouts = 0, searches = 0;
};

TEST_F(FlipRoomsTest, TheNextTouchCountsAfterTwoSeconds) {
    open();
    tap(*screen->find("Button_mask"));
    frames();
    press(4);  // locked
    // Still within the two seconds, so this card does not answer either.
    press(1);
    EXPECT_EQ(asked, 0);
    seconds(2);
    press(1);
    EXPECT_EQ(asked, 1);
    tellRoomEntered();
    EXPECT_EQ(searches, 1);
    EXPECT_FALSE(isOpen(UI_TYPE_FANFAN_SELECT_FIELD));
    EXPECT_FALSE(isOpen(UI_TYPE_LOADING)) << "or it would complain of the network in the middle of the game";
}

TEST_F(FlipRoomsTest, OnlyWhoIsOnHisWayIsLoggedOutForBeingLate) {
    open();
    tap(*screen->find("Button_mask"));
    frames();
    me().iLevel = 0;
    press(1);
    seconds(40);
    EXPECT_FALSE(isOpen(UI_TYPE_MESSAGE_BOX));

    me().iLevel = 20;
    press(1);
    seconds(29);
    EXPECT_FALSE(isOpen(UI_TYPE_MESSAGE_BOX));
    // Now 31 seconds after the touch: with the check at 29, this pins the limit between the two.
    seconds(2);
    ASSERT_TRUE(isOpen(UI_TYPE_MESSAGE_BOX));
    EXPECT_EQ(logouts, 0);
    tap(*UIManager::GetInstance().GetUILayer(UI_TYPE_MESSAGE_BOX)->find("Button_ok"));
    EXPECT_EQ(logouts, 1);
}

TEST_F(FlipRoomsTest, WhoComesFromTheLobbyIsAskedOnceToTurnThePhone) {
    // Before open, since the screen starts watching the tilt as it opens.
    auto& phone = recordDevice();
    open();
    EXPECT_TRUE(phone.tiltWatched);
    EXPECT_TRUE(asksToTurn());
    notices().post(kTilted, {0.9f, 0});
    EXPECT_FALSE(asksToTurn());
    // This tilt would bring the hint, but it has been seen on this screen.
    notices().post(kTilted, {0, -0.9f});
    EXPECT_FALSE(asksToTurn());
    screen->Hide();
    EXPECT_FALSE(phone.tiltWatched);

    // Hide alone does not end the flip mode as the back button does, so the new screen does not
    // take him to come from the lobby. Its hint is still unused, and the tilt below brings it.
    open();  // after a game
    EXPECT_FALSE(asksToTurn());
    notices().post(kTilted, {0, -0.9f});
    EXPECT_TRUE(asksToTurn());
}

}  // namespace
}  // namespace game
