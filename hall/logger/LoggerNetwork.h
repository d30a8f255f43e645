// What the logging service and the logging server have to say to each other. The link between them stands on the hall's
// protocol, above this room: network/ZKGLoggerNetwork.h. All this happens on the engine's thread.
#pragma once

#include <chrono>
#include <cstdint>
#include <string>
#include <string_view>

#include "hall/logger/ZKGLoggerConfig.h"

namespace ZKGLoggerSystem {

struct LogHello {
    std::uint32_t since = 0;         // the player's login, in seconds since the epoch
    std::uint32_t bytesWritten = 0;  // to the log files
    std::int32_t level = 0;
    ZKGLoggerConfig::Digest digest{};      // of the settings that are in use
    std::chrono::milliseconds interval{};  // until the next hello
};

class ILoggerNetworkObserver {
public:
    virtual LogHello GetLogHello() const = 0;
    // The answer to a hello: an order for logs (any of the first three is not 0), or settings, or nothing new.
    virtual void OnLogHelloResp(std::uint32_t start, std::uint32_t end, std::uint32_t size,
                                const ZKGLoggerConfig::Digest& digest, std::string_view document) = 0;

protected:
    ~ILoggerNetworkObserver() = default;
};

class ILoggerNetwork {
public:
    virtual ~ILoggerNetwork() = default;
    virtual void SetCryptKey(const std::string& key) = 0;
    virtual void SetAccount(std::uint32_t uin, const std::string& account, std::int32_t accountType) = 0;
    virtual bool SayLogHello() = 0;  // now, and from then on regularly
    virtual void Shutdown() = 0;     // until the next hello
};

}  // namespace ZKGLoggerSystem
