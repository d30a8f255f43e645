/*
 * Fits the stage to the frame and keeps a list of nodes that move or grow with its shape. Each is
 * adjusted when it is registered and again whenever FitDesign() runs, which a change of the frame
 * triggers.
 */
#include "game/shell/widgets/FrameShape.h"

#include <algorithm>

#include "engine/scene/Stage.h"
#include "game/shared/CXSingleton.h"

namespace game {
namespace {

constexpr double kLowRatio = 1.775, kPadRatio = 1.4;

float ratio() {
    const engine::Size frame = engine::stage().frame();
    return frame.width / frame.height;
}

// A node that follows the frame's shape, in one respect.
struct Follower {
    enum class Respect { Y, X, Scale };

    // Weak, so that being listed doesn't keep a node alive; add() sweeps out the dead ones.
    engine::Weak<engine::Node> node;
    Respect respect;
    float factor;
    FrameShape::Stretch stretch = FrameShape::kBothWays;
    float base = kDesignSize.height;
    float moved = 0;  // so far

    void follow() {
        engine::Node* it = node.get();
        if (!it) return;
        respect == Respect::Scale ? scale(*it) : move(*it);
    }

private:
    void move(engine::Node& it) {
        const float way = FrameShape::GetScreenOffsetY() * factor;
        // Only the difference to the last shift is added, so positions set by others in between
        // survive. At 4:3 the offset is 212: factor 0.5 moves by 106, and a return to a wide frame
        // moves by -106.
        const float step = way - std::exchange(moved, way);
        it.setPosition(it.position() +
                       (respect == Respect::Y ? engine::Vec2{0, step} : engine::Vec2{step, 0}));
    }
    void scale(engine::Node& it) const {
        // Computed afresh, not on top of the old scale. Height 852 over base 640 gives 1.33125
        // with factor 1, about 1.166 with 0.5.
        const float scale = (engine::stage().size().height / base - 1) * factor + 1;
        it.setScale({stretch == FrameShape::kUpward ? it.scale().x : scale,
                     stretch == FrameShape::kSideways ? it.scale().y : scale});
    }
};

struct Followers : engine::Ref, CXSingleton<Followers> {
    std::vector<Follower> all;

    void add(Follower follower) {
        std::erase_if(all, [](const Follower& one) { return !one.node; });
        const auto known = std::ranges::find_if(all, [&](const Follower& one) {
            return one.node == follower.node && one.respect == follower.respect;
        });
        if (known == all.end()) {
            all.push_back(std::move(follower));
            return all.back().follow();
        }
        // The node already stands shifted by this much. Going from factor 0.5 to 1 at 4:3 must add
        // 106 to the 106 there; starting from 0 would add 212.
        follower.moved = known->moved;
        *known = std::move(follower);
        known->follow();
    }
};

}  // namespace

void FrameShape::FitDesign() {
    // Comes before the followers, whose scale reads the stage's new size.
    engine::stage().setDesign(kDesignSize, IsLowScreenRatio() ? engine::Fit::FixedWidth : engine::Fit::Exact);
    Followers& followers = Followers::GetInstance();
    for (Follower& follower : followers.all) follower.follow();
    engine::notices().observe(&followers, engine::kFrameChanged, [] { FitDesign(); });
}

// The quotient of 1136 x 640 lies just below the limit, for it has single precision.
bool FrameShape::IsLowScreenRatio() {
    return double(ratio()) < kLowRatio;
}
bool FrameShape::IsPad() {
    return double(ratio()) < kPadRatio;
}

float FrameShape::GetLowScreenRatioOffsetY() {
    // The height shown when the width is kept at 1136, less 640. A 2:1 frame gives 568 - 640 =
    // -72, which GetScreenOffsetY() turns into 0.
    return kDesignSize.width / ratio() - kDesignSize.height;
}
float FrameShape::GetScreenOffsetY() {
    return std::max(GetLowScreenRatioOffsetY(), 0.f);
}

// Along X the shift is still measured by the additional height, not by any width.
void FrameShape::MoveOffsetForLowScreenRatio(engine::Node* node, float factor, Axis axis) {
    using Respect = Follower::Respect;
    if (node) Followers::GetInstance().add({node, axis == kAlongY ? Respect::Y : Respect::X, factor});
}

void FrameShape::ScaleBgForLowScreenRatio(engine::Node* node, float factor, Stretch stretch, float base) {
    if (node) Followers::GetInstance().add({node, Follower::Respect::Scale, factor, stretch, base});
}

}  // namespace game
