// Pages side by side, one in view. The finger turns them; each child is a page, as large as the view.
//
//     pages->onTurn([this](PageView& view) { mark(view.page()); });
#pragma once

#include "engine/ui/ScrollView.h"

namespace engine {

class PageView : public ScrollView {
public:
    PageView();
    explicit PageView(const PageView&) = default;

    int count() const;
    int page() const { return page_; }  // the one in view, or the one that comes into view
    void jumpToPage(int index);
    void scrollToPage(int index);
    void setTurnAfter(float share) { turnAfter_ = share; }  // of its width, on which a slow finger turns it
    void onTurn(std::function<void(PageView&)> turned) { turned_ = std::move(turned); }  // another page

    void setSize(Size size) override;
    void onLeave() override;
    Own<Node> copy() const override { return make<PageView>(*this); }

protected:
    void innerChanged() override;
    void settle() override;

private:
    Vec2 placeOfPage(int index) const;
    int nearest(int index) const;

    Handler<PageView&> turned_;
    int page_ = 0;
    float turnAfter_ = 0.5f;
};

}  // namespace engine
