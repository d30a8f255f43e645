// Scene files: trees of nodes made by hand or by an editor, with names that the code looks for.
//
//     Own<Node> root = loadLayout("UI/MessageBox/MessageBoxLayer.csb");   // null when the file is missing
//
// A file is XML; its name keeps the ending ".csb". One element a node, named after its kind; children are
// nested:
//
//     <layout>
//       <sheet file="UI/AtlasCommon.plist"/>
//       <anim name="once" from="0" to="30"/>
//       <image name="Sp_bg" picture="UI/Common/panel.png" x="0" y="0" w="600" h="400">
//         <text name="TextTitle" x="300" y="360" text="提示" size="28" colour="#ffe9b0"/>
//         <button name="Button_ok" x="300" y="60" picture="AtlasCommon/btn_yellow.png" text="确定"/>
//       </image>
//       <file name="FileNode_1" src="EffectCsb/light.csb"/>
//     </layout>
//
// Kinds: node, sprite, image, text, button, checkbox, panel, list, scroll, pages, bar, slider, field, digits,
// rich, web, file. An unknown kind becomes a plain node, a missing picture a plate; both leave a log line.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Node.h"

namespace engine {

Own<Node> loadLayout(std::string_view file);

// Names that `find` looked for and did not find since the last call: a test of a screen shows here what its
// scene file lacks.
std::vector<std::string> takeMissingNames();

}  // namespace engine
