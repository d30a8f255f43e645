/*
 * Shows one thing for sale or in the bag, and tells a tap from a finger that rests on the icon to
 * read. SetData() keeps a copy of the goods, from which the tip and the press are served later. A
 * touch on the icon reaches both OnClickTip() and OnClick(): the first measures how long it lasted
 * and leaves the result in m_hasRead, and the second uses it up.
 */
#include "game/screens/common/GoodsCell.h"

#include "clocks/Clocks.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"
#include "game/models/items/ItemModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/screens/common/ItemGrid.h"
#include "game/screens/common/ItemTipsLayer.h"
#include "game/shell/widgets/Head.h"
#include "game/shell/widgets/ScreenUtils.h"

namespace game {
namespace {

using engine::show;

constexpr float kNameRoom = 186, kActionRoom = 150;
constexpr int kTap = 400;  // milliseconds; longer is reading

}  // namespace

std::string currencyPicture(std::int32_t priceType) {
    // Whatever is neither coupons nor coins gets the diamond.
    if (priceType == PRICE_COUPONS) return "AtlasCommon/ticket.png";
    return priceType == PRICE_COINS ? "Store/coin_gold.png" : "Store/sp_ic_diamond.png";
}

GoodsCell::GoodsCell() {
    build(*this, {.layout = "UI/StoreUI/GoodsCell.csb",
                  .widgets = {{"ImageClick", &m_button, &GoodsCell::OnClick},
                              {"ImageIcon", &m_icon, &GoodsCell::OnClickTip},
                              {"ImageHead", &m_head},
                              {"Frame", &m_frame},
                              {"TextItemName", &m_txtName},
                              {"NodeLeft", &m_left},
                              {"TextItemLeft", &m_txtLeft},
                              {"ImageBottomBG", &m_plate},
                              {"ImagePrice", &m_currency},
                              {"TextItemStatus", &m_txtAction},
                              {"Corner", &m_corner},
                              {"ImageMask", &m_sold}}});
    // The touch goes on to the button beneath, so a short tap on the icon presses the card too.
    m_icon->setSwallow(false);
}

void GoodsCell::SetData(const GoodsView& goods) {
    m_goods = goods;
    ShowPicture(goods.item);
    Utils::setTextWithin(m_txtName, goods.name, kNameRoom);
    // Each optional part is switched both on and off, since a card is filled again with other
    // goods.
    show(m_left, !goods.left.empty());
    engine::setText(m_txtLeft, goods.left);
    engine::setPicture(m_plate, goods.plate);
    Utils::setTextWithin(m_txtAction, goods.action, kActionRoom);
    show(m_currency, !goods.currency.empty());
    if (!goods.currency.empty()) engine::setPicture(m_currency, goods.currency);
    show(m_corner, !goods.corner.empty());
    if (!goods.corner.empty()) engine::setPicture(m_corner, goods.corner);
    show(m_sold, goods.isSold);
    engine::setTouchable(m_button, bool(goods.press));
}

// A head frame is shown around the player's own picture.
void GoodsCell::ShowPicture(std::int32_t item) {
    const bool isFrame = ItemModel::GetIsHeadFrame(item);
    const PlayerOnlineInfo* me = PlayerModel::GetInstance().GetMyInfo();
    show(m_head, isFrame);
    // The player's own data may not be there yet; an empty path is passed then.
    if (isFrame) showHead(m_head, me ? me->strFacePath : "");
    showHeadFrame(m_frame, isFrame ? item : 0);
    // For a head frame the icon is emptied, so that no picture of the last item stays behind.
    m_icon->load(isFrame ? "" : itemPicture(item));
}

void GoodsCell::OnClickTip(engine::Widget& icon, engine::TouchPhase phase) {
    const std::int64_t now = clocks::milliseconds();
    if (phase == engine::TouchPhase::Began) m_readSince = now;
    // Only the end of a touch can set this, and every other phase clears it. Exactly 400
    // milliseconds is still a tap.
    m_hasRead = phase == engine::TouchPhase::Ended && now - m_readSince > kTap;
    ItemTipsLayer::Follow(icon, phase,
                          {.name = m_goods.name, .time = m_goods.left, .description = m_goods.description});
}

// The first tap has put the card to use, perhaps, and the next would put it away again.
void GoodsCell::OnClick() {
    // The exchange forgets the reading at once, so the next tap counts again. It stands first, so
    // a finger that was reading never gets as far as m_taps.
    if (std::exchange(m_hasRead, false) || !m_goods.press || m_taps.goOn()) return;
    // SetData() would overwrite m_goods.press while it runs, so a copy is called.
    const auto press = m_goods.press;  // it may fill this card anew
    press();
}

}  // namespace game
