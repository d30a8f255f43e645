/*
 * Keeps the player's bag, answers questions about it, judges whether he can pay, and sends the
 * orders that use, sell or buy things. Spending orders pass through MayBuy, which refuses while
 * another is open or in doubt and otherwise takes a snapshot of what he has, for use if no answer
 * comes. The bag is replaced as a whole when the servers send it. In between, a ticker drops what
 * has run out, and lookups skip such items too, so they are right between two ticks.
 */
#include "game/models/items/ItemModel.h"

#include <algorithm>
#include <functional>

#include "clocks/Clocks.h"
#include "engine/loop/Ticker.h"
#include "game/bridge/community/CommunityCommands.h"
#include "game/bridge/community/Requests.h"
#include "game/models/items/MyPropertyStoreManager.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/tasks/TaskModel.h"
#include "game/notices/Items.h"
#include "game/notices/Network.h"
#include "game/settings/MyUserDefault.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/TipsLayer.h"
#include "game/shell/screens/ways/Store.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

bool isThere(const ItemInfo& item) {
    return item.expires == 0 || item.expires > clocks::seconds();
}

// A card that is still running can't be bought again. The week card may be on its last day. His tasks know.
PopUpType judgeCard(const PopUpInfo& card) {
    // Until the task list is here, the days left may be out of date, and a running card could be
    // paid for twice.
    if (TaskModel::GetInstance().IsListComing()) {
        TipsLayer::showTips(textOf("cross_check"));
        return NOPOPUP;
    }
    const bool isWeek = card.cardDayNum == 7;
    // A week card with 1 day left can be bought again, with 2 it can't; any other card must be at
    // 0. He is told here, so the caller gets NOPOPUP.
    if (card.validity > (isWeek ? 1 : 0)) {
        MessageBoxUILayer::ShowMessage(textOf(isWeek ? "weekCardRestDay" : "monthCardRestDay") +
                                       std::to_string(card.validity) + textOf("day") + textOf("timeToBuy"));
        return NOPOPUP;
    }
    return ItemModel::CanPay(PRICE_DIAMONDS, card.propertyPrice) ? CARDCONFIRM : DIAMONDNOTENOUGH;
}

}  // namespace

// --- what he owns

void ItemModel::Init() {
    NetModel::Init();
    // What he has bought last may have come, though the answer was lost with the line.
    engine::notices().observe(this, NOTIFY_ONRECONNECTINCHOOSEPLAYSCENE, [this] { ReqGetItemList(); });
    engine::ticker().every(this, "expiry", 1, [this](float) { DropExpired(); });
}

// The notice goes out only if something was removed; otherwise listeners would be told of a change
// at each tick.
void ItemModel::DropExpired() {
    if (std::erase_if(m_items, std::not_fn(isThere)) > 0) engine::notices().post(NOTIFY_ONFETCHMYITEMMSG);
}

void ItemModel::forgetPlayer() {
    m_items.clear();
    // Falls together with the bag, or the emptied one would pass for what the next player really
    // has.
    m_isKnown = false;
    m_unsure.forget();
}

std::vector<ItemInfo> ItemModel::GetItems() const {
    std::vector<ItemInfo> items;
    std::ranges::copy_if(m_items, std::back_inserter(items), isThere);
    return items;
}

// The pointer leads into m_items: use it at once, since the next fetch or DropExpired may make it
// invalid. It is null if he has no such item or it has run out.
const ItemInfo* ItemModel::GetItemInfo(std::int32_t id) const {
    const auto found =
        std::ranges::find_if(m_items, [id](auto& item) { return item.id == id && isThere(item); });
    return found == m_items.end() ? nullptr : &*found;
}

// Gives 0 if no head frame is worn or the worn one has run out.
std::int32_t ItemModel::GetFaceItemId() const {
    const auto worn = std::ranges::find_if(
        m_items, [](auto& item) { return item.inUse && GetIsHeadFrame(item.id) && isThere(item); });
    return worn == m_items.end() ? 0 : worn->id;
}

// --- what things are

