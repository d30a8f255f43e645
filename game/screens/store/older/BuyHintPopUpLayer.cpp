#include "game/screens/store/older/BuyHintPopUpLayer.h"

#include <algorithm>

#include "engine/scene/Action.h"
#include "game/config/LanguageCfg.h"
#include "game/models/items/ItemModel.h"
#include "game/screens/store/older/BuyCoinLayer.h"
#include "game/screens/store/older/BuyDiamondLayer.h"
#include "game/screens/store/older/MixedText.h"
#include "game/sound/SoundManager.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

constexpr engine::Colour kWords{0x5a, 0x34, 0x16}, kValue{0x2c, 0x7a, 0x30}, kRest{0xa4, 0x47, 0x2f};

// In the text: what a value, or a picture, takes the place of. Some mean something for cards alone.
constexpr std::string_view kDiamond = "[zuanshi]", kNextLine = "/";
struct Marker {
    std::string_view mark;
    std::string (*value)(const PopUpInfo& info);
    bool forCards, forOthers;
};
constexpr Marker kMarkers[] = {
    {kDiamond, nullptr, true, true},
    {kNextLine, nullptr, true, false},
    {"&", [](auto& info) { return std::to_string(info.propertyPrice); }, true, true},
    {"[wupin]", [](auto& info) { return info.propertyName; }, true, true},
    {"#", [](auto& info) { return info.diamondNum; }, false, true},
    {"{", [](auto& info) { return info.rewardNum; }, true, false},
    {"}", [](auto& info) { return std::to_string(info.cardDayNum); }, true, false},
    {"$", [](auto& info) { return std::to_string(info.validity); }, true, false},
};

// The next one, and where it stands; null when the rest is plain.
std::pair<const Marker*, std::size_t> nextMarker(std::string_view text, bool isCard) {
    std::pair<const Marker*, std::size_t> next{nullptr, text.size()};
    for (const Marker& marker : kMarkers) {
        const bool counts = isCard ? marker.forCards : marker.forOthers;
        const std::size_t at = counts ? text.find(marker.mark) : text.npos;
        if (at < next.second) next = {&marker, at};
    }
    return next;
}

}  // namespace

// A press gives back whether the question is answered by it.
struct BuyHintPopUpLayer::Hint {
    PopUpType type;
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
    return findHint(m_type) && AbstractLayer::init();
}

void BuyHintPopUpLayer::onCreate() {
    createRichTxt();
    engine::setText(FindChildNode("Button_ok"), textOf(findHint(m_type)->action));
}

void BuyHintPopUpLayer::onStart() {
    using namespace engine;
    m_pRootNode->setScale(0);
    m_pRootNode->run(
        sequence({scaleTo(0.2f, 1.1f), scaleTo(0.01f, 1), scaleTo(0.01f, 0.98f), scaleTo(0.01f, 1)}));
}

// What is left of a card stands on a line of its own, if there is something.
void BuyHintPopUpLayer::createRichTxt() {
    constexpr float kWidth = 468;
    const auto line = engine::make<MixedText>(kWidth);
    FindChildNode("Node_text")->add(line);

    const bool isCard = m_type == CARDCONFIRM;
    const std::string words = Utils::GetStringFromCfgFileByKey(m_type);
    engine::Colour colour = kWords;
    for (std::string_view rest = words; !rest.empty();) {
        const auto [marker, at] = nextMarker(rest, isCard);
        line->addText(rest.substr(0, at), colour);
        if (!marker) return;
        rest.remove_prefix(at + marker->mark.size());
        if (marker->mark == kDiamond) {
            line->addPicture("AtlasCommon/diamond.png");
        } else if (marker->mark == kNextLine) {
            if (m_info.validity <= 0) return;
            line->breakLine();
            colour = kRest;
        } else {
            line->addText(marker->value(m_info), kValue);
        }
    }
}

// --- what the player answers

void BuyHintPopUpLayer::onCancelClick() {
    SoundManager::playSound(SOUND_CLOSE);
    Hide();
}

void BuyHintPopUpLayer::onActionClick() {
    SoundManager::playSound(SOUND_MENU_BUTTON);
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
    if (m_info.propertyID == kCoinItem)
        items.ReqExchangeCoin(m_info.coinNum);
    else
        items.GoodsBuyMsgSend(m_info.propertyID, m_info.propertyKind, m_info.propertyNum);
    return true;
}

bool BuyHintPopUpLayer::onConfirmBuyWithValidityClick() {
    if (m_info.propertyID != kWeekCardItem && m_info.propertyID != kMonthCardItem) return false;
    ItemModel::GetInstance().OnBuyCardMsgSend(m_info.propertyID);
    return true;
}

// He has said yes by now, and isn't asked again.
bool BuyHintPopUpLayer::onBuyEmotionClick() {
    if (ItemModel::GetInstance().JudgePopUpKind(BUYKIND_DIAMOND, m_info) == DIAMONDNOTENOUGH)
        ItemModel::ShowNotEnough(DIAMONDNOTENOUGH);
    else
        onConfirmBuyClick();
    return true;
}

}  // namespace game
