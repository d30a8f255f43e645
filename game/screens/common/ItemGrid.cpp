/*
 * Turns an item and its count into what a cell shows, and shows it. viewOf() looks the item up and
 * settles the texts, SetData() puts them into the widgets and keeps a part for the tip, and
 * OnClickTip() passes that part on while the icon is touched. HideName() and SetItemCostState()
 * change a filled cell, so they come after SetData(), which resets what they did.
 */
#include "game/screens/common/ItemGrid.h"

#include "game/models/items/ItemModel.h"
#include "game/screens/common/ItemTipsLayer.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

constexpr engine::Colour kTooFew{255, 0, 0}, kEnough{0xB4, 0xE3, 0xDB};

// Items that share an icon.
constexpr struct {
    // Both ends belong to the range.
    std::int32_t first, last, icon;
} kIcons[] = {
    {2099020001, 2099020002, 2099010001},
    {2099020003, 2099020004, 2099010002},
    {2099010004, 2099010006, 2099010003},
    {2002010015, 2002010015, 2099010003},
};

}  // namespace

std::string itemPicture(std::int32_t id) {
    // The id is replaced while the loop goes on, so no icon may lie in the range of a later row.
    // 2099020003 becomes 2099010002, which no row changes again.
    for (const auto& [first, last, icon] : kIcons)
        if (id >= first && id <= last) id = icon;
    return "ItemIcon/" + std::to_string(id) + ".png";
}

ItemView viewOf(const ItemCount& item, bool showsName) {
    const TItemInfoCfg* cfg = ItemModel::GetItemCfg(item.id);
    if (!cfg && item.id == 0) return {};
    // An item that the tables don't know still shows its count, but has no name or description.
    // Only the medal keeps its own id; the rest look like a gift box.
    if (!cfg)
        return {.id = item.id == kMedalItem ? kMedalItem : kGiftBoxItem, .text = std::to_string(item.count)};
    ItemView view{.id = item.id,
                  .text = std::to_string(item.count),
                  .name = cfg->szName,
                  .description = ItemModel::GetItemDesc(*cfg),
                  .showsName = showsName};
    // The count of a timed item is its days: 7 becomes "7天", and kForever becomes words instead of
    // a number.
    if (cfg->isTimed()) {
        view.time = item.count == kForever ? textOf("item_forever") : view.text + textOf("loginCountEnd");
        view.text = view.time;
    }
    // Comes after the time, since the name wins for this type. A time that was set stays in
    // view.time for the tip.
    if (cfg->iType == ITEM_TYPE_NAMED) view.text = cfg->szName;
    return view;
}

ItemGrid::ItemGrid() {
    build(*this, {.layout = "UI/ItemGetUI/ItemGetGrid.csb",
                  .widgets = {{"Image_icon", &m_imgIcon, &ItemGrid::OnClickTip},
                              {"Sp_double", &m_spDouble},
                              {"Sp_daoju_di", &m_spNameBg},
                              {"txt_name", &m_txtName},
                              {"txt_des", &m_txtDes},
                              {"txt_cost_num", &m_txtCostNum},
                              {"txt_cur_num", &m_txtCurNum}}});
}

void ItemGrid::SetData(const ItemView& item, bool hasTips) {
    m_tip = {.name = item.name, .time = item.time, .description = item.description};
    m_imgIcon->setVisible(item.id != 0);
    if (item.id != 0) m_imgIcon->load(itemPicture(item.id));
    // Without a name the tip would have nothing to say, so such an icon takes no touches even if
    // tips are wanted.
    m_imgIcon->setTouchable(hasTips && !item.name.empty());
    m_spNameBg->setVisible(true);
    m_txtName->setVisible(true);
    m_txtName->setText(item.text);
    // A cell that last showed a cost goes back to the plain text here.
    m_txtCurNum->setVisible(false);
    m_txtCostNum->setVisible(false);
    m_txtDes->setText(item.name);
    m_txtDes->setVisible(item.showsName);
    m_spDouble->setVisible(item.isDouble);
}

void ItemGrid::HideName() {
    m_spNameBg->setVisible(false);
    m_txtName->setVisible(false);
}

void ItemGrid::SetItemCostState(int owned, int needed) {
    m_txtName->setVisible(false);
    m_txtCurNum->setVisible(true);
    m_txtCurNum->setText(std::to_string(owned));
    // With 4 of 5 the first number is red; from 5 on it has the other colour. The "/5" is never
    // coloured here.
    m_txtCurNum->setColour(owned < needed ? kTooFew : kEnough);
    m_txtCostNum->setVisible(true);
    m_txtCostNum->setText("/" + std::to_string(needed));
}

void ItemGrid::OnClickTip(engine::Widget& icon, engine::TouchPhase phase) {
    ItemTipsLayer::Follow(icon, phase, m_tip);
}

}  // namespace game
