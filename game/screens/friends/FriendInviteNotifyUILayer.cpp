/*
 * Shows one waiting invitation and sends the player's yes or no. init picks it from the queue of
 * the friend model, and Start begins a short lock on the buttons, asks for the inviter's details
 * and draws what is known. Notices about players and pictures redraw the view, and those about
 * questions set the answer buttons. Agree and Reject end in Answer, while Close, or an invitation
 * marked for lack of coins, drops it from the model without one.
 */
#include "game/screens/friends/FriendInviteNotifyUILayer.h"

#include "game/log/Log.h"
#include "game/models/MatchModel.h"
#include "game/models/friends/FriendModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/room/SelectFieldModel.h"
#include "game/notices/Players.h"
#include "game/notices/Questions.h"
#include "game/shell/screens/ways/AtTable.h"
#include "game/shell/screens/ways/Players.h"

namespace game {
namespace {

FriendModel& friends() {
    return FriendModel::GetInstance();
}

}  // namespace

FriendInviteNotifyUILayer::FriendInviteNotifyUILayer()
    : UIBaseLayer({.type = UI_TYPE_FRIEND_INVITE_NOTIFY, .popUp = true, .replace = true},
                  {.layout = "UI/FriendInviteUI/FriendInviteNotifyUI.csb",
                   .widgets = {{"Img_Head", &m_player.head},
                               {"Txt_Name", &m_player.name},
                               {"Txt_Junxian", &m_player.rank},
                               {"Txt_GameType", &m_txtGameType},
                               {"Btn_Close", &FriendInviteNotifyUILayer::OnBtnCloseClick},
                               {"Btn_Agree", &FriendInviteNotifyUILayer::OnBtnAgreeClick},
                               {"Btn_Reject", &FriendInviteNotifyUILayer::OnBtnRejectClick}},
                   .notices = {{NOTIFY_GET_PLAYER_INFO, &FriendInviteNotifyUILayer::UpdateView},
                               {NOTIFY_GETRANKHEADURL_SUCCESS, &FriendInviteNotifyUILayer::UpdateView},
                               {NOTIFY_ON_QUESTION, &FriendInviteNotifyUILayer::ShowButtons}}}) {}

// Takes the last in the queue: of A, then B, it shows B. m_invite is a copy, so it holds even if
// the queue changes while the layer is up.
bool FriendInviteNotifyUILayer::init() {
    const auto& waiting = friends().m_inviteQueue;
    if (!waiting.empty()) m_invite = waiting.back();
    return !waiting.empty();
}

void FriendInviteNotifyUILayer::Start() {
    // It may have taken the place of another one, to which a second tap belongs.
    constexpr float kMoment = 0.4f;
    // Until this has run, the handlers of Close, Agree and Reject return at once.
    run(engine::seq(engine::delay(kMoment), engine::call([this] { m_canRead = true; })));
    note("FriendInviteNotifyUILayer::UpdateView sceneID = " + std::to_string(m_invite.iSceneID));
    PlayerModel::GetInstance().ReqPersonalInfo(m_invite.dwSrcUin);
    UpdateView();
    ShowButtons();
}

void FriendInviteNotifyUILayer::ShowButtons() {
    // Both are disabled while an answer is on its way, so a second one can't be sent meanwhile.
    // Close is not among them.
    for (const char* button : {"Btn_Agree", "Btn_Reject"})
        engine::setEnabled(FindChildNode(button), !friends().IsAnswering());
}

void FriendInviteNotifyUILayer::UpdateView() {
    engine::setText(m_txtGameType, SelectFieldModel::GetInstance().GetSceneName(m_invite.iSceneID));
    const PlayerOnlineInfo* player = m_player.Show(m_invite.dwSrcUin);
    // The scene's name is set by now, even if the inviter isn't known yet. For a match the rank
    // text is replaced below, which has to follow Show, as that is given the same node to fill.
    if (!player || !MatchModel::IsMatchScene(m_invite.iSceneID)) return;
    const int rank = player->stMatchInfo.astMatchInfoData[0].iMatchCurrRank;
    engine::setText(m_player.rank, "[" + MatchModel::GetInstance().GetMatchCfgNameByID(rank) + "]");
}

// --- the answer

void FriendInviteNotifyUILayer::OnBtnCloseClick() {
    if (!m_canRead) return;
    // Forgotten first, so that it no longer waits when the next one is looked for.
    friends().ForgetInvite(m_invite);
    friends().ShowNextInvite();
}

void FriendInviteNotifyUILayer::OnBtnAgreeClick() {
    constexpr int kTooFewCoins = 1471506;
    if (!m_canRead) return;
    // Why he can't is told at once: on the way there he would leave his own room for nothing.
    if (!SelectFieldModel::GetInstance().CanEnterRoom(m_invite.iSceneID)) return;
    // Any other value goes on to the server as a yes. This one sends no answer: the invitation is
    // dropped and the screen about coins opens instead.
    if (m_invite.iEvenValue != kTooFewCoins) return Answer(true);
    friends().ForgetInvite(m_invite);
    Hide();
    openScreen(ways::CoinsLack);
}

void FriendInviteNotifyUILayer::OnBtnRejectClick() {
    if (m_canRead) Answer(false);
}

// The server's word on it closes this, or shows the next who waits.
void FriendInviteNotifyUILayer::Answer(bool accept) {
    // With somebody already in m_groupMember the layer just hides, and neither yes nor no is sent.
    if (friends().m_groupMember.dwUin != 0) return Hide();
    friends().ReqFriendGroupInviteConfirm(m_invite, accept);
}

}  // namespace game
