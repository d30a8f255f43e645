// What each VIP level brings, in one table: first the privileges, then how much less a lost game costs.
#pragma once

#include <array>

#include "engine/ui/ListView.h"
#include "game/shell/screens/UIBaseLayer.h"

namespace game {

struct TVIPPowerCfg;

class ActivityVipDescLayer : public UIBaseLayer {
public:
    ActivityVipDescLayer();

private:
    using Columns = std::array<std::string, 5>;

    void Start() override;
    engine::Node* AddRow(const char* title = nullptr);
    void AddLevels(Columns (*columnsOf)(const TVIPPowerCfg& power));
    void AddTip(engine::Node* place, const char* text, float width);

    int m_level = 0;  // mine
    engine::ListView* m_list = nullptr;
    engine::Node* m_tip = nullptr;
};

}  // namespace game
