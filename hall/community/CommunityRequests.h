// Everything the hall itself asks of the community server, and what it hears from it (hall/protocol/Request.h). What the
// game asks has tables of its own: game/bridge/community/Requests.cpp, whose records go through the session's `common()`,
// and hall/game/LirraMessages.cpp.
//
//     CommunityRequests::CQueryNewEcSysProtocolHandler money_{session.link(), [this](const auto& reply) { ... }};
//     money_.request({.unUin = uin});
#pragma once

#include "hall/protocol/Request.h"

namespace AppQuickGameSvr {
// The rows below name these structs only as template arguments of an alias, which instantiates
// nothing, so a declaration is enough here. Code that makes an object of a row takes in the
// definitions as well, as CommunityRequests_test.cpp does with Background.h, Missions.h and the
// other message headers.
struct CReqRecommandRoom;
struct CRspRecommandRoom;
}  // namespace AppQuickGameSvr
namespace AppStatusSvr {
struct CRspFetchPlayerGameStatus;
}
namespace BXOMissionWareHouse {
// Each struct has to be declared in the namespace that defines it, since the same name one
// namespace off would be another type that stays incomplete. CommunityRequests opens these
// namespaces with using directives, so a name found in two of them would make its row ambiguous.
struct CReqAcptMissionFmWHPara;
struct CReqFetMissionFmWHPara;
struct CRspAcptMissionFmWHPara;
struct CRspFetMissionFmWHPara;
}  // namespace BXOMissionWareHouse
namespace BXONewRUVRank {
struct CRequestFetchRankInfo;
struct CResponseFetchRankInfo;
}  // namespace BXONewRUVRank
namespace DBAssistSvr {
struct CReqGetItemInfo;
struct CRspGetItemInfo;
}  // namespace DBAssistSvr
namespace FetchPunishInfoMsgPara {
// Comes as a notice, command 16030, although the row's name ends in ProtocolHandler like those of
// the requests: there is nothing to send through it.
struct CNotifyPunishInfoMsgPara;
}
namespace PostSvr {
// The three questions in this namespace pair with the three answers below by name: command 11000
// for the number, 11001 for the messages, 11013 for the group operation. The request for word of
// new mail, 361, is not among them; its struct is _RequestNotifyMsg in SorvGame.
struct CReqFetchMsg;
struct CReqMsgNum;
struct CReqUserGroupOperateMsg;
struct CRspFetchMsg;
struct CRspMsgNum;
struct CRspUserGroupOperateMsg;
}  // namespace PostSvr

