/*
 * Follows broadcasts from BroadcastManager through the bar to the text that scrolls in it. The
 * first test checks textOf by itself, with its runs written out as one string. The others share a
 * fixture that hangs a bar in a scene, lets frames and a test clock go on together, and notes each
 * text that newly appears. Where the order of the manager matters more than the picture, the tests
 * take messages from it directly.
 */
#include <gmock/gmock.h>

#include "clocks/TestClock.h"
#include "game/models/broadcasts/BroadcastManager.h"
#include "game/notices/Mail.h"
#include "game/screens/broadcasts/BrocastLayer.h"
#include "game/screens/broadcasts/ScrollText.h"
#include "game/shell/screens/ScreenTest.h"

namespace game {
namespace {

using namespace std::chrono_literals;
using BrocastMsg::BrocastMessage;
using testing::ElementsAre;
using testing::IsEmpty;

BrocastMessage messageOf(std::string_view text, std::initializer_list<std::string_view> parameters = {}) {
    BrocastMessage message{.nSpeed = 2};
    message.set_szContent(text);
    for (const std::string_view parameter : parameters) message.add_astBroPara().set_szContent(parameter);
    return message;
}

// "<ff0000>Red" for letters in red.
std::string read(const BrocastMessage& message) {
    // Every run ends in "|" and only those that are not white name their colour, so two white runs
    // side by side still read as two: "a|b|".
    std::ostringstream words;
    for (const auto& run : textOf(message)) {
        const int colour = run.colour.r << 16 | run.colour.g << 8 | run.colour.b;
        if (colour != 0xFFFFFF)
            words << '<' << std::hex << std::setw(6) << std::setfill('0') << colour << '>';
        words << run.text << '|';
    }
    return words.str();
}

TEST(BroadcastTextTest, ParametersAndColours) {
    const std::string forty(40, 'x');
    const struct {
        std::string_view text;
        std::vector<std::string_view> parameters;
        std::string read;
    } cases[] = {
        {"Player {0} won {1} coins",
         {"Alexander_the_Great", "500"},
         "Player Alexander_the_G... won 500 coins|"},
        {"{0}{1}", {"abcdefghijklmno", "abcdefghijklmno"}, "abcdefghijklmno...abcdefghijklmno|"},
        {"{0} {0}", {"a"}, "a {0}|"},
        {"{2}", {"", "", forty}, forty + "|"},
        {"{1}{4}{", {"a"}, "{4}{|"},
        {"[ff0000]Red[-] and [0000ff]blue[-]", {}, "<ff0000>Red| and |<0000ff>blue|"},
        {"[zz]X[-]", {}, "<000000>X|"},
        {"[ff0000]no end[", {}, "<ff0000>no end[|"},
        {"x[y", {}, "x[y|"},
        // What players call themselves changes nothing
        {"{0} won [ff0000]a prize[-]", {"x[vip]"}, "x[vip] won |<ff0000>a prize|"},
        {"{0} beat {1}", {"{1}", "[ff0000]"}, "{1} beat [ff0000]|"},
        {"{2}", {"", "", "[00ff00]gold[-]"}, "<00ff00>gold|"},
        // Brackets out of order
        {"5]6 [ff0000]x[-]", {}, "5]6 |<ff0000>x|"},
        {"a[-]b[ff0000]c[-]", {}, "a|b|<ff0000>c|"},
    };
    for (const auto& row : cases) {
        BrocastMessage message = messageOf(row.text);
        for (const auto parameter : row.parameters) message.add_astBroPara().set_szContent(parameter);
        EXPECT_EQ(read(message), row.read) << row.text;
    }
    // The stored length is set outside its range on purpose: a negative one has to read as empty,
    // one beyond the content as the content alone. Parameter 2 is used because it is no name; as
    // parameter 0 a length of 300 would also be cut and given dots.
    for (const std::int16_t length : {-5, 300}) {
        BrocastMessage message = messageOf("<{2}>", {"", "", "abc"});
        message.astBroPara[2].nContentLen = length;
        EXPECT_EQ(read(message), length < 0 ? "<>|" : "<abc>|");
    }
}

// The bar hangs below a node of its own, so that a test can hide it through its parent as another
// screen would.
struct BroadcastTest : ScreenTest {
    BroadcastTest() {
        scene->add(home);
        home->add(bar);
        home->setPosition({500, 300});
    }

    // The high speed gets a text out of the way within a few frames, so the bar is free for the
    // next one. In a window of 600 it would start at 400 and stand at -400 after two steps.
    void add(std::string_view text, std::int16_t times, std::int16_t minutes = 0, std::int16_t speed = 400) {
        BrocastMessage message = messageOf(text);
        message.nTimes = times;
        message.nNumOfMinutes = minutes;
        message.nSpeed = speed;
        manager.AddBrocastDate(message);
    }
    // What runs through the bar within these seconds.
    std::vector<std::string> seen(int seconds) {
        std::vector<std::string> texts;
        // A second is thirty frames, after which the clock is moved on by as much, so what runs by
        // frames and what goes by the clock keep pace.
        for (; seconds > 0; --seconds, clock += 1s) {
            for (int frame = 0; frame < 30; ++frame) {
                frames(1);
                const auto* window = bar->find("Window");
                // A text counts once, in the frame where its node first stands in the window. The
                // visibility is asked first because a hidden bar has no children, and
                // children()[0] would then reach into an empty list.
                const bool isNew = bar->visible() && std::exchange(shown, window->children()[0].get()) !=
                                                         window->children()[0].get();
                // Forgotten while the bar is hidden, since the next text may be created at the
                // same address and would otherwise pass for the old one.
                if (!bar->visible()) shown = nullptr;
                if (isNew)
                    texts.push_back(engine::cast<engine::RichText>(window->children()[0]->children()[0].get())
                                        ->runs()[0]
                                        .text);
            }
        }
        return texts;
    }

