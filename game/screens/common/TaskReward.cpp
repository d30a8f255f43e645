/*
 * Turns the prize answer held by the task model into a screen: a message with the result code
 * where that isn't 0, otherwise the list of items. Code 0 without items opens nothing.
 */
#include "game/screens/common/TaskReward.h"

#include "game/models/tasks/TaskModel.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/ways/Items.h"
#include "game/text/StringParser.h"

namespace game {

void showTaskReward() {
    const Murnel::CRspGetQuestPrize& prize = TaskModel::GetInstance().GetPrize();
    std::vector<ItemCount> items;
    for (const Murnel::CPrizeItem& item : prize.list_astPrizeList()) items.push_back({item.iID, item.iPara});
    // Goes out before the result is looked at, so the list is renewed after a refusal too.
    TaskModel::GetInstance().ReqGetTaskList();
    if (prize.iResult != 0)
        MessageBoxUILayer::ShowMessage(textOf("can_not_get_reward", {prize.iResult}));
    else if (!items.empty())
        openScreen(ways::ItemsReceived, items);
}

}  // namespace game
