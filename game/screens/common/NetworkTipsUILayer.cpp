/*
 * Asks m_arrived at the start and then every second, and rewrites the text until the answer is yes
 * or the time is up.
 */
#include "game/screens/common/NetworkTipsUILayer.h"

#include "engine/loop/Ticker.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

constexpr int kSeconds = 15;

}  // namespace

NetworkTipsUILayer::NetworkTipsUILayer(std::function<bool()> arrived)
    : UIBaseLayer({.type = UI_TYPE_NETWORK_TIPS, .popUp = true},
                  {.layout = "UI/MessageBox/NetWorkTipsLayer.csb", .widgets = {{"Text_tips", &m_txtTips}}}),
      m_arrived(std::move(arrived)) {}

void NetworkTipsUILayer::Start() {
    InitView();
    engine::ticker().every(this, "UpdateTime", 1, [this](float) { InitView(); });
}

void NetworkTipsUILayer::InitView() {
    // The first call shows 15 seconds and the sixteenth shows 0; the one after that hides the
    // layer.
    if (m_nTick > kSeconds || m_arrived()) return Hide();
    const std::string dots(std::size_t(m_nTick % 3 + 1), '.');
    engine::setText(m_txtTips, textOf("NetworkTips", {dots, kSeconds - m_nTick}));
    ++m_nTick;
}

}  // namespace game
