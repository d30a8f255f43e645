// The one object of a kind that the whole client shares.
//
//     Ticker& ticker() { return single<Ticker>(); }
//
// It is never destroyed, so that whatever dies last, at the program's end, can still reach it.
#pragma once

#include <memory>

namespace engine {

template <class T>
T& single() {
    static T& object = *std::make_unique<T>().release();
    return object;
}

}  // namespace engine
