// Who keeps his seat, who loses it, and what becomes of him: by touch, and with real servers.
#include "game/board/messages/GameManager.h"
#include "game/launch/LaunchedTest.h"
#include "game/models/friends/FriendModel.h"
#include "game/models/room/GameModel.h"
#include "game/screens/common/MoneyHandselLayer.h"
#include "game/shell/screens/ways/AroundGame.h"
#include "game/shell/screens/ways/AtTable.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Formations.h"
#include "game/shell/screens/ways/Home.h"
#include "game/shell/screens/ways/Rooms.h"
#include "game/shell/screens/ways/Table.h"
#include "game/shell/widgets/KMHelper.h"
#include "game/table/TableTest.h"
#include "game/text/StringParser.h"
#include "localserver/Otherwise.h"

namespace game {
namespace {

using Way = std::vector<const char*>;
// enter() walks a way by these button names. A way may not be empty, since the tests call back()
// on it to name the round in a failure.
const Way kForTwo{"button_dantiao"}, kForFour{"button_siguo", "button_anqi"};

// The player goes through real screens by press(), while the tests reach into the servers behind
// him. Most rounds go enter(), start(), some disturbance on the server, then live() until the
// client shows what came of it. logic() is the client's picture of the game, me() and host() are
// the server's, and seesWhatIsTrue() holds one against the other.
struct SeatsTest : LaunchedTest {
    SeatsTest() {
        engine::files().addSearchPath("UI");
        // WhoIsOutLooksOnAlsoAfterALostLine raises this again, where the game has to go on for a
        // while.
        server.rooms.options.thinkTime = std::chrono::milliseconds(100);
    }

