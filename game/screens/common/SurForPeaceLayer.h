// Another player's question at the table: the opponent offers a draw, or the partner wants to give up. Who doesn't answer
// within ten seconds has said no, and a yes counts only when he can have read it. While one is open, further questions go
// unheard.
//
//     openScreen(ways::Peace, {.name = nick, .text = textOf("ReqPeaceTip"), .answer = [](bool yes) { ... }});
#pragma once

#include "game/shell/screens/UIBaseLayer.h"
#include "game/shell/screens/ways/AtTable.h"

namespace game {

class SurForPeaceLayer : public UIBaseLayer {
public:
    explicit SurForPeaceLayer(const PeaceQuestion& question);

private:
    void Start() override;
    void ShowLeftTime();
    void CountDownTimer();
    void Answer(bool yes);

    PeaceQuestion m_question;
    engine::Node *m_btnOk = nullptr, *m_spTens = nullptr, *m_spUnits = nullptr;
    int m_nLeftTime = 10;
};

}  // namespace game
