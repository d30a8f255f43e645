/*
 * Shows the seconds until the line is back, counted either by the caller through ShowSeconds or by
 * the layer's own ticker after CountDown. showReconnectTips serves the first kind and opens,
 * updates or hides the layer as needed.
 */
#include "game/screens/common/ReconnectTipsLayer.h"

#include "engine/loop/Ticker.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/text/StringParser.h"

namespace game {

ReconnectTipsLayer::ReconnectTipsLayer(int seconds)
    : UIBaseLayer({.type = UI_TYPE_LOBBY_RECONNECT, .popUp = true, .showMask = false},
                  {.layout = "UI/MessageBox/ReconnectTips.csb",
                   .widgets = {{"Sp_bg", &m_imgBg}, {"Text_tips", &m_txtTips}}}),
      m_nSeconds(seconds) {}

void ReconnectTipsLayer::Start() {
    ShowSeconds(m_nSeconds);
    // The background is fitted to the first text, and later seconds don't resize it.
    const engine::Size text = m_txtTips->size();
    m_imgBg->setSize({text.width + 94, text.height + 94});
    m_txtTips->setPosition({m_imgBg->size().width / 2, m_imgBg->size().height / 2 + 8});
}

void ReconnectTipsLayer::ShowSeconds(int seconds) {
    engine::setText(m_txtTips,
                    textOf("ReconnectTipsFirst") + std::to_string(seconds) + textOf("ReconnectTipsLast"));
}

void ReconnectTipsLayer::CountDown(std::function<void()> timeOut) {
    engine::ticker().every(this, "updateTipsTime", 1, [this, timeOut = std::move(timeOut)](float) {
        // From 2, the ticks show 1 and 0, and the third one closes the layer and calls timeOut.
        if (m_nSeconds-- > 0) return ShowSeconds(m_nSeconds);
        Hide();
        if (timeOut) timeOut();
    });
}

void showReconnectTips(engine::Weak<ReconnectTipsLayer>& open, std::optional<int> secondsLeft) {
    // The pointer is weak: once the layer is gone this is null, and the next seconds open a new
    // one.
    ReconnectTipsLayer* tips = open.get();
    if (!secondsLeft) {
        if (tips) tips->Hide();
    } else if (tips) {
        tips->ShowSeconds(*secondsLeft);
    } else {
        open = openScreen<ReconnectTipsLayer>(*secondsLeft);
    }
}

}  // namespace game
