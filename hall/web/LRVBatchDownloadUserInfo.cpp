#include "hall/web/LRVBatchDownloadUserInfo.h"

#include "hall/web/ProfileLog.h"
#include "hall/web/WebJson.h"

namespace SorvGame {
namespace {

constexpr char kPath[] = "/cgi-bin/CommonMobileCGI/Common_Lurvi_TransferHttpReqForFetchProfiles";

// Looks like a form, but the service that passes it on takes the values as they are.
std::string question(const std::string& accessToken, const std::vector<std::string>& openIds) {
    Json::Value members;
    Json::Value& list = members["openidlist"];
    for (const std::string& openId : openIds) list.append(Json::Value())["openid"] = openId;
    return "urlindex=1&getparastart&access_token=" + accessToken + "&getparaend&postparastart&" +
           writeStyledJson(members) + "&postparaend";
}

std::string text(const Json::Value& object, const char* name) {
    const Json::Value& value = object[name];
    if (value.isBool()) return value.asBool() ? "true" : "false";
    return jsonText(object, name).value_or("");
}

std::int32_t number(const Json::Value& object, const char* name) {
    return jsonLooseInteger(object, name).value_or(0);
}

_LRVBatchDownloadUserInfoResponse read(const std::string& body) {
    const auto reply = readJsonObject(body);
    if (!reply) return {};
    const Json::Value& profiles = (*reply)["profilelist"];
    if (!profiles.isArray()) return {.errcode = number(*reply, "errcode"), .errmsg = text(*reply, "errmsg")};

    _LRVBatchDownloadUserInfoResponse response;
    for (const Json::Value& profile : profiles) {
        if (!profile.isObject()) continue;
        response.LRVUserInfo.push_back({
            .openid = text(profile, "openid"),
            .authorize = number(profile, "authorize"),
            .nickname = text(profile, "nickname"),
            .sex = number(profile, "sex"),
            .province = text(profile, "province"),
            .city = text(profile, "city"),
            .picture = text(profile, "picture"),
        });
    }
    return response;
}

}  // namespace

void LRVBatchDownloadUserInfo::CGIRequest(const ProfileQuery& query, const std::vector<std::string>& openIds,
                                          Done done) {
    const std::string url = query.host + kPath;
    profileLog("LRVBatchDownloadUserInfo CGIRequest url=" + url +
               " for accounts: " + std::to_string(openIds.size()));
    constexpr std::int32_t kTag = 1000;
    exchange_.send(
        {.url = url, .body = question(query.accessToken, openIds), .cookie = query.cookie, .tag = kTag},
        [done = std::move(done)](const WebReply& reply) {
            profileLog("LRVBatchDownloadUserInfo", reply);
            if (reply.code != 200) return done({.failure = reply.code});
            const auto response = read(reply.body);
            if (response.LRVUserInfo.empty())
                profileLog("LRVBatchDownloadUserInfo errcode=" + std::to_string(response.errcode) + " " +
                           response.errmsg);
            done(response);
        });
}

}  // namespace SorvGame
