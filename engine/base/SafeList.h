// A list whose members are called one after another, while the calls change the list.
//
//     SafeList<Handler> handlers;
//     handlers.each([&](Handler& handler) { handler(value); });
//
// Who is removed during a walk is not visited any more; who comes waits for the next walk. What a removed
// member holds lives on until the outermost walk is over, for it may be the one that runs.
#pragma once

#include <algorithm>
#include <iterator>
#include <memory>
#include <utility>
#include <vector>

namespace engine {

template <class T>
class SafeList {
public:
    T& add(T value) {
        items_.push_back(std::make_unique<Item>(std::move(value)));
        return items_.back()->value;
    }

    template <class Visit>
    void each(Visit visit) {
        ++walks_;
        for (std::size_t i = 0, end = items_.size(); i < end; ++i)
            if (!items_[i]->gone) visit(items_[i]->value);
        --walks_;
        sweep();
    }

    template <class Test>
    void removeIf(Test test) {
        for (auto& item : items_)
            if (!item->gone && test(std::as_const(item->value))) item->gone = littered_ = true;
        sweep();
    }
    void clear() {
        removeIf([](const T&) { return true; });
    }

    template <class Test>
    T* find(Test test) const {
        for (auto& item : items_)
            if (!item->gone && test(std::as_const(item->value))) return &item->value;
        return nullptr;
    }
    bool empty() const {
        return !find([](const T&) { return true; });
    }

private:
    struct Item {
        explicit Item(T v) : value(std::move(v)) {}
        T value;
        bool gone = false;
    };

    void sweep() {
        if (walks_ || !littered_) return;
        littered_ = false;
        // The destructors of what goes may come back here, so the list is whole before they run.
        auto gone =
            std::stable_partition(items_.begin(), items_.end(), [](auto& item) { return !item->gone; });
        std::vector<std::unique_ptr<Item>> dropped(std::make_move_iterator(gone),
                                                   std::make_move_iterator(items_.end()));
        items_.erase(gone, items_.end());
    }

    std::vector<std::unique_ptr<Item>> items_;
    int walks_ = 0;
    bool littered_ = false;
};

}  // namespace engine
