/*
 * Builds the actions that change a node over time. `start` readies an action and must come before
 * `step`, which takes the seconds that have passed and returns `kGoesOn` while the action runs, or
 * else the seconds it had no use for. A sequence gives that rest to its next step, so no time is
 * lost in between. Sequences and groups count their starts in `runs_`, to notice when a call
 * inside a step has started them again.
 */
#include "engine/scene/Action.h"

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

// Below 0, because a rest of 0 already means that the action ended exactly now.
constexpr float kGoesOn = -1;
// Nine frames of a thirtieth are 0.3 seconds, whatever the last digits say.
constexpr float kSlack = 1e-4f;

using Change = std::function<void(Node&, float share)>;  // how far it is, from 0 to 1
using Begin = std::function<Change(Node&)>;              // remembers where the node starts from

class Tween final : public Action {
public:
    Tween(float seconds, Begin begin) : length_(seconds), begin_(std::move(begin)) {}

    void start(Node& node) override {
        at_ = 0;
        // The node's state is read at each start and not when the action is built. A repeated
        // `moveBy` therefore goes on from where the last round ended.
        change_ = begin_(node);
    }
    float step(Node& node, float seconds) override {
        at_ += seconds;
        const bool over = at_ + kSlack >= length_;
        // The last share is exactly 1, so the end value is met whatever the frames were. A length
        // of 0 is over at once and never divides.
        if (change_) change_(node, over ? 1 : at_ / length_);
        // With a length of 0.5, time at 0.4 and a frame of 0.2, the rest is 0.1. The slack may end
        // it slightly early, and that negative difference must not read as `kGoesOn`.
        return over ? std::max(at_ - length_, 0.f) : kGoesOn;
    }

private:
    float length_, at_ = 0;
    Begin begin_;
    Change change_;
};

class Instant final : public Action {
public:
    explicit Instant(std::function<void(Node&)> what) : what_(std::move(what)) {}
    void start(Node&) override {}
    // Takes no time, so the whole frame is left for what follows.
    float step(Node& node, float seconds) override {
        if (what_) what_(node);
        return seconds;
    }

private:
    std::function<void(Node&)> what_;
};

class Sequence final : public Action {
public:
    explicit Sequence(std::vector<Own<Action>> steps) : steps_(std::move(steps)) {}

    void start(Node& node) override {
        ++runs_;
        at_ = 0;
        if (!steps_.empty()) steps_.front()->start(node);
    }
    // One frame can pass through several steps: with tweens of 0.2 and 0.5, a frame of 0.3 ends
    // the first and gives 0.1 to the second. An empty sequence returns all its time.
    float step(Node& node, float seconds) override {
        const int run = runs_;
        while (at_ < steps_.size()) {
            seconds = steps_[at_]->step(node, seconds);
            // After a new start `at_` belongs to the new run, and moving it on here would skip a
            // step.
            if (seconds < 0 || runs_ != run) return kGoesOn;  // a call may have started all anew
            if (++at_ < steps_.size()) steps_[at_]->start(node);
        }
        return seconds;
    }

private:
    std::vector<Own<Action>> steps_;
    std::size_t at_ = 0;
    int runs_ = 0;
};

class AtOnce final : public Action {
public:
    explicit AtOnce(std::vector<Own<Action>> parts) : parts_(std::move(parts)) {}

    void start(Node& node) override {
        ++runs_;
        over_.assign(parts_.size(), false);
        for (auto& part : parts_) part->start(node);
    }
    float step(Node& node, float seconds) override {
        const int run = runs_;
        // Shrinks to the smallest rest: parts that leave 0.3 and 0.1 give 0.1. A part still
        // running returns -1, which wins over every rest.
        float left = seconds;  // of the part that ends last
        for (std::size_t i = 0; i < parts_.size(); ++i) {
            // A part that has ended is not stepped again, or an instant one would run once a frame
            // until the longest part ends.
            if (over_[i]) continue;
            const float rest = parts_[i]->step(node, seconds);
            if (runs_ != run) return kGoesOn;  // a call has started all anew
            over_[i] = rest >= 0;
            left = std::min(left, rest);
        }
        return left < 0 ? kGoesOn : left;
    }

private:
    std::vector<Own<Action>> parts_;
    std::vector<bool> over_;
    int runs_ = 0;
};

class Repeat final : public Action {
public:
    Repeat(int times, Own<Action> action) : times_(times), action_(std::move(action)) {}

    void start(Node& node) override {
        done_ = 0;
        kept_ = 0;
        action_->start(node);
    }
    // One round a frame at most, so that rounds without length can't hold up the frame. What is left of a
    // round's last frame counts for the next one.
    float step(Node& node, float seconds) override {
        // With a tween of 0.5 and frames of 0.3, the second frame leaves 0.1, and the third steps
        // the new round by 0.4.
        const float left = action_->step(node, seconds + std::exchange(kept_, 0.f));
        if (left < 0) return kGoesOn;
        if (times_ != kForever && ++done_ >= times_) return left;
        // A round without length hands back the kept time as well. Without this limit, frames of
        // 0.1 would keep 0.1, then 0.2, then 0.3, and so on.
        kept_ = std::min(left, seconds);
        action_->start(node);
        return kGoesOn;
    }
    static constexpr int kForever = -1;

private:
    int times_, done_ = 0;
    float kept_ = 0;
    Own<Action> action_;
};

