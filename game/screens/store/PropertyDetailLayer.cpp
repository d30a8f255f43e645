/*
 * Shows one item of the store, lets the player choose among its offers and sends the purchase. The
 * offers are held from construction on, and m_nCurrent picks the one that the labels, the limit
 * buttons and Buy() all read through offer(). m_bCanBuy ties buying to its outcome: a request that
 * leaves clears it, each notice about requests then restarts a short pause, and the end of the
 * pause sets it again if no purchase is still under way.
 */
#include "game/screens/store/PropertyDetailLayer.h"

#include "engine/loop/Ticker.h"
#include "game/models/items/ItemModel.h"
#include "game/models/items/MyPropertyStoreManager.h"
#include "game/models/player/PlayerModel.h"
#include "game/notices/Questions.h"
#include "game/screens/common/GoodsCell.h"
#include "game/screens/common/ItemGrid.h"
#include "game/shell/screens/ways/Store.h"
#include "game/shell/widgets/Head.h"
#include "game/sound/SoundManager.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

constexpr int kLimits[] = {7, 15, 30};  // days; the buttons are named after them
constexpr float kReading = 1;           // seconds

}  // namespace

PropertyDetailLayer::PropertyDetailLayer(std::int32_t item)
    : UIBaseLayer(
          {.type = UI_TYPE_PROPERTY_DETAIL, .popUp = true, .replace = true, .bgNameForSideHide = "Image_1"},
          {.layout = "UI/StoreUI/StoreItemDetailLayer.csb",
           .widgets = {{"Button_Close", &PropertyDetailLayer::OnBtnCloseClick},
                       {"Button_2", &PropertyDetailLayer::OnBuyBtnClick},
                       {"7", [this] { OnLimitClick(7); }},
                       {"15", [this] { OnLimitClick(15); }},
                       {"30", [this] { OnLimitClick(30); }}},
           .notices = {{NOTIFY_ON_QUESTION, &PropertyDetailLayer::OnQuestion}}}),
      m_nItemId(item),
      m_offers(MyPropertyStoreManager::GetInstance().GetMarketCfgVecByID(item)) {}

void PropertyDetailLayer::Start() {
    // offer() indexes m_offers unchecked, so an item without offers must close before any of the
    // Show methods run.
    if (m_offers.empty()) return Hide();
    ShowPicture();
    // The choice of days appears only when the first offer is for 7 days.
    engine::show(FindChildNode("DayLimit"), m_offers.front().iNum == kLimits[0]);
    ShowOffer();
    ShowBuyButton();
}

void PropertyDetailLayer::OnBtnCloseClick() {
    SoundManager::playSound(SOUND_CLOSE);
    Hide();
}

// A head frame is tried on.
void PropertyDetailLayer::ShowPicture() {
    const bool isFrame = ItemModel::GetIsHeadFrame(m_nItemId);
    const PlayerOnlineInfo* me = PlayerModel::GetInstance().GetMyInfo();
    engine::show(FindChildNode("HeadBg"), isFrame);
    engine::show(FindChildNode("ItemPic1"), !isFrame);
    if (!isFrame) return engine::setPicture(FindChildNode("ItemPic1"), itemPicture(m_nItemId));
    // The frame is shown together with the player's own head. While nothing is known of him, the
    // path is empty.
    showHead(FindChildNode("ImageHead"), me ? me->strFacePath : "");
    showHeadFrame(FindChildNode("ItemPic2"), m_nItemId);
}

void PropertyDetailLayer::ShowOffer() {
    const std::int64_t price = MyPropertyStoreManager::GetPrice(offer());
    engine::setText(FindChildNode("ItemName"), offer().szName);
    engine::setText(FindChildNode("ItemDes"), offer().szDesc);
    engine::setPicture(FindChildNode("ItemCoin"), currencyPicture(offer().iPriceType));
    engine::setText(FindChildNode("ItemPrice"), std::to_string(price));
    // The old price appears only beside a different one: with an iPrice of 100 and a GetPrice of
    // 80, the card reads 80 and shows 100 as the old price. At equal prices it is hidden.
    engine::show(FindChildNode("OldPrice"), price != offer().iPrice);
    engine::setText(FindChildNode("OldPrice"), textOf("OldPrice", {std::to_string(offer().iPrice)}));
    ShowLimits();
}

