// Notices, from whoever knows something to whoever shows it. Each is declared once, with what it carries, so that a
// wrong name or a wrong reading doesn't compile:
//
//     inline constexpr Notice<> kCoinsChanged{"coins changed"};
//     inline constexpr Notice<std::uint32_t> kProfileCame{"profile came"};      // whose
//
//     notices().observe(this, kProfileCame, [this](std::uint32_t uin) { showProfile(uin); });
//     notices().post(kProfileCame, 10001);
//
// - Observers hear a post at once, inside `post`, in the order in which they registered. Who doesn't care what the
//   notice carries takes no argument.
// - A second registration of the same observer and notice is ignored: the first handler stays.
// - During a post anybody may observe or leave, and the sender may die. Who has left is not called any more,
//   who has come waits for the next post.
// - An observer is not kept alive, and one that has died is not called.
// - All of it happens on the main thread. MainQueue.h is the way there from others, and to a later frame.
#pragma once

#include <functional>
#include <memory>
#include <string_view>

#include "engine/base/Ref.h"

namespace engine {

template <class Carried = void>
struct Notice {
    const char* name;  // for logs; no two notices share one
};

class Notices {
public:
    Notices();
    ~Notices();

    template <class Handler>
    void observe(Ref* observer, const Notice<>& notice, Handler handler) {
        add(observer, notice.name, [handler = std::move(handler)](const void*) mutable { handler(); });
    }
    template <class Carried, class Handler>
    void observe(Ref* observer, const Notice<Carried>& notice, Handler handler) {
        add(observer, notice.name, [handler = std::move(handler)](const void* carried) mutable {
            if constexpr (std::is_invocable_v<Handler&, const Carried&>)
                handler(*static_cast<const Carried*>(carried));
            else
                handler();
        });
    }
    template <class Carried>
    void remove(Ref* observer, const Notice<Carried>& notice) {
        remove(observer, std::string_view(notice.name));
    }
    void removeAll(Ref* observer);

    void post(const Notice<>& notice) { post(notice.name, nullptr); }
    template <class Carried>
    void post(const Notice<Carried>& notice, const std::type_identity_t<Carried>& carried) {
        post(notice.name, &carried);
    }
    void reset();

private:
    using Hear = std::function<void(const void* carried)>;
    void add(Ref* observer, std::string_view name, Hear hear);
    void remove(Ref* observer, std::string_view name);
    void post(std::string_view name, const void* carried);

    struct State;
    std::unique_ptr<State> state_;
};

Notices& notices();

}  // namespace engine
