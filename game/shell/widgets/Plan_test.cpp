// Plans of nodes, the cells of a grid, and what follows the frame's shape.
#include "game/shell/widgets/Plan.h"

#include <gmock/gmock.h>

#include "engine/assets/Files.h"
#include "engine/scene/StageTest.h"
#include "engine/ui/Button.h"
#include "engine/ui/ListView.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"
#include "game/shell/widgets/FrameShape.h"
#include "game/shell/widgets/Grid.h"

namespace game {
namespace {

using namespace engine;
using testing::ElementsAre;

// Carries a number, so that the tests see a notice's content reach the handler.
constexpr Notice<int> kScore{"score"};

// Two seats at a table, whose widgets have the same names.
struct Table : Node {
    Table() { lay("Test/Table.csb"); }
    // Can be called again on the same table. The old tree goes first, and build then points the
    // members at the widgets of the new one. The plan has two faults on purpose: "North/Button" is
    // a button but is bound to a Text, and no scene file here has a "Buton".
    void lay(const std::string& file) {
        removeAllChildren();
        build(*this, {.layout = file,
                      .widgets = {{"North/Text", &names[0]},
                                  {"South/Text", &names[1]},
                                  {"South/Button", &Table::Press, &Table::Feel},
                                  {"Check", [this](bool on) { log.push_back(on ? "on" : "off"); }},
                                  {"North/Button", &wrongKind},
                                  {"Buton", &misspelt}},
                      .notices = {{kScore, &Table::Score}}});
    }
    // The handlers only write to the log, so one list shows what was heard and in which order.
    void Press() { log.push_back("press"); }
    // Every phase but the press itself is logged as "up"; a tap without movement gives one "down"
    // and one "up".
    void Feel(Widget&, TouchPhase phase) { log.push_back(phase == TouchPhase::Began ? "down" : "up"); }
    void Score(int points) { log.push_back(std::to_string(points)); }

    Text* names[2] = {};
    Text* wrongKind = nullptr;
    Button* misspelt = nullptr;
    std::vector<std::string> log;
};

struct PlanTest : StageTest {
    PlanTest() {
        auto& own = files();
        // The writable folder is searched first, so the scene file written below is the one that
        // the plans load.
        own.addSearchPathInFront(own.writable());
        own.makeFolder(own.writable() + "Test");
        own.write(own.writable() + "Test/Table.csb", R"(<layout w="1000" h="600">
            <node name="North" y="500"><text name="Text"/><button name="Button" w="60" h="60"/></node>
            <node name="South" x="100" y="100"><text name="Text"/><button name="Button" w="60" h="60"/></node>
            <checkbox name="Check" x="500" y="300" w="60" h="60"/></layout>)");
        onWarning([this](std::string_view text, auto) { warnings.emplace_back(text); });
    }
    // The warning handler holds this fixture's address, so it is taken away before the fixture is
    // gone.
    ~PlanTest() override { onWarning({}); }

