// Finds the addresses of a host. A numeric address is there at once; a name is looked up on a thread of its
// own, for a resolver without an answer would hold the game up for many seconds.
#pragma once

#include <sys/socket.h>

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace ZKGPlatform {

class HostLookup {
public:
    void start(const std::string& host, std::uint16_t port);
    // Nothing while the lookup is under way, or was taken already. Empty when the host is unknown.
    std::optional<std::vector<sockaddr_storage>> take();
    void cancel() { answer_ = nullptr; }

private:
    struct Answer;
    std::shared_ptr<Answer> answer_;
};

}  // namespace ZKGPlatform
