// The requests to the community server, a row each: the game's number, what fills the record, and the command and service
// on the wire. A request that only says who asks needs no more than the record. What else it tells is filled in by a
// function, which gets the game's own record when the number has one:
//
//     {ask<CS_TAMBOHALL_FETCH_MY_ITEM, sender<CReqGetItemInfo>>, 15903, 160},
//     {ask<CS_TAMBOHALL_VIP_EVENT, vipEvent>, 16088, 160},
#pragma once

#include "game/bridge/Parcel.h"

namespace SorvGame {
class CCommonProtocolHandler;
}

namespace game {

struct Sender;

struct CommunityRequest {
    struct Ask {
        std::int32_t number;
        // False when nothing has left.
        bool (*send)(const CommunityRequest& row, const Request& request, const Sender& me,
                     SorvGame::CCommonProtocolHandler& link);
    } ask;
    std::int16_t command;
    std::uint8_t service;

    // Whether it is one that the server might carry out twice: no second one before the first is answered.
    bool (*isClaim)(const Request& request) = nullptr;
};

const CommunityRequest* findRequest(std::int32_t number);

}  // namespace game
