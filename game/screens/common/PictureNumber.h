// Numbers whose digits are pictures, drawn around the middle of a node.
//
//     showNumber(place, "AtlasCommon/sp_", 42, 26);
//     place->add(engine::make<FlyingScore>(-42));       // points won or lost, with their sign; a few are counted up
#pragma once

#include "engine/scene/Node.h"

namespace game {

// `digits` is what the names of the pictures begin with, `width` the room for one. `sign` stands before them.
void showNumber(engine::Node& place, std::string_view digits, std::uint64_t number, float width,
                std::string_view sign = {});

class FlyingScore : public engine::Node {
public:
    static constexpr std::int64_t kMostCounted = 299;

    explicit FlyingScore(std::int64_t score);

private:
    void Show(std::int64_t score);

    const bool m_bLost;
    std::int64_t m_nShown = 0;
};

}  // namespace game
