// What a player can say at a table: phrases, and two pages of emojis. It opens as he left it. Whatever he picks goes to
// the table as "send_chat_message", and the panel closes.
//
// He could also write words of his own, where a table allows it (`setCustomInputEnable`). None offers that at the moment:
// the row for it stays hidden.
#pragma once

#include "engine/ui/ListView.h"
#include "engine/ui/PageView.h"
#include "engine/ui/TextField.h"
#include "game/screens/chat/EmotionObject.h"
#include "game/shell/screens/AbstractLayer.h"
#include "game/shell/widgets/CheckBoxGroup.h"

namespace game {

class ChatLayer : public AbstractLayer {
public:
    ChatLayer();
    void setCustomInputEnable(bool enable);

private:
    void onCreate() override;
    void onStop() override;

    void initInternalMessagePanel();
    void initEmojiPanel(engine::ScrollView& page, EmojiType set);
    void onMessageTypeChanged(bool emojis);
    void onEmojiTabChanged(int tab);

    void onEmojiClicked(int code);
    void onSendClicked();
    void sendMessage(std::string_view text);

    engine::Node *m_btnEmoji = nullptr, *m_btnText = nullptr;
    engine::Node *m_panelEmoji = nullptr, *m_panelText = nullptr;
    engine::ListView* m_phrases = nullptr;
    engine::PageView* m_pages = nullptr;
    engine::ScrollView *m_free = nullptr, *m_army = nullptr;
    engine::TextField* m_field = nullptr;
    km::TabCheckBoxGroup m_tabs{[this](int tab) { onEmojiTabChanged(tab); }};
};

}  // namespace game
