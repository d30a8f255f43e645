#include "hall/web/DownloadZankAccountInfo.h"

#include "hall/web/ProfileLog.h"
#include "hall/web/WebJson.h"
#include "hall/web/WebSettings.h"

namespace SorvGame {
namespace {

constexpr char kPath[] = "/cgi-bin/CommonMobileCGI/Common_MobileOpenZank_FetchProfile?fetchtype=";
enum FetchType { Self = 100, Friends = 101, Strangers = 102 };

template <class Profile>
using Member = std::pair<const char*, std::string Profile::*>;

constexpr Member<ZankGameFriendsList> kFriend[] = {
    {"openid", &ZankGameFriendsList::openid},
    {"nickName", &ZankGameFriendsList::nickName},
    {"gender", &ZankGameFriendsList::gender},
    {"figureurl_zank", &ZankGameFriendsList::figureurl_zank},
};
constexpr Member<ZankStrangeList> kStranger[] = {
    {"openid", &ZankStrangeList::openid},
    {"gender", &ZankStrangeList::gender},
    {"nickName", &ZankStrangeList::nickName},
    {"pelmopicture50", &ZankStrangeList::pelmopicture50},
    {"zankpicture40", &ZankStrangeList::zankpicture40},
    {"zankpicture100", &ZankStrangeList::zankpicture100},
    {"zankpicture", &ZankStrangeList::zankpicture},
};

_DownloadZankSelfInfoResponse readSelf(const std::string& body) {
    const auto reply = readJsonObject(body);
    if (!reply) return {.ret = -1};
    if (const auto ret = jsonLooseInteger(*reply, "ret").value_or(0)) return {.ret = ret};
    const _DownloadZankSelfInfoResponse profile{
        .nickName = jsonText(*reply, "nickName").value_or(""),
        .gender = jsonText(*reply, "gender").value_or(""),
        .picture40 = jsonText(*reply, "picture40").value_or(""),
        .picture100 = jsonText(*reply, "picture100").value_or(""),
        .ochre_vip = jsonLooseInteger(*reply, "ochre_vip").value_or(0),
        .ochre_year_vip = jsonLooseInteger(*reply, "ochre_year_vip").value_or(0),
        .ochre_vip_level = jsonLooseInteger(*reply, "ochre_vip_level").value_or(0),
        .is_lost = jsonText(*reply, "is_lost") == "1",
    };
    const bool isEmpty = profile.nickName.empty() && profile.gender.empty() && profile.picture40.empty() &&
                         profile.picture100.empty();
    return isEmpty ? _DownloadZankSelfInfoResponse{.ret = -1} : profile;
}

template <class Profile, std::size_t count>
ZankProfiles<Profile> readList(const std::string& body, const Member<Profile> (&members)[count]) {
    const auto reply = readJsonObject(body);
    if (!reply) return {.ret = -1};
    if (const auto ret = jsonLooseInteger(*reply, "ret").value_or(0)) return {.ret = ret};
    const Json::Value& list = (*reply)["lists"];
    if (!list.isArray()) return {.ret = -1};

    ZankProfiles<Profile> profiles{.is_lost = jsonLooseInteger(*reply, "is_lost").value_or(0) != 0};
    for (const Json::Value& entry : list) {
        if (!entry.isObject()) continue;
        Profile& profile = profiles.lists.emplace_back();
        for (const auto& [name, member] : members) profile.*member = jsonText(entry, name).value_or("");
    }
    return profiles;
}

}  // namespace

void DownloadZankAccountInfo::RequestZankSelfInfo(const ProfileQuery& query,
                                                  Done<_DownloadZankSelfInfoResponse> done) {
    Json::Value question;
    question["appid"] = GetWebSettings().selfProfileAppId;
    ask("RequestZankSelfInfo", Self, query, question, [done = std::move(done)](const std::string& reply) {
        const auto info = readSelf(reply);
        profileLog("DownloadZankAccountInfo::ParseJsonSelf errcode=" + std::to_string(info.ret));
        done(info);
    });
}

void DownloadZankAccountInfo::RequestZankPlayFriendInfo(std::uint32_t appId, const ProfileQuery& query,
                                                        std::uint32_t flag,
                                                        Done<_DownloadZankPlayFriendInfoResponse> done) {
    Json::Value question;
    question["appid"] = appId;
    question["flag"] = flag;
    ask("RequestZankPlayFriendInfo", Friends, query, question,
        [done = std::move(done)](const std::string& reply) { done(readList(reply, kFriend)); });
}

void DownloadZankAccountInfo::RequestZankPlayStrangerInfo(std::uint32_t appId, const ProfileQuery& query,
                                                          const std::vector<std::string>& openIds,
                                                          Done<_DownloadZankPlayStrangerInfoResponse> done) {
    Json::Value question;
    question["appid"] = appId;
    Json::Value& list = question["vcopenid"];
    for (const std::string& openId : openIds) list.append(Json::Value())["openid"] = openId;
    ask("RequestZankPlayStrangerInfo", Strangers, query, question,
        [done = std::move(done)](const std::string& reply) { done(readList(reply, kStranger)); });
}

void DownloadZankAccountInfo::ask(const std::string& operation, int kind, const ProfileQuery& query,
                                  Json::Value question, std::function<void(const std::string&)> read) {
    const std::string url = query.host + kPath + std::to_string(kind);
    question["openid"] = question["accessToken"] = "***";  // in the log
    profileLog("DownloadZankAccountInfo " + operation + " url=" + url +
               " :request para: " + writeStyledJson(question));
    question["openid"] = query.openId;
    question["accessToken"] = query.accessToken;
    exchange_.send({.url = url, .body = writeStyledJson(question), .cookie = query.cookie, .tag = kind},
                   [operation, read = std::move(read)](const WebReply& reply) {
                       profileLog("DownloadZankAccountInfo " + operation, reply);
                       if (reply.code == 200) read(reply.body);
                   });
}

}  // namespace SorvGame
