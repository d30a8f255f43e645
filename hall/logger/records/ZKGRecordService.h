// A trail of what the player and the servers did last: texts, messages, web requests and touches, each with its time, frame
// and scene. It lies in memory, the oldest make room for the newest, and becomes a file when the game crashes. The next
// start sends such files to the game's makers.
//
//     ZKGRecordService records(folder, uploads, 87, {.dataLimit = 102400, .infoLimit = 102400});
//     records.Startup();
//     records.Record("the player surrenders");
//     records.Shutdown(true);                    // writes "87_2024-3-5_9-7-5-42.rec"
//
// All functions may be called from any thread.
#pragma once

#include <deque>
#include <mutex>
#include <string>
#include <string_view>

#include "hall/logger/LogUploads.h"
#include "hall/platform/system/ZKGConsole.h"

namespace ZKGLoggerSystem {

struct Touch {
    float glX = 0, glY = 0, viewX = 0, viewY = 0;
    std::int16_t type = 0;
};

class ZKGRecordService {
public:
    struct Limits {  // in bytes, each of its list
        std::size_t data = 102400;
        std::size_t info = 102400;
    };
    ZKGRecordService(std::string folder, std::int32_t gameId, Limits limits);

    void SendOldRecords(LogUploads& uploads) const;

    void Startup();
    void Shutdown(bool save);

    void SetLoginInfo(const LogAccount& account);
    void SetRecordScene(std::string_view scene);
    void SetRecordSection(std::uint32_t section);
    void NextFrame();

    void RecordInfo(std::string_view text);  // outlasts the others, in a list of its own
    void Record(std::string_view text);
    // Of what holds a secret only the length is kept.
    void Record(std::uint16_t command, std::string_view data, bool isRequest, bool isSecret = false);
    void RecordHttp(std::string_view data, bool isRequest);
    void Record(const Touch& touch, std::string_view message);

    std::string GetExtraInfo() const;

private:
    enum class Type : std::uint8_t { Text = 1, Message = 2, Http = 3, Touch = 4 };
    struct List {
        std::size_t limit;
        std::deque<std::string> records{};  // as they will stand in the file
        std::size_t size = 0;
    };

    void add(List& list, Type type, const std::string& content, const std::string& told);
    std::string header() const;
    void save();

    const ZKGPlatform::ZKGConsole console_;
    const std::string folder_;
    const std::int32_t gameId_;
    const std::int64_t created_;  // in milliseconds since the epoch

    mutable std::mutex mutex_;  // guards what follows
    bool isOn_ = false;
    LogAccount account_;
    std::uint32_t frame_ = 0;
    std::string scene_;
    std::uint32_t section_ = 0;
    List data_, info_;
    std::string lastFile_;
};

}  // namespace ZKGLoggerSystem
