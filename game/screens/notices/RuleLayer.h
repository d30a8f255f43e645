// All rules at a glance: pages with tabs, and a board whose cells tell what they are for. Nothing opens it at the moment;
// GameRulerUILayer.h has the rules that players find.
#pragma once

#include "engine/ui/PageView.h"
#include "game/shell/screens/AbstractLayer.h"
#include "game/shell/widgets/CheckBoxGroup.h"

namespace game {

class RuleLayer : public AbstractLayer {
public:
    RuleLayer();

private:
    void onCreate() override;
    void onTipsChanged(int cell);

    engine::PageView* m_pages = nullptr;
    engine::Node* m_description = nullptr;
    km::TabCheckBoxGroup m_tabs{[this](int tab) { m_pages->scrollToPage(tab); }};
    km::CheckBoxGroup m_board{[this](int cell) { onTipsChanged(cell); }};
};

}  // namespace game
