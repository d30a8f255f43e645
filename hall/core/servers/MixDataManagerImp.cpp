#include "hall/core/servers/MixDataManagerImp.h"

#include <cstdlib>

#include "hall/log/Log.h"
#include "hall/platform/device/SystemAPI.h"
#include "hall/platform/files/ConfigParser.h"
#include "hall/platform/files/XMLParser.h"
#include "hall/web/WebSettings.h"

namespace SorvGame {
namespace {

ISystemAPI& device() {
    return *GetSystemFactoryInstance()->GetSystemAPI();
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

}  // namespace

CMixDataManagerImp::CMixDataManagerImp(CTamboHallImp& hall)
    : hall_(hall),
      zankLirra_(GetServerSettings().zankDomain),
      lurviLirra_(GetServerSettings().lurviDomain),
      gatewayHost_(GetServerSettings().gatewayHost) {
    const bool isProduction = hall_.GetServerType() > SERVER_NORMAL;
    const std::string& base = isProduction ? GetWebSettings().productionBase : GetWebSettings().testBase;
    zankHosts_ = lurviHosts_ = {base, base};
    ReadMainSvrList();
    readHosts();
    ReadSvrList();
}

// What was downloaded for the game.
std::filesystem::path CMixDataManagerImp::saved() const {
    return device().GetSaveFilePath() + "/" + std::to_string(hall_.GetGameID()) + ".xml";
}

std::filesystem::path CMixDataManagerImp::packaged() const {
    static constexpr const char* kByServerType[] = {"tambohall_test", "tambohall", "tambohall_android",
                                                    "tambohall_preview"};
    const std::string name = kByServerType[hall_.GetServerType()];
    return device().Relative2AbsolutePath("ZelSDKConfig/" + name + ".xml");
}

std::string CMixDataManagerImp::GetLoginCGIHost() const {
    return isSecondFamily() ? lurviHosts_.login : zankHosts_.login;
}
std::string CMixDataManagerImp::GetGameCGIHost() const {
    return isSecondFamily() ? lurviHosts_.game : zankHosts_.game;
}

bool CMixDataManagerImp::isSecondFamily() const {
    const LOGINTYPE type = hall_.getLoginType();
    return type == LOGINTYPE_LURVI || type == LOGINTYPE_GUEST;
}

void CMixDataManagerImp::ReadMainSvrList() {
    NTMConfig config;
    if (config.Open(device().GetSaveFilePath() + "/newsvrlist.ini"))
        config.GetInteger("AppInfo", "MaxRetryIP", maxRetry_, maxRetry_);
}

void CMixDataManagerImp::readHosts() {
    if (!ReadCGIHost(saved())) ReadCGIHost(packaged());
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
    if (ReadSvrListFromXML(saved()) || ReadSvrListFromXML(packaged())) return;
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

void CMixDataManagerImp::refresh() {
    readHosts();
    CTXMLParser xml;
    if (!open(xml, saved())) return;
    privateScenes_.clear();
    if (!xml.FindElem("PrivateRoomInfo") || !xml.IntoElem()) return;
    while (xml.FindElem())
        privateScenes_.insert(std::strtoul(xml.GetAttrib("SceneID").value_or("").c_str(), nullptr, 10));
}

}  // namespace SorvGame
