/*
 * Serves profiles at two paths, one for each family of accounts. The Zank request is plain JSON
 * and asks for one player; the Lurvi request wraps a token and a JSON list of openids in a form of
 * its own. Both must carry the right access token and a cookie that matches the player's present
 * login in `logins_`, so a login has to come first.
 */
#include "localserver/login/ProfileService.h"

namespace localserver {
namespace {

// The query is part of the comparison in `hasPath`, so another fetchtype isn't served.
constexpr std::string_view kZankPath =
    "/cgi-bin/CommonMobileCGI/Common_MobileOpenZank_FetchProfile?fetchtype=100";
constexpr std::string_view kLurviPath =
    "/cgi-bin/CommonMobileCGI/Common_Lurvi_TransferHttpReqForFetchProfiles";

}  // namespace

bool ProfileService::hasPath(std::string_view path) const {
    return path == kZankPath || path == kLurviPath;
}

Json::Value ProfileService::reply(const WebQuestion& question) {
    return question.path == kZankPath ? zankProfile(question) : lurviProfiles(question);
}

Json::Value ProfileService::zankProfile(const WebQuestion& question) const {
    const Json::Value body = readObject(question.body);
    const Player* player = world_.findPlayer(Family::Zank, body["openid"].asString());
    require(player && body["accessToken"] == player->token, "wrong account or access token");
    require(body["appid"].isUInt(), "no application id");
    checkCookie(question, *player);

    Json::Value reply;
    reply["ret"] = 0;
    reply["nickName"] = player->nick;
    reply["gender"] = player->isMale ? "男" : "女";
    reply["picture40"] = player->picture;
    reply["picture100"] = player->picture;
    reply["is_lost"] = "0";
    return reply;
}

Json::Value ProfileService::lurviProfiles(const WebQuestion& question) const {
    constexpr std::string_view kBegin = "urlindex=1&getparastart&access_token=",
                               kMiddle = "&getparaend&postparastart&", kEnd = "&postparaend";
    const std::string& text = question.body;
    const std::size_t middle = text.find(kMiddle);
    require(text.starts_with(kBegin) && middle != text.npos && text.ends_with(kEnd), "another form");
    // The token stands between kBegin and kMiddle, the JSON between kMiddle and kEnd. With the
    // token "abc", it begins at 37, kMiddle at 40 and the JSON at 40 + 26 = 66.
    const std::string token = text.substr(kBegin.size(), middle - kBegin.size());
    const std::size_t bodyBegin = middle + kMiddle.size();
    const Json::Value body = readObject(text.substr(bodyBegin, text.size() - kEnd.size() - bodyBegin));

    Json::Value reply;
    reply["profilelist"] = Json::Value(Json::arrayValue);
    bool isKnown = false;
    for (const Json::Value& entry : body["openidlist"]) {
        const Player* player = world_.findPlayer(Family::Lurvi, entry["openid"].asString());
        // Unknown openids are left out, so the answer can be shorter than the list.
        if (!player) continue;
        // The token has to belong to one of the listed players, and only his cookie is checked;
        // the others are there to be looked up.
        if (player->token == token) {
            checkCookie(question, *player);
            isKnown = true;
        }
        Json::Value& profile = reply["profilelist"].append(Json::Value());
        profile["openid"] = player->openId;
        profile["nickname"] = player->nick;
        profile["sex"] = player->isMale ? 1 : 2;
        profile["picture"] = player->picture.empty() ? "" : player->picture + "?s=";  // the size follows
    }
    // An empty list fails here too, and nothing of the reply built so far goes out.
    require(isKnown, "wrong account or access token");
    return reply;
}

void ProfileService::checkCookie(const WebQuestion& question, const Player& player) const {
    const Login* login = logins_.find(player.uin);
    require(login, "not logged in");
    const std::string proof = "openid=" + player.openId + "; accesstoken=" + player.token +
                              "; uin=" + std::to_string(player.uin) + "; webskey=" + login->webKey + "; ";
    // Order and separators must match exactly, but more cookies may follow. The web key is that of
    // the latest login, so a cookie from an earlier one fails.
    require(question.cookie.starts_with(proof), "a cookie that proves nobody");
}

}  // namespace localserver
