// The store and the bag, as their screens show them: the offers, what the player owns, and the coupon market.
//
//     auto& store = MyPropertyStoreManager::GetInstance();
//     for (const TMarketCfg& offer : store.GetMarketHeadCfg()) addCell(offer.szName, store.GetPrice(offer));
//     for (const _PropertyInfo& thing : store.getMyPropertyInfo()) ...
//     store.ReqDQMarket(goods, count, DQ_MARKET_BUY);
//
// Lists and things are copies: tables and bag may change while they are shown. A pointer is good until new configuration
// comes.
//
//     "NOTIFY_ONFETCHMYITEMMSG"   there is another bag (ItemModel.h)
//     "NOTIFY_ON_DQ_MARKET"       the coupon market has answered. The player has been told of purchases and renewals
#pragma once

#include "game/config/ConfigTable.h"
#include "game/models/NetModel.h"
#include "game/models/items/MarketCfg.h"
#include "game/models/items/PopUpInfo.h"
#include "game/models/items/PropertyInfo.h"
#include "messages/community/ZIVODianQuanMarket.h"

namespace game {

enum DQMarketCommand { DQ_MARKET_QUERY = 1, DQ_MARKET_BUY = 2, DQ_MARKET_REFRESH = 3 };

class MyPropertyStoreManager : public NetModel<MyPropertyStoreManager> {
public:
    void Init() override;
    void forgetPlayer() override;

    // --- The bag
    std::vector<_PropertyInfo> getMyPropertyInfo() const;
    std::optional<_PropertyInfo> getPropertyInfo(std::int32_t item) const;  // the first of them
    bool IsHaveForeverItem(std::int32_t item) const;  // then more days of it are worth nothing
    bool judgeEmotionID() const;                      // whether he owns an emoji set

    // --- Offers, in the order of their numbers
    std::vector<TMarketCfg> GetMarketHeadCfg() const;  // head frames, and things: the first offer of each
    std::vector<TMarketCfg> GetMarketItemCfg() const;
    std::vector<TMarketCfg> GetMarketCfgVecByID(std::int32_t item) const;  // for coins or diamonds
    const TMarketCfg* GetMarketCfgByID(
        std::int32_t item) const;  // the first one, whatever it costs; null: none
    const TMarketCfg* GetMarketCfg(std::int32_t item,
                                   std::int32_t num) const;  // in this size, for coupons if there is one

    static std::int64_t GetPrice(const TMarketCfg& offer);  // today
    static PopUpInfo GetPopUp(const TMarketCfg& offer);     // for the judge (ItemModel.h)
    static int loadRestDay(std::string_view date);  // days until then, 0 without a date; -1: gone, or no date

    // --- The coupon market: goods that the servers choose for him each day
    void ReqDQMarket(std::int32_t goods, std::int32_t count, DQMarketCommand command);
    const ZIVODianQuanMarket::DQMarketInfo& GetDQMarketInfo() const {
        return m_stMarketInfo;
    }  // as last answered

private:
    friend NetModel;
    static std::span<const Route> routes();
    void OnDQMarket(const ZIVODianQuanMarket::CRspDQMarketPara& reply);
    void OnNoMarket(const Unanswered& question);

    ZIVODianQuanMarket::DQMarketInfo m_stMarketInfo;
};

}  // namespace game
