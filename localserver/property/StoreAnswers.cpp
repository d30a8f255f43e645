/*
 * Turns a player's orders into changes of his property and tells him what came of them. The
 * constructor reads the offers and the exchange rates first, then hangs its handlers on Commands;
 * they hold this object by its address, so it must live as long as orders come in. A handler takes
 * what is paid before it gives what is bought, and a failed take ends that purchase with a code of
 * Result. Balances and bags in the replies are read last, so that they show the state after the
 * order.
 */
#include "localserver/property/StoreAnswers.h"

#include <algorithm>

#include "clocks/Clocks.h"
#include "localserver/property/Payer.h"
#include "messages/community/DBAssistSvr.h"
#include "messages/community/LogicSvc_ItemOperation.h"
#include "messages/community/ZIVOBuyCard.h"
#include "messages/community/ZIVOBuyCoins.h"

namespace localserver {
namespace {

using namespace DBAssistSvr;
using namespace LogicSvc_ItemOperation;

// Coins are given like an item, by this number; the replies then read them from the estate's
// balance. The week card differs from other cards in two places: when it may be bought again, and
// how many coins come with it.
constexpr std::int32_t kCoins = 2004000003, kWeekCard = 2008010001;
constexpr std::int32_t kMerged = 2007130001, kMergedDays = 7;  // what fragments become
constexpr std::int32_t kInPlaceOfMerged = 3000;                // coins, for who has that for ever

// The three replies that carry a bag name their list in two ways. The name that the record has is
// picked while compiling, so a record with neither doesn't compile.
template <class Record>
void putBag(Record& reply, const std::vector<Thing>& bag) {
    for (const Thing& thing : bag) {
        if constexpr (requires { reply.add_astItemInfo(); })
            reply.add_astItemInfo() = itemOf(thing);
        else
            reply.add_astItem() = itemOf(thing);
    }
}

// Makes a list of exactly one item: the count of entries is set to 1, and only the first place is
// filled.
void put(CommonItemInfo& list, std::int32_t item, std::int32_t count) {
    list.iCount = 1;
    list.ItemIDList[0] = item;
    list.ItemCountList[0] = count;
}

}  // namespace

// The rows keep their order in offers_. Where two rows agree in item, count and currency,
// findOffer returns the earlier one.
StoreAnswers::StoreAnswers(Commands& commands, const Logins& logins, Property& property)
    : logins_(logins), property_(property) {
    // Columns of MarketCfg, counted from 0.
    enum { Item = 0, Count = 4, Label = 6, PriceKind = 9, Percent = 10, Amount = 11 };
    for (const Row& row : readTable("MarketCfg")) {
        // The percent is what remains to be paid, not what is taken off, and it counts only in
        // rows with the label 3. An amount of 200 at 80 percent costs 200 * 80 / 100 = 160. The
        // division drops fractions: 99 at 50 percent costs 49.
        const std::int64_t percent = row.cells[Label] == "3" ? row.number(Percent) : 100;
        offers_.push_back({std::int32_t(row.number(Item)),
                           std::int32_t(row.number(Count)),
                           {Currency(row.number(PriceKind)), row.number(Amount) * percent / 100}});
    }
    // The coins in column 1 are the key, the diamonds in column 2 the price. If a number of coins
    // is written twice, emplace keeps the first row.
    for (const Row& row : readTable("ExchangeGoldCfg"))
        exchanges_.emplace(row.number(1), Price{Currency::Diamonds, row.number(2)});
    sellFor(commands);
    mergeAndBuyBack(commands);
    wearAndUse(commands);
}

// The result points into offers_, which is filled in the constructor and not changed afterwards,
// so it stays good while this object lives.
const StoreAnswers::Offer* StoreAnswers::findOffer(std::int32_t item, std::int32_t count,
                                                   Currency currency) const {
    // The count belongs to the offer and isn't multiplied: where an item is offered for 7 and for
    // 30 days, an order for 14 finds nothing.
    const auto offer = std::ranges::find_if(offers_, [=](const Offer& offer) {
        return offer.item == item && offer.count == count && offer.price.currency == currency;
    });
    return offer == offers_.end() ? nullptr : &*offer;
}

// The order of the checks matters: what is not offered, or owned for ever already, is refused
// before the price is taken, so a refused order costs nothing.
std::int32_t StoreAnswers::buy(std::uint32_t uin, const Offer* offer) {
    // Indexed by the number of the currency, so the entries must stand in the order of Currency's
    // values. Done only fills place 0.
    constexpr Result kLacks[] = {Done, TooFewCoins, TooFewDiamonds, TooFewCoupons};
    if (!offer) return NotOffered;
    if (property_.hasForever(uin, offer->item)) return OwnedForever;
    if (!property_.take(uin, offer->price)) return kLacks[int(offer->price.currency)];
    property_.give(uin, offer->item, offer->count);
    return Done;
}

// The next one only when this one ends.
std::int32_t StoreAnswers::buyCard(std::uint32_t uin, std::int32_t card, const Offer* offer) {
    // The week card can be bought again on its last day: with 1 day left 1 > 1 is false and it is
    // sold, with 2 it is InUse. Any other card must have no days left.
    const int mayBeLeft = card == kWeekCard ? 1 : 0;
    return property_.daysLeft(uin, card) > mayBeLeft ? InUse : buy(uin, offer);
}

void StoreAnswers::sellFor(Commands& commands) {
    commands.on<CReqBuyGoods>({.shMsgID = 16045, .service = 160}, [this](const CReqBuyGoods& order) {
        // The payer is checked once, before the first purchase of the order.
        requirePayer(logins_, order.dwSrcUin, order.stDiamondReqInfo);
        auto reply = std::make_unique<CRspBuyGoods>();
        reply->dwSrcUin = reply->dwDstUin = order.dwSrcUin;
        // Each item is bought on its own: one that fails neither stops the next nor gives back
        // those before it. Its own result stands in the list, while iResult keeps the last
        // failure. Done, 1008, Done gives 1008.
        for (const TGoodsItem& goods : order.list_astGoodsItem()) {
            const auto currency = Currency(goods.iMoneyType);
            const bool isHere = currency != Currency::Coupons;  // the coupon market has its own door
            // Without an offer buy answers NotOffered, so an order in coupons ends with 1011 even
            // if the table has such an offer.
            const std::int32_t result =
                buy(order.dwSrcUin, isHere ? findOffer(goods.iGoodsID, goods.iCount, currency) : nullptr);
            reply->add_astGoodsItem() = {result, goods.iMoneyType, goods.iGoodsID};
            if (result != Done) reply->iResult = result;
        }
        // Read after the loop, so that the bag and the balances include what was just bought.
        const Estate& estate = property_.of(order.dwSrcUin);
        putBag(*reply, estate.bag);
        reply->iLeftDiamond = estate.diamonds;
        reply->llLeftBean = estate.coins;
        return reply;
    });
    commands.on<ZIVOBuyCoins::CReqBuyCoins>({.shMsgID = 16081, .service = 160}, [this](const auto& order) {
        requirePayer(logins_, order.dwUin, order);
        // Only the numbers of coins that the table has can be bought. Any other leaves the reply
        // at NotOffered, with nothing taken.
        const auto price = exchanges_.find(order.iBuyCoins);
        ZIVOBuyCoins::CRspBuyCoins reply{.iResult = NotOffered, .dwSrcUin = order.dwUin};
        if (price != exchanges_.end())
            reply.iResult = property_.take(order.dwUin, price->second) ? Done : TooFewDiamonds;
        // Done is reached only where a price was found, so price may be followed here.
        if (reply.iResult == Done) {
            property_.give(order.dwUin, kCoins, order.iBuyCoins);
            reply.iDiamondPay = std::int32_t(price->second.amount);
            reply.iCoinsAdd = order.iBuyCoins;
        }
        reply.iLeftDiamond = property_.of(order.dwUin).diamonds;
        reply.llLeftCoins = property_.of(order.dwUin).coins;
        return reply;
    });
    commands.on<ZIVOBuyCard::CReqBuyCard>({.shMsgID = 16082, .service = 160}, [this](const auto& order) {
        requirePayer(logins_, order.dwUin, order);
        // A card is an ordinary offer: one piece, paid in diamonds.
        const Offer* card = findOffer(order.iCardType, 1, Currency::Diamonds);
        ZIVOBuyCard::CRspBuyCard reply{.iResult = buyCard(order.dwUin, order.iCardType, card),
                                       .dwSrcUin = order.dwUin};
        // Done also means that card isn't null, since buy answers NotOffered for a null offer.
        if (reply.iResult == Done) {
            reply.iDiamondPay = std::int32_t(card->price.amount);
            // The coins that come at once with the card, given on top of it and reported in
            // iCoinAdd.
            reply.iCoinAdd = order.iCardType == kWeekCard ? 6000 : 25000;
            property_.give(order.dwUin, kCoins, reply.iCoinAdd);
            if (onCard) onCard(order.dwUin);
        }
        reply.iLeftDiamond = property_.of(order.dwUin).diamonds;
        reply.llLeftCoin = property_.of(order.dwUin).coins;
        return reply;
    });
}

void StoreAnswers::mergeAndBuyBack(Commands& commands) {
    commands.on<CReqMergeFragment>({.shMsgID = 16092, .service = 160}, [this](const auto& order) {
        CRspMergeFragment reply{.dwUin = order.dwUin, .iRet = NotOwned};
        const Row* fragment = property_.item(order.iItemID);
        // The order counts finished pieces, not fragments: with a MergeCount of 10, an order of 3
        // needs 30 fragments. An unknown item, one that has no merge count, and an order of zero
        // or less all come out below 1 and are answered with NotOwned.
        const std::int64_t needed = fragment ? fragment->number(Property::MergeCount) * order.iItemCount : 0;
        if (needed < 1 || !property_.take(order.dwUin, order.iItemID, std::int32_t(needed))) return reply;

        reply.iRet = Done;
        const std::int32_t days = kMergedDays * order.iItemCount;
        // The reply names the merged item even when the player has it for ever. In that case
        // stDecomposeItems says what he gets in its place: for 2 pieces, 6000 coins instead of 14
        // days.
        put(reply.stFinalItems, kMerged, days);
        if (property_.hasForever(order.dwUin, kMerged)) {
            put(reply.stDecomposeItems, kCoins, kInPlaceOfMerged * order.iItemCount);
            property_.give(order.dwUin, kCoins, kInPlaceOfMerged * order.iItemCount);
        } else {
            property_.give(order.dwUin, kMerged, days);
        }
        return reply;
    });
    commands.on<CReqSellItem>({.shMsgID = 16099, .service = 160}, [this](const CReqSellItem& order) {
        const auto payer = order.bytes_szM_ucTransparent();  // behind its size
        // The first two bytes hold the size of what follows, the low byte first: 16 and 1 mean 16
        // + 256 = 272 bytes, in a field of 274. The test for at least two bytes must come first,
        // as the others read both of them.
        if (payer.size() < 2 || payer[0] + payer[1] * 256u != payer.size() - 2) throw Refusal("another size");
        requirePayerBlock(logins_, order.dwUin, payer.subspan(2));
        const Row* item = property_.item(order.iItemID);
        CRspSellItem reply{.dwUin = order.dwUin, .iRet = NotOffered, .iItemID = order.iItemID};
        // Only items whose Sells column is 1 are bought back. The rest stay at NotOffered, and
        // nothing is taken.
        if (!item || item->number(Property::Sells) != 1) return reply;
        reply.iRet = property_.take(order.dwUin, order.iItemID, order.iItemCount) ? Done : NotOwned;
        if (reply.iRet != Done) return reply;
        reply.iRecvItemID = std::int32_t(item->number(Property::SellsFor));
        // The price is for one piece: 3 pieces at 50 bring 150 of the item named in SellsFor.
        reply.iRecvItemCount = std::int32_t(item->number(Property::SellPrice)) * order.iItemCount;
        property_.give(order.dwUin, reply.iRecvItemID, reply.iRecvItemCount);
        return reply;
    });
    commands.on<CReqOpenChest>({.shMsgID = 16046, .service = 160}, [this](const CReqOpenChest& order) {
        auto reply = std::make_unique<CRspOpenChest>();
        reply->dwUin = order.dwUin;
        reply->iItemID = order.iItemID;
        // All the chests are taken in one step. If that fails, the reply goes back without
        // contents and without a bag.
        reply->iResult = property_.take(order.dwUin, order.iItemID, order.iChestCount) ? Done : NotOwned;
        if (reply->iResult != Done) return reply;
        for (const Content& content : contentOf(order.iItemID)) {
            // The contents are multiplied rather than opened chest by chest: 3 chests with 500 of
            // something give one entry of 1500.
            reply->add_astChestItemInfo() = {content.item, content.count * order.iChestCount, 0};
            property_.give(order.dwUin, content.item, content.count * order.iChestCount);
        }
        putBag(*reply, property_.of(order.dwUin).bag);
        return reply;
    });
}

void StoreAnswers::wearAndUse(Commands& commands) {
    commands.on<CReqGetItemInfo>({.shMsgID = 15903, .service = 160}, [this](const CReqGetItemInfo& question) {
        auto items = std::make_unique<CRspGetItemInfo>();
        items->dwUin = question.dwUin;
        items->dwServerTime = std::uint32_t(clocks::seconds());
        putBag(*items, property_.bagOf(question.dwUin));
        return items;
    });
    // One frame at a time. The one that he wears already he takes off.
    commands.on<CReqSaveAvatar>({.shMsgID = 15923, .service = 159}, [this](const CReqSaveAvatar& order) {
        const std::int32_t worn = property_.frameOf(order.dwUin);
        // 0 stands for no frame, which an empty list means too.
        const std::int32_t wanted = order.nAvatarCount > 0 ? order.AvatarInfo[0] : 0;
        CRspSaveAvatar reply{.dwUin = order.dwUin};
        // Looked up before the old frame comes off, so that an order for a frame he doesn't own
        // leaves him wearing the old one.
        Thing* frame = property_.find(order.dwUin, wanted);
        if (wanted != 0 && !frame) {
            reply.iResult = NotOwned;
            return reply;
        }
        if (Thing* old = property_.find(order.dwUin, worn)) old->inUse = false;
        // The old frame is off by now. If he wanted none, or the one he had on, it stays so, and
        // the empty list in the reply says that he wears nothing.
        if (!frame || wanted == worn) return reply;
        frame->inUse = true;
        reply.set_AvatarInfo({&wanted, 1});
        return reply;
    });
    // One score card at a time, too.
    commands.on<CReqEquipCard>({.shMsgID = 15933, .service = 159}, [this](const CReqEquipCard& order) {
        CRspEquipCard reply{.dwUin = order.dwUin, .iResult = NotOwned, .chOperType = order.chOperType};
        Thing* card = property_.find(order.dwUin, order.iCardID);
        if (!card) return reply;
        // 0 puts the card on, any other value takes it off.
        const bool use = order.chOperType == 0;
        const bool isBusy = std::ranges::any_of(property_.bagOf(order.dwUin), [&](const Thing& other) {
            return other.inUse && property_.kindOf(other.item) == Property::ScoreCardKind;
        });
        // Unlike a frame, a card isn't exchanged: while a score card is in use, putting one on is
        // refused, even the same one again. The old one has to be taken off first, and that
        // succeeds for a card he owns.
        reply.iResult = use && isBusy ? InUse : Done;
        if (reply.iResult == Done) card->inUse = use;
        return reply;
    });
}

}  // namespace localserver
