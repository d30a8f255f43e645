/*
 * Lays pages side by side in a scrolling view and decides which one comes to rest in view. page_
 * holds the target even while the view still moves; jumps and scrolls both bring it into range
 * first, but only a scroll to another page calls the turn handler.
 */
#include "engine/ui/PageView.h"

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

constexpr float kTurning = 0.2f;  // seconds
constexpr float kFlick = 250;     // units a second that turn a page, however short the way was

}  // namespace

PageView::PageView() {
    setWay(Way::Across);
    setScrollBar(false);
}

int PageView::count() const {
    return static_cast<int>(inner().children().size());
}

Vec2 PageView::placeOfPage(int index) const {
    // The inner node moves left to show a later page: page 2 of width 300 stands at -600.
    return {-static_cast<float>(index) * size().width, 0};
}

int PageView::nearest(int index) const {
    // Without pages this gives 0.
    return std::clamp(index, 0, std::max(count() - 1, 0));
}

void PageView::jumpToPage(int index) {
    page_ = nearest(index);
    jumpTo(placeOfPage(page_));
}

void PageView::scrollToPage(int index) {
    const int before = std::exchange(page_, nearest(index));
    scrollTo(placeOfPage(page_), kTurning);
    if (page_ != before) turned_(*this);
}

void PageView::settle() {
    const float way = speed().x;
    // A fast move to the left brings the next page.
    if (std::abs(way) > kFlick) return scrollToPage(way < 0 ? page_ + 1 : page_ - 1);
    // How far the view is from page_, in pages; positive towards later ones.
    const float moved = -inner().position().x / std::max(size().width, 1.f) - static_cast<float>(page_);
    if (moved * dragged().x >= 0) return scrollToPage(page_);  // it was on its way there, and may go on
    // With turnAfter_ at 0.5, a way of 0.6 gives 1.1 and turns one page; 0.4 gives 0.9, cut to 0.
    const int turned = static_cast<int>(std::abs(moved) + 1 - turnAfter_);
    scrollToPage(moved < 0 ? page_ - turned : page_ + turned);
}

void PageView::innerChanged() {
    setInnerSize({size().width * static_cast<float>(count()), size().height});
    for (int i = 0; i < count(); ++i) {
        Node& page = *inner().children()[i];
        page.setSize(size());
        const Rect box = page.box();
        page.setPosition(page.position() + Vec2{size().width * static_cast<float>(i) - box.x, -box.y});
    }
    // Stays on the same page after a change of size, or goes to the last one if there are now
    // fewer.
    jumpToPage(page_);
}

void PageView::setSize(Size size) {
    ScrollView::setSize(size);
    innerChanged();
}

void PageView::onLeave() {
    ScrollView::onLeave();
    jumpToPage(page_);
}

}  // namespace engine
