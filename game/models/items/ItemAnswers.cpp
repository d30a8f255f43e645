// What becomes of the player's requests about his things and his money. He may have closed the screen where he has asked,
// so it is told and fetched here.
#include "clocks/Clocks.h"
#include "game/bridge/community/Requests.h"
#include "game/models/items/ItemModel.h"
#include "game/models/items/MyPropertyStoreManager.h"
#include "game/models/payments/Payments.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/tasks/TaskModel.h"
#include "game/notices/Items.h"
#include "game/notices/Players.h"
#include "game/shell/screens/AtHome.h"
#include "game/shell/screens/TipsLayer.h"
#include "game/shell/screens/ways/Items.h"
#include "game/text/StringParser.h"
#include "messages/community/DBAssistSvr.h"
#include "messages/community/LogicSvc_ItemOperation.h"
#include "messages/community/ZIVOBuyCard.h"
#include "messages/community/ZIVOBuyCoins.h"

namespace game {
namespace {

using namespace LogicSvc_PersonalInfo;

// The servers' clock and the phone's may differ: what counts is how long is left.
std::int64_t expiryOf(const DBAssistSvr::TItem& item, std::uint32_t serverTime) {
    // Both 0 and -1 stand for no end and become 0, which isThere reads as never.
    if (item.iValidTime == 0 || item.iValidTime == -1) return 0;
    // With the phone at 1000, the servers at 1300 and the end at 1900, 600 seconds are left, so
    // the item expires at 1600 here. Both values are widened first, so an end already past gives a
    // negative rest instead of wrapping round.
    return clocks::seconds() + std::int64_t{item.iValidTime} - std::int64_t{serverTime};
}

// The balances come with the answer, so they are put into his record at once, ahead of the purse
// that AskWhatHeHas requests. They are stored before the notice, since its listeners may read
// them.
void takeBalance(std::int64_t coins, std::int32_t diamonds) {
    PlayerModel& players = PlayerModel::GetInstance();
    PlayerOnlineInfo& me = players.AddPlayerInfo(players.GetMyUin());
    me.llCoin = coins;
    me.iDiamond = diamonds;
    engine::notices().post(NOTIFY_ON_COIN_CHANGE);
}

// Joins two parallel lists by index. The list of ids sets the length, so without ids the result is
// empty.
std::vector<ItemCount> itemsOf(const LogicSvc_ItemOperation::CommonItemInfo& list) {
    std::vector<ItemCount> items;
    for (std::size_t i = 0; i < list.list_ItemIDList().size(); ++i)
        items.push_back({list.ItemIDList[i], list.ItemCountList[i]});
    return items;
}

// "合成成功，获得7天星光头像框"
std::string mergedText(const ItemCount& made) {
    // Either table may lack the item; then its unit or its name is left out and the count still
    // shows.
    const TMarketCfg* offer = MyPropertyStoreManager::GetInstance().GetMarketCfgByID(made.id);
    const TItemInfoCfg* item = ItemModel::GetItemCfg(made.id);
    return textOf("MergeFragmentTip") + std::to_string(made.count) + (offer ? offer->szUnit : "") +
           (item ? item->szName : "");
}

}  // namespace

// Ties each answer's number to the method that reads it and to the one called when none comes.
// Fetching the bag changes nothing, so it has a failure method of its own; the others are orders
// whose outcome is then in doubt.
std::span<const ItemModel::Route> ItemModel::routes() {
    using Me = ItemModel;
    // Static, because the span that is returned only points at the table.
    static constexpr Route kRoutes[] = {
        route<SC_TAMBOHALL_FETCH_MY_ITEM, &Me::OnGetItemList, &Me::OnNoItemList>,
        route<SC_TAMBOHALL_GOODS_PAY, &Me::OnGoodsPay, &Me::TellOfNoAnswer>,
        route<SC_TAMBOHALL_BUY_COINS, &Me::OnBuyCoin, &Me::TellOfNoAnswer>,
        route<SC_TAMBOHALL_BUY_CARD, &Me::OnBuyCard, &Me::TellOfNoAnswer>,
        route<SC_TAMBOHALL_FITON_ITEM, &Me::OnFitItem, &Me::TellOfNoAnswer>,
        route<SC_TAMBOHALL_MERGE_FRAGMENT, &Me::OnMergeFragment, &Me::TellOfNoAnswer>,
        route<SC_TAMBOHALL_USE_SCORE_ITEM, &Me::OnUseScoreItem, &Me::TellOfNoAnswer>,
        route<SC_TAMBOHALL_CLEAR_NEG_SCORE, &Me::OnClearNegScore, &Me::TellOfNoAnswer>,
        route<SC_TAMBOHALL_SELL_ITEM, &Me::OnSellItem, &Me::TellOfNoAnswer>,
    };
    return kRoutes;
}

// Each answer to an order passes through here, refusals included. It settles the order: the
// snapshot taken before it is dropped, m_unsure learns which answer came, and purse and bag are
// fetched again.
void ItemModel::AskWhatHeHas(std::int32_t answer) {
    GetInstance().m_before.reset();
    GetInstance().m_unsure.answered(answer);
    Payments::ReqPurse();
    GetInstance().ReqGetItemList();
}

void ItemModel::OnGetItemList(const DBAssistSvr::CRspGetItemInfo& list) {
    // A failed fetch leaves the old bag standing.
    if (list.iResult != 0) return m_unsure.seeBag(false);
    m_isKnown = true;
    // Pointers got from GetItemInfo are dead from here on.
    m_items.clear();
    for (const DBAssistSvr::TItem& item : list.list_astItem()) {
        // Bit 0 of the first byte says that the item is in use: 3 is in use, 2 isn't. The field
        // may be empty, so that is tested before the byte is read.
        const auto flags = item.bytes_szReserved();
        m_items.push_back({.id = item.iID,
                           .count = item.iCount,
                           .expires = expiryOf(item, list.dwServerTime),
                           .inUse = !flags.empty() && (flags[0] & 1) != 0});
    }
    engine::notices().post(NOTIFY_ON_GET_ITEM_LIST);
    engine::notices().post(NOTIFY_ONFETCHMYITEMMSG);
    // Told last, when m_items already holds the new bag, so that whatever is read from the model
    // then is current.
    m_unsure.seeBag(true);
}

// Silence is as good as a refusal. Without a line nobody has been asked.
void ItemModel::OnNoItemList(const Unanswered& question) {
    if (question.end != End::NotSent) m_unsure.seeBag(false);
}

// A question that was never sent can't have changed anything, so a tip is enough. One that was
// sent may have been carried out although no answer came, so m_unsure takes over, and IsBuying
// stays true while it is set.
void ItemModel::TellOfNoAnswer(const Unanswered& question) {
    if (question.end == End::NotSent) return TipsLayer::showTips(textOf("NetTimeOut"));
    if (question.number == SC_TAMBOHALL_BUY_CARD)
        TaskModel::GetInstance().ReqGetTaskList();  // it would be there
    // The snapshot belongs to the last spending order, so a question of another kind gets none.
    m_unsure.begin(question, effectOf(question.question) == Effect::Spends ? m_before : std::nullopt);
}

// --- purchases

void ItemModel::TellOfRefusal(std::int32_t answer, std::int32_t result) {
    // This result leads to the box that offers the recharge screen. Others are told by number: 7
    // gives the text "buyfailed" followed by 7.
    constexpr std::int32_t kTooFewCoins = 1008;
    AskWhatHeHas(answer);
    if (result == kTooFewCoins) return ShowNotEnough(COINNOTENOUGH);
    tellOutcome(textOf("buyfailed") + std::to_string(result));
}

void ItemModel::OnGoodsPay(const DBAssistSvr::CRspBuyGoods& bought) {
    if (bought.iResult != 0) return TellOfRefusal(SC_TAMBOHALL_GOODS_PAY, bought.iResult);
    AskWhatHeHas(SC_TAMBOHALL_GOODS_PAY);
    // MayBuy lets no second purchase start while one is open, so m_purchase, set when the order
    // was sent, still fits this answer.
    engine::notices().post(NOTIFY_ONGOODSPAY, m_purchase);
}

void ItemModel::OnBuyCoin(const ZIVOBuyCoins::CRspBuyCoins& bought) {
    if (bought.iResult != 0) return TellOfRefusal(SC_TAMBOHALL_BUY_COINS, bought.iResult);
    takeBalance(bought.llLeftCoins, bought.iLeftDiamond);
    AskWhatHeHas(SC_TAMBOHALL_BUY_COINS);
    TipsLayer::showTips(textOf("exchangeSuccess"));
    engine::notices().post(NOTIFY_ON_BUY_COIN);
    engine::notices().post(NOTIFY_ONBUYCOINS);
}

void ItemModel::OnBuyCard(const ZIVOBuyCard::CRspBuyCard& bought) {
    if (bought.iResult != 0) return TellOfRefusal(SC_TAMBOHALL_BUY_CARD, bought.iResult);
    takeBalance(bought.llLeftCoin, bought.iLeftDiamond);
    AskWhatHeHas(SC_TAMBOHALL_BUY_CARD);
    engine::notices().post(NOTIFY_ONBUYCARD);
}

// --- the rest

void ItemModel::OnFitItem(const DBAssistSvr::CRspSaveAvatar& worn) {
    // A count of 0 means that something was taken off. This picks the tip and goes along with the
    // notice.
    const bool isWorn = worn.nAvatarCount > 0;
    AskWhatHeHas(SC_TAMBOHALL_FITON_ITEM);
    if (worn.iResult == 0) {
        PlayerModel& players = PlayerModel::GetInstance();
        // The bag tells only which items are in use; how he looks is part of his personal info,
        // which is fetched only if the change succeeded.
        players.ReqPersonalInfo(players.GetMyUin(), BIT_FLAG_QUERY_FACE_NICK | BIT_FLAG_QUERY_AVATAR);
        TipsLayer::showTips(textOf(isWorn ? "baguseheadsuccess" : "bagunuseheadsuccess"));
    } else {
        TipsLayer::showTips(textOf("baguseheadfailed") + std::to_string(worn.iResult));
    }
    // Posted after a failure too; listeners tell by the first value, where 0 is success.
    engine::notices().post(NOTIFY_ON_LIRRAMSG_FITONITEM, {worn.iResult, isWorn});
}

void ItemModel::OnMergeFragment(const LogicSvc_ItemOperation::CRspMergeFragment& merged) {
    AskWhatHeHas(SC_TAMBOHALL_MERGE_FRAGMENT);
    // Posted before the result is looked at, so it says that an answer has come, not that anything
    // was made.
    engine::notices().post(NOTIFY_ON_LIRRAMSG_MERGEFRAGMENT);
    if (merged.iRet != 0) return tellOutcome(textOf("MergeFailed") + std::to_string(merged.iRet));

    // What was made may have come apart again: then he gets that, and reads what it was.
    std::vector<ItemCount> made = itemsOf(merged.stFinalItems), parts = itemsOf(merged.stDecomposeItems);
    // If 1 frame came apart into 20 fragments, the screen gets the 20 fragments and the message
    // names the frame. Without parts the message stays empty and the made items are shown. An
    // empty list has no front, hence the second test.
    const std::string message = parts.empty() || made.empty() ? "" : mergedText(made.front());
    openAtHome(ways::ItemsReceived, {parts.empty() ? std::move(made) : std::move(parts), message});
}

void ItemModel::OnUseScoreItem(const DBAssistSvr::CRspEquipCard& used) {
    AskWhatHeHas(SC_TAMBOHALL_USE_SCORE_ITEM);
    // Success is silent here, and each failure gets the same text without its number.
    if (used.iResult != 0) tellOutcome(textOf("UseSameTypeScoreCard"));
}

void ItemModel::OnClearNegScore(const LogicSvc_ItemOperation::CRspZeroNegativeScore& cleared) {
    AskWhatHeHas(SC_TAMBOHALL_CLEAR_NEG_SCORE);
    if (cleared.iRet != 0) return tellOutcome(textOf("UseItemFailed") + std::to_string(cleared.iRet));
    TipsLayer::showTips(textOf("UseItemCardSuccess"));
    engine::notices().post(NOTIFY_ON_USE_ITEM_CLEAR_NEG_SCORE);
}

void ItemModel::OnSellItem(const LogicSvc_ItemOperation::CRspSellItem& sold) {
    AskWhatHeHas(SC_TAMBOHALL_SELL_ITEM);
    if (sold.iRet == 0) {
        TipsLayer::showTips(textOf("HasSell"));
        return engine::notices().post(NOTIFY_ON_SELL_ITEM);
    }
    // Some refusals have a text of their own, found by number: 3 looks up "ItemSellResult3". If
    // that is empty, the general text with the number is shown.
    const std::string why = textOf("ItemSellResult" + std::to_string(sold.iRet));
    TipsLayer::showTips(why.empty() ? textOf("SellFailed") + std::to_string(sold.iRet) : why);
}

}  // namespace game
