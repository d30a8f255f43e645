// A player's profile. The reply carries a section for each flag, packed, in a list that CPdxTLVUtil reads.
#pragma once
#include <bit>

#define RECORD_NAMESPACE LogicSvc_PersonalInfo
#define RECORD_LIST "messages/community/LogicSvc_PersonalInfo.def"
#include "messages/runtime/DeclareRecords.inc"

namespace LogicSvc_PersonalInfo {

// The sections of a profile, as llQueryFlag asks for them and llRspQueryFlag tells them.
enum QueryInfoBitflag : std::int64_t {
    BIT_FLAG_QUERY_ECSYS = 1 << 0,           // TLVRSPQueryEcSys
    BIT_FLAG_QUERY_DIAMOND = 1 << 1,         // TLVRSPQueryDiamond
    BIT_FLAG_QUERY_FACE_NICK = 1 << 2,       // TLVRSPQueryFaceNick
    BIT_FLAG_QUERY_AVATAR = 1 << 3,          // TLVRSPQueryAvatarInfo
    BIT_FLAG_QUERY_PLAYER_INFO = 1 << 4,     // TLVRSPQueryPlayInfo
    BIT_FLAG_QUERY_SCENE_INFO = 1 << 5,      // TLVRSPQuerySceneInfo
    BIT_FLAG_QUERY_TICKET_INFO = 1 << 6,     // TLVRSPQueryTicketInfo
    BIT_FLAG_QUERY_RANK_INFO = 1 << 7,       // TLVRSPQueryRankInfo
    BIT_FLAG_QUERY_ZANK_VIP_INFO = 1 << 8,   // TLVRSPQueryZankVIPInfo
    BIT_FLAG_QUERY_ONLINE_STATUS = 1 << 9,   // no record: the status itself, an int16
    BIT_FLAG_QUERY_MATCH_INFO = 1 << 11,     // TLVRSPQueryMatchInfo
    BIT_FLAG_QUERY_MATCH_CFG_INFO = 1 << 13  // TLVRSPMatchCfgInfo
};

// Where szTLVBuf holds the section of a flag.
constexpr std::uint16_t tagOf(QueryInfoBitflag flag) {
    return static_cast<std::uint16_t>(std::countr_zero(static_cast<std::uint64_t>(flag)) + 1);
}

}  // namespace LogicSvc_PersonalInfo
