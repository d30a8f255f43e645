// Everything the hall asks of the community server, and what it hears from it (hall/protocol/Request.h). What the game
// itself asks stands in tables of its own, and goes through the session's `common()`.
//
//     CommunityRequests::CQueryNewEcSysProtocolHandler money_{session.link(), [this](const auto& reply) { ... }};
//     money_.request({.unUin = uin});
#pragma once

#include "hall/protocol/Request.h"

namespace AppQuickGameSvr {
struct CReqRecommandRoom;
struct CRspRecommandRoom;
}  // namespace AppQuickGameSvr
namespace BXOMissionWareHouse {
struct CReqAcptMissionFmWHPara;
struct CReqFetMissionFmWHPara;
struct CRspAcptMissionFmWHPara;
struct CRspFetMissionFmWHPara;
}  // namespace BXOMissionWareHouse
namespace DBAssistSvr {
struct CReqGetItemInfo;
struct CRspGetItemInfo;
}  // namespace DBAssistSvr
namespace FetchPunishInfoMsgPara {
struct CNotifyPunishInfoMsgPara;
}
namespace PostSvr {
struct CReqFetchMsg;
struct CReqMsgNum;
struct CReqUserGroupOperateMsg;
struct CRspFetchMsg;
struct CRspMsgNum;
}  // namespace PostSvr

namespace SorvGame {

struct Invitations;
struct _CNotifyMissionComplete;
struct _CReqFetchMissionStatus;
struct _CResMissionLogin;
struct _CResMissionLogout;
struct _CRspFetchMissionStatus;
struct _CRspMissionLogin;
struct _RequestBackground;
struct _RequestGetUserHead;
struct _RequestNewEcSys;
struct _RequestNotifyMsg;
struct _ResponseGetUserHead;
struct _ResponseNewEcSys;
struct stReqUnlock;
struct tagBackgroundDetail;

namespace CommunityRequests {
using namespace AppQuickGameSvr;
using namespace BXOMissionWareHouse;
using namespace DBAssistSvr;
using namespace FetchPunishInfoMsgPara;
using namespace PostSvr;
// clang-format off

// Rooms
using CQuickSvrProtocolHandlerImp           = Request<6100, 47, CReqRecommandRoom, Whole<CRspRecommandRoom>>;
using CUnLockProtocolHandlerImp             = Request<2053, 63, stReqUnlock>;

// The player
using CQueryNewEcSysProtocolHandler         = Request<9926, 99, _RequestNewEcSys, Whole<_ResponseNewEcSys>>;
using CQueryUserHeadProtocolHandler         = Request<9980, 99, _RequestGetUserHead, _ResponseGetUserHead>;
using CQueryBackgroundProtocolHandler       = Request<9907, 99, _RequestBackground, tagBackgroundDetail>;
using CQueryPunishInfoProtocolHandler       = Notice<16030, CNotifyPunishInfoMsgPara>;
// Of the item service itself. The game asks the one before it, which knows the player's tokens.
using CGetItemInfoProtocolHandler           = Request<15903, 159, CReqGetItemInfo, CRspGetItemInfo>;

// Missions
using CMissionLoginProtocolHandler          = Request<7301, 73, _CResMissionLogin, _CRspMissionLogin>;
using CMissionLogoutProtocolHandler         = Request<7302, 73, _CResMissionLogout>;
using CFetchMissionStatusProtocolHandler    = Request<7304, 73, _CReqFetchMissionStatus, _CRspFetchMissionStatus>;
using CNotifyMissionCompleteProtocolHandler = Notice<7310, _CNotifyMissionComplete>;
using CQueryMissionAllInfoProtocolHandler   = Request<16006, 154, CReqFetMissionFmWHPara, CRspFetMissionFmWHPara>;
using CQueryMissionAcceptedInfoProtocolHandler
                                            = Request<16008, 154, CReqAcptMissionFmWHPara, CRspAcptMissionFmWHPara>;

// Mail
using CNotifyMsgParaProtocolHandler         = Request<361, 110, _RequestNotifyMsg>;
using CInvitationNotice                     = Notice<11004, Invitations>;
using CQueryMessageNumProtocolHandler       = Request<11000, 154, CReqMsgNum, CRspMsgNum>;
using CQueryMessageInfoProtocolHandler      = Request<11001, 154, CReqFetchMsg, CRspFetchMsg>;
using CUserGroupOperateProtocolHandler      = Request<11013, 154, CReqUserGroupOperateMsg>;

// clang-format on
}  // namespace CommunityRequests

}  // namespace SorvGame
