/*
 * Stores the newest wake-up before calling back, so that the callback already finds it through
 * GetWakeupInfo().
 */
#include "sdk/IOrvoQuickLoginService.h"

#include "engine/base/Single.h"

namespace NOrvo {

IOrvoQuickLoginService& IOrvoQuickLoginService::GetInstance() {
    return engine::single<IOrvoQuickLoginService>();
}

void IOrvoQuickLoginService::WakeUp(_tagWakeupInfo info) {
    info_ = std::move(info);
    if (callback_) callback_();
}

}  // namespace NOrvo