Own<Action> tween(float seconds, Begin begin) {
    return make<Tween>(seconds, std::move(begin));
}
Own<Action> instant(std::function<void(Node&)> what) {
    return make<Instant>(std::move(what));
}

Vec2 mix(Vec2 from, Vec2 to, float share) {
    return {std::lerp(from.x, to.x, share), std::lerp(from.y, to.y, share)};
}

// Drops null actions, so that the containers can call their parts without asking.
std::vector<Own<Action>> present(std::vector<Own<Action>> actions) {
    std::erase_if(actions, [](auto& action) { return !action; });
    return actions;
}

}  // namespace

Own<Action> delay(float seconds) {
    // An empty change, which `Tween` passes over: only time goes by.
    return tween(seconds, [](Node&) { return Change(); });
}

Own<Action> moveTo(float seconds, Vec2 position) {
    return tween(seconds, [position](Node& node) {
        return [from = node.position(), position](Node& n, float share) {
            n.setPosition(mix(from, position, share));
        };
    });
}

Own<Action> moveBy(float seconds, Vec2 way) {
    // Each step counts from the starting point, so rounding errors don't add up, but moves made by
    // others in the meantime are overwritten.
    return tween(seconds, [way](Node& node) {
        return [from = node.position(), way](Node& n, float share) { n.setPosition(from + way * share); };
    });
}

Own<Action> place(Vec2 position) {
    return instant([position](Node& node) { node.setPosition(position); });
}

Own<Action> scaleTo(float seconds, float scale) {
    return scaleTo(seconds, scale, scale);
}

Own<Action> scaleTo(float seconds, float x, float y) {
    return tween(seconds, [to = Vec2{x, y}](Node& node) {
        return [from = node.scale(), to](Node& n, float share) { n.setScale(mix(from, to, share)); };
    });
}

Own<Action> fadeTo(float seconds, std::uint8_t opacity) {
    return tween(seconds, [to = float(opacity)](Node& node) {
        return [from = float(node.opacity()), to](Node& n, float share) {
            // Rounds to the nearest: halfway from 0 to 255 is 127.5, which becomes 128.
            n.setOpacity(static_cast<std::uint8_t>(std::lround(std::lerp(from, to, share))));
        };
    });
}

Own<Action> fadeIn(float seconds) {
    return fadeTo(seconds, 255);
}
Own<Action> fadeOut(float seconds) {
    return fadeTo(seconds, 0);
}

Own<Action> rotateBy(float seconds, float degrees) {
    return tween(seconds, [degrees](Node& node) {
        // Whole turns are left out at the start, so that what turns for hours still turns smoothly.
        return [from = std::fmod(node.rotation(), 360.f), degrees](Node& n, float share) {
            // A node at 725 degrees that turns by 90 goes from 5 to 95.
            n.setRotation(from + degrees * share);
        };
    });
}

Own<Action> turnOver(float seconds, std::function<void()> halfway) {
    // Shared by both halves: the narrowing one stores the scale at its start, and the widening one
    // reads it, for by then the node's own width is 0 and could not tell how wide it was.
    auto full = std::make_shared<Vec2>();
    auto narrow = tween(seconds / 2, [full](Node& node) {
        *full = node.scale();
        return [full](Node& n, float share) { n.setScale({full->x * (1 - share), full->y}); };
    });
    auto widen = tween(seconds / 2, [full](Node&) {
        return [full](Node& n, float share) { n.setScale({full->x * share, full->y}); };
    });
    // `halfway` runs when the width is 0, so what it changes on the node is not seen to jump.
    return seq(std::move(narrow), call(std::move(halfway)), std::move(widen));
}

Own<Action> show(bool visible) {
    return instant([visible](Node& node) { node.setVisible(visible); });
}

Own<Action> call(std::function<void()> what) {
    return instant([what = std::move(what)](Node&) {
        // An empty function is allowed and does nothing; calling it would throw.
        if (what) what();
    });
}

Own<Action> callWith(std::function<void(Node&)> what) {
    return instant(std::move(what));
}

Own<Action> removeSelf() {
    return instant([](Node& node) { node.removeFromParent(); });
}

Own<Action> sequence(std::vector<Own<Action>> steps) {
    return make<Sequence>(present(std::move(steps)));
}
Own<Action> atOnce(std::vector<Own<Action>> parts) {
    return make<AtOnce>(present(std::move(parts)));
}
Own<Action> forever(Own<Action> action) {
    return repeat(Repeat::kForever, std::move(action));
}

Own<Action> repeat(int times, Own<Action> action) {
    // Without an action there is nothing to repeat. The null passes through `forever` too, and
    // `sequence` and `atOnce` leave it out.
    if (!action) return nullptr;
    return make<Repeat>(times, std::move(action));
}

}  // namespace engine
