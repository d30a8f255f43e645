// The player's options, and the ways to what he may know and demand: rules and policies, feedback, his data, the end of
// his account.
#pragma once

#include <array>
#include <optional>

#include "game/shell/screens/AbstractLayer.h"
#include "game/shell/widgets/ToggleButton.h"

namespace game {

class SettingsLayer : public AbstractLayer {
public:
    SettingsLayer();

private:
    void onCreate() override;
    void onStart() override;
    void OnBtnClose();
    void ShowOpenInfo();
    void SendOpenInfo();
    void onLogout();
    void onViewRuleSiguo();
    void onViewRule();

    km::ToggleButton m_music, m_effect, m_zoom, m_vibrate, m_openInfo;
    km::ClockWiseButton m_order;
    std::array<engine::Node*, 4> m_others{};  // buttons, from the top down
    std::optional<bool> m_isOpenInfo;         // whether others may read his figures, if he has chosen
};

}  // namespace game
