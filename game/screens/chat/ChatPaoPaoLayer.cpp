/*
 * Shows what a player said as a bubble with text or as an emoji, and hides it after five seconds.
 * setString decides between the two by a leading "@" and prepares the content; Show opens only if
 * there is some, and onStart then plays the emoji or the voice of the phrase.
 */
#include "game/screens/chat/ChatPaoPaoLayer.h"

#include "engine/base/Number.h"
#include "engine/loop/Ticker.h"
#include "engine/ui/Ui.h"
#include "game/screens/chat/Phrases.h"
#include "game/shell/screens/ways/AtTable.h"
#include "game/sound/SoundManager.h"
#include "game/text/TextUtils.h"

namespace game {

ChatPaoPaoLayer::ChatPaoPaoLayer()
    : AbstractLayer({.type = UI_TYPE_CHAT_PAO_PAO, .showMask = false, .blockAllTouch = false},
                    {.layout = "MainUI/ChatPaoPaoLayer.csb",
                     .widgets = {{"TextRoot", &m_textRoot}, {"Bubble", &m_picture}, {"Text", &m_text}}}) {}

void ChatPaoPaoLayer::setString(std::string_view text) {
    constexpr int kLongest = 24;
    m_isEmoji = text.starts_with('@');
    engine::show(m_textRoot, !m_isEmoji);
    if (m_isEmoji) return showEmoji(text.substr(1));

    m_message = text;
    m_text->setText(Utils::ShortenUTF8String(spokenBy(m_gender, m_message), kLongest));
    updateTextSize();
}

void ChatPaoPaoLayer::showEmoji(std::string_view digits) {
    constexpr std::size_t kMostDigits = 5;
    // Up to five digits always fit an int. Anything longer leaves m_emoji null, so Show returns
    // false.
    if (digits.size() <= kMostDigits) m_emoji = EmotionObject::create(engine::numberOf<int>(digits));
    if (m_emoji) m_pRootNode->add(m_emoji);
}

// The picture keeps its rim around the text, and the tail a place to hang from.
void ChatPaoPaoLayer::updateTextSize() {
    constexpr float kNarrowest = 0.6f;
    const engine::Size whole = m_picture->size(), area = m_text->givenSize(), line = m_text->lineSize();
    m_text->setSize(line.width > area.width ? engine::Size{area.width, 0} : engine::Size{});
    const engine::Size text = m_text->size();
    // The rim is the difference between picture and text area. With a picture 200 wide and an area
    // of 160 it is 40: a text of 100 gives 140, while one of 20 would give 60 and is held at 0.6 *
    // 200 = 120.
    m_picture->setSize({std::max(text.width + whole.width - area.width, whole.width * kNarrowest),
                        text.height + whole.height - area.height});
}

void ChatPaoPaoLayer::setFlipX() {
    m_flipX = true;
    // Both flags are passed each time, so that flipping one way does not undo the other.
    m_picture->setFlip(m_flipX, m_flipY);
}

void ChatPaoPaoLayer::setFlipY() {
    m_flipY = true;
    m_picture->setFlip(m_flipX, m_flipY);
    const engine::Share height = m_text->follows().y.value_or(engine::Share{});
    m_text->follow({.y = engine::Share{height.part, -height.units}});  // the tail's side has the wider rim
}

bool ChatPaoPaoLayer::Show() {
    // Checked before the base class opens anything, so an unknown emoji or an empty text never
    // appears on the screen.
    return (m_isEmoji ? bool(m_emoji) : !m_message.empty()) && AbstractLayer::Show();
}

void ChatPaoPaoLayer::onStart() {
    constexpr float kSeconds = 5;
    m_emoji ? m_emoji->play() : SoundManager::playSoundWithFilePath(voiceOf(m_gender, m_message));
    engine::ticker().once(this, "onHideSelf", kSeconds, [this](float) { Hide(); });
}

}  // namespace game
