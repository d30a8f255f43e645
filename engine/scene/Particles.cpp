/*
 * Flies a cloud of small pictures by the numbers of a dictionary file. `create` needs both file
 * and picture; the constructor turns the numbers into ranges once and steps the cloud through one
 * middle lifetime, and `update` goes on with that same `step`. `launch` picks a particle's values
 * for good when it starts, so `draw` has just to blend between start and end by age. Places are in
 * the node's own space, so the cloud moves, turns and scales with it.
 */
#include "engine/scene/Particles.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/assets/DictFile.h"
#include "engine/draw/Canvas.h"
#include "engine/loop/Random.h"

namespace engine {
namespace {

// Variances can push a share out of 0 to 1, and such a float wouldn't fit a byte, so it is clamped
// first. 0.5 gives 127.5, rounded to 128.
std::uint8_t channel(float share) {
    return std::uint8_t(std::lround(std::clamp(share, 0.f, 1.f) * 255));
}

}  // namespace

float Particles::Range::pick() const {
    constexpr int kFine = 1000;
    // Picks in thousandths of the variance: middle 90, variance 10 and a draw of -500 give 85.
    return middle + variance * float(dice().between(-kFine, kFine)) / kFine;
}

Particles::Kind Particles::kindOf(const Value& file) {
    const auto number = [&](const std::string& key) { return float(file[key].real()); };
    const auto range = [&](const std::string& key) { return Range{number(key), number(key + "Variance")}; };
    const auto tint = [&](const std::string& key) {
        Tint tint;
        std::ranges::transform(std::array{"Red", "Green", "Blue", "Alpha"}, tint.begin(),
                               [&](const char* part) {
                                   // In a colour's key the part comes last: startColorRed, but
                                   // startColorVarianceRed.
                                   return Range{number(key + part), number(key + "Variance" + part)};
                               });
        return tint;
    };
    // Starting places scatter around 0, the node's own position. A negative count becomes 0.
    return {.life = range("particleLifespan"),
            .angle = range("angle"),
            .speed = range("speed"),
            .x = {0, number("sourcePositionVariancex")},
            .y = {0, number("sourcePositionVariancey")},
            .startSize = range("startParticleSize"),
            .endSize = range("finishParticleSize"),
            .startTint = tint("startColor"),
            .endTint = tint("finishColor"),
            .gravity = {number("gravityx"), number("gravityy")},
            .most = std::clamp(int(file["maxParticles"].integer()), 0, kMost)};
}

Own<Particles> Particles::create(std::string_view file) {
    const Value kind = DictFile::read(file);
    const auto picture = sheets().frame(kind["textureFileName"].text());
    return picture ? make<Particles>(kind, *picture) : nullptr;
}

Particles::Particles(const Value& kind, Frame picture) : kind_(kindOf(kind)), picture_(std::move(picture)) {
    constexpr float kStep = 0.1f;
    // A lifetime of 2 makes about 20 steps. One of zero or less makes none, and the cloud starts
    // empty.
    for (float time = 0; time < kind_.life.middle; time += kStep) step(kStep);
    wantUpdates();
}

void Particles::update(float seconds) {
    step(seconds);
}

void Particles::step(float seconds) {
    for (Particle& one : flying_) {
        one.age += seconds;
        one.speed = one.speed + kind_.gravity * seconds;
        one.place = one.place + one.speed * seconds;
    }
    // The old ones go before new ones start, so their places are free within the same step.
    std::erase_if(flying_, [](const Particle& one) { return one.age >= one.life; });

    // So many that there are always about as many as there may be.
    due_ += kind_.life.middle > 0 ? float(kind_.most) / kind_.life.middle * seconds : 0;
    // Whole particles are started and the fraction waits: 50 at 2 seconds are 25 a second, so a
    // step of 0.1 owes 2.5, starts two and keeps 0.5. When the cloud is full the debt is still
    // written off, or it would grow into a burst.
    for (; due_ >= 1; --due_)
        if (int(flying_.size()) < kind_.most) flying_.push_back(launch());
}

Particles::Particle Particles::launch() const {
    const float way = kind_.angle.pick() * std::numbers::pi_v<float> / 180;
    Particle one{.place = {kind_.x.pick(), kind_.y.pick()},
                 .speed = Vec2{std::cos(way), std::sin(way)} * kind_.speed.pick(),
                 .age = 0,
                 .life = kind_.life.pick(),
                 .startSize = kind_.startSize.pick(),
                 .endSize = kind_.endSize.pick(),
                 .startTint = {},
                 .endTint = {}};
    // Every channel has its own pick, so a variance shifts the hue and not just the brightness.
    std::ranges::transform(kind_.startTint, one.startTint.begin(), &Range::pick);
    std::ranges::transform(kind_.endTint, one.endTint.begin(), &Range::pick);
    return one;
}

void Particles::draw(Canvas& canvas, const Transform& world, Colour colour) {
    for (const Particle& one : flying_) {
        const float share = one.age / one.life;
        const auto tint = [&](int part) { return std::lerp(one.startTint[part], one.endTint[part], share); };
        // A variance larger than the size could make it negative.
        const float size = std::max(0.f, std::lerp(one.startSize, one.endSize, share));
        // Half the size is taken off so that the picture's middle, not its corner, lies on the
        // particle's place.
        const Transform place{.tx = one.place.x - size / 2, .ty = one.place.y - size / 2};
        // Of the node's colour just the opacity counts: a particle's 1.0 under an opacity of 51 is
        // drawn with 51.
        canvas.picture(
            picture_, {size, size}, world * place,
            {channel(tint(0)), channel(tint(1)), channel(tint(2)), channel(tint(3) * float(colour.a) / 255)});
    }
}

}  // namespace engine