    static ChessLogic& logic() { return ChessLogic::Singleton(); }
    static bool isPlaying() { return logic().m_gameState == GAME_STATE_PLAY; }
    static bool isOver() { return isOpen(UI_TYPE_GAME_RESULT); }
    // The state turns to play first and the match window must go after it, so both are awaited. A
    // failed ASSERT leaves just this helper, not the test that called it.
    void start() {
        press(UI_TYPE_GAME_CONTROLLER, "BtnStartGame");
        ASSERT_TRUE(live(20, isPlaying));
        ASSERT_TRUE(live(5, [] { return !isOpen(UI_TYPE_GAME_MATCH); }));
    }
    // The server must have let him go before he presses on. What he has won may lie over the back
    // button, so that is closed first.
    void goHome() {
        GameModel::GetInstance().ReqLeaveGame();
        ASSERT_TRUE(live(5, [this] { return !me().room; }));
        wait(1);
        readNews();
        press(UI_TYPE_SELECT_FIELD, "btn_GoBack");
        ASSERT_TRUE(isOpen(UI_TYPE_HOME));
    }
    static void readNews() {  // of what he has won
        for (const auto news : {UI_TYPE_RANK_UP, UI_TYPE_LEVEL_UP, UI_TYPE_LAYOUT_UNLOCK_SUC})
            UIManager::GetInstance().Close(news);
    }
    static std::string question() {
        auto* box = UIManager::GetInstance().GetUILayer(UI_TYPE_MESSAGE_BOX);
        return box ? engine::textOf(box->find("Text_tips")) : "";
    }
    // Needs him at a table. The cast to a reference throws if another kind of host runs it.
    const GameHost& host() { return dynamic_cast<const GameHost&>(me().table->host()); }
    // The true cells are worked out for his side, as he may see them, not as the server knows
    // them. They are compared again for up to 5 s, because a move takes its time to reach the
    // client.
    bool seesWhatIsTrue() {
        return live(5, [this] {
            return cellsOf(logic()) ==
                   cellsFor(me().side, *host().game(), TableSession::GetInstance().m_nGameRoomType);
        });
    }
};

TEST_F(SeatsTest, WhoIsSentFromARunningGameIsToldAndLedToTheRooms) {
    constexpr std::int16_t kStandUp = 15804;
    const std::pair<const char*, std::function<void()>> kWays[] = {
        {"from his seat", [this] { server.rooms.standUp(uin(), 3); }},
        {"from his seat, as if he had asked for it",
         [&] {
             // The client gets an answer to a stand-up request, though it has made none here.
             server.rooms.tell(uin(), kStandUp,
                               *gemlo_pdx::packRequest(BexoGameSvr::CResponseStandUpBXGPara{}));
         }},
        {"out of the room, without a reason", [this] { server.rooms.putOut(uin(), 0); }},
        {"out of the room, in words that can't be read",
         [this] {
             // The frame that can't be read comes first and the real removal after it, so the
             // client has to get over the one and still act on the other.
             server.rooms.tell(uin(), 15802, Frame{0, 0, 0, 0, 127, 127});
             server.rooms.putOut(uin(), 0);
         }},
    };
    for (const Way& way : {kForTwo, kForFour}) {
        for (const auto& [how, send] : kWays) {
            SCOPED_TRACE(std::string(way.back()) + ", " + how);
            enter(way);
            start();
            send();
            ASSERT_TRUE(live(5, [] { return !question().empty(); }));
            press(UI_TYPE_MESSAGE_BOX, "Button_ok");
            ASSERT_TRUE(live(3, [] { return isOpen(UI_TYPE_SELECT_FIELD); }));
            EXPECT_FALSE(isOpen(UI_TYPE_GAME_CONTROLLER));
            // The server has to be rid of him too, not just the screens, before the next round
            // enters.
            ASSERT_TRUE(live(3, [this] { return !me().room; }));
            EXPECT_EQ(question(), "") << "once";
            press(UI_TYPE_SELECT_FIELD, "btn_GoBack");
        }
    }
}

TEST_F(SeatsTest, WhoLosesHisSeatWhileHeSearchesSearchesAgain) {
    for (const Way& way : {kForTwo, kForFour}) {
        localserver::otherwise(server, "no seat for long");
        enter(way);
        press(UI_TYPE_GAME_CONTROLLER, "BtnStartGame");
        ASSERT_TRUE(live(10, [] { return !isOpen(UI_TYPE_GAME_MATCH); }));
        wait(1);
        if (!question().empty()) press(UI_TYPE_MESSAGE_BOX, "Button_ok");  // he was about to get ready
        // Takes the disturbance off again. start() below needs a seat that he can keep until the
        // game begins.
        server.rooms.onSeated = nullptr;
        start();
        EXPECT_TRUE(seesWhatIsTrue());
        goHome();
    }
}

TEST_F(SeatsTest, WhoseGameBeginsWithoutHisLineComesIntoItWithoutAWord) {
    server.rooms.patience = std::chrono::seconds(3);
    enter(kForTwo);
    press(UI_TYPE_GAME_CONTROLLER, "BtnStartGame");
    // The line may go silent only once the server counts him as ready, or the game would have no
    // reason to begin with him. The table is null until he has a seat, hence the check before it.
    ASSERT_TRUE(live(10, [this] { return me().table && me().table->host().isReady(me().side); }));
    server.rooms.fallSilent(uin());
    ASSERT_TRUE(live(60, isPlaying));
    // Leaves a late box the time to show up, since the next lines expect that there is none.
    wait(2);
    EXPECT_EQ(question(), "");
    EXPECT_FALSE(isOpen(UI_TYPE_GAME_MATCH));
    EXPECT_TRUE(seesWhatIsTrue());
}

TEST_F(SeatsTest, TheRoomsWordsAreRead) {
    localserver::otherwise(server, "nobody gets ready, and words say why");
    enter(kForTwo);
    press(UI_TYPE_GAME_CONTROLLER, "BtnStartGame");
    ASSERT_TRUE(live(10, [] { return !question().empty(); }));
    EXPECT_EQ(question(), "本桌正在维护");
    press(UI_TYPE_MESSAGE_BOX, "Button_ok");

    // He is still at the table screen, so the second disturbance needs no new enter().
    localserver::otherwise(server, "coins with the seat");
    press(UI_TYPE_GAME_CONTROLLER, "BtnStartGame");
    const auto isGiven = [] {
        return km::KMHelper::findComponent<MoneyHandselLayer>(engine::stage().scene()) != nullptr;
    };
    EXPECT_TRUE(live(10, isGiven));
}

TEST_F(SeatsTest, WhoIsOutLooksOnAlsoAfterALostLine) {
    enter(kForFour);
    start();
    // The condition also plays: whenever it is polled on his turn, he passes. It ends with his own
    // game over, while the others may play on, and the result screen comes much later.
    ASSERT_TRUE(live(300, [] {
        if (logic().m_bMyTurn) GameManager::GetInstance().ProcessGamePass();
        return logic().m_gameState == GAME_STATE_OVER;
    }));
    // With the 100 ms of the fixture the others could finish before he is back on the line.
    server.rooms.options.thinkTime = std::chrono::seconds(2);
    server.rooms.frames.hangUpAll();
    wait(5);
    EXPECT_EQ(question(), "");
    // An ASSERT, because seesWhatIsTrue() goes through the table and would crash without one.
    ASSERT_TRUE(me().table);
    EXPECT_EQ(logic().m_gameState, GAME_STATE_OVER);
    EXPECT_TRUE(seesWhatIsTrue());
    EXPECT_TRUE(live(3000, isOver)) << "and sees how it ends";
}

TEST_F(SeatsTest, BackInTheGameHisFriendIsStillHisPartner) {
    constexpr std::uint32_t kFriend = 20001;
    enter(kForFour);
    server.rooms.bring(uin(), *server.world.findPerson(kFriend));
    ASSERT_TRUE(live(5, [] { return FriendModel::GetInstance().m_groupMember.dwUin == kFriend; }));
    press(UI_TYPE_GAME_CONTROLLER, "BtnGroupPlayerReady");
    ASSERT_TRUE(live(20, isPlaying));
    restart();
    ASSERT_TRUE(live(10, [] { return isOpen(UI_TYPE_MESSAGE_BOX); }));
    press(UI_TYPE_MESSAGE_BOX, "Button_ok");
    ASSERT_TRUE(live(10, isPlaying));
    // After the restart the client can't remember the friend, so the flag has to come from what it
    // is told on coming back.
    EXPECT_TRUE(live(5, [] {
        return UIManager::GetInstance().GetUILayer(UI_TYPE_GAME_CONTROLLER)->find("Img_GroupFlag")->visible();
    }));
}

// --- a friend at the table

struct FriendAtTableTest : SeatsTest {
    localserver::Table& table() { return *me().table; }
    // Speaks for the partner, who has no client of his own: the frame carries his side and goes
    // straight to the table. He must be seated, and so must the player, through whom the table is
    // found.
    void send(GAME_SID id, std::span<const std::uint8_t> data = {}) {
        XGAME_CMD_DATA frame(id, partner.side);
        frame.SetData(data);
        table().play(partner, frame.bytes());
    }
    // The formation goes before the word that he is ready, so that the table has it by then.
    void getReady() {
        std::vector<std::uint8_t> layout{10};
        layout.insert(layout.end(), DefaultLayout.begin(), DefaultLayout.end());
        send(SID_GAME_LAYOUT, layout);
        table().ready(partner);
    }
    // They have played, and both want another game.
    void playOnce() {
        enter(kForTwo);
        press(UI_TYPE_GAME_CONTROLLER, "BtnStartGame");
        ASSERT_TRUE(live(10, [this] { return me().table; }));
        // The friend has to take the seat while it is still free; the servers don't keep it so for
        // long.
        table().sitDown(partner);
        ASSERT_TRUE(live(3, [this] { return table().host().isReady(me().side); }));
        getReady();
        ASSERT_TRUE(live(10, isPlaying));
        wait(6);
        // The friend gives up, so the player wins, and news of that may come up.
        send(SID_SURRENDER);
        ASSERT_TRUE(live(10, isOver));
        wait(9);                            // longer than the seat beside him may stay free
        openTable()->NotifyGameContinue();  // "再来一局"; what he has won may lie over the button
        send(SID_RES_CONTINUE);
        ASSERT_TRUE(live(3, [] { return !isOver(); }));
        readNews();
    }

