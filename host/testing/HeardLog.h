// For tests: hears what goes to the device's log, from all threads, for as long as it lives.
//
//     host::HeardLog log;
//     EXPECT_THAT(log.text(), HasSubstr("..."));
#pragma once

#include <memory>
#include <mutex>
#include <string>

#include "host/DeviceLog.h"

namespace host {

class HeardLog {
public:
    HeardLog() {
        printTo([heard = heard_](auto, auto, std::string_view line) {
            std::lock_guard guard(heard->lock);
            heard->text.append(line).append("\n");
        });
    }
    ~HeardLog() { printTo(nullptr); }
    HeardLog(const HeardLog&) = delete;

    std::string text() const {
        std::lock_guard guard(heard_->lock);
        return heard_->text;
    }
    bool has(std::string_view words) const { return text().find(words) != std::string::npos; }

private:
    struct Heard {
        std::mutex lock;
        std::string text;
    };
    const std::shared_ptr<Heard> heard_ =
        std::make_shared<Heard>();  // a line may still be on its way when this ends
};

}  // namespace host
