/*
 * Answers where the hall's servers and web services are from XML and ini files in the save folder,
 * with the app's own XML as the substitute. The constructor sets the built-in hosts first and then
 * lets the files overwrite them, so whatever a file leaves out keeps an earlier value. Web hosts
 * and server lists are judged separately, and one may come from the saved file while the other
 * comes from the app. After a login PrepareSceneTreeData reads the hosts again, combines the saved
 * scenes with the last known player numbers and writes the tree file for the game.
 */
#include "hall/core/servers/MixDataManagerImp.h"

#include <algorithm>
#include <cstdlib>

#include "base/WholeFile.h"
#include "clocks/Clocks.h"
#include "hall/core/servers/SceneTree.h"
#include "hall/log/Log.h"
#include "hall/monitor/MonitorService.h"
#include "hall/platform/device/SystemAPI.h"
#include "hall/platform/files/ConfigParser.h"
#include "hall/platform/files/XMLParser.h"
#include "hall/platform/text/Utf8.h"
#include "hall/web/WebSettings.h"

namespace SorvGame {
namespace {

ISystemAPI& device() {
    return *GetSystemFactoryInstance()->GetSystemAPI();
}

void note(const std::string& text) {
    hall::log(hall::LogLevel::Info, "Servers", text);
}

// On success the parser stands inside TAMBO, so callers search among its children straight away.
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
    // The result tells whether the element exists, not whether its address was taken. A refused or
    // missing address leaves *host as it was, and a null host only asks for the element.
    if (!xml.FindElem(name)) return false;
    std::string url = xml.GetAttrib("host").value_or("");
    if (host && isSafe(url)) *host = std::move(url);
    return true;
}

// A missing attribute or one without leading digits gives 0.
int number(const CTXMLParser& xml, std::string_view name) {
    return std::atoi(xml.GetAttrib(name).value_or("").c_str());
}

}  // namespace

CMixDataManagerImp::CMixDataManagerImp(CTamboHallImp& hall)
    : hall_(hall),
      zankLirra_(GetServerSettings().zankDomain),
      lurviLirra_(GetServerSettings().lurviDomain),
      gatewayHost_(GetServerSettings().gatewayHost) {
    // InitCgi resets login and game only, so the buy hosts get their built-in value here, once.
    // All this must precede readHosts, which overwrites just those hosts that a file names
    // acceptably.
    zankHosts_.buy = lurviHosts_.buy = GetWebSettings().productionBase;
    InitCgi();
    ReadMainSvrList();
    readHosts();
    ReadSvrList();
}

void CMixDataManagerImp::InitCgi() {
    // Server types above SERVER_NORMAL use the production base, the others the test base.
    const bool isProduction = hall_.GetServerType() > SERVER_NORMAL;
    const std::string& base = isProduction ? GetWebSettings().productionBase : GetWebSettings().testBase;
    for (WebHosts* hosts : {&zankHosts_, &lurviHosts_}) hosts->login = hosts->game = base;
}

// What was downloaded for the game.
std::filesystem::path CMixDataManagerImp::saved(const std::string& ending) const {
    return device().GetSaveFilePath() + "/" + std::to_string(hall_.GetGameID()) + ending;
}

std::filesystem::path CMixDataManagerImp::packaged() const {
    // Indexed by the server type itself: the order must match the enum, and a new type needs an
    // entry here.
    static constexpr const char* kByServerType[] = {"tambohall_test", "tambohall", "tambohall_android",
                                                    "tambohall_preview"};
    const std::string name = kByServerType[hall_.GetServerType()];
    return device().Relative2AbsolutePath("ZelSDKConfig/" + name + ".xml");
}

bool CMixDataManagerImp::isSecondFamily() const {
    const LOGINTYPE type = hall_.getLoginType();
    return type == LOGINTYPE_LURVI || type == LOGINTYPE_GUEST;
}

void CMixDataManagerImp::ReadMainSvrList() {
    // Without the ini file the retry count and the room servers stay as they are.
    NTMConfig config;
    if (!config.Open(device().GetSaveFilePath() + "/newsvrlist.ini")) return;
    // maxRetry_ is both fallback and target, so a file without the key keeps the present value, be
    // it the initial 4 or one read earlier.
    config.GetInteger("AppInfo", "MaxRetryIP", maxRetry_, maxRetry_);
    mainServers_.read(config);
}

void CMixDataManagerImp::readHosts() {
    // Hosts are not reset between the two files: the second overwrites only what it names itself.
    if (!ReadCGIHost(saved())) ReadCGIHost(packaged());
}

