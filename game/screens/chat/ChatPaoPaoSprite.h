// The bubble of the older chat panel (ChatPopLayer.h), beside the head of who has said something: a text, which moves up
// line by line where it has more than three, or an emoji. It goes by itself, unless a text of his own shall stay.
//
// ChatPaoPaoLayer.h has the bubbles that the tables show today.
#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "game/screens/chat/ChatTextItemSprite.h"

namespace game {

// An emoji travels as "/defaultEmotion_5" or "/eKind1_5", the fifth of its set (EmotionObject.h); 0: it is a text.
std::string emotionName(int code);
int emotionCode(std::string_view text);

class ChatPaoPaoSprite : public engine::Node {
public:
    // Null where there is nothing to show.
    static engine::Own<ChatPaoPaoSprite> createMeChatInputWordPaoPao(std::string_view text, bool goes = true);
    static engine::Own<ChatPaoPaoSprite> createRightChatInputWordPaoPao(std::string_view text, int seat);

    static bool isInDefaultWords(std::string_view text);  // whether the panel offers it
    void runPaoPaoBlinkAction();
    void changePaoPaoGameState(bool isShown);  // of a text

private:
    bool playEmotion(int code);
    bool showText(std::string_view text, bool goes);
    void runPapaoMoveAction(int lines);
    void TimeToRemovePaoPao();

    engine::Image* m_picture = nullptr;
    engine::ScrollView* m_scroll = nullptr;
};

}  // namespace game
