// JSON as the web services speak it. What they answer comes from outside: whatever it is, nothing here
// throws, and a member of the wrong kind is one that is not there.
//
//     const auto reply = readJsonObject(body);
//     if (!reply) return;                                     // no JSON, or no object
//     const auto result = jsonInteger(*reply, "result");      // none: missing, a text, out of range, ...
#pragma once

#include <json/value.h>

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace SorvGame {

std::optional<Json::Value> readJsonObject(std::string_view text);

std::optional<std::string> jsonText(const Json::Value& object, const char* name);
std::optional<std::int32_t> jsonInteger(const Json::Value& object, const char* name);
std::optional<std::uint32_t> jsonUnsigned(const Json::Value& object, const char* name);

// For services that are not strict about numbers: fractions are cut off, true is 1, and what is no number is
// 0. None only when the member is missing or null.
std::optional<std::int32_t> jsonLooseInteger(const Json::Value& object, const char* name);

// A line for each member, in the order of their names.
std::string writeStyledJson(const Json::Value& value);

}  // namespace SorvGame
