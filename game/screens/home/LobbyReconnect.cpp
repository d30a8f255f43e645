#include "game/screens/home/LobbyReconnect.h"

#include "engine/loop/Ticker.h"
#include "game/screens/common/ReconnectTipsLayer.h"
#include "game/shell/screens/UIManager.h"
#include "game/text/StringParser.h"

namespace game {

class LobbyReconnectTips : public ReconnectTipsLayer {
public:
    explicit LobbyReconnectTips(std::function<void()> timeOut)
        : ReconnectTipsLayer(LobbyReconnect::kSeconds), m_timeOut(std::move(timeOut)) {}

private:
    void Start() override {
        ReconnectTipsLayer::Start();
        engine::ticker().every(this, "UpdateTipsTime", 1, [this](float) { UpdateTipsTime(); });
    }

    void UpdateTipsTime() {
        if (m_nSeconds-- > 0) return ShowSeconds(m_nSeconds);
        Hide();
        m_timeOut();
    }

    std::function<void()> m_timeOut;
    int m_nSeconds = LobbyReconnect::kSeconds;
};

void LobbyReconnect::ShowReconnectTips() {
    if (m_pTips || MessageBoxUILayer::Asks(this)) return;
    m_pTips = openScreen<LobbyReconnectTips>([self = engine::Weak<LobbyReconnect>(this)] {
        if (LobbyReconnect* me = self.get()) me->OnTimeOut();
    });
}

void LobbyReconnect::NotifyReConnSuccess() {
    if (LobbyReconnectTips* tips = m_pTips.get()) tips->Hide();
    MessageBoxUILayer::Withdraw(this);
    m_pTips = {};
}

void LobbyReconnect::OnTimeOut() {
    m_pTips = {};
    // What the player is being asked already stays.
    if (UIManager::GetInstance().GetUILayer(UI_TYPE_MESSAGE_BOX)) return ShowReconnectTips();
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
