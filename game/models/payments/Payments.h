// Diamonds and memberships for real money. The pay service of the player's account asks him for it, outside of the game:
//
//     Payments::GetInstance().onPayActionPay("60");
//     Payments::GetInstance().onPayZankVip(Membership::Open);
//
// Once he has paid, what he has is asked for anew. A new membership is told as "NOTIFY_ON_PAY_SUCCESS".
//
// He pays for one order at a time. The service may take minutes, or never answer: then he decides whether to order again. An
// answer to the earlier one may come all the same.
#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "engine/base/Ref.h"
#include "game/shared/CXSingleton.h"
#include "sdk/IOrvoPayService.h"
#include "sdk/PayRecords.h"

namespace game {

enum class Membership { Open, Renew, OpenSuper, RenewSuper };

class Payments : public engine::Ref, public CXSingleton<Payments>, NOrvo::IOrvoPayObserver {
public:
    Payments();  // the pay service is there
    ~Payments() override;

    void onPayActionPay(const std::string& diamonds);
    void onPayZankVip(Membership membership);
    static void ReqPurse();  // all that a purchase may have changed

    // The service takes orders for one account. With each login it begins anew.
    static void onPayActionInit();
    static void onPayActionUninit();

private:
    using Kind = NOrvo::_tagPayInfo::Action;

    void OnOrvoPaySvrNotify(std::string_view response) override;  // on any thread
    void OnOrvoPayActionProc(int result, std::string_view payInfo) override;
    void OnAnswer(bool paid, int credited);
    Kind TakeOrder(std::optional<Kind> likely);
    static void OnPaid(Kind what);

    bool MayOrder(std::function<void()> again);
    template <class Record>
    bool Order(const Record& order);  // false: the service doesn't take it

    Kind m_nPayKind{};                 // of the latest order
    bool m_isOpen = false;             // it has no answer so far
    std::vector<Kind> m_unanswered{};  // that one, and those before it
    std::uint32_t m_payer = 0;         // whose they are
    const engine::Weak<Payments> self_{this};
};

}  // namespace game
