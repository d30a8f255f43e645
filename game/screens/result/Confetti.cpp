/*
 * Lets a fixed number of pieces fall without end. Each waits above the area for a random moment,
 * then repeats a loop: jump to a random place at the top, take a new size, fall and spin.
 */
#include "game/screens/result/Confetti.h"

#include "engine/loop/Random.h"
#include "engine/scene/Action.h"
#include "engine/scene/Picture.h"

namespace game {
namespace {

using namespace engine;

constexpr int kPieces = 44;
constexpr Colour kColours[] = {
    {255, 111, 86}, {255, 211, 92}, {110, 206, 118}, {104, 178, 255}, {255, 255, 255}};

float between(float low, float high) {
    // A roll of 500 between 2.6 and 5 gives 3.8.
    return low + (high - low) * float(dice().between(0, 1000)) / 1000;
}

}  // namespace

Confetti::Confetti(Size area) {
    // The origin is the middle. For a height of 640 a piece starts at 350 and falls by 700 to
    // -350, so it appears and vanishes 30 beyond the edges.
    const float top = area.height / 2 + 30;
    for (int i = 0; i < kPieces; ++i) {
        const auto piece = Picture::create(i % 4 ? "AtlasResult/confetti.png" : "UI/GameUI/Effect/star.png");
        if (!piece) return;
        const float time = between(2.6f, 5), side = area.width / 2;
        piece->setColour(kColours[i % std::size(kColours)]);
        piece->setPosition({0, top});
        piece->run(seq(delay(between(0.2f, 3)),
                       forever(seq(callWith([side, top](Node& node) {
                                       node.setPosition({between(-side, side), top});
                                       node.setScale(between(0.5f, 1.1f));
                                   }),
                                   together(moveBy(time, {between(-90, 90), -area.height - 60}),
                                            rotateBy(time, between(-900, 900)))))));
        add(piece);
    }
}

}  // namespace game
