// How a kept record is written. Its members stand there by their names, so that a file of another version can be read: what
// is missing keeps its default, and what nobody knows any more is passed over.
//
//     struct Days {
//         std::int32_t ofWeek = 0, ofMonth = 0;
//         KEPT(ofWeek, ofMonth)
//     };
//
// Members may be numbers, texts, lists, sets, maps, optional ones, records of the wire and whatever says KEPT itself.
#pragma once

#include <json/value.h>

#include <concepts>
#include <string>
#include <string_view>
#include <tuple>

#include "hall/platform/text/Hex.h"
#include "localserver/database/Members.h"
#include "messages/runtime/Exchange.h"

namespace localserver {

// The two are counterparts: a kind of member given another form in one needs the matching branch
// in the other, or records already kept would no longer be read.
template <class Value>
Json::Value written(const Value& value);
template <class Value>
void read(const Json::Value& json, Value& value);

// Whether a record has that many members at least, or more.
struct Anything {
    // Never defined, as it only stands in for a member of whatever type while the compiler tests
    // an initializer.
    template <class Member>
    operator Member() const;
};
template <class Record, std::size_t... members>
constexpr bool hasRoomFor(std::index_sequence<members...>) {
    // Each index is dropped and gives one Anything, so this asks whether the record can be
    // initialized with that many values.
    return requires {
        Record{(void(members), Anything())...};
    };
}

// Calls it with the name and the reference of each member.
template <class Record>
void forEachMember(Record& record, auto act) {
    using Members = decltype(record.members());
    // Tries one value more than KEPT names. If it names two members of a record that has three,
    // three values fit and the build stops; otherwise the third would silently not be kept.
    static_assert(
        !hasRoomFor<std::remove_const_t<Record>>(std::make_index_sequence<std::tuple_size_v<Members> + 1>()),
        "KEPT lacks a member");
    std::string_view names = Record::kMembers;
    // Cuts the next name off the list: "ofWeek, ofMonth" gives "ofWeek" and leaves "ofMonth".
    // After the last name nothing is found, and min keeps the removal within the text.
    const auto next = [&names] {
        const std::string name(names.substr(0, names.find(',')));
        names.remove_prefix(name.size());
        names.remove_prefix(std::min(names.find_first_not_of(", "), names.size()));
        return name;
    };
    // The fold runs from left to right, so names and members() must be in the same order.
    std::apply([&](auto&... members) { (act(next(), members), ...); }, record.members());
}

template <class Value>
Json::Value written(const Value& value) {
    Json::Value json;
    // bool has to be caught before the integral branch, which would write it as a number that read
    // does not accept for a bool.
    if constexpr (std::same_as<Value, bool> || std::same_as<Value, std::string>) {
        json = value;
    } else if constexpr (std::integral<Value> || std::is_enum_v<Value>) {
        json = Json::Int64(value);
    } else if constexpr (requires { Value::kMembers; }) {
        json = Json::objectValue;
        forEachMember(value,
                      [&json](const std::string& name, const auto& member) { json[name] = written(member); });
    } else if constexpr (requires { Value::layout; }) {
        json = ZKGPlatform::BufferToHexString(gemlo_pdx::packRequest(value).value());
    } else if constexpr (requires { value.has_value(); }) {
        // An empty one stays null, which read turns back into an empty one.
        if (value) json = written(*value);
    } else {
        // Set first, so that an empty container is written as [] and not as null. Maps become
        // lists of pairs, so their keys need not be texts: 5 to 2 is [[5,2]].
        json = Json::arrayValue;
        for (const auto& entry : value)
            if constexpr (requires { typename Value::mapped_type; }) {
                Json::Value& pair = json.append(Json::arrayValue);
                pair.append(written(entry.first));
                pair.append(written(entry.second));
            } else {
                json.append(written(entry));
            }
    }
    return json;
}

// A value of the wrong kind leaves a plain member as it was, so its default survives.
template <class Value>
void read(const Json::Value& json, Value& value) {
    if constexpr (std::same_as<Value, bool>) {
        if (json.isBool()) value = json.asBool();
    } else if constexpr (std::same_as<Value, std::string>) {
        if (json.isString()) value = json.asString();
    } else if constexpr (std::integral<Value> || std::is_enum_v<Value>) {
        if (json.isInt64()) value = Value(json.asInt64());
    } else if constexpr (requires { Value::kMembers; }) {
        if (!json.isObject()) return;
        forEachMember(value, [&json](const std::string& name, auto& member) {
            if (json.isMember(name)) read(json[name], member);
        });
    } else if constexpr (requires { Value::layout; }) {
        // Unpacked into a record of its own, so that a failure does not leave the member half
        // filled.
        Value wire;
        if (json.isString() && wire.unpack(ZKGPlatform::HexStringToBuffer(json.asString())) == 0)
            value = wire;
    } else if constexpr (requires { value.has_value(); }) {
        typename Value::value_type held{};
        read(json, held);
        value = json.isNull() ? Value() : Value(std::move(held));
    } else if constexpr (requires { std::tuple_size<Value>::value; }) {
        // Arrays of fixed size cannot be cleared or inserted into. Of six stored numbers an array
        // of seven takes six, and the last keeps its default.
        for (Json::ArrayIndex i = 0; json.isArray() && i < std::min<std::size_t>(json.size(), value.size());
             ++i)
            read(json[i], value[i]);
    } else if (json.isArray()) {
        value.clear();
        for (const Json::Value& entry : json)
            if constexpr (requires { typename Value::mapped_type; }) {
                typename Value::key_type key{};
                // A malformed pair is passed over and the rest is still read.
                if (!entry.isArray() || entry.size() != 2) continue;
                read(entry[Json::ArrayIndex(0)], key);
                read(entry[Json::ArrayIndex(1)], value[key]);
            } else {
                typename Value::value_type element{};
                read(entry, element);
                // Inserting at the end serves lists and sets alike; a set drops duplicates.
                value.insert(value.end(), std::move(element));
            }
    }
}

}  // namespace localserver
