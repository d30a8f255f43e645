// How the simple opponents lay their pieces. Whoever is to be guessed at must not lay what everybody knows:
//
//     Formations formations(seed);
//     Layout first = formations.next(), second = formations.next();   // never the same, nor one as the other's mirror
//
// All are allowed. It is like a pile of cards: one comes again only when all have been drawn.
#pragma once

#include <random>
#include <vector>

#include "game/board/model/Layout.h"

namespace game {

class Formations {
public:
    explicit Formations(unsigned seed) : random_(seed) {}

    Layout next();

private:
    std::mt19937 random_;
    std::vector<std::string_view> pile_;
};

}  // namespace game
