// The player writes to the game's makers. The screen stays until his words have arrived.
#pragma once

#include "game/notices/Mail.h"
#include "game/shell/screens/AbstractLayer.h"

namespace game {

class FeedbackLayer : public AbstractLayer {
public:
    FeedbackLayer();

private:
    void onCreate() override;
    void onTouchOutside() override;
    void onContentChanged(engine::TextField& content, engine::TextField::Edit edit);
    void onSendClicked();
    void onFeedbackResult(const FeedbackResult& result);

    engine::TextField* m_content = nullptr;
    engine::Node* m_txtLeft = nullptr;
};

}  // namespace game
