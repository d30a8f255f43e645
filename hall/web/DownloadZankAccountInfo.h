// The player's own profile, from the first messaging service.
//
//     zank_.RequestZankSelfInfo({host, openId, accessToken, cookie}, [this](const auto& info) {
//         if (info.ret == 0) show(info.nickName);
//     });
//
// Nothing comes when the service is not reached: the caller has a timer.
#pragma once

#include "hall/web/ProfileQuery.h"
#include "hall/web/WebExchange.h"

namespace SorvGame {

struct _DownloadZankSelfInfoResponse {
    std::int32_t ret = 0;  // 0: the rest is good; -1: nobody can read the reply
    std::string nickName{};
    std::string gender{};
    std::string picture40{};  // addresses of the head picture, by size
    std::string picture100{};
    std::int32_t ochre_vip = 0;
    std::int32_t ochre_year_vip = 0;
    std::int32_t ochre_vip_level = 0;
    bool is_lost = false;
};

class DownloadZankAccountInfo {
public:
    using Done = std::function<void(const _DownloadZankSelfInfoResponse&)>;

    void RequestZankSelfInfo(const ProfileQuery& query, Done done);
    void close() { exchange_.close(); }

private:
    WebExchange exchange_;
};

}  // namespace SorvGame
