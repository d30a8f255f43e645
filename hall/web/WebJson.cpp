/*
 * Parses a reply into a JSON object and reads single members from it, with an empty optional for
 * what does not fit. The strict readers leave the check of kind and range to jsoncpp, while the
 * loose one converts by toInteger. Writing goes the other way, from a value to indented text.
 */
#include "hall/web/WebJson.h"

#include <json/reader.h>
#include <json/writer.h>

#include <cmath>
#include <memory>

namespace SorvGame {
namespace {

std::int32_t toInteger(const Json::Value& value) {
    constexpr double kLimit = 9.2e18;  // beyond it a fraction does not fit 64 bits
    switch (value.type()) {
        case Json::intValue:
            // Keeps the low 32 bits: 4294967297 becomes 1.
            return static_cast<std::int32_t>(value.asInt64());
        case Json::uintValue:
            return static_cast<std::int32_t>(value.asUInt64());
        case Json::booleanValue:
            return value.asBool();
        case Json::realValue:
            // Written as a negation so that NaN, which compares false with everything, also gives
            // 0.
            if (!(std::abs(value.asDouble()) < kLimit)) return 0;
            // The step through 64 bits makes large fractions wrap as whole numbers do:
            // 4294967298.5 becomes 2, and -2.9 becomes -2.
            return static_cast<std::int32_t>(static_cast<std::int64_t>(value.asDouble()));
        default:
            return 0;
    }
}

}  // namespace

std::optional<Json::Value> readJsonObject(std::string_view text) {
    static const Json::CharReaderBuilder builder;
    const std::unique_ptr<Json::CharReader> reader(builder.newCharReader());
    Json::Value value;
    try {
        std::string errors;
        if (!reader->parse(text.data(), text.data() + text.size(), &value, &errors)) return std::nullopt;
    } catch (const std::exception&) {  // nested too deep
        return std::nullopt;
    }
    // An array such as [1] parses well, but has no members to look up by name.
    if (!value.isObject()) return std::nullopt;
    return value;
}

std::optional<std::string> jsonText(const Json::Value& object, const char* name) {
    // On a const object the lookup yields a null value for a missing member and adds nothing.
    const Json::Value& value = object[name];
    return value.isString() ? std::optional(value.asString()) : std::nullopt;
}

std::optional<std::int32_t> jsonInteger(const Json::Value& object, const char* name) {
    const Json::Value& value = object[name];
    // A real without a fraction counts as well: 5.0 gives 5, 5.5 nothing. 2147483648 is out of
    // range here, but fits jsonUnsigned.
    return value.isInt() ? std::optional(value.asInt()) : std::nullopt;
}

std::optional<std::uint32_t> jsonUnsigned(const Json::Value& object, const char* name) {
    const Json::Value& value = object[name];
    return value.isUInt() ? std::optional(value.asUInt()) : std::nullopt;
}

std::optional<std::int32_t> jsonLooseInteger(const Json::Value& object, const char* name) {
    const Json::Value& value = object[name];
    return value.isNull() ? std::nullopt : std::optional(toInteger(value));
}

std::string writeStyledJson(const Json::Value& value) {
    Json::StreamWriterBuilder builder;
    builder["indentation"] = "   ";
    return Json::writeString(builder, value) + "\n";
}

}  // namespace SorvGame
