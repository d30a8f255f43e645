// Names the members of a record that are kept (Form.h).
#pragma once

#include <tuple>

#define KEPT(...)                                         \
    static constexpr const char* kMembers = #__VA_ARGS__; \
    auto members() {                                      \
        return std::tie(__VA_ARGS__);                     \
    }                                                     \
    auto members() const {                                \
        return std::tie(__VA_ARGS__);                     \
    }
