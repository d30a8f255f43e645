// The older panel for what a player says at a table: phrases, pages of emojis, and words of his own. What he picks goes to
// the table as "send_chat_message" and stands in a bubble beside his head, and the panel closes. No table opens it at the
// moment; ChatLayer.h is the panel of today.
//
//     m_chat = createScreen<ChatPopLayer>([this](int seat) { return headOf(seat); });     // the table keeps it
//     m_chat->Show();
//     m_chat->chatWordReceivedShowAction(2, text);     // somebody else has said it; the panel may be closed
#pragma once

#include "engine/ui/ListView.h"
#include "engine/ui/PageView.h"
#include "engine/ui/TextField.h"
#include "game/shell/screens/AbstractLayer.h"
#include "game/shell/widgets/CheckBoxGroup.h"

namespace game {

class ChatPopLayer : public AbstractLayer {
public:
    using HeadIconPosition = std::function<engine::Vec2(int seat)>;  // on the stage
    explicit ChatPopLayer(HeadIconPosition getHeadIconPosition);

    void chatWordReceivedShowAction(int seat, const std::string& text);

private:
    void onCreate() override;
    void onStart() override;
    void onStop() override { m_field->close(); }
    void onTouchOutside() override;

    void showEmotions(bool emotions);
    void CreateEmotionLayout(int kind);
    void updateSlideSprite();
    void setEmotionName(int code);
    void limitText(engine::TextField& field, engine::TextField::Edit edit);
    void sendTyped();
    void say(const std::string& text);
    void generatePopTipSprite(int seat, const std::string& text);

    HeadIconPosition m_getHeadIconPosition;
    engine::Node *m_panelText = nullptr, *m_panelEmoji = nullptr, *m_dots = nullptr;
    engine::ListView* m_phrases = nullptr;
    engine::PageView* m_pages = nullptr;
    engine::TextField* m_field = nullptr;
    km::TabCheckBoxGroup m_tabs{[this](int tab) { showEmotions(tab == 1); }};
    km::TabCheckBoxGroup m_kinds{[this](int kind) { CreateEmotionLayout(kind); }};
};

}  // namespace game
