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

struct Outcome {
    std::int32_t result = 0;
    std::string detail{};
};

// What the monitor's records say of a request and its answer.
struct Described {
    std::int16_t command;
    std::string (*question)(const Message& message);
    Outcome (*answer)(BytesView body);
};

// "A = 1, B = 2"
template <class... Numbers>
std::string say(std::string text, Numbers... numbers) {
    const auto put = [&text](auto number) {
        const std::size_t place = text.find("%d");
        text.replace(place, 2, std::to_string(number));
    };
    (put(numbers), ...);
    return text;
}

std::string ofPlayer(const char* request, const Message& message) {
    return request + (" Req: PlayerID:" + std::to_string(message.head.secondWord));
}

template <class Record>
Outcome roomAnswer(BytesView body, std::string (*detail)(const Record& reply)) {
    const auto reply = gemlo_pdx::readShortReply<Record>(body);
    return {std::int32_t(reply->dwResultID), detail(*reply)};
}

std::string describeLogin(const Message& message) {
    const auto login = gemlo_pdx::readPush<CRequestLoginBXGPara>(message.body);
    if (!login) return "";
    const auto& client = login->stClientInfo;
    return say("LoginMainsvr Req: UIN:%d, RoomID:%d, OpenID:", login->dwUin, login->iRoomID) +
           std::string(client.text_szOpenID()) +
           say(", AccountType:%d, ClientType:%d", client.nAccountType, client.nClientType);
}

std::string describeRoute(const Message& message) {
    CDecodeHelper in(message.body);
    in.Skip(4 + 4);
    const std::uint16_t kind = in.DecodeInt16();
    in.Skip(2);
    const std::uint16_t type = in.DecodeInt16(), server = in.DecodeInt16();
    return say("RouteType = %d, SvrType = %d, SvrID = %d", kind, type, server);
}

std::string describeUnlock(const Message& message) {
    constexpr std::size_t kLockData = 16;
    CDecodeHelper in(message.body);
    in.Skip(kLockData + 4 + 2);
    const std::int16_t type = in.DecodeInt16(), server = in.DecodeInt16(), room = in.DecodeInt16();
    return say("UnLock Req: LockType = %d, SvrID = %d, RoomID = %d", type, server, room);
}

std::string describeFiles(const Message& message) {
    CDecodeHelper in(message.body);
    in.Skip(std::uint16_t(in.DecodeInt16()));
    in.Skip(4 + 4);
    std::string detail;
    for (int count = in.DecodeInt16(); count > 0 && in.isComplete(); --count) {
        in.Skip(4);
        CDecodeHelper entry(in.DecodeBuffer(std::uint32_t(in.DecodeInt32())));
        if (in.isComplete()) detail += say("StuffID=%d,", std::uint16_t(entry.DecodeInt16()));
    }
    return detail;
}

Outcome quickGame(BytesView body) {
    const auto reply = gemlo_pdx::readShortReply<AppQuickGameSvr::CRspRecommandRoom>(body);
    const auto& found = reply->stSearchResultInfo;
    return {found.iResultID,
            say("Response SceneID:%d, SvrID:%d, RoomID:%d", found.dwSceneID, found.nSvrID, found.nRoomID)};
}

template <std::size_t kBefore>
Outcome shortResult(BytesView body) {
    CDecodeHelper in(body);
    in.Skip(kBefore);
    return {in.DecodeInt16()};
}

constexpr Described kDescribed[] = {
    {15801, describeLogin,
     [](BytesView body) {
         return roomAnswer<CResponseLoginBXGPara>(body, [](const auto& reply) {
             return say("LoginMainSvr Rsp: RecommendSceneID = %d, RoomID = %d", reply.dwRecommendSceneID,
                        reply.nRoomID);
         });
     }},
    {15802, [](const Message& message) { return ofPlayer("LogoutMainSvr", message); },
     [](BytesView body) {
         return roomAnswer<CResponseLogoutBXGPara>(body, [](const auto& reply) {
             return say("LogoutMainSvr Rsp: reason = %d", reply.nLogoutReason);
         });
     }},
    {15803, [](const Message& message) { return ofPlayer("SitDown", message); },
     [](BytesView body) {
         return roomAnswer<CResponseSitDownBXGPara>(body, [](const auto& reply) {
             return say("SitDown Rsp: RoomID = %d, TableID = %d, SeatID = %d", reply.nRoomID, reply.nTableID,
                        reply.nSeatID);
         });
     }},
    {15804, [](const Message&) { return std::string(); },
     [](BytesView body) {
         return roomAnswer<CResponseStandUpBXGPara>(
             body, [](const auto& reply) { return say("StandUpReason:%d", reply.nStandUpReason); });
     }},
    {15810, [](const Message& message) { return ofPlayer("Ready", message); },
     [](BytesView body) {
         return roomAnswer<CResponseReadyBXGPara>(body,
                                                  [](const auto&) { return std::string("Ready Rsp."); });
     }},
    {7601, describeRoute, [](BytesView body) { return Outcome{CDecodeHelper(body).DecodeInt32()}; }},
    {6100, [](const Message&) { return std::string("Request quick svr"); }, quickGame},
    {2053, describeUnlock, shortResult<16>},
    {10401, describeFiles,
     [](BytesView body) {
         CDecodeHelper in(body);
         in.Skip(std::uint16_t(in.DecodeInt16()));
         return Outcome{in.DecodeInt16()};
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

void noteSent(BytesView bytes, std::size_t size, std::uint16_t port) {
    const auto message = readMessage(bytes);
    if (!message) return;
    const std::int16_t command = message->head.shMsgID;
    record(command, bytes, true);
    const Described* request = described(command);
    if (!request) return;
    Monitor::GetMonitorServiceInstance().BeginMonitorEvent(
        command, {.sequence = std::uint32_t(message->head.sequence),
                  .requestSize = std::int32_t(size),
                  .port = port,
                  .apn = GetSystemFactoryInstance()->GetSystemAPI()->GetAPNTypeStr(),
                  .message = request->question(*message)});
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
    const Outcome outcome = request->answer(message.body);
    Monitor::GetMonitorServiceInstance().EndMonitorEvent(command, std::int32_t(bytes.size()), outcome.result,
                                                         outcome.detail);
}

}  // namespace SorvGame
