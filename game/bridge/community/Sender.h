// Who sends a request, as the records of the community server ask for it. `identify` fills in what a record has a field
// for:
//
//     ZIVOLoginReward::CReqLoginReward request;
//     identify(request, me);               // uin, game, client, account, and with what he pays
//
// A record in which it finds nobody does not compile: it has new names for the old things, which belong here too.
#pragma once

#include <cstdint>
#include <string>

#include "messages/community/DBAssistSvr.h"

namespace AppStatusSvr {
struct CReqGetServerTime;
}
namespace Murnel {
struct CReqOperGameFriendPara;
}
namespace QuerySingleMirrorMsgPara {
struct CReqSingleMirrorInfo;
}

namespace game {

struct Sender {
    std::uint32_t uin = 0;
    std::int32_t gameId = 0;
    std::int32_t clientType = 0;
    std::int32_t accountType = 0;
    std::uint32_t gameVersion = 0;
    bool isZank = false;  // came by the first messaging service

    // As others see him
    std::string nick{}, picture{};

    // The room that he is in
    std::int32_t serverId = 0, sceneId = 0, roomId = 0;

    // What he pays with. Never log it.
    std::string openId{};
    std::string accessToken{};
    std::string pf{};
    std::string payToken{};
};

// These say nothing of who asks, or say it in a list.
template <class Request>
constexpr bool namesNobody = false;
template <>
inline constexpr bool namesNobody<AppStatusSvr::CReqGetServerTime> = true;
template <>
inline constexpr bool namesNobody<Murnel::CReqOperGameFriendPara> = true;
template <>
inline constexpr bool namesNobody<QuerySingleMirrorMsgPara::CReqSingleMirrorInfo> = true;

template <class Request>
void setSender(Request& request, std::uint32_t uin) {
    if constexpr (requires { request.dwUin; }) {
        request.dwUin = uin;
    } else if constexpr (requires { request.ullUin; }) {
        request.ullUin = uin;
    } else if constexpr (requires { request.dwM_unUin; }) {
        request.dwM_unUin = uin;
    } else if constexpr (requires { request.dwM_uiUin; }) {
        request.dwM_uiUin = uin;
    } else if constexpr (requires { request.dwSrcUin; }) {
        request.dwSrcUin = uin;
        if constexpr (requires { request.dwDstUin; }) request.dwDstUin = uin;  // he buys for himself
    } else if constexpr (requires { request.bUin; }) {
        request.bUin = static_cast<std::uint8_t>(uin);
    } else {
        static_assert(namesNobody<Request>, "who sends this record?");
    }
}

#define FILL(field, value) \
    if constexpr (requires { request.field; }) request.field = static_cast<decltype(request.field)>(value)
#define WRITE(field, value, limit) \
    if constexpr (requires { request.set_##field("", 0); }) request.set_##field(value, limit)

template <class Request>
void setCredentials(Request& request, const Sender& me) {
    WRITE(szOpenID, me.openId, 256);
    WRITE(szOpenId, me.openId, 256);
    WRITE(szM_szOpenID, me.openId, 1024);
    WRITE(szOpenKey, me.accessToken, 256);
    WRITE(szAccessToken, me.accessToken, 256);
    WRITE(szPfKey, "pfkey", 128);  // the servers want this very word
    WRITE(szPf, me.pf, 128);
    WRITE(szPayToken, me.payToken, 128);
}

template <class Request>
void identify(Request& request, const Sender& me) {
    setSender(request, me.uin);
    FILL(iGameID, me.gameId);
    FILL(iGameId, me.gameId);
    FILL(nGameID, me.gameId);
    FILL(iM_iGameID, me.gameId);
    FILL(iAppID, me.gameId);
    FILL(iClientType, me.clientType);
    FILL(iM_iClientType, me.clientType);
    FILL(iMyClientType, me.clientType);
    FILL(iPlatID, me.clientType);
    FILL(dwMyClientVersion, me.gameVersion);
    FILL(iAccountType, me.accountType);
    FILL(iM_iAccountType, me.accountType);
    FILL(iM_iAccount, me.accountType);
    FILL(iAccType, me.accountType);
    setCredentials(request, me);
    if constexpr (requires { request.stDiamondReqInfo; }) setCredentials(request.stDiamondReqInfo, me);
}

#undef WRITE
#undef FILL

inline DBAssistSvr::TCommonDiamondReqInfo GetDiamondInfo(const Sender& me) {
    DBAssistSvr::TCommonDiamondReqInfo block;
    setCredentials(block, me);
    block.iServiceTag = 1;
    return block;
}

}  // namespace game
