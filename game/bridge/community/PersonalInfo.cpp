/*
 * Turns the server's reply, a buffer of tagged sections, into one TCMD_LOGIN_INFO.
 * readPersonalInfo goes through kSections and, for a flag that the reply has set, fetches the
 * bytes under its tag, unpacks them into a record and hands that to a take function. A take
 * function that refuses does so before it writes, so the defaults stay in place. The failed
 * section then loses its flag in iRspQueryFlag or gets a replacement, and the rest are still read.
 */
#include "game/bridge/community/PersonalInfo.h"

#include <algorithm>
#include <ranges>

#include "game/log/Log.h"
#include "messages/community/CPdxTLVUtil.h"

namespace game {
namespace {

using namespace LogicSvc_PersonalInfo;
using gemlo_pdx::BytesView;

// Games are added up in many places. More than this nobody has played.
void boundGames(auto&... counts) {
    // Counts below 0 become 0. Up to 21 bounded counts can be summed in 32 bits: 21 times
    // 100,000,000 is 2,100,000,000, still below 2,147,483,647.
    constexpr std::int32_t kMostGames = 100'000'000;
    ((counts = std::clamp(counts, 0, kMostGames)), ...);
}

template <class Record>
void boundGamesOf(Record& record) {
    boundGames(record.iTotalGame, record.iWinGame, record.iLostGame, record.iEqualGame, record.iEscapeGame);
}

bool takePlayInfo(const TLVRSPQueryPlayInfo& section, TCMD_LOGIN_INFO& info) {
    if (section.iResult < 0) return false;
    const bool isNew = section.iResult > 0;  // the server has no record of him
    // A player on record with level 0 also starts at level 1 without experience, but unlike a new
    // one he keeps his super level and his games.
    const bool isBeginner = isNew || section.iPlayerLvl == 0;
    info.iPlayInfoResult = section.iResult;
    info.iPlayerLvl = isBeginner ? 1 : section.iPlayerLvl;
    info.llExp = isBeginner ? 0 : section.llExp;
    // For a new player these stay as info began, whatever was sent. The FFQ counts below are taken
    // in both cases.
    if (!isNew) {
        info.iSuperLvl = section.iSuperLvl;
        info.iTotalGame = section.iTotalGame;
        info.iWinGame = section.iWinGame;
        info.iLostGame = section.iLostGame;
        info.iEqualGame = section.iEqualGame;
    }
    info.iFFQTotalGame = section.iFFQTotalGame;
    info.iFFQWinGame = section.iFFQWinGame;
    info.iFFQLostGame = section.iFFQLostGame;
    info.iFFQEqualGame = section.iFFQEqualGame;
    boundGames(info.iTotalGame, info.iWinGame, info.iLostGame, info.iEqualGame, info.iFFQTotalGame,
               info.iFFQWinGame, info.iFFQLostGame, info.iFFQEqualGame);
    info.iNewbieTaskFinishedTime = section.iNewbieTaskFinishedTime;
    info.iNewbieTaskFlag = section.iNewbieTaskFlag;
    info.dwLastFirstWinTime = section.dwLastFirstWinTime;
    info.iJQMilitaryRankScore = section.iJQMilitaryRankScore;
    info.iFFQMilitaryRankScore = section.iFFQMilitaryRankScore;
    info.iVipLvl = section.iVipLvl;
    info.iVipValue = std::max(section.iVipValue, 0);
    return true;
}

bool takeEcSys(const TLVRSPQueryEcSys& section, TCMD_LOGIN_INFO& info) {
    if (section.iResult < 0) return false;
    info.llBeanAmt = section.llBeanAmt;
    info.iVipDianQuan = section.iVipDianQuan;
    return true;
}

bool takeDiamond(const TLVRSPQueryDiamond& section, TCMD_LOGIN_INFO& info) {
    if (section.iResult < 0) return false;
    info.iDiamond = section.iDiamond;
    return true;
}

// No result is looked at here: once the section unpacks it counts as answered, even if both texts
// are empty.
bool takeFaceNick(const TLVRSPQueryFaceNick& section, TCMD_LOGIN_INFO& info) {
    info.strNickName = section.text_szNick();
    info.strFaceUrl = section.text_szFaceUrl();
    return true;
}

bool takeAvatar(const TLVRSPQueryAvatarInfo& section, TCMD_LOGIN_INFO& info) {
    if (section.iResult < 0) return false;
    // A result above 0 makes the count 0, whatever was sent. The ID is still the first of the
    // list.
    info.iAvatarCount = section.iResult > 0 ? 0 : section.iAvatarCount;
    info.iAvatarID = section.AvatarIDList[0];
    return true;
}

bool takeScenes(const TLVRSPQuerySceneInfo& section, TCMD_LOGIN_INFO& info) {
    // An empty list counts as unreadable, which brings in the replacement from kSections.
    if (section.iResult != 0 || section.nSceneNum == 0) return false;
    info.iDailyTotalTimes = section.iDailyTotalTimes;
    info.iDailyWinTimes = section.iDailyWinTimes;
    info.iLastPlayTime = section.iLastPlayTime;
    // The number stays as sent, but the array holds four. Of 6 scenes the first 4 are copied and
    // iSceneNum is 6, so a loop over the array must not run to iSceneNum.
    info.iSceneNum = section.nSceneNum;
    std::ranges::copy(section.list_astSceneInfoData() | std::views::take(4), info.astSceneInfoData);
    for (auto& scene : info.astSceneInfoData) boundGamesOf(scene);
    info.stBestRecord = section.stBestRecord;
    return true;
}

bool takeZankVip(const TLVRSPQueryZankVIPInfo& section, TCMD_LOGIN_INFO& info) {
    if (section.iResult != 0) return false;
    info.iZankVipFlag =
        (section.iIsZankVip ? 1 : 0) | (section.iIsZankYearVip ? 2 : 0) | (section.iIsSupperVip ? 4 : 0);
    return true;
}

bool takeTicket(const TLVRSPQueryTicketInfo& section, TCMD_LOGIN_INFO&) {
    return section.iResult == 0;  // that it stands is all that the game wants to know
}

bool takeRank(const TLVRSPQueryRankInfo& section, TCMD_LOGIN_INFO& info) {
    // Here a result of 1 refuses as well, where takeEcSys or takeDiamond would accept it.
    if (section.iResult != 0) return false;
    info.iWinWeekInc = section.iWinWeekInc;
    info.iMoneyWeekInc = section.iMoneyWeekInc;
    info.iFFQWinWeekInc = section.iFFQWinWeekInc;
    info.iFFQMoneyWeekInc = section.iFFQMoneyWeekInc;
    return true;
}

bool takeMatchInfo(const TLVRSPQueryMatchInfo& section, TCMD_LOGIN_INFO& info) {
    if (section.iResult < 0) return false;
    info.stMatchInfo = section;
    for (auto& match : info.stMatchInfo.astMatchInfoData) boundGamesOf(match);
    return true;
}

bool takeMatchCfg(const TLVRSPMatchCfgInfo& section, TCMD_LOGIN_INFO& info) {
    if (section.iResult < 0) return false;
    const auto ranks = section.list_astMatchCfgInfo();
    info.astMatchCfgInfo.assign(ranks.begin(), ranks.end());
    return true;
}

// Record is deduced from the take function, so a row in kSections need not name it. Nothing is
// taken unless unpack returns 0.
template <class Record>
bool unpackAndTake(bool (*take)(const Record&, TCMD_LOGIN_INFO&), BytesView bytes, TCMD_LOGIN_INFO& info) {
    Record section;
    return section.unpack(bytes) == 0 && take(section, info);
}

template <auto take>
bool read(const CPdxTLVUtil& list, std::uint16_t tag, TCMD_LOGIN_INFO& info) {
    const auto bytes = list.FetchTlvData(tag);
    return bytes && unpackAndTake(take, *bytes, info);
}

// The status is a bare 16-bit number and not a record, so it does not go through unpackAndTake.
bool readOnlineStatus(const CPdxTLVUtil& list, std::uint16_t tag, TCMD_LOGIN_INFO& info) {
    std::int16_t status = 0;
    if (list.Fetch(tag, status) != 0) return false;
    info.iOnlineStatus = status;
    return true;
}

struct Section {
    QueryInfoBitflag flag;
    // False stands for a section that is missing, does not unpack or is refused; the caller cannot
    // tell which.
    bool (*read)(const CPdxTLVUtil& list, std::uint16_t tag, TCMD_LOGIN_INFO& info);
    // What the game gets in place of a section that cannot be read. Without it the flag goes.
    void (*replace)(TCMD_LOGIN_INFO& info) = nullptr;
};

// Flags without a row are passed on as the server sent them. When the scenes cannot be read, their
// flag stays and iSceneNum is 4, over four scenes with default values.
constexpr Section kSections[] = {
    {BIT_FLAG_QUERY_PLAYER_INFO, read<takePlayInfo>},
    {BIT_FLAG_QUERY_ECSYS, read<takeEcSys>},
    {BIT_FLAG_QUERY_DIAMOND, read<takeDiamond>},
    {BIT_FLAG_QUERY_FACE_NICK, read<takeFaceNick>},
    {BIT_FLAG_QUERY_AVATAR, read<takeAvatar>},
    {BIT_FLAG_QUERY_SCENE_INFO, read<takeScenes>, [](TCMD_LOGIN_INFO& info) { info.iSceneNum = 4; }},
    {BIT_FLAG_QUERY_ZANK_VIP_INFO, read<takeZankVip>},
    {BIT_FLAG_QUERY_TICKET_INFO, read<takeTicket>},
    {BIT_FLAG_QUERY_RANK_INFO, read<takeRank>},
    {BIT_FLAG_QUERY_ONLINE_STATUS, readOnlineStatus},
    {BIT_FLAG_QUERY_MATCH_INFO, read<takeMatchInfo>},
    {BIT_FLAG_QUERY_MATCH_CFG_INFO, read<takeMatchCfg>},
};

}  // namespace

std::optional<TCMD_LOGIN_INFO> readPersonalInfo(const CRspQueryInfoByBitflag& reply, std::uint32_t myUin) {
    CPdxTLVUtil list;
    // A refused reply is not decoded. Result 0 in the note therefore means that the buffer could
    // not be read.
    if (reply.iRet != 0 || list.initTLVDecodeBuffer(reply.bytes_szTLVBuf()) != 0) {
        note("no profile, result " + std::to_string(reply.iRet));
        return std::nullopt;
    }

    TCMD_LOGIN_INFO info;
    info.dwUin = reply.dwUin;
    // The record has 32 bits for the flags; a higher one such as 0x100000000 is lost here.
    info.iRspQueryFlag = static_cast<std::uint32_t>(reply.llRspQueryFlag);
    // This hangs on the flag alone, so another player's profile is marked even when its section is
    // refused below.
    if (reply.llRspQueryFlag & BIT_FLAG_QUERY_PLAYER_INFO) info.iOpenInfo = reply.dwUin != myUin;
    for (const Section& section : kSections) {
        if (!(reply.llRspQueryFlag & section.flag)) continue;
        if (section.read(list, tagOf(section.flag), info)) continue;
        note("no profile section " + std::to_string(tagOf(section.flag)));
        if (section.replace)
            section.replace(info);
        else
            info.iRspQueryFlag &= ~static_cast<std::uint32_t>(section.flag);
    }
    return info;
}

}  // namespace game
