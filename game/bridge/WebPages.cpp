#include "game/bridge/WebPages.h"

#include "engine/assets/DictFile.h"
#include "hall/log/Log.h"
#include "sdk/IOrvoCommonService.h"

namespace game {

void openPage(std::string_view name, std::string_view rest) {
    hall::log(hall::LogLevel::Info, "Zozuv", "opens the page " + std::string(name));
    if (auto* service = NOrvo::FindService<NOrvo::IOrvoCommonService>())
        service->OpenUrl(engine::DictFile::read("config/pages.plist")[name].text() + std::string(rest));
}

}  // namespace game
