// What somebody has said, for five seconds beside his head: a text, with a voice where it is one of the phrases, or an
// emoji. Several may be open at once, one for each seat (game/table/TableTalk.h).
//
//     auto bubble = createScreen<ChatPaoPaoLayer>();
//     bubble->setGender(player.cGender);
//     bubble->setString(text);                           // as it came from the room
//     bubble->setPosition(beside(head, bubble->getPaoPaoSize()));
//     bubble->Show();                                    // false: there is nothing to show
//
// The position is the lower left corner of a text, where its tail points at, and the middle of an emoji.
#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/screens/chat/EmotionObject.h"
#include "game/shell/screens/AbstractLayer.h"

namespace game {

class ChatPaoPaoLayer : public AbstractLayer {
public:
    ChatPaoPaoLayer();

    void setGender(char gender) { m_gender = gender; }  // 'M' or 'F'; before the text
    void setString(std::string_view text);
    bool isEmoji() const { return m_isEmoji; }
    engine::Size getPaoPaoSize() const { return m_picture->size(); }
    // The tail points to the other side; an emoji has none.
    void setFlipX();
    void setFlipY();

    bool Show() override;

private:
    void onStart() override;
    void showEmoji(std::string_view digits);
    void updateTextSize();

    engine::Node* m_textRoot = nullptr;
    engine::Image* m_picture = nullptr;
    engine::Text* m_text = nullptr;
    engine::Own<EmotionObject> m_emoji;
    std::string m_message;
    char m_gender = 0;
    bool m_isEmoji = false, m_flipX = false, m_flipY = false;
};

}  // namespace game
