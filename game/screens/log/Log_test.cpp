/*
 * Tests the log panel and the rich text by what lies in the scene after some frames. Layout waits
 * for a frame, so each change is followed by frames() before anything is read.
 */
#include <gmock/gmock.h>

#include "engine/scene/StageTest.h"
#include "engine/ui/Button.h"
#include "engine/ui/Ui.h"
#include "game/screens/log/DebugPanel.h"
#include "game/shell/widgets/KMHelper.h"

namespace game {
namespace {

using namespace engine;
using testing::ElementsAre;

struct LogTest : StageTest {
    LogTest() { open(); }

    // Gives the labels in the order of the scene. A text broken over two lines counts as two,
    // since each piece is a label of its own.
    static std::vector<std::string> shown() {
        std::vector<std::string> lines;
        for (LinkLable* label : km::KMHelper::findAllComponents<LinkLable>(stage().scene()))
            lines.push_back(label->text());
        return lines;
    }
    // The reference outlives the local owner because the scene has taken the view in.
    RichTextUI& view(float width) {
        auto view = make<RichTextUI>();
        view->setSize({width, 300});
        stage().scene()->add(view);
        return *view;
    }
};

TEST_F(LogTest, ThePanelKeepsTheLatest128Lines) {
    const auto info = make<DebugInfo>();
    info->hideDebugPanel();  // it isn't there yet
    // One line more than is kept. The levels run from -1 to 6, past both ends of the colours.
    for (int i = 1; i <= 129; ++i) info->addLog(i % 8 - 1, "line " + std::to_string(i));
    info->showDebugPanel();
    // Only warns. A second panel would double the number of labels counted below.
    info->showDebugPanel();
    frames(2);
    ASSERT_EQ(shown().size(), 128u);
    EXPECT_EQ(shown().front(), "line 2");
    EXPECT_EQ(shown().back(), "line 129");

    info->addLog(4, "line 130");
    frames(2);
    EXPECT_EQ(shown().size(), 128u);
    EXPECT_EQ(shown().front(), "line 3");
    auto* lines = km::KMHelper::findComponent<RichTextUI>(stage().scene());
    EXPECT_EQ(lines->inner().position().y, 0) << "the latest is in view";

    // Away from the end, the view must stop following. The new line pushes out one as high as
    // itself, so the position can be compared exactly.
    lines->jumpToTop();
    const float top = lines->inner().position().y;
    info->addLog(4, "line 131");
    frames(2);
    EXPECT_EQ(lines->inner().position().y, top) << "the reader isn't disturbed";

    // Closes the panel from inside its own button's click, the case in which the listener must not
    // be destroyed while it runs.
    info->setCloseListener([&] { info->hideDebugPanel(); });
    tap(*km::KMHelper::findComponent<Button>(stage().scene()));
    frames();
    EXPECT_FALSE(info->panel());
}

TEST_F(LogTest, TextsBreakWhereTheViewEnds) {
    RichTextUI& text = view(100);
    const auto say = [&](const char* what, int tag = 0) {
        text.pushBackElement({.tag = tag, .what = RichItemText{.text = what, .fontSize = 20}});
    };
    // Of the 100 there are 40 left, which hold two letters of 20; the other two open the next
    // line.
    say("军旗军");    // 60
    say("司令军长");  // two more fit
    frames(2);
    EXPECT_THAT(shown(), ElementsAre("军旗军", "司令", "军长"));
    text.clearAll();
    // Narrower than a single letter: each must still be placed, or the layout would never end.
    text.setSize({10, 300});
    say("炸弹");
    frames(2);
    EXPECT_THAT(shown(), ElementsAre("炸", "弹")) << "one character a line at least";

    text.clearAll();
    text.setSize({400, 300});
    say("0");
    say("3", 3);
    say("5", 5);
    // The text without a tag stays, and the one tagged 5 goes.
    text.showItemByTag(3);
    frames(2);
    EXPECT_THAT(shown(), ElementsAre("0", "3"));
    EXPECT_EQ(text.inner().size().height, 300) << "as high as the view";
}

TEST_F(LogTest, ALinkTellsWhereItLeads) {
    RichTextUI& text = view(400);
    std::string pressed;
    // A node without size or text goes first, to show that it neither breaks the layout nor gets
    // in the link's way.
    text.pushBackElement({.what = RichItemCustom{make<Node>()}});
    text.pushBackElement({.link = "replay:7", .what = RichItemText{.text = "再看一遍", .linkLine = 2}});
    text.addEventListenerRichText([&](const std::string& link) { pressed = link; });
    frames(2);
    tap(*km::KMHelper::findComponent<LinkLable>(&text));
    EXPECT_EQ(pressed, "replay:7");
}

}  // namespace
}  // namespace game
