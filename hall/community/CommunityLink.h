// The hall's link to the community server. It connects when the login service has accepted the player, tries up
// to three times, and tells the game when the login is complete: the link stands, and his own profile is in.
//
//     auto& link = hall.part<CCommunityLink>();
//     if (link.isInUse() && !session.IsBaseProtocolValid()) link.ConnectToLirraSvr();    // lost: once more
//
// A game that needs the latest configuration from the first moment on asks for it, and the login waits for that, too:
//
//     link.RequestAppDirInfo();          // OnGetStuffSuccess, after OnGetStuffFailed perhaps
#pragma once

#include "hall/community/GameHallProtocolManagerImp.h"
#include "hall/community/StuffProtocolAdapterImp.h"
#include "hall/core/login/GameLogin.h"

namespace SorvGame {

class CCommunityLink final : public HallPart,
                             IGameLoginEvent,
                             IGameHallProtocolManagerEvent,
                             IStuffProtocolAdapterEvent {
public:
    explicit CCommunityLink(CTamboHallImp& hall);

    void ConnectToLirraSvr();  // anew, with three attempts
    // The attempt under way has five seconds from now, or ten.
    void StartConnectLirraTimer(bool isPatient = false);

    bool isConnecting() const { return attempt_.isArmed(); }
    // The link has stood since the login, so that it is worth repairing when it is lost.
    bool isInUse() const { return hasStood_; }

    void RequestAppDirInfo();  // the game's configuration, and what the server has of the player
    void Reset();              // when all is in once more, the game hears of the login's end again

    // How many play in each scene, now and every minute. It begins by itself with the first answer.
    void StartOnlineNumberTimer();
    void StopOnlineNumberTimer() { online_.stop(); }

    // The player has come, or gone, as far as the servers' statistics go. A link whose player has gone is not repaired.
    void KeshuReportLogin();
    void KeshuReportLogout(bool report);

    void endLogin() override;

private:
    void OnLoginAccepted() override;
    void OnSelfInfoEnd() override { CheckToNotifyGameSceneOnline(); }

    void OnConnectLirraSvrSuccess() override;
    void OnConnectLirraSvrFailed(int error) override;
    void OnConnectLirraSvrDisconnect() override;
    void OnResponseBackground(const tagBackgroundDetail& detail) override;
    void OnLirraSvrCommonProtocolResult(const _tagMsgHead& head, BytesView body) override;

    void OnRspSceneOnlineInfo(std::span<const SceneOnline> scenes) override;
    void OnRspMainSvrListInfo() override { received_.servers = true; }
    void OnRspGamePrivateCfg() override;

    void attempt(bool useDefaultAddress);
    void OnRspStuffFailed(int error);
    void OnRspSelfDetailInfoFailed(int error);
    void CheckToNotifyGameSceneOnline();
    std::string timeCost() const;

    CTamboHallImp& hall_;
    CMixDataManagerImp& servers_;
    CGameLogin& login_;
    CGameHallProtocolManagerImp& session_;
    CStuffProtocolAdapterImp& files_;
    Timer attempt_, configuration_, detail_, online_;
    int attempts_ = 0;
    bool hasStood_ = false;
    bool loginEnded_ = false;  // and the game knows
    struct {
        bool servers = false;
        bool configuration = false;
        bool detail = false;
    } received_;
    std::uint64_t requestedAt_ = 0;  // the link, or what the login waits for
};

}  // namespace SorvGame
