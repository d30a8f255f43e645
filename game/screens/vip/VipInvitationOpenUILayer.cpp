/*
 * Leads a letter through three states. It is Closed while it fades in, Waiting once that animation
 * has ended, and Open when the notice of success arrives. A tap only sends the request; it is the
 * notice that opens the letter.
 */
#include "game/screens/vip/VipInvitationOpenUILayer.h"

#include "game/models/player/PlayerModel.h"
#include "game/notices/Players.h"
#include "game/shell/screens/LoadingLayer.h"
#include "game/shell/screens/ways/Vip.h"

namespace game {
namespace {

constexpr const char* kLayout = "UI/VipUI/VipInvatationOpenLayer.csb";

}  // namespace

VipInvitationOpenUILayer::VipInvitationOpenUILayer()
    : UIBaseLayer({.type = UI_TYPE_VIP_INVITATION_OPEN, .popUp = true},
                  {.layout = kLayout,
                   .widgets = {{"Button_ok", &VipInvitationOpenUILayer::OnBtnOk}},
                   .notices = {{NOTIFY_ON_VIP_OPEN_MAIL_SUCCESS,
                                &VipInvitationOpenUILayer::OnInvitationOpen}}}) {}

void VipInvitationOpenUILayer::Start() {
    m_letter = engine::play(m_pRootNode, kLayout, "fadein");
    // Only this callback leads to Waiting, so whatever runs in that state or after it can count on
    // m_letter.
    if (m_letter) m_letter->onEnd([this] { WaitForTap(); });
}

void VipInvitationOpenUILayer::WaitForTap() {
    m_state = Waiting;
    // Cleared before the next animation, so that the end of a later one, such as the opening,
    // cannot set the state back to Waiting.
    m_letter->onEnd({});
    m_letter->play("loop", true);
    m_ring = engine::play(FindChildNode("effect_loop1"), "EffectCsb/halfring.csb", "loop", true);
}

// Until the answer comes, the spinner keeps further taps away.
void VipInvitationOpenUILayer::OnTouchEnded(const engine::Touch& touch) {
    constexpr float kPatience = 5;
    const engine::Node* letter = FindChildNode("xin");
    // Taps count only on the letter itself; if the layout has no such node, a tap anywhere will
    // do.
    if (m_state != Waiting || (letter && !letter->hit(touch.at))) return;
    PlayerModel::GetInstance().ReqVipOpenInvitation();
    LoadingLayer::ShowLoadingLayer(kPatience);
}

void VipInvitationOpenUILayer::OnInvitationOpen() {
    // Comes before the check, so the spinner goes away in every state. A second notice stops below
    // and does not play the opening again.
    LoadingLayer::HideLoadingLayer();
    if (m_state != Waiting) return;
    m_state = Open;
    m_letter->play("open");
    if (m_ring) m_ring->stop();
    engine::play(FindChildNode("effect_loop2"), "EffectCsb/light_loop.csb", "loop", true);
}

// With what the servers know of him now, he sees what he has become.
void VipInvitationOpenUILayer::OnBtnOk() {
    PlayerModel& players = PlayerModel::GetInstance();
    // A letter closed unopened has changed nothing, so there is nothing to ask.
    if (m_state == Open)
        players.ReqPersonalInfo(players.GetMyUin(), LogicSvc_PersonalInfo::BIT_FLAG_QUERY_PLAYER_INFO);
    Hide();
}

}  // namespace game
