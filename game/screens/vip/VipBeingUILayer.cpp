/*
 * Shows a level as digit pictures together with its score bonus, growth and tickets. The level
 * picks the layout in the constructor, and ShowNumber must follow the same limits, since it fills
 * the digits that this layout has. The numbers are set before the animation starts.
 */
#include "game/screens/vip/VipBeingUILayer.h"

#include <cmath>

#include "game/models/player/PlayerModel.h"
#include "game/shell/screens/ways/Vip.h"

namespace game {
namespace {

// They differ by how many digits the level has; the first one stands there already.
const char* layoutOf(int level) {
    if (level <= 1) return "UI/VipUI/VipBeingLayer.csb";
    return level < 10 ? "UI/VipUI/VipBeingLayer2.csb" : "UI/VipUI/VipBeingLayer3.csb";
}

std::string digit(int number) {
    return "AtlasVip/ic_nb_" + std::to_string(number) + ".png";
}

}  // namespace

VipBeingUILayer::VipBeingUILayer(int level)
    : UIBaseLayer({.type = UI_TYPE_VIP_BEING, .popUp = true},
                  {.layout = layoutOf(level), .timelines = {{"Light", "EffectCsb/effect_SJ_juhua.csb"}}}),
      m_level(level) {}

void VipBeingUILayer::Start() {
    const TVIPPowerCfg* power = PlayerModel::GetInstance().GetVipPowerCfg(m_level);
    // For a level without an entry neither the numbers nor the animation are started.
    if (!power) return;
    engine::setText(FindChildNode("Text_score"), "+" + std::to_string(std::lround(power->fRate * 100)) + "%");
    engine::setText(FindChildNode("Text_growth"), std::to_string(power->iGrowth));
    engine::setText(FindChildNode("Text_ticket"), std::to_string(power->iTickets));
    ShowNumber();
    engine::play(m_pRootNode, "UI/VipUI/Promotion.csb", "once");
}

void VipBeingUILayer::ShowNumber() {
    if (m_level < 2) return;
    // Level 7 puts a 7 in the first picture; level 12 puts 12 / 10 = 1 there and 12 % 10 = 2 in
    // the second. Two pictures are enough up to 99.
    engine::setPicture(FindChildNode("Image_vip1"), digit(m_level < 10 ? m_level : m_level / 10));
    if (m_level >= 10) engine::setPicture(FindChildNode("Image_vip2"), digit(m_level % 10));
}

}  // namespace game
