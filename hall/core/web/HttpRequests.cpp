/*
 * Builds the hall's own requests to its servers and turns the answers into events for the game.
 * Each request goes through `send`, which keeps its exchange in `open_` until the answer comes and
 * then hands it to `take`. `take` chooses the event by the request type, the only thing that is
 * remembered of a request. A request that cannot be sent takes the same path with an empty reply.
 */
#include "hall/core/web/HttpRequests.h"

#include "hall/core/servers/MixDataManagerImp.h"
#include "hall/core/web/HttpHandlers.h"
#include "hall/log/Log.h"
#include "hall/platform/text/Url.h"
#include "hall/web/WebJson.h"
#include "hall/web/WebSettings.h"

namespace SorvGame {
namespace {

using Sink = ITamboHallEventToGame;

// What the hall's own requests are numbered with. Those of the tutorial's missions begin at the first.
enum RequestType { Feedback = 104, DailyMission = 105, TutorialMission = 106 };
// Missions 27, 28 and 29 travel as request types 106, 107 and 108; `take` turns the type back into
// the mission.
constexpr int kFirstMission = 27, kMissions = 3;

void note(const std::string& text) {
    hall::log(hall::LogLevel::Info, "ZelSDK", text);
}

bool isTutorialMission(int requestType) {
    return requestType >= TutorialMission && requestType < TutorialMission + kMissions;
}

// Each value is coded, so none can end its field.
std::string form(std::initializer_list<std::pair<const char*, std::string>> fields) {
    std::string text;
    for (const auto& [name, value] : fields)
        text.append(text.empty() ? "" : "&").append(name).append("=").append(ZKGPlatform::URLEncode(value));
    return text;
}

}  // namespace

CHttpRequests::CHttpRequests(CTamboHallImp& hall)
    : hall_(hall), login_(hall.part<CGameLogin>()), servers_(hall.part<CMixDataManagerImp>()) {
    // Asked for only so that it exists: its constructor provides the way that carries the
    // requests.
    hall.part<CHttpHandlers>();
}

void CHttpRequests::ClientHttpsRequest(std::string url, std::string body, int requestType, HttpType type) {
    send({std::move(url), std::move(body), login_.FixedCookie(), type}, requestType);
}

void CHttpRequests::send(WebRequest request, int requestType) {
    // The type would not do as a key, as two requests of one type may be open at once; the running
    // number keeps them apart.
    const unsigned number = ++last_;
    request.tag = requestType;
    const bool isSent = open_[number].send(std::move(request), [=, this](const WebReply& reply) {
        open_.erase(number);
        take(reply, requestType);
    });
    // When nothing was sent, the entry is dropped and the sinks are told from here, so they may
    // hear of it before the caller gets back.
    if (isSent) return;
    open_.erase(number);
    take({}, requestType);
}

void CHttpRequests::RequestDailyMissionRewardCgi() {
    ClientHttpsRequest(servers_.GetGameCGIHost() + "/cgi-bin/CommonMobileCGI/Common_ReloginMission",
                       form({{"AccountType", std::to_string(login_.GetAccountType())},
                             {"uin", std::to_string(hall_.GetUIN())},
                             {"skey", ""},
                             {"ClientType", "64"}}),
                       DailyMission);
}

void CHttpRequests::ReportTutorialMissionCompleted(int missionId, int sendGoods) {
    const int type = TutorialMission + missionId - kFirstMission;
    ClientHttpsRequest(servers_.GetGameCGIHost() + "/cgi-bin/CommonMobileCGI/Common_Mission",
                       form({{"accounttype", std::to_string(login_.GetAccountType())},
                             {"gameid", std::to_string(hall_.GetGameID())},
                             {"clienttype", std::to_string(hall_.GetClientType())},
                             {"uin", std::to_string(hall_.GetUIN())},
                             {"cmd", "finish"},
                             {"missionid", std::to_string(missionId)},
                             {"sendgoods", std::to_string(sendGoods)}}),
                       isTutorialMission(type) ? type : 0);
}

void CHttpRequests::SendFeedback(const std::string& content, int fid, const std::string& ip,
                                 const std::string& info) {
    const std::string uin = std::to_string(hall_.GetUIN()), game = std::to_string(hall_.GetGameID());
    const std::string &platform = hall_.GetPlatformName(), &version = hall_.GetSoftVersion();
    const LOGINTYPE type = hall_.getLoginType();
    // Every type but these two counts as Zank.
    const std::string account = type == LOGINTYPE_LURVI   ? "Lurvi"
                                : type == LOGINTYPE_GUEST ? "Guest"
                                                          : "Zank";
    const std::string text = account + " \nuin:" + uin + "\nopenid:" + login_.GetOpenID() +
                             "\nContent:" + content + "\nGameVersion:" + version + "\nPlatform:" + platform +
                             "\nGameID:" + game + "\n";
    // The service knows no accounts, so it gets no cookie.
    send({.url = GetWebSettings().feedbackHost + "/cgi-bin/support/support_interface",
          .body = form({{"zank", uin},
                        {"title", game + "_" + platform + "_" + version},
                        {"text", text},
                        {"fid", std::to_string(fid)},
                        {"yk", "0"},
                        {"ip", ip},
                        {"info", info},
                        {"LoginType", std::to_string(type)}})},
         Feedback);
}

// Feedback and tutorial missions come before the check of the status, because their own events
// report failures too. The daily mission comes behind it: a 404 there is told as
// OnHttpRequestFailed with 105, and only a 200 gets its body read.
void CHttpRequests::take(const WebReply& reply, int requestType) {
    note("OnHttpReceive index:" + std::to_string(requestType) + " code:" + std::to_string(reply.code));
    const BytesView body = reply.code == 200 ? BytesView(reply.body) : BytesView();
    // The body is empty unless the code is 200, so the page of an error does not pass for a reply.
    if (requestType == Feedback) return hall_.tell(&Sink::OnResponseFeedbackResult, body, reply.code);
    if (isTutorialMission(requestType))
        return takeTutorialMission(reply, requestType - TutorialMission + kFirstMission);
    if (reply.code != 200) return hall_.tell(&Sink::OnHttpRequestFailed, reply.code, requestType);
    if (requestType == DailyMission) return takeDailyMission(reply.body);
    hall_.tell(&Sink::OnHttpReceive, body, requestType);
}

void CHttpRequests::takeDailyMission(const std::string& body) {
    const auto reply = readJsonObject(body);
    if (!reply) return hall_.tell(&Sink::OnResponseDailyMissionFailed, -1, 0);
    // A missing result counts as 1, a failure, so a reward is reported only when the server has
    // said 0. An object with nothing but a RewardGotStatus of 2 gives the failure 1 with status 2;
    // a text that is no object gives -1 and 0.
    const int result = jsonInteger(*reply, "result").value_or(1);
    const int status = jsonInteger(*reply, "RewardGotStatus").value_or(0);
    note("onDailyMissionRewardCgiReceive rsp " + std::to_string(result) + ", " + std::to_string(status));
    if (result != 0) return hall_.tell(&Sink::OnResponseDailyMissionFailed, result, status);
    hall_.tell(&Sink::OnResponseDailyMission, jsonText(*reply, "resultstr").value_or(""),
               jsonUnsigned(*reply, "uin").value_or(0), status);
}

void CHttpRequests::takeTutorialMission(const WebReply& reply, int missionId) {
    const auto answer = reply.code == 200 ? readJsonObject(reply.body) : std::nullopt;
    // Another status, an unreadable body and a missing CgiRet all become -1, so the game hears one
    // event for each mission whatever went wrong.
    const int code = answer ? jsonInteger(*answer, "CgiRet").value_or(-1) : -1;
    note("tutorial mission " + std::to_string(missionId) + " CgiRet " + std::to_string(code));
    hall_.tell(&Sink::OnResponseTutorialMissionCompleted, code, missionId);
}

}  // namespace SorvGame
