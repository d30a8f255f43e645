#include "hall/community/StuffProtocolAdapterImp.h"

#include <algorithm>

#include "base/WholeFile.h"
#include "hall/community/GameHallProtocolManagerImp.h"
#include "hall/community/messages/Stuff.h"
#include "hall/core/servers/MixDataManagerImp.h"
#include "hall/log/Log.h"
#include "hall/platform/device/SystemAPI.h"
#include "hall/protocol/DecodeHelper.h"
#include "hall/stats/NetWorkType.h"

namespace SorvGame {
namespace {

enum StuffID : std::uint16_t {
    OnlineNumbers = 35,  // never a file
    Shop = 138,
    RoomServers = 400,
    OldRoomServers = 501,
    GamesOwn = 502,
    Missions = 509,
    VersionUpgrade = 609,
};

// Room servers are asked for, and reported, under another name than their file has.
constexpr std::pair<StuffID, const char*> kFiles[] = {{RoomServers, "newsvrlist.ini"},
                                                      {OldRoomServers, "svrlist.ini"}};

std::filesystem::path saved(const std::string& name) {
    return GetSystemFactoryInstance()->GetSystemAPI()->GetSaveFilePath() + "/" + name;
}

bool isPlainName(const std::string& name) {
    constexpr std::size_t kLongestPath = 259;
    return !name.empty() && name.find('/') == name.npos && name != "." && name != ".." &&
           saved(name).native().size() <= kLongestPath;
}

}  // namespace

CStuffProtocolAdapterImp::CStuffProtocolAdapterImp(CTamboHallImp& hall)
    : hall_(hall),
      servers_(hall.part<CMixDataManagerImp>()),
      handler_(hall.part<CGameHallProtocolManagerImp>().link(), [this](const auto& reply) { take(reply); }) {}

std::string CStuffProtocolAdapterImp::gamesOwnFile() const {
    return std::to_string(hall_.GetGameID()) + ".xml";
}

void CStuffProtocolAdapterImp::RequestStuffInfo() {
    DownloadCfgIni(GamesOwn, gamesOwnFile());
    DownloadCfgIni(RoomServers, "svrlist.ini");
    RequestGameOnlineNumber();
    DownloadCfgIni(Missions, "mission.xml");
    DownloadCfgIni(Shop, "shop_config.xml");
    DownloadCfgIni(VersionUpgrade, "VersionUpgrade.xml");
}

int CStuffProtocolAdapterImp::RequestGameOnlineNumber(std::int16_t gameId) {
    return DownloadCfgIni(OnlineNumbers, "online.xml", gameId);
}

int CStuffProtocolAdapterImp::DownloadCfgIni(std::uint16_t id, const std::string& fileName,
                                             std::int16_t gameId) {
    if (!isPlainName(fileName)) return -1;
    m_mapCfgFileName.emplace(id, fileName);
    const bool sent = handler_.request({.uin = hall_.GetUIN(),
                                        .id = id,
                                        .gameId = gameId == kThisGame ? hall_.GetGameID() : gameId,
                                        .digest = GetStuffHash(id)});
    return sent ? 0 : -1;
}

std::string CStuffProtocolAdapterImp::fileOf(std::uint16_t id) const {
    const auto* fixed = std::ranges::find(kFiles, id, [](const auto& file) { return file.first; });
    if (fixed != std::end(kFiles)) return fixed->second;
    const auto registered = m_mapCfgFileName.find(id);
    return registered == m_mapCfgFileName.end() ? "" : registered->second;
}

Md5Digest CStuffProtocolAdapterImp::GetStuffHash(std::uint16_t id) const {
    return GetFileHash(saved(fileOf(id))).value_or(Md5Digest());
}

void CStuffProtocolAdapterImp::take(const StuffReply& reply) {
    for (const tagDirStuffInfo& file : reply.files) OnDirDecodeStuffSucc(file);
    if (reply.networkOperator) SetNetworkTypeISP(*reply.networkOperator);
}

void CStuffProtocolAdapterImp::OnDirDecodeStuffSucc(const tagDirStuffInfo& file) {
    const BytesView content = file.content ? BytesView(*file.content) : BytesView();
    const std::string name = fileOf(file.id);
    if (file.id == OnlineNumbers)
        OnDirDecodeOnlineInfo(content);
    else if (!content.empty() && !name.empty() &&
             !base::replaceFile(saved(name), {reinterpret_cast<const char*>(content.data()), content.size()}))
        return hall::log(hall::LogLevel::Error, "Configuration", name + " cannot be saved");

    if (file.id == RoomServers || file.id == OldRoomServers) {
        servers_.ReadMainSvrList();
        FireEvent(&IStuffProtocolAdapterEvent::OnRspMainSvrListInfo);
    }
    if (file.id == GamesOwn) {
        servers_.PrepareSceneTreeData();
        FireEvent(&IStuffProtocolAdapterEvent::OnRspGamePrivateCfg);
    }
    const auto registered = m_mapCfgFileName.find(file.id);
    if (registered == m_mapCfgFileName.end()) return;
    servers_.OnResponseDownloadCfgEnd(file.id, registered->second);
    hall_.tell(&ITamboHallEventToGame::OnResponseDownloadCfgEnd, file.id, registered->second);
}

void CStuffProtocolAdapterImp::OnDirDecodeOnlineInfo(BytesView content) {
    constexpr int kMostScenes = 128;
    if (content.empty()) return;
    CDecodeHelper in(content);
    std::vector<SceneOnline> scenes;
    for (int left = std::min<int>(in.DecodeInt16(), kMostScenes); left > 0; --left) {
        const SceneOnline scene{static_cast<std::uint32_t>(in.DecodeInt32()),
                                static_cast<std::uint32_t>(in.DecodeInt32())};
        if (!in.isComplete()) break;
        scenes.push_back(scene);
    }
    servers_.OnResponseSceneOnlineInfo(scenes);
    const std::span<const SceneOnline> all = scenes;
    FireEvent(&IStuffProtocolAdapterEvent::OnRspSceneOnlineInfo, all);
    if (!scenes.empty()) hall_.tell(&ITamboHallEventToGame::OnGetGameOnlineNumber, gameOf(scenes[0]), all);
}

}  // namespace SorvGame
