// The requests to the community server, a row each: the game's number, the command and service on the wire,
// and the record. A request that only says who asks needs no more. What else it tells is filled in by a function,
// which gets the game's own record (CommunityCommands.h):
//
//     {CS_TAMBOHALL_FETCH_MY_ITEM, 15903, 160, ask<CReqGetItemInfo>},
//     {CS_TAMBOHALL_VIP_EVENT, 16088, 160, ask<vipEvent>},
#pragma once

#include <cstdint>
#include <span>

#include "game/bridge/TamboHallIds.h"

namespace SorvGame {
class CLirraSvrCommonProtocolHandlerImp;
}

namespace game {

struct Sender;

struct Request {
    TamboHallRequestID id;
    std::int16_t command;
    std::uint8_t service;

    // False when nothing has left.
    bool (*send)(const Request& request, std::span<const std::uint8_t> argument, const Sender& me,
                 SorvGame::CLirraSvrCommonProtocolHandlerImp& link);

    // Whether it is one that the server might carry out twice: no second one before the first is answered.
    bool (*isClaim)(std::span<const std::uint8_t> argument) = nullptr;
};

const Request* findRequest(TamboHallRequestID id);

}  // namespace game