namespace SorvGame {

struct CReqGenerateDate;
struct CReqQueryDate;
struct CRspGenerateDate;
struct CRspQueryDate;
// Pushed under command 11004, a list to be walked with begin() and end(). It may hold fewer
// entries than the message has mails, because reading stops at the first mail that is no complete
// invitation. The session's common() hears the same command.
struct Invitations;
// Sent with 16105 and never answered: the row says NoAnswer, so no handler is to be expected to
// run for it.
struct InviteNotice;
struct KeshuReport;
struct StatisticsHello;
// Serves both 14700 and 14701. Login and logout differ in the command alone, so a change to this
// struct changes both messages.
struct StatisticsReport;
struct StuffReply;
struct StuffRequest;
struct UploadLogNotice;
struct UserConfigNotice;
// Pushed under 7310 without a question. The session logs it and passes it on as
// OnResponseMissionComplete.
struct _CNotifyMissionComplete;
struct _CReqFetchMissionStatus;
struct _CReqUploadMissionEvent;
// In spite of the Res in its name this is what the client sends: it stands in the request's place
// of row 7301. The same holds for _CResMissionLogout and _CResSubmitMisson, while the answers are
// the structs that begin with _CRsp.
struct _CResMissionLogin;
struct _CResMissionLogout;
struct _CResSubmitMisson;
// Two lists in one message, joined by position: a mission's first numbers and values come from the
// first list, its last number and its data from the second. Room is for 128 missions.
struct _CRspFetchMissionStatus;
struct _CRspMissionLogin;
struct _CRspMissionLogout;
struct _CRspSubmitMisson;
struct _ReqInvite;
struct _RequestBackground;
struct _RequestDateList;
struct _RequestGetUserHead;
struct _RequestNewEcSys;
struct _RequestNotifyMsg;
struct _RequestOnlineList;
struct _RequestRelationRankPara;
struct _RequestWorldRankPara;
struct _ResponseGetUserHead;
struct _ResponseNewEcSys;
struct _ResponseRelationRankPara;
struct _ResponseWorldRankPara;
struct _tagCOnlineFriendListRsp;
struct _tagRspFetchDateList;
struct stReqUnlock;
// Arrives as notice 2052, not as the answer to a request, whatever the Rsp suggests. The answer to
// stReqUnlock is stRspReqUnlock, under 2053.
struct stRspQueryLockInfo;
struct stRspReqUnlock;
// The answer to _RequestBackground, command 9907. It keeps at most 32 pictures, and its result
// becomes -1 when the message ends before the announced number has been read.
struct tagBackgroundDetail;
struct tagDirStuffInfo;

namespace CommunityRequests {
using namespace AppQuickGameSvr;
using namespace AppStatusSvr;
using namespace BXOMissionWareHouse;
using namespace BXONewRUVRank;
using namespace DBAssistSvr;
using namespace FetchPunishInfoMsgPara;
using namespace PostSvr;
// clang-format off

// Rooms and appointments
using CQuickSvrProtocolHandlerImp           = Request<6100, 47, CReqRecommandRoom, Whole<CRspRecommandRoom>>;
using CUnLockProtocolHandlerImp             = Request<2053, 63, stReqUnlock, stRspReqUnlock>;
using CLockNotice                           = Notice<2052, stRspQueryLockInfo>;
// The game asks for it.
using CGameStatusNotice                     = Notice<14712, CRspFetchPlayerGameStatus>;
using CCreateDateProtocolHandler            = Request<16101, 161, CReqGenerateDate, CRspGenerateDate>;
using CQueryDateProtocolHandler             = Request<16102, 161, CReqQueryDate, CRspQueryDate>;
using CQueryDateListProtocolHandler         = Request<16104, 161, _RequestDateList, _tagRspFetchDateList>;
using CFriendInviteProtocolHandler          = Request<16103, 161, _ReqInvite>;
using CNotifyInviteDateProtocolHandler      = Request<16105, 161, InviteNotice, NoAnswer, 2>;
using CInvitationNotice                     = Notice<11004, Invitations>;

// The player
using CQueryNewEcSysProtocolHandler         = Request<9926, 99, _RequestNewEcSys, Whole<_ResponseNewEcSys>>;
using CQueryUserHeadProtocolHandler         = Request<9980, 99, _RequestGetUserHead, _ResponseGetUserHead>;
using CQueryBackgroundProtocolHandler       = Request<9907, 99, _RequestBackground, tagBackgroundDetail>;
using CQueryPunishInfoProtocolHandler       = Notice<16030, CNotifyPunishInfoMsgPara>;
// Of the item service itself. The game's own question goes to the one before it, which knows the player's tokens.
using CGetItemInfoProtocolHandler           = Request<15903, 159, CReqGetItemInfo, CRspGetItemInfo>;

// Ranks and friends
using CQueryRelationRankProtocolHandler     = Request<15400, 154, _RequestRelationRankPara, _ResponseRelationRankPara>;
using CQueryWorldRankProtocolHandler        = Request<12814, 128, _RequestWorldRankPara, _ResponseWorldRankPara>;
using CQueryCompetitionRankInfoProtocolHandler
                                            = Request<16013, 160, CRequestFetchRankInfo, CResponseFetchRankInfo>;
using CQueryOnlineListProtocolHandler       = Request<16100, 161, _RequestOnlineList, _tagCOnlineFriendListRsp>;

// Missions
using CMissionLoginProtocolHandler          = Request<7301, 73, _CResMissionLogin, _CRspMissionLogin>;
using CMissionLogoutProtocolHandler         = Request<7302, 73, _CResMissionLogout, _CRspMissionLogout>;
using CFetchMissionStatusProtocolHandler    = Request<7304, 73, _CReqFetchMissionStatus, _CRspFetchMissionStatus>;
using CUploadLoginDayProtocolHandler        = Request<7308, 73, _CReqUploadMissionEvent, NoAnswer, 2>;
using CSubmitMissonProtocolHandler          = Request<7317, 73, _CResSubmitMisson, _CRspSubmitMisson>;
using CNotifyMissionCompleteProtocolHandler = Notice<7310, _CNotifyMissionComplete>;
using CQueryMissionAllInfoProtocolHandler   = Request<16006, 154, CReqFetMissionFmWHPara, CRspFetMissionFmWHPara>;
using CQueryMissionAcceptedInfoProtocolHandler
                                            = Request<16008, 154, CReqAcptMissionFmWHPara, CRspAcptMissionFmWHPara>;

// Mail
using CNotifyMsgParaProtocolHandler         = Request<361, 110, _RequestNotifyMsg>;
using CQueryMessageNumProtocolHandler       = Request<11000, 154, CReqMsgNum, CRspMsgNum>;
using CQueryMessageInfoProtocolHandler      = Request<11001, 154, CReqFetchMsg, CRspFetchMsg>;
using CUserGroupOperateProtocolHandler      = Request<11013, 154, CReqUserGroupOperateMsg, CRspUserGroupOperateMsg>;

// Statistics and configuration
using CStatisticsLogin                      = Request<14700, 147, StatisticsReport, NoAnswer, 2>;
using CStatisticsLogout                     = Request<14701, 147, StatisticsReport, NoAnswer, 2>;
using CStatisticsHello                      = Request<14702, 147, StatisticsHello, NoAnswer, 2>;
using CUserConfigNotice                     = Notice<14703, UserConfigNotice>;
using CUploadLogNotifyProtocolHandler       = Notice<14704, UploadLogNotice>;
using CKeshuReportProtocolHandler           = Request<14799, 147, KeshuReport, NoAnswer, 2>;
using CAppDirStuffProtocolHandlerImp        = Request<10401, 104, StuffRequest, StuffReply>;

// clang-format on
}  // namespace CommunityRequests

}  // namespace SorvGame
