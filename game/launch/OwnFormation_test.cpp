// The player's own formations, when the servers tell them late or not at all: they keep theirs, and he plays with them as soon as
// he can.
#include "game/board/model/ChessLogic.h"
#include "game/launch/LaunchedTest.h"
#include "game/models/LayoutModel.h"
#include "game/notices/Friends.h"
#include "game/settings/player/UserSettingInfo.h"
#include "game/shell/screens/ways/AroundGame.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Formations.h"
#include "game/shell/screens/ways/Home.h"
#include "game/shell/screens/ways/Rooms.h"
#include "game/shell/screens/ways/Table.h"
#include "game/table/GameController.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

// Starts him at a client whose request for formations gets no reply until answer() lets it
// through. The server's copy has cells 0 and 4 swapped, which sets it apart from the default, so
// laid() shows whose formation is on the board. keptCells() reads what the server holds and his is
// what it should hold; a test that expects an exchange() to count makes the same swap in his by
// hand.
struct OwnFormationTest : LaunchedTest {
    static constexpr std::int16_t kFormations = 16096;
    static constexpr std::uint32_t kFriend = 20001;

    OwnFormationTest() {
        auto& cells = stored().szLayout;
        std::swap(cells[0], cells[4]);
        // Replies to the formation command pile up in held while holds is true; other replies go
        // out at once. The hook is in place before the client begins anew, so its first request is
        // caught too.
        server.community.frames.onReply = [this](std::int16_t command, auto send) {
            command == kFormations&& holds ? held.push_back(send) : send();
        };
        kill();
        begin();
        wait(3);
        his = keptCells();
    }

    LogicSvc_LayoutOperation::ChessBoardLayout& stored() { return server.community.formations.of(uin())[0]; }
    static const Layout& laid() { return ChessLogic::Singleton().m_layout; }
    Layout keptCells() {
        Layout cells;
        std::ranges::transform(stored().szLayout, cells.begin(), [](int piece) { return CHESS_TYPE(piece); });
        return cells;
    }
    void answer() {
        // holds falls first, so that later replies go straight out. std::exchange empties held
        // before the loop, which runs over a list of its own even if sending brings on new
        // replies.
        holds = false;
        for (const auto& send : std::exchange(held, {})) send();
        wait(1);
    }
    void searchAndThinkBetter() {
        press(UI_TYPE_GAME_CONTROLLER, "BtnStartGame");
        wait(1);
        press(UI_TYPE_GAME_MATCH, "btn_Back");
        wait(1);
    }
    // Two pieces of the front row, on the board.
    void exchange() {
        // Touches cells 1 and 3 of row 0, so a formation that takes the change has his[1] and
        // his[3] swapped.
        const auto& table = *UIManager::GetInstance().GetUILayer<GameController>(UI_TYPE_GAME_CONTROLLER);
        for (const int cell : {1, 3}) {
            tap(table.getChessBoard().ConvertMapIndexToWorldPos(layoutCell(0, cell)));
            wait(0.6f);
        }
    }

    bool holds = true;
    std::vector<std::function<void()>> held;
    Layout his;
};

TEST_F(OwnFormationTest, IsLaidWhenItComesBeforeTheGame) {
    enter({"button_dantiao"});
    EXPECT_NE(laid(), his);
    searchAndThinkBetter();
    answer();
    EXPECT_EQ(laid(), his);
    press(UI_TYPE_GAME_CONTROLLER, "BtnQuit");
    wait(2);
    EXPECT_EQ(keptCells(), his);
}

TEST_F(OwnFormationTest, StaysAsItIsWhenItDoesNotComeAtAll) {
    enter({"button_dantiao"});
    press(UI_TYPE_GAME_CONTROLLER, "BtnStartGame");
    ASSERT_TRUE(live(15, [] { return ChessLogic::Singleton().m_gameState == GAME_STATE_PLAY; }));
    // The game has begun without the list. The held replies are thrown away here, so a count above
    // 0 has to come from a new request.
    held.clear();
    holds = false;
    EXPECT_TRUE(live(30, [] { return LayoutModel::GetInstance().GetLayoutNum() > 0; }))
        << "it is asked for again";
    wait(1);
    EXPECT_EQ(keptCells(), his);
}

TEST_F(OwnFormationTest, IsAllThatHeRearranges) {
    enter({"button_siguo", "button_anqi"});
    exchange();
    EXPECT_EQ(laid(), DefaultLayout);
    EXPECT_EQ(tip(), textOf("ListOnItsWay"));
    press(UI_TYPE_GAME_CONTROLLER, "BtnStartGame");
    wait(1);
    // This time the list comes during the search. The exchange() after it is not mirrored in his:
    // the server's copy has to stay as the constructor read it.
    answer();
    server.rooms.bring(uin(), *server.world.findPerson(kFriend));  // ends the search
    wait(1);
    exchange();
    press(UI_TYPE_GAME_CONTROLLER, "BtnQuit");
    wait(2);
    EXPECT_EQ(keptCells(), his);
}

