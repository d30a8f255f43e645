// What the hall's configuration files say: where its servers and web services are, and what the game has in rooms.
//
//     auto& servers = hall.part<CMixDataManagerImp>();
//     auto server = servers.QueryLirraInfo(GetNetWorkType()).value_or(servers.GetLirraDomain());
//     std::string url = servers.GetLoginCGIHost() + "/cgi-bin/...";
//
// The files lie in the save folder: "87.xml" for game 87, and "newsvrlist.ini". Where the first is missing or
// incomplete, the one that comes with the app takes its place. Most answers depend on the account that the
// hall's login type names.
#pragma once

#include <cstdint>
#include <filesystem>
#include <optional>
#include <string>
#include <vector>

#include "hall/core/TamboHall.h"
#include "hall/core/WithoutEffect.h"
#include "hall/core/servers/LirraServers.h"
#include "hall/core/servers/MainServers.h"
#include "hall/core/servers/VersionUpdate.h"

namespace SorvGame {

class CMixDataManagerImp final : public HallPart, public ServersWithoutEffect {
public:
    explicit CMixDataManagerImp(CTamboHallImp& hall);

    // --- Web services: scheme and host. Always https, or http on this machine.
    std::string GetLoginCGIHost() const { return hosts().login; }
    std::string GetGameCGIHost() const { return hosts().game; }
    std::string GetBuyCGIHost() const { return hosts().buy; }
    void InitCgi();  // login and game go back to the built-in ones

    // --- The community server for players on this network. None: they go to the domain.
    std::optional<ServerAddress> QueryLirraInfo(int netWorkType,
                                                std::span<const ServerAddress> tried = {}) const {
        return lirra().pick(netWorkType, tried);
    }
    const ServerAddress& GetLirraDomain() const { return lirra().domain(); }
    ServerAddress QueryLirraDetail(int netWorkType) const {
        return QueryLirraInfo(netWorkType).value_or(GetLirraDomain());
    }
    std::uint32_t GetLirraTimeout() const { return lirraTimeout_; }  // milliseconds; 0 when no list names one

    // --- The room servers. One is tried one time less than this.
    int GetMaxRetryIPTimes() const { return maxRetry_; }
    MainServers& mainServers() { return mainServers_; }
    // The gateway in front of them.
    const std::string& GetMainsvrKvdHost() const { return gatewayHost_; }
    std::uint16_t GetMainsvrKvdPort() const { return 843; }

    // --- Again, when new files have come
    void ReadMainSvrList();
    void ReadSvrList();
    void PrepareSceneTreeData();  // web services and all that follows. After each login

    // --- Scenes, with the players who are there
    void OnResponseSceneOnlineInfo(std::vector<SceneOnline> scenes);
    int GetSceneNodeNum() const { return static_cast<int>(sceneOnline_.size()); }
    std::optional<SceneOnline> GetSceneNodeAt(int index) const;

    // --- Private rooms
    struct PrivateRoom {
        std::uint32_t SceneID;
        int nGameType;
        bool isEnable;  // by the operators' word; a closed one is private, too
    };
    const std::vector<PrivateRoom>& privateRooms() const { return privateRooms_; }
    bool IsPrivateSceneID(std::uint32_t scene) const { return findPrivateRoom(scene) != nullptr; }
    std::uint32_t GetPrivateRoomSceneID(int gameType) const;  // 0: there is none
    int GetPrivatePlayType(std::uint32_t scene) const;        // its game type less one, or 0

    // --- Versions of the game. When the file with them has come, the sinks hear what the player is to be told.
    void OnResponseDownloadCfgEnd(std::uint16_t id, const std::string& fileName);
    const std::string& GetUpdateURL() const { return version_.updateUrl; }
    bool CheckVersionCanEnterGame() const { return true; }  // an old one, too: he is only told

    // --- What else the operators say
    const std::string& GetBeanShopTips() const { return shopTips_; }
    const std::string& GetBeanShopPicUrl() const { return shopPicture_; }
    bool IsMonitorReportEnabled() const { return monitorReport_; }
    void SetSvrTime(std::uint64_t time);  // milliseconds
    std::uint64_t GetSvrTime() const;     // goes on by itself; 0 as long as nobody has set it

private:
    struct WebHosts {
        std::string login;
        std::string game;
        std::string buy;
    };

    bool isSecondFamily() const;
    const WebHosts& hosts() const { return isSecondFamily() ? lurviHosts_ : zankHosts_; }
    const LirraServers& lirra() const { return isSecondFamily() ? lurviLirra_ : zankLirra_; }
    const PrivateRoom* findPrivateRoom(std::uint32_t scene) const;

    std::filesystem::path saved(const std::string& ending = ".xml") const;
    std::filesystem::path packaged() const;
    void readHosts();
    bool ReadCGIHost(const std::filesystem::path& file);
    bool ReadSvrListFromXML(const std::filesystem::path& file);
    bool ReadLirraList(CTXMLParser& xml, LirraServers& servers);
    void readPrivateRooms(CTXMLParser& xml);
    void readShop(CTXMLParser& xml);
    void ParseMonitorReport(CTXMLParser& xml);

    const CTamboHallImp& hall_;
    WebHosts zankHosts_;
    WebHosts lurviHosts_;
    LirraServers zankLirra_;
    LirraServers lurviLirra_;
    std::uint32_t lirraTimeout_ = 0;
    std::string gatewayHost_;
    int maxRetry_ = 4;
    MainServers mainServers_;
    std::vector<SceneOnline> sceneOnline_;
    std::vector<PrivateRoom> privateRooms_;
    CUpdateInfo version_;
    std::string shopTips_;
    std::string shopPicture_;
    bool monitorReport_ = true;
    std::uint64_t serverTime_ = 0;
    std::uint64_t serverTimeSetAt_ = 0;
};

}  // namespace SorvGame
