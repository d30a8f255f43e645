/*
 * Checks scene files all the way from XML text to nodes, pictures and taps. Each test writes its
 * XML into the writable folder, loads it and looks at the tree, while the fixture gathers the
 * warnings logged on the way. Two large scenes carry the broad checks: one sets many attributes to
 * be read back, the other dresses widgets so that a copy can be compared by its picture. The
 * remaining tests cover faults, nested files and styles.
 */
#include "engine/ui/Layouts.h"

#include "engine/assets/Files.h"
#include "engine/assets/Log.h"
#include "engine/draw/Canvas.h"
#include "engine/scene/StageTest.h"
#include "engine/ui/Button.h"
#include "engine/ui/CheckBox.h"
#include "engine/ui/Image.h"
#include "engine/ui/ListView.h"
#include "engine/ui/LoadingBar.h"
#include "engine/ui/PageView.h"
#include "engine/ui/RichText.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Styles.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextField.h"
#include "engine/ui/Ui.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// Gathers warnings from its construction on, so a test can demand that there are none, or exactly
// those it expects.
struct LayoutsTest : StageTest {
    LayoutsTest() {
        onWarning([this](std::string_view text, auto) { warnings.emplace_back(text); });
    }
    // The handler holds this, so it must be gone before the fixture is.
    ~LayoutsTest() override { onWarning(nullptr); }

    // Every call writes to the same file, so a later load replaces the earlier XML; trees already
    // loaded are not touched. The file's name turns up in the warnings, which is why the tests
    // look for "scene.csb:1: ".
    static Own<Node> load(std::string_view xml) {
        const std::string path = files().writable() + "scene.csb";
        EXPECT_TRUE(files().write(path, xml));
        return loadLayout(path);
    }
    // What draws itself must not fall over either.
    static void draw(const Own<Node>& root) {
        // The root stays in the open scene afterwards, so a test can go on to tap what it has
        // drawn.
        open().add(root);
        stage().draw(*makePictureCanvas(stage().frame()));
    }

    std::vector<std::string> warnings;
};

// Some values are out of the ordinary on purpose: a percent above 100, a text longer than its
// field allows, a negative tag and a negative z.
constexpr const char* kEverything = R"(<?xml version="1.0" encoding="UTF-8"?>
<layout w="1136" h="640">
  <anim name="once" from="0" to="30"/>
  <panel name="Panel" x="10" y="20" w="300" h="200" tag="-7" way="across" gap="4">
    <text name="Title" text="提示" size="28" colour="#ffe9b0" outline="2 #102030" w="200" align="right"/>
    <button name="Ok" text="确定" size="26" colour="#6e320a" w="120" h="50" enabled="0"/>
  </panel>
  <list name="List" w="300" h="200" gap="6" side="middle" bounce="0">
    <image name="Row" w="280" h="40"><checkbox name="Box" selected="1" w="20" h="20"/></image>
    <image name="Row" w="280" h="40"/>
  </list>
  <scroll name="Scroll" x="700" w="300" h="200" innerh="500"/>
  <pages name="Pages" x="700" w="300" h="200"><panel/><panel/></pages>
  <bar name="Bar" w="100" h="10" percent="150"/>
  <slider name="Slider" x="700" w="100" h="10" percent="30"/>
  <field name="Field" x="700" hint="说点什么" length="2" text="你好吗" w="200" h="40"/>
  <digits name="Digits" text="12"/><rich/><web/>
  <sprite name="Arrow" rotation="270" scalex="2" opacity="128" visible="0" z="-1" ax="0" ay="1"/>
</layout>)";

