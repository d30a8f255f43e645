// Check boxes of which exactly one is selected.
//
//     km::TabCheckBoxGroup m_tabs{[this](int tab) { ShowPage(tab); }};     // a member of the screen
//     .widgets = {{"Node_tabs", &m_tabs}}                                  // its plan: all boxes below that node
//     m_tabs.finishAddBox();                                               // selects the first, if none is
#pragma once

#include <algorithm>
#include <functional>
#include <vector>

#include "engine/ui/CheckBox.h"

namespace km {

class CheckBoxGroup {
public:
    using Callback = std::function<void(int index)>;  // another one is selected now

    explicit CheckBoxGroup(Callback callback = {}) : callback_(std::move(callback)) {}
    CheckBoxGroup(const CheckBoxGroup&) = delete;
    CheckBoxGroup& operator=(const CheckBoxGroup&) = delete;
    virtual ~CheckBoxGroup() = default;

    void setCheckBoxCallback(Callback callback) { callback_ = std::move(callback); }
    void setContent(engine::Node* strip);  // all boxes below it, in place of those before
    virtual void addBox(engine::CheckBox* box);
    void finishAddBox();  // without boxes the first one counts as chosen

    // A box by its number or itself; one that doesn't exist changes nothing.
    void setChecked(int index) { setChecked(getBox(index)); }
    void setChecked(engine::CheckBox* box);
    // Changes this box alone and tells nobody.
    void updateBox(int index, bool selected) { updateBox(getBox(index), selected); }
    void updateBox(engine::CheckBox* box, bool selected);
    void verifyCheckedState(const engine::CheckBox* keep);  // all others are unselected
    void notifyEventCallback(const engine::CheckBox* box);  // as if the player had chosen it
    int currentChecked() const;                             // -1: none
    int indexOf(const engine::Node* box) const;
    engine::CheckBox* getBox(int index) const;  // null when there is none

protected:
    // How a box looks from now on.
    virtual void onChecked(engine::CheckBox&) {}
    virtual void onUnChecked(engine::CheckBox&) {}

private:
    void clicked(engine::CheckBox& box, bool selected);
    void choose(engine::CheckBox& box);

    std::vector<engine::Own<engine::CheckBox>> boxes_;
    Callback callback_;
};

// Tabs: the selected one shows a picture of its own in place of its box, and clicks.
class TabCheckBoxGroup : public CheckBoxGroup {
public:
    using CheckBoxGroup::CheckBoxGroup;
    void addBox(engine::CheckBox* box) override;
    int open() const { return std::max(currentChecked(), 0); }  // there is a page even where no tab is

protected:
    void onChecked(engine::CheckBox& box) override;
};

}  // namespace km