// False unless both families' login hosts are there.
bool CMixDataManagerImp::ReadCGIHost(const std::filesystem::path& file) {
    CTXMLParser xml;
    if (!open(xml, file)) {
        note("ReadCGIHost lpszXMLfile=" + file.string() + " done = 0");
        return false;
    }
    // Only the two LoginSvrInfo elements decide whether the file is complete. Missing game or buy
    // hosts don't count against it.
    bool hasZankLogin = false;
    if (xml.FindElem("ZankConfig") && xml.IntoElem()) {
        hasZankLogin = readHost(xml, "LoginSvrInfo", nullptr);  // only the built-in host is used
        if (hasZankLogin) note("m_strLoginCGIHost =" + xml.GetAttrib("host").value_or(""));
        readHost(xml, "SvrInfo", &zankHosts_.game);
        readHost(xml, "BuySvrInfo", &zankHosts_.buy);
        // Back to the level of TAMBO's children, where LurviConfig stands beside ZankConfig.
        xml.OutOfElem();
    }
    bool hasLurviLogin = false;
    if (xml.FindElem("LurviConfig") && xml.IntoElem()) {
        hasLurviLogin = readHost(xml, "LoginSvrInfo", &lurviHosts_.login);
        readHost(xml, "SvrInfo", &lurviHosts_.game);
        readHost(xml, "BuySvrInfo", &lurviHosts_.buy);
    }
    const bool isComplete = hasZankLogin && hasLurviLogin;
    note("ReadCGIHost lpszXMLfile=" + file.string() + " done = " + std::to_string(isComplete));
    return isComplete;
}

void CMixDataManagerImp::ReadSvrList() {
    // The second file is read only if the first fails. When both fail, whatever the last readable
    // one contained stays in place.
    if (ReadSvrListFromXML(saved()) || ReadSvrListFromXML(packaged())) return;
    hall::log(hall::LogLevel::Warning, "Servers", "no complete server list");
}

// False unless both families have community servers.
bool CMixDataManagerImp::ReadSvrListFromXML(const std::filesystem::path& file) {
    note("ReadSvrListFromXML = " + file.string());
    CTXMLParser xml;
    if (!open(xml, file)) return false;
    // Both lists start afresh with their built-in domains, so servers of a rejected file don't mix
    // with those of the next. A file that can't be opened returns before this and changes nothing.
    zankLirra_ = LirraServers(GetServerSettings().zankDomain);
    lurviLirra_ = LirraServers(GetServerSettings().lurviDomain);
    int complete = 0;
    // The order in the file assigns the lists: the first Lirra goes to zankLirra_, any later one
    // to lurviLirra_. A file with a single list reaches 1 at most and is rejected.
    if (xml.FindElem("Lirra")) complete += ReadLirraList(xml, zankLirra_);
    while (xml.FindElem("Lirra")) complete += ReadLirraList(xml, lurviLirra_);

    // Reset for each readable file, so one without a MainSvr entry gives the built-in gateway and
    // not that of the file before.
    gatewayHost_ = GetServerSettings().gatewayHost;
    if (xml.FindElem("MainSvr") && xml.IntoElem() && xml.FindElem("SvrInfo"))
        gatewayHost_ = xml.GetAttrib("host").value_or("");
    return complete >= 2;
}

bool CMixDataManagerImp::ReadLirraList(CTXMLParser& xml, LirraServers& servers) {
    constexpr int kShortestTime = 1000;
    // Both families share one timeout, and a list without the attribute leaves it alone. The limit
    // is applied while the number is still signed: -7 becomes 1000 and not a huge unsigned value.
    if (!xml.GetAttrib("timeout").value_or("").empty())
        lirraTimeout_ = std::max(number(xml, "timeout"), kShortestTime);
    return servers.read(xml);
}

// What the game has in rooms

void CMixDataManagerImp::PrepareSceneTreeData() {
    readHosts();
    CTXMLParser xml;
    // Scenes, rooms and shop texts come from the saved file alone. Without it the earlier ones
    // stay, and so does the tree file.
    if (!xml.Load(saved())) return;
    TTreeDataHelper root{.scene = {.SceneName = "Root"}};
    if (xml.FindElem("TAMBO") && xml.IntoElem()) {
        // The readers search forward one after another, so SceneNode, PrivateRoomInfo and Android
        // are expected in this order. A file without SceneNode still gives a tree, with just the
        // root.
        if (xml.FindElem("SceneNode")) root.children = readScenes(xml, sceneOnline_);
        readPrivateRooms(xml);
        readShop(xml);
        ParseMonitorReport(xml);
    }
    base::replaceFile(saved("_tree.sol"), root.WriteToBuffer());
}