TEST_F(LayoutsTest, ReadsEveryKindWithWhatItKnows) {
    const Own<Node> root = load(kEverything);
    // An attribute that its kind doesn't know would leave a line here, so this covers the whole
    // scene at once.
    EXPECT_THAT(warnings, ElementsAre());
    EXPECT_EQ(root->size(), (Size{1136, 640}));
    // Arrow comes last in the file, but its z of -1 sorts it before the nodes with z 0. The anim
    // element makes no node.
    EXPECT_EQ(root->children()[0]->name(), "Arrow") << "behind the others";

    const Node& panel = *root->childByTag(-7);
    EXPECT_EQ(panel.position(), (Vec2{10, 20}));
    const Text& title = *find<Text>(root, "Title");
    EXPECT_EQ(title.text(), "提示");
    EXPECT_EQ(title.size().width, 200);
    EXPECT_EQ(title.colour(), (Colour{0xff, 0xe9, 0xb0}));
    EXPECT_EQ(title.style().outlineColour, (Colour{0x10, 0x20, 0x30}));
    EXPECT_EQ(title.style().align, Align::Right);
    // The title is 200 wide and the panel's gap is 4, so the button starts at 204, measured inside
    // the panel.
    EXPECT_EQ(find(root, "Ok")->box().x, 204) << "placed beside the title";
    EXPECT_EQ(find<Button>(root, "Ok")->title(), "确定");
    EXPECT_FALSE(find<Button>(root, "Ok")->enabled());

    const ListView& list = *find<ListView>(root, "List");
    EXPECT_EQ(list.count(), 2);
    // The rows are 280 wide in a list of 300, and the middle leaves (300 - 280) / 2 = 10 at the
    // left. From the top of 200 go two rows of 40 and one gap of 6, which leaves 114 below the
    // second row.
    EXPECT_EQ(list.item(1)->box(), (Rect{10, 114, 280, 40}));
    EXPECT_TRUE(isSelected(find(root, "Box")));
    // Only innerh is given, so the width is that of the view.
    EXPECT_EQ(find<ScrollView>(root, "Scroll")->inner().size(), (Size{300, 500}));
    EXPECT_EQ(find<PageView>(root, "Pages")->count(), 2);
    // The file says 150, which setPercent cuts down to 100.
    EXPECT_EQ(find<LoadingBar>(root, "Bar")->percent(), 100);
    EXPECT_EQ(find<Slider>(root, "Slider")->percent(), 30);
    // The length of 2 counts characters, not bytes: each of these takes three bytes in UTF-8.
    EXPECT_EQ(find<TextField>(root, "Field")->text(), "你好");

    const Node& arrow = *find(root, "Arrow");
    EXPECT_EQ(arrow.rotation(), 270);
    // scalex alone leaves the other direction at 1.
    EXPECT_EQ(arrow.scale(), (Vec2{2, 1}));
    EXPECT_EQ(arrow.anchor(), (Vec2{0, 1}));
    EXPECT_EQ(arrow.opacity(), 128);
    EXPECT_FALSE(arrow.visible());
}

// Each widget in a look that it doesn't have by itself, so that whatever a copy lacks shows.
constexpr const char* kDressed = R"(
<panel w="600" h="400">
  <sprite picture="a sprite" x="40" y="40" slices="4 5 6 7" w="70" h="60" flip="x" rotation="20" scalex="1.2"
    opacity="200" colour="#80ffff"/>
  <image picture="AtlasCommon/bg_text.png" x="150" y="60" slices="45 50 45 50" w="120" h="110" flip="xy" z="-1"/>
  <text text="四国军棋四国军棋" x="260" y="60" w="90" h="80" size="22" align="right" valign="bottom"
    outline="2 #402010" colour="#ffe9b0"/>
  <digits text="123" x="340" y="40" size="30" colour="#ff0000"/>
  <button text="确定" x="430" y="40" w="90" h="44" picture="a button" size="26" outline="2 #204010" colour="#ffff80"/>
  <button x="540" y="40" picture="a button" disabled="no button" enabled="0" scale="0.7"/>
  <checkbox x="40" y="150" picture="a box" tick="a tick" selected="1" scale="0.5"/>
  <checkbox x="110" y="150" picture="a box" tick="another box" tab="1" selected="1" w="60" h="50"/>
  <bar x="220" y="150" picture="a bar" w="90" h="20" slices="4 4 4 4" percent="40"/>
  <slider x="340" y="150" picture="a bar" filled="full" thumb="a thumb" w="100" h="16" percent="70"/>
  <field x="480" y="150" w="120" h="40" hint="说点什么" size="24" align="centre" colour="#80ff80"/>
  <rich name="Rich" x="100" y="220" size="24" outline="2 #000080"/>
  <list x="10" y="250" w="180" h="140" gap="7" side="end">
    <image picture="1" w="80" h="30"/><image picture="2" w="50" h="30"/>
  </list>
  <scroll x="200" y="250" w="180" h="140" innerh="300"><image picture="3" x="100%-40" y="100%-40"/></scroll>
  <pages x="390" y="250" w="180" h="140"><image picture="4"/><image picture="5"/></pages>
</panel>)";

