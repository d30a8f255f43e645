// The flip variant's table, with the test as room server.
#include "engine/assets/Files.h"
#include "engine/media/Sound.h"
#include "engine/ui/Ui.h"
#include "game/board/result/GameResultModel.h"
#include "game/bridge/HallRecords.h"
#include "game/flip/table/FanfanGameUILayer.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/room/GameModel.h"
#include "game/models/room/SelectFieldModel.h"
#include "game/notices/Flip.h"
#include "game/notices/Network.h"
#include "game/notices/Table.h"
#include "game/screens/chat/ChatPaoPaoLayer.h"
#include "game/settings/player/TableSession.h"
#include "game/shell/screens/ScreenTest.h"
#include "game/shell/screens/ways/AroundGame.h"
#include "game/shell/screens/ways/AtTable.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Players.h"
#include "game/shell/screens/ways/Rooms.h"
#include "game/shell/screens/ways/Table.h"
#include "localserver/flip/FlipFrames.h"

namespace game {
namespace {

using namespace engine;
using localserver::FlipReferee;

// Each test starts at an open table with a game just begun. Frames go straight into CXGameLogic
// through hear, the table is the real screen, and the screens around it are replaced by counters.
struct FlipTableTest : ScreenTest {
    static constexpr std::uint32_t kMe = 10001, kOpponent = 10002;

    FlipTableTest() {
        files().addSearchPath("UI");
        PlayerModel::GetInstance().SetMyUin(kMe);
        for (const std::uint32_t uin : {kMe, kOpponent}) PlayerModel::GetInstance().AddPlayerInfo(uin);
        SelectFieldModel::GetInstance().SetFanfanMode(true);
        GameModel::GetInstance();
        TableSession& session = TableSession::GetInstance();
        // Unlike in the pictures, the player sits in chair 1 and the opponent in chair 0. Lists
        // that go by chair have the opponent's value first.
        session.m_adwSeatUin = session.m_adwSeatUinKept = {kOpponent, kMe, 0, 0};
        addScreen<FanfanGameUILayer>(ways::FlipTable);
        // The lambda counts the opening and yields true in one expression, since the counter is
        // above 0 after the first increment.
        addScreen(ways::GameResult, [this] { return ++results > 0; });
        addScreen(ways::Matching, [this] { return ++searches > 0; });
        addScreen(ways::FlipRooms, [this](const RoomList&) { return ++lists > 0; });
        // This comes last because the table opens on hearing it, so the screens, players and seats
        // must be known by then.
        hear(localserver::startFrame(1));
    }

    static void hear(const localserver::Frame& frame) { CXGameLogic::GetInstance().OnGameMessage(frame); }
    // The loser is a chair, so end(0) means that the opponent has lost and the player has won.
    static void end(std::optional<int> loser, FlipReferee::End how = FlipReferee::End::Surrendered) {
        NOTIFY_GAME_END end;
        // By chair: the opponent's score changes by 100 and the player's by 200, his experience by
        // 2 and the opponent's by 1. The numbers all differ, so a mix-up of the two would show.
        end.ScoreChange = {100, 200};
        end.ExpChange = {1, 2};
        hear(localserver::endFrame({how, loser}, end));
    }
    // Null once the table is closed, which the tests use to see that it is gone. shows and read
    // therefore need an open table.
    static Screen* table() { return UIManager::GetInstance().GetUILayer(UI_TYPE_FANFAN_GAME); }
    static bool shows(std::string_view widget) { return table()->find(widget)->visible(); }
    static std::string read(std::string_view widget) { return textOf(table()->find(widget)); }
    // Needs an open message box. The frames afterwards let the effect of the tap happen before the
    // test looks.
    static void answer() {
        tap(*UIManager::GetInstance().GetUILayer(UI_TYPE_MESSAGE_BOX)->find("Button_ok"));
        frames();
    }

