// Whatever a player starts beside money (Spending_test.cpp), by touch: a row each. Whatever becomes of the answer, he is told
// the truth, and can go on.
#include <gmock/gmock.h>

#include <set>

#include "game/launch/GlobalEventListener.h"
#include "game/models/LayoutModel.h"
#include "game/models/items/ItemModel.h"
#include "game/notices/Login.h"
#include "game/screens/store/StoreTest.h"
#include "game/shell/screens/ways/AroundGame.h"
#include "game/shell/screens/ways/Formations.h"
#include "game/shell/screens/ways/Home.h"
#include "game/shell/screens/ways/Login.h"
#include "game/shell/screens/ways/Mail.h"
#include "game/shell/screens/ways/Players.h"
#include "game/shell/screens/ways/Settings.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

struct DeedsTest;

struct Deed {
    const char* name;
    std::int16_t command;           // that answers it
    void (*start)(DeedsTest& it);   // from the home screen, by touch
    const char* done;               // what he reads then, by its key; none: he sees it
    bool (*isDone)(DeedsTest& it);  // as the servers have it
    void (*undo)(DeedsTest& it);    // there, for the next time
    const char* refused = "NotDone";
    void (*refuse)(DeedsTest& it, bool on) = nullptr;  // null: they have no reason to
};

// Lets the test framework print a row by its name in place of its raw bytes.
std::ostream& operator<<(std::ostream& out, const Deed& deed) {
    return out << deed.name;
}

struct DeedsTest : StoreTest, testing::WithParamInterface<Deed> {
    enum Fate { Done, Refused, Late, Lost, LineLost, Elsewhere };
    // Indexed by Fate, so both lists must keep the same order: LineLost is 4 and reads "the line,
    // too".
    static constexpr const char* kFates[] = {"done", "refused",       "after 20 s",
                                             "lost", "the line, too", "another screen is open"};
    using ScreenTest::isOpen, StageTest::seconds, StageTest::tap;

    static void closeAll() {
        for (const eUIType open : {UI_TYPE_LAYOUT, UI_TYPE_SETTINGS, UI_TYPE_PLAYER_INFO, UI_TYPE_FRIEND,
                                   UI_TYPE_MAIL, UI_TYPE_MESSAGE_BOX})
            UIManager::GetInstance().Close(open);
        seconds(0.6f);
    }
    // Everything that he reads within some seconds.
    std::string reads(float time) {
        // Adds the text on the screen whenever it differs from the look before, so words that stay
        // count once. Seen as A, A, nothing, A, it yields A twice. The condition returns false
        // throughout, so the full time is spent.
        std::string words, last;
        live(time, [&] {
            const std::string now = tip() + question();
            if (now != last) words += now;
            last = now;
            return false;
        });
        return words;
    }

    void suffer(const Deed& deed, Fate fate) {
        auto& frames = server.community.frames;
        // Undone before the handler below is set, so that the questions undo asks are answered as
        // usual.
        deed.undo(*this);
        // Set for each fate and not only for Refused, which also switches off the refusal of a
        // round before.
        if (deed.refuse) deed.refuse(*this, fate == Refused);
        closeAll();
        std::vector<std::function<void()>> answers;
        // 0 holds nothing back. For the other fates the answer is kept, while the request itself
        // has reached the server.
        const std::int16_t held = fate == Done || fate == Refused ? 0 : deed.command;
        frames.onReply = [&](std::int16_t command, auto send) {
            command == held ? answers.push_back(send) : send();
        };
        deed.start(*this);
        std::string words;
        if (fate == LineLost) {
            // Time for the request to leave before the line is cut.
            wait(0.2f);
            frames.hangUpAll();
        }
        if (fate == Elsewhere) {
            closeAll();
            // The screen he started from is closed, yet the answer, sent further down, must still
            // be told to him here.
            openScreen(ways::Mail);
        }
        if (fate == Late || fate == Lost) words = reads(20);
        // Other answers flow again from here. For Late and Elsewhere the held ones are sent now;
        // for Lost and LineLost they are dropped for good.
        frames.onReply = nullptr;
        if (fate == Late || fate == Elsewhere)
            for (const auto& send : std::exchange(answers, {})) send();
        words += reads(5);

        const bool isUnheard = fate == Late || fate == Lost || fate == LineLost;
        // After a refusal he must read the reason. Where no answer came in time it is the
        // time-out, even if the late one arrives afterwards. Otherwise it is the deed's own text.
        const char* truth = fate == Refused ? deed.refused : isUnheard ? "NetTimeOut" : deed.done;
        EXPECT_THAT(words, testing::HasSubstr(*truth ? game::textOf(truth) : ""));
        // For the unheard fates the state isn't checked: the server may well have done it, and
        // only the answer went missing.
        if (fate == Refused) EXPECT_FALSE(deed.isDone(*this));
        if (fate == Done || fate == Elsewhere) EXPECT_TRUE(deed.isDone(*this));
    }
};

