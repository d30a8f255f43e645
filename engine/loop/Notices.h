// Named notifications, from whoever knows something to whoever shows it.
//
//     notices().observe(this, "NOTIFY_ON_COIN_CHANGE", [this](const Value&) { showCoins(); });
//     notices().post("NOTIFY_ON_COIN_CHANGE");
//
// - Observers hear a post at once, inside `post`, in the order in which they registered.
// - A second registration of the same observer and name is ignored: the first handler stays.
// - During a post anybody may observe or leave, and the sender may die. Who has left is not called any more,
//   who has come waits for the next post.
// - An observer is not kept alive, and one that has died is not called.
#pragma once

#include <functional>
#include <memory>
#include <string_view>

#include "engine/base/Ref.h"
#include "engine/base/Value.h"

namespace engine {

class Notices {
public:
    using Handler = std::function<void(const Value&)>;

    Notices();
    ~Notices();

    void observe(Ref* observer, std::string_view name, Handler handler);
    void remove(Ref* observer, std::string_view name);
    void removeAll(Ref* observer);
    void post(std::string_view name, const Value& value = {});
    void reset();

private:
    struct State;
    std::unique_ptr<State> state_;
};

Notices& notices();

}  // namespace engine
