// From the room server to the table on the screen, and back: what the players of a game tell each other.

#include <set>

#include "engine/assets/Files.h"
#include "game/board/messages/TestHall.h"
#include "game/bridge/testing/OnlineTest.h"
#include "game/models/Models.h"
#include "game/models/room/GameModel.h"
#include "game/models/room/TableScreen.h"
#include "game/shell/models/CXModelManager.h"
#include "game/shell/screens/UIBaseLayer.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/Table.h"

namespace game {
namespace {

// Brings up the client's screens and models against the test servers, with a bare table in place
// of the real one. The table writes down each event it hears, and the tests compare that text. Its
// other duties as a screen are empty.
struct TableMessagesTest : OnlineTest {
    struct Table : UIBaseLayer, TestTable, TableScreen {
        Table() : UIBaseLayer({.type = UI_TYPE_GAME_CONTROLLER}) {}
        void hear(const GameEvent& event) override { note(event); }
        void InitPlayerHeadView() override {}
        void InitGroupGameUI() override {}
        void removeChessSprite(int) override {}
        void refreshGameLayer() override {}
        void showTips(const std::string&) override {}
        void NotifyGameContinue() override {}
        void GameLeaveTransitionProcess() override {}
    };

    TableMessagesTest() {
        engine::files().setWritable(phone.folder.string());  // with the servers' key
        UIManager::Renew();
        UIManager::GetInstance().EnterScene(open());
        // The manager is renewed before the models are put into it, and they start only once all
        // are in place.
        CXModelManager::Renew();
        installModels();
        CXModelManager::GetInstance().Init();
        server.rooms.patience = std::chrono::seconds(1);
        // The numbers stay in the set, so an answer that came before anyone waited for it counts
        // too.
        net().SetWatch({.came = [this](std::int32_t answer) { answers.insert(answer); }});
        addScreen(ways::Table, [this] { return (table = openScreen<Table>()) != nullptr; });
    }
    // The way to the table holds a pointer to this fixture, so it has to go first.
    ~TableMessagesTest() override { forgetScreens(); }

    bool isAnswered(std::int32_t answer) {
        return stepUntil([&] { return answers.contains(answer); });
    }
    // Adds the table's new calls to the story and searches all of it, so a call heard earlier also
    // matches. It needs a table that is already open.
    bool hears(std::string_view call) {
        return stepUntil([&] { return (story += table->calls() + "; ").find(call) != story.npos; });
    }

    Table* table = nullptr;
    std::set<std::int32_t> answers;
    std::string story;
};

TEST_F(TableMessagesTest, ReachTheTableThatIsOpen) {
    logIn("lurvi-ming");
    ASSERT_TRUE(isAnswered(SC_TAMBOHALL_LOGIN_END));
    net().OnSendMessage(CS_TAMBOHALL_ENTER_GAME, TCMD_ENTER_GAME{.dwSceneID = 10087});
    ASSERT_TRUE(isAnswered(SC_TAMBOHALL_ENTER_ROOM_SUCCESS));
    net().OnSendMessage(CS_TAMBOHALL_SIT_DOWN);
    ASSERT_TRUE(hears("roomType 2 0 1"));

    engine::notices().reset();  // as between two tables of a test
    ChessLogic::Singleton().SetMySide(0);
    ChessLogic::Singleton().SetRoomType(ROOM_DANTIAO_ANQI);
    ChessLogic::Singleton().LoadGameLayout();
    GameManager::GetInstance().SendGameLayout();
    ASSERT_TRUE(hears("ready 0"));
    // The room server has its own clock; a second is the patience set above, after which the game
    // begins.
    server.rooms.advance(std::chrono::seconds(1));
    ASSERT_TRUE(hears("begin 0")) << story;
    EXPECT_EQ(GameManager::GetInstance().gameData().sideToMove, 0);

    GameManager::GetInstance().MakeMovePacket({8, 11}, {8, 10});
    // The squares come back with the row first: from 11 8 to 10 8 for the move from {8, 11} to {8,
    // 10}.
    ASSERT_TRUE(hears("move 0 2 0 0 11 8 10 8 1")) << story;
    EXPECT_EQ(GameManager::GetInstance().gameData().sideToMove, 2);

    // The chat names the player by his id in the room, not by his number 10001.
    const std::int32_t me = server.rooms.find(10001)->id;
    net().OnSendMessage(
        CS_TAMBOHALL_CHAT_MSG,
        TCMD_SEND_CHAT_MSG{
            .iPlayerID = me, .iDataLen = 13, .abyData = {0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 'h', 'i'}});
    EXPECT_TRUE(hears("chat 10001 hi")) << story;

    GameModel::GetInstance().SetGameState(GAME_STATE_READY);  // as if the game's begin had been lost
    story.clear();
    server.rooms.advance(std::chrono::seconds(60));
    EXPECT_TRUE(hears("context")) << "the next turn shows that there is one: " << story;
}

}  // namespace
}  // namespace game
