#include "hall/core/servers/MixDataManagerImp.h"

#include <algorithm>
#include <cstdlib>

#include "hall/core/TamboHall.h"
#include "hall/log/Log.h"
#include "hall/platform/device/SystemAPI.h"
#include "hall/platform/files/ConfigParser.h"
#include "hall/platform/files/WholeFile.h"
#include "hall/platform/files/XMLParser.h"
#include "hall/web/WebSettings.h"

namespace SorvGame {
namespace {

constexpr int kDeepestScene = 64;

ISystemAPI& device() {
    return *GetSystemFactoryInstance()->GetSystemAPI();
}

std::string saved(const std::string& name) {
    return device().GetSaveFilePath() + "/" + name;
}
std::string savedForGame(const std::string& ending) {
    return saved(std::to_string(GetTamboHallInstance().GetGameID()) + ending);
}

std::string packagedConfiguration() {
    static constexpr const char* kByServerType[] = {"tambohall_test", "tambohall", "tambohall_android",
                                                    "tambohall_preview"};
    const std::string name = kByServerType[GetTamboHallInstance().GetServerType()];
    return device().Relative2AbsolutePath("ZelSDKConfig/" + name + ".xml");
}

bool open(CTXMLParser& xml, const std::filesystem::path& file) {
    return xml.Load(file) && xml.FindElem("TAMBO") && xml.IntoElem();
}

// The account's cookie goes to these hosts.
bool isSafe(std::string_view url) {
    constexpr std::string_view kSecure = "https://", kPlain = "http://";
    if (url.starts_with(kSecure)) return url.size() > kSecure.size();
    if (!url.starts_with(kPlain)) return false;
    const std::string_view server = url.substr(kPlain.size(), url.find('/', kPlain.size()) - kPlain.size());
    const std::string_view host = server.substr(0, server.find(':'));
    return server.find('@') == server.npos && (host == "127.0.0.1" || host == "localhost");
}

// Reads the next child with this name. False when there is none.
bool readHost(CTXMLParser& xml, std::string_view name, std::string* host) {
    if (!xml.FindElem(name)) return false;
    std::string url = xml.GetAttrib("host").value_or("");
    if (host && isSafe(url)) *host = std::move(url);
    return true;
}

std::int32_t number(const CTXMLParser& xml, std::string_view name, std::int32_t fallback = 0) {
    const std::string text = xml.GetAttrib(name).value_or("");
    return text.empty() ? fallback : static_cast<std::int32_t>(std::strtoll(text.c_str(), nullptr, 10));
}

}  // namespace

CMixDataManagerImp::CMixDataManagerImp()
    : zankLirra_(GetServerSettings().zankDomain),
      lurviLirra_(GetServerSettings().lurviDomain),
      gatewayHost_(GetServerSettings().gatewayHost) {
    const bool isProduction = GetTamboHallInstance().GetServerType() > SERVER_NORMAL;
    const std::string& base = isProduction ? GetWebSettings().productionBase : GetWebSettings().testBase;
    zankHosts_ = lurviHosts_ = {base, base};
}

bool CMixDataManagerImp::Initialize() {
    ReadMainSvrList();
    readHosts();
    ReadSvrList();
    return true;
}

std::string CMixDataManagerImp::GetLoginCGIHost() const {
    return isSecondFamily() ? lurviHosts_.login : zankHosts_.login;
}
std::string CMixDataManagerImp::GetGameCGIHost() const {
    return isSecondFamily() ? lurviHosts_.game : zankHosts_.game;
}

bool CMixDataManagerImp::isSecondFamily() const {
    const LOGINTYPE type = GetTamboHallInstance().getLoginType();
    return type == LOGINTYPE_LURVI || type == LOGINTYPE_GUEST;
}

void CMixDataManagerImp::ReadMainSvrList() {
    NTMConfig config;
    if (config.Open(saved("newsvrlist.ini")))
        config.GetInteger("AppInfo", "MaxRetryIP", maxRetry_, maxRetry_);
}

void CMixDataManagerImp::readHosts() {
    if (!ReadCGIHost(savedForGame(".xml"))) ReadCGIHost(packagedConfiguration());
}

// False unless both families' login hosts are there.
bool CMixDataManagerImp::ReadCGIHost(const std::filesystem::path& file) {
    CTXMLParser xml;
    if (!open(xml, file)) return false;
    bool hasZankLogin = false;
    if (xml.FindElem("ZankConfig") && xml.IntoElem()) {
        hasZankLogin = readHost(xml, "LoginSvrInfo", nullptr);  // only the built-in host is used
        readHost(xml, "SvrInfo", &zankHosts_.game);
        xml.OutOfElem();
    }
    bool hasLurviLogin = false;
    if (xml.FindElem("LurviConfig") && xml.IntoElem()) {
        hasLurviLogin = readHost(xml, "LoginSvrInfo", &lurviHosts_.login);
        readHost(xml, "SvrInfo", &lurviHosts_.game);
    }
    return hasZankLogin && hasLurviLogin;
}

void CMixDataManagerImp::ReadSvrList() {
    if (ReadSvrListFromXML(savedForGame(".xml")) || ReadSvrListFromXML(packagedConfiguration())) return;
    hall::log(hall::LogLevel::Warning, "Servers", "no complete server list");
}

// False unless both families have community servers.
bool CMixDataManagerImp::ReadSvrListFromXML(const std::filesystem::path& file) {
    CTXMLParser xml;
    if (!open(xml, file)) return false;
    zankLirra_ = LirraServers(GetServerSettings().zankDomain);
    lurviLirra_ = LirraServers(GetServerSettings().lurviDomain);
    int complete = 0;
    if (xml.FindElem("Lirra")) complete += zankLirra_.read(xml);
    while (xml.FindElem("Lirra")) complete += lurviLirra_.read(xml);

    gatewayHost_ = GetServerSettings().gatewayHost;
    if (xml.FindElem("MainSvr") && xml.IntoElem() && xml.FindElem("SvrInfo"))
        gatewayHost_ = xml.GetAttrib("host").value_or("");
    return complete >= 2;
}

void CMixDataManagerImp::PrepareSceneTreeData() {
    readHosts();
    CTXMLParser xml;
    if (!xml.Load(savedForGame(".xml"))) return;
    TTreeDataHelper root{.scene = {.SceneName = "Root"}};
    if (xml.FindElem("TAMBO") && xml.IntoElem()) {
        if (xml.FindElem("SceneNode")) ParseChildren(xml, root, 0);
        privateScenes_.clear();
        if (xml.FindElem("PrivateRoomInfo") && xml.IntoElem())
            while (xml.FindElem()) privateScenes_.insert(number(xml, "SceneID"));
    }
    ReplaceFile(savedForGame("_tree.sol"), root.WriteToBuffer());
}

// Gives the number of players in all of them.
std::uint32_t CMixDataManagerImp::ParseChildren(CTXMLParser& xml, TTreeDataHelper& parent, int depth) const {
    if (depth > kDeepestScene || !xml.IntoElem()) return 0;
    std::uint32_t players = 0;
    while (xml.FindElem()) {
        auto& child = parent.children.emplace_back();
        _tagSceneOnlineNodeEx& scene = child.scene;
        scene.SceneID = number(xml, "SceneID");
        scene.SceneName = xml.GetAttrib("SceneName").value_or("");
        if (depth == 0) {
            scene.LowLimit = number(xml, "LowLimit", 0);
            scene.UpLimit = number(xml, "UpLimit", -1);
            scene.RecommendLow = number(xml, "RecommendLow", 0);
            scene.RecommendUp = number(xml, "RecommendUp", -1);
        }
        scene.Online = GetOnlineInfo(scene.SceneID) + ParseChildren(xml, child, depth + 1);
        players += scene.Online;
    }
    xml.OutOfElem();
    return players;
}

std::uint32_t CMixDataManagerImp::GetOnlineInfo(std::uint32_t scene) const {
    const auto known = std::ranges::find(sceneOnline_, scene, &SceneOnline::sceneId);
    return known == sceneOnline_.end() ? 0 : known->online;
}

}  // namespace SorvGame
