// What the player owns, and what he does with it: he buys, exchanges, merges, sells, wears and uses.
//
//     auto& items = ItemModel::GetInstance();
//     if (const ItemInfo* set = items.GetItemInfo(kEmojiSetItem)) ...
//     ItemModel::GetItemCfg(id)->szName
//     items.BuyProperty(kEmojiSetItem, 1);
//
// His money is the player's (PlayerModel.h). He buys one thing at a time: a button that spends something asks `IsBuying`.
// What comes of it:
//
//     "NOTIFY_ONFETCHMYITEMMSG"             another list of what he owns, or something has expired. MyPropertyStoreManager.h
//                                           shows it as a bag
//     "NOTIFY_ONGOODSPAY"                   he has bought something
//     "NOTIFY_ONBUYCARD"                    a week or month card
//     "NOTIFY_ON_BUY_COIN"                  coins; "NOTIFY_ONBUYCOINS" tells the table
//     "NOTIFY_ON_SELL_ITEM"                 he has sold something
//     "NOTIFY_ON_LIRRAMSG_FITONITEM"        he wears something, or wanted to
//     "NOTIFY_ON_LIRRAMSG_MERGEFRAGMENT"    fragments were to become something
//     "NOTIFY_ON_USE_ITEM_CLEAR_NEG_SCORE"  his negative score is gone
//
// He is told of all of it here, and purse and bag are asked for: after a refusal, too, for he has seen others. Of a purchase
// without an answer nobody knows what has become; until they are there he buys nothing else (Unsure.h).
#pragma once

#include "game/config/ConfigTable.h"
#include "game/models/NetModel.h"
#include "game/models/items/ItemInfoCfg.h"
#include "game/models/items/LotteryCfg.h"
#include "game/models/items/PopUpInfo.h"
#include "game/models/items/RechargeCfg.h"
#include "game/models/items/Unsure.h"
#include "game/shell/widgets/Head.h"

namespace DBAssistSvr {
struct CRspBuyGoods;
struct CRspEquipCard;
struct CRspGetItemInfo;
struct CRspSaveAvatar;
}  // namespace DBAssistSvr
namespace LogicSvc_ItemOperation {
struct CRspMergeFragment;
struct CRspSellItem;
struct CRspZeroNegativeScore;
}  // namespace LogicSvc_ItemOperation
namespace ZIVOBuyCard {
struct CRspBuyCard;
}
namespace ZIVOBuyCoins {
struct CRspBuyCoins;
}

namespace game {

enum class Purchase { Goods, Renewal };

class ItemModel : public NetModel<ItemModel> {
public:
    void Init() override;
    void Update() override { ReqGetItemList(); }
    void forgetPlayer() override;

    // --- What he owns. Expired things are not there.
    std::vector<ItemInfo> GetItems() const;
    bool HasList() const { return m_isKnown; }             // one has come
    const ItemInfo* GetItemInfo(std::int32_t item) const;  // the first of them; null: none
    std::int32_t GetFaceItemId() const;                    // the head frame that he wears; 0: none

    // --- What things are
    static const TItemInfoCfg* GetItemCfg(std::int32_t item) {
        return configTable<ItemInfoCfgLoader>().find(item);
    }
    static const TItemAttributeCfg* GetItemAttrCfg(std::int32_t attribute) {
        return configTable<ItemAttributeCfgLoader>().find(attribute);
    }
    static const TExchangeGoldCfg* GetRechargeCfg(std::int32_t pack) {
        return configTable<ExchangeGoldCfgLoader>().find(pack);
    }
    static const TBuyDiamondCfg* GetBuyDiamondCfg(std::int32_t pack) {
        return configTable<BuyDiamondCfgLoader>().find(pack);
    }
    static const TLotteryCfg* GetLotteryCfg(std::int32_t lottery);
    static bool GetIsHeadFrame(std::int32_t item) { return isHeadFrame(item); }
    static bool GetIsDynamicHeadFrame(std::int32_t item) { return isMovingHeadFrame(item); }
    static std::string GetItemAndCountName(std::int32_t item, std::int32_t count);  // "7天", "3个", "永久"
    static std::string GetItemDesc(const TItemInfoCfg& item);  // what it is good for, a line each

