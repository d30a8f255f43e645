#include "game/models/player/PlayerModel.h"

#include <json/writer.h>

#include "engine/assets/DictFile.h"
#include "engine/assets/Files.h"
#include "game/board/model/ChessLogic.h"
#include "game/board/result/GameResultModel.h"
#include "game/bridge/HallRecords.h"
#include "game/bridge/account/QuickLogin.h"
#include "game/bridge/community/CommunityCommands.h"
#include "game/log/Log.h"
#include "game/models/player/DisplayNick.h"
#include "game/models/web/Services.h"
#include "game/notices/Login.h"
#include "game/notices/Network.h"
#include "game/notices/Rooms.h"
#include "game/notices/Tasks.h"
#include "game/settings/player/TableSession.h"
#include "game/shell/models/CXModelManager.h"
#include "hall/core/login/GameLogin.h"
#include "messages/community/AppStatusSvr.h"
#include "messages/community/Pellor.h"
#include "messages/community/QuerySingleMirrorMsgPara.h"
#include "messages/room/BexoGameSvr.h"

namespace game {
namespace {

using namespace LogicSvc_PersonalInfo;

constexpr std::int32_t kNewDay = BIT_FLAG_QUERY_ECSYS | BIT_FLAG_QUERY_DIAMOND | BIT_FLAG_QUERY_PLAYER_INFO |
                                 BIT_FLAG_QUERY_SCENE_INFO | BIT_FLAG_QUERY_ZANK_VIP_INFO |
                                 BIT_FLAG_QUERY_ONLINE_STATUS | BIT_FLAG_QUERY_MATCH_INFO;
constexpr std::int32_t kProfile = (kNewDay & ~BIT_FLAG_QUERY_DIAMOND) | BIT_FLAG_QUERY_FACE_NICK |
                                  BIT_FLAG_QUERY_AVATAR | BIT_FLAG_QUERY_MATCH_CFG_INFO;

// As many questions as it takes.
std::vector<TCMD_FETCH_ONLINE_LIST> listsOf(std::span<const std::uint32_t> uins) {
    std::vector<TCMD_FETCH_ONLINE_LIST> lists;
    while (!uins.empty()) {
        auto& list = lists.emplace_back();
        const std::size_t count = std::min(uins.size(), list.UinList.size());
        std::ranges::copy(uins.first(count), list.UinList.begin());
        list.iCount = std::int32_t(count);
        uins = uins.subspan(count);
    }
    return lists;
}

}  // namespace

PlayerModel::PlayerModel() = default;
PlayerModel::~PlayerModel() = default;

void PlayerModel::Init() {
    NetModel::Init();
    m_tips = engine::DictFile::read("strings.plist");
    m_levels.read(engine::files().read("config/GlobalLevelExp.ini"));
    engine::notices().observe(this, NOTIFY_ONDISCONNECTINCHOOSEPLAYSCENE,
                              [this] { m_pendingInfoReqs.forget(); });
    // Answers may have been lost with the line: to a purchase, a prize, or to the first questions of all.
    engine::notices().observe(this, NOTIFY_ONRECONNECTINCHOOSEPLAYSCENE,
                              [this] { ReqPersonalInfo(GetMyUin(), kProfile | kNewDay); });
    // A game has its price, also for who has run away. The servers take it when he is out of the room, or when the game is
    // over: then it counts for his tasks, wherever he is by now.
    for (const auto& notice : {NOTIFY_ONLEAVEROOM, NOTIFY_UPDATE_TASK_DATA})
        engine::notices().observe(this, notice, [this] { ReqGetCoin(); });
}

void PlayerModel::Update() {
    ReqPersonalInfo(GetMyUin(), kNewDay);
}

// --- who is who

void PlayerModel::SetMyUin(std::uint32_t uin) {
    if (std::exchange(Players::GetInstance().me, uin) == uin) return;
    TableSession::GetInstance() = {};
    m_lastVipLevel = -1;
    m_levelUpReward = 0;
    CXModelManager::GetInstance().forgetPlayer();
    engine::notices().post(NOTIFY_ON_PLAYER_CHANGED);
}

PlayerOnlineInfo& PlayerModel::AddPlayerInfo(std::uint32_t uin) {
    if (PlayerOnlineInfo* known = GetPlayerInfo(uin)) return *known;
    PlayerOnlineInfo& player = Players::GetInstance().add(uin);
    if (auto* hall = SorvGame::GetTamboHallInstance()) {
        player.iAccountType = hall->part<SorvGame::CGameLogin>().GetAccountType();
        player.iClientType = hall->GetClientType();
    }
    return player;
}

void PlayerModel::AddPlayerFromProtocol(const BexoGameSvr::TPlayerDetailInfoBXG& entered) {
    PlayerOnlineInfo& player = AddPlayerInfo(entered.dwPlayerUin);
    player.cGender = char(entered.chGender);
    player.llCoin = entered.llMoney;
    player.iAccountType = entered.iAccountType;
    player.iClientType = entered.iClientType;
    note("PlayerModel::AddPlayerFromProtocol uin = " + std::to_string(player.dwUin) + ", seat = " +
         std::to_string(entered.nSeatID) + ", accountType = " + std::to_string(player.iAccountType) +
         ", clientType = " + std::to_string(player.iClientType));
}

const PlayerOnlineInfo* PlayerModel::GetGamePlayerInfo(int seat) const {
    const PlayerOnlineInfo& player = TableSession::GetInstance().getPlayerOnlineInfo(seat);
    return player.dwUin != 0 ? &player : nullptr;
}

std::string PlayerModel::GetPlayerMiltryName(const PlayerOnlineInfo& player, bool fanfan) {
    const auto* rank = GameResultModel::GetInstance().GetMilitaryRankByScore(
        fanfan ? player.iFFQMilitaryRankScore : player.iJQMilitaryRankScore);
    if (!rank) return {};
    return "[" + rank->name + "]" + nameOf(player);
}

// --- questions

void PlayerModel::ReqPersonalInfo(std::uint32_t uin, std::int32_t flags) {
    if (uin == 0) return;
    if (flags == 0) flags = kProfile;
    if (uin != GetMyUin()) flags &= ~BIT_FLAG_QUERY_DIAMOND;  // nobody else's business
    m_pendingInfoReqs.asked(uin, flags);
    request(CS_TAMBOHALL_QUERY_PERSONAL_INFO, {.dwUin = uin, .llQueryFlag = flags});
}

void PlayerModel::ReqGetCoin() {
    ReqPersonalInfo(GetMyUin(), BIT_FLAG_QUERY_ECSYS);
}
void PlayerModel::ReqGetCoinDiamond() {
    ReqPersonalInfo(GetMyUin(), BIT_FLAG_QUERY_ECSYS | BIT_FLAG_QUERY_DIAMOND);
}
void PlayerModel::ReqPlayerStatusMsgSend() {
    request(CS_TAMBOHALL_QUERY_GAME_STATUS);
}

void PlayerModel::ReqUpdatePlayerOnlineStatus() {
    constexpr unsigned kOnline = 1;
    request(
        CS_TAMBOHALL_UPDATE_ONLINE_STS,
        {.dwUin = GetMyUin(), .iStatus = std::int32_t(QuickLogin::GetInstance().wakeUp().kinds | kOnline)});
}

void PlayerModel::ReqVipLogin() {
    request(CS_TAMBOHALL_VIP_EVENT, {.iCmdID = 2});
}
void PlayerModel::ReqVipOpenInvitation() {
    request(CS_TAMBOHALL_VIP_EVENT, {.iCmdID = 1});
}

void PlayerModel::ReqOnlineListInfo(std::span<const std::uint32_t> uins, bool withOnlineState) {
    for (auto& list : listsOf(uins)) {
        list.nReqFlag = withOnlineState;
        request(CS_TAMBOHALL_FETCH_ONLINE_LIST, list);
    }
}

void PlayerModel::ReqBatchQueryPlayerStatus(std::span<const std::uint32_t> uins) {
    for (const auto& list : listsOf(uins)) request(CS_TAMBOHALL_BATCH_QUERY_PLAYER_STATUS, list);
}

void PlayerModel::ReqOpenInfo() {
    request(CS_TAMBOHALL_QUERY_OPEN_INFO);
}
void PlayerModel::ReqSetOpenInfo(std::int32_t value) {
    request(CS_TAMBOHALL_SET_OPEN_INFO, {value});
}

void PlayerModel::UpdateMyIP() {
    const std::string token = Json::valueToQuotedString(serviceSetting("regionToken").text().c_str());
    ask("region",
        {.method = engine::HttpRequest::Post,
         .headers = {"Referer: " + serviceSetting("regionReferer").text(),
                     "Content-Type: application/json;charset=utf-8"},
         .body = "{\"uid\":" + std::to_string(GetMyUin()) + ",\"session\":" + token + "}",
         .tag = "20000"},
        this, [](const std::string& answer) { note("PlayerModel::OnHttpMyIPCompleted result:" + answer); });
}

// --- tables

void PlayerModel::UpdatePlayerLevel(int addExp) {
    if (addExp < 1) return;
    PlayerOnlineInfo* me = GetPlayerInfo(GetMyUin());
    if (!me) return fault("my user is not initialize!!!");
    if (GetLevelExp(me->iLevel + 1) < 1) return;  // he can't get further
    for (me->llExp += addExp; me->llExp > 0; ++me->iLevel) {
        const int needed = GetLevelExp(me->iLevel);
        if (me->llExp < needed) return;
        me->llExp = needed < 1 ? 0 : me->llExp - needed;
        if (needed < 1) return;  // the highest level keeps none
    }
}

int PlayerModel::GetVipLevel(int growth) const {
    const auto& levels = configTable<VIPGrowthCfgLoader>().rows();
    for (const auto& [level, row] : levels)
        if (row.iGrowth > growth) return level - 1;
    return int(levels.size()) - 1;
}

const TVIPGrowthCfg* PlayerModel::GetVipGrowthCfg(int level) const {
    return configTable<VIPGrowthCfgLoader>().find(level);
}

const TVIPPowerCfg* PlayerModel::GetVipPowerCfg(int level) const {
    return configTable<VIPPowerCfgLoader>().find(level);
}

std::string PlayerModel::getTips(std::string_view key, std::string_view otherwise) const {
    const engine::Value& text = m_tips[key];
    return text.empty() ? std::string(otherwise) : text.text();
}

}  // namespace game
