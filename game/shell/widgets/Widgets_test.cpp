/*
 * Drives check boxes, tabs, sliding switches, the search for nodes by type and the cutting of long
 * names, by direct calls and by taps on a test scene. WidgetsTest opens the scene and puts boxes
 * on it; GroupTest adds a group of three whose hooks and callback write into one log. The tests
 * read that log through told(), which also empties it, so a told() whose result is dropped only
 * clears what the set-up caused.
 */
#include <gmock/gmock.h>

#include "engine/media/Sound.h"
#include "engine/scene/Picture.h"
#include "engine/scene/StageTest.h"
#include "engine/ui/Image.h"
#include "engine/ui/Panel.h"
#include "game/settings/MyUserDefault.h"
#include "game/shell/widgets/CheckBoxGroup.h"
#include "game/shell/widgets/KMHelper.h"
#include "game/shell/widgets/ScreenUtils.h"
#include "game/shell/widgets/ToggleButton.h"

namespace km {
namespace {

using namespace engine;
using testing::ElementsAre;

struct WidgetsTest : StageTest {
    CheckBox* box(Vec2 at) {
        auto made = make<CheckBox>();
        made->setSize({100, 40});
        made->setPosition(at);
        scene.add(made);
        // The plain pointer outlives the local handle because the scene holds the box.
        return made.get();
    }
    Scene& scene = open();
};

// Hooks and index callback share this log, so the expectations fix their order too: "+c", "-a",
// "2".
struct LoggedGroup : CheckBoxGroup {
    void onChecked(CheckBox& box) override { log.push_back("+" + box.name()); }
    void onUnChecked(CheckBox& box) override { log.push_back("-" + box.name()); }
    std::vector<std::string> log;
};

struct GroupTest : WidgetsTest {
    GroupTest() {
        group.setCheckBoxCallback([this](int index) { group.log.push_back(std::to_string(index)); });
        for (int i = 0; i < 3; ++i) {
            boxes[i] = box({100, 100.f + 100 * i});
            boxes[i]->setName(std::string(1, char('a' + i)));
            group.addBox(boxes[i]);
        }
    }
    std::vector<std::string> told() { return std::exchange(group.log, {}); }

