// What shape the frame has, and what follows it.
//
// Screens are drawn for 1136 x 640 units. A wide frame is filled with them; a narrower one shows more height, up to 852
// on a tablet. There, what belongs to the upper edge rises, and backgrounds grow:
//
//     FrameShape::MoveOffsetForLowScreenRatio(panel, 0.5f);    // by half of the height that came in addition
//     FrameShape::ScaleBgForLowScreenRatio(background, 1);     // fills it
//
// Said once, it holds for every shape to come: a window is resized, a phone unfolded. Plans say the same as data
// (Plan.h).
#pragma once

#include "engine/scene/Node.h"

namespace game {

inline constexpr engine::Size kDesignSize{1136, 640};

struct FrameShape {
    static void FitDesign();         // at launch; from then on by itself
    static bool IsLowScreenRatio();  // narrower than the design, or just as wide
    static bool IsPad();
    static float GetLowScreenRatioOffsetY();  // the height beyond the design's; below 0 on wide frames
    static float GetScreenOffsetY();          // the same, but never below 0

    enum Axis { kAlongY, kAlongX };
    enum Stretch { kBothWays, kUpward, kSideways };
    // Said again of the same node, both replace what was said before.
    static void MoveOffsetForLowScreenRatio(engine::Node* node, float factor, Axis axis = kAlongY);
    // `base`: the height that the node covers by itself.
    static void ScaleBgForLowScreenRatio(engine::Node* node, float factor, Stretch stretch = kBothWays,
                                         float base = kDesignSize.height);
};

}  // namespace game
