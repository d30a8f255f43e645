// Asks how far a player has come in some of his missions.
#pragma once

#include <array>
#include <vector>

#include "hall/community/handlers/AnsweringHandler.h"
#include "hall/community/handlers/Missions.h"

namespace SorvGame {

// Sends the question about missions under command 7304 to service 73. When no reply comes in time,
// AnsweringHandler makes a fresh reply, marks it failed and hands it to OnRspFetchMissionStatus.
struct _CRspFetchMissionStatus {
    struct Mission {
        std::array<std::int16_t, 4> numbers{};
        std::vector<std::int64_t> values{};  // at most 4
        std::array<std::uint8_t, 32> data{};
    };
    std::int16_t result = 0;
    std::vector<Mission> missions{};  // at most 128

    // AnsweringHandler calls this by name on a fresh reply, so missions is empty then; a listener
    // must look at result before it reads them.
    void markFailed() { result = -1; }
};

class IRspFetchMissionStatusProtocolHandlerEvent : public JBX::IEvent {
public:
    virtual void OnRspFetchMissionStatus(const _CRspFetchMissionStatus&) {}
};

class CFetchMissionStatusProtocolHandler final
    : public AnsweringHandler<IRspFetchMissionStatusProtocolHandlerEvent, _CRspFetchMissionStatus,
                              &IRspFetchMissionStatusProtocolHandlerEvent::OnRspFetchMissionStatus> {
public:
    CFetchMissionStatusProtocolHandler();

    bool ReqFetchMissionStatus(const _CReqFetchMissionStatus& request) {
        return send({.shMsgID = 7304, .service = 73}, request);
    }
};

}  // namespace SorvGame
