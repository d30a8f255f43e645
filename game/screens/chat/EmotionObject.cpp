/*
 * Plays an emoji once with its sound and then fades it out. A code is the set times 100 plus a
 * number, and its files are found from that alone. create() hangs the layout under the node as its
 * first child; play() starts that child's animation, whose end leads to onEmojiPlayFinished().
 */
#include "game/screens/chat/EmotionObject.h"

#include <algorithm>

#include "engine/assets/DictFile.h"
#include "engine/assets/Files.h"
#include "engine/scene/Action.h"
#include "engine/ui/Layouts.h"
#include "engine/ui/Ui.h"
#include "game/log/Log.h"
#include "game/sound/SoundManager.h"

namespace game {
namespace {

std::string folderOf(int code) {
    return "Emoji/" + std::to_string(code / 100) + "/";
}
std::string emotionOf(int code) {
    return folderOf(code) + "emotion/" + std::to_string(code) + ".csb";
}

}  // namespace

std::vector<int> emojisOf(EmojiType set) {
    std::vector<int> codes;
    // folderOf() wants a full code and divides by 100, so set 101 goes in as 10100 and gives
    // Emoji/101/.
    const engine::Value list = engine::DictFile::read(folderOf(set * 100) + "emojis.plist");
    for (const engine::Value& code : list.array()) codes.push_back(int(code.integer()));
    return codes;
}

std::string emojiPicture(int code) {
    return "Emoji/" + std::to_string(code) + ".png";
}

engine::Own<EmotionObject> EmotionObject::create(int code) {
    note("emoji type: " + std::to_string(code / 100) + ", id: " + std::to_string(code % 100));
    if (!engine::files().exists(emotionOf(code))) {
        warn("create emoji failed!");
        return nullptr;
    }
    auto emoji = engine::make<EmotionObject>(code);
    emoji->add(engine::loadLayout(emotionOf(code)));
    return emoji;
}

void EmotionObject::play(std::function<void()> finished) {
    // Without a body there is nothing to play, and finished is not called. That is also so after
    // an emoji has played, as its children are removed.
    if (children().empty()) return;
    m_finished = std::move(finished);
    SoundManager::playSoundWithFilePath(getSoundPath());
    engine::Node& body = *children().front();
    engine::play(&body, emotionOf(m_code), "once")->onEnd([this] { onEmojiPlayFinished(); });
}

std::string EmotionObject::getSoundPath() const {
    const std::string own = folderOf(m_code) + "sound/" + std::to_string(m_code) + ".mp3";
    return engine::files().exists(own) ? own : folderOf(m_code) + "sound/default.mp3";
}

void EmotionObject::onEmojiPlayFinished() {
    // The fade runs on this node, so both it and the body have to hand their opacity down to what
    // is drawn inside.
    for (engine::Node* node : {static_cast<engine::Node*>(this), children().front().get()})
        node->passOpacity(true);
    run(seq(engine::fadeOut(0.2f), engine::call([this] {
                removeAllChildren();
                // The callback comes last, when the emoji is already empty.
                if (m_finished) m_finished();
            })));
}

}  // namespace game