const TLotteryCfg* ItemModel::GetLotteryCfg(std::int32_t lottery) {
    const auto& prizes = configTable<LotteryCfgLoader>().rows();
    const auto prize = std::ranges::find(prizes, lottery, [](auto& row) { return row.second.iLotteryID; });
    return prize == prizes.end() ? nullptr : &prize->second;
}

// The item's name isn't part of the result. A timed item with 7 gives 7 and the unit for days,
// kForever gives a text without a number, and other items are counted in pieces. An unknown id
// gives an empty text.
std::string ItemModel::GetItemAndCountName(std::int32_t item, std::int32_t count) {
    const TItemInfoCfg* cfg = GetItemCfg(item);
    if (!cfg) return {};
    if (!cfg->isTimed()) return std::to_string(count) + textOf("diamondUnit");
    return count == kForever ? textOf("item_forever") : std::to_string(count) + textOf("UnitDay");
}

std::string ItemModel::GetItemDesc(const TItemInfoCfg& item) {
    // The written description serves only items without attributes. The others get one line for
    // each attribute, and ids that the table lacks are skipped.
    if (item.iAttrNum == 0) return item.szDesc;
    std::string lines;
    for (const std::int32_t id : item.attributes())
        if (const TItemAttributeCfg* attribute = GetItemAttrCfg(id))
            lines += "-" + attribute->szName + "," + textOf("ItemAttr1") +
                     std::to_string(attribute->iPercent) + "%\n";
    return lines;
}

// --- purchases

bool ItemModel::CanPay(std::int32_t priceType, std::int64_t price) {
    using namespace LogicSvc_PersonalInfo;
    const PlayerModel& players = PlayerModel::GetInstance();
    // While the balance isn't known he is taken to be able to pay, and the servers decide; a 0
    // that nobody has told would send him to recharge. The check also comes before his info is
    // dereferenced.
    if (!players.knowsOfMe(priceType == PRICE_DIAMONDS ? BIT_FLAG_QUERY_DIAMOND : BIT_FLAG_QUERY_ECSYS))
        return true;
    const PlayerOnlineInfo& me = *players.GetMyInfo();
    // A price type other than coins or diamonds is measured against the coupons.
    return (priceType == PRICE_COINS      ? me.llCoin
            : priceType == PRICE_DIAMONDS ? me.iDiamond
                                          : me.iCoupon) >= price;
}

// Tells the caller which box to show, but isn't a mere question: exchanging coins sends the order
// right here if he has the diamonds and doesn't want to be asked. NOPOPUP then means that nothing
// is left to show.
PopUpType ItemModel::JudgePopUpKind(BuyKind kind, const PopUpInfo& info) {
    const bool asksFirst = MyUserDefault::sharedUserDefault().getZuanshiEnable();
    const bool hasCoins = CanPay(PRICE_COINS, info.propertyPrice);
    const bool hasDiamonds = CanPay(PRICE_DIAMONDS, info.propertyPrice);
    switch (kind) {
        case BUYKIND_EXCHANGECOIN:
            if (!hasDiamonds) return DIAMONDNOTENOUGH;
            if (asksFirst) return DIAMONDCONFIRM;
            ReqExchangeCoin(info.coinNum);
            return NOPOPUP;
        case BUYKIND_DIAMOND:
            // Renewals enter at the next case and so skip the judging of cards.
            if (info.cardDayNum > 0) return judgeCard(info);
            [[fallthrough]];
        case BUYKIND_RENEWDIAMOND:
            if (!hasDiamonds) return DIAMONDNOTENOUGH;
            return asksFirst ? DIAMONDCONFIRM : DIAMONDDIRECT;
        case BUYKIND_COIN:
        case BUYKIND_RENEWCOIN:
            return hasCoins ? COINDIRECT : COINNOTENOUGH;
    }
    return NOPOPUP;
}

PopUpType ItemModel::BuyProperty(std::int32_t item, std::int32_t amount) {
    const auto offers = MyPropertyStoreManager::GetInstance().GetMarketCfgVecByID(item);
    if (offers.empty()) return NOPOPUP;
    const TMarketCfg& offer = offers.front();
    // The amount counts offers, while the order counts pieces: 2 of an offer of 10 pieces for 50
    // cost 100 and order 20.
    if (!CanPay(offer.iPriceType, MyPropertyStoreManager::GetPrice(offer) * amount))
        return offer.iPriceType == PRICE_COINS ? COINNOTENOUGH : DIAMONDNOTENOUGH;
    GoodsBuyMsgSend(item, offer.iPriceType, amount * offer.iNum);
    return COINDIRECT;
}

