// What the player wants to tell the game's makers. The account service takes it along, and whether it has arrived is
// told as NOTIFY_FEEDBACK_RESULT, in a later frame:
//
//     Feedback::GetInstance().SendFeedback(text);
#pragma once

#include "engine/base/Ref.h"
#include "game/shared/CXSingleton.h"
#include "sdk/IOrvoCommonService.h"

namespace game {

class Feedback : public engine::Ref, public CXSingleton<Feedback>, NOrvo::IOrvoCommonObserver {
public:
    Feedback();  // the common service is there
    ~Feedback() override;
    void SendFeedback(std::string_view text);

private:
    void OnFeedbackNotify(int flag, std::string_view text) override;  // on any thread
    void OnCrashExtMessageNotify() override;
    void OnReceivedPushNotify(std::string_view text) override;

    const engine::Weak<Feedback> self_{this};
};

}  // namespace game
