// What the servers tell about players, and where it goes.
#include <algorithm>

#include "clocks/Clocks.h"
#include "engine/assets/Prefs.h"
#include "game/bridge/community/CommunityCommands.h"
#include "game/bridge/community/PersonalInfo.h"
#include "game/log/Log.h"
#include "game/models/MatchModel.h"
#include "game/models/activities/ActivityModel.h"
#include "game/models/items/ItemModel.h"
#include "game/models/player/DisplayNick.h"
#include "game/models/player/FeatureSwitches.h"
#include "game/models/player/HeadPictures.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/room/SelectFieldModel.h"
#include "game/models/web/Services.h"
#include "game/notices/Friends.h"
#include "game/notices/Players.h"
#include "game/settings/player/TableSession.h"
#include "game/shell/screens/AtHome.h"
#include "game/shell/screens/LoadingLayer.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/TipsLayer.h"
#include "game/shell/screens/ways/Vip.h"
#include "game/text/StringParser.h"
#include "messages/community/AppStatusSvr.h"
#include "messages/community/Pellor.h"
#include "messages/community/PostSvr.h"
#include "messages/community/QuerySingleMirrorMsgPara.h"
#include "messages/community/ZIVOVip.h"

namespace game {
namespace {

using namespace LogicSvc_PersonalInfo;

constexpr std::int32_t kVipLogin = 2;  // brings the gift of the day

void surpriseVip(const auto& way, const auto& with) {
    if (FeatureSwitches::GetInstance().m_bVipOn) openAtHome(way, with);
}

// The services send pictures of any size, and a small one on request.
std::string smallPicture(std::string address) {
    static const engine::Value kHosts = serviceSetting("pictures");
    for (const engine::Value& host : kHosts.array())
        if (address.find(host["host"].text()) != address.npos) return address + host["small"].text();
    return address;
}

// The day of his last VIP gift.
std::string giftKey(std::uint32_t uin) {
    return "VipGiftDay_" + std::to_string(uin);
}
std::int64_t today() {
    constexpr int kYear = 1000;
    const std::tm now = clocks::local();
    return std::int64_t{now.tm_year} * kYear + now.tm_yday;
}

void setNick(PlayerOnlineInfo& player, std::string_view nick) {
    player.strNickName = oneLine(nick);
    player.strDisplayNick = displayNick(player.strNickName);
}

void takePlayInfo(const TCMD_LOGIN_INFO& info, PlayerOnlineInfo& player) {
    static_cast<PlayRecord&>(player) = info;
    player.iPlayInfoResult = info.iPlayInfoResult;
    player.iLevel = info.iPlayerLvl;
    player.llExp = info.llExp;
    player.iVipLevel = info.iVipLvl;
    player.iVipValue = info.iVipValue;
    player.stBestRecord = info.stBestRecord;
}

bool isFine(int result, std::source_location where = std::source_location::current()) {
    if (result != 0) warn("players: result " + std::to_string(result), where);
    return result == 0;
}

void takeScenes(const TCMD_LOGIN_INFO& info, PlayerOnlineInfo& player) {
    player.iSceneNum = info.iSceneNum;
    player.astSceneInfo = {};
    std::copy_n(info.astSceneInfoData, std::clamp(info.iSceneNum, 0, 4), player.astSceneInfo.begin());
}

constexpr std::uint32_t kPurse = BIT_FLAG_QUERY_ECSYS | BIT_FLAG_QUERY_DIAMOND;

bool asksForPurse(const Request* question) {
    const auto* profile = question ? question->get(CS_TAMBOHALL_QUERY_PERSONAL_INFO) : nullptr;
    return profile && (profile->llQueryFlag & kPurse) == kPurse;
}

// Only the sections that were answered.
void take(const TCMD_LOGIN_INFO& info, bool isMine, PlayerOnlineInfo& player) {
    const auto has = [&info](QueryInfoBitflag section) { return (info.iRspQueryFlag & section) != 0; };
    player.bHasPersonalInfo = true;
    player.iKnownSections |= info.iRspQueryFlag;
    if (has(BIT_FLAG_QUERY_ECSYS)) {
        player.llCoin = info.llBeanAmt;
        player.iCoupon = info.iVipDianQuan;
    }
    if (has(BIT_FLAG_QUERY_DIAMOND)) player.iDiamond = info.iDiamond;
    if (has(BIT_FLAG_QUERY_FACE_NICK)) {
        setNick(player, info.strNickName);
        player.strFaceUrl = smallPicture(info.strFaceUrl);
    }
    if (has(BIT_FLAG_QUERY_AVATAR)) {
        player.iAvatarCount = info.iAvatarCount;
        player.iAvatarID = info.iAvatarID;
    }
    if (has(BIT_FLAG_QUERY_PLAYER_INFO)) {
        // Of me it never says that my profile is open. A setting that I know already stays.
        if (isMine && player.iOpenInfo != 1 && player.iOpenInfo != info.iOpenInfo)
            note("OnQueryPersonalInfo set openinfo uin = " + std::to_string(info.dwUin) +
                 ", openInfo = " + std::to_string(info.iOpenInfo));
        if (!isMine || player.iOpenInfo != 1) player.iOpenInfo = info.iOpenInfo;
        takePlayInfo(info, player);
    }
    if (has(BIT_FLAG_QUERY_SCENE_INFO)) takeScenes(info, player);
    if (has(BIT_FLAG_QUERY_RANK_INFO)) {
        player.iWinWeekInc = info.iWinWeekInc;
        player.iMoneyWeekInc = info.iMoneyWeekInc;
        player.iFFQWinWeekInc = info.iFFQWinWeekInc;
    }
    if (has(BIT_FLAG_QUERY_ZANK_VIP_INFO)) player.iZankVipFlag = info.iZankVipFlag;
    if (has(BIT_FLAG_QUERY_ONLINE_STATUS)) {
        note("OnQueryPersonalInfo uin = " + std::to_string(info.dwUin) +
             ", platformLogin = " + std::to_string(player.iPlatformLogin));
        player.iPlatformLogin = info.iOnlineStatus & 0xFFFE;
    }
    if (has(BIT_FLAG_QUERY_MATCH_INFO)) player.stMatchInfo = info.stMatchInfo;
}

}  // namespace

std::span<const PlayerModel::Route> PlayerModel::routes() {
    static constexpr Route kRoutes[] = {
        route<SC_TAMBOHALL_PERSONAL_INFO, &PlayerModel::OnQueryPersonalInfo, &PlayerModel::OnNoPersonalInfo>,
        route<SC_TAMBOHALL_PLAYER_STATUS, &PlayerModel::OnQueryPlayerStatus, &PlayerModel::askAgain>,
        route<SC_TAMBOHALL_VIP_EVENT, &PlayerModel::OnQueryVipEvent, &PlayerModel::OnNoVipEvent>,
        route<SC_TAMBOHALL_NOTIFY_EVENT, &PlayerModel::OnNotifyEvent>,
        route<SC_TAMBOHALL_ONLINE_LIST, &PlayerModel::OnReqOnlineListInfo>,
        route<SC_TAMBOHALL_BATCH_PLAYER_STATUS, &PlayerModel::RspBatchQueryPlayerStatus>,
        route<SC_TAMBOHALL_OPEN_INFO, &PlayerModel::OnReqOpenInfo, &PlayerModel::OnNoPersonalInfo>,
        route<SC_TAMBOHALL_SET_OPEN_INFO, &PlayerModel::OnReqSetOpenInfo, &PlayerModel::OnNoSetOpenInfo>,
    };
    return kRoutes;
}

// --- profiles

// Answers may overtake each other: of each section of my own the one that was asked for last counts.
void PlayerModel::DropOldSections(TCMD_LOGIN_INFO& info, int asked) {
    for (std::size_t bit = 0; bit < m_sectionsAsked.size(); ++bit) {
        const std::uint32_t section = 1u << bit;
        if (!(info.iRspQueryFlag & section)) continue;
        if (asked < m_sectionsAsked[bit])
            info.iRspQueryFlag &= ~section;
        else
            m_sectionsAsked[bit] = asked;
    }
}

void PlayerModel::OnQueryPersonalInfo(const TCMD_LOGIN_INFO& told, const Answer& answer) {
    const bool isMine = told.dwUin == GetMyUin();
    TCMD_LOGIN_INFO info = told;
    if (isMine && answer.asked > 0) DropOldSections(info, answer.asked);
    PlayerOnlineInfo& player = AddPlayerInfo(info.dwUin);
    take(info, isMine, player);
    MatchModel::GetInstance().SetMatchCfgInfo(info.astMatchCfgInfo);

    m_pendingInfoReqs.answered(player, info.iRspQueryFlag);

    if (isMine) TellOfMe(info.iRspQueryFlag);
    if (isMine && asksForPurse(answer.question))
        ItemModel::GetInstance().SeePurse((told.iRspQueryFlag & kPurse) == kPurse);
    engine::notices().post(NOTIFY_VOVIDADUDTIMEUPDATE);
    engine::notices().post(NOTIFY_GET_PLAYER_INFO, info.dwUin);
    HeadPictures::GetInstance().GetHeadImgByUrl(player);
    engine::notices().post(NOTIFY_GETRANKHEADURL_SUCCESS, {.uin = info.dwUin});  // rows show his name, too
}

// Without his own he can enter no room. A server that refuses to tell has answered.
void PlayerModel::OnNoPersonalInfo(const Unanswered& question) {
    const auto* profile = question.question.get(CS_TAMBOHALL_QUERY_PERSONAL_INFO);
    if (profile && profile->dwUin != GetMyUin()) return;
    if (question.end != End::Refused) askAgain(question);
    if (question.end != End::NotSent && asksForPurse(&question.question))
        ItemModel::GetInstance().SeePurse(false);
}

void PlayerModel::TellOfMe(std::uint32_t sections) {
    auto& notices = engine::notices();
    if (sections & kPurse) {
        note("OnQueryPersonalInfo coins = " + std::to_string(GetMyInfo()->llCoin) +
             ", diamonds = " + std::to_string(GetMyInfo()->iDiamond));
        notices.post(NOTIFY_ON_COIN_CHANGE);
    }
    if (sections & BIT_FLAG_QUERY_PLAYER_INFO) {
        notices.post(NOTIFY_UPDATE_GAMERESULT);
        CheckVipLevel(GetMyInfo()->iVipLevel);
    }
    if (sections & BIT_FLAG_QUERY_ONLINE_STATUS) notices.post(NOTIFY_LOGINREWARD_REFRESH_PLATFORM);
}

// --- lists

void PlayerModel::OnReqOnlineListInfo(const AppStatusSvr::CRspQueryPlayerBaseInfo& list) {
    if (!isFine(list.iResult)) return;
    note("PlayerModel::OnQueryOnlineListInfo players = " +
         std::to_string(list.list_astPlayerInfoList().size()));
    for (const auto& info : list.list_astPlayerInfoList()) {
        if (info.dwUin == GetMyUin()) continue;  // my own profile knows better
        PlayerOnlineInfo& player = AddPlayerInfo(info.dwUin);
        if (list.iReqFlag & 1) player.iOnlineState = info.iState;
        setNick(player, info.text_szNickName());
        player.strFaceUrl = smallPicture(std::string(info.text_szAlbumUrl()));
        const auto values = info.list_Value();
        player.iValueCount = std::int32_t(values.size());
        std::ranges::copy(values, player.aiValue.begin());
        player.iLevel = info.Value[0];
        player.iVipLevel = info.Value[1];
        player.iJQMilitaryRankScore = info.Value[2];
        player.iLastOfflineTime = info.Value[3];
        player.iFFQMilitaryRankScore = info.Value[4];
        player.stMatchInfo.astMatchInfoData[0].iMatchCurrRank = info.Value[5];
        player.stMatchInfo.astMatchInfoData[0].iMatchCurrStar = info.Value[6];
    }
    engine::notices().post(NOTIFY_RANKUPDATE_UI);
    engine::notices().post(NOTIFY_GET_FRIENDLIST);
}

void PlayerModel::RspBatchQueryPlayerStatus(const Pellor::CRspBatchQueryPlayerStatus& list) {
    if (!isFine(list.iResult)) return;
    for (const auto& status : list.list_astStatusList())
        AddPlayerInfo(status.dwUin).iPlatformLogin = status.nStatus;
    engine::notices().post(NOTIFY_GET_PLAYER_STATUS_SUCCESS);
}

void PlayerModel::OnReqOpenInfo(const QuerySingleMirrorMsgPara::CRspSingleMirrorInfo& answer) {
    const auto& first = answer.astSingleMirrorAllElementInfo[0];
    if (answer.iQueryUinNum < 1 || first.bElementFieldNum < 1) return;
    const auto openInfo = std::int32_t(first.astSingleMirrorElement[0].dwElementFieldValue);
    note("-->> PlayerModel::OnReqOpenInfo uin: = " + std::to_string(first.dwUin) +
         ",  openInfo := " + std::to_string(openInfo));
    if (auto* player = GetPlayerInfo(first.dwUin)) player->iOpenInfo = openInfo;
}

void PlayerModel::OnReqSetOpenInfo() {
    note("-->> PlayerModel::OnReqSetOpenInfo uin: = " + std::to_string(GetMyUin()));
}

void PlayerModel::OnNoSetOpenInfo(const Unanswered& question) {
    tellPlayer(question);
    ReqOpenInfo();  // the servers may have it the old way, or the new
}

// --- a game that isn't over

void PlayerModel::OnQueryPlayerStatus(const AppStatusSvr::CRspFetchPlayerGameStatus& status) {
    constexpr int kPlaying = 1;
    note("OnQueryPlayerStatus iPlayerGameStatus = " + std::to_string(status.iPlayerGameStatus));
    if (status.iPlayerGameStatus == kPlaying)
        SelectFieldModel::GetInstance().OfferRunningGame(status.iSceneID);
}

// --- VIP

void PlayerModel::CheckVipLevel(int level) {
    const int last = std::exchange(m_lastVipLevel, std::max(level, m_lastVipLevel));
    if (last != -1 && level > last) surpriseVip(ways::VipLevel, level);
}

void PlayerModel::OnQueryVipEvent(const ZIVOVip::CRspVipEventPara& event) {
    constexpr int kOpenInvitation = 1, kInvite = 1608801;
    if (event.iCmdID == kOpenInvitation && event.iResult == 0)
        engine::notices().post(NOTIFY_ON_VIP_OPEN_MAIL_SUCCESS);
    if (event.iCmdID == kOpenInvitation && event.iResult != 0) {
        LoadingLayer::HideLoadingLayer();
        MessageBoxUILayer::ShowMessage(textOf("VipInviteRefused", {event.iResult}));
    }
    if (event.iCmdID != kVipLogin) return;
    ActivityModel::GetInstance().SetVipLoginDays(event.iIntervalDays);
    if (event.iResult == 0 && event.iIntervalDays > 0) engine::Prefs::set(giftKey(GetMyUin()), today());
    if (event.iResult == kInvite) openAtHome(ways::VipInvitation);
    if (event.iResult != 0 || (event.iPrizeVipGrowth <= 0 && event.iPrizeVipDianQuan <= 0)) return;
    surpriseVip(ways::VipGift, DailyVipGift{.kind = event.iPrizeFlag & 1   ? 1
                                                    : event.iPrizeFlag & 2 ? 3
                                                                           : 2,
                                            .growth = event.iPrizeVipGrowth,
                                            .coupons = event.iPrizeVipDianQuan});
}

// Only VIP players get a gift, and one a day.
void PlayerModel::OnNoVipEvent(const Unanswered& event) {
    if (event.question.get(CS_TAMBOHALL_VIP_EVENT)->iCmdID != kVipLogin) return;
    const PlayerOnlineInfo* me = GetMyInfo();
    if (me && me->iVipLevel > 0 && engine::Prefs::number(giftKey(GetMyUin())) != today())
        atHome("VipGiftMissing", [] { TipsLayer::showTips(textOf("VipGiftMissing")); });
}

void PlayerModel::OnNotifyEvent(const PostSvr::CNtfEventMsg& event) {
    constexpr int kNowVip = 1;
    if (event.nM_shEventType != kNowVip || m_lastVipLevel >= 1) return;  // his profile has told it
    m_lastVipLevel = 1;
    surpriseVip(ways::VipLevel, 1);
}

}  // namespace game
