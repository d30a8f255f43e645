#include "sdk/PLWPlatform.h"

#include "engine/base/Single.h"
#include "sdk/Orvo.h"

namespace {

void message(std::string_view what, std::string_view details) {
    NOrvo::IOrvo::GetInstance().Message(std::string(what).append(" ").append(details));
}

}  // namespace

PLWPlatform& PLWPlatform::GetInstance() {
    return engine::single<PLWPlatform>();
}

void PLWPlatform::PLWReportEvent(std::string_view name, const std::vector<KVPair>& pairs, bool) {
    std::string details(name);
    for (const auto& [key, value] : pairs) details += " " + key + "=" + value;
    message("event", details);
}

void PLWPlatform::PLWSendToZankGameFriend(int, std::string_view, std::string_view title, std::string_view,
                                          std::string_view, std::string_view, std::string_view,
                                          std::string_view) {
    message("to a friend:", title);
}

void PLWPlatform::PLWSendToZank(int, std::string_view title, std::string_view, std::string_view,
                                std::string_view) {
    message("to Zank:", title);
}

void PLWPlatform::PLWSendToLurvi(std::string_view title, std::string_view, std::string_view, std::string_view,
                                 std::string_view, std::string_view) {
    message("to Lurvi:", title);
}