void CMixDataManagerImp::readPrivateRooms(CTXMLParser& xml) {
    // Cleared before the search: a file without PrivateRoomInfo means that there are no private
    // rooms. The shop texts, in contrast, outlive a file that doesn't mention them.
    privateRooms_.clear();
    if (!xml.FindElem("PrivateRoomInfo") || !xml.IntoElem()) return;
    while (xml.FindElem())
        privateRooms_.push_back({static_cast<std::uint32_t>(number(xml, "SceneID")), number(xml, "nGameType"),
                                 xml.GetAttrib("isEnable") == "true"});
    xml.OutOfElem();
    note("m_vecPrivateRoomInfo.size() = " + std::to_string(privateRooms_.size()));
}

void CMixDataManagerImp::readShop(CTXMLParser& xml) {
    constexpr std::size_t kLongestTips = 1023;
    if (!xml.FindElem("Android") || !xml.IntoElem()) return;
    if (xml.FindElem("ShopTips"))
        shopTips_ = ZKGPlatform::CutUtf8(xml.GetData().value_or(shopTips_), kLongestTips);
    if (xml.FindElem("DiamondBGURL")) shopPicture_ = xml.GetData().value_or(shopPicture_);
    xml.OutOfElem();
}

// It may stand anywhere.
void CMixDataManagerImp::ParseMonitorReport(CTXMLParser& xml) {
    // The earlier readers have moved the position forward; this starts again at the first child of
    // TAMBO. An element without enable="true" switches reports off, while a missing element keeps
    // the former setting, which the service is told in either case.
    xml.ResetMainPos();
    if (xml.FindElem("MonitorReport")) monitorReport_ = xml.GetAttrib("enable") == "true";
    Monitor::GetMonitorServiceInstance().EnableReport(monitorReport_);
}

void CMixDataManagerImp::OnResponseSceneOnlineInfo(std::vector<SceneOnline> scenes) {
    // An empty answer keeps the last known numbers.
    if (!scenes.empty()) sceneOnline_ = std::move(scenes);
}

std::optional<SceneOnline> CMixDataManagerImp::GetSceneNodeAt(int index) const {
    if (index < 0 || index >= GetSceneNodeNum()) return std::nullopt;
    return sceneOnline_[index];
}

const CMixDataManagerImp::PrivateRoom* CMixDataManagerImp::findPrivateRoom(std::uint32_t scene) const {
    // The pointer leads into privateRooms_ and is valid only until the rooms are read again.
    const auto room = std::ranges::find(privateRooms_, scene, &PrivateRoom::SceneID);
    return room == privateRooms_.end() ? nullptr : &*room;
}

std::uint32_t CMixDataManagerImp::GetPrivateRoomSceneID(int gameType) const {
    // With several rooms of one type, the first in the file is the answer.
    const auto room = std::ranges::find(privateRooms_, gameType, &PrivateRoom::nGameType);
    return room == privateRooms_.end() ? 0 : room->SceneID;
}

int CMixDataManagerImp::GetPrivatePlayType(std::uint32_t scene) const {
    const PrivateRoom* room = findPrivateRoom(scene);
    // Game type 3 gives 2. Type 1 gives 0, just like an unknown scene; IsPrivateSceneID tells the
    // two apart.
    return room ? room->nGameType - 1 : 0;
}

void CMixDataManagerImp::OnResponseDownloadCfgEnd(std::uint16_t id, const std::string& fileName) {
    constexpr std::uint16_t kVersionUpgrade = 609;
    // Files with another id, and those from which no version can be parsed, end here without a
    // word to the sinks.
    const auto info = id == kVersionUpgrade ? CVersionUpdate::ParseVersionInfo(fileName) : std::nullopt;
    if (!info) return;
    // Stored before the sinks are called, so that GetUpdateURL already gives the new address if
    // one of them asks.
    version_ = *info;
    const bool isRequired = info->updateType == UPDATE_REQUIRED;
    hall_.CallGameUICmd(isRequired ? CALLGAMEUICMD_MUST_UPDATE : CALLGAMEUICMD_CAN_UPDATE, info->description);
}

// The server's clock

void CMixDataManagerImp::SetSvrTime(std::uint64_t time) {
    // The time is kept together with the uptime at which it came. Set to 1000000 at uptime 5000,
    // it reads 1003000 at uptime 8000.
    serverTime_ = time;
    serverTimeSetAt_ = clocks::uptime();
}

std::uint64_t CMixDataManagerImp::GetSvrTime() const {
    return serverTime_ == 0 ? 0 : serverTime_ + clocks::uptime() - serverTimeSetAt_;
}

}  // namespace SorvGame
