// The lists of rooms, with the test as player and servers.
#include <gmock/gmock.h>

#include "engine/assets/Files.h"
#include "engine/ui/Ui.h"
#include "game/bridge/HallRecords.h"
#include "game/bridge/community/PersonalInfo.h"
#include "game/config/ConfigLoadModel.h"
#include "game/models/LoginModel.h"
#include "game/models/player/FeatureSwitches.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/room/SelectFieldModel.h"
#include "game/notices/Network.h"
#include "game/notices/Players.h"
#include "game/notices/Rooms.h"
#include "game/screens/rooms/SelectFieldUILayer.h"
#include "game/shell/screens/ScreenTest.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Rooms.h"
#include "messages/community/Pellor.h"

namespace game {
namespace {

using namespace engine;
using testing::ElementsAre;

// Runs the real SelectFieldUILayer. The tests change the player's record and post the notices that
// would follow an answer. The list asked gathers the scene of each entry that begins, so while it
// is empty every touch has been held back.
struct RoomsTest : ScreenTest {
    static constexpr std::uint32_t kMe = 10001;

    RoomsTest() {
        ConfigLoadModel::GetInstance().Init();
        SelectFieldModel::GetInstance().Init();
        PlayerModel::GetInstance().SetMyUin(kMe);
        // Notes the scene at the moment the entry begins, as the model holds just the current one.
        notices().observe(&ear, NotifyOnEnterRoomBegin,
                          [this] { asked.push_back(SelectFieldModel::GetInstance().m_nCurSceneId); });
    }

    static PlayerOnlineInfo& me() { return PlayerModel::GetInstance().AddPlayerInfo(kMe); }
    // Lets the profile arrive as a command from the hall, then sets level and coins. The notice
    // has to be posted by hand: the bar redraws on notices, not on writes to the record.
    static void knowMe() {
        TCMD_LOGIN_INFO info;
        info.dwUin = kMe;
        info.iRspQueryFlag = LogicSvc_PersonalInfo::BIT_FLAG_QUERY_PLAYER_INFO;
        PlayerModel::GetInstance().OnCommandDataRecv({SC_TAMBOHALL_PERSONAL_INFO, info});
        me().iLevel = 20;
        me().llCoin = 1'000'000;
        notices().post(NOTIFY_ON_COIN_CHANGE);
    }
    void show(GameRoomType type) {
        screen = openScreen<SelectFieldUILayer>(RoomList{type});
        // Outlasts the slide of 0.3 seconds, so the panels are at rest when a test taps.
        seconds(0.5f);
    }
    // The tests count cards from 1, the list counts its items from 0.
    Node& card(int number) { return *find<ListView>(screen, "ListView")->item(number - 1); }
    std::string textOn(int number, std::string_view name) { return textOf(card(number).find(name)); }
    void press(int number) {
        tap(card(number));
        frames();
    }
    std::string message() {
        auto* box = UIManager::GetInstance().GetUILayer(UI_TYPE_MESSAGE_BOX);
        return box ? textOf(box->find("Text_tips")) : "";
    }