TEST_F(OwnFormationTest, IsChosenAnewWhenItsSlotIsGone) {
    answer();
    // The list that has come has no slot 7, so the choice points at nothing. The default lies
    // there and can't be rearranged until he picks a formation in the popup.
    UserSettingInfo::getInstance().m_nSelectLayout = 7;
    enter({"button_dantiao"});
    exchange();
    EXPECT_EQ(tip(), textOf("LayoutNotThere"));
    EXPECT_EQ(laid(), DefaultLayout);
    press(UI_TYPE_GAME_CONTROLLER, "BtnLayout");
    seconds(1);
    press(UI_TYPE_LAYOUT_POPUP, "node_ChessBoard");
    ASSERT_EQ(laid(), his);
    exchange();
    EXPECT_NE(laid(), his);
}

TEST_F(OwnFormationTest, TellsHimWhereItCanNotBeKept) {
    const auto isTold = [this] {
        press(UI_TYPE_GAME_CONTROLLER, "BtnLayout");
        // The limit has to cover a save that is refused as well as one that gets no answer, where
        // only time can tell.
        const bool isRead = live(60, [] { return tip() == textOf("failsavelayout"); });
        UIManager::GetInstance().Close(UI_TYPE_LAYOUT_POPUP);
        wait(5);  // until the word is gone
        return isRead;
    };
    answer();
    enter({"button_dantiao"});
    exchange();
    server.community.formations.refuses = true;
    EXPECT_TRUE(isTold());
    auto& frames = server.community.frames;
    // The old handler is copied into take before the new one replaces it; calling frames.onMessage
    // inside would be calling itself. Requests other than Save still pass.
    frames.onMessage = [take = frames.onMessage](const auto& request) {
        using Question = LogicSvc_LayoutOperation::CReqChessboardLayout;
        const auto asked = request.message.head.shMsgID == kFormations
                               ? gemlo_pdx::readPush<Question>(request.message.body)
                               : nullptr;
        if (!asked || asked->nCmdID != LayoutModel::Save) take(request);
    };
    EXPECT_TRUE(isTold()) << "the server never hears of it";
}

TEST_F(OwnFormationTest, IsHisChangeAlreadyWhileItIsBeingSaved) {
    answer();
    enter({"button_dantiao"});
    ASSERT_EQ(laid(), his);
    exchange();
    std::swap(his[1], his[3]);
    ASSERT_EQ(laid(), his);
    // From here the reply to the save is held. Until it comes, and after it is lost, the board
    // must show the new order and not fall back to an older one.
    holds = true;
    searchAndThinkBetter();
    EXPECT_EQ(laid(), his) << "the answer is on its way";
    held.clear();  // and never comes
    holds = false;
    EXPECT_TRUE(live(40, [this] { return keptCells() == his; }));
    EXPECT_EQ(laid(), his);
}

TEST_F(OwnFormationTest, IsKeptWhenNoGameComesAbout) {
    answer();
    enter({"button_siguo", "button_anqi"});
    server.rooms.bring(uin(), *server.world.findPerson(kFriend));
    wait(1);
    exchange();
    std::swap(his[1], his[3]);
    engine::notices().post(NOTIFY_FRIEND_GROUP_MEMBER_LEAVE_ROOM);
    EXPECT_EQ(laid(), his);
    wait(1);
    EXPECT_EQ(keptCells(), his);
}

TEST_F(OwnFormationTest, IsKeptHoweverHisGameBegins) {
    answer();
    enter({"button_siguo", "button_anqi"});
    server.rooms.bring(uin(), *server.world.findPerson(kFriend));
    wait(1);
    exchange();
    std::swap(his[1], his[3]);
    press(UI_TYPE_GAME_CONTROLLER, "BtnGroupPlayerReady");
    ASSERT_TRUE(live(20, [] { return ChessLogic::Singleton().m_gameState == GAME_STATE_PLAY; }));
    EXPECT_EQ(keptCells(), his) << "with a friend";
    wait(4);
    press(UI_TYPE_GAME_CONTROLLER, "BtnQuit");
    press(UI_TYPE_MESSAGE_BOX, "Button_ok");
    wait(2);
    press(UI_TYPE_SELECT_FIELD, "btn_GoBack");

    enter({"button_dantiao"});
    press(UI_TYPE_GAME_CONTROLLER, "BtnStartGame");
    ASSERT_TRUE(live(20, [] { return ChessLogic::Singleton().m_gameState == GAME_STATE_PLAY; }));
    wait(4);
    me().table->play(me(), XGAME_CMD_DATA(SID_SURRENDER, me().side).bytes());
    ASSERT_TRUE(live(10, [] { return isOpen(UI_TYPE_GAME_RESULT); }));
    wait(4);
    press(UI_TYPE_GAME_RESULT, "btn_continue");
    ASSERT_TRUE(live(3, [] { return !isOpen(UI_TYPE_GAME_RESULT); }));
    exchange();
    // The second swap undoes the first: pieces A, B in cells 1 and 3 became B, A for the game with
    // the friend and are now A, B again. The server had B, A in between, so a match here proves a
    // new save.
    std::swap(his[1], his[3]);
    press(UI_TYPE_GAME_CONTROLLER, "BtnStartGame");
    wait(3);
    EXPECT_EQ(keptCells(), his) << "in the same company";
}

}  // namespace
}  // namespace game
