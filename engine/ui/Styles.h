// Named looks: sizes, colours, outlines, pictures, margins, the press effect. All stand in one file, so that whoever
// changes one there changes it everywhere. What makes a style are the attributes of engine/ui/Layouts.h:
//
//     <styles>
//       <style name="title" size="28" colour="#ffe9b0"/>
//       <style name="headline" style="title" size="40"/>          <!-- as `title`, but larger -->
//       <style name="yellow" picture="AtlasCommon/btn_yellow.png" size="28"/>
//     </styles>
//
// A node of a scene file names its style, and may overrule it: <text style="title" colour="#ffffff" text="提示"/>.
// Code says `applyStyle(node, "title")`.
#pragma once

#include <string_view>

#include "engine/scene/Node.h"

namespace engine {

inline constexpr std::string_view kStylesFile = "UI/Styles.xml";

void applyStyle(Node& node, std::string_view name);

}  // namespace engine