    Scene& scene = open();
    std::vector<std::string> warnings;
};

TEST_F(PlanTest, WithoutItsSceneFileItIsEmptyAndGoesOn) {
    const auto table = make<Table>();
    // The constructor has laid the good file already and warned of the wrong kind; only what the
    // missing file brings is of interest.
    warnings.clear();
    table->lay("Test/Missing.csb");
    EXPECT_THAT(warnings, testing::Contains("can't load layer Test/Missing.csb"));
    table->names[0]->setText("nobody sees it");
    EXPECT_FALSE(table->names[0]->visible());
    takeMissingNames();
}

TEST_F(PlanTest, BindsAnyNodeAndBindsItAgain) {
    const auto table = make<Table>();
    scene.add(table);
    EXPECT_EQ(table->size(), (Size{1000, 600})) << "as large as its scene file";
    // The second round runs on a freshly laid tree. Its check box is new and unselected, so the
    // tap says "on" again and not "off". The notice must arrive once, not twice, though the table
    // has observed it anew.
    for (int times = 0; times < 2; ++times) {
        // Falls on the button in the South node, which stands at 100, 100. It has two meanings in
        // the plan, so the touch phases and the click are both heard.
        tap({100, 100});
        tap({500, 300});
        notices().post(kScore, 7);
        EXPECT_THAT(std::exchange(table->log, {}), ElementsAre("down", "up", "press", "on", "7"));
        // North and South each have a "Text"; the path in the plan must lead to the one below
        // South.
        EXPECT_EQ(table->names[1], find(find(table, "South"), "Text"));
        table->lay("Test/Table.csb");
    }
}

TEST_F(PlanTest, GoesOnWhereTheSceneFileLacksAWidget) {
    const auto table = make<Table>();
    scene.add(table);
    table->misspelt->setTitle("确定");
    table->wrongKind->setText("一");
    EXPECT_THAT(warnings, testing::Contains(testing::HasSubstr("North/Button")));
    // "North/Button" isn't in this list: it was found, and only its kind was wrong.
    EXPECT_THAT(takeMissingNames(), ElementsAre("Test/Table.csb: Buton"));
    EXPECT_FALSE(build(*table, {.layout = "Test/None.csb"}));
    EXPECT_THAT(warnings.back(), testing::HasSubstr("Test/None.csb"));
}

TEST_F(PlanTest, CellsComeAtTheBackAndLeaveFromTheFront) {
    struct Cell : engine::Panel {
        Cell() : Panel({100, 20}) {}
    };
    // The same must hold for a plain node and for a list, where the cells become items.
    for (const Own<Node>& parent : {Own<Node>(make<Node>()), Own<Node>(make<ListView>())}) {
        std::vector<Own<Cell>> cells;
        EnsureGridCount(parent.get(), cells, 5);
        const auto last = cells.back();
        // Five cells shrink to three by losing the first two, so the last one is still at the
        // back.
        EnsureGridCount(parent.get(), cells, 3);
        EXPECT_EQ(cells.size(), 3u);
        EXPECT_EQ(cells.back(), last);
        const auto* list = cast<ListView>(parent);
        EXPECT_TRUE(!list || list->count() == 3);
        // A negative count means none. The cell held in "last" outlives the vector, so its parent
        // can still be asked for.
        EnsureGridCount(parent.get(), cells, -1);
        EXPECT_FALSE(last->parent());
    }
}

TEST_F(PlanTest, CellsStandInRowsAndKeepTheirPlaces) {
    struct Cell : engine::Panel {
        Cell() : Panel({100, 20}) {}
    };
    const auto list = make<ListView>();
    list->setSize({330, 200});
    std::vector<Own<Cell>> cells;
    // Asks for so many cells, three to a row and 10 apart, and returns how many stand in each row.
    const auto rows = [&](int count) {
        EnsureGridRows(list.get(), cells, count, 3, 10);
        std::vector<std::size_t> lengths;
        for (int i = 0; i < list->count(); ++i) lengths.push_back(list->item(i)->children().size());
        return lengths;
    };
    EXPECT_THAT(rows(7), ElementsAre(3, 3, 1));
    // The sixth cell is the third of the second row: two cells of 100 and two gaps of 10 lie
    // before it.
    EXPECT_EQ(cells[5]->position().x, 220);
    const auto first = cells.front();
    // Four cells leave from the back, and the two rows that they emptied go with them.
    EXPECT_THAT(rows(3), ElementsAre(3));
    // Cell 3 opens a new row, since 3 % 3 is 0, and cell 4 joins it.
    EXPECT_THAT(rows(5), ElementsAre(3, 2));
    EXPECT_EQ(cells.front(), first);
    EXPECT_THAT(rows(0), ElementsAre());
    EXPECT_TRUE(cells.empty());
}

// Both nodes are registered once, before the loop, and must follow each frame set afterwards. The
// heights rise and fall from case to case, so an offset that added up instead of starting from the
// first position would show. At 852 the title stands at 600 + 212 / 2 = 706, and at 640 it is back
// at 600.
TEST(FrameShapeTest, WhatFollowsTheFrameDoesSoForEachNewShape) {
    stage().reset();
    FrameShape::FitDesign();
    const auto title = make<Node>(), background = make<Node>();
    title->setPosition({10, 600});
    FrameShape::MoveOffsetForLowScreenRatio(title.get(), 0.5f);
    FrameShape::ScaleBgForLowScreenRatio(background.get(), 1, FrameShape::kUpward);
    struct {
        Size pixels;
        bool low, pad;
        float height;
    } const cases[] = {
        {{1024, 768}, true, true, 852},    {{1920, 1080}, false, false, 640}, {{1280, 800}, true, false, 710},
        {{2560, 1080}, false, false, 640}, {{1136, 640}, true, false, 640},
    };
    for (const auto& at : cases) {
        SCOPED_TRACE(at.pixels.width);
        stage().setFrame(at.pixels);
        EXPECT_EQ(FrameShape::IsLowScreenRatio(), at.low);
        EXPECT_EQ(FrameShape::IsPad(), at.pad);
        EXPECT_NEAR(stage().size().height, at.height, 0.01f);
        EXPECT_NEAR(title->position().y, 600 + (at.height - 640) / 2, 0.01f);
        EXPECT_NEAR(background->scale().y, at.height / 640, 0.001f);
        // The background grows in height only.
        EXPECT_EQ(background->scale().x, 1);
        FrameShape::MoveOffsetForLowScreenRatio(title.get(), 0.5f);  // said again, it changes nothing
    }
    stage().reset();
}

}  // namespace
}  // namespace game
