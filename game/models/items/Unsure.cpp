#include "game/models/items/Unsure.h"

#include "engine/loop/Ticker.h"
#include "game/bridge/NetManager.h"
#include "game/bridge/community/CommunityCommands.h"
#include "game/bridge/community/Requests.h"
#include "game/models/items/ItemModel.h"
#include "game/models/payments/Payments.h"
#include "game/models/player/PlayerModel.h"
#include "game/shell/screens/AtHome.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

constexpr float kPause = 3;  // seconds between two questions
constexpr const char* kMayCome = "mayCome";
constexpr float kLatest = 25;  // by then an overloaded server has carried it out, or never will

bool isPurseAsked() {
    return NetManager::sharedNetManager().isOpen(
        CS_TAMBOHALL_QUERY_PERSONAL_INFO, [me = PlayerModel::GetInstance().GetMyUin()](const auto& query) {
            return query.dwUin == me && (query.llQueryFlag & LogicSvc_PersonalInfo::BIT_FLAG_QUERY_DIAMOND);
        });
}

bool isBagAsked() {
    return NetManager::sharedNetManager().isOpen({CS_TAMBOHALL_FETCH_MY_ITEM});
}

}  // namespace

// Of several nobody can tell which one has changed what he has.
void Unsure::begin(const Unanswered& question, std::optional<Holdings> before) {
    before_ = answers_.empty() ? std::move(before) : std::nullopt;
    answers_.insert(question.number);
    hasPurse_ = hasBag_ = false;
    refusals_ = 0;
    tellOutcome(textOf("ResultUnknown"), this);
    const bool mayCome =
        effectOf(question.question) == Effect::Spends || engine::ticker().runs(this, kMayCome);
    engine::ticker().cancelAll(this);
    if (mayCome) engine::ticker().once(this, kMayCome, kLatest, [](float) {});
    engine::ticker().every(this, "ask", kPause, [this](float) { ask(); });
    Payments::ReqPurse();  // what is on its way may be older
    ItemModel::GetInstance().ReqGetItemList();
}

void Unsure::answered(std::int32_t answer) {
    if (answers_.empty()) return;
    before_.reset();
    answers_.extract(answer);
    if (answers_.empty()) forget();
}

void Unsure::forget() {
    answers_.clear();
    engine::ticker().cancelAll(this);
    MessageBoxUILayer::Withdraw(this);
}

bool Unsure::isAsking() {
    return isPurseAsked() || isBagAsked();
}

void Unsure::ask() {
    if (!hasPurse_ && !isPurseAsked()) Payments::ReqPurse();
    if (!hasBag_ && !isBagAsked()) ItemModel::GetInstance().ReqGetItemList();
}

void Unsure::seePurse(bool isThere) {
    isThere ? void(hasPurse_ = hasPurse_ || !isPurseAsked()) : void(++refusals_);
    tellIfSure();
}

void Unsure::seeBag(bool isThere) {
    isThere ? void(hasBag_ = hasBag_ || !isBagAsked()) : void(++refusals_);
    tellIfSure();
}

// What isn't to be seen yet may still come. Who reads too early that nothing was done pays twice.
void Unsure::tellIfSure() {
    constexpr int kMostRefusals = 10;
    const bool isSeen = hasPurse_ && hasBag_;
    if (answers_.empty() || (!isSeen && refusals_ < kMostRefusals)) return;
    // Something else may just be coming, or have come already.
    const bool isClear = isSeen && before_ && !NetManager::sharedNetManager().isOpen(Effect::Brings);
    if (isClear && before_ != Holdings::now()) return end("ResultDone");
    if (engine::ticker().runs(this, kMayCome)) return void(hasPurse_ = hasBag_ = false);
    end(isClear ? "ResultNothing" : isSeen ? "ResultSeen" : "ResultUnseen");
}

void Unsure::end(const char* word) {
    forget();
    tellOutcome(textOf(word));
}

}  // namespace game