    localserver::Guest partner{.id = 500, .uin = 10002, .nick = "红"};
};

// He presses "start" at 0, his friend a second later. The friend leaves at any moment around that.
TEST_F(FriendAtTableTest, WhoeverLeavesBetweenTwoGamesCostsNobodyAnything) {
    server.rooms.patience = std::chrono::seconds(8);
    // The most that he may lose in a round. With 1000 coins after the first game, 950 at the end
    // will do and 949 won't.
    constexpr int kFee = 50;
    localserver::FaultyLine& line = putLineBetween();
    for (const int delay : {0, 400}) {
        line.delay = std::chrono::milliseconds(delay);
        // In tenths of a second: -3, 0, 3 and so on to 18, which makes eight rounds for either
        // delay.
        for (int leaves = -3; leaves <= 20; leaves += 3) {
            SCOPED_TRACE("after " + std::to_string(leaves) + "/10 s, on a line of " + std::to_string(delay));
            // playOnce() returns early when an ASSERT in it fails. This stops the test there too,
            // instead of going on without a table.
            ASSERT_NO_FATAL_FAILURE(playOnce());
            const std::int64_t coins = estate().coins;
            // 24 steps of a tenth of a second, from 0.3 s before his press to 2 s after it.
            for (int now = -3; now <= 20; ++now) {
                if (now == leaves && partner.table) partner.table->standUp(partner, 0);
                // A friend who has left has no table and gets ready no more. With leaves at 9 he
                // is gone a step earlier; with 12 he gets ready and goes 0.2 s later.
                if (now == 10 && partner.table) getReady();
                // With leaves at -3 or 0 the friend goes first, and the player doesn't press at
                // all.
                if (now == 0 && logic().m_gameState == GAME_STATE_NONE && leaves > 0)
                    tap(*UIManager::GetInstance().GetUILayer(UI_TYPE_GAME_CONTROLLER)->find("BtnStartGame"));
                wait(0.1f);
            }
            // Well beyond the 8 s of patience and the delay of the line, so that whatever was
            // begun has come to its end.
            wait(25);
            EXPECT_GE(estate().coins, coins - kFee);
            // The server and the client must agree on whether he plays, whichever it is.
            EXPECT_EQ(me().isPlaying(), isPlaying());
            // The friend may still sit there, and playOnce() seats him anew.
            if (partner.table) partner.table->standUp(partner, 0);
            goHome();
        }
    }
}

}  // namespace
}  // namespace game
