/*
 * Shows the packs of the exchange table with small numbers as a grid and starts the exchange when
 * one is pressed. onCreate gives each cell its pack and a press that leads to buyBtnCallback. That
 * asks exchangeCoin, whose answer decides whether a BuyHintPopUpLayer has to follow.
 */
#include "game/screens/store/older/BuyCoinLayer.h"

#include "game/models/items/ItemModel.h"
#include "game/models/items/PurchaseCheck.h"
#include "game/notices/Items.h"
#include "game/screens/store/older/BuyHintPopUpLayer.h"
#include "game/shell/widgets/Grid.h"
#include "game/sound/SoundManager.h"
#include "game/text/StringParser.h"

namespace game {

BuyCoinLayer::BuyCoinLayer()
    : AbstractLayer({.type = {}, .popUp = true},
                    {.layout = "UI/StoreUI/BuyCoinLayer.csb",
                     .widgets = {{"ListView", &m_list}, {"Btn_close", &BuyCoinLayer::closeBtnBtnCallback}}}) {
}

void BuyCoinLayer::onCreate() {
    // Rows with a higher id are left out here.
    constexpr std::int32_t kLast = 5;
    std::vector<TExchangeGoldCfg> packs;
    for (const auto& [id, pack] : configTable<ExchangeGoldCfgLoader>().rows())
        if (id <= kLast) packs.push_back(pack);
    EnsureGridRows(m_list, m_cells, int(packs.size()), 3, 8);
    for (std::size_t i = 0; i < packs.size(); ++i) {
        // The pack is copied into the press, because packs is gone once onCreate returns.
        m_cells[i]->SetData(packs[i], [this, pack = packs[i]] { buyBtnCallback(pack); });
        m_cells[i]->SetExtraText(packs[i].szExtra);
    }
}

void BuyCoinLayer::buyBtnCallback(const TExchangeGoldCfg& pack) {
    SoundManager::playSound(SOUND_MENU_BUTTON);
    const PopUpInfo info{.propertyID = kCoinItem,
                         .coinNum = std::int32_t(pack.iGoldNum),
                         .propertyPrice = pack.iDiamondCost,
                         .propertyName = textOf("coin")};
    // NOPOPUP means that there is nothing to ask or tell, so no further layer opens.
    const PopUpType answer = exchangeCoin(info);
    if (answer != NOPOPUP) openScreen<BuyHintPopUpLayer>(answer, info);
}

void BuyCoinLayer::closeBtnBtnCallback() {
    SoundManager::playSound(SOUND_CLOSE);
    engine::notices().post(NOTIFY_UPDATE_SECONDCHOOSESCNE);
    Hide();
}

}  // namespace game
