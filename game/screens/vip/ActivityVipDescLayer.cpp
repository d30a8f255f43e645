/*
 * Builds two tables in one list, each with a row for every level from 0 to the highest. Start
 * reads the player's level, takes the layout's first item as the pattern for all rows, and then
 * adds headings and levels from top to bottom. AddLevels draws what the tables share and leaves
 * the five column texts to the function it is given. The two tips are set up on the first heading
 * and share one panel.
 */
#include "game/screens/vip/ActivityVipDescLayer.h"

#include <cmath>

#include "game/models/player/PlayerModel.h"
#include "game/shell/screens/ways/Vip.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

using engine::TouchPhase;

constexpr int kHighest = 15;

// A player not known yet, a negative level or one above 999 counts as 0. A level from 16 to 999 is
// still written at the top, but no row is marked for it.
int myLevel() {
    constexpr int kMost = 999;  // more is no level
    const PlayerOnlineInfo* me = PlayerModel::GetInstance().GetMyInfo();
    return me && me->iVipLevel >= 0 && me->iVipLevel <= kMost ? me->iVipLevel : 0;
}

}  // namespace

ActivityVipDescLayer::ActivityVipDescLayer()
    : UIBaseLayer(
          {.type = UI_TYPE_ACTIVITY_VIP_DESC, .popUp = true, .replace = true},
          {.layout = "UI/ActivityUI/ActivityVipDescLayer.csb",
           .widgets = {
               {"BtnClose", &ActivityVipDescLayer::Hide}, {"ListView", &m_list}, {"ImageTipBg", &m_tip}}}) {}

void ActivityVipDescLayer::Start() {
    m_level = myLevel();
    engine::setText(FindChildNode("AtlasLabelVipNum"), std::to_string(m_level));
    engine::show(m_tip, false);
    // The pattern has to be taken before the list is cleared, because it is one of the items
    // removed.
    m_list->setTemplate(m_list->item(0));
    m_list->removeItems();

    engine::Node* header = AddRow("ImageTitle");
    AddTip(engine::find(header, "PanelTip1"), "ActivityVipDescTip1", 550);
    AddTip(engine::find(header, "PanelTip2"), "ActivityVipDescTip2", 350);
    AddLevels([](const TVIPPowerCfg& power) -> Columns {
        // Rounding keeps a float a hair below a whole percentage from losing one; 0.15 becomes
        // 15%.
        return {textOf("ActivityVipDesc3", {power.iGrowth}),
                std::to_string(std::lround(power.fRate * 100)) + "%",
                textOf("ActivityVipDesc3", {power.iTickets}), std::to_string(power.iTasks),
                power.iFlag == 1 ? textOf("ActivityVipDesc5") : "-"};
    });
    AddRow();
    AddRow("ImageTitle1");
    AddLevels([](const TVIPPowerCfg& power) -> Columns {
        // A step of 2 gives -2, -4, -6, the dots and then -30. The last column counts 15 steps,
        // not levels.
        const auto steps = [&power](int count) { return std::to_string(-count * power.iStep); };
        return {steps(1), steps(2), steps(3), "...", steps(15)};
    });
}

// Without a title no part of the copy is switched on, which makes the gap between the tables.
engine::Node* ActivityVipDescLayer::AddRow(const char* title) {
    engine::Node* row = m_list->addCopy();
    if (title) engine::show(engine::find(row, title), true);
    return row;
}

// Every other row has a background, and mine stands out.
void ActivityVipDescLayer::AddLevels(Columns (*columnsOf)(const TVIPPowerCfg& power)) {
    for (int level = 0; level <= kHighest; ++level) {
        engine::Node* row = AddRow("Level");
        engine::show(engine::find(row, "ImageBG"), level % 2 == 0);
        engine::show(engine::find(row, "ImageSelect"), level == m_level);
        engine::setText(engine::find(row, "AtlasVipNum"), std::to_string(level));
        const TVIPPowerCfg* power = PlayerModel::GetInstance().GetVipPowerCfg(level);
        // A level the table does not know keeps its number and background, with the columns left
        // as the pattern has them.
        if (!power) continue;
        int column = 0;
        for (const std::string& text : columnsOf(*power))
            engine::setText(engine::find(row, "Text_" + std::to_string(++column)), text);
    }
}

// Read while a finger rests there.
void ActivityVipDescLayer::AddTip(engine::Node* place, const char* text, float width) {
    constexpr float kHeight = 49;
    // The text is kept as a pointer until the touch comes, so it must live as long as the widget;
    // string literals do.
    engine::onTouch(place, [this, text, width](engine::Widget&, TouchPhase phase) {
        // Without this a finger that moves a little would hide the tip, since only Began shows it.
        if (phase == TouchPhase::Moved) return;
        engine::setText(engine::find(m_tip, "TextTip"), textOf(text));
        m_tip->setSize({width, kHeight});
        engine::show(m_tip, phase == TouchPhase::Began);
    });
}

}  // namespace game
