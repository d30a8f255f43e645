/*
 * Builds bubbles for chat, either an emotion recognised by its exact name or a text of one or more
 * lines in a scroll view. The factories return null when there is nothing to show. An emotion
 * removes its bubble when it has played; a text does so after a time only if the caller asked for
 * it with "goes", and a long one scrolls line by line until then.
 */
#include "game/screens/chat/ChatPaoPaoSprite.h"

#include "engine/base/Number.h"
#include "engine/loop/Ticker.h"
#include "engine/scene/Action.h"
#include "game/screens/chat/EmotionObject.h"
#include "game/screens/chat/Phrases.h"
#include "game/shell/widgets/Plan.h"

namespace game {
namespace {

constexpr int kLinesInView = 3;
constexpr float kFont = 22, kGap = 10;
constexpr engine::Size kSizes[] = {
    {235, 137}, {235, 149}, {235, 181}, {235, 152}};  // of one line, two, three, and more

constexpr struct {
    std::string_view word;
    EmojiType set;
    int names;  // from 1; not all of them are drawn
} kKinds[] = {{"/defaultEmotion_", EMOJI_TYPE_DEFAULT, 30}, {"/eKind1_", EMOJI_TYPE_KIND, 20}};

// Set on the whole tree, so that fading the bubble also fades everything inside it.
void fadeWith(engine::Node& node) {
    node.passOpacity(true);
    for (const auto& child : node.children()) fadeWith(*child);
}

}  // namespace

std::string emotionName(int code) {
    // The comparison serves as the index, 0 or 1, so the default set must stay first in kKinds and
    // the other second.
    const auto& kind = kKinds[code / 100 == EMOJI_TYPE_KIND];
    return std::string(kind.word) + std::to_string(code % 100);
}

int emotionCode(std::string_view text) {
    for (const auto& [word, set, names] : kKinds) {
        if (!text.starts_with(word)) continue;
        const int number = engine::numberOf<int>(text.substr(word.size()));
        const int code = set * 100 + number;
        // The name is built again and compared, which refuses anything written differently:
        // "/eKind1_05" is not "/eKind1_5" and is shown as text. As numbers begin at 1, no emotion
        // has the code 0.
        if (number >= 1 && number <= names && emotionName(code) == text) return code;
    }
    return 0;
}

engine::Own<ChatPaoPaoSprite> ChatPaoPaoSprite::createMeChatInputWordPaoPao(std::string_view text,
                                                                            bool goes) {
    auto bubble = engine::make<ChatPaoPaoSprite>();
    const int emotion = emotionCode(text);
    const bool shows = emotion ? bubble->playEmotion(emotion) : bubble->showText(text, goes);
    return shows ? bubble : nullptr;
}

// The tail points to the head, which is on the right of seats 1 and 2.
engine::Own<ChatPaoPaoSprite> ChatPaoPaoSprite::createRightChatInputWordPaoPao(std::string_view text,
                                                                               int seat) {
    auto bubble = createMeChatInputWordPaoPao(text);
    // An emotion never loads the layout and so has no picture to flip.
    if (bubble && bubble->m_picture) bubble->m_picture->setFlip(seat == 1 || seat == 2, false);
    return bubble;
}

bool ChatPaoPaoSprite::playEmotion(int code) {
    const auto emotion = EmotionObject::create(code);
    if (!emotion) return false;
    add(emotion);
    emotion->play([this] { removeFromParent(); });
    return true;
}

bool ChatPaoPaoSprite::showText(std::string_view text, bool goes) {
    build(*this, {.layout = "UI/ChatPopUI/ChatPaoPaoSprite.csb",
                  .widgets = {{"Bubble", &m_picture}, {"Scroll", &m_scroll}}});
    const auto item =
        ChatTextItemSprite::createMixWordItemWithData(text, m_scroll->size().width, kFont, kGap);
    if (!item) return false;
    const int lines = item->lineCount();
    // Two lines take the second size; from four lines on it is the last, and the rest has to be
    // scrolled.
    m_picture->setSize(kSizes[std::min(lines, kLinesInView + 1) - 1]);
    setSize(m_picture->size());
    // The inner area is never lower than the view, so a short text stands in its middle: a height
    // of 32 in a view of 80 is placed at 24. A taller one gets half a gap above and below.
    const float height = item->size().height, room = std::max(height + kGap, m_scroll->size().height);
    item->setPosition({0, (room - height) / 2});
    m_scroll->setInnerSize({item->size().width, room});
    m_scroll->add(item);
    m_scroll->jumpToTop();
    if (goes) runPapaoMoveAction(lines);
    return true;
}

void ChatPaoPaoSprite::runPapaoMoveAction(int lines) {
    constexpr float kFirst = 1.5f, kStep = 2, kMove = 0.2f, kLast = 0.5f;
    float seconds = 5;
    if (lines > kLinesInView) {
        const auto moves = float(lines - 1);  // until the last line stands alone
        // Five lines make four moves: 4 * 2.2 + 1.5 + 0.5 = 10.8 seconds.
        seconds = moves * (kStep + kMove) + kFirst + kLast;
        for (float line = 0; line < moves; ++line)
            m_scroll->inner().run(
                seq(engine::delay(kFirst + kStep * line), engine::moveBy(kMove, {0, kFont + kGap})));
    }
    engine::ticker().once(this, "TimeToRemovePaoPao", seconds, [this](float) { TimeToRemovePaoPao(); });
}

void ChatPaoPaoSprite::TimeToRemovePaoPao() {
    fadeWith(*this);
    run(seq(engine::fadeOut(1.8f), engine::removeSelf()));
}

// --- what may be asked of it beside

bool ChatPaoPaoSprite::isInDefaultWords(std::string_view text) {
    return std::ranges::count(phrases(), text) > 0;
}

void ChatPaoPaoSprite::runPaoPaoBlinkAction() {
    constexpr int kTimes = 4;
    // Four rounds of a quarter second hidden and a quarter shown take two seconds, and the bubble
    // ends up visible.
    constexpr float kHalf = 2.f / kTimes / 2;
    run(repeat(kTimes,
               seq(engine::show(false), engine::delay(kHalf), engine::show(true), engine::delay(kHalf))));
}

void ChatPaoPaoSprite::changePaoPaoGameState(bool isShown) {
    if (m_picture) m_picture->setVisible(isShown);
}

}  // namespace game