    clocks::TestClock clock;
    BroadcastManager& manager = BroadcastManager::GetInstance();
    engine::Own<engine::Node> home = engine::make<engine::Node>();
    engine::Own<BrocastLayer> bar = engine::make<BrocastLayer>();
    const engine::Node* shown = nullptr;
};

TEST_F(BroadcastTest, EachIsShownAsOftenAsItSays) {
    // Three showings five minutes apart, so each stretch of about 300 seconds below holds exactly
    // one, and after the third there is nothing left.
    add("thrice", 3, 5);
    EXPECT_THAT(seen(300), ElementsAre("thrice"));
    // A whole day back, in milliseconds. The second showing must still come within the next 300
    // seconds and not wait for the clock to catch up.
    clock.set(clocks::TestClock::kNewYear - 24 * 3'600'000);  // the player sets his phone's back
    EXPECT_THAT(seen(300), ElementsAre("thrice"));
    EXPECT_THAT(seen(310), ElementsAre("thrice"));
    EXPECT_THAT(seen(1000), IsEmpty());
}

TEST_F(BroadcastTest, TheyTakeTurnsAndNoneStandsInTheWay) {
    add("a", 2);
    // Three of the five can never be shown: one has no speed and would block the bar for good, one
    // has no text, one has no showings left. The other two have to alternate as if those were not
    // there.
    add("stands still", 9, 0, 0);
    add("", 1);
    add("never", 0);
    add("b", 2);
    EXPECT_THAT(seen(30), ElementsAre("a", "b", "a", "b"));
    EXPECT_FALSE(bar->visible());
}

TEST_F(BroadcastTest, QueuedOnesWaitForThoseOfMatchesAndRanks) {
    const auto queue = [&](BroadcastManager::Queue queue, std::string_view text, std::int16_t times) {
        BrocastMessage message = messageOf(text);
        message.nTimes = times;
        message.nTimeGap = 6;
        manager.AddQueued(queue, message);
    };
    // Each call of TakeQueued is one letter, and "-" stands for a call that gave nothing.
    const auto ticks = [&](int count) {
        std::string heard;
        while (count-- > 0) {
            const auto message = manager.TakeQueued();
            heard += message ? message->text_szContent() : "-";
        }
        return heard;
    };
    queue(BroadcastManager::System, "s", 3);
    EXPECT_EQ(ticks(3), "s--");
    queue(BroadcastManager::Rank, "r", 1);
    queue(BroadcastManager::Match, "m", 2);
    // Matches go before ranks and ranks before the system's. The gap of 6 appears as three silent
    // ticks, and ticks taken by others do not count: after the first "s" come two dashes above,
    // then "mmr", then the third dash and the next "s".
    EXPECT_EQ(ticks(12), "mmr-s---s---");
    for (int i = 0; i < 40; ++i) queue(BroadcastManager::Match, "m", 1);
    EXPECT_EQ(ticks(32), std::string(31, 'm') + "-");

    queue(BroadcastManager::System, "s", 1);
    bar->showRepeatBrocast();
    EXPECT_TRUE(bar->visible());
}

TEST_F(BroadcastTest, WhileNobodyLooksTheyWait) {
    // Only the parent is hidden. The bar must then take nothing from the manager, or the single
    // showing would be used up unseen.
    home->setVisible(false);
    add("news", 1);
    EXPECT_THAT(seen(10), IsEmpty());
    home->setVisible(true);
    EXPECT_THAT(seen(10), ElementsAre("news"));
}

TEST_F(BroadcastTest, NotMoreThanThirtyOneWait) {
    for (int i = 0; i < 40; ++i) add("news", 1);
    int taken = 0;
    while (manager.TakeDue()) ++taken;
    EXPECT_EQ(taken, 31);
}

TEST_F(BroadcastTest, ItRunsAllTheWay) {
    const auto text = engine::make<ScrollText>(messageOf("news"), engine::Size{600, 40});
    engine::Ref ear;
    int told = 0;
    engine::notices().observe(&ear, NOTIFY_BROCAST_SHOW_FINISHED, [&told] { ++told; });
    scene->add(text);
    // The text starts at 400 and goes 2 units a frame. With a width of 100 this gives 251 frames;
    // the last one still finds it at -100, not yet beyond its width, and moves it to -102. The
    // notice is therefore due in the next frame that updates it.
    const int way = int((400 + text->children()[0]->size().width) / 2) + 1;
    frames(way);
    EXPECT_EQ(told, 0);
    text->setAutoScroll(false);
    frames(5);
    EXPECT_EQ(told, 0);
    text->setAutoScroll(true);
    frames(2);
    // Nobody removes the text here, so it may tell more than once.
    EXPECT_GT(told, 0);
}

}  // namespace
}  // namespace game
