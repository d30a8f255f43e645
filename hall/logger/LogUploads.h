// Sends logs to the game's makers: packed, one after the other, on a thread of its own. Nobody waits for it, and what does
// not arrive is not sent again.
//
//     uploads.send({.make = [=] { return LogArchive{path, readLog(path), account.cookie(gameId)}; }});
#pragma once

#include <functional>
#include <optional>
#include <string>

#include "hall/platform/net/ZKGHttpConnection.h"
#include "hall/platform/threads/Worker.h"

namespace ZKGLoggerSystem {

// It is called after the path, with ".zip" behind it, and lies there while it is under way.
struct LogArchive {
    std::string path{};
    std::string content{};
    std::string cookie{};  // names the account
};

struct LogUpload {
    // Both are called on the uploads' thread. Without an archive nothing is sent.
    std::function<std::optional<LogArchive>()> make{};
    std::function<void()> whenAccepted{};
};

class LogUploads final : ZKGPlatform::IHttpConnectionObserver {
public:
    using Event = ZKGPlatform::ZKGHttpEvent;
    explicit LogUploads(std::function<void(Event event, int code)> tell);

    bool send(LogUpload upload);     // false when there is no thread for it
    void stop() { thread_.Stop(); }  // ends the one that is under way, too

private:
    void perform(const LogUpload& upload, const std::string& address);
    void OnHttpUploadProgress(Event event, int code, double first, double second) override;

    const std::function<void(Event event, int code)> tell_;
    ZKGPlatform::ZKGHttpConnection connection_;
    ZKGPlatform::Worker thread_;  // ends first
};

struct LogAccount {
    std::int64_t uin = 0;
    std::string openid{};
    std::int32_t type = 0;
    bool operator==(const LogAccount&) const = default;

    std::string cookie(std::int32_t gameId) const;
};

}  // namespace ZKGLoggerSystem
