// The standing notices of the operators, a page each. The activity centre shows them in its panel:
//
//     if (auto page = createScreen<NoticeLayer>(NoticeLayer::HealthyPlay)) {
//         const engine::Size size = page->getContentSize();
//         page->setPosition({-size.width / 2, -size.height / 2});
//         page->ShowIn(panel);
//     }
#pragma once

#include "game/shell/screens/AbstractLayer.h"

namespace game {

class NoticeLayer : public AbstractLayer {
public:
    enum Page { NoGambling, HealthyPlay, Penalties, NoResellers, PaymentLimits };
    explicit NoticeLayer(Page page);

    engine::Size getContentSize() const;  // of the page's picture
};

}  // namespace game
