/*
 * Orders diamonds and memberships through the platform's pay service and matches its answers to
 * the orders. An order first passes `MayOrder`, which holds back double taps and orders made while
 * another is unanswered; then `Order` sends it and notes its kind. The service's answer is passed
 * on through the main queue to `OnAnswer`, which picks the order it most likely belongs to and, if
 * it was paid, has the player's goods asked for anew. The ticker's two waits and `m_isOpen`
 * together decide whether a new order may go out.
 */
#include "game/models/payments/Payments.h"

#include <algorithm>

#include "engine/assets/DictFile.h"
#include "engine/loop/MainQueue.h"
#include "engine/loop/Ticker.h"
#include "game/bridge/account/AccountLogin.h"
#include "game/log/Log.h"
#include "game/models/activities/ActivityModel.h"
#include "game/models/items/ItemModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/notices/Items.h"
#include "game/notices/Login.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/TipsLayer.h"
#include "game/text/StringParser.h"
#include "host/Host.h"

namespace game {
namespace {

// How long an order keeps others back, in the game's own time: it stands still while he pays outside of it.
constexpr struct Wait {
    const char* name;
    float seconds;
} kSecondTap{"secondTap", 0.4f}, kPatience{"patience", 15};

void begin(const Wait& wait, Payments* orders) {
    // An earlier wait of that name is cancelled, so the time starts over. The callback is empty
    // because `MayOrder` just asks whether the wait still runs.
    engine::ticker().cancel(orders, wait.name);
    engine::ticker().once(orders, wait.name, wait.seconds, [](float) {});
}

// Null where the platform offers no such service. The callers check it before they order.
NOrvo::IOrvoPayService* payService() {
    auto* service = NOrvo::FindService<NOrvo::IOrvoPayService>();
    if (!service) fault("Get Pay Service Error");
    return service;
}

std::string setting(std::string_view name) {
    return engine::DictFile::read("config/accounts.plist")[name].text();
}

// The picture beside the order, by the number that the phone's app has given it.
std::int32_t orderIcon() {
    // 0 where the app gives no answer.
    return host::call<std::int32_t>("com/gemlo/orvo/Orvo", "GetResID", "com_varnok_plsdk_push_icon",
                                    "drawable")
        .value_or(0);
}

// What all orders say.
void fill(NOrvo::_tagPayInfo& order, NOrvo::_tagPayInfo::Action action) {
    order.action = action;
    order.name = 1;
    order.text2 = "1";
    order.iconId = orderIcon();
    order.offerId = setting("payOffer");
    order.flag3 = true;
}

struct Offer {
    const char *service, *name;  // its setting, its text
    int months;
};
constexpr Offer offerOf(Membership membership) {
    switch (membership) {
        case Membership::Open:
        case Membership::Renew:
            return {"memberService", "ZankVip", 1};
        // The one offer for three months. The others are for one.
        case Membership::OpenSuper:
            return {"superMemberService", "ZanksVip", 3};
        default:
            return {"superMemberService", "ZanksVip", 1};
    }
}

void askToLogInAgain() {
    MessageBoxUILayer::ShowMessage({.text = textOf("PayFailNoAuth"),
                                    .answer = [](int) { engine::notices().post(REQUEST_LOGOUT_DIRECT); }});
}

}  // namespace

Payments::Payments() {
    engine::notices().observe(this, NOTIFY_ONLOGINSUCCESS, [this](std::uint32_t uin) {
        // The service is set up anew at each login, also for the same player. His open order
        // survives that; another player's is forgotten, so that its late answer isn't matched to
        // an order of the former one.
        onPayActionUninit();
        onPayActionInit();
        if (uin == m_payer) return;  // he may have paid, and waits for it still
        m_isOpen = false;
        m_unanswered.clear();
    });
    if (auto* service = payService()) service->AddObserver(this);
    onPayActionInit();
}

Payments::~Payments() {
    if (auto* service = payService()) service->RemoveObserver(this);
}

void Payments::onPayActionInit() {
    auto* service = payService();
    if (!service) return;
    NOrvo::_tagRegisterInfo game;
    game.offerId = setting("payOffer");
    game.flag = true;
    service->Initialize(OBase::encode(game));
}

void Payments::onPayActionUninit() {
    if (auto* service = payService()) service->Uninitialize();
}

void Payments::onPayActionPay(const std::string& diamonds) {
    if (!AccountLogin::GetRecord()) return askToLogInAgain();
    // The amount is copied into the callback, which may run much later, after the player has
    // decided. It then goes through all the checks again.
    if (!payService() || !MayOrder([this, diamonds] { onPayActionPay(diamonds); })) return;
    NOrvo::_tagPayInfo order;
    fill(order, order.Diamonds);
    order.amount = diamonds;
    order.unitName = textOf("diamondUnit");
    const bool isOrdered = Order(order);
    note(diamonds + (isOrdered ? " diamonds ordered" : " diamonds not ordered"));
    if (!isOrdered) askToLogInAgain();
}

void Payments::onPayZankVip(Membership membership) {
    if (!payService() || !MayOrder([this, membership] { onPayZankVip(membership); })) return;
    const Offer offer = offerOf(membership);
    NOrvo::_tagPay4MounthInfo order;
    fill(order, order.Membership);
    order.serviceCode = setting(offer.service);
    order.serviceName = textOf(offer.name);
    order.remark = setting("memberRemark");
    order.months = offer.months;
    // This line places the order, too: `Order` runs while the text is put together, so it can't be
    // dropped like a mere log line.
    note(order.serviceName + " for " + std::to_string(order.months) +
         (Order(order) ? " months ordered" : " months not ordered"));
}

bool Payments::MayOrder(std::function<void()> again) {
    if (engine::ticker().runs(this, kSecondTap.name)) {
        // Each tap starts the 0.4 seconds over. After an order at 0, taps at 0.3 and 0.6 are both
        // held back, and the wait ends at 1.0.
        begin(kSecondTap, this);  // he taps on
        return false;
    }
    if (!m_isOpen) return true;
    // For 15 seconds he just gets a hint. After that he may decide himself, with his purse asked
    // for so that he can see what has come.
    if (engine::ticker().runs(this, kPatience.name)) {
        TipsLayer::showTips(textOf("PayOpen"));
        return false;
    }
    ReqPurse();
    MessageBoxUILayer::Ask(textOf("PayUnanswered"), this, [this, again = std::move(again)] {
        // The old order stays in `m_unanswered`, so an answer that comes after all can still be
        // matched.
        m_isOpen = false;
        again();
    });
    return false;
}

// A template, so that each record is encoded as its own type. Through the base, the membership's
// further fields would be lost.
template <class Record>
bool Payments::Order(const Record& order) {
    m_nPayKind = NOrvo::_tagPayInfo::Action(order.action);
    m_isOpen = payService()->Pay(OBase::encode(order));
    // An order the service didn't take gets no answer and isn't listed. The waits below begin all
    // the same, so a quick second tap is held back then, too.
    if (m_isOpen) m_unanswered.push_back(m_nPayKind);
    m_payer = PlayerModel::GetInstance().GetMyUin();
    begin(kSecondTap, this);
    begin(kPatience, this);
    return m_isOpen;
}

void Payments::ReqPurse() {
    using namespace LogicSvc_PersonalInfo;
    PlayerModel& players = PlayerModel::GetInstance();
    players.ReqPersonalInfo(players.GetMyUin(),
                            BIT_FLAG_QUERY_ECSYS | BIT_FLAG_QUERY_DIAMOND | BIT_FLAG_QUERY_PLAYER_INFO);
}

void Payments::OnOrvoPaySvrNotify(std::string_view response) {
    NOrvo::_tagOrvoPayResponseInfo paid;
    // Set before the conversion, so an answer without a readable result counts as not paid.
    paid.result = -1;  // unless the answer says that he has paid
    OBase::Convert(response, paid);
    note("payment answered with " + std::to_string(paid.result) +
         ", real save number = " + std::to_string(paid.realSaveNum));
    // The two values are copied, since `response` is a view and may be gone when the queue gets to
    // this.
    engine::mainQueue().post(self_, [isPaid = paid.result == 0, credited = paid.realSaveNum](Payments& it) {
        it.OnAnswer(isPaid, credited);
    });
}

void Payments::OnOrvoPayActionProc(int result, std::string_view) {
    note("OnOrvoPayActionProc, result = " + std::to_string(result));
}

void Payments::OnAnswer(bool paid, int credited) {
    // Credited diamonds hint at a diamond order, none at a membership. A failure gives no hint, so
    // the latest order is taken.
    const Kind likely = credited > 0 ? NOrvo::_tagPayInfo::Diamonds : NOrvo::_tagPayInfo::Membership;
    // This comes before the check below, as it may clear `m_isOpen`.
    const Kind what = TakeOrder(paid ? std::optional(likely) : std::nullopt);
    if (!m_isOpen) MessageBoxUILayer::Withdraw(this);  // he need not decide any more
    if (paid) OnPaid(what);
}

// The answer doesn't say whose it is, but only diamonds are credited. Else it is that of the latest.
Payments::Kind Payments::TakeOrder(std::optional<Kind> likely) {
    // An answer with no order listed is taken for the kind ordered last.
    if (m_unanswered.empty()) return m_nPayKind;
    // Searched from the newest back. With diamonds and then a membership open, a credit of 60
    // finds the diamonds. They aren't the latest, so `m_isOpen` stays and the membership is still
    // waited for. If no order is of the likely kind, the latest is taken.
    auto order = std::find(m_unanswered.rbegin(), m_unanswered.rend(), likely.value_or(m_unanswered.back()));
    if (order == m_unanswered.rend()) order = m_unanswered.rbegin();
    if (order == m_unanswered.rbegin()) m_isOpen = false;
    const Kind what = *order;
    // The base of a reverse iterator lies one place behind its element, so it is moved on by one
    // first. The kind was copied above, as the element goes here.
    m_unanswered.erase(std::next(order).base());
    return what;
}

void Payments::OnPaid(Kind what) {
    ItemModel::AskWhatHeHas();
    if (what != NOrvo::_tagPayInfo::Membership) {
        TipsLayer::showTips(textOf("buySuccess"));
        ActivityModel& activities = ActivityModel::GetInstance();
        // Paying may move these activities on, so their state is asked for again. The diamond
        // activity is asked for only while it is open.
        for (const ActivityRules& rules : activityRules())
            if (rules.isForMoney) activities.QueryActivity(rules.kind);
        if (activities.GetActOpenState(ACTIVITY_DIAMOND)) activities.QueryActivity(ACTIVITY_DIAMOND);
        return;
    }
    PlayerModel& players = PlayerModel::GetInstance();
    // A membership changes the player's own record, so that is fetched instead of the activities.
    players.ReqPersonalInfo(players.GetMyUin(), LogicSvc_PersonalInfo::BIT_FLAG_QUERY_ZANK_VIP_INFO);
    engine::notices().post(NOTIFY_ON_PAY_SUCCESS);
}

}  // namespace game
