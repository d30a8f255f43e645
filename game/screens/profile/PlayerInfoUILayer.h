// Who a player is, and how he plays: the same for oneself and for others, who may hide their figures.
#pragma once

#include "game/settings/player/PlayerOnlineInfo.h"
#include "game/shell/screens/UIBaseLayer.h"
#include "game/shell/widgets/CheckBoxGroup.h"

namespace game {

class VipLevelNode;

class PlayerInfoUILayer : public UIBaseLayer {
public:
    explicit PlayerInfoUILayer(std::uint32_t uin);
    bool init() override;  // false: nobody has met him

private:
    void Start() override;

    bool IsSelf() const;
    bool SitsWithMe() const;
    bool HasAnswer() const;
    bool hidesFigures() const { return !IsSelf() && m_player->iOpenInfo == 0; }
    std::string figure(int number, std::string_view unit = "") const;  // "--" when he hides it

    void InitBaseInfo();
    void ShowMatchRanks();
    void InitPlatformInfo();
    void RefreshMatchInfo(int tab);
    void ShowBestRecord(const LogicSvc_PersonalInfo::BestRecord& best);
    void SetBtnState();
    void OnGetPlayerInfo();

    const std::uint32_t m_uin;
    const PlayerOnlineInfo* m_player = nullptr;
    km::TabCheckBoxGroup m_tabs{[this](int tab) { RefreshMatchInfo(tab); }};
    VipLevelNode* m_vip = nullptr;
};

}  // namespace game
