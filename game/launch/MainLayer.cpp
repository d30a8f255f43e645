/*
 * Shows at most one reconnect layer at a time; the weak pointer lets a closed one be replaced.
 */
#include "game/launch/MainLayer.h"

#include "game/screens/common/ReconnectTipsLayer.h"

namespace game {

void MainLayer::showReconnectTips() {
    if (m_pTips) return;
    auto* tips = openScreen<ReconnectTipsLayer>(15);
    m_pTips = tips;
    if (tips) tips->CountDown();
}

void MainLayer::removeSuccessReconnectTips() {
    if (ReconnectTipsLayer* tips = m_pTips.get()) tips->Hide();
}

}  // namespace game
