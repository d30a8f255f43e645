// What the client knows of a player, himself or another. It comes in pieces, from several servers; what nobody has
// asked for yet holds its default.
#pragma once

#include <array>
#include <cstdint>
#include <string>

#include "game/settings/player/PlayRecord.h"
#include "messages/community/LogicSvc_PersonalInfo.h"

namespace game {

struct PlayerOnlineInfo : PlayRecord {
    std::uint32_t dwUin = 0;
    std::int32_t iAccountType = 0;
    std::int32_t iClientType = 0;
    bool bHasPersonalInfo = false;      // his profile has come at least once
    std::uint32_t iKnownSections = 0;   // of it: LogicSvc_PersonalInfo::QueryInfoBitflag
    std::int32_t iPlayInfoResult = -1;  // 0: the server knows him as a player; above 0: he has never played
    std::int32_t iOpenInfo = 0;         // whether others may read his profile

    // --- Name and face
    std::string strNickName{};
    std::string strDisplayNick{};  // short enough for every list
    std::string strFaceUrl{};
    std::string strFacePath{};  // the downloaded picture; empty: none yet
    char cGender = 0;           // 'M' or 'F'
    std::int32_t iAvatarCount = 0;
    std::int32_t iAvatarID = 0;  // the frame around the picture, if he has any

    // --- Purse
    std::int64_t llCoin = 0;
    std::int32_t iDiamond = 0;
    std::int32_t iCoupon = 0;

    // --- Levels
    std::int32_t iLevel = 0;
    std::int64_t llExp = 0;  // within the level
    std::int32_t iVipLevel = 0;
    std::int32_t iVipValue = 0;
    std::int32_t iZankVipFlag = 0;    // 1 member of the messaging service, 2 for the year, 4 super member
    std::int32_t iPlatformLogin = 0;  // privileges for having come by a messaging service's game centre

    // --- Games
    std::int32_t iWinWeekInc = 0, iMoneyWeekInc = 0, iFFQWinWeekInc = 0;  // this week
    std::int32_t iWorldRank = 0;
    std::int32_t iSceneNum = 0;  // as the server counts; only the first four are kept
    std::array<LogicSvc_PersonalInfo::SceneInfoData, 4> astSceneInfo{};
    LogicSvc_PersonalInfo::BestRecordBlob stBestRecord{};
    LogicSvc_PersonalInfo::TLVRSPQueryMatchInfo stMatchInfo{};

    // --- Now
    std::int32_t iOnlineState = 0;    // 1 online
    std::int32_t iLastOfflineTime = 0;  // when he left, in seconds since 1970; 0: not known
    std::int32_t iInviteAnswer = -1;  // to my invitation: 1 accepted, 0 declined

    // --- As the latest list of players told it. What has a meaning here stands above, too.
    std::int32_t iValueCount = 0;
    std::array<std::int32_t, 8> aiValue{};
};

}  // namespace game
