/*
 * Lets ItemModel judge a purchase, and sends the purchase on when the answer is a direct one, so
 * that the caller gets NOPOPUP. A card bought with diamonds is judged by its remaining validity
 * instead.
 */
#include "game/models/items/PurchaseCheck.h"

#include "game/models/items/ItemModel.h"
#include "game/notices/Items.h"

namespace game {
namespace {

// Into its last days only.
PopUpType judgeCard(const PopUpInfo& card) {
    // With a validity of 2, a seven-day card gives NOPOPUP and a longer one CARDCONFIRM.
    const std::int32_t lastDays = card.cardDayNum == 7 ? 1 : 3;
    return card.validity <= lastDays ? CARDCONFIRM : NOPOPUP;
}

}  // namespace

PopUpType judgePopUpKind(BuyKind kind, const PopUpInfo& info) {
    ItemModel& items = ItemModel::GetInstance();
    const bool isCard = kind == BUYKIND_DIAMOND && info.cardDayNum > 0;
    // For a card only DIAMONDNOTENOUGH counts of this answer.
    const PopUpType answer = items.JudgePopUpKind(isCard ? BUYKIND_RENEWDIAMOND : kind, info);
    if (isCard && answer != DIAMONDNOTENOUGH) return judgeCard(info);
    if (answer != COINDIRECT && answer != DIAMONDDIRECT) return answer;

    const bool isRenewal = kind == BUYKIND_RENEWDIAMOND || kind == BUYKIND_RENEWCOIN;
    items.GoodsBuyMsgSend(info.propertyID, info.propertyKind, info.propertyNum,
                          isRenewal ? Purchase::Renewal : Purchase::Goods);
    return NOPOPUP;
}

}  // namespace game
