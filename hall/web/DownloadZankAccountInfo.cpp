#include "hall/web/DownloadZankAccountInfo.h"

#include "hall/log/Log.h"
#include "hall/web/WebJson.h"
#include "hall/web/WebSettings.h"

namespace SorvGame {
namespace {

constexpr char kPath[] = "/cgi-bin/CommonMobileCGI/Common_MobileOpenZank_FetchProfile?fetchtype=100";

std::string question(const ProfileQuery& query) {
    Json::Value members;
    members["accessToken"] = query.accessToken;
    members["appid"] = GetWebSettings().selfProfileAppId;
    members["openid"] = query.openId;
    return writeStyledJson(members);
}

_DownloadZankSelfInfoResponse read(const std::string& body) {
    const _DownloadZankSelfInfoResponse unreadable{.ret = -1};
    const auto reply = readJsonObject(body);
    if (!reply) return unreadable;
    if (const auto ret = jsonLooseInteger(*reply, "ret").value_or(0)) return {.ret = ret};
    const auto nickName = jsonText(*reply, "nickName");
    if (!nickName) return unreadable;
    return {
        .nickName = *nickName,
        .gender = jsonText(*reply, "gender").value_or(""),
        .picture40 = jsonText(*reply, "picture40").value_or(""),
        .picture100 = jsonText(*reply, "picture100").value_or(""),
        .ochre_vip = jsonLooseInteger(*reply, "ochre_vip").value_or(0),
        .ochre_year_vip = jsonLooseInteger(*reply, "ochre_year_vip").value_or(0),
        .ochre_vip_level = jsonLooseInteger(*reply, "ochre_vip_level").value_or(0),
        .is_lost = jsonText(*reply, "is_lost") == "1",
    };
}

}  // namespace

void DownloadZankAccountInfo::RequestZankSelfInfo(const ProfileQuery& query, Done done) {
    exchange_.send({.url = query.host + kPath, .body = question(query), .cookie = query.cookie},
                   [done = std::move(done)](const WebReply& reply) {
                       if (reply.code != 200) return;
                       const auto info = read(reply.body);
                       hall::log(
                           hall::LogLevel::Info, "Web",
                           "DownloadZankAccountInfo::ParseJsonSelf errcode=" + std::to_string(info.ret));
                       done(info);
                   });
}

}  // namespace SorvGame