// Compares pictures instead of fields, so a look that some copy constructor or copy method loses
// shows up without a check of its own.
TEST_F(LayoutsTest, ARowThatIsCopiedKeepsEveryLook) {
    const Own<Node> row = load(kDressed);
    // The runs of a rich line come from code, not from the file, so they are added before the row
    // is copied.
    find<RichText>(row, "Rich")->addRun({{255, 80, 60}, "红方", 30});
    const auto list = make<ListView>();
    list->setTemplate(row.get());
    // Both pictures go through the same file, so the bytes are read back before the next call
    // overwrites it.
    const auto picture = [](Node& node) {
        const std::string path = files().writable() + "look.png";
        EXPECT_TRUE(stage().save(node, {600, 400}, path));
        return files().read(path);
    };
    const std::string look = picture(*row);
    // This is a copy of a copy of a copy: setTemplate, addCopy and copy each make one. EXPECT_EQ
    // would print the bytes of both pictures on a failure.
    EXPECT_TRUE(look == picture(*list->addCopy()->copy()));
    // The counter-check: hiding one line must change the picture. Otherwise two empty pictures
    // would pass the comparison above.
    find(row, "Rich")->setVisible(false);
    EXPECT_FALSE(look == picture(*row));
}

// Whole means that the twin has its rows, ticks and texts and still works; apart means that
// changing it leaves the original alone.
TEST_F(LayoutsTest, ACopyIsWholeAndApart) {
    const Own<Node> root = load(kEverything);
    const Own<Node> twin = root->copy();
    draw(twin);
    setText(find(twin, "Title"), "别的");
    // The twin's title was changed, the original's must not be.
    EXPECT_EQ(textOf(find(root, "Title")), "提示");

    auto& list = *find<ListView>(twin, "List");
    EXPECT_EQ(list.count(), 2);
    EXPECT_TRUE(isSelected(find(list.item(0), "Box")));
    // The template is a copy of the twin's first row, so the list can go on growing from it.
    list.setTemplate(list.item(0));
    Node* added = list.addCopy();
    // Three rows of 40 and two gaps of 6 take 132 of the 200, which leaves 68 below the third. Had
    // the copy lost its gap or its side, the box would lie elsewhere.
    EXPECT_EQ(added->box(), (Rect{10, 68, 280, 40})) << "the copied list still places its items";
    EXPECT_EQ(find<ListView>(root, "List")->count(), 2);
    EXPECT_EQ(find<TextField>(twin, "Field")->text(), "你好");

    int clicks = 0;
    // The twin has been in the open scene since draw, and the new row has come into it through the
    // list.
    onClick(added, [&](Widget&) { ++clicks; });
    tap(*added);
    EXPECT_EQ(clicks, 1);
}

// Each case needs a warning that contains the given text, and a root with the given number of
// children, which must also survive being drawn.
TEST_F(LayoutsTest, FaultsLeaveALineAndWhatCanStillBeShown) {
    struct Case {
        const char* name;
        const char* xml;
        const char* warning;
        std::size_t children;  // of the root; kNoRoot when there is none
    };
    // Stands for a null root, so it must differ from every real number of children in the table.
    constexpr std::size_t kNoRoot = 99;
    // The counts show how far reading gets. In "broken tag" the second text never ends its tag, so
    // only the first is there; in "tag left open" the panel is closed by the reader and still
    // counts. Where no element is opened there is no root. The misspelt attribute stands on the
    // second line of its XML, hence ":2:".
    const Case cases[] = {
        {"unknown kind", "<layout><teapot name='a'><text/></teapot></layout>", "<teapot> is an unknown kind",
         1},
        {"missing picture", "<layout><image picture='no/such.png' w='50' h='20'/></layout>", "no/such.png",
         1},
        {"missing sprite", "<layout><sprite picture='no/such.png'/></layout>", "no/such.png", 1},
        {"missing part", "<layout><file src='no/such.csb'/></layout>", "<file> names no scene file", 1},
        {"misspelt attribute", "<layout>\n<text colur='#fff'/></layout>", ":2: <text> has no use for", 1},
        {"broken tag", "<layout><text name='a'/><text name='b'", "scene.csb:1: ", 1},
        {"tag left open", "<layout><panel><text/></layout>", "scene.csb:1: ", 1},
        {"no XML", "PK\x03\x04 \xff", "scene.csb:", kNoRoot},
        {"empty", "", "scene.csb:", kNoRoot},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        // The fixture gathers over the whole test, and front() below has to be a line of this
        // case.
        warnings.clear();
        const Own<Node> root = load(c.xml);
        // Must stop the test here, since front() of an empty vector is undefined.
        ASSERT_FALSE(warnings.empty());
        EXPECT_THAT(warnings.front(), HasSubstr(c.warning));
        ASSERT_EQ(bool(root), c.children != kNoRoot);
        if (!root) continue;
        EXPECT_EQ(root->children().size(), c.children);
        draw(root);
    }
    EXPECT_EQ(loadLayout("no/such.csb"), nullptr);
}

