// What the hall's configuration files say: where its servers and web services are, and which scenes the game
// has.
//
//     auto* servers = FindHallModule<CMixDataManagerImp>();
//     auto server = servers->QueryLirraInfo(GetNetWorkType()).value_or(servers->GetLirraDomain());
//     std::string url = servers->GetLoginCGIHost() + "/cgi-bin/...";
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
#include <vector>

#include "hall/core/TamboHallEventToGame.h"
#include "hall/core/modules/MixDataManager.h"
#include "hall/core/servers/LirraServers.h"
#include "hall/core/servers/SceneTree.h"

namespace SorvGame {

class CTXMLParser;

class CMixDataManagerImp final : public IMixDataManager {
public:
    CMixDataManagerImp();

    bool Initialize() override;

    // Always https, or http on this machine.
    std::string GetLoginCGIHost() const override;
    std::string GetGameCGIHost() const override;

    // A community server for players on this network. None: they go to the domain.
    std::optional<ServerAddress> QueryLirraInfo(int netWorkType) const { return lirra().pick(netWorkType); }
    const ServerAddress& GetLirraDomain() const { return lirra().domain(); }

    // A room server is tried one time less than this.
    int GetMaxRetryIPTimes() const { return maxRetry_; }
    // The gateway in front of the room servers.
    const std::string& GetMainsvrKvdHost() const { return gatewayHost_; }
    std::uint16_t GetMainsvrKvdPort() const { return 843; }

    void ReadMainSvrList();  // again, when a new "newsvrlist.ini" has come

    // Writes the scene tree, and learns the private rooms. After each login.
    void PrepareSceneTreeData();
    void SetSceneOnline(std::vector<SceneOnline> scenes) { sceneOnline_ = std::move(scenes); }
    bool IsPrivateSceneID(std::uint32_t scene) const { return privateScenes_.contains(scene); }

private:
    struct WebHosts {
        std::string login;
        std::string game;
    };

    bool isSecondFamily() const;
    const LirraServers& lirra() const { return isSecondFamily() ? lurviLirra_ : zankLirra_; }

    void ReadSvrList();
    void readHosts();
    bool ReadCGIHost(const std::filesystem::path& file);
    bool ReadSvrListFromXML(const std::filesystem::path& file);
    std::uint32_t ParseChildren(CTXMLParser& xml, TTreeDataHelper& parent, int depth) const;
    std::uint32_t GetOnlineInfo(std::uint32_t scene) const;

    WebHosts zankHosts_;
    WebHosts lurviHosts_;
    LirraServers zankLirra_;
    LirraServers lurviLirra_;
    std::string gatewayHost_;
    int maxRetry_ = 4;
    std::vector<SceneOnline> sceneOnline_;
    std::set<std::uint32_t> privateScenes_;
};

}  // namespace SorvGame
