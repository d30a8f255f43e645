#include "game/board/referee/Formations.h"

#include <algorithm>

namespace game {
namespace {

constexpr int kRow = 5;

// From the front to the headquarters. 9 is the marshal, 8 the general and so on down to 1, an engineer; o bomb, * mine,
// F flag, . camp.
constexpr std::string_view kFormations[] = {
    "72453 9.o.6 58.17 o.1.6 3*412 *F*23",  // strong on the left
    "65374 o.8.2 71.95 3.1.o 426*3 12*F*",  // the marshal waits on the right
    "34275 6.1.9 42.o8 5.o.7 3*126 *F*13",  // strong on the right
    "75436 3.o.8 96.12 o.1.5 2*4*7 2F1*3",  // a mine where the flag isn't
    "43563 1.7.o 25.64 8.o.1 792*2 13*F*",  // the strong ones stay at home
    "58237 o.4.o 93.46 7.1.5 6*132 *F*21",  // bombs right behind the front
    "62748 3.o.5 71.39 5.2.o 4*613 *F*21",  // the general in front
    "47352 8.1.6 o6.59 7.3.o *24*1 31*F2",  // an open way to the flag, which nobody expects
    "36925 o.7.4 84.51 3.1.7 6*2o3 *F*12",  // the marshal in front
    "57146 2.8.o o3.97 6.5.1 324*2 13*F*",  // an engineer in front
    "74265 9.3.1 o5.7o 8.2.6 1*343 *F*12",  // marshal and general on one side
    "83657 4.2.o 17.69 5.o.3 241*3 12*F*",  // strong all along
};

CHESS_TYPE typeOf(char sign) {
    constexpr std::string_view kSigns = ".-F*o987654321";
    return CHESS_TYPE(kSigns.find(sign));
}

}  // namespace

Formations::Formations(unsigned seed) : random_(seed), pile_(std::begin(kFormations), std::end(kFormations)) {
    std::ranges::shuffle(pile_, random_);
}

Layout Formations::next() {
    if (drawn_ == pile_.size()) {
        const auto middle = pile_.begin() + pile_.size() / 2;
        std::shuffle(pile_.begin(), middle, random_);
        std::shuffle(middle, pile_.end(), random_);
        drawn_ = 0;
    }
    const std::string_view drawn = pile_[drawn_++];
    const bool isMirrored = random_() % 2 == 0;
    Layout layout{};
    for (int index = 0; index < int(layout.size()); ++index) {
        const int row = index / kRow, column = isMirrored ? kRow - 1 - index % kRow : index % kRow;
        layout[index] = typeOf(drawn[row * (kRow + 1) + column]);
    }
    return layout;
}

}  // namespace game
