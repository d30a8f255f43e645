#include "game/models/items/Unsure.h"

#include "engine/loop/Notices.h"
#include "engine/loop/Ticker.h"
#include "game/bridge/NetManager.h"
#include "game/bridge/community/CommunityCommands.h"
#include "game/models/items/ItemModel.h"
#include "game/models/payments/Payments.h"
#include "game/models/player/PlayerModel.h"
#include "game/notices/Players.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

constexpr float kPause = 3;  // seconds between two questions

bool isPurseAsked() {
    return NetManager::sharedNetManager().isOpen(
        CS_TAMBOHALL_QUERY_PERSONAL_INFO,
        [me = PlayerModel::GetInstance().GetMyUin()](const auto& query) { return query.dwUin == me; });
}

bool isBagAsked() {
    return NetManager::sharedNetManager().isOpen({CS_TAMBOHALL_FETCH_MY_ITEM});
}

}  // namespace

void Unsure::begin(const Unanswered& question, std::optional<Holdings> before) {
    forget();
    answer_ = question.number;
    before_ = std::move(before);
    MessageBoxUILayer::ShowMessage({.text = textOf("ResultUnknown"), .answer = {this, [](int) {}}});
    engine::notices().observe(this, NOTIFY_ON_COIN_CHANGE, [this] { seePurse(); });
    engine::ticker().every(this, "ask", kPause, [this](float) { ask(); });
    ItemModel::AskWhatHeHas();  // what is on its way may be older
}

void Unsure::answered(std::int32_t answer) {
    if (answer == answer_) forget();
}

void Unsure::forget() {
    answer_ = 0;
    hasPurse_ = hasBag_ = false;
    engine::notices().removeAll(this);
    engine::ticker().cancelAll(this);
    MessageBoxUILayer::Withdraw(this);
}

void Unsure::ask() {
    if (!hasPurse_ && !isPurseAsked()) Payments::ReqPurse();
    if (!hasBag_ && !isBagAsked()) ItemModel::GetInstance().ReqGetItemList();
}

void Unsure::seePurse() {
    hasPurse_ = hasPurse_ || !isPurseAsked();
    tellIfSure();
}

void Unsure::seeBag() {
    hasBag_ = hasBag_ || !isBagAsked();
    tellIfSure();
}

void Unsure::tellIfSure() {
    if (answer_ == 0 || !hasPurse_ || !hasBag_) return;
    const char* word = !before_ ? "ResultSeen" : *before_ == Holdings::now() ? "ResultNothing" : "ResultDone";
    forget();
    MessageBoxUILayer::ShowMessage(textOf(word));
}

}  // namespace game
