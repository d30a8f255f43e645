// Web pages in the app's own browser, and the player's feedback.
#pragma once

#include "sdk/Orvo.h"
#include "sdk/WithoutEffect.h"

namespace NOrvo {

class IOrvoCommonObserver : public OrvoCommonObserverWithoutEffect {
public:
    // The bodies are empty, so an observer overrides just the notices it wants.
    virtual void OnFeedbackNotify(int /*flag*/, std::string_view /*text*/) {}
    virtual void OnCrashExtMessageNotify() {}
    virtual void OnReceivedPushNotify(std::string_view /*text*/) {}
};

class IOrvoCommonService : public IObservedService<IOrvoCommonObserver> {
public:
    // The index among the eight places of IOrvoEx, of which 7 is the last; a service with the same
    // number would take this one's place.
    static constexpr int kId = 7;

    // A class that overrides just one OpenUrl hides the other from calls through its own type.
    virtual void OpenUrl(std::string_view address) = 0;
    virtual void OpenUrl(std::string_view address, int screen, int flag, std::string_view version) = 0;
    virtual std::string GetEncodeUrl(std::string_view address, std::string_view version) = 0;
    virtual void OpenWebViewWithJson(std::string_view json) = 0;
    virtual void Feedback(std::string_view text) = 0;
    virtual void ReportTraceId(std::string_view id) = 0;
};

}  // namespace NOrvo
