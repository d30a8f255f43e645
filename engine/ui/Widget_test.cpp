/*
 * Plays finger touches against widgets on a test stage and compares what their handlers heard, in
 * order, with what was expected. Most tests put a widget at {200, 100}, drive it with tap or
 * finger, and read the shared list heard, which watch fills. The later ones cover check boxes,
 * sliders, web pages and the free functions that take a node which may be null or of another kind.
 */
#include "engine/ui/Widget.h"

#include "engine/media/Device.h"
#include "engine/scene/StageTest.h"
#include "engine/ui/Button.h"
#include "engine/ui/CheckBox.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"
#include "engine/ui/WebView.h"

namespace engine {
namespace {

using testing::ElementsAre;

struct WidgetTest : StageTest {
    // The place is the widget's middle, since Widget anchors itself there: at {200, 100} the usual
    // size covers x from 150 to 250 and y from 80 to 120. The local handle ends here, so the
    // returned reference relies on the parent keeping the widget.
    template <class Kind>
    static Kind& put(Node& parent, Vec2 at, Size size = {100, 40}) {
        auto widget = make<Kind>();
        widget->setSize(size);
        widget->setPosition(at);
        parent.add(widget);
        return *widget;
    }

    // Writes down what a widget hears.
    void watch(Widget& widget, const std::string& name) {
        // Replaces both handlers the widget had. With both set, the list also shows that the touch
        // handler comes before the click.
        widget.onClick([this, name](Widget&) { heard.push_back(name + " click"); });
        widget.onTouch([this, name](Widget&, TouchPhase phase) {
            // Indexed by the phase, so the order must be that of TouchPhase.
            constexpr const char* kNames[] = {" began", " moved", " ended", " cancelled"};
            heard.push_back(name + kNames[int(phase)]);
        });
    }