    Ref ear;
    SelectFieldUILayer* screen = nullptr;
    std::vector<std::int32_t> asked;  // the scenes
};

TEST_F(RoomsTest, AnOpenRoomIsEnteredByWhoHasTheCoins) {
    knowMe();
    show(ROOM_DANTIAO_ANQI);
    EXPECT_EQ(textOn(1, "TextMoney"), "500金币");
    EXPECT_FALSE(card(1).find("ImageLimit")->visible());
    EXPECT_TRUE(card(3).find("ImageLimit")->visible());
    EXPECT_EQ(textOn(3, "TextLimitRate"), "20%");
    // First one coin below what this room asks for, then exactly the 500: the limit itself is
    // enough.
    me().llCoin = 499;
    press(1);
    EXPECT_THAT(asked, ElementsAre());
    EXPECT_EQ(message(), "您的金币不足，要购买一些吗？");
    tap(*UIManager::GetInstance().GetUILayer(UI_TYPE_MESSAGE_BOX)->find("Button_cancel"));
    frames();
    me().llCoin = 500;
    press(1);
    EXPECT_THAT(asked, ElementsAre(10087));
    EXPECT_TRUE(isOpen(UI_TYPE_SELECT_FIELD)) << "until the room lets him in";
    notices().post(NOTIFY_ON_ENTER_ROOM_SUCCESS);
    EXPECT_FALSE(isOpen(UI_TYPE_SELECT_FIELD));
}

TEST_F(RoomsTest, APurseThatIsNotKnownYetIsNotEmpty) {
    knowMe();
    show(ROOM_DANTIAO_ANQI);
    // 0 coins at the touch lead into the wait, and what the purse holds at the notice decides.
    // 12,800 lets him in without a question; a second 0 is taken at its word and brings up the
    // message.
    for (const auto& [coins, isIn] : {std::pair(12'800, true), {0, false}}) {
        asked.clear();
        me().llCoin = 0;
        press(1);
        EXPECT_EQ(message(), "");
        EXPECT_TRUE(isOpen(UI_TYPE_LOADING));
        me().llCoin = coins;
        notices().post(NOTIFY_ON_COIN_CHANGE);
        frames();
        // As a number isIn is 1 or 0: one entry or none.
        EXPECT_EQ(asked.size(), isIn);
        EXPECT_EQ(message().empty(), isIn);
        // So that the next round's check for the loading screen can't be met by one left over from
        // this round.
        UIManager::GetInstance().Close(UI_TYPE_LOADING);
    }
}

TEST_F(RoomsTest, ALockedRoomWaitsForItsSwitch) {
    knowMe();
    show(ROOM_DANTIAO_ANQI);
    press(4);
    EXPECT_THAT(asked, ElementsAre());
    // The list isn't opened again; the touch itself looks at the switch.
    FeatureSwitches::GetInstance().m_bOpenAllRoom = true;
    press(4);
    EXPECT_THAT(asked, ElementsAre(10090));
}

TEST_F(RoomsTest, EachCardLeadsIntoItsOwnRoomWhateverItsNumber) {
    constexpr std::size_t kName = 8, kNumber = 292;  // in a room's record
    auto& files = engine::files();
    std::string archive = files.read("config/config.dat");
    const auto renumber = [&archive](std::string_view room, char number) {
        // Steps back from the name to the start of the record, then on to the number. A name found
        // at 1008 belongs to a record at 1000, whose number lies at 1292.
        archive.at(archive.find(room) - kName + kNumber) = number;
    };
    // The numbers go in as the bytes 3 and 1, not as digits.
    renumber("明棋新手场", 3);
    renumber("明棋高级场", 1);
    files.write(ConfigLoadModel::GetConfigFileName(), archive);
    ConfigLoadModel::GetInstance().Init();
    // Gone as soon as it is loaded, so that no later Init reads the altered rooms.
    files.remove(ConfigLoadModel::GetConfigFileName());
    // Proves that the altered file was read; without that the touch below would show nothing about
    // numbers.
    ASSERT_EQ(SelectFieldModel::GetInstance().GetMatchCfg(21087)->roomIndex, 3);

    knowMe();
    show(ROOM_SIGUO_MINGQI);
    press(1);
    // The first card still leads to 21087, although its number is now 3.
    EXPECT_THAT(asked, ElementsAre(21087));
}

TEST_F(RoomsTest, OnlyAnswersAboutItsRoomsChangeTheNumbers) {
    show(ROOM_SIGUO_ANQI);
    const auto answer = [](std::int32_t scene, std::int32_t players) {
        Pellor::CRspGetSceneOnlinePara numbers{.iResult = 0, .nNum = 1};
        numbers.OnlineTypeID[0] = scene;
        numbers.PlayerNum[0] = players;
        LoginModel::GetInstance().OnCommandDataRecv({SC_TAMBOHALL_ONLINE_PLAYER_NUM, numbers});
    };
    answer(11088, 46);
    // This scene isn't in the list, so no card may change.
    answer(51087, 3);
    EXPECT_EQ(textOn(2, "TextRoomPeople"), "46");
    // Still the text from before: no answer has named this room.
    EXPECT_EQ(textOn(1, "TextRoomPeople"), "…");
    answer(11087, 0);
    EXPECT_THAT(textOn(1, "TextRoomPeople"), testing::MatchesRegex("[1-9]")) << "nobody likes an empty room";
}

TEST_F(RoomsTest, TheBarFillsWhenTheProfileComes) {
    show(ROOM_SIGUO_ANQI);
    EXPECT_EQ(textOf(screen->find("txt_PlayerName")), "");
    knowMe();
    // knowMe gives no nick, so the name is made from the number 10001.
    EXPECT_EQ(textOf(screen->find("txt_PlayerName")), "V10001");
    // 万 is ten thousand, and a million is 100 of them.
    EXPECT_EQ(textOf(screen->find("Coin/Amount")), "100万");
}

}  // namespace
}  // namespace game
