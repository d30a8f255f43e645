/*
 * Lets the player edit a UTF-8 text through the keyboard. open() hands the keyboard callbacks that
 * change the text, the caret and the anchor and report through tell(); ended() takes back what
 * open() set up. Drawing, touches and moves between lines work on a Page, a new layout of the text
 * with the letters still being composed put in at the caret. Offsets count bytes and must lie
 * between whole characters.
 */
#include "engine/ui/TextField.h"

#include <algorithm>
#include <cmath>

#include "base/Utf8.h"
#include "engine/draw/Canvas.h"
#include "engine/scene/Stage.h"

namespace engine {
namespace {

constexpr float kCaretWidth = 2, kBlink = 0.5f;
constexpr float kRoomBelow = 16;  // between the field and the phone's keyboard

int countCharacters(std::string_view text) {
    int count = 0;
    for (; !text.empty(); ++count) base::takeUtf8(text);
    return count;
}

std::string_view firstCharacters(std::string_view text, int count) {
    std::string_view rest = text;
    while (count-- > 0 && !rest.empty()) base::takeUtf8(rest);
    return text.substr(0, text.size() - rest.size());
}

// At offset 0 this asks for -1 characters and gets 0 back. With characters of three bytes, offset
// 6 gives 3.
std::size_t characterBefore(std::string_view text, std::size_t offset) {
    text = text.substr(0, offset);
    return firstCharacters(text, countCharacters(text) - 1).size();
}

std::size_t characterAfter(std::string_view text, std::size_t offset) {
    return offset + firstCharacters(text.substr(offset), 1).size();
}

// Where a text that is longer than its room begins, moved no further than shows the part from `low` to `high`.
float scrolled(float begin, float low, float high, float length, float room) {
    // The text must be longer than the room, or the bounds of the clamp would be in the wrong
    // order. With length 250, room 100 and begin 0, a caret at 180 gives min(0, 100 - 180) = -80,
    // which puts it at the right edge.
    begin = std::clamp(begin, room - length, 0.f);
    return low + begin < 0 ? -low : std::min(begin, room - high);
}

}  // namespace

struct TextField::Page {
    std::string text;
    TextStyle style;
    std::vector<TextLine> lines{};
    Vec2 corner{};

