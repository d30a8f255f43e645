// Players' profiles, from the first messaging service: the player's own, those of his friends who play, and those of any
// accounts.
//
//     zank_.RequestZankSelfInfo({host, openId, accessToken, cookie}, [this](const auto& info) {
//         if (info.ret == 0) show(info.nickName);
//     });
//
// Each question drops the one before. Nothing comes when the service is not reached: the caller has a timer.
#pragma once

#include <vector>

#include "hall/web/ProfileQuery.h"
#include "hall/web/WebExchange.h"

namespace Json {
class Value;
}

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

struct ZankGameFriendsList {
    std::string openid{}, nickName{}, gender{};
    std::string figureurl_zank{};  // address of the head picture, without its size
};

struct ZankStrangeList {
    std::string openid{}, gender{}, nickName{};
    std::string pelmopicture50{}, zankpicture40{}, zankpicture100{}, zankpicture{};  // by size
};

template <class Profile>
struct ZankProfiles {
    std::int32_t ret = 0;  // as above
    std::vector<Profile> lists{};
    bool is_lost = false;
};
using _DownloadZankPlayFriendInfoResponse = ZankProfiles<ZankGameFriendsList>;
using _DownloadZankPlayStrangerInfoResponse = ZankProfiles<ZankStrangeList>;

class DownloadZankAccountInfo {
public:
    template <class Response>
    using Done = std::function<void(const Response&)>;

    void RequestZankSelfInfo(const ProfileQuery& query, Done<_DownloadZankSelfInfoResponse> done);
    void RequestZankPlayFriendInfo(std::uint32_t appId, const ProfileQuery& query, std::uint32_t flag,
                                   Done<_DownloadZankPlayFriendInfoResponse> done);
    void RequestZankPlayStrangerInfo(std::uint32_t appId, const ProfileQuery& query,
                                     const std::vector<std::string>& openIds,
                                     Done<_DownloadZankPlayStrangerInfoResponse> done);
    void close() { exchange_.close(); }

private:
    void ask(const std::string& operation, int kind, const ProfileQuery& query, Json::Value question,
             std::function<void(const std::string& reply)> read);

    WebExchange exchange_;
};

}  // namespace SorvGame
