/*
 * Runs in rounds: a countdown opens, its end takes one from m_nRounds and asks, and the answer
 * opens the next countdown. After the third answer the counter goes back to kRounds and a last
 * question comes, whose answer does nothing. m_pTips stands for the running countdown, and a
 * second one isn't opened while it is set.
 */
#include "game/screens/home/LobbyReconnect.h"

#include "engine/media/Keyboard.h"
#include "game/screens/common/ReconnectTipsLayer.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/text/StringParser.h"

namespace game {

void LobbyReconnect::ShowReconnectTips() {
    if (m_pTips || MessageBoxUILayer::Asks(this)) return;
    // They would take the keyboard from him, and mostly for a second only. Each new attempt tells so again.
    if (engine::keyboard().isOpen()) return;
    auto* tips = openScreen<ReconnectTipsLayer>(kSeconds);
    m_pTips = tips;
    if (!tips) return;
    // The countdown may outlast this object, so it holds a weak reference and does nothing once
    // that is empty.
    tips->CountDown([self = engine::Weak<LobbyReconnect>(this)] {
        if (LobbyReconnect* me = self.get()) me->OnTimeOut();
    });
}

void LobbyReconnect::NotifyReConnSuccess() {
    if (ReconnectTipsLayer* tips = m_pTips.get()) tips->Hide();
    MessageBoxUILayer::Withdraw(this);
    m_pTips = {};
}

void LobbyReconnect::OnTimeOut() {
    // Cleared first, or ShowReconnectTips below would turn back at its own check.
    m_pTips = {};
    // What the player is being asked already stays.
    if (UIManager::GetInstance().GetUILayer(UI_TYPE_MESSAGE_BOX)) return ShowReconnectTips();
    // Reached only when no message box was open, so a countdown that ends under one costs no
    // round.
    --m_nRounds;
    Ask("reconnect_tips", &LobbyReconnect::OnNetWorkAbnormalCallback);
}

void LobbyReconnect::Ask(std::string_view key, void (LobbyReconnect::*onAnswer)()) {
    MessageBoxUILayer::ShowMessage(
        {.text = textOf(key), .answer = {this, [this, onAnswer](int) { (this->*onAnswer)(); }}});
}

void LobbyReconnect::OnNetWorkAbnormalCallback() {
    if (m_nRounds > 0) return ShowReconnectTips();
    m_nRounds = kRounds;
    Ask("LoginFaildTip2", &LobbyReconnect::Ignore);
}

}  // namespace game
