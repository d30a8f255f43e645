#include "game/models/payments/Payments.h"

#include "engine/assets/DictFile.h"
#include "engine/loop/MainQueue.h"
#include "game/bridge/account/AccountLogin.h"
#include "game/models/player/PlayerModel.h"
#include "game/notices/Notices.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/text/StringParser.h"
#include "hall/log/Log.h"
#include "sdk/PayRecords.h"

namespace game {
namespace {

NOrvo::IOrvoPayService* payService() {
    auto* service = NOrvo::FindService<NOrvo::IOrvoPayService>();
    if (!service) hall::log(hall::LogLevel::Error, "Zozuv", "Get Pay Service Error");
    return service;
}

std::string offerId() {
    return engine::DictFile::read("config/accounts.plist")["payOffer"].text();
}

void askToLogInAgain() {
    MessageBoxUILayer::ShowMessage({.text = textOf("PayFailNoAuth"),
                                    .answer = [](int) { engine::notices().post(REQUEST_LOGOUT_DIRECT); }});
}

}  // namespace

Payments::Payments() {
    engine::notices().observe(this, NOTIFY_ONLOGINSUCCESS, [this] { onPayActionInit(); });
    if (auto* service = payService()) service->AddObserver(this);
    onPayActionInit();
}

Payments::~Payments() {
    if (auto* service = payService()) service->RemoveObserver(this);
}

void Payments::onPayActionInit() {
    auto* service = payService();
    if (!service) return;
    service->Uninitialize();
    NOrvo::_tagRegisterInfo game;
    game.offerId = offerId();
    game.flag = true;
    service->Initialize(OBase::encode(game));
}

void Payments::onPayActionPay(const std::string& diamonds) {
    if (!AccountLogin::GetRecord()) return askToLogInAgain();
    auto* service = payService();
    if (!service) return;
    NOrvo::_tagPayInfo order;
    order.action = NOrvo::_tagPayInfo::Diamonds;
    order.name = 1;
    order.amount = diamonds;
    order.text2 = "1";
    order.offerId = offerId();
    order.unitName = textOf("diamondUnit");
    order.flag3 = true;
    if (!service->Pay(OBase::encode(order))) askToLogInAgain();
}

void Payments::ReqPurse() {
    using namespace LogicSvc_PersonalInfo;
    PlayerModel& players = PlayerModel::GetInstance();
    players.ReqPersonalInfo(players.GetMyUin(),
                            BIT_FLAG_QUERY_ECSYS | BIT_FLAG_QUERY_DIAMOND | BIT_FLAG_QUERY_PLAYER_INFO);
}

void Payments::OnOrvoPaySvrNotify(std::string_view response) {
    const auto paid = OBase::decode<NOrvo::_tagOrvoPayResponseInfo>(response);
    const bool isWhole = response.size() >= sizeof paid.result;  // else it would read as paid
    hall::log(hall::LogLevel::Info, "Zozuv", "payment answered with " + std::to_string(paid.result));
    if (isWhole && paid.result == 0) engine::mainQueue().post(self_, [](Payments&) { ReqPurse(); });
}

}  // namespace game
