// Two people at one table talk to each other, each with a client of his own. There is one client in a process, so the other
// one lives in another: whatever he is told, he answers in kind.
#include <sys/prctl.h>
#include <sys/wait.h>

#include <csignal>
#include <thread>

#include "game/board/model/ChessLogic.h"
#include "game/launch/LaunchedTest.h"
#include "game/notices/Table.h"
#include "game/screens/chat/ChatPaoPaoLayer.h"
#include "game/shell/screens/ways/AtTable.h"
#include "game/shell/screens/ways/Home.h"
#include "game/shell/screens/ways/Rooms.h"
#include "game/shell/screens/ways/Table.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

struct TableTalkTest : LaunchedTest {
    enum Speech { Here, Words, Phrase, Emoji, Kinds };

    TableTalkTest() {
        constexpr std::uint32_t kHong = 10002;
        server.community.signIn.of(kHong).lastDay = localserver::SignIn::today();
        server.community.vipGifts.of(kHong).lastDay = localserver::SignIn::today();
        server.rooms.patience = std::chrono::hours(1);  // nobody else shall take a seat

        engine::files().addSearchPath("UI");
        engine::stage().reset();
        releaseShared();
        other = ::fork();
        if (other == 0) liveAsHong();
        frame({1136, 640});
        startClient();
        launch();
    }
    ~TableTalkTest() override {
        ::kill(other, SIGKILL);
        ::waitpid(other, nullptr, 0);
    }

    // --- both
    // The room's clock stands still, so nobody is late with a move.
    static void sitDown(const auto& until) {
        press(UI_TYPE_HOME, "button_dantiao");
        press(UI_TYPE_SELECT_FIELD, "ImageItem");
        until([] { return isOpen(UI_TYPE_GAME_CONTROLLER); });
        seconds(1);
        press(UI_TYPE_GAME_CONTROLLER, "BtnStartGame");
        until([] { return ChessLogic::Singleton().m_gameState == GAME_STATE_PLAY; });
    }
    // He sees first against whom he plays, and until then nobody's words.
    static void seeOpponent() { seconds(4); }
    static const char* textOfWords(Speech speech) { return speech == Here ? "我在" : "你好"; }
    void say(Speech speech) {
        clock += std::chrono::seconds(4);
        if (speech <= Words) return engine::notices().post(send_chat_message, textOfWords(speech));
        press(UI_TYPE_GAME_CONTROLLER, "BtnChat");
        Screen& panel = *UIManager::GetInstance().GetUILayer(UI_TYPE_CHAT);
        if (speech == Phrase) return tap(*panel.find<engine::ListView>("PanelText/ListView")->item(1));
        tap(*panel.find("ButtonEmoji"));
        tap(*panel.find<engine::ScrollView>("Free")->inner().children()[4]);
    }
    // What the one opposite has said last.
    static bool hears(Speech speech) {
        for (auto* bubble : km::KMHelper::findAllComponents<ChatPaoPaoLayer>(engine::stage().scene())) {
            if (bubble->position().y < kDesignSize.height / 2) continue;
            if (speech == Emoji) return bubble->isEmoji();
            return engine::textOf(bubble->find("Text")) ==
                   (speech == Phrase ? textOf("chat_1") : textOfWords(speech));
        }
        return false;
    }

    // --- the other one
    [[noreturn]] void liveAsHong() {
        ::prctl(PR_SET_PDEATHSIG, SIGKILL);
        const localserver::LocalPhone hers(server);
        engine::files().setWritable(hers.folder.string());
        frame({1136, 640});
        startClient();
        installModels();
        installScreens();
        CXModelManager::GetInstance().Init();
        switchMainScene(MAIN_SCENE_GAMESELECT);
        logIn("lurvi-hong");
        const auto until = [](auto done) {
            for (; !done(); std::this_thread::sleep_for(std::chrono::milliseconds(1))) frames();
        };
        until([] {
            const auto* me = PlayerModel::GetInstance().GetMyInfo();
            return me && me->llCoin > 0;
        });
        seconds(1);
        sitDown(until);
        seeOpponent();
        say(Here);
        for (int speech = Words; speech < Kinds; ++speech) {
            until([&] { return hears(Speech(speech)); });
            say(Speech(speech));
        }
        until([] { return false; });
        std::abort();
    }

    pid_t other = -1;
};

TEST_F(TableTalkTest, InWordsPhrasesAndEmojis) {
    const auto until = [this](auto done) {
        constexpr int kPatience = 60;
        const auto step = [this] {
            frames();
            server.Update(std::chrono::milliseconds(1));
        };
        return hall::waitFor(done, step, kPatience);
    };
    sitDown(until);
    // What is said before the other one listens is gone.
    ASSERT_TRUE(until([] { return hears(Here); }));
    seeOpponent();
    for (const Speech speech : {Words, Phrase, Emoji}) {
        say(speech);
        ASSERT_TRUE(until([&] { return hears(speech); })) << speech;
    }
}

}  // namespace
}  // namespace game
