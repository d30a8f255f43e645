// The player's tasks: those of today, and those that he does once. Whatever waits for him stands on top.
#pragma once

#include "engine/ui/ListView.h"
#include "game/screens/tasks/TaskListViewGrid.h"
#include "game/shell/screens/UIBaseLayer.h"
#include "game/shell/widgets/CheckBoxGroup.h"

namespace game {

class TaskUILayer : public UIBaseLayer {
public:
    TaskUILayer();

private:
    enum Tab { Daily, Growth, Tabs };
    struct CTaskInfo {
        Murnel::CQuestInfoDetail quest;
        bool vip;
    };
    struct List {
        engine::ListView* view = nullptr;
        engine::Node* redPoint = nullptr;
        std::vector<engine::Own<TaskListViewGrid>> rows{};
    };

    void Start() override;
    void InitView();
    void ShowList(List& list, const std::vector<CTaskInfo>& tasks);
    void ShowTab(int tab);

    km::TabCheckBoxGroup m_tabs{[this](int tab) { ShowTab(tab); }};
    std::array<List, Tabs> m_lists{};
    engine::Node* m_nothing = nullptr;
};

}  // namespace game
