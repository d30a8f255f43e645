// Custom events: a second bus beside the notifications, for the few account events that any thread may raise.
// They are heard at once, on the thread that raises them. Removing goes by name and takes every listener of
// that name.
#pragma once

#include <any>
#include <functional>
#include <memory>
#include <string_view>

namespace engine {

class Signals {
public:
    using Handler = std::function<void(const std::any& payload)>;

    Signals();
    ~Signals();

    void listen(std::string_view name, Handler handler);
    void removeAll(std::string_view name);
    void raise(std::string_view name, const std::any& payload = {});
    void reset();

private:
    struct State;
    std::unique_ptr<State> state_;
};

Signals& signals();

}  // namespace engine
