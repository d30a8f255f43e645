// What the player sees in the lobby while the line to the servers is down: the seconds until it should be back, then
// a question, three times over. Bringing the line back is the network's work.
//
//     m_reconnect->ShowReconnectTips();       // it is down; hearing so again changes nothing. Who writes isn't disturbed
//     m_reconnect->NotifyReConnSuccess();     // it is up: whatever is on the screen about it goes
#pragma once

#include "game/shell/screens/MessageBoxUILayer.h"

namespace game {

class ReconnectTipsLayer;

class LobbyReconnect : public engine::Ref {
public:
    static constexpr int kSeconds = 15;
    static constexpr int kRounds = 3;

    void ShowReconnectTips();
    void NotifyReConnSuccess();

private:
    void OnTimeOut();
    void Ask(std::string_view key, void (LobbyReconnect::*onAnswer)());
    void OnNetWorkAbnormalCallback();
    void Ignore() {}

    engine::Weak<ReconnectTipsLayer> m_pTips;
    int m_nRounds = kRounds;
};

}  // namespace game
