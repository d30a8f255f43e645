/*
 * Hands the player's text to the common service, and observes that service from construction to
 * destruction to pass its result on as a notice.
 */
#include "game/models/web/Feedback.h"

#include "engine/loop/MainQueue.h"
#include "game/log/Log.h"
#include "game/notices/Mail.h"

namespace game {

Feedback::Feedback() {
    if (auto* service = NOrvo::FindService<NOrvo::IOrvoCommonService>()) service->AddObserver(this);
}

Feedback::~Feedback() {
    if (auto* service = NOrvo::FindService<NOrvo::IOrvoCommonService>()) service->RemoveObserver(this);
}

void Feedback::SendFeedback(std::string_view text) {
    auto* service = NOrvo::FindService<NOrvo::IOrvoCommonService>();
    // Without the service the text is dropped with a line in the log, and no result notice follows
    // from here.
    if (!service) return fault("can't get OrvoServiceComm");
    service->Feedback(text);
}

void Feedback::OnFeedbackNotify(int flag, std::string_view text) {
    // The text is copied before the work is queued, because the view needn't outlive this call.
    engine::mainQueue().post(self_, [result = FeedbackResult{flag, std::string(text)}](Feedback&) {
        note("feedback notify, flag " + std::to_string(result.flag));
        engine::notices().post(NOTIFY_FEEDBACK_RESULT, result);
    });
}

void Feedback::OnCrashExtMessageNotify() {
    note("crash ext message notify");
}

void Feedback::OnReceivedPushNotify(std::string_view text) {
    note("push notify: " + std::string(text));
}

}  // namespace game
