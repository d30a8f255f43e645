// Celebrates a new military rank: the player's present one.
#pragma once

#include "game/shell/screens/UIBaseLayer.h"

namespace game {

class JunxianUpUILayer : public UIBaseLayer {
public:
    JunxianUpUILayer();
    bool init() override;  // false: his rank is not known

private:
    void Start() override;

    std::string m_strPicture, m_strName;
};

}  // namespace game
