/*
 * Offers the tutorial with two buttons that differ only in the step passed to begin, which opens
 * the tutorial there and closes this screen.
 */
#include "game/flip/tutorial/FFNewbieWelcomeUILayer.h"

#include "engine/ui/Ui.h"
#include "game/flip/tutorial/FFNewbieUILayer.h"
#include "game/models/tutorial/FFNewbieModel.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/Tutorials.h"

namespace game {

FFNewbieWelcomeUILayer::FFNewbieWelcomeUILayer()
    : UIBaseLayer({.type = UI_TYPE_FF_NEWBIE_WELCOME, .popUp = true, .replace = true},
                  {.layout = "UI/FFNewbie/FFNewbieWelcome.csb",
                   .widgets = {{"ButtonNew", [this] { begin(FFNewbieUILayer::kFirstStep); }},
                               {"ButtonPro", [this] { begin(FFNewbieUILayer::kLastStep); }}}}) {}

void FFNewbieWelcomeUILayer::Start() {
    UIManager::ClearTextureMemory();
    engine::setText(FindChildNode("TextGoldNum"),
                    std::to_string(FFNewbieModel::GetInstance().m_nRewardGold));
}

void FFNewbieWelcomeUILayer::begin(int step) {
    FFNewbieUILayer::Open(step);
    Hide();
}

}  // namespace game
