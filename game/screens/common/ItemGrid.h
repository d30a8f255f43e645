// The cell that shows one item: its icon, how many or how long, and its name if wanted. A finger on the icon reads more.
//
//     std::vector<engine::Own<ItemGrid>> m_rewards;
//     EnsureGridCount(m_prize, m_rewards, int(items.size()));        // game/shell/widgets/Grid.h
//     m_rewards[0]->SetData(viewOf({2007030002, 7}));                // all that the tables know of it
//     m_rewards[1]->SetData({.id = 2004000003, .text = "500"});
//
// It is drawn around the middle of its icon.
#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Text.h"
#include "game/shell/screens/Items.h"

namespace game {

std::string itemPicture(std::int32_t id);

struct ItemView {
    std::int32_t id = 0;        // of its icon
    std::string text{};         // under the icon: the count, "7天", "永久"
    std::string name{};         // in the tip
    std::string time{};         // how long it is good, in the tip
    std::string description{};  // in the tip
    bool isDouble = false;
    bool showsName = false;  // below the cell, too
};

// So many of an item, or for so many days. One that is newer than the tables looks like a gift box.
ItemView viewOf(const ItemCount& item, bool showsName = false);

class ItemGrid : public engine::Panel {
public:
    ItemGrid();

    void SetData(const ItemView& item, bool hasTips = true);  // in place of all that it has shown
    void HideName();
    void SetItemCostState(int owned, int needed);  // "2/5" in place of the text

private:
    void OnClickTip(engine::Widget& icon, engine::TouchPhase phase);

    ItemTip m_tip;
    engine::Image* m_imgIcon = nullptr;
    engine::Node *m_spDouble = nullptr, *m_spNameBg = nullptr;
    engine::Text *m_txtName = nullptr, *m_txtDes = nullptr, *m_txtCostNum = nullptr, *m_txtCurNum = nullptr;
};

}  // namespace game