    std::vector<std::string> heard;
};

TEST_F(WidgetTest, APressIsAClickOnlyWhenTheFingerLiftsInside) {
    struct Case {
        const char* name;
        std::vector<Vec2> way;  // down, moves, up
        std::vector<std::string> heard;
    };
    const Case cases[] = {
        {"inside", {{200, 100}, {210, 100}}, {"b began", "b ended", "b click"}},
        {"leaves", {{200, 100}, {400, 100}, {400, 100}}, {"b began", "b moved", "b cancelled"}},
        {"comes back",
         {{200, 100}, {400, 100}, {200, 100}, {200, 100}},
         {"b began", "b moved", "b moved", "b ended", "b click"}},
        {"from outside", {{400, 100}, {200, 100}, {200, 100}}, {}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        // The cases share one fixture, so each starts with an empty list.
        heard.clear();
        watch(put<Button>(open(), {200, 100}), "b");
        finger(TouchPhase::Began, c.way.front());
        // Leaves out the first and last points, which go to Began and Ended. A way of two points
        // has no move at all, and one of three has a single move.
        for (std::size_t i = 1; i + 1 < c.way.size(); ++i) finger(TouchPhase::Moved, c.way[i]);
        finger(TouchPhase::Ended, c.way.back());
        EXPECT_EQ(heard, c.heard);
    }
}

TEST_F(WidgetTest, LooksPressedOnlyWhileTheFingerIsOnIt) {
    Button& button = put<Button>(open(), {200, 100});
    finger(TouchPhase::Began, {200, 100});
    EXPECT_TRUE(button.pressed());
    finger(TouchPhase::Moved, {400, 100});
    EXPECT_FALSE(button.pressed());
    finger(TouchPhase::Moved, {200, 100});
    EXPECT_TRUE(button.pressed());
    // Cancelled while still inside, so it is the phase and not the place that ends the pressed
    // look.
    finger(TouchPhase::Cancelled, {200, 100});
    EXPECT_FALSE(button.pressed());
}

TEST_F(WidgetTest, OnlyAnEnabledTouchableWidgetHearsTouches) {
    Scene& scene = open();
    Widget& plain = put<Widget>(scene, {200, 100});
    // No handler is set and setTouchable was not called, so touchable() comes out false.
    EXPECT_FALSE(plain.touchable()) << "nobody would hear";
    watch(plain, "w");
    plain.setTouchable(false);
    tap({200, 100});
    // Touchable again before it is disabled, so that the second tap is stopped by setEnabled
    // alone.
    plain.setTouchable(true);
    plain.setEnabled(false);
    tap({200, 100});
    // Called from code, a click is held back as well, since click() checks enabled_ itself.
    plain.click();
    EXPECT_THAT(heard, ElementsAre());
    plain.setEnabled(true);
    tap({200, 100});
    EXPECT_THAT(heard, ElementsAre("w began", "w ended", "w click"));
}

TEST_F(WidgetTest, WidgetsComeBeforeTheirScreenAndKeepWhatTheySwallow) {
    Scene& scene = open();
    auto listener = make<TouchListener>();
    // Claims a touch wherever it lands, so only a widget that swallows the press can keep it from
    // the screen.
    listener->began = [this](const Touch&) {
        heard.push_back("screen");
        return true;
    };
    scene.listen(listener);
    Button& button = put<Button>(scene, {200, 100});
    watch(button, "b");

    tap({200, 100});
    EXPECT_THAT(heard, ElementsAre("b began", "b ended", "b click"));
    heard.clear();
    // Takes effect at the next press, because claim copies the setting to the listener each time.
    button.setSwallow(false);
    tap({200, 100});
    // The screen comes second: the widget is asked first and then lets the press through.
    EXPECT_THAT(heard, ElementsAre("b began", "screen", "b ended", "b click"));
    heard.clear();
    tap({500, 100});
    EXPECT_THAT(heard, ElementsAre("screen"));
}

// A screen that closes itself is the usual case; the handlers go on using it until the frame ends.
TEST_F(WidgetTest, AHandlerMayRemoveTheWidgetAndItself) {
    Scene& scene = open();
    auto screen = make<Node>();
    scene.add(screen);
    Button& button = put<Button>(*screen, {200, 100});
    // Removes the button's parent in the middle of a press; feel still goes on to the click after
    // this handler returns.
    button.onTouch([&](Widget&, TouchPhase phase) {
        if (phase == TouchPhase::Ended) screen->removeFromParent();
    });
    // Clears both handlers while one of them is running, then still uses its captured this, which
    // must therefore outlive the assignment.
    button.onClick([this](Widget& widget) {
        widget.onClick(nullptr);
        widget.onTouch(nullptr);
        heard.push_back(widget.name() + "clicked");
    });
    // Held weakly, so that once the local handle is dropped and frames have run, it shows whether
    // anything still keeps the screen.
    const Weak<Node> gone = screen;
    tap({200, 100});
    screen = nullptr;
    frames();
    EXPECT_FALSE(gone);
    // The button was given no name, so only the word itself is left.
    EXPECT_THAT(heard, ElementsAre("clicked"));
}

TEST_F(WidgetTest, StillHearsTouchesAfterItWasTakenOffStageAndPutBack) {
    Scene& scene = open();
    // A handle of its own keeps the button alive between removeFromParent and add.
    const Own<Button> button(&put<Button>(scene, {200, 100}));
    watch(*button, "b");
    finger(TouchPhase::Began, {200, 100});
    button->removeFromParent();
    // The finger lifts while the button is off stage. Coming back on must clear the press, which
    // onEnter does.
    finger(TouchPhase::Ended, {200, 100});
    scene.add(button);
    EXPECT_FALSE(button->pressed());
    heard.clear();
    tap({200, 100});
    EXPECT_THAT(heard, ElementsAre("b began", "b ended", "b click"));
}

TEST_F(WidgetTest, ACheckBoxTellsWhatThePlayerDidAndNothingElse) {
    CheckBox& box = put<CheckBox>(open(), {200, 100});
    std::vector<bool> changes;
    box.onChange([&](CheckBox&, bool selected) { changes.push_back(selected); });
    // Set from code, this is not told to onChange: the first entry is the false of the first tap,
    // which turns the box off again.
    box.setSelected(true);
    tap(box);
    tap(box);
    EXPECT_THAT(changes, ElementsAre(false, true));
    EXPECT_TRUE(box.selected());
}

TEST_F(WidgetTest, ATabShowsItsOwnPictureInPlaceOfTheBox) {
    CheckBox& tab = put<CheckBox>(open(), {200, 100});
    tab.setTab(true);
    auto label = make<Text>("邮件");
    auto mark = make<Image>();
    tab.add(label);
    tab.add(mark);
    EXPECT_FALSE(mark->visible());
    tap(tab);
    EXPECT_TRUE(mark->visible());
    // The picture follows the selection when code changes it, too, while the label stays visible
    // throughout.
    tab.setSelected(false);
    EXPECT_FALSE(mark->visible());
    EXPECT_TRUE(label->visible());

    // With a tick set, the image no longer follows the selection. The box is off here, so two taps
    // turn it on and off again, and a picture that still followed would end up hidden.
    tab.setTick("a tick");
    mark->setVisible(true);
    tap(tab);
    tap(tab);
    EXPECT_TRUE(mark->visible()) << "a sign of its own, beside the tick";
}

TEST_F(WidgetTest, ASliderTellsTheReleaseFromTheRest) {
    Slider& slider = put<Slider>(open(), {200, 100});
    std::vector<std::pair<float, bool>> slides;
    // Rounded so that the floats can be compared exactly.
    slider.onSlide(
        [&](Slider& moved, bool released) { slides.emplace_back(std::round(moved.percent()), released); });
    // The slider runs from x 150 to 250, so 175 gives 25 percent and 200 gives 50. The move to 900
    // stops at 100, though the finger has left the widget.
    finger(TouchPhase::Began, {175, 100});
    finger(TouchPhase::Moved, {200, 100});
    finger(TouchPhase::Moved, {900, 300});
    finger(TouchPhase::Ended, {900, 300});
    // The release is told even though the value has not changed since the last move.
    EXPECT_THAT(slides, ElementsAre(std::pair(25.f, false), std::pair(50.f, false), std::pair(100.f, false),
                                    std::pair(100.f, true)));
}

TEST_F(WidgetTest, AWebPageIsShownWhileItsWidgetIsOnStage) {
    const RecordedDevice& device = recordDevice();
    Scene& scene = open();
    auto page = make<WebView>();
    // Off stage this shows nothing yet; the page appears when the widget is added.
    page->open("https://example.com/rules");
    EXPECT_EQ(device.page, "");
    scene.add(page);
    EXPECT_EQ(device.page, "https://example.com/rules");
    page->removeFromParent();
    EXPECT_EQ(device.page, "");
    useDevice(nullptr);
}

TEST_F(WidgetTest, ShortWordsTakeAMissingNodeAndOneOfAnotherKind) {
    Scene& scene = open();
    auto plain = make<Node>();
    plain->setName("plain");
    scene.add(plain);
    // Empties the list of missing names, so that the check below counts only what this test looks
    // up.
    takeMissingNames();
    // Three cases: a node that is no widget, a name that is not there, and a search from no root.
    // Each call must do nothing, and the readers must give an empty text and false.
    for (Node* node : {find(&scene, "plain"), find(&scene, "nowhere"), find(nullptr, "plain")}) {
        setText(node, "text");
        setPicture(node, "picture.png");
        setPercent(node, 50);
        setSelected(node, true);
        setEnabled(node, false);
        onClick(node, [](Widget&) { FAIL(); });
        show(node, true);
        EXPECT_EQ(textOf(node), "");
        EXPECT_FALSE(isSelected(node));
    }
    EXPECT_EQ(find<Button>(&scene, "plain"), nullptr);
    // Only the failed search from a real root is noted; neither the null root nor the node of the
    // wrong kind adds a name. Taking the list empties it, as the next line shows.
    EXPECT_THAT(takeMissingNames(), ElementsAre("nowhere"));
    EXPECT_THAT(takeMissingNames(), ElementsAre());
}

}  // namespace
}  // namespace engine
