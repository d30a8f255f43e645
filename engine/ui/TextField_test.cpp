/*
 * Drives a field on a test stage through taps, finger moves and calls to the keyboard, then
 * compares its text, selection and events. The fixture's scene holds the field, and put() adds
 * further widgets to it. The cases cover the length limit, editing at the caret, touch selection,
 * the moment of closing and the raising of the stage.
 */
#include "engine/ui/TextField.h"

#include <gmock/gmock.h>

#include "engine/media/Device.h"
#include "engine/scene/StageTest.h"
#include "engine/ui/Button.h"

namespace engine {
namespace {

using testing::ElementsAre;

struct TextFieldTest : StageTest {
    Scene& scene = open();
    TextField& field = put<TextField>({200, 40});
    // The keyboard is not part of the fixture, so a cover set by one test is taken away here.
    ~TextFieldTest() override { keyboard().cover(0); }

    template <class Kind>
    Kind& put(Vec2 at) {
        const auto widget = make<Kind>();
        widget->setSize({300, 40});
        widget->setPosition(at);
        scene.add(widget);
        return *widget;
    }
    // In front of so many characters of the text.
    Vec2 gap(std::string_view before) const {
        // Measures the text in front of the gap, which fits a field whose text begins at its left
        // edge.
        return field.worldFrom({measureText(before, field.style()).width, field.size().height / 2});
    }
};

TEST_F(TextFieldTest, TakesWhatIsTypedUpToItsLength) {
    std::vector<TextField::Edit> edits;
    field.onEdit([&](TextField&, TextField::Edit edit) { edits.push_back(edit); });
    field.setMaxLength(3);
    tap(field);
    keyboard().type("你好");
    // One of these three still fits behind the first two, and the next call adds nothing. That is
    // why the events hold two insertions for three calls.
    keyboard().type("吗朋友");
    keyboard().type("啊");
    EXPECT_EQ(field.text(), "你好吗");
    keyboard().erase();
    EXPECT_EQ(field.text(), "你好");
    // Leaving the stage closes the keyboard, which brings the final Ended.
    field.removeFromParent();
    EXPECT_FALSE(keyboard().isOpen());
    using enum TextField::Edit;
    EXPECT_THAT(edits, ElementsAre(Began, Inserted, Inserted, Deleted, Ended));
}

TEST_F(TextFieldTest, IsEditedAtItsCaret) {
    using enum CaretStep;
    const auto step = [](CaretStep to, bool selects = false) {
        return [=] { keyboard().move(to, selects); };
    };
    const auto type = [](std::string text) { return [=] { keyboard().type(text); }; };
    const auto erase = [] { keyboard().erase(); };
    // Each case lists steps to carry out in order and the text expected after them. Composed
    // letters are not part of text() until they are typed.
    const struct {
        std::vector<std::function<void()>> edits;
        const char* text;
    } cases[] = {
        {{type("!")}, "司令军长!"},
        {{step(Left), step(Left), type("、")}, "司令、军长"},
        {{step(Left), erase}, "司令长"},
        {{step(Start), erase, step(Right), type("-")}, "司-令军长"},
        {{step(Left, true), step(Left, true), type("师长")}, "司令师长"},
        {{step(Left, true), step(Left, true), step(Left), type("、")}, "司令、军长"},
        {{step(Start), step(End, true), erase}, ""},
        {{type("\r\n炸弹")}, "司令军长 炸弹"},
        {{[] { keyboard().compose("zha"); }}, "司令军长"},
        {{[] { keyboard().compose("zha"); }, type("炸")}, "司令军长炸"},
    };
    for (const auto& [edits, text] : cases) {
        // setText puts the caret at the end, so each case starts behind the last character.
        field.setText("司令军长");
        field.open();
        for (const auto& edit : edits) edit();
        EXPECT_EQ(field.text(), text);
        field.close();
    }
}

TEST_F(TextFieldTest, AFingerPutsTheCaretAndSelects) {
    field.setText("司令军长");
    tap(gap("司令"));
    keyboard().type("、");
    EXPECT_EQ(field.text(), "司令、军长");
    // The press sets anchor and caret behind the first character; the drag takes the caret two
    // characters on, and those two are selected.
    finger(TouchPhase::Began, gap("司"));
    finger(TouchPhase::Moved, gap("司令、"));
    finger(TouchPhase::Ended, gap("司令、"));
    EXPECT_EQ(keyboard().selection(), "令、");
}

TEST_F(TextFieldTest, APressElsewhereClosesItOnceItsClickIsHeard) {
    Button& send = put<Button>({700, 40});
    std::string sent;
    // Records whether the field is still being edited at the moment the click is heard.
    send.onClick([&](Widget&) { sent = field.editing() ? field.text() : "closed too early"; });
    tap(field);
    EXPECT_TRUE(field.editing());
    // A second tap on the field is no press elsewhere, so editing goes on.
    tap(field);
    EXPECT_TRUE(field.editing());
    keyboard().type("开局吧");
    tap(send);
    EXPECT_EQ(sent, "开局吧");
    EXPECT_FALSE(field.editing());

    send.onClick([&](Widget&) { field.open(); });
    tap(send);
    EXPECT_TRUE(field.editing()) << "the press that opened it is none elsewhere";
}

TEST_F(TextFieldTest, StaysAboveThePhonesKeyboard) {
    const float covered = stage().frame().height / 2;
    const auto lowestPixel = [&] { return (stage().toFrame() * field.toWorld())({0, 0}).y; };
    const float before = lowestPixel();
    tap(field);
    keyboard().cover(covered);
    seconds(1);
    // Frame coordinates grow downward, so a smaller y means that the field stands above the
    // covered half.
    EXPECT_LT(lowestPixel(), stage().frame().height - covered);
    tap(field);  // where it is now
    EXPECT_TRUE(field.editing());
    field.close();
    seconds(1);
    EXPECT_NEAR(lowestPixel(), before, 0.1f);

    field.setPosition({200, 600});
    field.open();
    seconds(1);
    // The frame's upper edge still meets the stage's top, so the stage was not raised although the
    // cover remains.
    EXPECT_NEAR(stage().worldFrom({0, 0}).y, stage().size().height, 0.1f) << "it is high enough";
}

}  // namespace
}  // namespace engine
