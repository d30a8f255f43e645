// Hears the player's room, and tells the game what happens there, by the numbers of TamboHallIds.h: who sits at his table,
// who comes and goes, what is played and said.
//
//     RoomListener room(tell);
//     heard = hall.part<CMainSvrProtocolManagerImp>().AddEventHandler(&room);
//
// A player is told of with the room server's own record, so that whoever knows him reads there what he needs.
#pragma once

#include "game/bridge/community/Replies.h"
#include "hall/room/MainSvrProtocolManagerEvent.h"

namespace game {

class RoomListener final : public SorvGame::IMainSvrProtocolManagerEvent {
public:
    explicit RoomListener(const Tell& tell) : tell_(tell) {}

    // How a way back ends is told only to who is on it: because the line was lost, or the game has asked for it.
    enum class State { Normal, InGame, Reconnecting };
    State state = State::Normal;

private:
    using BytesView = SorvGame::BytesView;

    template <class Record>
    void tell(TamboHallCallbackID<Record> id, std::type_identity_t<Record> record) {
        tell_({id, record});
    }

    void OnReConnectInfo(SorvGame::eumReconnect phase) override;
    void OnOwnDetail(const BexoGameSvr::TPlayerDetailInfoBXG& myself) override;
    void OnUserList(Units others) override;
    void OnGameMessage(BytesView frame) override;
    void OnRoomEvent(const BexoGameSvr::TGameEvent& event) override;
    void OnStartGameResult(const BexoGameSvr::CResponseReadyBXGPara& reply) override;
    void OnStandUp(std::int16_t reason) override;
    void OnGroupReadyResult(const BexoGameSvr::CRspGroupPlayerReadyPara& reply) override;
    void OnNotifyCallPlayer(const BexoGameSvr::CNotifyCallPlayerBXGPara& notice) override;
    void OnTalkOnTable(const BexoGameSvr::CNotifyTableMsgsParaBXG& notice) override;
    void OnGroupReady(const BexoGameSvr::CNotifyGroupReadyPara& notice) override;
    void OnGroupPlayerEvent(const BexoGameSvr::CNotifyGroupPlayerEventPara& notice) override;

    void tellSeated(const BexoGameSvr::TGameEvent& event);
    void tellStoodUp(const BexoGameSvr::TGameEvent& event);
    void tellMoney(const BexoGameSvr::TGameEvent& event);

    const Tell& tell_;
};

}  // namespace game
