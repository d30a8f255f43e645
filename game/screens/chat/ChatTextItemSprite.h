// A text as a stack of lines, so that it can move up line by line. It is as wide as it was told, and as high as its lines
// with the gaps between them.
//
// A word for a face (game/text/ChatFaces.h) becomes its picture, chat_face_0.png for "/lrv". Where nobody has drawn that, it
// stands there as it was typed.
//
//     auto item = ChatTextItemSprite::createMixWordItemWithData(text, 197, 22, 10);    // null: the text is empty
#pragma once

#include "engine/scene/Node.h"

namespace game {

class ChatTextItemSprite : public engine::Node {
public:
    static engine::Own<ChatTextItemSprite> createMixWordItemWithData(std::string_view text, float lineWidth,
                                                                     float fontSize, float lineGap);
    int lineCount() const { return int(children().size()); }
};

}  // namespace game