// --- for how long

void PropertyDetailLayer::ShowLimits() {
    for (const int days : kLimits) {
        engine::Node* button = FindChildNode(std::to_string(days));
        // A button works only if some offer has exactly its number of days. With offers for 7 and
        // 30 days, "15" is disabled, and "High" marks the one that is chosen now.
        engine::setEnabled(button, std::ranges::find(m_offers, days, &TMarketCfg::iNum) != m_offers.end());
        engine::show(FindChildNode(button, "High"), offer().iNum == days);
    }
}

void PropertyDetailLayer::OnLimitClick(int days) {
    const auto found = std::ranges::find(m_offers, days, &TMarketCfg::iNum);
    // Without an offer of that length the choice stays as it was, which keeps m_nCurrent a valid
    // index.
    if (found == m_offers.end()) return;
    m_nCurrent = std::size_t(found - m_offers.begin());
    ShowOffer();
}

// --- buying

// What he has just bought for ever is his as soon as the bag says so.
void PropertyDetailLayer::ShowBuyButton() {
    const bool isOwned = MyPropertyStoreManager::GetInstance().IsHaveForeverItem(m_nItemId);
    // While the request for the player's items is open, he may turn out to own the item already,
    // so an offer for ever has to wait for the answer. Offers for some days don't wait.
    const bool isSure =
        offer().iNum != kForever || !NetManager::sharedNetManager().isOpen({CS_TAMBOHALL_FETCH_MY_ITEM});
    engine::setEnabled(FindChildNode("Button_2"),
                       !isOwned && isSure && m_bCanBuy && !ItemModel::GetInstance().IsBuying());
    engine::setText(FindChildNode("Button_2"), textOf(isOwned ? "HaveForeverItem" : "buyText"));
}

void PropertyDetailLayer::OnQuestion() {
    // With m_bCanBuy cleared, each notice starts the pause again, so it is counted from the latest
    // news and not from the tap. Otherwise only the button is brought up to date.
    m_bCanBuy ? ShowBuyButton() : LetHimRead();
}

// What has become of the purchase, before he can buy again: he may still be tapping.
void PropertyDetailLayer::LetHimRead() {
    m_bCanBuy = false;
    // An earlier pause must not end this one too soon. With notices at 0 and 0.6 seconds, the
    // button comes back at 1.6 and not at 1.
    engine::ticker().cancel(this, "resetBuyFlag");
    engine::ticker().once(this, "resetBuyFlag", kReading, [this](float) {
        // m_bCanBuy stays false here, so the next notice goes through OnQuestion to LetHimRead
        // again and starts a new pause.
        if (ItemModel::GetInstance().IsBuying()) return;  // its end is told, too
        m_bCanBuy = true;
        ShowBuyButton();
    });
    ShowBuyButton();
}

void PropertyDetailLayer::OnBuyBtnClick() {
    // The sound follows whatever Buy() has dealt with, and that includes the answer that coins or
    // diamonds don't suffice.
    if (!m_bCanBuy || !Buy()) return;
    SoundManager::playSound(SOUND_BUY);
}

bool PropertyDetailLayer::Buy() {
    ItemModel& items = ItemModel::GetInstance();
    const PopUpInfo purchase = MyPropertyStoreManager::GetPopUp(offer());
    const BuyKind kind = offer().iPriceType == PRICE_DIAMONDS ? BUYKIND_DIAMOND : BUYKIND_COIN;
    // JudgePopUpKind sorts the purchase before anything is sent. Only the default branch sends a
    // request, by one call for cards and by another for other goods.
    switch (const PopUpType answer = items.JudgePopUpKind(kind, purchase)) {
        case COINNOTENOUGH:
        case DIAMONDNOTENOUGH:
            ItemModel::ShowNotEnough(answer);
            return true;
        case NOPOPUP:
            return true;
        default:
            const bool hasLeft =
                answer == CARDCONFIRM
                    ? items.OnBuyCardMsgSend(purchase.propertyID)
                    : items.GoodsBuyMsgSend(purchase.propertyID, purchase.propertyKind, purchase.propertyNum);
            // Only a request that has left starts the pause. If it could not be sent, the button
            // stays usable and he can try again at once.
            if (hasLeft) LetHimRead();
            return hasLeft;
    }
}

}  // namespace game
