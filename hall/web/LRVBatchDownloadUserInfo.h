// Players' profiles, from the second messaging service.
//
// The caller hears, too, when the service is not reached; but not when it never answers.
#pragma once

#include <vector>

#include "hall/web/ProfileQuery.h"
#include "hall/web/WebExchange.h"

namespace SorvGame {

struct _LRVUserInfo {
    std::string openid{};
    std::int32_t authorize = 0;
    std::string nickname{};
    std::int32_t sex = 0;  // 1 male
    std::string province{};
    std::string city{};
    std::string picture{};  // address of the head picture
};

struct _LRVBatchDownloadUserInfoResponse {
    int failure = 0;           // of the transport: WebReply's code; the rest is empty then
    std::int32_t errcode = 0;  // with errmsg: why there are no profiles
    std::string errmsg{};
    std::vector<_LRVUserInfo> LRVUserInfo{};
};

class LRVBatchDownloadUserInfo {
public:
    using Done = std::function<void(const _LRVBatchDownloadUserInfoResponse&)>;

    void CGIRequest(const ProfileQuery& query, const std::vector<std::string>& openIds, Done done);
    void close() { exchange_.close(); }

private:
    WebExchange exchange_;
};

}  // namespace SorvGame
