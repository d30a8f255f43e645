// A process-wide object that is not destroyed when the process ends: what it holds would meet others that are
// already gone by then.
#pragma once

namespace hall {

template <class T>
union Immortal {
    Immortal() : value{} {}
    ~Immortal() {}
    Immortal(const Immortal&) = delete;

    T& operator*() { return value; }
    T* operator->() { return &value; }

    T value;
};

}  // namespace hall
