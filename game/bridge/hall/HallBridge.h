// Between the game's numbers and the hall. It starts the hall, carries out what the game asks for, and tells it what
// happens:
//
//     HallBridge bridge([](const Answer& answer) { ... });
//     bridge.OnZelSDKMessage({CS_TAMBOHALL_INIT, TCMD_INIT{87}});
//     bridge.OnZelSDKMessage(CS_TAMBOHALL_RESET);
//     bridge.UpdateFrame();       // every frame
//     bridge.UpdateTimer();       // every second
//
// HallBridge.cpp has the table of the requests; those to the community server stand in community/Requests.cpp. The hall
// ends with the bridge.
#pragma once

#include <memory>

#include "game/bridge/community/LirraMsgManager.h"

namespace game {

class HallBridge {
public:
    explicit HallBridge(
        Tell tell, TellUnanswered tellUnanswered = [](const Unanswered&) {});
    ~HallBridge();

    // False when nothing comes of it: one that is not known, say. That leaves a line in the log.
    bool OnZelSDKMessage(const Request& request);
    bool isOpen(const std::function<bool(const Request&)>& test) const;  // a question to the community server

    int secondsUntilLate() const;  // until an answer from the room is later than usual

    void ReleaseTamboHall();  // before the bridge goes; CS_TAMBOHALL_INIT starts another hall

    void UpdateFrame();
    void UpdateTimer();

private:
    struct Parts;
    std::unique_ptr<Parts> parts_;
};

}  // namespace game
