// A tab of the activity centre.
#pragma once

#include <functional>

#include "engine/ui/Panel.h"
#include "game/screens/activities/ActivityPages.h"

namespace game {

class ActivityTab : public engine::Panel {
public:
    struct Activity {
        int kind = 0;
        std::string name{};
        int corner = 0;                          // 1 hot, 2 new, 3 for a short time
        const ActivityPageKind* page = nullptr;  // that it leads to
    };

    ActivityTab();
    void SetData(const Activity& activity, std::function<void()> onClick);
    void Select(bool isSelected);
    void ShowRedPoint();

private:
    int m_kind = 0;
    std::function<void()> m_onClick;
};

}  // namespace game
