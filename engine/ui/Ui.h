// Short words for the many screens: each takes any node, null included, and does nothing when the node is
// missing or of another kind.
//
//     setText(find(root, "TextNum"), std::to_string(coins));
//     show(find(root, "Image_redPoint"), hasNews);
#pragma once

#include <functional>
#include <string_view>

#include "engine/scene/Node.h"
#include "engine/ui/Widget.h"

namespace engine {

Node* find(Node* root, std::string_view name);  // depth first, the root included, first match
template <class T>
T* find(Node* root, std::string_view name) {
    return cast<T>(find(root, name));
}

void show(Node* node, bool visible);
void setText(Node* textOrButtonOrField, std::string_view text);
std::string textOf(const Node* node);
void setPicture(Node* pictureOrImageOrButton, std::string_view frameOrFile);
void setPercent(Node* barOrSlider, float percent);
void setEnabled(Node* widget, bool enabled);
void onClick(Node* widget, Widget::Click click);
void onTouch(Node* widget, Widget::TouchHandler handler);

}  // namespace engine
