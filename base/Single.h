// The one object of a kind that the whole process shares.
//
//     Ticker& ticker() { return single<Ticker>(); }
//
// It is never destroyed, so that whatever dies last, at the program's end, can still reach it, and so can the phone's
// threads, which nobody ends before.
#pragma once

#include <memory>

namespace base {

template <class T>
T& single() {
    static T& object = *std::make_unique<T>().release();
    return object;
}

}  // namespace base
