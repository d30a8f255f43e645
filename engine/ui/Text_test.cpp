/*
 * Checks the measured sizes of texts and rich texts, the digits a label keeps, and a panel's row.
 * At font size 20 each character of the words used here is 20 wide, which gives the expected
 * numbers.
 */
#include "engine/ui/Text.h"

#include "engine/scene/StageTest.h"
#include "engine/ui/DigitLabel.h"
#include "engine/ui/Panel.h"
#include "engine/ui/RichText.h"

namespace engine {
namespace {

struct TextTest : StageTest {};

TEST_F(TextTest, MeasuresAtOnceAndWrapsInItsArea) {
    Text text("军旗", 20);
    const Size two = text.size();
    EXPECT_FLOAT_EQ(two.width, 40);
    text.setText("军旗军旗");
    EXPECT_FLOAT_EQ(text.size().width, 80);
    EXPECT_EQ(text.size().height, two.height);

    text.setSize({50, 0});
    // Two characters take 40 of the 50; a third would need 60, so four characters make two lines.
    EXPECT_EQ(text.size(), (Size{50, 2 * two.height}));
    EXPECT_FLOAT_EQ(text.lineSize().width, 80);
    text.setSize(text.lineSize());
    EXPECT_EQ(text.size(), (Size{80, two.height})) << "exactly its own width is enough";
    text.setSize({});
    text.setText("");
    // An empty text has no width but keeps the height of one line.
    EXPECT_EQ(text.size(), (Size{0, two.height}));
}

TEST_F(TextTest, ADigitLabelLeavesOutWhatIsNoDigit) {
    DigitLabel label("x1,250 金");
    EXPECT_EQ(label.text(), "1250");
}

TEST_F(TextTest, RunsStandOnOneLineInAFittedSize) {
    RichText line({.size = 20});
    line.addRun({{255, 0, 0}, "红方"});
    line.addRun({.text = "胜", .size = 30});
    // Two characters at 20 and one at 30: 40 + 30 = 70.
    EXPECT_FLOAT_EQ(line.size().width, 70);
    line.setSize({200, 50});
    line.clear();
    // A size that was given outlasts the removal of the runs.
    EXPECT_EQ(line.size(), (Size{200, 50}));
}

// A row of texts whose panel grows with them, as toasts in several colours are built.
TEST_F(TextTest, APanelPlacesItsChildrenInARow) {
    Panel panel;
    panel.setFlow(Flow{.way = Flow::Way::Across, .gap = 5});
    for (const char* word : {"红方", "获胜"}) {
        auto text = make<Text>(word, 20);
        panel.add(text);
        panel.setSize({panel.size().width + text->size().width, text->size().height});
    }
    const float height = panel.size().height;
    EXPECT_EQ(panel.children()[0]->box(), (Rect{0, 0, 40, height}));
    // The first text ends at 40 and the gap adds 5. The panel's own width, 80, leaves the gap out.
    EXPECT_EQ(panel.children()[1]->box(), (Rect{45, 0, 40, height}));
}

}  // namespace
}  // namespace engine
