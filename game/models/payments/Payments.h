// Diamonds for real money. The pay service of the player's account asks him for it, outside of the game:
//
//     Payments::GetInstance().onPayActionPay("60");
//
// Once he has paid, his purse is asked for anew.
#pragma once

#include "engine/base/Ref.h"
#include "game/shared/CXSingleton.h"
#include "sdk/IOrvoPayService.h"

namespace game {

class Payments : public engine::Ref, public CXSingleton<Payments>, NOrvo::IOrvoPayObserver {
public:
    Payments();  // the pay service is there
    ~Payments() override;

    void onPayActionPay(const std::string& diamonds);
    static void ReqPurse();  // all that a purchase may have changed

private:
    void onPayActionInit();                                       // for the account that has logged in
    void OnOrvoPaySvrNotify(std::string_view response) override;  // on any thread

    const engine::Weak<Payments> self_{this};
};

}  // namespace game