    // --- Purchases
    // Whether he has so many coins, diamonds or coupons. As long as only the servers know, they decide.
    static bool CanPay(std::int32_t priceType, std::int64_t price);
    // What comes before this one. An exchange that needs no question has left by then.
    PopUpType JudgePopUpKind(BuyKind kind, const PopUpInfo& info);
    // So many of the first offer for coins or diamonds, if the money is there. COINDIRECT: the request has left.
    PopUpType BuyProperty(std::int32_t item, std::int32_t amount);
    // Asks whether the player wants to buy what he lacks: the judge's COINNOTENOUGH or DIAMONDNOTENOUGH.
    static void ShowNotEnough(PopUpType lack);
    static void TellOfRefusal(std::int32_t answer, std::int32_t result);  // of a purchase, by the servers
    void TellOfNoAnswer(const Unanswered& question);  // to whatever spends or brings something
    bool IsBuying() const;  // or it isn't known yet what has become of the last purchase
    // The way of whatever may spend something. False when nothing has left; he is told why.
    bool Order(const Request& order);
    template <class Command>
    bool Order(TamboHallRequestID<Command> id, const std::type_identity_t<Command>& command) {
        return Order({id, command});
    }

    // As above.
    bool GoodsBuyMsgSend(std::int32_t item, std::int32_t priceType, std::int32_t count,
                         Purchase purchase = Purchase::Goods);
    bool OnBuyCardMsgSend(std::int32_t card);
    bool ReqExchangeCoin(std::int32_t coins);

    // --- Other requests
    void ReqGetItemList();
    // The purse, too, after whatever may have changed them. `answer`: the number of the one that says so.
    static void AskWhatHeHas(std::int32_t answer = 0);
    void SeePurse(bool isThere) { m_unsure.seePurse(isThere); }  // false: the servers don't tell it
    void ReqFitonItem(std::span<const std::int32_t> items);  // a frame that he wears already he takes off
    void ReqMergeFragment(std::int32_t fragment, std::int32_t count);
    void ReqSellItem(std::int32_t item, std::int32_t count);
    void ReqUseScoreItem(std::int32_t card, bool use);  // or stop it
    void ReqUseClearNegScore(std::int32_t item, std::int32_t scoreType);

private:
    friend NetModel;
    static std::span<const Route> routes();
    bool MayBuy();  // he is told to wait
    void DropExpired();
    void OnGetItemList(const DBAssistSvr::CRspGetItemInfo& list);
    void OnNoItemList(const Unanswered& question);
    void OnGoodsPay(const DBAssistSvr::CRspBuyGoods& bought);
    void OnBuyCoin(const ZIVOBuyCoins::CRspBuyCoins& bought);
    void OnBuyCard(const ZIVOBuyCard::CRspBuyCard& bought);
    void OnFitItem(const DBAssistSvr::CRspSaveAvatar& worn);
    void OnMergeFragment(const LogicSvc_ItemOperation::CRspMergeFragment& merged);
    void OnUseScoreItem(const DBAssistSvr::CRspEquipCard& used);
    void OnClearNegScore(const LogicSvc_ItemOperation::CRspZeroNegativeScore& cleared);
    void OnSellItem(const LogicSvc_ItemOperation::CRspSellItem& sold);

    std::vector<ItemInfo> m_items;
    bool m_isKnown = false;                 // what he owns
    Purchase m_purchase = Purchase::Goods;  // the latest
    std::optional<Holdings> m_before;       // what he had before his latest order; none: not known
    Unsure m_unsure;                        // what has become of requests without an answer
};

}  // namespace game
