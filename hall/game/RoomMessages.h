// Tells a game from outside what happens in its room. It is added to the room session's listeners, and makes the game's
// messages of what it hears: table data as it came, everything else as the blocks of OtherMsgBlock.h.
#pragma once

#include "hall/room/MainSvrProtocolManagerImp.h"

namespace SorvGame {

class CGameProxyImp;

class CRoomMessages final : public IMainSvrProtocolManagerEvent {
public:
    CRoomMessages(const CTamboHallImp& hall, const CMainSvrProtocolManagerImp& session,
                  const CGameProxyImp& proxy)
        : hall_(hall), session_(session), proxy_(proxy) {}

private:
    void OnReConnectInfo(eumReconnect state) override;
    void OnRecommendCommodity(std::uint32_t type) override;
    void OnOwnDetail(const BexoGameSvr::TPlayerDetailInfoBXG& myself) override;
    void OnUserList(Units others) override;
    void OnViewSeat(std::uint32_t result, Units players, bool alsoSeated) override;
    void OnAppointmentKey(std::uint32_t result, const BexoGameSvr::TAppointmentKey& key) override;
    void OnGameMessage(BytesView data) override;
    void OnRoomEvent(const BexoGameSvr::TGameEvent& event) override;
    void OnStartGameResult(const BexoGameSvr::CResponseReadyBXGPara& reply) override;
    void OnStandUp(std::int16_t reason) override;
    void OnGroupReadyResult(const BexoGameSvr::CRspGroupPlayerReadyPara& reply) override;
    void OnUseItemResult(const BexoGameSvr::CResponseUseItemBXGPara& reply) override;
    void OnNotifyCallPlayer(const BexoGameSvr::CNotifyCallPlayerBXGPara& notice) override;
    void OnTalkOnTable(const BexoGameSvr::CNotifyTableMsgsParaBXG& notice) override;
    void OnGroupReady(const BexoGameSvr::CNotifyGroupReadyPara& notice) override;
    void OnGroupPlayerEvent(const BexoGameSvr::CNotifyGroupPlayerEventPara& notice) override;
    void OnTimerOut(std::uint32_t command, std::int32_t context) override;

    void sendEntered(const BexoGameSvr::TGameEvent& event) const;
    void sendStoodUp(const BexoGameSvr::TGameEvent& event) const;
    void sendMoneyChange(const BexoGameSvr::TGameEvent& event) const;
    void sendItemChange(const BexoGameSvr::TGameEvent& event) const;

    const CTamboHallImp& hall_;
    const CMainSvrProtocolManagerImp& session_;
    const CGameProxyImp& proxy_;
};

}  // namespace SorvGame
