/*
 * Names the pictures of the flip variant's tutorial and says how to reach them. The early ones and
 * the last open the tutorial at one step; those between let it run from the first step, with the
 * touches done by a ticker, and wait for their moment.
 */
#include "engine/loop/Ticker.h"
#include "engine/scene/Stage.h"
#include "game/flip/tutorial/FFNewbieUILayer.h"
#include "game/models/tutorial/FFNewbieModel.h"
#include "game/shell/screens/Pictures.h"
#include "game/shell/screens/ways/Tutorials.h"

namespace game {
namespace {

// Touches whatever the hand points at, as soon as it does.
void playAll() {
    FFNewbieModel::GetInstance().m_nFinishedFlag = FFNewbieUILayer::kLastStep;  // nothing to report
    FFNewbieUILayer::Open(FFNewbieUILayer::kFirstStep);
    engine::ticker().every(engine::stage().scene(), "touch", 0.5f, [](float) {
        auto* tutorial = UIManager::GetInstance().GetUILayer(UI_TYPE_FF_NEWBIE);
        // Looked up anew at every tick, as the layer may be closed or may have nothing to touch
        // just then.
        const engine::Node* place = tutorial ? tutorial->findIfAny("ImageClick") : nullptr;
        if (place && place->visible()) tap("ImageClick");
    });
}

// The times belong to a run of playAll, so a change in how long the steps last shifts what these
// pictures catch.
const Pictures kFlipTutorial = {
    "flip tutorial",
    {
        {"welcome", [] { FFNewbieModel::GetInstance().StartFFNewbie(); }},
        {"begins", [] { FFNewbieUILayer::Open(FFNewbieUILayer::kFirstStep); }},
        {"first flip", [] { FFNewbieUILayer::Open(3); }},
        {"a colour", playAll, {.after = 11}},
        {"into the camp", playAll, {.after = 18.2f}},
        {"against a mine", playAll, {.after = 24}},
        {"the flag", playAll, {.after = 43}},
        {"won", playAll, {.after = 47}},
        {"reward", playAll, {.after = 54}},
        {"he knows it already", [] { FFNewbieUILayer::Open(FFNewbieUILayer::kLastStep); }},
    },
};

}  // namespace
}  // namespace game
