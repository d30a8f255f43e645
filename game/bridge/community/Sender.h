// Who sends a request, as the records of the community server ask for it. `identify` fills in what a record
// has a field for:
//
//     ZIVOLoginReward::CReqLoginReward request;
//     identify(request, me);               // uin, game, client, account, and with what he pays
#pragma once

#include <cstdint>
#include <string>

#include "messages/community/DBAssistSvr.h"

namespace game {

struct Sender {
    std::uint32_t uin = 0;
    std::int32_t gameId = 0;
    std::int32_t clientType = 0;
    std::int32_t accountType = 0;
    std::uint32_t gameVersion = 0;
    bool isZank = false;  // came by the first messaging service

    // What he pays with. Never log it.
    std::string openId{};
    std::string accessToken{};
    std::string pf{};
    std::string payToken{};
};

template <class Request>
void setPayment(Request& request, const Sender& me) {
    if constexpr (requires { request.szOpenID; })
        request.set_szOpenID(me.openId, 256);
    else
        request.set_szOpenId(me.openId, 256);
    request.set_szOpenKey(me.accessToken, 256);
    request.set_szPfKey("pfkey");  // the servers want this very word
    request.set_szPf(me.pf, 128);
    request.set_szPayToken(me.payToken, 128);
}

template <class Request>
void identify(Request& request, const Sender& me) {
    if constexpr (requires { request.dwUin; }) request.dwUin = me.uin;
    if constexpr (requires { request.ullUin; }) request.ullUin = me.uin;
    if constexpr (requires { request.iGameID; }) request.iGameID = me.gameId;
    if constexpr (requires { request.iAppID; }) request.iAppID = me.gameId;
    if constexpr (requires { request.iClientType; }) request.iClientType = me.clientType;
    if constexpr (requires { request.iAccountType; }) request.iAccountType = me.accountType;
    if constexpr (requires { request.szPayToken; }) setPayment(request, me);
}

inline DBAssistSvr::TCommonDiamondReqInfo GetDiamondInfo(const Sender& me) {
    DBAssistSvr::TCommonDiamondReqInfo block;
    setPayment(block, me);
    block.iServiceTag = 1;
    return block;
}

}  // namespace game
