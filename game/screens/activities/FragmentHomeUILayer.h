// Tells in pictures what fragments are good for. Each press turns the page; the last one is there only while the feast runs
// that it is about.
//
//     openScreen<FragmentHomeUILayer>();
#pragma once

#include "game/shell/screens/UIBaseLayer.h"

namespace game {

class FragmentHomeUILayer : public UIBaseLayer {
public:
    FragmentHomeUILayer();

private:
    void TurnPage();

    int m_page = 0;
};

}  // namespace game