void ItemModel::ShowNotEnough(PopUpType lack) {
    const bool coins = lack == COINNOTENOUGH;
    // The tab is worked out now and captured by value, since the local it depends on is gone when
    // he answers the box.
    MessageBoxUILayer::Ask(
        textOf(coins ? "coinNotEnough" : "diamondNotEnough"), &GetInstance(),
        [tab = coins ? RECHARGE_TAB_COIN : RECHARGE_TAB_DIAMOND] { openScreen(ways::Recharge, tab); },
        textOf("buyText") + textOf(coins ? "coinText" : "diamondText"));
}

// A purchase is unsettled in two ways: its answer is still awaited, or none came and m_unsure
// hasn't cleared it up.
bool ItemModel::IsBuying() const {
    return m_unsure || NetManager::sharedNetManager().isOpen(Effect::Spends);
}

bool ItemModel::MayBuy() {
    if (IsBuying()) return TipsLayer::showTips(textOf("cross_check")), false;
    // Must happen before the order is sent, or the snapshot could already show its effect. It
    // stays empty while Unsure is asking or when not all balances are known.
    m_before = Unsure::isAsking() ? std::nullopt : Holdings::now();
    return true;
}

// Orders that don't spend skip MayBuy; one that it refuses is never sent.
bool ItemModel::Order(const Request& order) {
    return (effectOf(order) != Effect::Spends || MayBuy()) && request(order);
}

bool ItemModel::GoodsBuyMsgSend(std::int32_t item, std::int32_t priceType, std::int32_t count,
                                Purchase purchase) {
    // Called here rather than through Order, because m_purchase may be overwritten only once no
    // other purchase is open.
    if (!MayBuy()) return false;
    m_purchase = purchase;
    return request(CS_TAMBOHALL_GOODS_PAY, {.iGoodsCount = 1, .astGoods = {{{item, count, priceType}}}});
}

bool ItemModel::OnBuyCardMsgSend(std::int32_t card) {
    return Order(CS_TAMBOHALL_BUY_CARD, {card});
}

bool ItemModel::ReqExchangeCoin(std::int32_t coins) {
    return Order(CS_TAMBOHALL_BUY_COINS, {coins});
}

// --- other requests

void ItemModel::ReqGetItemList() {
    request(CS_TAMBOHALL_FETCH_MY_ITEM);
}

void ItemModel::ReqFitonItem(std::span<const std::int32_t> items) {
    TCMD_UPDATE_FITONITEM command;
    // The command has a fixed number of places, and copying more would write past them. An empty
    // list is sent, with a count of 0.
    if (items.size() > command.ItemID.size()) return;
    command.iCount = std::int32_t(items.size());
    std::ranges::copy(items, command.ItemID.begin());
    Order(CS_TAMBOHALL_FITON_ITEM, command);
}

void ItemModel::ReqMergeFragment(std::int32_t fragment, std::int32_t count) {
    Order(CS_TAMBOHALL_MERGE_FRAGMENT, {fragment, count});
}

void ItemModel::ReqSellItem(std::int32_t item, std::int32_t count) {
    Order(CS_TAMBOHALL_SELL_ITEM, {item, count});
}

// While another bag is on its way, the one that he sees may have the card in another state.
void ItemModel::ReqUseScoreItem(std::int32_t card, bool use) {
    if (isOpen({CS_TAMBOHALL_FETCH_MY_ITEM})) return TipsLayer::showTips(textOf("cross_check"));
    // The second field runs the other way round: 0 puts the card to use, 1 stops it.
    Order(CS_TAMBOHALL_USE_SCORE_ITEM, {card, use ? 0 : 1});
}

void ItemModel::ReqUseClearNegScore(std::int32_t item, std::int32_t scoreType) {
    Order(CS_TAMBOHALL_USE_CLEAR_NEG_SCORE, {item, scoreType});
}

}  // namespace game
