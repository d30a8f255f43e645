// A value of no fixed kind: what notifications carry, and what dictionary files hold.
//
//     Value order{{"id", 12}, {"name", "coins"}};
//     order["id"].integer();      // 12
//     order["price"].integer();   // 0: a missing key or another kind reads as 0, false, "" or empty
#pragma once

#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <map>
#include <span>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace engine {

class Value {
public:
    using Array = std::vector<Value>;
    using Dictionary = std::map<std::string, Value, std::less<>>;
    // Belongs to the sender and lives only during the post that carries it.
    using Borrowed = std::span<const std::uint8_t>;

    Value() = default;
    Value(std::same_as<bool> auto v) : data_(v) {}  // not from pointers
    Value(int v) : data_(std::int64_t{v}) {}
    Value(unsigned v) : data_(std::int64_t{v}) {}
    Value(std::int64_t v) : data_(v) {}
    Value(float v) : data_(double{v}) {}
    Value(double v) : data_(v) {}
    Value(const char* v) : data_(std::string(v)) {}
    Value(std::string_view v) : data_(std::string(v)) {}
    Value(std::string v) : data_(std::move(v)) {}
    Value(Array v) : data_(std::move(v)) {}
    Value(Dictionary v) : data_(std::move(v)) {}
    Value(Borrowed v) : data_(v) {}
    Value(std::initializer_list<Dictionary::value_type> entries) : data_(Dictionary(entries)) {}

    template <class Kind>
    bool is() const {
        return std::holds_alternative<Kind>(data_);
    }
    bool empty() const { return is<std::monostate>(); }

    // Numbers, booleans and texts of digits read as one another; anything else reads as nothing.
    std::int64_t integer() const;
    double real() const;
    bool truth() const;
    std::string text() const;

    const Array& array() const;
    const Dictionary& dictionary() const;
    Borrowed bytes() const;

    const Value& operator[](std::string_view key) const;
    Value& at(std::string_view key);  // makes this a dictionary, and the entry where there is none

private:
    std::variant<std::monostate, bool, std::int64_t, double, std::string, Array, Dictionary, Borrowed> data_;
};

}  // namespace engine
