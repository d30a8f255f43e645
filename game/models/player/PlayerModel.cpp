#include "game/models/player/PlayerModel.h"

#include <json/writer.h>

#include "engine/assets/DictFile.h"
#include "game/board/model/ChessLogic.h"
#include "game/board/result/GameResultModel.h"
#include "game/bridge/HallRecords.h"
#include "game/bridge/account/QuickLogin.h"
#include "game/bridge/community/CommunityCommands.h"
#include "game/models/player/DisplayNick.h"
#include "game/models/web/Services.h"
#include "game/notices/Notices.h"
#include "game/settings/player/TableSession.h"
#include "game/shell/models/CXModelManager.h"
#include "hall/core/login/GameLogin.h"
#include "messages/community/AppStatusSvr.h"
#include "messages/community/Pellor.h"
#include "messages/community/QuerySingleMirrorMsgPara.h"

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

void PlayerModel::Init() {
    NetModel::Init();
    m_tips = engine::DictFile::read("strings.plist");
}

void PlayerModel::Update() {
    ReqPersonalInfo(m_myUin, kNewDay);
}

// --- who is who

void PlayerModel::SetMyUin(std::uint32_t uin) {
    TableSession& session = TableSession::GetInstance();
    const bool isAnother = std::exchange(m_myUin, uin) != uin;
    if (isAnother) session = {};
    session.findSeat(0)->dwUin = uin;  // a new login has emptied the seats
    if (!isAnother) return;
    m_pMyInfo = nullptr;
    m_bFanfanRoomLocked = false;
    m_lastVipLevel = -1;
    m_levelUpReward = 0;
    ClearGamePlayer();
    CXModelManager::GetInstance().forgetPlayer();
    engine::notices().post(NOTIFY_ON_PLAYER_CHANGED);
}

PlayerOnlineInfo* PlayerModel::GetPlayerInfo(std::uint32_t uin) {
    const auto player = m_mapPlayerInfo.find(uin);
    return player == m_mapPlayerInfo.end() ? nullptr : &player->second;
}

PlayerOnlineInfo& PlayerModel::AddPlayerInfo(std::uint32_t uin) {
    const auto [player, isNew] = m_mapPlayerInfo.try_emplace(uin);
    if (isNew) {
        player->second.dwUin = uin;
        if (auto* hall = SorvGame::GetTamboHallInstance()) {
            player->second.iAccountType = hall->part<SorvGame::CGameLogin>().GetAccountType();
            player->second.iClientType = hall->GetClientType();
        }
    }
    return player->second;
}

void PlayerModel::AddPlayerFromProtocol(const TCMD_NOTIFY_USERENTER& entered) {
    PlayerOnlineInfo& player = AddPlayerInfo(entered.dwPlayerUin);
    player.iSeatId = ChessLogic::Singleton().GetSeatbySide(std::uint8_t(entered.nSeatID)).value_or(-1);
    player.cGender = char(entered.chGender);
    player.llCoin = entered.llMoney;
    player.iAccountType = entered.iAccountType;
    player.iClientType = entered.iClientType;
    player.iOnlineState = entered.nPlayerStatus;
    if (player.dwUin == m_myUin) m_pMyInfo = &player;
    if (player.iSeatId >= 0) m_pGameSeatInfo[player.iSeatId] = &player;
    TableSession::GetInstance().SetPlayerInfo(player);
}

const PlayerOnlineInfo* PlayerModel::GetGamePlayerInfo(int seat) const {
    return seat >= 0 && std::size_t(seat) < m_pGameSeatInfo.size() ? m_pGameSeatInfo[seat] : nullptr;
}

std::string PlayerModel::GetPlayerMiltryName(const PlayerOnlineInfo& player, bool fanfan) {
    const auto* rank = GameResultModel::GetInstance().GetMilitaryRankByScore(
        fanfan ? player.iFFQMilitaryRankScore : player.iJQMilitaryRankScore);
    if (!rank) return {};
    const std::string nick =
        player.strDisplayNick.empty() ? "V" + std::to_string(player.dwUin) : player.strDisplayNick;
    return CutUtf8Len("[" + rank->name + "]" + nick, 10) + "...";
}

// --- questions

void PlayerModel::ReqPersonalInfo(std::uint32_t uin, std::int32_t flags) {
    if (uin == 0) return;
    if (flags == 0) flags = kProfile;
    if (uin != m_myUin) flags &= ~BIT_FLAG_QUERY_DIAMOND;  // nobody else's business
    request(CS_TAMBOHALL_QUERY_PERSONAL_INFO, {.dwUin = uin, .llQueryFlag = flags});
}

void PlayerModel::ReqGetCoin() {
    ReqPersonalInfo(m_myUin, BIT_FLAG_QUERY_ECSYS);
}
void PlayerModel::ReqGetCoinDiamond() {
    ReqPersonalInfo(m_myUin, BIT_FLAG_QUERY_ECSYS | BIT_FLAG_QUERY_DIAMOND);
}
void PlayerModel::ReqPlayerStatusMsgSend() {
    request(CS_TAMBOHALL_QUERY_GAME_STATUS);
}

void PlayerModel::ReqUpdatePlayerOnlineStatus() {
    constexpr unsigned kOnline = 1;
    request(CS_TAMBOHALL_UPDATE_ONLINE_STS,
            {.dwUin = m_myUin, .iStatus = std::int32_t(QuickLogin::GetInstance().wakeUp().kinds | kOnline)});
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
         .body = "{\"uid\":" + std::to_string(m_myUin) + ",\"session\":" + token + "}",
         .tag = "20000"},
        this, [](const std::string&) {});
}

// --- tables

int PlayerModel::GetVipLevel(int growth) const {
    const auto& levels = configTable<VIPGrowthCfgLoader>().rows();
    for (const auto& [level, row] : levels)
        if (row.iGrowth > growth) return level - 1;
    return int(levels.size()) - 1;
}

std::string PlayerModel::getTips(std::string_view key, std::string_view otherwise) const {
    const engine::Value& text = m_tips[key];
    return text.empty() ? std::string(otherwise) : text.text();
}

}  // namespace game
