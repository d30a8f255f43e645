// The frame of all screens: first a screen as they are written, then what holds for each of them.
#include <gmock/gmock.h>
#include <malloc.h>

#include "engine/draw/Canvas.h"
#include "engine/ui/ListView.h"
#include "engine/ui/Panel.h"
#include "engine/ui/TextField.h"
#include "game/shell/screens/AbstractLayer.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/ScreenTest.h"
#include "game/shell/screens/ways/Activities.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Home.h"
#include "game/shell/screens/ways/Items.h"
#include "game/shell/screens/ways/Players.h"
#include "game/shell/screens/ways/Settings.h"
#include "game/shell/widgets/CheckBoxGroup.h"
#include "game/shell/widgets/Grid.h"

#if defined(__SANITIZE_ADDRESS__)
// The address sanitizer replaces malloc with an allocator of its own, so memoryInUse() asks its
// runtime for the live bytes instead of mallinfo2.
extern "C" std::size_t __sanitizer_get_current_allocated_bytes();
#endif

namespace game {
namespace {

using namespace engine;
using testing::ElementsAre;

// --- friends on two tabs, a search, and a question before one is removed

class FriendRow : public engine::Panel {
public:
    FriendRow() {
        build(*this, {.layout = "Test/FriendRow.csb",
                      .widgets = {{"Text_name", &m_txtName}, {"Button_remove", &FriendRow::AskToRemove}}});
    }
    // Called again at each Fill(): text and callback are replaced together, so that a row which
    // has moved to another name also removes that other name.
    void SetData(std::string name, std::function<void()> remove) {
        m_txtName->setText(name);
        m_remove = std::move(remove);
    }

private:
    void AskToRemove() {
        MessageBoxUILayer::Ask("删除" + m_txtName->text() + "？", this, [this] { m_remove(); });
    }

    Text* m_txtName = nullptr;
    std::function<void()> m_remove;
};

class FriendsUILayer : public UIBaseLayer {
public:
    FriendsUILayer()
        : UIBaseLayer({.type = UI_TYPE_FRIEND},
                      {.layout = "Test/Friends.csb",
                       .widgets = {{"Node_tabs", &m_tabs},
                                   {"List", &m_list},
                                   {"Field_search", &m_search, &FriendsUILayer::Search},
                                   {"Button_close", &FriendsUILayer::Hide}}}) {}

private:
    // The boxes must be complete before this. The list test finds 200 rows straight after opening,
    // without a tap, so the first tab has to be shown from here, through ShowTab(0).
    void Start() override { m_tabs.finishAddBox(); }
    // The names are made anew, so what a search or a removal took away is back after a change of
    // tab. Tab 0 gets 200 names; another one gets three, 棋友0 to 棋友2.
    void ShowTab(int tab) {
        m_names.clear();
        for (int i = 0; i < (tab == 0 ? 200 : 3); ++i) m_names.push_back("棋友" + std::to_string(i));
        Fill();
    }
    // Brings the rows in line with m_names, row i for name i. The grid is sized first, because the
    // loop reads m_rows[i] for each name. The callbacks keep an index, which holds only until
    // m_names changes; therefore whatever changes the names must end with Fill().
    void Fill() {
        EnsureGridCount(m_list, m_rows, int(m_names.size()));
        for (std::size_t i = 0; i < m_names.size(); ++i)
            m_rows[i]->SetData(m_names[i], [this, i] {
                // With names 0, 1 and 2, removing i = 1 leaves 0 and 2; the refill then gives row
                // 1 the name 棋友2 and binds it to index 1 again.
                m_names.erase(m_names.begin() + std::ptrdiff_t(i));
                Fill();
            });
    }
    // Narrows the names that are left, in place: a shorter text afterwards brings none back, only
    // ShowTab does. An empty text is found in every name and so removes nothing.
    void Search(TextField& field, TextField::Edit) {
        std::erase_if(m_names, [&](auto& name) { return name.find(field.text()) == name.npos; });
        Fill();
    }

