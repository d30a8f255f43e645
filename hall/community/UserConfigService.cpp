#include "hall/community/UserConfigService.h"

#include <algorithm>

#include "base/WholeFile.h"
#include "hall/core/login/GameLogin.h"
#include "hall/log/Log.h"
#include "hall/monitor/MonitorService.h"
#include "hall/platform/device/DeviceInfo.h"
#include "hall/platform/device/SystemAPI.h"

namespace SorvGame {
namespace {

constexpr const char* kText = "UserConfig.xml";
constexpr const char* kDigest = "UserConfig.MD5";

std::filesystem::path saved(const char* name) {
    return GetSystemFactoryInstance()->GetSystemAPI()->GetSaveFilePath() + "/" + name;
}

StatisticsFields describe(const CTamboHallImp& hall, const CGameLogin& login) {
    const auto& device = *CDeviceInfo::GetInstance();
    const auto* apn = GetApnServiceInstance();
    StatisticsFields fields;
    fields.add(1, 1)
        .add(2, login.GetOpenID())
        .add(4, device.GetSoftwareVersion())
        .add(5, device.GetOSVersion())
        .add(6, device.GetDeviceVersion())
        .add(7, apn ? apn->GetCarrierTypeStr() : "")
        .add(8, apn ? apn->GetApnTypeStr() : "")
        .add(9, device.GetScreenWidth())
        .add(10, device.GetScreenHeight())
        .add(11, static_cast<std::uint32_t>(device.GetScreenDPI()))
        .addAlways(12, hall.GetChannelID())
        .add(13, device.GetMacAddress())
        .add(14, device.GetCPUType())
        .add(15, device.GetMemoryCapacity())
        .add(18, device.GetDeviceID())
        .add(3, hall.getFriendCount())
        .add(19, hall.getPlayerLvl())
        .add(25, login.GetAccessToken());
    return fields;
}

}  // namespace

CUserConfigService::CUserConfigService(CTamboHallImp& hall, IBaseProtocolHandler& link)
    : hall_(hall),
      login_(hall.part<CGameLogin>()),
      loginReport_(link),
      logoutReport_(link),
      hello_(link),
      notice_(link, [this](const auto& notice) { OnResponseUserConfig(notice); }) {
    load();
}

// The digest without its text would keep the server from sending the text again.
void CUserConfigService::load() {
    const auto text = base::readFile(saved(kText));
    const auto config = text ? config_.changedBy(*text) : std::nullopt;
    if (!config) return;
    config_ = *config;
    const auto digest = base::readFile(saved(kDigest)).value_or("");
    if (digest.size() == digest_.size()) std::ranges::copy(digest, digest_.begin());
}

StatisticsSender CUserConfigService::sender() const {
    return {hall_.GetUIN(), login_.GetAccountType(), hall_.GetGameID(),
            static_cast<std::int16_t>(hall_.GetClientType())};
}

void CUserConfigService::startSayHello() {
    sender_ = sender();
    sayHellos();
}

void CUserConfigService::Login() {
    sender_ = sender();
    goodbye_ = {};
    goodbye_.add(2, login_.GetOpenID()).add(19, hall_.getPlayerLvl()).add(3, hall_.getFriendCount());
    loginReport_.request({sender_, digest_, describe(hall_, login_)});
    sayHellos();
}

void CUserConfigService::Logout(bool report) {
    hellos_.stop();
    if (sender_.uin == 0) return;
    if (report) logoutReport_.request({sender_, digest_, goodbye_});
    sender_ = {};
}

void CUserConfigService::sayHellos() {
    hellos_.stop();
    if (config_.helloInterval == 0 || sender_.uin == 0) return;
    sayHello();
    hellos_.every(std::chrono::milliseconds(config_.helloInterval), [this] { sayHello(); });
}

void CUserConfigService::sayHello() {
    StatisticsFields fields;
    hello_.request({sender_, digest_, fields.add(2, login_.GetOpenID())});
}

void CUserConfigService::OnResponseUserConfig(const UserConfigNotice& notice) {
    const auto config = config_.changedBy(notice.text);
    const auto refuse = [&](const char* why) {
        hall::log(hall::LogLevel::Warning, "Statistics", std::string("user configuration not taken: ") + why);
    };
    if (!config) return refuse("it is none");
    if (!base::replaceFile(saved(kText), notice.text)) return refuse("it cannot be saved");
    const std::string_view digest(reinterpret_cast<const char*>(notice.digest.data()), notice.digest.size());
    if (!base::replaceFile(saved(kDigest), digest)) refuse("its digest cannot be saved");
    digest_ = notice.digest;
    const bool isOtherPeriod = config->helloInterval != std::exchange(config_, *config).helloInterval;
    if (isOtherPeriod) sayHellos();
    Monitor::GetMonitorServiceInstance().UpdateFrequency(config_.monitorFrequency);
}

}  // namespace SorvGame
