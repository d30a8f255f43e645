#include "game/screens/home/LobbyReconnect.h"

#include "engine/loop/Ticker.h"
#include "game/shell/screens/UIManager.h"
#include "game/text/StringParser.h"

namespace game {

class ReconnectTipsLayer : public UIBaseLayer {
public:
    explicit ReconnectTipsLayer(std::function<void()> timeOut)
        : UIBaseLayer({.type = UI_TYPE_LOBBY_RECONNECT, .popUp = true},
                      {.layout = "UI/HomeUI/ReconnectTips.csb",
                       .widgets = {{"Sp_bg", &m_imgBg}, {"Text_tips", &m_txtTips}}}),
          m_timeOut(std::move(timeOut)) {}

private:
    void Start() override {
        ShowSeconds();
        const engine::Size text = m_txtTips->size();
        m_imgBg->setSize({text.width + 94, text.height + 94});
        m_txtTips->setPosition({m_imgBg->size().width / 2, m_imgBg->size().height / 2 + 8});
        engine::ticker().every(this, "UpdateTipsTime", 1, [this](float) { UpdateTipsTime(); });
    }

    void UpdateTipsTime() {
        if (m_nSeconds-- > 0) return ShowSeconds();
        Hide();
        m_timeOut();
    }

    void ShowSeconds() {
        engine::setText(m_txtTips, textOf("ReconnectTipsFirst") + std::to_string(m_nSeconds) +
                                       textOf("ReconnectTipsLast"));
    }

    std::function<void()> m_timeOut;
    engine::Node *m_imgBg = nullptr, *m_txtTips = nullptr;
    int m_nSeconds = LobbyReconnect::kSeconds;
};

void LobbyReconnect::ShowReconnectTips() {
    if (m_pTips || MessageBoxUILayer::Asks(this)) return;
    m_pTips = openScreen<ReconnectTipsLayer>([self = engine::Weak<LobbyReconnect>(this)] {
        if (LobbyReconnect* me = self.get()) me->OnTimeOut();
    });
}

void LobbyReconnect::NotifyReConnSuccess() {
    if (ReconnectTipsLayer* tips = m_pTips.get()) tips->Hide();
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
