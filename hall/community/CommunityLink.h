// The hall's link to the community server. It connects when the login service has accepted the player, tries up
// to three times, and tells the game when the login is complete: the link stands, and his own profile is in.
//
//     auto& link = hall.part<CCommunityLink>();
//     if (link.isInUse() && !session.IsBaseProtocolValid()) link.ConnectToLirraSvr();    // lost: once more
#pragma once

#include "hall/community/GameHallProtocolManagerImp.h"
#include "hall/core/login/GameLogin.h"

namespace SorvGame {

class CCommunityLink final : public HallPart, IGameLoginEvent, IGameHallProtocolManagerEvent {
public:
    explicit CCommunityLink(CTamboHallImp& hall);

    void ConnectToLirraSvr();  // anew, with three attempts

    bool isConnecting() const { return attempt_.isArmed(); }
    // The link has stood since the login, so that it is worth repairing when it is lost.
    bool isInUse() const { return hasStood_; }

    void endLogin() override;

private:
    void OnLoginAccepted() override;
    void OnSelfInfoEnd() override { CheckToNotifyGameSceneOnline(); }

    void OnConnectLirraSvrSuccess() override;
    void OnConnectLirraSvrFailed(int error) override;
    void OnConnectLirraSvrDisconnect() override;
    void OnLirraSvrCommonProtocolResult(const _tagMsgHead& head, BytesView body) override;

    void attempt(bool useDefaultAddress);
    void CheckToNotifyGameSceneOnline();

    CTamboHallImp& hall_;
    CMixDataManagerImp& servers_;
    CGameLogin& login_;
    CGameHallProtocolManagerImp& session_;
    Timer attempt_;
    int attempts_ = 0;
    bool hasStood_ = false;
    bool loginEnded_ = false;  // and the game knows
};

}  // namespace SorvGame
