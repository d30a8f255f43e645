/*
 * Turns page names into addresses and hands them to the common service, which opens them. Names
 * are looked up in config/pages.plist and get their query appended; all but the hall's page end in
 * JumpUrl, which drops quick repeats of one address. The hall's page goes to the Java side through
 * host::call instead.
 */
#include "game/bridge/WebPages.h"

#include "engine/assets/DictFile.h"
#include "game/bridge/account/LoginInfoManager.h"
#include "game/log/Log.h"
#include "game/shared/CXSingleton.h"
#include "game/shell/widgets/Once.h"
#include "game/text/TextUtils.h"
#include "host/Host.h"
#include "sdk/IOrvoCommonService.h"

namespace game {
namespace {

// A second tap would open it again, where the player no longer looks.
struct LastPage : CXSingleton<LastPage> {
    std::string address;
    QuickTaps taps;
};

}  // namespace

std::string pageAddress(std::string_view name, const PageQuery& query) {
    std::string address = engine::DictFile::read("config/pages.plist")[name].text();
    // An address with a query of its own is continued: "p?x=1" and the pair b, "c&d" give
    // "p?x=1&b=c%26d". Keys go in unencoded.
    for (const auto& [key, value] : query)
        address += (address.find('?') == address.npos ? "?" : "&") + key + "=" + Utils::URLEncode(value);
    return address;
}

void openPage(std::string_view name, const PageQuery& query) {
    note("opens the page " + std::string(name));
    JumpUrl(pageAddress(name, query));
}

void JumpUrl(std::string_view address) {
    LastPage& last = LastPage::GetInstance();
    const bool goesOn = last.taps.goOn();
    // The exchange stands first because && would skip it after a slow tap and leave an old address
    // behind. Quick taps on A, B, A open three pages, on A, A one.
    if (std::exchange(last.address, address) == address && goesOn) return;
    // What follows the "?" may be the player's secret.
    note("JumpUrl " + std::string(address.substr(0, address.find('?'))));
    auto* service = NOrvo::FindService<NOrvo::IOrvoCommonService>();
    service ? service->OpenUrl(address) : fault("Get Browser Service Error ");
}

void showWebProtocol(int page) {
    constexpr const char* kPages[] = {"", "userAgreement", "privacyProtection", "serviceAgreement"};
    openPage(page > 0 && page < int(std::size(kPages)) ? kPages[page] : "");
}

void showWebView(std::string_view session) {
    constexpr std::string_view kPlace = "SID";
    std::string address = pageAddress("hall");
    if (const auto place = address.find(kPlace); place != address.npos)
        address.replace(place, kPlace.size(), Utils::URLEncode(std::string(session)));
    // Without an address the app isn't called at all.
    if (!address.empty()) host::call("com/varnok/kwpt/PembaZIVO/GameJNI", "showUrl", address);
}

void openLurviGroup() {
    openPage("lurviGroup",
             {{"appid", LoginInfoManager::appidOf(LoginType::Lurvi)}, {"auth_type", "2"}, {"ssid", "12"}});
}

}  // namespace game
