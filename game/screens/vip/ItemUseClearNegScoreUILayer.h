// A card that makes a negative score zero. The player chooses which one, of the four-player game or of the flip variant.
#pragma once

#include "game/shell/screens/UIBaseLayer.h"

namespace game {

class ItemUseClearNegScoreUILayer : public UIBaseLayer {
public:
    explicit ItemUseClearNegScoreUILayer(std::int32_t card);

private:
    enum Score { Siguo, Fanfan };

    void Start() override { Choose(Siguo); }
    void Choose(Score score);
    void OnBtnOkClick();

    const std::int32_t m_card;
    Score m_choice = Siguo;
};

}  // namespace game
