// For tests: records as the bytes and texts that are written down for them.
#pragma once
#include <gtest/gtest.h>

#include <charconv>
#include <string>
#include <vector>

#include "messages/runtime/Record.h"

namespace messages::testing {

// Blanks are only for the reader: "01 ff" gives the two bytes 1 and 255. Two digits make a byte,
// so an odd last digit is dropped.
inline std::vector<std::uint8_t> bytes(std::string hex) {
    std::erase(hex, ' ');
    std::vector<std::uint8_t> bytes(hex.size() / 2);
    for (std::size_t i = 0; i < bytes.size(); ++i)
        std::from_chars(&hex[2 * i], &hex[2 * i] + 2, bytes[i], 16);
    return bytes;
}

// Gives pack() room for the largest record, then cuts the buffer to the size it reports; without
// the cut, comparisons would see the unused tail.
template <class Record>
std::vector<std::uint8_t> packed(const Record& record) {
    std::vector<std::uint8_t> bytes(Record::staticGetMaxNetSize());
    std::size_t size = 0;
    EXPECT_EQ(record.pack(bytes, &size), 0);
    bytes.resize(size);
    return bytes;
}

template <class Record>
std::string dump(const Record& record, int indent = 0) {
    std::string text(4000, '\0');
    return record.visualize_ex(text, nullptr, indent, '\n');
}

}  // namespace messages::testing
