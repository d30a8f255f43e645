// A web page within the screen. The device shows it above everything else, over the widget's box.
#pragma once

#include <string>

#include "engine/ui/Widget.h"

namespace engine {

class WebView : public Widget {
public:
    WebView();
    explicit WebView(const WebView&) = default;

    void open(std::string_view address);
    const std::string& address() const { return address_; }
    void onEnter() override;
    void onLeave() override;
    Own<Node> copy() const override { return make<WebView>(*this); }

private:
    void showPage();
    std::string address_;
};

}  // namespace engine
