/*
 * Keeps one box of a group selected. A click and setChecked() both end in choose(), which updates
 * the looks, unselects the others and then tells the callback the index.
 */
#include "game/shell/widgets/CheckBoxGroup.h"

#include "game/shell/widgets/KMHelper.h"
#include "game/sound/SoundManager.h"

namespace km {

using engine::CheckBox;

void CheckBoxGroup::setContent(engine::Node* strip) {
    boxes_.clear();
    // addBox is virtual, so a tab group marks its boxes here too.
    for (CheckBox* box : KMHelper::findAllComponents<CheckBox>(strip)) addBox(box);
}

void CheckBoxGroup::addBox(CheckBox* box) {
    if (!box) return;
    box->onChange([this](CheckBox& changed, bool selected) { clicked(changed, selected); });
    boxes_.emplace_back(box);
}

void CheckBoxGroup::finishAddBox() {
    if (boxes_.empty()) return notifyEventCallback(nullptr);
    // A selection that exists is kept silently: with boxes 1 and 2 selected, 1 stays, 2 is
    // unselected and the callback isn't called.
    if (CheckBox* first = getBox(currentChecked())) return verifyCheckedState(first);
    setChecked(0);
}

void CheckBoxGroup::clicked(CheckBox& box, bool selected) {
    if (selected) return choose(box);
    // The box has already switched itself off. The callback isn't told, for the choice is the
    // same.
    box.setSelected(true);  // the selected one can't be clicked away
    onChecked(box);
}

void CheckBoxGroup::setChecked(CheckBox* box) {
    if (!box || box->selected()) return;
    box->setSelected(true);
    choose(*box);
}

void CheckBoxGroup::choose(CheckBox& box) {
    onChecked(box);
    verifyCheckedState(&box);
    notifyEventCallback(&box);
}

void CheckBoxGroup::notifyEventCallback(const CheckBox* box) {
    // Null or an unknown box has index -1 and is reported as 0.
    if (callback_) callback_(std::max(indexOf(box), 0));
}

void CheckBoxGroup::verifyCheckedState(const CheckBox* keep) {
    for (const auto& box : boxes_)
        if (box != keep) updateBox(box.get(), false);
}

void CheckBoxGroup::updateBox(CheckBox* box, bool selected) {
    // Boxes already in that state are skipped, so onUnChecked runs just for those that lose their
    // selection.
    if (!box || box->selected() == selected) return;
    box->setSelected(selected);
    selected ? onChecked(*box) : onUnChecked(*box);
}

int CheckBoxGroup::currentChecked() const {
    const auto found = std::ranges::find_if(boxes_, [](auto& box) { return box->selected(); });
    return found == boxes_.end() ? -1 : int(found - boxes_.begin());
}

int CheckBoxGroup::indexOf(const engine::Node* box) const {
    const auto found = std::ranges::find_if(boxes_, [=](auto& other) { return other.get() == box; });
    return found == boxes_.end() ? -1 : int(found - boxes_.begin());
}

CheckBox* CheckBoxGroup::getBox(int index) const {
    return index >= 0 && index < int(boxes_.size()) ? boxes_[index].get() : nullptr;
}

void TabCheckBoxGroup::addBox(CheckBox* box) {
    if (box) box->setTab(true);
    CheckBoxGroup::addBox(box);
}

// Sounds for choices made by code as well, such as the first tab in finishAddBox().
void TabCheckBoxGroup::onChecked(CheckBox&) {
    game::SoundManager::playSound(game::SOUND_MENU_BUTTON);
}

}  // namespace km
