/*
 * Has the device show a web page over the widget's box while it is on the stage; an address opened
 * earlier waits until it enters.
 */
#include "engine/ui/WebView.h"

#include "engine/media/Device.h"

namespace engine {

WebView::WebView() = default;

void WebView::open(std::string_view address) {
    address_ = address;
    if (onStage()) showPage();
}

void WebView::onEnter() {
    Widget::onEnter();
    if (!address_.empty()) showPage();
}

void WebView::onLeave() {
    if (!address_.empty()) device().hidePage();
}

void WebView::showPage() {
    device().showPage(address_, toWorld().box({0, 0, size().width, size().height}));
}

}  // namespace engine
