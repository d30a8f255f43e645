// What the hall's configuration files say: where its servers and web services are, and which rooms are private.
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
#include <set>
#include <string>

#include "hall/core/TamboHall.h"
#include "hall/core/servers/LirraServers.h"

namespace SorvGame {

class CMixDataManagerImp final : public HallPart {
public:
    explicit CMixDataManagerImp(CTamboHallImp& hall);

    // Scheme and host of the web services. Always https, or http on this machine.
    std::string GetLoginCGIHost() const;
    std::string GetGameCGIHost() const;

    // A community server for players on this network. None: they go to the domain.
    std::optional<ServerAddress> QueryLirraInfo(int netWorkType) const { return lirra().pick(netWorkType); }
    const ServerAddress& GetLirraDomain() const { return lirra().domain(); }

    // A room server is tried one time less than this.
    int GetMaxRetryIPTimes() const { return maxRetry_; }
    // The gateway in front of the room servers.
    const std::string& GetMainsvrKvdHost() const { return gatewayHost_; }
    std::uint16_t GetMainsvrKvdPort() const { return 843; }

    // Again, when new ones have come.
    void ReadMainSvrList();
    void ReadSvrList();

    void refresh();  // reads hosts and private rooms again. After each login
    bool IsPrivateSceneID(std::uint32_t scene) const { return privateScenes_.contains(scene); }

private:
    struct WebHosts {
        std::string login;
        std::string game;
    };

    bool isSecondFamily() const;
    const LirraServers& lirra() const { return isSecondFamily() ? lurviLirra_ : zankLirra_; }

    std::filesystem::path saved() const;
    std::filesystem::path packaged() const;
    void readHosts();
    bool ReadCGIHost(const std::filesystem::path& file);
    bool ReadSvrListFromXML(const std::filesystem::path& file);

    const CTamboHallImp& hall_;
    WebHosts zankHosts_;
    WebHosts lurviHosts_;
    LirraServers zankLirra_;
    LirraServers lurviLirra_;
    std::string gatewayHost_;
    int maxRetry_ = 4;
    std::set<std::uint32_t> privateScenes_;
};

}  // namespace SorvGame
