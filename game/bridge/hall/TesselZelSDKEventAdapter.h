// Listens to the hall, and tells the game by the numbers of TamboHallIds.h. What the community server sends goes on to
// `community` as it came; what happens in the player's room is told by `room`.
//
// It also keeps the rooms that requests of the game refer to: the one that holds the player, and the last one.
#pragma once

#include "game/bridge/community/LirraMsgManager.h"
#include "game/bridge/room/RoomListener.h"
#include "hall/core/TamboHallEventToGame.h"
#include "hall/entry/RoomEntry.h"

namespace game {

class TesselZelSDKEventAdapter final : public SorvGame::ITamboHallEventToGame {
public:
    TesselZelSDKEventAdapter(const Tell& tell, LirraMsgManager& community, RoomListener& room)
        : tell_(tell), community_(community), room_(room) {}

    SorvGame::_SvrInfo LockedRoom;
    SorvGame::_SvrInfo LastRoom;
    bool IsLeaving = false;  // the game has asked for it, and not heard yet that he is out

private:
    using State = RoomListener::State;

    template <class Record>
    void tell(TamboHallCallbackID<Record> id, std::type_identity_t<Record> record) {
        tell_({id, record});
    }
    void tell(TamboHallCallbackID<> id) { tell_(id); }
    template <class Record>
    void tellLarge(TamboHallCallbackID<Record> id, const Record& record) {
        tell_({id, *std::make_unique<Record>(record)});
    }

    void OnLoginStage(SorvGame::LOGIN_STAGE stage, bool ok) override;
    void OnGetPlayerInfo(int code, std::span<const SorvGame::_ResponseZankInfoPara> players,
                         int kind) override;
    void OnLirraSvrConnectSuccess() override;
    void OnGameLoginEnd() override { tell(SC_TAMBOHALL_LOGIN_END); }

    void OnNetworkChanged(int last, int current) override;
    void OnConnectFailed(SorvGame::eumCONNTYPE link) override;
    void OnConnDisconnect(SorvGame::eumCONNTYPE link) override;
    void OnStartReconnecting() override;
    void OnEndReconnecting(bool ok) override;
    void OnRoomSvrLate(bool isLate) override;
    void OnResponsePing(int milliseconds) override;

    void OnResponseQuickGame(const AppQuickGameSvr::CRspRecommandRoom& reply, bool entering) override;
    void OnEnterRoomSuccess(const BexoGameSvr::CResponseLoginBXGPara& reply, bool inGame) override;
    void OnEnterRoomFailed(const BexoGameSvr::CResponseLoginBXGPara& reply, const std::string& text) override;
    void OnSitDownResult(const BexoGameSvr::CResponseSitDownBXGPara& reply, const std::string& text) override;
    void OnLeaveRoom(int result, int reason, const std::string& text) override;
    void OnLirraSvrCommonProtocolResult(const SorvGame::_tagMsgHead& head,
                                        std::span<const std::uint8_t> body) override {
        community_.OnLirraSvrResult(head, body);
    }
    void OnResponseRelationRank(const SorvGame::_ResponseRelationRankPara& ranks) override;
    void OnResponseWorldRank(const SorvGame::_ResponseWorldRankPara& ranks) override;

    void OnResponseQueryMoney(bool ok, std::uint32_t uin, std::int64_t money) override;
    void OnResponseUserHead(const SorvGame::_ResponseGetUserHead& reply) override;
    void OnGetGameOnlineNumber(int game, std::span<const SorvGame::SceneOnline> scenes) override;
    void OnHttpReceive(std::span<const std::uint8_t> body, int requestType) override;
    void OnHttpRequestFailed(int error, int requestType) override;

    const Tell& tell_;
    LirraMsgManager& community_;
    RoomListener& room_;
};

}  // namespace game
