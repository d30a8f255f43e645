// The states of a screen that `tools/pictures` draws, for whoever wants to see what players will see. They stand beside
// the screen in a file named *_pictures.cpp, which is found by itself:
//
//     const Pictures kMail = {"mail", {
//         {"mail", opens(ways::Mail)},
//         {"second tab", [] { openScreen(ways::Mail); tap("Tab_2"); }},
//     }};
//
// Each state begins anew: on the home screen of a player whom the local servers know, if it doesn't say otherwise.
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Touch.h"

namespace game {

struct Pictures {
    enum class From { Home, Login, EmptyScene };
    struct Manner {
        From from = From::Home;
        float after = 1.2f;  // seconds until it has moved into its place
    };
    struct State {
        std::string name;
        std::function<void()> open{};  // none: the screen that it begins on
        Manner manner{};
    };

    Pictures(std::string area, std::vector<State> states);

    const std::string area;
    const std::vector<State> states;
};
using From = Pictures::From;

const std::vector<const Pictures*>& allPictures();

void tap(std::string_view widget);  // of the open screens, by its name; the topmost of several
void tap(engine::Vec2 world);
void finger(engine::TouchPhase phase, engine::Vec2 world);

}  // namespace game
