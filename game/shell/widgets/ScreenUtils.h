// Small things for screens that put themselves together in code.
//
//     Utils::adaptLabelForWidth(*m_txtName, 160);                    // "一个很长的名…"
//     panel->add(Utils::createButtonWithLabel("btn_green", "buy"));  // Common/btn_green.png with Common/Label/buy.png on it
#pragma once

#include <string>
#include <string_view>

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

namespace game::Utils {

void adaptLabelForWidth(engine::Text& label, float width);                   // does nothing to one that fits
void setTextWithin(engine::Node* text, std::string_view words, float room);  // a long one becomes smaller

// Without a pressed picture of its own it is the button's name with "_pressed" behind it.
engine::Own<engine::Button> createButtonWithLabel(std::string_view name, std::string_view label);
engine::Own<engine::Button> createButtonWithLabel(std::string_view name, std::string_view pressed,
                                                  std::string_view label);

// A node's place in its parent, as if it weren't scaled or turned.
engine::Rect getSpriteRect(const engine::Node* node);

void removeUnusedTextureAfter(float);  // for a timer: it has waited already

bool isiPadAdaptation();  // nearer to a square than phones are

inline constexpr std::string_view m_tipsString[] = {"Tips1", "Tips2", "Tips3", "Tips4"};
std::string getTipsString();  // one of them

}  // namespace game::Utils
