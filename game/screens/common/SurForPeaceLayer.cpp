#include "game/screens/common/SurForPeaceLayer.h"

#include "engine/loop/Ticker.h"
#include "engine/ui/Ui.h"

namespace game {

SurForPeaceLayer::SurForPeaceLayer(const PeaceQuestion& question)
    : UIBaseLayer({.type = UI_TYPE_SUR_FOR_PEACE, .popUp = true},
                  {.layout = "UI/MessageBox/SueForPeaceLayer.csb",
                   .widgets = {{"Tens", &m_spTens},
                               {"Units", &m_spUnits},
                               {"Button_ok", &m_btnOk, [this] { Answer(true); }},
                               {"Button_cancel", [this] { Answer(false); }}}}),
      m_question(question) {}

void SurForPeaceLayer::Start() {
    engine::setText(FindChildNode("PlayerName"), m_question.name);
    if (!m_question.text.empty()) engine::setText(FindChildNode("Text_1_0"), m_question.text);
    ShowLeftTime();
    engine::ticker().every(this, "CountDownTimer", 1, [this](float) { CountDownTimer(); });

    // It opens where his pieces lie, and the finger may be on its way to one of them.
    constexpr float kUntilSeen = 0.8f;
    engine::setEnabled(m_btnOk, false);
    engine::ticker().once(this, "MayAgree", kUntilSeen, [this](float) { engine::setEnabled(m_btnOk, true); });
}

// Ten has two digits; what is left of it stands in the middle.
void SurForPeaceLayer::ShowLeftTime() {
    engine::show(m_spTens, m_nLeftTime >= 10);
    if (m_nLeftTime < 10) m_spUnits->setPosition({0, m_spUnits->position().y});
    engine::setPicture(m_spUnits, "AtlasCommon/sp_" + std::to_string(m_nLeftTime % 10) + ".png");
    engine::setText(FindChildNode("LeftTime"), std::to_string(m_nLeftTime));
}

void SurForPeaceLayer::CountDownTimer() {
    --m_nLeftTime;
    ShowLeftTime();
    if (m_nLeftTime == 0) Answer(false);
}

// Closed first, for the answer may bring the next question.
void SurForPeaceLayer::Answer(bool yes) {
    const auto answer = std::exchange(m_question.answer, {});
    Hide();
    if (answer) answer(yes);
}

}  // namespace game
