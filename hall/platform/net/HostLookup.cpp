/*
 * Turns a host and port into socket addresses without making the caller wait for a name server.
 * Each start makes a new Answer that the object and, for a name, a detached thread share; take
 * hands the addresses over once, when they are ready.
 */
#include "hall/platform/net/HostLookup.h"

#include <netdb.h>

#include <atomic>
#include <system_error>
#include <thread>

#include "hall/log/Log.h"

namespace ZKGPlatform {

struct HostLookup::Answer {
    // Set after addresses is filled and read before it is touched; this order alone lets two
    // threads share the vector without a lock.
    std::atomic<bool> ready = false;
    std::vector<sockaddr_storage> addresses;
};

namespace {

std::vector<sockaddr_storage> resolve(const std::string& host, std::uint16_t port, int flags) {
    addrinfo hints{};
    hints.ai_flags = flags | AI_NUMERICSERV;
    hints.ai_family = AF_UNSPEC;
    // With one socket type fixed, an address isn't listed again for each type.
    hints.ai_socktype = SOCK_STREAM;
    hints.ai_protocol = IPPROTO_TCP;
    addrinfo* found = nullptr;
    std::vector<sockaddr_storage> addresses;
    const int error = getaddrinfo(host.c_str(), std::to_string(port).c_str(), &hints, &found);
    if (error) {
        // A name always fails the numeric try, so that is no news for the log.
        if (!(flags & AI_NUMERICHOST))
            hall::log(hall::LogLevel::Warning, "NET",
                      "getaddrinfo failed: " + host + ": " + gai_strerror(error));
        return addresses;
    }
    for (const addrinfo* entry = found; entry; entry = entry->ai_next)
        std::memcpy(&addresses.emplace_back(), entry->ai_addr, entry->ai_addrlen);
    freeaddrinfo(found);
    return addresses;
}

}  // namespace

void HostLookup::start(const std::string& host, std::uint16_t port) {
    answer_ = std::make_shared<Answer>();
    answer_->addresses = resolve(host, port, AI_NUMERICHOST);
    if (!answer_->addresses.empty() || host.empty()) {
        answer_->ready = true;
        return;
    }
    try {
        // Everything is captured by value: after cancel or another start, the thread still fills
        // its own Answer, which nobody takes.
        std::thread([answer = answer_, host, port] {
            answer->addresses = resolve(host, port, 0);
            answer->ready = true;
        }).detach();
    } catch (const std::system_error& error) {
        hall::log(hall::LogLevel::Error, "NET", std::string("no thread to look up a host: ") + error.what());
        // Ready with no addresses, so the caller sees an unknown host instead of waiting forever.
        answer_->ready = true;
    }
}

std::optional<std::vector<sockaddr_storage>> HostLookup::take() {
    if (!answer_ || !answer_->ready) return std::nullopt;
    return std::exchange(answer_, nullptr)->addresses;
}

}  // namespace ZKGPlatform
