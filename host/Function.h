// What crosses the seam to the Java side, and a C++ function in the shape in which that side sees a method.
//
//     host::Function brighter = [](std::int32_t level) { return std::string("level ") +
//     std::to_string(level); }; brighter.signature();   // "(I)Ljava/lang/String;"
//
// The types are Java's boolean, int, long, float, double, String and byte[], written as in `Value`; nothing
// else compiles.
#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <variant>
#include <vector>

namespace host {

using Bytes = std::vector<std::uint8_t>;

// `monostate` is a void result or a null reference.
using Value =
    std::variant<std::monostate, bool, std::int32_t, std::int64_t, float, double, std::string, Bytes>;

template <class Type>
struct JavaType;
template <>
struct JavaType<void> {
    static constexpr std::string_view name = "V";
};
template <>
struct JavaType<bool> {
    static constexpr std::string_view name = "Z";
};
template <>
struct JavaType<std::int32_t> {
    static constexpr std::string_view name = "I";
};
template <>
struct JavaType<std::int64_t> {
    static constexpr std::string_view name = "J";
};
template <>
struct JavaType<float> {
    static constexpr std::string_view name = "F";
};
template <>
struct JavaType<double> {
    static constexpr std::string_view name = "D";
};
template <>
struct JavaType<std::string> {
    static constexpr std::string_view name = "Ljava/lang/String;";
};
template <>
struct JavaType<Bytes> {
    static constexpr std::string_view name = "[B";
};

template <class Result, class... Arguments>
std::string signatureOf() {
    std::string signature = "(";
    (signature.append(JavaType<Arguments>::name), ...);
    return signature.append(")").append(JavaType<Result>::name);
}

class Function {
public:
    Function() = default;

    template <class Callable>
    requires(!std::is_same_v<Callable, Function>) Function(Callable callable)
        : Function(std::function(std::move(callable))) {}

    template <class Result, class... Arguments>
    Function(std::function<Result(Arguments...)> function)
        : signature_(signatureOf<Result, std::decay_t<Arguments>...>()),
          body_([function = std::move(function)](std::span<const Value> values) {
              return apply<Result, std::decay_t<Arguments>...>(function, values,
                                                               std::index_sequence_for<Arguments...>());
          }) {}

    const std::string& signature() const { return signature_; }
    explicit operator bool() const { return static_cast<bool>(body_); }

    // Nothing when the arguments are of other kinds than the function takes.
    std::optional<Value> operator()(std::span<const Value> arguments) const {
        return body_ ? body_(arguments) : std::nullopt;
    }

private:
    template <class Result, class... Arguments, std::size_t... Index>
    static std::optional<Value> apply(const auto& function, std::span<const Value> values,
                                      std::index_sequence<Index...>) {
        if (values.size() != sizeof...(Arguments)) return std::nullopt;
        if (!(std::holds_alternative<Arguments>(values[Index]) && ...)) return std::nullopt;
        if constexpr (std::is_void_v<Result>) {
            function(std::get<Arguments>(values[Index])...);
            return std::optional<Value>(std::in_place);
        } else {
            return std::optional<Value>(std::in_place, function(std::get<Arguments>(values[Index])...));
        }
    }

    std::string signature_;
    std::function<std::optional<Value>(std::span<const Value>)> body_;
};

}  // namespace host
