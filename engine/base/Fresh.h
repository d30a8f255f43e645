// Members that belong to one object alone. Whoever is copied from it starts with new ones, so that a class with such
// members needs no copy constructor that lists all others.
//
//     Handler<Widget&> click_;             // what to call: nobody, in a copy
//     Fresh<Own<TouchListener>> listener_;
//
//     click_ = std::move(click);
//     click_(*this);                       // nothing happens where there is nobody to call
#pragma once

#include <functional>
#include <utility>

namespace engine {

template <class T>
class Fresh {
public:
    Fresh() = default;
    Fresh(const Fresh&) : Fresh() {}
    Fresh& operator=(const Fresh&) = delete;

    T& operator*() { return value_; }
    const T& operator*() const { return value_; }
    T* operator->() { return &value_; }
    const T* operator->() const { return &value_; }

private:
    T value_{};
};

template <class... Event>
class Handler {
public:
    using Call = std::function<void(Event...)>;

    Handler& operator=(Call call) {
        *call_ = std::move(call);
        return *this;
    }
    explicit operator bool() const { return bool(*call_); }
    void operator()(Event... event) const {
        if (const Call call = *call_) call(event...);  // a copy, for the call may set another
    }

private:
    Fresh<Call> call_;
};

}  // namespace engine
