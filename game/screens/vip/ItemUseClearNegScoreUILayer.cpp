/*
 * Lets the player pick one of two scores and asks for the card to be used on it. Choose keeps the
 * pick and repaints both options, and the OK button reads it. Sending the request does not close
 * the window; the notice that the score was cleared does.
 */
#include "game/screens/vip/ItemUseClearNegScoreUILayer.h"

#include "game/models/items/ItemModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/notices/Items.h"
#include "game/shell/screens/TipsLayer.h"
#include "game/shell/screens/ways/Items.h"
#include "game/text/StringParser.h"

namespace game {

ItemUseClearNegScoreUILayer::ItemUseClearNegScoreUILayer(std::int32_t card)
    : UIBaseLayer({.type = UI_TYPE_ITEM_USE_CLEAR_NEG_SCORE, .popUp = true},
                  {.layout = "UI/VipUI/VipUseClearNegScore.csb",
                   .widgets = {{"Button_1", [this] { Choose(Siguo); }},
                               {"Button_2", [this] { Choose(Fanfan); }},
                               {"Button_ok", &ItemUseClearNegScoreUILayer::OnBtnOkClick},
                               {"Button_cancel", &ItemUseClearNegScoreUILayer::Hide}},
                   .notices = {{NOTIFY_ON_USE_ITEM_CLEAR_NEG_SCORE, &ItemUseClearNegScoreUILayer::Hide}}}),
      m_card(card) {}

// Repaints both options each time, so it needs no knowledge of the earlier choice. The widgets
// count from 1 and the enum from 0: Fanfan is 1 and owns Button_2, Image_Sel2, Image_gou2 and
// Text_2.
void ItemUseClearNegScoreUILayer::Choose(Score score) {
    constexpr engine::Colour kChosen{255, 255, 255}, kOther{102, 175, 142};
    m_choice = score;
    for (const Score option : {Siguo, Fanfan}) {
        const bool isChosen = option == score;
        const std::string number = std::to_string(option + 1);
        engine::show(FindChildNode("Button_" + number), !isChosen);
        engine::show(FindChildNode("Image_Sel" + number), isChosen);
        engine::show(FindChildNode("Image_gou" + number), isChosen);
        engine::setColour(FindChildNode("Text_" + number), isChosen ? kChosen : kOther);
    }
}

void ItemUseClearNegScoreUILayer::OnBtnOkClick() {
    const PlayerOnlineInfo* me = PlayerModel::GetInstance().GetMyInfo();
    if (!me) return;
    const int score = m_choice == Siguo ? me->iJQMilitaryRankScore : me->iFFQMilitaryRankScore;
    // There is nothing to clear at zero or above, so no request goes out and the window stays open
    // for the other choice.
    if (score >= 0) return TipsLayer::showTips(this, textOf("UseItemCardFailed"), {}, false);
    ItemModel::GetInstance().ReqUseClearNegScore(m_card, m_choice);
}

}  // namespace game
