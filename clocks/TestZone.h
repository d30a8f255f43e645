// For tests: as long as one lives, the device stands in this time zone.
//
//     clocks::TestZone china("CST-8");
#pragma once

#include <cstdlib>
#include <ctime>
#include <optional>
#include <string>

namespace clocks {

class TestZone {
public:
    explicit TestZone(const char* zone) {
        if (const char* before = std::getenv("TZ")) before_ = before;
        enter(zone);
    }
    ~TestZone() { enter(before_ ? before_->c_str() : nullptr); }
    TestZone(const TestZone&) = delete;
    TestZone& operator=(const TestZone&) = delete;

private:
    static void enter(const char* zone) {
        zone ? ::setenv("TZ", zone, 1) : ::unsetenv("TZ");
        ::tzset();
    }

    std::optional<std::string> before_;
};

}  // namespace clocks
