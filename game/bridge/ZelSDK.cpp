#include "game/bridge/ZelSDK.h"

#include <cstring>
#include <vector>

#include "engine/base/Single.h"
#include "game/bridge/hall/HallBridge.h"
#include "host/jni/JavaMachine.h"

namespace {

std::unique_ptr<game::HallBridge>& bridge() {
    return engine::single<std::unique_ptr<game::HallBridge>>();
}

}  // namespace

const void* InitCallBackFunc(ZelSDKCallback callback) {
    bridge().reset();
    if (!callback) return nullptr;
    bridge() = std::make_unique<game::HallBridge>(
        [callback](game::TamboHallCallbackID id, std::span<std::uint8_t> record) {
            callback(record.size(), static_cast<unsigned long>(id), record.data());
        });
    return bridge().get();
}

long UpdateFrame() {
    if (bridge()) bridge()->UpdateFrame();
    return 0;
}

long UpdateTimer() {
    if (bridge()) bridge()->UpdateTimer();
    return 0;
}

long OnZelSDKMessage(unsigned long length, const void* record) {
    std::int32_t id = 0;
    if (!bridge() || !record || length < sizeof id) return -1;
    std::memcpy(&id, record, sizeof id);
    const auto* bytes = static_cast<const std::uint8_t*>(record);
    const std::vector<std::uint8_t> command(bytes + sizeof id, bytes + length);  // where any record may lie
    bridge()->OnZelSDKMessage(game::TamboHallRequestID(id), command);
    return -1;
}

long SetJavaVm(JavaVM* vm) {
    SetJavaVM(vm);
    return 0;
}