    int results = 0, searches = 0, lists = 0;
};

TEST_F(FlipTableTest, AResumedTurnHasTheTimeThatIsLeft) {
    for (const int first : {0, 1}) {
        const FlipReferee game({}, first, 1);
        // The flags go by chair, so {true, false} marks the opponent as away, and his tag is the
        // one at the top.
        hear(localserver::stateFrame(game, 7, {true, false}));
        hear(localserver::stepsFrame(game.seen()));
        const std::string mover = first == 1 ? "PanelHeadButtom" : "PanelHeadTop";
        EXPECT_EQ(read(mover + "/TextSeconds"), "7");
        EXPECT_TRUE(shows("PanelHeadTop/Image_tag")) << "the opponent is still away";
        EXPECT_FALSE(shows("PanelHeadButtom/Image_tag"));
        // From 7 the clock is at 6 after 1.5 seconds and at 5 after 2.5. The big countdown starts
        // at 5, and only if it is the player's own turn.
        seconds(1.5f);
        EXPECT_FALSE(shows("Image_countdownBg"));
        seconds(1);
        EXPECT_EQ(read(mover + "/TextSeconds"), "5");
        EXPECT_EQ(shows("Image_countdownBg"), first == 1);
    }
}

TEST_F(FlipTableTest, TheResultCountsForWhoseItIs) {
    files().setWritable("/dev/null/");  // so there is no picture of the board
    // A bare layer with the right type is enough, as isOpen asks for the type alone.
    openScreen<UIBaseLayer>(Screen::Manner{.type = UI_TYPE_PLAYER_INFO});
    end(0);
    EXPECT_FALSE(isOpen(UI_TYPE_PLAYER_INFO)) << "or it would lie behind the result";
    EXPECT_EQ(results, 0) << "first the board tells";
    seconds(2);
    EXPECT_EQ(results, 1);
    const auto& model = GameResultModel::GetInstance();
    EXPECT_EQ(model.getAllResult()[0], GameResultModel::Won);
    // The model puts the player first, whatever his chair: his 200 was second in the frame and is
    // now at index 0, and the opponent's experience of 1 has moved to index 1.
    EXPECT_EQ(model.lastGame.gameEnd.ScoreChange[0], 200);
    EXPECT_EQ(model.lastGame.gameEnd.ExpChange[1], 1);
    EXPECT_EQ(model.lastGame.players[1], kOpponent);
}

TEST_F(FlipTableTest, WhatEndsAfterHeHasLeftIsNothingToHim) {
    openScreen<UIBaseLayer>(Screen::Manner{.type = UI_TYPE_FANFAN_MENU});
    GameModel::GetInstance().ReqLeaveGame();
    EXPECT_FALSE(table());
    EXPECT_FALSE(isOpen(UI_TYPE_FANFAN_MENU)) << "or the next table would have no way out";
    EXPECT_EQ(lists, 1);
    end(0);
    // Longer than the 2 seconds within which a result shows up at an open table, so a late one
    // would be counted.
    seconds(3);
    EXPECT_FALSE(table());
    EXPECT_EQ(results, 0);
}

// The result comes some time after the end of the game. Leaving at 0.5 or 1 second falls into that
// gap, and the 2 seconds that follow would be enough for a result still on its way.
TEST_F(FlipTableTest, WhoLeavesForAFriendSeesNoResultOnTheWay) {
    for (const float after : {0.5f, 1.f}) {  // then the picture of his victory is being taken
        hear(localserver::startFrame(1));
        end(0);
        seconds(after);
        GameModel::GetInstance().requestExitGame(false);
        seconds(2);
        EXPECT_EQ(results, 0) << after;
        CXGameLogic::GetInstance().EnterRoom();  // or it wouldn't hear of the next game
    }
}

// The search for a new table must wait for the right exit message: the one for chair 0 doesn't
// start it, the one with 127 does. Being ready again takes up to another 3.1 seconds.
TEST_F(FlipTableTest, WhoChangesTheTableWaitsForHisOwnSeatToBeFree) {
    const auto standsUp = [](int chair) {
        TCMD_NOTIFY_USEREXIT exit{.iSeatID = chair};
        GameModel::GetInstance().OnCommandDataRecv({SC_TAMBOHALL_USER_EXIT, exit});
    };
    end(0);
    GameModel::GetInstance().requestStand();
    standsUp(0);  // the opponent had the same idea
    EXPECT_EQ(searches, 0);
    standsUp(127);
    EXPECT_EQ(searches, 1);
    EXPECT_NE(GameModel::GetInstance().GetGameState(), GAME_STATE_READY);
    seconds(3.1f);
    EXPECT_EQ(GameModel::GetInstance().GetGameState(), GAME_STATE_READY) << "and sits down elsewhere";
}

TEST_F(FlipTableTest, ALostLineIsMended) {
    notices().post(NOTIFY_ONDISCONNECT);
    EXPECT_TRUE(isOpen(UI_TYPE_LOBBY_RECONNECT));
    // The reconnect screen is still up at 15.5 seconds and has given way to a question at 16.5.
    seconds(15.5f);
    EXPECT_TRUE(isOpen(UI_TYPE_LOBBY_RECONNECT)) << "it counts to 0";
    seconds(1);
    EXPECT_FALSE(isOpen(UI_TYPE_LOBBY_RECONNECT));
    answer();  // he tries again
    EXPECT_TRUE(isOpen(UI_TYPE_LOBBY_RECONNECT));
    notices().post(NOTIFY_RECONNECTOK_GAMECONTINUE);
    EXPECT_FALSE(isOpen(UI_TYPE_LOBBY_RECONNECT));
    EXPECT_TRUE(table());

    notices().post(NOTIFY_ONDISCONNECT);
    // This time the game is over before the line is back: the answer closes the table and leads to
    // the list of rooms.
    notices().post(NOTIFY_RECONNECTGAMEISFINISH);
    EXPECT_FALSE(isOpen(UI_TYPE_LOBBY_RECONNECT));
    answer();
    EXPECT_FALSE(table());
    EXPECT_EQ(lists, 1);
}

TEST_F(FlipTableTest, NothingTicksWhileTheLineIsLost) {
    SilentSound& sounds = recordSound();
    const auto resume = [](int secondsLeft) {
        const FlipReferee game({}, 1, 1);
        hear(localserver::stateFrame(game, secondsLeft, {}));
        hear(localserver::stepsFrame(game.seen()));
    };
    // With 4 seconds left the ticking has already begun when the line breaks. With 8 it would
    // begin about 3 seconds later, within the 5 that are waited here. Neither may be heard.
    for (const int secondsLeft : {4, 8}) {
        resume(secondsLeft);
        notices().post(NOTIFY_ONDISCONNECT);
        seconds(5);
        EXPECT_EQ(sounds.music, "") << secondsLeft;
    }
    notices().post(NOTIFY_RECONNECTOK_GAMECONTINUE);
    resume(3);
    EXPECT_EQ(sounds.music, "music/timer.mp3");
    EXPECT_EQ(read("PanelHeadButtom/TextSeconds"), "3");
}

TEST_F(FlipTableTest, OnAWeakLineHeIsAskedWhetherToTryAgain) {
    // The end of the weak phase calls the question off, so 17 seconds pass without a box. Without
    // that end, the same 17 seconds bring it up.
    notices().post(NOTIFY_INGAME_WEAK_NETWORK_START);
    notices().post(NOTIFY_INGAME_WEAK_NETWORK_END);
    seconds(17);
    EXPECT_FALSE(isOpen(UI_TYPE_MESSAGE_BOX));
    notices().post(NOTIFY_INGAME_WEAK_NETWORK_START);
    seconds(17);
    answer();
    EXPECT_TRUE(isOpen(UI_TYPE_LOBBY_RECONNECT));
}

TEST_F(FlipTableTest, WhoComesBackTooLateIsToldSoUnlessHeKnows) {
    end(0);
    seconds(3);
    notices().post(NOTIFY_RECONNECTGAMEISFINISH);
    EXPECT_FALSE(isOpen(UI_TYPE_MESSAGE_BOX)) << "he looks at the result";

    hear(localserver::startFrame(1));
    // The table stays open while the game behind it is reset, so no result explains to the player
    // what has happened, and he has to be told.
    CXGameLogic::GetInstance().Initialize();  // a table that was opened for a game that is gone
    notices().post(NOTIFY_RECONNECTGAMEISFINISH);
    answer();
    EXPECT_FALSE(table());
    EXPECT_EQ(lists, 1);
}

TEST_F(FlipTableTest, NothingOfALostLineOutlivesTheTable) {
    notices().post(NOTIFY_ONDISCONNECT);
    GameModel::GetInstance().ReqLeaveGame();
    EXPECT_FALSE(isOpen(UI_TYPE_LOBBY_RECONNECT)) << "it would keep all touches from the next screen";
}

TEST_F(FlipTableTest, ANewerTipStaysForItsTime) {
    auto& shown = dynamic_cast<FanfanGameUILayer&>(*table());
    shown.ShowCustomTips("一", 2);
    // A custom tip doesn't push out another that is still showing, so the first text stays.
    shown.ShowCustomTips("二", 2);
    EXPECT_EQ(read("Text_tipsCustom"), "一");
    seconds(1.5f);
    // The first tip would end at 2 seconds, and this one comes at 1.5. It must still be there at
    // 3.5, so the older tip's end may not take the newer one away.
    shown.ToastOvertimeTips(true, 3);
    seconds(2);
    EXPECT_TRUE(shows("Node_overtimeTips"));
    EXPECT_TRUE(shows("Image_tips"));
    seconds(1.5f);
    EXPECT_TRUE(shows("Node_gameStateTips")) << "colours are still sought";

    shown.ShowCustomTips("三", 2);
    EXPECT_EQ(read("Text_tipsCustom"), "三") << "or who asks for a draw too early would hear nothing";
    EXPECT_FALSE(shows("Node_gameStateTips"));
    seconds(2.1f);
    EXPECT_TRUE(shows("Node_gameStateTips"));
}

TEST_F(FlipTableTest, WhoeverElseSpeaksIsTheOpponent) {
    const auto say = [](std::uint32_t uin) {
        constexpr std::uint8_t kText[] = {'h', 'i'};
        notices().post(NOTIFY_ONCHATMSG, {uin, kText});
        Screen* bubble = UIManager::GetInstance().GetUILayer(UI_TYPE_CHAT_PAO_PAO);
        const Vec2 place = bubble->position();
        // Hidden again so that the next call finds its own bubble and not this one.
        bubble->Hide();
        return std::pair(place.x, place.y);
    };
    const auto his = say(kOpponent);
    // A number that nobody at the table has is shown in the opponent's place.
    EXPECT_EQ(say(4711), his);
    EXPECT_NE(say(PlayerModel::GetInstance().GetMyUin()), his);
}

TEST_F(FlipTableTest, WhatSomebodySaysTakesThePlaceOfWhatHeHasSaidBefore) {
    for (int k = 0; k < 5; ++k)
        for (const std::uint32_t uin : {kMe, kOpponent}) {
            const std::uint8_t text[] = {std::uint8_t('0' + k)};
            notices().post(NOTIFY_ONCHATMSG, {uin, text});
        }
    // Ten messages from two speakers leave two bubbles, each with the text of the fifth round, '0'
    // + 4.
    const auto bubbles = km::KMHelper::findAllComponents<ChatPaoPaoLayer>(scene);
    ASSERT_EQ(bubbles.size(), 2u);
    for (auto* bubble : bubbles) EXPECT_EQ(textOf(bubble->find("Text")), "4");
}

}  // namespace
}  // namespace game