    LoggedGroup group;
    CheckBox* boxes[3];
};

// Of two boxes selected beforehand the first one stays, and only the loser is reported: "-c"
// without a "+b" or an index. With none selected the group picks box 0 and reports it in full.
TEST_F(GroupTest, StartsWithExactlyOne) {
    boxes[1]->setSelected(true);
    boxes[2]->setSelected(true);
    group.finishAddBox();
    EXPECT_EQ(group.currentChecked(), 1);
    EXPECT_FALSE(boxes[2]->selected());
    EXPECT_THAT(told(), ElementsAre("-c"));

    group.updateBox(1, false);
    EXPECT_EQ(group.currentChecked(), -1);
    told();
    group.finishAddBox();
    EXPECT_THAT(told(), ElementsAre("+a", "0"));
}

TEST_F(GroupTest, FollowsThePlayer) {
    group.finishAddBox();
    told();
    tap(*boxes[2]);
    EXPECT_THAT(told(), ElementsAre("+c", "-a", "2"));
    // The second tap would switch the box off; the group selects it again, which gives "+c" but no
    // index, since the choice is the same.
    tap(*boxes[2]);
    EXPECT_TRUE(boxes[2]->selected()) << "it can't be clicked away";
    EXPECT_THAT(told(), ElementsAre("+c"));
    // Neither an index beyond the three boxes nor the one already chosen may report anything.
    group.setChecked(5);
    group.setChecked(2);
    EXPECT_TRUE(told().empty());
}

TEST_F(WidgetsTest, TabsShowTheirOwnPictureAndClick) {
    // SoundManager drops effects while this option is off, and no click could be recorded.
    game::MyUserDefault::sharedUserDefault().setGamesoundEnable(true);
    SilentSound& heard = recordSound();
    TabCheckBoxGroup tabs;
    Node* marks[2];
    for (int i = 0; i < 2; ++i) {
        CheckBox* tab = box({100, 100.f + 100 * i});
        tab->add(make<Picture>());
        marks[i] = tab->children().front().get();
        tabs.addBox(tab);
    }
    tabs.finishAddBox();
    EXPECT_FALSE(marks[1]->visible()) << "only the first is selected";
    tap(*tabs.getBox(1));
    EXPECT_FALSE(marks[0]->visible());
    EXPECT_TRUE(marks[1]->visible());
    // The list runs from recordSound() on, so the two clicks cover finishAddBox() as well as the
    // tap.
    EXPECT_THAT(heard.effects, ElementsAre("music/menubutton.mp3", "music/menubutton.mp3"));
}

TEST_F(WidgetsTest, SwitchesSlide) {
    CheckBox* state = box({200, 200});
    auto knob = make<Button>();
    knob->setSize({30, 40});
    knob->setPosition({0, 20});
    state->add(knob);

    std::vector<bool> told;
    ToggleButton plain;
    plain.setContent(state, knob.get());
    plain.setCheckBoxCallback([&](bool on) { told.push_back(on); });
    // The knob keeps half its width from the edge: 30 / 2 = 15 when off, 100 - 15 = 85 when on.
    EXPECT_EQ(knob->position(), (Vec2{15, 20}));
    plain.setChecked(true);
    EXPECT_EQ(knob->position(), (Vec2{85, 20}));
    // Only the player's taps are told; setChecked() moves the knob silently.
    EXPECT_TRUE(told.empty());
    tap(*knob);
    EXPECT_FALSE(plain.isChecked());
    tap({210, 200});  // the box beside the knob
    EXPECT_TRUE(plain.isChecked());
    EXPECT_THAT(told, ElementsAre(false, true));

    ClockWiseButton turns;
    // The first switch was left on, yet the knob goes to the place where a ToggleButton has it
    // when off.
    turns.setContent(state, knob.get());
    EXPECT_EQ(knob->position().x, knob->size().width / 2) << "clockwise is on the left";

    ToggleButton().setContent(nullptr, nullptr);
}

TEST_F(WidgetsTest, FoundByTheirKind) {
    auto panel = make<Panel>(), inner = make<Panel>();
    auto image = make<Image>(), deep = make<Image>();
    scene.add(panel);
    panel->add(inner);
    panel->add(image);
    inner->add(deep);
    // The search goes depth first in the order of adding: inner came before image, so its child is
    // met first although it lies deeper.
    EXPECT_EQ(KMHelper::findComponent<Image>(&scene), deep.get());
    // The number limits the depth below the start: image lies at 2 and deep at 3. With 0 only the
    // start itself is looked at.
    EXPECT_EQ(KMHelper::findComponent<Image>(&scene, 2), image.get());
    EXPECT_EQ(KMHelper::findComponent<Image>(&scene, 1), nullptr);
    EXPECT_EQ(KMHelper::findComponent<Image>(image.get(), 0), image.get());
    // A match is not searched further, so the inner panel is missing here.
    EXPECT_THAT(KMHelper::findAllComponents<Panel>(&scene), ElementsAre(panel.get()));
    EXPECT_THAT(KMHelper::findAllComponents<Image>(&scene), ElementsAre(deep.get(), image.get()));
}

// --- in code

TEST_F(WidgetsTest, ALongNameIsCutBetweenCharacters) {
    const auto label = make<Text>("四国军棋四国军棋", 20);
    const float whole = label->size().width;
    game::Utils::adaptLabelForWidth(*label, whole);
    EXPECT_EQ(label->text(), "四国军棋四国军棋");
    game::Utils::adaptLabelForWidth(*label, whole / 2);
    EXPECT_LE(label->size().width, whole / 2);
    EXPECT_THAT(label->text(), testing::AllOf(testing::StartsWith("四国"), testing::EndsWith("…")));
    // When no character fits, the ellipsis is still left.
    game::Utils::adaptLabelForWidth(*label, 1);
    EXPECT_EQ(label->text(), "…");
}

}  // namespace
}  // namespace km
