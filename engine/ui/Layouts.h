// Scene files: trees of nodes made by hand or by an editor, with names that the code looks for.
//
//     Own<Node> root = loadLayout("UI/MessageBox/MessageBoxLayer.csb");   // null when the file is missing
//
// A file is XML; its name keeps the ending ".csb". One element a node, named after its kind, children nested.
// They are drawn, and searched, in the file's order:
//
//     <layout>
//       <anim name="once" from="0" to="30"/>
//       <image name="Sp_bg" picture="UI/Common/panel.png" w="600" h="400">
//         <text name="TextTitle" x="50%" y="100%-40" style="title" text="提示"/>
//         <button name="Button_ok" x="50%" y="60" style="yellow" text="确定"/>
//         <list name="ListView" x="20" y="100" w="560" h="220" gap="6">
//           <panel name="PanelItem" w="560" h="60"/>
//         </list>
//       </image>
//       <file name="FileNode_1" src="EffectCsb/light.csb"/>
//     </layout>
//
// Pieces that many screens share are scene files of their own. <file> puts one in, stretches it by its w and h, and
// adds what stands within it; <set> changes a node that the piece has brought along, and adds to that:
//
//     <file src="UI/Kit/PopUp.csb" x="568" y="320" w="600" h="400">
//       <set name="Title" text="邮件"/>
//       <list name="ListView" x="20" y="20" w="100%-40" h="100%-100"/>
//     </file>
//
// So that the piece can be stretched, its nodes take their places and sizes from their parent's: the frame of a panel
// has w="100%" h="100%", its close button x="100%-10" y="100%-10". This holds for as long as they live, also when the
// frame's shape changes.
//
// The sheet of a folder, AtlasCommon/AtlasCommon.plist, is loaded when one of its pictures is asked for; <sheet
// file="..."> loads any other. <anim> and <track> make the timeline, see engine/scene/Reel.h.
//
// Kinds
//     node, layout    nothing to be seen
//     sprite          a picture                      image     a picture that can be pressed
//     text            letters                        digits    a number
//     button          pictures and a title           checkbox  a box and its tick
//     panel           a container                    bar       how much is done
//     scroll          a window onto something larger list      rows that scroll
//     pages           pages that turn                slider    a bar with a thumb
//     field           the player writes into it      rich      a line in many colours, filled by code
//     web             a web page                     file      another scene file, `src`
//     shade           the dark behind what is open
//     set             no new node, but the one that is found by `name`, as in engine/scene/Node.h
//
// Attributes of every node
//     style           a look by its name, engine/ui/Styles.h; what else is said here overrules it
//     name  tag  z
//     x y             where the anchor stands, from the parent's lower left corner
//     ax ay           the anchor, in shares of the size: 0.5 for most; 0 for nodes, panels, scrolling views
//     w h             the size; without them as large as the picture or text. A text wraps within its w
//                     Any of x, y, w and h may be a share of the parent's size: "50%", "100%-20"
//     rotation        degrees, clockwise             scale  scalex  scaley
//     opacity         0 to 255                       visible   0 hides
//     colour          #rrggbb; of a button's title, of a text's letters, else a tint of the picture
//
// Attributes of widgets
//     enabled  touch  swallow                        0 or 1, as in engine/ui/Widget.h
//     press           how large it is under a finger: 0.95 for buttons, 1 for others
//     picture         a sheet's frame or a file: of sprites, images, buttons, bars; the box of a checkbox;
//                     the bar of a slider
//     pressed  disabled      other pictures of a button
//     tick  filled  thumb    of a checkbox; of a slider
//     slices          "left top right bottom", the margins that keep their size when a picture is stretched
//     flip            x, y or xy
//     text  size  font  align (left, centre, right)  valign (top, centre, bottom)
//                     of texts, buttons, fields and lines in many colours
//     outline         "2 #402010": width and colour of a rim around the letters
//     hint  length    of a field: what an empty one shows, the most characters
//     selected        1: a ticked checkbox
//     tab             1: a checkbox that shows its tick, or the picture that lies in it, in place of its box
//     percent         of bars and sliders
//     way             down or across: how a panel places its children, how a view scrolls (or both)
//     gap  side       between the children of a panel with a way, or of a list; across it they stand at the
//                     start, middle or end
//     innerw innerh   what a scrolling view shows a part of
//     bounce  scrollbar      0 or 1, of scrolling views
//     turn            of pages: the share of its width after which a slow finger turns one
//
// An unknown kind becomes a plain node, a picture that nobody has drawn a plate; what stands behind a broken
// tag is missing. Each leaves a log line, and so does an attribute that the kind doesn't know.
#pragma once

#include <string_view>

#include "engine/scene/Node.h"

namespace engine {

Own<Node> loadLayout(std::string_view file);

}  // namespace engine
