/*
 * Draws a badge with a VIP level and, if asked for, the growth towards the next. `create` attaches
 * the node, stores whose badge it is and loads the layout; InitView then reads the player from the
 * model and draws either his numbers or a grey zero.
 */
#include "game/screens/common/VipLevelNode.h"

#include "engine/ui/Layouts.h"
#include "engine/ui/Ui.h"
#include "game/models/player/FeatureSwitches.h"
#include "game/models/player/PlayerModel.h"

namespace game {
namespace {

using engine::setPicture;
using engine::show;

constexpr const char* kGreyZero = "AtlasCommon/vip_0-gray.png";
constexpr const char* kGreySign = "AtlasCommon/sp_ic_vip_gray.png";

std::string digit(int number) {
    return "AtlasCommon/vip_" + std::to_string(number) + ".png";
}

}  // namespace

VipLevelNode* VipLevelNode::create(engine::Node* parent, engine::Vec2 position, std::uint32_t uin, bool showGrowth) {
    if (!parent) return nullptr;
    const auto badge = engine::make<VipLevelNode>();
    parent->add(badge);
    badge->setPosition(position);
    badge->SetData(uin, showGrowth);
    badge->Start();
    return badge.get();
}

void VipLevelNode::Start() {
    InitData();
    InitView();
}

void VipLevelNode::SetData(std::uint32_t uin, bool showGrowth) {
    m_uin = uin;
    m_bShowGrowth = showGrowth;
}

void VipLevelNode::InitData() {
    // With the feature off the node stays childless, and InitView then draws nothing, even if the
    // feature is switched on later.
    if (FeatureSwitches::GetInstance().m_bVipOn) add(engine::loadLayout("UI/VipUI/VipLevelNode.csb"));
}

void VipLevelNode::InitView() {
    if (children().empty() || !FeatureSwitches::GetInstance().m_bVipOn) return;
    const PlayerOnlineInfo* player = PlayerModel::GetInstance().GetPlayerInfo(m_uin);
    if (!player || player->iVipLevel < 0) return ShowUnknown();

    // A level above kHighest counts as 0: 16 is drawn with the grey sign and zero, 15 as it is.
    const int level = player->iVipLevel <= kHighest ? player->iVipLevel : 0;
    setPicture(find("Image_vip"), level > 0 ? "AtlasCommon/sp_ic_vip.png" : kGreySign);
    show(find("Image_num2_0_0"), m_bShowGrowth);
    ShowNumber(level);
    ShowGrowth(level, player->iVipValue);
    show(find("Image_bg1"), !m_bShowGrowth && level < 10);
    show(find("Image_bg2"), !m_bShowGrowth && level >= 10);
}

// Also hides what an earlier draw may have left, such as a second digit, since InitView may run
// again for another player.
void VipLevelNode::ShowUnknown() {
    setPicture(find("Image_vip"), kGreySign);
    setPicture(find("Image_num1"), kGreyZero);
    for (const char* shown : {"Image_bg1", "Image_num1"}) show(find(shown), true);
    for (const char* hidden : {"Image_bg2", "Image_num2", "Image_num2_0_0"}) show(find(hidden), false);
}

void VipLevelNode::ShowNumber(int level) {
    const bool wide = level >= 10;
    // Level 12 gives the pictures 1 and 2. Level 7 puts 7 into both, and the second is hidden.
    setPicture(find("Image_num1"), level == 0 ? kGreyZero : digit(wide ? level / 10 : level));
    setPicture(find("Image_num2"), digit(level % 10));
    show(find("Image_num2"), wide);
    if (engine::Node* panel = find("Image_num2_0_0")) panel->setPosition({wide ? 113.f : 100.f, 9});
}

// Leaves what stands there where the table lacks a level.
void VipLevelNode::ShowGrowth(int level, int growth) {
    int needed = 0;
    float percent = 100;
    if (level < kHighest) {
        const auto *from = PlayerModel::GetInstance().GetVipGrowthCfg(level),
                   *to = PlayerModel::GetInstance().GetVipGrowthCfg(level + 1);
        if (!from || !to) return;
        // Growth is counted within the level. With 100 and 300 in the table 200 are needed, and a
        // growth of 50 fills 25 percent.
        needed = to->iGrowth - from->iGrowth;
        // A difference of 0 or less leaves the bar full and is not divided by.
        if (needed > 0) percent = std::clamp(100.f * float(growth) / float(needed), 0.f, 100.f);
    } else {
        // At the highest level the bar is full and the text reads 0/0.
        growth = 0;
    }
    engine::setPercent(find("LoadingBar_vip"), percent);
    engine::setText(find("Text_val"), std::to_string(growth) + "/" + std::to_string(needed));
}

}  // namespace game