    float across(const TextLine& line, std::size_t offset) const {
        const std::string_view before = std::string_view(text).substr(line.begin, offset - line.begin);
        return line.place.x + measureText(before, {.face = style.face, .size = style.size}).width;
    }
    Rect caret(std::size_t offset) const {
        // Searched from the last line, so that an offset where a wrapped line begins is shown
        // there and not at the end of the line above. It relies on a line that begins at or before
        // the offset.
        const auto line = std::ranges::find_if(lines.rbegin(), lines.rend(),
                                               [&](const TextLine& line) { return line.begin <= offset; });
        return {across(*line, offset), line->place.y, 0, line->place.height};
    }
    // Fills the lines behind the range up to a height.
    void mark(Canvas& canvas, const Transform& place, Range range, float height, Colour colour) const {
        for (const TextLine& line : lines) {
            const std::size_t begin = std::max(range.begin, line.begin), end = std::min(range.end, line.end);
            if (begin >= end) continue;
            const float left = across(line, begin);
            canvas.fill({across(line, end) - left, std::min(height, line.place.height)},
                        place * Transform{1, 0, 0, 1, left, line.place.y}, colour);
        }
    }
};

TextField::TextField() {
    setTouchable(true);
}

void TextField::setText(std::string_view text) {
    // The limit counts characters, not bytes. Unlike typing, this does not call the edit handler.
    text_ = maxLength_ > 0 ? firstCharacters(text, maxLength_) : text;
    composed_->clear();
    caret_ = anchor_ = text_.size();
}

// --- writing

void TextField::open() {
    if (*editing_) return;
    keyboard().open(this,
                    {.typed = [this](std::string_view typed) { type(typed); },
                     .composed = [this](std::string_view letters) { compose(letters); },
                     .erased = [this] { erase(); },
                     .moved = [this](CaretStep step, bool selects) { move(step, selects); },
                     .selected = [this] { return text_.substr(selected().begin, selected().length()); },
                     .closed = [this] { ended(); },
                     .place = (stage().toFrame() * toWorld()).box({0, 0, size().width, size().height})});
    *editing_ = true;
    // The last closing may have left this true. A button's click can open the field before that
    // same finger's lift is announced, and the lift must not close it again.
    pressedElsewhere_ = false;
    wantUpdates();
    notices().observe(this, kFingerDown, [this](Vec2 at) { pressedElsewhere_ = !hit(at); });
    notices().observe(this, kFingerUp, [this] {
        if (pressedElsewhere_) close();
    });
    tell(Edit::Began);
}

void TextField::close() {
    // Goes by way of the keyboard, whose `closed` callback leads to ended(); the state is reset
    // there.
    if (*editing_) keyboard().close();
}

void TextField::ended() {
    *editing_ = false;
    wantUpdates(false);
    notices().remove(this, kFingerDown);
    notices().remove(this, kFingerUp);
    stage().raise(0);
    composed_->clear();
    anchor_ = caret_;
    // Told last, so that the handler finds the field no longer editing and its observers removed.
    tell(Edit::Ended);
}

void TextField::onLeave() {
    close();
}

void TextField::type(std::string_view typed) {
    std::string fresh(typed);
    // In a field of one line "\r\n" becomes one space: the first character goes, the second is
    // replaced.
    std::erase(fresh, '\r');
    if (oneLine()) std::ranges::replace(fresh, '\n', ' ');

    // Typed text ends the composition, even when it is empty.
    composed_->clear();
    if (fresh.empty()) return;
    dropSelected();
    // Counted after the selection is gone, so that what is replaced makes room. With a maximum of
    // 3 and two characters present, one more fits; a negative count gives none.
    if (maxLength_ > 0) fresh = firstCharacters(fresh, maxLength_ - countCharacters(text_));
    if (fresh.empty()) return;
    text_.insert(caret_, fresh);
    caret_ = anchor_ = caret_ + fresh.size();
    tell(Edit::Inserted);
}

void TextField::compose(std::string_view letters) {
    if (!letters.empty() && selected().length() > 0) erase();  // they take its place
    *composed_ = letters;
}

void TextField::erase() {
    // Without a selection the character before the caret becomes one. At the start of the text it
    // stays empty, and nothing is deleted or told.
    if (selected().length() == 0) anchor_ = characterBefore(text_, caret_);
    if (selected().length() == 0) return;
    dropSelected();
    tell(Edit::Deleted);
}

void TextField::dropSelected() {
    const Range range = selected();
    text_.erase(range.begin, range.length());
    caret_ = anchor_ = range.begin;
}

void TextField::tell(Edit edit) {
    blink_ = 0;
    edited_(*this, edit);
}

// --- the caret

TextField::Range TextField::selected() const {
    return {std::min(caret_, anchor_), std::max(caret_, anchor_)};
}

void TextField::move(CaretStep step, bool selects) {
    const Range range = selected();
    // Left or Right without shift goes to that end of the selection instead of one character
    // further.
    const bool leavesRange = !selects && range.length() > 0;
    // Aims at the middle of a neighbouring line, y growing upward: from a caret at y 40 with
    // height 20, one line up is 40 + 20 * 1.5 = 70, within 60 to 80.
    const auto toLine = [this](float lines) {
        const Page shown = page();
        const Rect at = shown.caret(caret_);
        return offsetAt(shown, {at.x, at.y + at.height * (lines + 0.5f)});
    };
    switch (step) {
        case CaretStep::Left:
            caret_ = leavesRange ? range.begin : characterBefore(text_, caret_);
            break;
        case CaretStep::Right:
            caret_ = leavesRange ? range.end : characterAfter(text_, caret_);
            break;
        case CaretStep::Up:
            caret_ = toLine(1);
            break;
        case CaretStep::Down:
            caret_ = toLine(-1);
            break;
        case CaretStep::Start:
            caret_ = 0;
            break;
        case CaretStep::End:
            caret_ = text_.size();
            break;
    }
    // With shift the anchor stays, and the selection stretches from it to the caret.
    if (!selects) anchor_ = caret_;
    blink_ = 0;
}

void TextField::feel(TouchPhase phase) {
    const bool points = phase == TouchPhase::Began || (phase == TouchPhase::Moved && pressed());
    // While letters are composed, offsets in the page count them too and would not fit text_, so
    // touches leave the caret alone.
    if (points && composed_->empty()) {
        const Page shown = page();
        caret_ = offsetAt(shown, localFrom(touch().at) - shown.corner);
        // A drag moves the caret alone; the anchor keeps the place of the press.
        if (phase == TouchPhase::Began) anchor_ = caret_;
        blink_ = 0;
    }
    Widget::feel(phase);
}

void TextField::update(float seconds) {
    blink_ += seconds;
    // From the frame's units to the stage's: 600 covered of a frame 1440 high is 300 on a stage
    // 720 high. A field whose bottom is at 100 then asks for 300 + 16 - 100 = 216, and one at 316
    // or above for nothing.
    const float covered = keyboard().covered() * stage().size().height / stage().frame().height;
    const float bottom = toWorld().box({0, 0, size().width, size().height}).y;
    stage().raise(covered > 0 ? std::clamp(covered + kRoomBelow - bottom, 0.f, covered) : 0);
}

// --- drawing: a low field shows one line, a high one wraps.

bool TextField::oneLine() const {
    // The field wraps once it is at least two lines high. The outline is left out of this measure.
    return size().height < 2 * measureText({}, {.face = style_.face, .size = style_.size}).height;
}

// Not const: corner_ is kept from one call to the next, so that a long text scrolls no further
// than the caret requires.
TextField::Page TextField::page() {
    Page page{text_, style_};
    page.text.insert(caret_, *composed_);
    if (page.text.empty() && !*editing_) page.text = placeholder_;
    const Size field = size();
    page.style.area = {oneLine() ? 0 : field.width, 0};
    page.lines = linesOf(page.text, page.style);

    const Size text = measureText(page.text, page.style);
    // The caret stands behind the composed letters, and scrolling keeps that place in view.
    const Rect caret = page.caret(std::min(caret_ + composed_->size(), page.text.size()));
    const Vec2 free{field.width - text.width, field.height - text.height};
    corner_.x = free.x >= 0 ? free.x * float(style_.align) / 2
                            : scrolled(corner_.x, caret.x, caret.right(), text.width, field.width);
    // One line is centred. Several lines start at the top: a text 60 high in a field of 100 has
    // its lower edge at 40. A higher text scrolls.
    corner_.y = oneLine()     ? free.y / 2
                : free.y >= 0 ? free.y
                              : scrolled(corner_.y, caret.y, caret.top(), text.height, field.height);
    page.corner = corner_;
    return page;
}

// The gap between two characters that lies nearest, in the text's own rectangle.
std::size_t TextField::offsetAt(const Page& page, Vec2 point) const {
    if (text_.empty()) return 0;  // a placeholder
    // Takes the first line whose lower edge is not above the point, which expects lines from top
    // to bottom. A point below them all falls to the last line.
    auto line =
        std::ranges::find_if(page.lines, [&](const TextLine& line) { return line.place.y <= point.y; });
    if (line == page.lines.end()) --line;
    std::size_t offset = line->begin;
    while (offset < line->end) {
        const std::size_t next = characterAfter(page.text, offset);
        // The middle of a character decides: for one from 20 to 40, a point at 29 stops before it
        // and one at 31 goes past it.
        if (point.x < (page.across(*line, offset) + page.across(*line, next)) / 2) break;
        offset = next;
    }
    return offset;
}

void TextField::draw(Canvas& canvas, const Transform& world, Colour colour) {
    const Page shown = page();
    const Transform place = world * Transform{1, 0, 0, 1, shown.corner.x, shown.corner.y};
    Colour faint = colour;
    faint.a /= 2;

    canvas.clip(world.box({0, 0, size().width, size().height}));
    // The selection is filled before the text, so that the letters stand on top of it.
    if (*editing_) shown.mark(canvas, place, selected(), size().height, faint);
    drawText(canvas, shown.text, shown.style, place, text_.empty() && !*editing_ ? faint : colour);
    // A height of 1 turns the fill into an underline beneath the letters being composed.
    if (*editing_) shown.mark(canvas, place, {caret_, caret_ + composed_->size()}, 1, colour);
    // Shown for the first half of each second. Edits and caret moves set blink_ to 0, so the caret
    // is visible right after them.
    if (*editing_ && std::fmod(blink_, 2 * kBlink) < kBlink) {
        const Rect caret = shown.caret(caret_ + composed_->size());
        // Keeps the caret's whole width inside the clip: in a field 300 wide with the corner at 0,
        // x is at most 298.
        const float x = std::min(caret.x, size().width - shown.corner.x - kCaretWidth);
        canvas.fill({kCaretWidth, caret.height}, place * Transform{1, 0, 0, 1, x, caret.y}, colour);
    }
    canvas.unclip();
}

}  // namespace engine
