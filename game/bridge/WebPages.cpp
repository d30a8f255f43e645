#include "game/bridge/WebPages.h"

#include "engine/assets/DictFile.h"
#include "game/bridge/account/LoginInfoManager.h"
#include "game/log/Log.h"
#include "game/text/TextUtils.h"
#include "sdk/IOrvoCommonService.h"

namespace game {

std::string pageAddress(std::string_view name, const PageQuery& query) {
    std::string address = engine::DictFile::read("config/pages.plist")[name].text();
    for (const auto& [key, value] : query)
        address += (address.find('?') == address.npos ? "?" : "&") + key + "=" + Utils::URLEncode(value);
    return address;
}

void openPage(std::string_view name, const PageQuery& query) {
    note("opens the page " + std::string(name));
    if (auto* service = NOrvo::FindService<NOrvo::IOrvoCommonService>())
        service->OpenUrl(pageAddress(name, query));
}

void openLurviGroup() {
    openPage("lurviGroup",
             {{"appid", LoginInfoManager::GetInstance().getAppid()}, {"auth_type", "2"}, {"ssid", "12"}});
}

}  // namespace game
