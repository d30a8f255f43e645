// Asks before something is bought, or tells that the money doesn't suffice, as a check has answered (PurchaseCheck.h):
//
//     openScreen<BuyHintPopUpLayer>(DIAMONDCONFIRM, info);
//
// HintText.h knows what it says. There is none for answers that need no words.
#pragma once

#include "game/models/items/PopUpInfo.h"
#include "game/shell/screens/AbstractLayer.h"

namespace game {

class BuyHintPopUpLayer : public AbstractLayer {
public:
    BuyHintPopUpLayer(PopUpType type, const PopUpInfo& info);
    static void showCoinNotEnough(const PopUpInfo& info) {
        openScreen<BuyHintPopUpLayer>(COINNOTENOUGH, info);
    }
    static void showDiamondNotEnough(const PopUpInfo& info) {
        openScreen<BuyHintPopUpLayer>(DIAMONDNOTENOUGH, info);
    }
    bool init() override;

private:
    struct Hint;
    static const Hint* findHint(PopUpType type);

    void onCreate() override;
    void onStart() override;

    void onCancelClick();
    void onActionClick();
    bool onConfirmClick();
    bool onBuyDiamondClick();
    bool onConfirmBuyClick();
    bool onConfirmBuyWithValidityClick();
    bool onBuyEmotionClick();

    const PopUpType m_type;
    const PopUpInfo m_info;
};

}  // namespace game
