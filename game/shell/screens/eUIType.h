// The numbers under which screens are found while they are open (UIManager.h). Each is given in its section, beside the
// ways there: ways/Home.h, ways/Table.h and so on.
#pragma once

namespace game {

enum eUIType : int {};

// A number that is given twice doesn't compile where both sections are known, as they are to game/launch/Screens.cpp.
template <int number>
struct ScreenNumber;

#define SCREEN_TYPE(name, number)   \
    template <>                     \
    struct ScreenNumber<number> {}; \
    inline constexpr eUIType name{number};

}  // namespace game
