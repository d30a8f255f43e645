// Orders of the operators to this player: a notice, a logout, or a web page on which he proves who he is. One at a time
// waits until he is in no game.
//
//     CenterControlManager::GetInstance().Check();     // screens that he comes back to
//
// An order is done when the player has answered its box; until then it comes back.
#pragma once

#include <string>

#include "game/models/NetModel.h"

namespace AppStatusSvr {
struct CCenterControlNotifyPara;
}

namespace game {

class CenterControlManager : public NetModel<CenterControlManager> {
public:
    enum Type { None = -1, Remind = 1, Forbid = 2, Verify = 3 };

    CenterControlManager();

    // The text is what the player reads; of `Verify` it describes the page, in JSON.
    void Enque(int type, std::string traceId, std::string message);
    void Check();

private:
    friend NetModel;
    static std::span<const Route> routes();
    void NotifyCenterControlMsg(const AppStatusSvr::CCenterControlNotifyPara& push);

    struct Order {
        int type = None;
        std::string traceId{}, message{};
        bool reported = false;
    };
    void CarryOut(const Order& order);

    Order order_;
};

}  // namespace game
