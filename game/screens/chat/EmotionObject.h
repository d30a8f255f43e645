// An emoji that moves once, with its sound, and is gone.
//
//     if (auto emoji = EmotionObject::create(10105)) {     // the fifth of set 101; null: there is no such emoji
//         bubble.add(emoji);
//         emoji->play();
//     }
//
// All are drawn in Emoji/Emoji.svg. Each set has a folder beside it: which there are and in which order the chat panel
// offers them (emojis.plist), how they move (emotion/10105.csb), and what is heard (sound/10105.mp3, or default.mp3).
#pragma once

#include <functional>
#include <vector>

#include "engine/scene/Node.h"

namespace game {

enum EmojiType {
    EMOJI_TYPE_DEFAULT = 101,
    EMOJI_TYPE_KIND = 200
};  // for everybody; for VIPs and who has bought it

std::vector<int> emojisOf(EmojiType set);
std::string emojiPicture(int code);

class EmotionObject : public engine::Node {
public:
    static engine::Own<EmotionObject> create(int code);
    explicit EmotionObject(int code) : m_code(code) {}

    void play(std::function<void()> finished = {});

private:
    std::string getSoundPath() const;
    void onEmojiPlayFinished();

    int m_code;
    std::function<void()> m_finished;
};

}  // namespace game
