// Sparks, snow, confetti: many small pictures, each on a way of its own. How they fly is told by a file, as particle
// editors write it:
//
//     auto sparks = Particles::create("Particle/huoxing.plist");   // null when there is no such file, or no picture
//     sparks->setPosition({300, -120});                            // where they come from
//
// They are there from the first moment as if they had been flying for long. Each value of the file is a middle, and its
// "Variance" how far a particle may differ from that. Angles are degrees, counted from the right upwards.
#pragma once

#include <array>
#include <vector>

#include "engine/draw/Texture.h"
#include "engine/scene/Node.h"

namespace engine {

class Value;

class Particles : public Node {
public:
    static constexpr int kMost = 500;  // whatever the file says

    static Own<Particles> create(std::string_view file);
    Particles(const Value& kind, Frame picture);
    explicit Particles(const Particles&) = default;

    std::size_t count() const { return flying_.size(); }
    void update(float seconds) override;
    Own<Node> copy() const override { return make<Particles>(*this); }

protected:
    void draw(Canvas& canvas, const Transform& world, Colour colour) override;

private:
    struct Range {
        float middle = 0, variance = 0;
        float pick() const;
    };
    using Tint = std::array<Range, 4>;  // red, green, blue, opacity; 0 to 1
    struct Kind {
        Range life, angle, speed, x, y, startSize, endSize;
        Tint startTint, endTint;
        Vec2 gravity;
        int most;
    };
    struct Particle {
        Vec2 place, speed;
        float age, life, startSize, endSize;
        std::array<float, 4> startTint, endTint;
    };
    static Kind kindOf(const Value& file);
    Particle launch() const;
    void step(float seconds);

    Kind kind_;
    Frame picture_;
    std::vector<Particle> flying_;
    float due_ = 0;  // particles that should have started, and haven't yet
};

}  // namespace engine
