// For tests that start the logging service, as every hall of the game does: it ends with them, and so the next test has
// one of its own. Where a folder is given, its files lie below that.
//
//     ZKGLoggerSystem::OwnLog log(TestFile("phone/"));
//     hall::log(hall::LogLevel::Info, "GAME", "last words");
//     LogFiles::readLast(10000);
#pragma once

#include <filesystem>

#include "hall/logger/LogFiles.h"
#include "hall/logger/LoggerSettings.h"
#include "hall/logger/ZKGLoggerService.h"
#include "host/Host.h"

namespace ZKGLoggerSystem {

class OwnLog {
public:
    OwnLog() = default;
    explicit OwnLog(const std::string& storage) : hasFolder_(true) { store(storage); }
    OwnLog(const OwnLog&) = delete;
    OwnLog& operator=(const OwnLog&) = delete;
    ~OwnLog() {
        EndLoggerServiceInstance();
        GetLoggerSettings() = {};
        if (!hasFolder_) return;
        std::filesystem::remove_all(LogFiles::folder());
        store("");
    }

private:
    static void store(const std::string& folder) {
        host::deliver("com/varnok/zgame/dir/ZKGDir", "setSDPath", folder);
    }

    const bool hasFolder_ = false;
};

}  // namespace ZKGLoggerSystem