    km::TabCheckBoxGroup m_tabs{[this](int tab) { ShowTab(tab); }};
    ListView* m_list = nullptr;
    TextField* m_search = nullptr;
    std::vector<Own<FriendRow>> m_rows;
    std::vector<std::string> m_names;
};

// --- smaller ones

struct PopUp : UIBaseLayer {
    // Opened once per type, modal by default, and closed by a tap beside Sp_bg. The type can be
    // chosen so that a test may have it stand for another screen; without `told` it keeps quiet.
    explicit PopUp(eUIType type = UI_TYPE_ITEM_GET, std::vector<std::string>* told = nullptr)
        : UIBaseLayer({.type = type, .popUp = true, .bgNameForSideHide = "Sp_bg"},
                      {.layout = "Test/PopUp.csb"}),
          log(told) {}
    void Start() override { tell("start"); }
    void OnDestroy() override { tell("destroy"); }
    void tell(const char* what) {
        if (log) log->push_back(what);
    }
    std::vector<std::string>* log;
};

// The counterpart of PopUp that is not modal: touches beside its picture go on to what lies below.
// From here on the bare name Panel means this struct and hides engine::Panel, which the using
// directive brings in.
struct Panel : UIBaseLayer {
    explicit Panel(eUIType type = UI_TYPE_TASK)
        : UIBaseLayer({.type = type, .popUp = true, .showMask = false, .blockAllTouch = false},
                      {.layout = "Test/PopUp.csb"}) {}
};

// Stands for the kind that may be open several times. `modal` switches the mask and the blocking
// of touches together, and the log shows which of its three hooks ran and in what order.
struct Notice : AbstractLayer {
    explicit Notice(bool modal = true, std::vector<std::string>* told = nullptr)
        : AbstractLayer({.type = UI_TYPE_ABOUT, .popUp = true, .showMask = modal, .blockAllTouch = modal},
                        {.layout = "Test/PopUp.csb"}),
          log(told) {}
    void onCreate() override { tell("create"); }
    void onStart() override { tell("start"); }
    void onStop() override { tell("stop"); }
    void tell(const char* what) {
        if (log) log->push_back(what);
    }
    std::vector<std::string>* log;
};

struct ScreensTest : ScreenTest {
    // The files are written before a test opens its first screen. Their node names must match
    // those in the plans above, and the tests tap at their coordinates: the second tab, for
    // example, at {300, 600}.
    ScreensTest() {
        sceneFile("Test/Friends.csb", R"(<layout>
            <node name="Node_tabs"><checkbox w="90" h="40" x="200" y="600"/><checkbox w="90" h="40" x="300" y="600"/></node>
            <list name="List" x="100" y="100" w="400" h="300"/>
            <field name="Field_search" x="700" y="300" w="200" h="40"/>
            <button name="Button_close" x="1000" y="600" w="60" h="60"/></layout>)");
        sceneFile("Test/FriendRow.csb", R"(<panel w="400" h="50"><text name="Text_name"/>
            <button name="Button_remove" x="350" y="25" w="60" h="40"/></panel>)");
        sceneFile("Test/PopUp.csb", R"(<layout><image name="Sp_bg" w="600" h="400"/></layout>)");
    }

    std::vector<std::string> log;

