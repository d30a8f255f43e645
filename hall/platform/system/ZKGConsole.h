// The logging service's way to the device's own log. Any thread may print.
#pragma once

#include "hall/platform/adapters/IAdapterFactory.h"

namespace ZKGPlatform {

class ZKGConsole {
public:
    explicit ZKGConsole(
        std::unique_ptr<IConsoleAdapter> adapter = CreateAdapterFactory()->CreateConsoleAdapter())
        : adapter_(std::move(adapter)) {}

    [[gnu::format(printf, 2, 3)]] void Print(const char* format,
                                             ...) const;  // one entry of at most 4095 bytes

private:
    std::unique_ptr<IConsoleAdapter> adapter_;
};

}  // namespace ZKGPlatform
