/*
 * Reads a stored value as whatever kind the caller asks for, by trying the kinds that the variant
 * may hold. `truth` falls back on `real` and `real` on `integer`, while lookups that find nothing
 * refer to shared empty constants.
 */
#include "engine/base/Value.h"

#include <charconv>
#include <cmath>

#include "engine/base/Number.h"

namespace engine {
namespace {

std::string textOf(double v) {
    // The shortest text that reads back as the same double has at most 24 characters.
    char text[32];
    return {text, std::to_chars(text, std::end(text), v).ptr};
}

std::int64_t wholeOf(double v) {
    // Just below 2^63, about 9.223e18, because casting a double beyond the range is undefined.
    constexpr double kLimit = 9.2e18;
    if (std::isnan(v)) return 0;
    return static_cast<std::int64_t>(std::clamp(v, -kLimit, kLimit));
}

}  // namespace

std::int64_t Value::integer() const {
    if (auto* v = std::get_if<std::int64_t>(&data_)) return *v;
    if (auto* v = std::get_if<bool>(&data_)) return *v;
    if (auto* v = std::get_if<double>(&data_)) return wholeOf(*v);
    // "2.5" gives 2. A text too large for 64 bits gives 0, whereas a double is clamped.
    if (auto* v = std::get_if<std::string>(&data_)) return numberOf<std::int64_t>(*v);
    return 0;
}

double Value::real() const {
    if (auto* v = std::get_if<double>(&data_)) return *v;
    if (auto* v = std::get_if<std::string>(&data_)) return numberOf<double>(*v);
    return static_cast<double>(integer());
}

bool Value::truth() const {
    // Texts go by their spelling, not their number: "0.0" is true.
    if (auto* v = std::get_if<std::string>(&data_)) return !v->empty() && *v != "0" && *v != "false";
    return real() != 0;
}

std::string Value::text() const {
    if (auto* v = std::get_if<std::string>(&data_)) return *v;
    if (auto* v = std::get_if<bool>(&data_)) return *v ? "true" : "false";
    if (auto* v = std::get_if<std::int64_t>(&data_)) return std::to_string(*v);
    if (auto* v = std::get_if<double>(&data_)) return textOf(*v);
    return {};
}

const Value::Array& Value::array() const {
    static const Array none;
    auto* v = std::get_if<Array>(&data_);
    return v ? *v : none;
}

const Value::Dictionary& Value::dictionary() const {
    static const Dictionary none;
    auto* v = std::get_if<Dictionary>(&data_);
    return v ? *v : none;
}

Value::Borrowed Value::bytes() const {
    auto* v = std::get_if<Borrowed>(&data_);
    return v ? *v : Borrowed{};
}

const Value& Value::operator[](std::string_view key) const {
    // Outlives the call, so lookups can be chained through missing keys.
    static const Value none;
    const auto& entries = dictionary();
    const auto entry = entries.find(key);
    return entry == entries.end() ? none : entry->second;
}

Value& Value::at(std::string_view key) {
    // Any other content, an array or a text too, is dropped here.
    if (!is<Dictionary>()) data_ = Dictionary{};
    return std::get<Dictionary>(data_)[std::string(key)];
}

}  // namespace engine
