/*
 * Takes the player's words, counts down from 200 characters and sends them off. From onSendClicked
 * on, the timer kAwaitsResult stands for a message under way; it ends with the service's notice or
 * after 15 seconds, and both lead through onFeedbackResult. Success closes the screen, while a
 * failure leaves it open with the text still there.
 */
#include "game/screens/settings/FeedbackLayer.h"

#include "engine/loop/Ticker.h"
#include "engine/ui/Ui.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/web/Feedback.h"
#include "game/screens/common/ToastLayer.h"
#include "game/shell/screens/ways/Settings.h"
#include "game/text/TextUtils.h"

namespace game {
namespace {

constexpr int kMostCharacters = 200;
constexpr const char* kAwaitsResult = "AwaitsResult";
constexpr float kPatience = 15;  // the service may never say what has become of it

const PlayerModel& texts() {
    return PlayerModel::GetInstance();
}

}  // namespace

FeedbackLayer::FeedbackLayer()
    : AbstractLayer({.type = UI_TYPE_FEEDBACK, .popUp = true},
                    {.layout = "MainUI/FeedbackLayer.csb",
                     .widgets = {{"TextContent", &m_content, &FeedbackLayer::onContentChanged},
                                 {"TextLeft", &m_txtLeft},
                                 {"ButtonSend", &FeedbackLayer::onSendClicked},
                                 {"ButtonClose", &FeedbackLayer::onCloseClicked}},
                     .notices = {{NOTIFY_FEEDBACK_RESULT, &FeedbackLayer::onFeedbackResult}}}) {}

void FeedbackLayer::onCreate() {
    m_content->setMaxLength(kMostCharacters);
    engine::setText(m_txtLeft, std::to_string(kMostCharacters));
}

void FeedbackLayer::onContentChanged(engine::TextField& content, engine::TextField::Edit) {
    // Counts characters, not bytes: "你好" takes 6 bytes, yet 198 are left.
    engine::setText(m_txtLeft, std::to_string(kMostCharacters - Utils::getUtf8Length(content.text())));
}

void FeedbackLayer::onSendClicked() {
    if (m_content->text().empty()) return ToastLayer::show(texts().getTips("FeedbackEmpty"));
    // One message at a time: further touches do nothing while a result is awaited.
    if (engine::ticker().runs(this, kAwaitsResult)) return;
    // Started before sending, so that even a result that comes at once finds the timer to cancel.
    // The flag -1 sends a time-out down the path of a failure.
    engine::ticker().once(this, kAwaitsResult, kPatience, [this](float) { onFeedbackResult({.flag = -1}); });
    Feedback::GetInstance().SendFeedback(m_content->text());
}

// While he writes, a tap beside the panel only ends that: his words would be lost.
void FeedbackLayer::onTouchOutside() {
    m_content->editing() ? m_content->close() : Hide();
}

void FeedbackLayer::onFeedbackResult(const FeedbackResult& result) {
    // Frees the button for another try, and keeps the time-out from reporting a failure after the
    // result.
    engine::ticker().cancel(this, kAwaitsResult);
    if (result.flag != 0) return ToastLayer::show(texts().getTips("FeedbackFailed", "Send feedback failed!"));
    ToastLayer::show(texts().getTips("FeedbackSuccess", "We received your feedback."));
    Hide();
}

}  // namespace game