// The part names itself. The inner loadLayout refuses and returns null, and the reader then
// reports that the file element got nothing, which gives the two warnings in this order.
TEST_F(LayoutsTest, APartStandsWhereTheOuterFilePutsItAndNeverHoldsItself) {
    const std::string part = files().writable() + "part.csb";
    files().write(part, "<layout w='40' h='30'><text name='Inner'/><file src='" + part + "'/></layout>");
    const Own<Node> root = load("<layout><file name='FileNode_1' src='" + part + "' x='7' y='8'/></layout>");
    Node* node = find(root, "FileNode_1");
    ASSERT_NE(node, nullptr);
    // Name and place come from the file element outside, the size from the part's own root: both
    // are set on the same node.
    EXPECT_EQ(node->position(), (Vec2{7, 8}));
    EXPECT_EQ(node->size(), (Size{40, 30}));
    EXPECT_NE(find(node, "Inner"), nullptr);
    EXPECT_THAT(warnings, ElementsAre(HasSubstr("holds itself"), HasSubstr("<file> names no scene file")));
}

// The piece is 100 by 80 in its own file and gets 600 by 400 from outside, after its children have
// been read. Their shares must follow the new size.
TEST_F(LayoutsTest, ASharedPieceIsStretchedAndFilled) {
    const std::string part = files().writable() + "panel.csb";
    files().write(part, R"(
        <image w="100" h="80">
          <node name="Ribbon" x="50%" y="100%-10" w="100%-40" h="20"><text name="Text" w="100%"/></node>
        </image>)");
    const Own<Node> root = load("<layout><file src='" + part + R"(' w='600' h='400'>
        <set name='Ribbon/Text' text='邮件'><node name='Mark' x='100%'/></set>
        <panel name='Body' w='100%' h='100%-60'/>
        <set name='Ribon' text='邮件'/>
      </file></layout>)");
    // 50% of 600 is 300, and 400 - 10 is 390. With the piece's own size it would be 50 and 70.
    EXPECT_EQ(find(root, "Ribbon")->position(), (Vec2{300, 390}));
    // 600 - 40 is 560; the height is a plain number and stays.
    EXPECT_EQ(find(root, "Ribbon")->size(), (Size{560, 20}));
    EXPECT_EQ(textOf(find(root, "Ribbon/Text")), "邮件");
    // Mark was added by the set element to the text it had found. The text is as wide as the
    // ribbon, so 100% is 560.
    EXPECT_EQ(find(root, "Text/Mark")->position().x, 560);
    EXPECT_EQ(find(root, "Body")->size(), (Size{600, 340}));
    // One line only, although this set also has a text: without a node its attributes are not
    // looked at.
    EXPECT_THAT(warnings, ElementsAre(HasSubstr("<set> finds no node Ribon")));
}

TEST_F(LayoutsTest, AStyleDressesANodeThatMayOverruleIt) {
    files().makeFolder(files().writable() + "UI");
    files().write(files().writable() + std::string(kStylesFile), R"(
        <styles>
          <style name="title" size="28" colour="#ffe9b0"/>
          <style name="headline" style="title" size="40" outline="2 #402010"/>
        </styles>)");
    // Has to come before the load, which looks up the styles, and in front, so that the file
    // written here is found first.
    files().addSearchPathInFront(files().writable());
    const Own<Node> root = load(R"(
        <layout><text style="headline" size="50"/><button style="title"/><text style="titel"/></layout>)");
    const Text& text = *cast<Text>(root->children()[0]);
    // headline has no colour of its own and takes it from title.
    EXPECT_EQ(text.colour(), (Colour{0xff, 0xe9, 0xb0}));
    EXPECT_EQ(text.style().outline, 2);
    // title says 28, headline 40 and the element itself 50: the nearest one wins.
    EXPECT_EQ(text.style().size, 50);
    EXPECT_EQ(cast<Button>(root->children()[1])->style().size, 28);
    // A style that isn't there costs one warning; the load goes on.
    EXPECT_THAT(warnings, ElementsAre("No style has this name: titel"));
}

}  // namespace
}  // namespace engine
