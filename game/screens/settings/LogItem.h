// A log file that the player may tick, to send it.
#pragma once

#include "engine/ui/Panel.h"
#include "game/shell/widgets/Plan.h"

namespace game {

class LogItem : public engine::Panel {
public:
    LogItem();

    void Init(const std::string& title);
    bool isSelected() const { return m_selected; }

private:
    void OnLogBtnClick();

    engine::Node *m_name = nullptr, *m_mark = nullptr;
    bool m_selected = false;
};

}  // namespace game
