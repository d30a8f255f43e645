/*
 * Downloads a list of player numbers and lets in those on it, or everybody while the switch is
 * off.
 */
#include "game/models/WhiteListModel.h"

#include <charconv>

#include "game/models/player/FeatureSwitches.h"
#include "game/models/web/Services.h"

namespace game {

void WhiteListModel::GetWhiteList() {
    download("whiteList", "10002", this,
             [this](const std::string& body) { OnHttpCgiRequestCompleted(body); });
}

// "10001|10002|"
void WhiteListModel::OnHttpCgiRequestCompleted(std::string_view body) {
    list_.clear();
    for (const char *at = body.data(), *end = at + body.size(); at < end; ++at) {
        std::uint32_t uin = 0;
        const auto number = std::from_chars(at, end, uin);
        if (number.ec == std::errc()) list_.insert(uin);
        // Goes on to the next bar whatever was read, so a bad or too large number costs only
        // itself: "x|10002|" gives 10002.
        at = std::find(number.ptr, end, '|');
    }
}

bool WhiteListModel::mayPlay(std::uint32_t uin) const {
    return !FeatureSwitches::GetInstance().m_bEnableWhiteList || IsInWhiteList(uin);
}

}  // namespace game
