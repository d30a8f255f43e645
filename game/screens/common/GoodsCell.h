// The card of something that is sold or owned: what it is, how long it lasts, and what a press does.
//
//     std::vector<engine::Own<GoodsCell>> m_cells;
//     EnsureGridRows(m_list, m_cells, int(goods.size()), 4, 10);              // game/shell/widgets/Grid.h
//     m_cells[0]->SetData({.item = 2007030001, .name = "橄榄枝", .action = "1200", .currency = kCoinPicture,
//                          .press = [] { ... }});
//
// A finger that rests on the icon reads more; a short tap there presses the card like anywhere else.
#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Panel.h"
#include "game/shell/widgets/Once.h"

namespace game {

struct GoodsView {
    std::int32_t item = 0;
    std::string name{};
    std::string left{};         // how many, or how long: "剩余3天"
    std::string description{};  // in the tip
    std::string action{};       // on the plate below: a price, "出售"
    std::string currency{};     // the picture before a price
    std::string plate = "Store/btn_wupin_yellow.png";
    std::string corner{};           // a picture
    bool isSold = false;            // once only, and that was it
    std::function<void()> press{};  // none: it can't be pressed
};

std::string currencyPicture(std::int32_t priceType);  // PriceType

class GoodsCell : public engine::Panel {
public:
    GoodsCell();
    void SetData(const GoodsView& goods);

private:
    void ShowPicture(std::int32_t item);
    void OnClick();
    void OnClickTip(engine::Widget& icon, engine::TouchPhase phase);

    GoodsView m_goods;
    std::int64_t m_readSince = 0;  // in milliseconds
    bool m_hasRead = false;        // the finger has rested on the icon
    QuickTaps m_taps;
    engine::Node *m_button = nullptr, *m_txtName = nullptr, *m_txtLeft = nullptr, *m_left = nullptr;
    engine::Node *m_plate = nullptr, *m_currency = nullptr, *m_txtAction = nullptr;
    engine::Node *m_corner = nullptr, *m_sold = nullptr, *m_head = nullptr, *m_frame = nullptr;
    engine::Image* m_icon = nullptr;
};

}  // namespace game