TEST_P(DeedsTest, IsToldAndCanBeDoneAgain) {
    // Done comes once more at the end, to show that none of the fates before it keeps him from
    // doing it again.
    for (const Fate fate : {Done, Refused, Late, Lost, LineLost, Elsewhere, Done}) {
        if (fate == Refused && !GetParam().refuse) continue;
        SCOPED_TRACE(kFates[fate]);
        suffer(GetParam(), fate);
    }
}

// Neither of this nor of what he was buying.
TEST_P(DeedsTest, WhoLogsOutMeanwhileReadsNoMoreOfIt) {
    const GlobalEventListener listener;
    GetParam().undo(*this);
    std::set<std::int16_t> held;
    server.community.frames.onReply = [&](std::int16_t command, auto send) {
        const std::int16_t kOrders[] = {GetParam().command, kExchange};
        // Holds the answers to the deed and to the coin exchange. A set, so a repeated answer does
        // not count: size 2 means that the server has dealt with both when he logs out.
        std::ranges::count(kOrders, command) ? void(held.insert(command)) : send();
    };
    GetParam().start(*this);
    ItemModel::GetInstance().ReqExchangeCoin(1);
    ASSERT_TRUE(live(5, [&] { return held.size() == 2; }));
    engine::notices().post(REQUEST_LOGOUT_DIRECT);
    // As long as suffer allows for a time-out to be read, so a belated one would show up here.
    EXPECT_EQ(reads(20), "");
    EXPECT_TRUE(isOpen(UI_TYPE_LOGIN_CHOOSE));
}

// --- the deeds

// Two pieces of his first formation change places.
void saveFormation(DeedsTest& it) {
    openScreen(ways::Formations);
    it.seconds(0.6f);
    auto* slots =
        UIManager::GetInstance().GetUILayer(UI_TYPE_LAYOUT)->find<engine::ListView>("ListView_Layout");
    ASSERT_GT(slots->count(), 0) << "the client knows them";
    engine::Node& slot = *slots->item(0);
    // From a place on the board inside the slot to one on the screen, worked out anew at each
    // call, as the board may have moved meanwhile.
    const auto cell = [&](float x, float y) { return slot.find("node_ChessBoard")->worldFrom({x, y}); };
    it.tap(slot.worldFrom({10, 10}));
    it.seconds(0.6f);
    // The two taps pick opposite corners. The table below takes them for cells 0 and 29.
    it.tap(cell(37, 327));
    it.seconds(0.6f);
    it.tap(cell(277, 37));
    it.seconds(0.6f);
    it.tap(*slot.find("btn_Save"));
}

void switchFigures(DeedsTest& it) {
    openScreen(ways::Settings);
    it.seconds(0.6f);
    it.tap(*UIManager::GetInstance().GetUILayer(UI_TYPE_SETTINGS)->find("OpenInfo")->find("Toggle"));
    it.seconds(0.6f);
    it.press(UI_TYPE_SETTINGS, "ButtonClose");
}

// A reference into the server's own store: undo changes the formation there directly, and isDone
// sees what was really saved.
LogicSvc_LayoutOperation::ChessBoardLayout& formation(DeedsTest& it) {
    return it.server.community.formations.of(it.uin())[0];
}

// Each undo must also do no harm when nothing was done, since it runs before the first deed too.
const Deed kDeeds[] = {
    {"Formation", 16096, saveFormation, "successsavelayout",
     [](DeedsTest& it) { return formation(it).szLayout[0] != 7; },
     [](DeedsTest& it) {
         auto& cells = formation(it).szLayout;
         // Swaps only if the 7 has left cell 0; a second swap would bring about the very change
         // that is to be undone. The client is then asked to load the formations again, as it
         // knows nothing of a change made on the server.
         if (cells[0] != 7) std::swap(cells[0], cells[29]);
         LayoutModel::GetInstance().ReqLayoutInfo();
         it.wait(1);
     },
     "failsavelayout", [](DeedsTest& it, bool on) { it.server.community.formations.refuses = on; }},
    {"PublicFigures", 9915, switchFigures, "",
     [](DeedsTest& it) {
         // Asked anew, so that the value compared is not just what the switch has set in the
         // client.
         PlayerModel::GetInstance().ReqOpenInfo();
         it.wait(1);
         return it.me().iOpenInfo == 1;
     },
     [](DeedsTest& it) {
         PlayerModel::GetInstance().ReqSetOpenInfo(0);
         PlayerModel::GetInstance().ReqOpenInfo();
         it.wait(1);
     }},
};

// The name becomes part of the test's name, so it has to be unique and made of letters, digits or
// underscores.
INSTANTIATE_TEST_SUITE_P(All, DeedsTest, testing::ValuesIn(kDeeds),
                         [](const auto& deed) { return deed.param.name; });

}  // namespace
}  // namespace game
