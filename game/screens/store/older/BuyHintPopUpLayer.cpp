/*
 * Asks or tells one thing and carries out what the player answers. The type given at the start
 * picks a Hint, which holds the label of the button and the method that its press runs. init turns
 * away types without a Hint, so the later steps can use what findHint gives without looking. The
 * layer closes on a cancel, or when the method reports that the question is answered.
 */
#include "game/screens/store/older/BuyHintPopUpLayer.h"

#include <algorithm>

#include "engine/scene/Action.h"
#include "game/models/items/ItemModel.h"
#include "game/screens/store/older/BuyCoinLayer.h"
#include "game/screens/store/older/BuyDiamondLayer.h"
#include "game/screens/store/older/HintText.h"
#include "game/sound/SoundManager.h"
#include "game/text/StringParser.h"

namespace game {

// A press gives back whether the question is answered by it.
struct BuyHintPopUpLayer::Hint {
    PopUpType type;
    // The key of the button's label in the language texts, not the label itself.
    const char* action;
    bool (BuyHintPopUpLayer::*press)();
};

const BuyHintPopUpLayer::Hint* BuyHintPopUpLayer::findHint(PopUpType type) {
    static constexpr Hint kHints[] = {
        {COINNOTENOUGH, "exchangeCoins", &BuyHintPopUpLayer::onConfirmClick},
        {DIAMONDNOTENOUGH, "buyDiamonds", &BuyHintPopUpLayer::onBuyDiamondClick},
        {CARDCONFIRM, "buyText", &BuyHintPopUpLayer::onConfirmBuyWithValidityClick},
        {DIAMONDCONFIRM, "buyText", &BuyHintPopUpLayer::onConfirmBuyClick},
        {EMOJICONFIRM, "confirmText", &BuyHintPopUpLayer::onBuyEmotionClick},
    };
    const auto* found = std::ranges::find(kHints, type, &Hint::type);
    // Null for types that need no words, NOPOPUP among them.
    return found == std::end(kHints) ? nullptr : found;
}

BuyHintPopUpLayer::BuyHintPopUpLayer(PopUpType type, const PopUpInfo& info)
    : AbstractLayer({.type = {}, .popUp = true},
                    {.layout = "UI/StoreUI/BuyHintPopUpLayer.csb",
                     .widgets = {{"Button_cancel", &BuyHintPopUpLayer::onCancelClick},
                                 {"Button_ok", &BuyHintPopUpLayer::onActionClick}}}),
      m_type(type),
      m_info(info) {}

bool BuyHintPopUpLayer::init() {
    // Checked first, so that nothing is built for a type that onCreate could find no label for.
    return findHint(m_type) && AbstractLayer::init();
}

void BuyHintPopUpLayer::onCreate() {
    NeedChildNode("Node_text").add(hintText(m_type, m_info));
    engine::setText(FindChildNode("Button_ok"), textOf(findHint(m_type)->action));
}

void BuyHintPopUpLayer::onStart() {
    using namespace engine;
    // Starts from nothing, grows a little past its size in 0.2 s and settles in three very short
    // steps.
    m_pRootNode->setScale(0);
    m_pRootNode->run(
        sequence({scaleTo(0.2f, 1.1f), scaleTo(0.01f, 1), scaleTo(0.01f, 0.98f), scaleTo(0.01f, 1)}));
}

// --- what the player answers

void BuyHintPopUpLayer::onCancelClick() {
    SoundManager::playSound(SOUND_CLOSE);
    Hide();
}

void BuyHintPopUpLayer::onActionClick() {
    SoundManager::playSound(SOUND_MENU_BUTTON);
    // On false the question stays open, for example when the next screen couldn't be opened.
    if ((this->*findHint(m_type)->press)()) Hide();
}

bool BuyHintPopUpLayer::onConfirmClick() {
    return openScreen<BuyCoinLayer>();
}

bool BuyHintPopUpLayer::onBuyDiamondClick() {
    return openScreen<BuyDiamondLayer>();
}

bool BuyHintPopUpLayer::onConfirmBuyClick() {
    ItemModel& items = ItemModel::GetInstance();
    // Coins are exchanged by amount, everything else is bought as goods by id, kind and number.
    if (m_info.propertyID == kCoinItem)
        items.ReqExchangeCoin(m_info.coinNum);
    else
        items.GoodsBuyMsgSend(m_info.propertyID, m_info.propertyKind, m_info.propertyNum);
    return true;
}

bool BuyHintPopUpLayer::onConfirmBuyWithValidityClick() {
    // Only the week and the month card are bought this way. For other items nothing is sent and
    // the layer stays.
    if (m_info.propertyID != kWeekCardItem && m_info.propertyID != kMonthCardItem) return false;
    ItemModel::GetInstance().OnBuyCardMsgSend(m_info.propertyID);
    return true;
}

// He has said yes by now, and isn't asked again.
bool BuyHintPopUpLayer::onBuyEmotionClick() {
    // The diamonds are checked at the press, as they may have changed while the question stood
    // open.
    if (ItemModel::GetInstance().JudgePopUpKind(BUYKIND_DIAMOND, m_info) == DIAMONDNOTENOUGH)
        ItemModel::ShowNotEnough(DIAMONDNOTENOUGH);
    else
        onConfirmBuyClick();
    return true;
}

}  // namespace game
