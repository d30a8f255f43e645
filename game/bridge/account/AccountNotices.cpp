#include "game/bridge/account/AccountNotices.h"

#include "game/log/Log.h"
#include "game/text/TextUtils.h"
#include "sdk/INotice.h"

namespace game {
namespace {

std::vector<std::string> split(std::string_view text, std::string_view separator) {
    std::vector<std::string> pieces;
    Utils::string_split(text, separator, pieces);
    return pieces;
}

// Of "MsgID=7&MsgContent=...".
std::string contentOf(std::string_view notice) {
    std::string content;
    for (const std::string& field : split(notice, "&"))
        if (const auto pair = split(field, "="); pair.size() > 1 && pair[0] == "MsgContent")
            content = pair[1];
    return content;
}

}  // namespace

std::vector<std::string> getNoticeInfo(std::string_view scene) {
    constexpr int kForPlayers = 2;
    auto* service = NOrvo::FindService<NOrvo::INotice>();
    if (!service) {
        fault("Get Notice Service Error ");
        return {};
    }
    std::vector<std::string> contents;
    for (const std::string& notice : split(service->GetNoticeData(kForPlayers, scene), ","))
        if (auto content = contentOf(notice); !content.empty()) contents.push_back(std::move(content));
    return contents;
}

}  // namespace game
