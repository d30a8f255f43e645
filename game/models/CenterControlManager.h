// Orders of the operators to this player: a notice, a logout, or a web page on which he proves who he is. One at a time
// waits until he is in no game.
//
//     CenterControlManager::GetInstance().Enque(type, traceId, text);     // the gateway, when one arrives
//     CenterControlManager::GetInstance().Check();                        // screens that he comes back to
//
// An order is done when the player has answered its box; until then it comes back.
#pragma once

#include <string>

#include "engine/base/Ref.h"
#include "game/shell/models/CXSingleton.h"

namespace game {

class CenterControlManager : public engine::Ref, public CXSingleton<CenterControlManager> {
public:
    enum Type { None = -1, Remind = 1, Forbid = 2, Verify = 3 };

    CenterControlManager();

    // The text is what the player reads; of `Verify` it describes the page, in JSON.
    void Enque(int type, std::string traceId, std::string message);
    void Check();

private:
    struct Order {
        int type = None;
        std::string traceId{}, message{};
        bool reported = false;
    };
    void CarryOut(const Order& order);

    Order order_;
};

}  // namespace game
