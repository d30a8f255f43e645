// Two people at one table talk to each other, each with a client of his own.
#include "game/board/model/ChessLogic.h"
#include "game/launch/TwoClients.h"
#include "game/notices/Table.h"
#include "game/screens/chat/ChatPaoPaoLayer.h"
#include "game/shell/screens/ways/AtTable.h"
#include "game/shell/screens/ways/Rooms.h"
#include "game/shell/screens/ways/Table.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

// The static helpers work on whichever client runs them: this one when called directly, the other
// when called through `there`. They take nothing from the fixture, so the same function serves
// both sides.
struct TableTalkTest : TwoClients {
    TableTalkTest() { server.rooms.patience = std::chrono::hours(1); }  // nobody else shall take a seat

    static bool isAtTable() { return isOpen(UI_TYPE_GAME_CONTROLLER); }
    static bool isPlaying() { return ChessLogic::Singleton().m_gameState == GAME_STATE_PLAY; }
    static void sayWords() { engine::notices().post(send_chat_message, "你好"); }
    static engine::Node& panel() {
        // Pressed anew for every phrase and emoji. The button is looked for on the game screen, so
        // the client must already sit at a table.
        press(UI_TYPE_GAME_CONTROLLER, "BtnChat");
        return *UIManager::GetInstance().GetUILayer(UI_TYPE_CHAT);
    }
    static void sayPhrase() { tap(*panel().find<engine::ListView>("PanelText/ListView")->item(1)); }
    static void sayEmoji() {
        engine::Node& chat = panel();
        tap(*chat.find("ButtonEmoji"));
        tap(*chat.find<engine::ScrollView>("Free")->inner().children()[4]);
    }
    // What the one opposite has said last; "emoji" for any.
    static std::string heard() {
        // Height tells the speakers apart: a bubble in the lower half is passed over, so that a
        // client's own words are not taken for an answer. The first bubble found in the upper half
        // decides, and with none the text is empty.
        for (auto* bubble : km::KMHelper::findAllComponents<ChatPaoPaoLayer>(engine::stage().scene()))
            if (bubble->position().y >= kDesignSize.height / 2)
                return bubble->isEmoji() ? "emoji" : engine::textOf(bubble->find("Text"));
        return "";
    }
    static bool hearsWords() { return heard() == "你好"; }
    static bool hearsPhrase() { return heard() == textOf("chat_1"); }
    static bool hearsEmoji() { return heard() == "emoji"; }

    // Nobody may say the next thing at once.
    template <class Say, class Hears>
    void expectBoth(Say say, Hears hears) {
        say();
        EXPECT_TRUE(together(5, [&] { return there(hears); }));
        there(say);
        EXPECT_TRUE(together(5, hears));
        // The condition is never true, so this lets the whole time pass before the next round.
        together(4, [] { return false; });
    }
};

TEST_F(TableTalkTest, InWordsPhrasesAndEmojis) {
    const auto enter = [] {
        press(UI_TYPE_HOME, "button_dantiao");
        press(UI_TYPE_SELECT_FIELD, "ImageItem");
    };
    enter();
    there(enter);
    // Both sides are asked in one condition, so that the start button is pressed only when each
    // client has its seat.
    ASSERT_TRUE(together(5, [&] { return isAtTable() && there([] { return isAtTable(); }); }));
    together(1, [] { return false; });
    const auto start = [] { press(UI_TYPE_GAME_CONTROLLER, "BtnStartGame"); };
    start();
    there(start);
    ASSERT_TRUE(together(20, [&] { return isPlaying() && there([] { return isPlaying(); }); }));
    together(4, [] { return false; });  // they see first against whom they play
    expectBoth([] { sayWords(); }, [] { return hearsWords(); });
    expectBoth([] { sayPhrase(); }, [] { return hearsPhrase(); });
    expectBoth([] { sayEmoji(); }, [] { return hearsEmoji(); });
}

}  // namespace
}  // namespace game
