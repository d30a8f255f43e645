// A row of the task list: what is to be done, how far the player is, and what it brings. From here he takes the reward, or
// goes to where the task can be done.
#pragma once

#include "game/models/tasks/TaskModel.h"
#include "game/screens/common/ItemGrid.h"

namespace game {

class TaskListViewGrid : public engine::Panel {
public:
    TaskListViewGrid();

    void SetData(const Murnel::CQuestInfoDetail& quest, bool vip);  // vip: it brings this player more

private:
    void ShowReward(const TQuestCfg& task, bool vip);
    void ShowProgress();
    void EnableGet();
    void OnBtnGetClick();
    void OnBtnGotoClick();

    Murnel::CQuestInfoDetail m_quest;
    engine::Own<ItemGrid> m_reward = engine::make<ItemGrid>();
    engine::Node *m_txtItemName = nullptr, *m_txtDes = nullptr, *m_txtFinish = nullptr, *m_proNode = nullptr;
    engine::Node *m_barPro = nullptr, *m_txtProNum = nullptr, *m_btnGet = nullptr, *m_btnGoto = nullptr;
    engine::Node *m_imgVip = nullptr, *m_imgMask = nullptr;
};

}  // namespace game