    // Whether a tap there came through all screens.
    bool passes(Vec2 at) {
        // The listener hangs on the scene itself, so it hears the tap only if no screen above
        // swallows it. The tap is a real one and may close a screen on the way. The listener
        // refers to the local `heard` and must therefore be taken off before the return.
        bool heard = false;
        auto below = make<TouchListener>();
        below->began = [&](const Touch&) { return heard = true; };
        scene->listen(below);
        tap(at);
        scene->stopListening(below.get());
        return heard;
    }
};

TEST_F(ScreensTest, OnlyAModalOneTakesTheKeyboardAway) {
    const auto field = make<TextField>();
    scene->add(field);
    field->open();
    // Panel doesn't block touches, so the player may go on typing beside it; PopUp does, and ends
    // the editing.
    openScreen<Panel>();
    EXPECT_TRUE(field->editing());
    openScreen<PopUp>();
    EXPECT_FALSE(field->editing());
}

TEST_F(ScreensTest, OnlyATapThatBeganBesideItClosesAPopUp) {
    openScreen<PopUp>();
    // Sp_bg is 600 by 400 around {568, 320} and so reaches from x = 268 to 868: 568 lies in it,
    // 100 beside it.
    const Vec2 inside{568, 320}, beside{100, 320};
    finger(TouchPhase::Began, inside);
    // A finger that slips off the picture before it is lifted must not close the screen; where the
    // touch began decides.
    finger(TouchPhase::Ended, beside);
    EXPECT_TRUE(isOpen(UI_TYPE_ITEM_GET));
    tap(beside);
    EXPECT_FALSE(isOpen(UI_TYPE_ITEM_GET));
}

TEST_F(ScreensTest, AListWithTabsASearchAndAQuestion) {
    auto* friends = openScreen<FriendsUILayer>();
    ASSERT_TRUE(friends);
    auto& list = *find<ListView>(friends, "List");
    EXPECT_EQ(list.count(), 200);
    tap({300, 600});
    EXPECT_EQ(list.count(), 3);

    // The second tab holds 棋友0, 棋友1 and 棋友2, so item 1 asks about 棋友1. Once that is confirmed, 棋友2
    // has moved up into its row.
    tap(*find(list.item(1), "Button_remove"));
    const auto box = [] { return UIManager::GetInstance().GetUILayer(UI_TYPE_MESSAGE_BOX); };
    EXPECT_EQ(textOf(box()->find("Text_tips")), "删除棋友1？");
    tap(*box()->find("Button_ok"));
    EXPECT_EQ(list.count(), 2);
    EXPECT_EQ(textOf(find(list.item(1), "Text_name")), "棋友2");

    tap(*friends->find("Button_close"));
    // Let a frame pass before counting: neither the list nor the answered question may remain in
    // the scene.
    frames();
    EXPECT_TRUE(scene->children().empty());
}

TEST_F(ScreensTest, OneOfATypeIsOpenAtATime) {
    auto* first = openScreen<PopUp>(UI_TYPE_ITEM_GET, &log);
    // Created but not shown, it doesn't take the place of its type yet. Show() then fails, since
    // `first` is registered under the same type.
    auto second = createScreen<PopUp>(UI_TYPE_ITEM_GET, &log);
    EXPECT_FALSE(second->Show());
    // Hiding a screen that was never shown must not drop the entry of the other one, although both
    // have the same type.
    second->Hide();
    EXPECT_EQ(UIManager::GetInstance().GetUILayer(UI_TYPE_ITEM_GET), first);
    first->Hide();
    // The second Hide() must do nothing: the log below has a single "destroy" between the two
    // starts.
    first->Hide();
    EXPECT_TRUE(second->Show());
    EXPECT_THAT(log, ElementsAre("start", "destroy", "start"));
}

TEST_F(ScreensTest, WithoutTheirSceneFileTheyDontOpen) {
    // Overwrites the layout that the fixture wrote, before anything is opened. Both kinds of
    // screens must then fail without a trace in the scene or among the open screens.
    sceneFile("Test/PopUp.csb", "");
    EXPECT_FALSE(openScreen<PopUp>());
    EXPECT_FALSE(isOpen(UI_TYPE_ITEM_GET));
    EXPECT_FALSE(createScreen<Notice>());
    frames();
    EXPECT_TRUE(scene->children().empty());
}

// Stubborn ignores Hide() and so never leaves the lists itself; ClearAllUILayer has to take it out
// and still reach the others. The log belongs to the Notice alone, which is told to stop just
// once.
TEST_F(ScreensTest, CloseTogetherEvenIfOneWontGo) {
    struct Stubborn : Panel {
        void Hide() override {}
    };
    openScreen<Stubborn>();
    openScreen<PopUp>();
    openScreen<Notice>(true, &log);
    UIManager::GetInstance().ClearAllUILayer();
    EXPECT_FALSE(isOpen(UI_TYPE_TASK) || isOpen(UI_TYPE_ITEM_GET) || isOpen(UI_TYPE_ABOUT));
    EXPECT_THAT(log, ElementsAre("create", "start", "stop"));
}

TEST_F(ScreensTest, OneThatWentWithItsSceneIsClosed) {
    openScreen<PopUp>(UI_TYPE_ITEM_GET, &log);
    // Opens another scene without hiding the screen first. The screen goes with the old scene,
    // hears OnDestroy once, and its type is free again for the last line.
    frame({1136, 640});
    EXPECT_FALSE(isOpen(UI_TYPE_ITEM_GET));
    EXPECT_THAT(log, ElementsAre("start", "destroy"));
    EXPECT_TRUE(openScreen<PopUp>());
}

TEST_F(ScreensTest, SeveralOfTheSecondKind) {
    auto first = createScreen<Notice>(true, &log);
    EXPECT_TRUE(first->Show());
    // The same object can't be shown twice, though a second Notice can be opened beside it.
    EXPECT_FALSE(first->Show());
    EXPECT_TRUE(openScreen<Notice>());
    // Of several with one type, the lookup gives the one that was shown first.
    EXPECT_EQ(UIManager::GetInstance().GetUILayer(UI_TYPE_ABOUT), first.get());
    first->Hide();
    first->Hide();
    EXPECT_THAT(log, ElementsAre("create", "start", "stop"));
}

TEST_F(ScreensTest, APageLivesInThePanelOfAnotherScreen) {
    constexpr int kTag = 101;
    // Holds the picture for the whole test, as the pages are hung into it and taken out again.
    const Own<Node> panel(openScreen<Panel>()->find("Sp_bg"));
    for (const bool together : {false, true}) {
        auto page = createScreen<PopUp>(UI_TYPE_ACTIVITY_CHARGE, &log);
        EXPECT_TRUE(page->ShowIn(panel.get(), kTag));
        EXPECT_EQ(panel->childByTag(kTag), page.get());
        EXPECT_TRUE(page->find("Sp_bg"));
        EXPECT_EQ(page->position(), Vec2{});
        EXPECT_FALSE(isOpen(UI_TYPE_ACTIVITY_CHARGE)) << "it is no screen of its own";
        // Gives up the test's own hold, so that only the panel keeps the page. Both ways out, by
        // its own Hide() and with all children of the panel, must then end it with one "destroy".
        // The exchange empties the log for the second round.
        page = nullptr;
        together ? panel->removeAllChildren() : cast<Screen>(panel->childByTag(kTag))->Hide();
        frames();
        EXPECT_THAT(std::exchange(log, {}), ElementsAre("start", "destroy"));
    }
}

TEST_F(ScreensTest, TouchesOnFramesOfAllShapes) {
    for (const Size pixels : {Size{1136, 640}, Size{1920, 1080}, Size{1024, 768}}) {
        SCOPED_TRACE(pixels.width);
        const auto beside = Vec2{100, 320};

        // Each frame() opens a new scene, so that no screen of the part before catches the taps.
        // The middle of the picture is measured once and serves the other screens too, as they
        // share the layout.
        frame(pixels);
        const Vec2 panel = middle(*openScreen<Panel>()->find("Sp_bg"));
        EXPECT_NEAR(panel.y, stage().size().height / 2, 1);
        EXPECT_FALSE(passes(panel));
        // Half of 600 by 400 is 300 by 200: one unit inside the corner is still caught, one unit
        // beyond the right edge goes through.
        EXPECT_FALSE(passes(panel + Vec2{299, 199}));
        EXPECT_TRUE(passes(panel + Vec2{301, 0}));

        frame(pixels);
        openScreen<PopUp>();
        EXPECT_FALSE(passes(panel));
        EXPECT_TRUE(isOpen(UI_TYPE_ITEM_GET));
        // This one tap does two things: it is swallowed, and it closes the pop-up.
        EXPECT_FALSE(passes(beside)) << "it blocks all touches";
        EXPECT_FALSE(isOpen(UI_TYPE_ITEM_GET)) << "closed by the tap";

        frame(pixels);
        openScreen<Notice>(false);
        EXPECT_FALSE(passes(panel));
        EXPECT_TRUE(passes(beside));
        EXPECT_TRUE(isOpen(UI_TYPE_ABOUT));
        // Now two are open, the modal one on top. The first tap beside it is swallowed and closes
        // it; the second meets only the lower one, which lets touches beside it through.
        openScreen<Notice>(true);
        EXPECT_FALSE(passes(panel));
        EXPECT_FALSE(passes(beside)) << "modal";
        EXPECT_TRUE(passes(beside)) << "closed, and the one below keeps nothing";
    }
}

TEST_F(ScreensTest, PopUpsFollowTheFrameAndTheUprightTable) {
    const Node& below = *openScreen<Panel>()->find("Sp_bg");
    // From here on the flip variant is played, until the end of the test. The first screen was
    // opened before that, the second after it, and only the second is expected to be turned.
    const Playing upright(Play::FlipVariant);
    const Node& above = *openScreen<PopUp>()->find("Sp_bg");
    for (const Size pixels : {Size{1024, 768}, Size{2560, 1080}, Size{1280, 800}}) {
        // Changes the frame under screens that are already open, without a new scene, so they have
        // to move by themselves. On 1024 by 768 the stage is 852 units high and the middle lies at
        // 426.
        stage().setFrame(pixels);
        const Vec2 centre{568, stage().size().height / 2};
        EXPECT_NEAR(middle(above).y, centre.y, 0.1f) << pixels.width;
        EXPECT_NEAR(middle(below).y, centre.y, 0.1f) << pixels.width;
        EXPECT_EQ(above.rotation(), 270);
    }
}

TEST_F(ScreensTest, AWidePanelFitsTheUprightTable) {
    // Makes the picture wider than the stage is high, then lets the screen place itself. Its box
    // is measured in height, because a picture turned by 270 degrees has its width standing
    // upright.
    const auto widthOf = [](PopUp& screen) {
        engine::Node& panel = *screen.find("Sp_bg");
        panel.setSize({1000, 400});
        panel.setAnchor({0.5f, 0.5f});
        screen.SetLand(isPlayed(Play::FlipVariant));
        return panel.box().height;
    };
    EXPECT_EQ(widthOf(*openScreen<PopUp>()), 400);
    // Frees the type; otherwise the second PopUp could not be opened.
    UIManager::GetInstance().ClearAllUILayer();
    const Playing upright(Play::FlipVariant);
    const float width = widthOf(*openScreen<PopUp>());
    // Unturned, the box keeps its 400. Turned, 1000 units would not fit into a height of 640, so
    // the picture must shrink, yet to no less than 590.
    EXPECT_LT(width, stage().size().height);
    EXPECT_GT(width, stage().size().height - 50);
}

TEST_F(ScreensTest, TheLoginIsRenewedForTheSakeOfOpenScreens) {
    openScreen<PopUp>();
    EXPECT_FALSE(UIManager::GetInstance().RenewsLogin());
    // One open screen with the flag is enough; the PopUp below it leaves the flag at its default.
    // Once the one with the flag is hidden, nothing asks for the renewal any more.
    auto* home = openScreen<UIBaseLayer>(Screen::Manner{.type = UI_TYPE_HOME, .foregroundAutoLogin = true});
    EXPECT_TRUE(UIManager::GetInstance().RenewsLogin());
    home->Hide();
    EXPECT_FALSE(UIManager::GetInstance().RenewsLogin());
}

TEST_F(ScreensTest, WhatLiesBelowAWholeScreenIsNotDrawn) {
    // Counts the calls to draw() in place of painting, which shows whether the stage left the node
    // out.
    struct Drawn : Node {
        int times = 0;
        void draw(Canvas&, const Transform&, Colour) override { ++times; }
    };
    sceneFile("Test/Whole.csb",
              R"(<layout w="100%" h="100%"><image name="Felt" x="50%" y="50%" w="100%" h="100%"/></layout>)");
    struct Whole : UIBaseLayer {
        Whole() : UIBaseLayer({.type = UI_TYPE_HOME}, {.layout = "Test/Whole.csb"}) {}
    };
    for (const Size pixels : {Size{1136, 640}, Size{1024, 768}, Size{2560, 1080}}) {
        SCOPED_TRACE(pixels.width);
        frame(pixels);
        const auto canvas = makePictureCanvas(pixels);
        const auto below = make<Drawn>(), above = make<Drawn>();
        // Compares the count before and after one drawing, so that earlier drawings don't matter.
        const auto isSeen = [&](const Own<Drawn>& node) {
            const int before = node->times;
            stage().draw(*canvas);
            return node->times > before;
        };
        // The order of opening is the order of the layers: one node below the whole screen, one
        // above it.
        openScreen<Panel>()->add(below);
        Whole& whole = *openScreen<Whole>();
        openScreen<PopUp>()->add(above);
        EXPECT_FALSE(isSeen(below));
        EXPECT_TRUE(isSeen(above));

        Node& felt = *whole.find("Felt");
        felt.setOpacity(200);
        EXPECT_TRUE(isSeen(below)) << "it shines through";
        felt.setOpacity(255);
        // Moved by 300 units, the screen leaves a strip at the left uncovered, so what is below
        // must be drawn again.
        whole.setPosition({300, 0});
        EXPECT_TRUE(isSeen(below)) << "it still slides in";
        whole.setPosition({});
        whole.setVisible(false);
        EXPECT_TRUE(isSeen(below));
        whole.setVisible(true);
        EXPECT_FALSE(isSeen(below));
        whole.Hide();
        EXPECT_TRUE(isSeen(below));
    }
}

TEST_F(ScreensTest, MoneyTexts) {
    // Up to 100000 the number is written in full, negative ones included. Above that it is cut to
    // whole ten thousands, not rounded: 987654321 gives 98765.
    const std::pair<std::int64_t, const char*> cases[] = {
        {-5, "-5"}, {100000, "100000"}, {100001, "10万"}, {987654321, "98765万"}};
    for (const auto& [amount, text] : cases) EXPECT_EQ(UIManager::FormatMoneyText(amount), text);
}

std::size_t memoryInUse() {
#if defined(__SANITIZE_ADDRESS__)
    return __sanitizer_get_current_allocated_bytes();
#else
    return mallinfo2().uordblks;
#endif
}

TEST_F(ScreensTest, LeaveNothingBehind) {
#if defined(__SANITIZE_ADDRESS__)
    // Fewer rounds, since each one takes longer under the sanitizer.
    constexpr int kTimes = 500;
#else
    constexpr int kTimes = 10000;
#endif
    const auto openAndClose = [&](int times) {
        for (int i = 0; i < times; ++i) {
            openScreen<PopUp>()->Hide();
            openScreen<Notice>()->Hide();
            frames();
        }
    };
    // The first rounds fill what is kept for good, such as caches, so that it isn't counted as
    // lost.
    openAndClose(50);
    const std::size_t before = memoryInUse();
    openAndClose(kTimes);
    // Over 10000 rounds 4096 bytes are less than half a byte a round, over 500 about eight, so
    // even a small loss in each round goes over the limit.
    EXPECT_LT(memoryInUse(), before + 4096);
}

}  // namespace
}  // namespace game
