/*
 * Turns a broadcast into coloured runs and moves them through a clipped window. textOf fills in
 * the placeholders first and splits at the colour brackets afterwards; brackets inside names
 * travel between these steps as two control characters, which add() turns back. A ScrollText made
 * from a message starts scrolling at once and posts its notice when it has left the window.
 */
#include "game/screens/broadcasts/ScrollText.h"

#include <cstdlib>

#include "engine/draw/Canvas.h"
#include "game/models/player/DisplayNick.h"
#include "game/notices/Mail.h"
#include "game/text/TextUtils.h"
#include "messages/community/BrocastMsg.h"

namespace game {
namespace {

using Runs = std::vector<engine::RichText::Run>;

constexpr char kPlainOpen = '\1', kPlainClose = '\2';  // brackets that mean nothing

// The first two are names, whatever stands in them. A long one is cut.
std::string parameterOf(const BrocastMsg::BrocastMessage& message, int number) {
    constexpr int kPlaces = 15, kLongest[] = {15, 16};
    const auto& parameter = message.astBroPara[number];
    std::string text(parameter.text_szContent());
    if (number >= 2) return text;
    // The two names have different limits: fifteen letters such as "abcdefghijklmno" get the dots
    // as {0} but stay whole as {1}.
    if (parameter.nContentLen >= kLongest[number]) text = CutUtf8Len(text, kPlaces) + "...";
    std::ranges::replace(text, '[', kPlainOpen);
    std::ranges::replace(text, ']', kPlainClose);
    return text;
}

// In one go, so that nothing in a parameter can stand for the next. Only the first {0} is one.
std::string filledIn(const BrocastMsg::BrocastMessage& message) {
    std::string filled;
    std::string_view rest = message.text_szContent();
    for (bool isUsed[4]{}; !rest.empty();) {
        const int number = rest.size() > 2 && rest[0] == '{' && rest[2] == '}' ? rest[1] - '0' : -1;
        // The range is checked before isUsed is touched, as it has four places. A "{4}" or a
        // second "{0}" fails here, and its "{" goes out as a plain letter, with the rest following
        // one by one.
        const bool isPlaceholder = number >= 0 && number < 4 && !std::exchange(isUsed[number], true);
        filled += isPlaceholder ? parameterOf(message, number) : std::string(1, rest[0]);
        rest.remove_prefix(isPlaceholder ? 3 : 1);
    }
    return filled;
}

void add(Runs& runs, int colour, std::string_view letters) {
    if (letters.empty()) return;
    std::string text(letters);
    std::ranges::replace(text, kPlainOpen, '[');
    std::ranges::replace(text, kPlainClose, ']');
    runs.push_back({Utils::ccc3FromRGBValue(colour), std::move(text)});
}

}  // namespace

// A "[" that nothing closes is a letter like others; an end without a beginning is left out.
Runs textOf(const BrocastMsg::BrocastMessage& message) {
    constexpr int kWhite = 0xFFFFFF;
    constexpr std::string_view kEnd = "[-]";
    const std::string text = filledIn(message);
    Runs runs;
    std::string_view rest = text;
    for (std::size_t open; (open = rest.find('[')) != rest.npos;) {
        const std::size_t close = rest.find(']', open);
        const bool isEnd = rest.substr(open).starts_with(kEnd);
        // A colour needs some "[" after it, otherwise the rest is plain: "a[b]c" is shown as it
        // stands, while "[ff0000]no end[" is red up to its last letter.
        if (close == rest.npos || (!isEnd && rest.find('[', open + 1) == rest.npos)) break;
        add(runs, kWhite, rest.substr(0, open));
        // Reading stops at the "]", the first character that is no hex digit. Letters that are no
        // number at all, as in "[zz]", give 0, which is black.
        const int colour = int(std::strtol(rest.substr(open + 1).data(), nullptr, 16));
        rest.remove_prefix(close + 1);
        if (isEnd) continue;
        // The first "[-]" ends the colour, so colours do not nest: another "[00ff00]" before it is
        // shown as letters. Without an end the colour holds to the last letter.
        const std::size_t end = rest.find(kEnd);
        add(runs, colour, rest.substr(0, end));
        rest = end == rest.npos ? "" : rest.substr(end + kEnd.size());
    }
    add(runs, kWhite, rest);
    return runs;
}

ScrollText::ScrollText(engine::Own<engine::RichText> text, engine::Size window,
                       std::initializer_list<engine::Own<engine::Node>> others)
    : m_text(std::move(text)) {
    setSize(window);
    setAnchor({0.5f, 0.5f});
    m_text->setAnchor({0, 0.5f});
    add(m_text);
    for (const auto& other : others) add(other);
}

ScrollText::ScrollText(const BrocastMsg::BrocastMessage& message, engine::Size window)
    : ScrollText(engine::make<engine::RichText>(engine::TextStyle{.size = 24}), window) {
    constexpr float kStart = 100;  // from the middle
    for (auto& run : textOf(message)) m_text->addRun(std::move(run));
    // The text is anchored at its left edge, so in a window of 600 its first letter appears at
    // 400.
    m_text->setPosition({window.width / 2 + kStart, window.height / 2});
    m_speed = message.nSpeed;
    setAutoScroll(true);
}

// Whoever hears that it is through takes it away, so nothing may follow.
void ScrollText::update(float) {
    const float x = m_text->position().x;
    // Through means that the whole width has passed the left edge. With a negative speed the text
    // runs the other way and ends at the right edge.
    if (x < -m_text->size().width || x > size().width)
        return engine::notices().post(NOTIFY_BROCAST_SHOW_FINISHED);
    m_text->setPosition({x - m_speed, m_text->position().y});
}

void ScrollText::drawTree(engine::Canvas& canvas, const engine::Transform& parent, std::uint8_t opacity) {
    // The clip is given in the canvas's own coordinates, hence the product of both transforms. It
    // has to be lifted after the children, or whatever is drawn next would be cut as well.
    canvas.clip((parent * toParent()).box({0, 0, size().width, size().height}));
    Node::drawTree(canvas, parent, opacity);
    canvas.unclip();
}

}  // namespace game
