// The phone app's Java side, behind one seam.
//
// Out: native code calls a static Java method by class and name. The C++ types give the method's signature:
//
//     auto version = host::call<std::string>("com/zankgame/SorvSDK/SorvHelper", "GetGameVersion");  // optional
//     host::call("com/varnok/kwpt/PembaZIVO/AdsJNI", "PlayAds", platform, openid);                  // void: a bool
//
// The answer is empty (false for a void method) when there is no Java side, no such method, the call threw,
// or the text is null. Calls may come from any thread.
//
// In: the Java side calls native methods (a timer that expired, a network that changed). A room that has such
// an entry point says so once:
//
//     host::onCall("com/varnok/zgame/timer/ZKGTimer", "onTimeoutEvent", [](std::int32_t id) { ... });
//
// The function runs on the caller's thread, whichever that is. The caller is a JNI export (host/jni), or a
// desktop program or test by `host::deliver`.
//
// Behind the seam stands one back end at a time: the Java VM (host/jni/JavaMachine.h), or a table of C++ functions
// (host/FunctionTable.h). Without one every call answers nothing, and the process lives on.
#pragma once

#include <array>
#include <memory>

#include "host/Function.h"

namespace host {

struct Method {
    std::string_view owner;      // the class: "com/zankgame/SorvSDK/SorvHelper"
    std::string_view name;       // "GetGameVersion"
    std::string_view signature;  // "()Ljava/lang/String;"
};

class Backend {
public:
    virtual ~Backend() = default;
    virtual std::optional<Value> call(const Method& method, std::span<const Value> arguments) = 0;
};

// Puts a back end behind the seam (null for none) and gives back the one that stood there.
std::shared_ptr<Backend> use(std::shared_ptr<Backend> backend);

// The call by hand, for a signature that is known only when the program runs.
std::optional<Value> call(const Method& method, std::span<const Value> arguments);

// Registers what a Java class's native method does, in place of the function before; an empty one removes it.
// A call that came too early, before its function was there, is made up for now (the latest one only).
void onCall(std::string_view owner, std::string_view name, Function function);

// Calls a native method as the Java side does. Nothing when nobody has registered it for such arguments.
std::optional<Value> deliver(std::string_view owner, std::string_view name, std::span<const Value> arguments);

// Texts may be handed over in any form that a string_view takes.
template <class Type>
using Argument = std::conditional_t<std::is_convertible_v<const Type&, std::string_view>, std::string, Type>;

template <class Result = void, class... Arguments>
auto call(std::string_view owner, std::string_view name, const Arguments&... arguments) {
    const std::string signature = signatureOf<Result, Argument<Arguments>...>();
    const std::array<Value, sizeof...(Arguments)> values{Argument<Arguments>(arguments)...};
    std::optional<Value> answer = call(Method{owner, name, signature}, values);
    if constexpr (std::is_void_v<Result>) {
        return answer.has_value();
    } else {
        Result* result = answer ? std::get_if<Result>(&*answer) : nullptr;
        return result ? std::optional<Result>(std::move(*result)) : std::nullopt;
    }
}

template <class... Arguments>
std::optional<Value> deliver(std::string_view owner, std::string_view name, const Arguments&... arguments) {
    const std::array<Value, sizeof...(Arguments)> values{Argument<Arguments>(arguments)...};
    return deliver(owner, name, std::span<const Value>(values));
}

}  // namespace host
