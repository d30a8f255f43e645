/*
 * Pops up one of four tips in a shared strip and takes it away after a time. Each tip goes through
 * show(), which cancels the pending timer, fills in the texts and plays the pop; hideAfter() must
 * therefore come after show(), not before it. There is one timer for the whole strip, so a new tip
 * or HideTips() also drops whatever was to follow the old one.
 */
#include "game/flip/table/FFTips.h"

#include "engine/loop/Ticker.h"
#include "engine/scene/Action.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Ui.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

constexpr const char* kTimer = "HideTips";
// show() switches just these, so a new tip's node has to be listed here.
constexpr const char* kTips[] = {"Node_gameStateTips", "Node_customTips", "Node_overtimeTips",
                                 "Node_repeatMoveTips"};

// A line of several texts, each as wide as what it says, keeps its middle.
void closeRanks(engine::Panel* line) {
    if (!line || !line->flow()) return;
    line->setSize({line->flow()->length(line->children()), line->size().height});
    line->refresh();
}

}  // namespace

FFTips::FFTips(engine::Node& strip) : strip_(&strip) {
    strip_->setVisible(false);
}

void FFTips::show(const char* tip, const Texts& texts) {
    engine::ticker().cancel(this, kTimer);
    for (const char* other : kTips) engine::show(strip_->find(other), other == std::string_view(tip));
    engine::Node* shown = strip_->find(tip);
    for (const auto& [widget, text] : texts) engine::setText(engine::find(shown, widget), text);
    // Measured only now, since the width depends on the texts just set.
    closeRanks(engine::cast<engine::Panel>(shown));

    strip_->setVisible(true);
    strip_->stopActions();
    strip_->setScale(0.35f);
    // Overshoots to 1.1, dips to 0.9 and settles at 1, 0.832 s in all.
    strip_->run(
        seq(engine::scaleTo(0.166f, 1.1f), engine::scaleTo(0.233f, 0.9f), engine::scaleTo(0.433f, 1)));
}

void FFTips::hideAfter(float seconds, std::function<void()> then) {
    engine::ticker().once(this, kTimer, seconds, [this, then = std::move(then)](float) {
        // Hidden first, or a tip shown by then() would vanish at once.
        HideTips();
        if (then) then();
    });
}

void FFTips::HideTips() {
    engine::ticker().cancel(this, kTimer);
    strip_->setVisible(false);
}

void FFTips::ShowGameStateTips() {
    show("Node_gameStateTips",
         {{"Text_title", textOf("GameOpenStateTitle")}, {"Text_content", textOf("GameOpenStateContent")}});
}

// The hint on colours stands until they are known. It makes room for the tip, and comes back after it.
void FFTips::ShowCustomTips(const std::string& text, int seconds) {
    const engine::Node* hint = strip_->find("Node_gameStateTips");
    const bool isHintShown = strip_->visible() && hint && hint->visible();
    // An earlier custom tip counts as well: a second text that comes while the first stands is
    // dropped.
    if (strip_->visible() && !isHintShown) return;
    show("Node_customTips", {{"Text_tipsCustom", text}});
    // isHintShown was taken before show(), which hides the hint.
    hideAfter(float(seconds), [this, isHintShown] {
        if (isHintShown) ShowGameStateTips();
    });
}

void FFTips::ToastOvertimeTips(bool mine, int times, std::function<void()> then) {
    constexpr float kSeconds = 3;
    show("Node_overtimeTips", {{"Text_oneSide", textOf(mine ? "YouAlreadyOvertime" : "OtherAlreadyOvertime")},
                               {"Text_alreadyTimes", std::to_string(times)}});
    hideAfter(kSeconds, std::move(then));
}

void FFTips::ToastRepeatMoveTips(bool mine, int repeats, int steps, int mostRepeats) {
    constexpr float kSeconds = 5;
    show("Node_repeatMoveTips", {{"Text_oneSide", textOf(mine ? "WeSide" : "OtherSide")},
                                 {"Text_stepNum", std::to_string(steps)},
                                 {"Text_repeatNum", std::to_string(repeats)},
                                 {"Text_maxStepNum", std::to_string(mostRepeats)}});
    hideAfter(kSeconds);
}

}  // namespace game
