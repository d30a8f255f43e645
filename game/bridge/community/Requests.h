// The requests to the community server, a row each: the game's number, what fills the record, and the command and service
// on the wire. A request that only says who asks needs no more than the record. What else it tells is filled in by a
// function, which gets the game's own record when the number has one:
//
//     {ask<CS_TAMBOHALL_FETCH_MY_ITEM, sender<CReqGetItemInfo>>, 15903, 160},
//     {ask<CS_TAMBOHALL_VIP_EVENT, vipEvent>, 16088, 160},
//
// Such a row only asks, or reports what the client does by itself. Others stand for a deed of the player, who is told when
// there is no answer. Some say that a second one can't leave before the first has ended, and whether he spends or gets
// something. Whatever spends leaves by `ItemModel`, and so one at a time:
//
//     {ask<CS_TAMBOHALL_FRIEND_GROUP_INVITE, groupInvite, Deed>, 14715, 160},
//     {ask<CS_TAMBOHALL_BUY_COINS, coins, OneAtATime, Spends>, 16081, 160},
//     {ask<CS_TAMBOHALL_QUERY_TASK_AWARD, questPrize, NotTheSame, Brings>, 16083, 160},
#pragma once

#include "game/bridge/Parcel.h"

namespace SorvGame {
class CCommonProtocolHandler;
}

namespace game {

struct Sender;

// On what the player owns: his money, and his things with what he does with them.
enum class Effect { None, Brings, Spends };

struct CommunityRequest {
    struct Ask {
        std::int32_t number;
        // False when nothing has left.
        bool (*send)(const CommunityRequest& row, const Request& request, const Sender& me,
                     SorvGame::CCommonProtocolHandler& link);
        // Whether it is held back while another one with its number is open, for the server would carry out both.
        // Null: never.
        bool (*waits)(const Request& request, const Request& open) = nullptr;
        bool (*isDeed)(const Request& request) = nullptr;  // of the player's. Null: never
        Effect (*effect)(const Request& request) = nullptr;  // Null: none
    } ask;
    std::int16_t command;
    std::uint8_t service;
};

const CommunityRequest* findRequest(std::int32_t number);
Effect effectOf(const Request& request);

}  // namespace game
