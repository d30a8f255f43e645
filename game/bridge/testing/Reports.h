// For tests: what is reported on how the game runs (UserReport.h), as long as one lives.
//
//     Reports reports;
//     EXPECT_THAT(reports.take(), ElementsAre("NotifyOnLoginEnd LoginCost=3.26"));
#pragma once

#include <string>
#include <utility>
#include <vector>

#include "sdk/Orvo.h"

namespace game {

class Reports {
public:
    Reports() {
        NOrvo::IOrvo::GetInstance().RegisterCallback(0, [this](int, std::string_view text) {
            if (text.starts_with(kEvent)) told_.emplace_back(text.substr(kEvent.size()));
        });
    }
    Reports(const Reports&) = delete;
    ~Reports() { NOrvo::IOrvo::GetInstance().RegisterCallback(0, nullptr); }

    std::vector<std::string> take() { return std::exchange(told_, {}); }

private:
    static constexpr std::string_view kEvent = "event ";
    std::vector<std::string> told_;
};

}  // namespace game
