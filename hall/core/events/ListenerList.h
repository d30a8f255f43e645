// Listeners that may come and go while they are being called. A round calls those that stood in the list when
// it began; one that is removed meanwhile is skipped, one that is added waits for the next round. The list
// itself may be destroyed inside a round: the round then ends.
#pragma once

#include <algorithm>
#include <memory>
#include <vector>

#include "hall/core/events/Retirement.h"

namespace hall {

template <class Listener>
class ListenerList {
public:
    ListenerList() = default;
    ListenerList(const ListenerList&) = delete;
    ListenerList& operator=(const ListenerList&) = delete;
    ~ListenerList() { clear(); }

    bool contains(const Listener* listener) const { return std::ranges::count(*listeners_, listener) > 0; }
    void append(Listener* listener) { listeners_->push_back(listener); }
    void remove(const Listener* listener) { std::erase(*listeners_, listener); }
    void clear() { listeners_->clear(); }

    template <class Call>
    void firstToLast(Call&& call) const {
        round({listeners_->begin(), listeners_->end()}, call);
    }
    template <class Call>
    void lastToFirst(Call&& call) const {
        round({listeners_->rbegin(), listeners_->rend()}, call);
    }

private:
    using Listeners = std::vector<Listener*>;

    template <class Call>
    void round(const Listeners& called, Call& call) const {
        OutsideCall guard;
        auto present = listeners_;
        for (Listener* listener : called)
            if (std::ranges::count(*present, listener)) call(*listener);
    }

    std::shared_ptr<Listeners> listeners_ = std::make_shared<Listeners>();
};

}  // namespace hall
