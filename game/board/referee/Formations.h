// How the simple opponents lay their pieces. Whoever is to be guessed at must not lay what everybody knows:
//
//     Formations formations(seed);
//     Layout first = formations.next(), second = formations.next();   // never the same, nor one as the other's mirror
//
// All are allowed. It is like a pile of cards, shuffled anew when all have been drawn; and who was drawn lately stays in
// its lower half, so that none comes again, nor its mirror, before six others.
#pragma once

#include <random>
#include <vector>

#include "game/board/model/Layout.h"

namespace game {

class Formations {
public:
    explicit Formations(unsigned seed);

    Layout next();

private:
    std::mt19937 random_;
    std::vector<std::string_view> pile_;
    std::size_t drawn_ = 0;
};

}  // namespace game
