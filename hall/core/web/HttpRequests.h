// Web requests that the game asks the hall for. The answers go to its sinks:
//
//     auto& requests = hall.part<CHttpRequests>();
//     requests.ClientHttpsRequest(url, body, 500);      // OnHttpReceive or OnHttpRequestFailed, with the same number
//     requests.RequestDailyMissionRewardCgi();          // OnResponseDailyMission or OnResponseDailyMissionFailed
#pragma once

#include <map>
#include <string>

#include "hall/core/login/GameLogin.h"
#include "hall/web/WebExchange.h"

namespace SorvGame {

class CHttpRequests final : public HallPart {
public:
    explicit CHttpRequests(CTamboHallImp& hall);

    void ClientHttpsRequest(std::string url, std::string body, int requestType,
                            HttpType type = HttpType::Post);

    // The prize for coming every day.
    void RequestDailyMissionRewardCgi();
    // The player has finished mission 27, 28 or 29 of the tutorial: OnResponseTutorialMissionCompleted tells how the server
    // took it.
    void ReportTutorialMissionCompleted(int missionId, int sendGoods);
    // What he writes to the game's makers: OnResponseFeedbackResult.
    void SendFeedback(const std::string& content, int fid, const std::string& ip, const std::string& info);

    void exit() override { open_.clear(); }
    void end() override { open_.clear(); }

private:
    void send(WebRequest request, int requestType);
    void take(const WebReply& reply, int requestType);
    void takeDailyMission(const std::string& body);
    void takeTutorialMission(const WebReply& reply, int missionId);

    CTamboHallImp& hall_;
    const CGameLogin& login_;
    const CMixDataManagerImp& servers_;
    std::map<unsigned, WebExchange> open_;
    unsigned last_ = 0;
};

}  // namespace SorvGame
