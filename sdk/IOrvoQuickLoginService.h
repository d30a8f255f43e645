// Tells when a messaging service has opened the app, and for whom.
#pragma once

#include <functional>
#include <optional>

#include "sdk/AccountRecords.h"

namespace NOrvo {

class IOrvoQuickLoginService {
public:
    static IOrvoQuickLoginService& GetInstance();

    void SetWakeupCallback(std::function<void()> callback) { callback_ = std::move(callback); }
    const std::optional<_tagWakeupInfo>& GetWakeupInfo() const { return info_; }

    // What the messaging service does.
    void WakeUp(_tagWakeupInfo info);

private:
    std::function<void()> callback_;
    std::optional<_tagWakeupInfo> info_;
};

}  // namespace NOrvo
