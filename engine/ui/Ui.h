// Short words for the many screens: each takes any node, null included, and does nothing when the node is
// missing or of another kind.
//
//     setText(find(root, "TextNum"), std::to_string(coins));
//     show(find(root, "Image_redPoint"), hasNews);
//     onClick(find(root, "Button_close"), [this](Widget&) { hide(); });
#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/scene/Node.h"
#include "engine/scene/Reel.h"
#include "engine/ui/Widget.h"

namespace engine {

// Node::find and Node::findIfAny, for a root that may be missing.
inline Node* find(Node* root, std::string_view path) {
    return root ? root->find(path) : nullptr;
}
inline Node* find(const Own<Node>& root, std::string_view path) {
    return find(root.get(), path);
}
template <class Kind, class Root>
Kind* find(const Root& root, std::string_view path) {
    return cast<Kind>(find(root, path));
}
inline Node* findIfAny(Node* root, std::string_view path) {
    return root ? root->findIfAny(path) : nullptr;
}

void show(Node* node, bool visible);
void remove(Node* node);  // from its parent

void setText(Node* textOrButtonOrField, std::string_view text);
std::string textOf(const Node* textOrButtonOrField);
void setColour(Node* node, Colour colour);
void setPicture(Node* spriteOrImageOrButtonOrBar, std::string_view frameOrFile);
void setPercent(Node* barOrSlider, float percent);
void setSelected(Node* checkBox, bool selected);
bool isSelected(const Node* checkBox);

void setEnabled(Node* widget, bool enabled);
void setTouchable(Node* widget, bool touchable);
void onClick(Node* widget, Widget::Click click);
void onTouch(Node* widget, Widget::TouchHandler handler);

// Runs an animation of a scene file on a node that may come from another file. Null without the file.
Own<Reel> play(Node* node, std::string_view sceneFile, std::string_view animation, bool loop = false);
Own<Reel> playFrom(Node* node, std::string_view sceneFile, int frame, bool loop = false);

}  // namespace engine
