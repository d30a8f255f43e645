// What the hall tells the game. A sink overrides the handlers it needs and registers with `AddHallEvent`;
// sinks are called in the order they were added, at once, on the engine's main thread. Records live during
// the call only. Texts are for the player, in UTF-8.
#pragma once

#include <cstdint>
#include <span>
#include <string>

namespace AppQuickGameSvr {
struct CRspRecommandRoom;
}
namespace BexoGameSvr {
struct CResponseLoginBXGPara;
struct CResponseSitDownBXGPara;
}  // namespace BexoGameSvr
namespace BXOMissionWareHouse {
struct CRspAcptMissionFmWHPara;
struct CRspFetMissionFmWHPara;
}  // namespace BXOMissionWareHouse
namespace DBAssistSvr {
struct CRspGetItemInfo;
}
namespace FetchPunishInfoMsgPara {
struct CNotifyPunishInfoMsgPara;
}
namespace PostSvr {
struct CNtfMoneyChangeMsg;
struct CRspFetchMsg;
struct CRspMsgNum;
}  // namespace PostSvr

namespace SorvGame {

struct _CRspFetchMissionStatus;
struct _ResponseGetUserHead;
struct _ResponseRelationRankPara;
struct _ResponseWorldRankPara;
struct _ResponseZankInfoPara;
struct _tagMsgHead;

enum LOGIN_STAGE : std::int32_t {
    LOGIN_STAGE_PUBKEY = 1,   // the login request has left
    LOGIN_STAGE_SAFECGI = 2,  // the login server accepted the account
    LOGIN_STAGE_LIRRA = 3,    // the community session stands
};

enum eumCONNTYPE : std::int32_t { CONNTYPE_LIRRA = 0, CONNTYPE_MAINSVR = 1 };

// What the game is to show. The text may be empty: the game then has words of its own.
enum eumCALLGAMEUICMD : std::int32_t {
    CALLGAMEUICMD_ERROR = 0,
    CALLGAMEUICMD_CAN_UPDATE = 9,
    CALLGAMEUICMD_MUST_UPDATE = 10,
    CALLGAMEUICMD_CONNECTION_ERROR = 12,
};

struct SceneOnline {
    std::uint32_t sceneId = 0;
    std::uint32_t online = 0;
};
// A scene's number ends with that of its game.
inline int gameOf(const SceneOnline& scene) {
    return static_cast<int>(scene.sceneId % 1000);
}

class ITamboHallEventToGame {
public:
    virtual ~ITamboHallEventToGame() = default;

    virtual void OnCallGameUICmd(eumCALLGAMEUICMD /*command*/, const std::string& /*text*/) {}

    // Login
    virtual void OnLoginStage(LOGIN_STAGE /*stage*/, bool /*ok*/) {}
    virtual void OnGetPlayerInfo(int /*code*/, std::span<const _ResponseZankInfoPara> /*players*/,
                                 int /*kind*/) {}
    virtual void OnLirraSvrConnectSuccess() {}
    virtual void OnGetStuffSuccess() {}
    virtual void OnGetStuffFailed(int /*error*/) {}  // the login goes on with the configuration that is there
    virtual void OnGameLoginEnd() {}

    // Links
    virtual void OnNetworkChanged(int /*last*/, int /*current*/) {}
    virtual void OnConnectRetry(eumCONNTYPE /*link*/, int /*attempts*/) {}
    virtual void OnConnectFailed(eumCONNTYPE /*link*/) {}
    virtual void OnConnDisconnect(eumCONNTYPE /*link*/) {}
    virtual void OnStartReconnecting() {}
    virtual void OnEndReconnecting(bool /*ok*/) {}
    virtual void OnResponsePing(int /*milliseconds*/) {}
    virtual void OnRoomSvrLate(bool /*isLate*/) {}  // with an answer; then it has come after all

    // Rooms
    virtual void OnResponseQuickGame(const AppQuickGameSvr::CRspRecommandRoom& /*reply*/, bool /*entering*/) {
    }
    virtual void OnEnterRoomSuccess(const BexoGameSvr::CResponseLoginBXGPara& /*reply*/, bool /*inGame*/) {}
    // Without a text the game has its own for the result.
    virtual void OnEnterRoomFailed(const BexoGameSvr::CResponseLoginBXGPara& /*reply*/,
                                   const std::string& /*text*/) {}
    virtual void OnSitDownResult(const BexoGameSvr::CResponseSitDownBXGPara& /*reply*/,
                                 const std::string& /*text*/) {}
    virtual void OnLeaveRoom(int /*result*/, int /*reason*/, const std::string& /*text*/) {}

    // What the community server has for the game
    virtual void OnGetGameOnlineNumber(int /*gameId*/, std::span<const SceneOnline> /*scenes*/) {}
    virtual void OnResponseDownloadCfgEnd(std::uint16_t /*id*/, const std::string& /*fileName*/) {}

    // Messages of the servers that the game registered for
    virtual void OnMainSvrCommonProtocolResult(const _tagMsgHead& /*head*/,
                                               std::span<const std::uint8_t> /*body*/) {}
    virtual void OnLirraSvrCommonProtocolResult(const _tagMsgHead& /*head*/,
                                                std::span<const std::uint8_t> /*body*/) {}

    // Player, mail and missions
    virtual void OnResponseQueryMoney(bool /*ok*/, std::uint32_t /*uin*/, std::int64_t /*money*/) {}
    virtual void OnResponseUserHead(const _ResponseGetUserHead& /*reply*/) {}
    virtual void OnRspGetItemInfo(const DBAssistSvr::CRspGetItemInfo& /*reply*/) {}
    virtual void OnResponsePunishInfo(const FetchPunishInfoMsgPara::CNotifyPunishInfoMsgPara& /*notice*/) {}
    virtual void OnResponseMessageNum(const PostSvr::CRspMsgNum& /*reply*/) {}
    virtual void OnResponseMessageInfo(const PostSvr::CRspFetchMsg& /*reply*/) {}
    virtual void OnResponseMissionAllInfo(const BXOMissionWareHouse::CRspFetMissionFmWHPara& /*reply*/) {}
    virtual void OnResponseMissionAcceptedInfo(
        const BXOMissionWareHouse::CRspAcptMissionFmWHPara& /*reply*/) {}
    virtual void OnResponseFetchMissionStatus(const _CRspFetchMissionStatus& /*reply*/) {}
    virtual void OnResponseRelationRank(const _ResponseRelationRankPara& /*reply*/) {}
    virtual void OnResponseWorldRank(const _ResponseWorldRankPara& /*reply*/) {}

    // Web requests
    virtual void OnHttpReceive(std::span<const std::uint8_t> /*body*/, int /*requestType*/) {}
    virtual void OnHttpRequestFailed(int /*error*/, int /*requestType*/) {}
    virtual void OnResponseFeedbackResult(std::span<const std::uint8_t> /*body*/, int /*status*/) {}
    virtual void OnResponseDailyMission(const std::string& /*text*/, std::uint32_t /*uin*/, int /*status*/) {}
    virtual void OnResponseDailyMissionFailed(int /*result*/, int /*status*/) {}
    virtual void OnResponseTutorialMissionCompleted(int /*code*/, int /*missionId*/) {}

    // Nobody tells this yet.
    virtual void OnNotifyMessageChange(const PostSvr::CNtfMoneyChangeMsg& /*notice*/) {}
};

}  // namespace SorvGame
