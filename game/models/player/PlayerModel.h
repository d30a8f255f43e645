// The player, and everybody else he has met since the client started. They stand in one store, Players.h; here it is
// filled.
//
//     auto& players = PlayerModel::GetInstance();
//     if (const PlayerOnlineInfo* me = players.GetMyInfo()) showCoins(me->llCoin);
//     players.ReqPersonalInfo(uin);                    // the answer is told as "NOTIFY_GET_PLAYER_INFO"
//
// Records stay where they are until the program ends. What comes later fills them:
//
//     "NOTIFY_ON_COIN_CHANGE"                 my coins or diamonds
//     "NOTIFY_UPDATE_GAMERESULT"              my level and games
//     "NOTIFY_LOGINREWARD_REFRESH_PLATFORM"   my privileges for how I came
//     "NOTIFY_GET_PLAYER_INFO"                whose profile has come. "NOTIFY_VOVIDADUDTIMEUPDATE" goes before it
//     "NOTIFY_RANKUPDATE_UI"                  names and levels of a list; "NOTIFY_GET_FRIENDLIST" follows
//     "NOTIFY_GET_PLAYER_STATUS_SUCCESS"      how the players of a list came
//     "NOTIFY_ON_VIP_OPEN_MAIL_SUCCESS"       I have opened my VIP invitation
//     "NOTIFY_ON_PLAYER_CHANGED"              somebody else has logged in
//
// Beside it: FeatureSwitches.h, DisplayNick.h, VipCfg.h.
#pragma once

#include "engine/base/Value.h"
#include "game/bridge/WebPages.h"
#include "game/config/ConfigTable.h"
#include "game/models/NetModel.h"
#include "game/models/player/LevelTable.h"
#include "game/models/player/ProfileRequests.h"
#include "game/models/player/VipCfg.h"
#include "game/settings/player/Players.h"

namespace AppStatusSvr {
struct CRspFetchPlayerGameStatus;
struct CRspQueryPlayerBaseInfo;
}  // namespace AppStatusSvr
namespace BexoGameSvr {
struct TPlayerDetailInfoBXG;
}
namespace Pellor {
struct CRspBatchQueryPlayerStatus;
}
namespace PostSvr {
struct CNtfEventMsg;
}
namespace QuerySingleMirrorMsgPara {
struct CRspSingleMirrorInfo;
}
namespace ZIVOVip {
struct CRspVipEventPara;
}

namespace game {

struct TCMD_LOGIN_INFO;

class PlayerModel : public NetModel<PlayerModel> {
public:
    PlayerModel();
    ~PlayerModel() override;
    void Init() override;
    void Update() override;

    // --- Me
    std::uint32_t GetMyUin() const { return Players::GetInstance().me; }  // 0: nobody has logged in
    void SetMyUin(std::uint32_t uin);
    const PlayerOnlineInfo* GetMyInfo() const {  // null until a server has told something
        return Players::GetInstance().find(GetMyUin());
    }

    // Whether a server has told that section of my profile: without, 0 says nothing.
    bool knowsOfMe(LogicSvc_PersonalInfo::QueryInfoBitflag section) const {
        const PlayerOnlineInfo* me = GetMyInfo();
        return me && (me->iKnownSections & section) != 0;
    }

    // Coins for a new level. The screen after the game shows them, and forgets them.
    std::int64_t getLevelUpReward() const { return m_levelUpReward; }
    void setLevelUpReward(std::int64_t coins) { m_levelUpReward = coins; }

    // --- Everybody
    PlayerOnlineInfo* GetPlayerInfo(std::uint32_t uin) {  // null: never met
        return Players::GetInstance().find(uin);
    }
    PlayerOnlineInfo& AddPlayerInfo(std::uint32_t uin);  // met now, if not before
    // A stranger again; whoever still holds his record may keep it. -1: he was one already.
    int DelPlayerInfo(std::uint32_t uin) { return Players::GetInstance().remove(uin) ? 0 : -1; }
    static std::string GetPlayerMiltryName(const PlayerOnlineInfo& player, bool fanfan);  // "[上尉]小明"

    // --- Who sits at my table
    void AddPlayerFromProtocol(const BexoGameSvr::TPlayerDetailInfoBXG& player);
    const PlayerOnlineInfo* GetGamePlayerInfo(int seat) const;  // of the drawn table

    // --- Questions to the servers
    // `flags` are LogicSvc_PersonalInfo::QueryInfoBitflag; 0: what a profile shows.
    void ReqPersonalInfo(std::uint32_t uin, std::int32_t flags = 0);
    void ReqGetCoin();
    void ReqGetCoinDiamond();
    void ReqPlayerStatusMsgSend();       // whether I still sit in a game
    void ReqUpdatePlayerOnlineStatus();  // that I am here, and how I came
    void ReqVipLogin();
    void ReqVipOpenInvitation();
    void ReqOnlineListInfo(std::span<const std::uint32_t> uins, bool withOnlineState);
    void ReqBatchQueryPlayerStatus(std::span<const std::uint32_t> uins);
    void ReqOpenInfo();  // whether others may read my profile
    void ReqSetOpenInfo(std::int32_t value);
    void UpdateMyIP();  // tells the region service where I connect from

    // --- Levels
    int GetLevelExp(int level) const { return m_levels.expOf(level); }  // to get further; -1: it is none
    void UpdatePlayerLevel(int addExp);                                 // I have earned it

    // --- VIP levels
    int GetVipLevel(int growth) const;
    const TVIPGrowthCfg* GetVipGrowthCfg(int level) const;
    const TVIPPowerCfg* GetVipPowerCfg(int level) const;

    static std::string GetNoticeUrl() { return pageAddress("notice"); }
    static constexpr bool IsEnableLRVLogin() { return true; }

    // Texts of "strings.plist".
    std::string getTips(std::string_view key, std::string_view otherwise = {}) const;

private:
    friend NetModel;
    static std::span<const Route> routes();
    void OnQueryPersonalInfo(const TCMD_LOGIN_INFO& told, const Answer& answer);
    void DropOldSections(TCMD_LOGIN_INFO& info, int asked);
    void OnQueryPlayerStatus(const AppStatusSvr::CRspFetchPlayerGameStatus& status);
    void OnQueryVipEvent(const ZIVOVip::CRspVipEventPara& event);
    void OnNoVipEvent(const Unanswered& event);
    void OnNotifyEvent(const PostSvr::CNtfEventMsg& event);
    void OnReqOnlineListInfo(const AppStatusSvr::CRspQueryPlayerBaseInfo& players);
    void RspBatchQueryPlayerStatus(const Pellor::CRspBatchQueryPlayerStatus& players);
    void OnReqOpenInfo(const QuerySingleMirrorMsgPara::CRspSingleMirrorInfo& info);
    void OnReqSetOpenInfo();
    void OnNoPersonalInfo(const Unanswered& question);
    void OnNoSetOpenInfo(const Unanswered& question);
    void TellOfMe(std::uint32_t sections);
    void CheckVipLevel(int level);

    std::array<int, 14> m_sectionsAsked{};  // by bit of their flag
    std::int64_t m_levelUpReward = 0;
    int m_lastVipLevel = -1;
    LevelTable m_levels;
    ProfileRequests m_pendingInfoReqs;
    engine::Value m_tips;
};

}  // namespace game
