#include "hall/protocol/MessageWatch.h"

#include <algorithm>

#include "hall/logger/ZKGLoggerService.h"
#include "hall/monitor/MonitorService.h"
#include "hall/platform/device/SystemAPI.h"
#include "hall/protocol/DecodeHelper.h"
#include "messages/community/AppQuickGameSvr.h"
#include "messages/room/BexoGameSvr.h"
#include "messages/runtime/Exchange.h"

namespace SorvGame {
namespace {

using namespace BexoGameSvr;

// What the monitor's records say of a request and its answer.
struct Described {
    std::int16_t command;
    void (*question)(const Message& message, MonitorItem& item);
    std::int32_t (*answer)(BytesView body, MonitorItem& item);  // gives the result
};

template <class Record, auto describe>
std::int32_t roomAnswer(BytesView body, MonitorItem& item) {
    const auto reply = gemlo_pdx::readShortReply<Record>(body);
    describe(*reply, item);
    return std::int32_t(reply->dwResultID);
}

void describeLogin(const Message& message, MonitorItem& item) {
    const auto login = gemlo_pdx::readPush<CRequestLoginBXGPara>(message.body);
    if (!login) return;
    const auto& client = login->stClientInfo;
    const std::string openId(client.text_szOpenID());
    item.FormatMessage("LoginMainsvr Req: UIN:%u, RoomID:%d, OpenID:%s, AccountType:%d, ClientType:%d",
                       login->dwUin, login->iRoomID, openId.c_str(), client.nAccountType, client.nClientType);
}

void describeRoute(const Message& message, MonitorItem& item) {
    CDecodeHelper in(message.body);
    in.Skip(4 + 4);
    const std::uint16_t kind = in.DecodeInt16();
    in.Skip(2);
    const std::uint16_t type = in.DecodeInt16(), server = in.DecodeInt16();
    item.FormatMessage("RouteType = %u, SvrType = %u, SvrID = %u", kind, type, server);
}

void describeUnlock(const Message& message, MonitorItem& item) {
    constexpr std::size_t kLockData = 16;
    CDecodeHelper in(message.body);
    in.Skip(kLockData + 4 + 2);
    const std::int16_t type = in.DecodeInt16(), server = in.DecodeInt16(), room = in.DecodeInt16();
    item.FormatMessage("UnLock Req: LockType = %d, SvrID = %d, RoomID = %d", type, server, room);
}

void describeFiles(const Message& message, MonitorItem& item) {
    CDecodeHelper in(message.body);
    in.Skip(std::uint16_t(in.DecodeInt16()));
    in.Skip(4 + 4);
    for (int count = in.DecodeInt16(); count > 0 && in.isComplete(); --count) {
        in.Skip(4);
        CDecodeHelper entry(in.DecodeBuffer(std::uint32_t(in.DecodeInt32())));
        const std::uint16_t file = entry.DecodeInt16();
        if (in.isComplete()) item.FormatMessage("%sStuffID=%d,", item.m_strDetail.c_str(), file);
    }
}

std::int32_t quickGame(BytesView body, MonitorItem& item) {
    const auto reply = gemlo_pdx::readShortReply<AppQuickGameSvr::CRspRecommandRoom>(body);
    const auto& found = reply->stSearchResultInfo;
    item.FormatMessage("Response SceneID:%u, SvrID:%d, RoomID:%d", found.dwSceneID, found.nSvrID,
                       found.nRoomID);
    return found.iResultID;
}

constexpr Described kDescribed[] = {
    {15801, describeLogin,
     roomAnswer<CResponseLoginBXGPara,
                [](const auto& reply, MonitorItem& item) {
                    item.FormatMessage("LoginMainSvr Rsp: RecommendSceneID = %u, RoomID = %d",
                                       reply.dwRecommendSceneID, reply.nRoomID);
                }>},
    {15802,
     [](const Message& message, MonitorItem& item) {
         item.FormatMessage("LogoutMainSvr Req: PlayerID:%d", message.head.secondWord);
     },
     roomAnswer<CResponseLogoutBXGPara,
                [](const auto& reply, MonitorItem& item) {
                    item.FormatMessage("LogoutMainSvr Rsp: reason = %d", reply.nLogoutReason);
                }>},
    {15803,
     [](const Message& message, MonitorItem& item) {
         item.FormatMessage("SitDown Req: PlayerID:%d", message.head.secondWord);
     },
     roomAnswer<CResponseSitDownBXGPara,
                [](const auto& reply, MonitorItem& item) {
                    item.FormatMessage("SitDown Rsp: RoomID = %d, TableID = %d, SeatID = %d", reply.nRoomID,
                                       reply.nTableID, reply.nSeatID);
                }>},
    {15804, [](const Message&, MonitorItem&) {},
     roomAnswer<CResponseStandUpBXGPara,
                [](const auto& reply, MonitorItem& item) {
                    item.FormatMessage("StandUpReason:%d", reply.nStandUpReason);
                }>},
    {15810,
     [](const Message& message, MonitorItem& item) {
         item.FormatMessage("Ready Req: PlayerID:%d", message.head.secondWord);
     },
     roomAnswer<CResponseReadyBXGPara,
                [](const auto&, MonitorItem& item) { item.FormatMessage("Ready Rsp."); }>},
    {7601, describeRoute, [](BytesView body, MonitorItem&) { return CDecodeHelper(body).DecodeInt32(); }},
    {6100, [](const Message&, MonitorItem& item) { item.FormatMessage("Request quick svr"); }, quickGame},
    {2053, describeUnlock,
     [](BytesView body, MonitorItem&) {
         CDecodeHelper in(body);
         in.Skip(16);
         return std::int32_t(in.DecodeInt16());
     }},
    {10401, describeFiles,
     [](BytesView body, MonitorItem&) {
         CDecodeHelper in(body);
         in.Skip(std::uint16_t(in.DecodeInt16()));
         return std::int32_t(in.DecodeInt16());
     }},
};

// The request monitor is asked first, so that no message is read twice for nothing.
const Described* described(std::int16_t command) {
    if (!Monitor::GetMonitorServiceInstance().LookupEventTable(command)) return nullptr;
    const auto found = std::ranges::find(kDescribed, command, &Described::command);
    return found == std::end(kDescribed) ? nullptr : found;
}

void record(std::int16_t command, BytesView bytes, bool isRequest) {
    // Logins, and all that goes to the community server, may carry a token.
    constexpr std::int16_t kRoomLogin = 15801, kLastOfRooms = 15899;
    const bool isSecret = command <= kRoomLogin || command > kLastOfRooms;
    if (auto* logger = ZKGLoggerSystem::GetLoggerServiceInstance())
        logger->RecordData(std::uint16_t(command),
                           {reinterpret_cast<const char*>(bytes.data()), bytes.size()}, isRequest, isSecret);
}

}  // namespace

MonitorItem monitored(const Message& request) {
    const Described* known = described(request.head.shMsgID);
    if (!known) return {};
    MonitorItem item{.m_shMessageID = request.head.shMsgID, .m_ulSeq = std::uint32_t(request.head.sequence)};
    known->question(request, item);
    return item;
}

void noteSent(BytesView message, const MonitorItem& item, std::size_t size, std::uint16_t port) {
    record(CDecodeHelper(message).DecodeInt16(), message, true);
    if (item.m_shMessageID == 0) return;
    Monitor::GetMonitorServiceInstance().BeginMonitorEvent(
        item.m_shMessageID, {.sequence = item.m_ulSeq,
                             .requestSize = std::int32_t(size),
                             .port = port,
                             .apn = GetSystemFactoryInstance()->GetSystemAPI()->GetAPNTypeStr(),
                             .message = item.m_strDetail});
}

void noteUnsent(std::int16_t command) {
    if (auto* logger = ZKGLoggerSystem::GetLoggerServiceInstance())
        logger->RecordText("request not sent: " + std::to_string(command));
}

void noteReceived(BytesView bytes, const Message& message) {
    const std::int16_t command = message.head.shMsgID;
    record(command, bytes, false);
    const Described* request = described(command);
    if (!request) return;
    constexpr std::size_t kLengthWord = 2;  // between head and body, of which it is no part
    MonitorItem item;
    const std::int32_t result = request->answer(message.body, item);
    Monitor::GetMonitorServiceInstance().EndMonitorEvent(command, std::int32_t(bytes.size() - kLengthWord),
                                                         result, item.m_strDetail);
}

}  // namespace SorvGame
