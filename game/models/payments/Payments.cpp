#include "game/models/payments/Payments.h"

#include "engine/assets/DictFile.h"
#include "engine/loop/MainQueue.h"
#include "game/bridge/account/AccountLogin.h"
#include "game/log/Log.h"
#include "game/models/activities/ActivityModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/notices/Items.h"
#include "game/notices/Login.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/TipsLayer.h"
#include "game/text/StringParser.h"
#include "host/Host.h"

namespace game {
namespace {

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
    engine::notices().observe(this, NOTIFY_ONLOGINSUCCESS, [] {
        onPayActionUninit();
        onPayActionInit();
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
    auto* service = payService();
    if (!service) return;
    NOrvo::_tagPayInfo order;
    fill(order, order.Diamonds);
    order.amount = diamonds;
    order.unitName = textOf("diamondUnit");
    m_nPayKind = order.Diamonds;
    if (!service->Pay(OBase::encode(order))) askToLogInAgain();
}

void Payments::onPayZankVip(Membership membership) {
    auto* service = payService();
    if (!service) return;
    const Offer offer = offerOf(membership);
    NOrvo::_tagPay4MounthInfo order;
    fill(order, order.Membership);
    order.serviceCode = setting(offer.service);
    order.serviceName = textOf(offer.name);
    order.remark = setting("memberRemark");
    order.months = offer.months;
    const bool hasBegun = service->Pay(OBase::encode(order));
    note(hasBegun ? "membership ordered" : "membership not ordered");
    m_nPayKind = order.Membership;
}

void Payments::ReqPurse() {
    using namespace LogicSvc_PersonalInfo;
    PlayerModel& players = PlayerModel::GetInstance();
    players.ReqPersonalInfo(players.GetMyUin(),
                            BIT_FLAG_QUERY_ECSYS | BIT_FLAG_QUERY_DIAMOND | BIT_FLAG_QUERY_PLAYER_INFO);
}

void Payments::OnOrvoPaySvrNotify(std::string_view response) {
    NOrvo::_tagOrvoPayResponseInfo paid;
    paid.result = -1;  // unless the answer says that he has paid
    OBase::Convert(response, paid);
    note("payment answered with " + std::to_string(paid.result));
    if (paid.result == 0) engine::mainQueue().post(self_, [](Payments& it) { it.OnPaid(); });
}

void Payments::OnPaid() const {
    if (m_nPayKind != NOrvo::_tagPayInfo::Membership) {
        TipsLayer::showTips(textOf("buySuccess"));
        ReqPurse();
        ActivityModel& activities = ActivityModel::GetInstance();
        for (const ActivityRules& rules : activityRules())
            if (rules.isForMoney) activities.QueryActivity(rules.kind);
        if (activities.GetActOpenState(ACTIVITY_DIAMOND)) activities.QueryActivity(ACTIVITY_DIAMOND);
        return;
    }
    PlayerModel& players = PlayerModel::GetInstance();
    players.ReqPersonalInfo(players.GetMyUin(), LogicSvc_PersonalInfo::BIT_FLAG_QUERY_ZANK_VIP_INFO);
    engine::notices().post(NOTIFY_ON_PAY_SUCCESS);
}

}  // namespace game
