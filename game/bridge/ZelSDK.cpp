/*
 * Carries raw records between a C host and the one HallBridge behind it. InitCallBackFunc makes
 * the bridge around the host's callback; OnZelSDKMessage cuts the number off a record, finds the
 * matching type through TamboHallIds.def and gives the bridge a typed copy. Answers go back
 * through tellHost. While there is no bridge, messages, frames and timers are ignored, but
 * GetTamboHallInstance makes one by itself.
 */
#include "game/bridge/ZelSDK.h"

#include <cstring>

#include "engine/base/Single.h"
#include "game/bridge/HallRecords.h"
#include "game/bridge/HostRecords.h"
#include "game/bridge/community/CommunityCommands.h"
#include "game/bridge/community/PersonalInfo.h"
#include "game/bridge/hall/HallBridge.h"
#include "game/config/Build.h"
#include "game/log/Log.h"
#include "hall/core/InviteData.h"
#include "hall/core/TamboHall.h"
#include "hall/core/login/GameLogin.h"
#include "hall/core/timers/Timers.h"
#include "host/jni/JavaMachine.h"

namespace game {
namespace {

std::unique_ptr<HallBridge>& bridge() {
    return engine::single<std::unique_ptr<HallBridge>>();
}

using HostBytes = std::span<std::uint8_t>;  // where any record may lie

// How much of it must be there. No more than padding may be missing.
template <class Command>
constexpr std::size_t kLeast = sizeof(Command) - alignof(Command) + 1;
// Everything before szUrl has to be there; the URL may come shorter than its field.
template <>
constexpr std::size_t kLeast<TCMD_HTTP_REQUEST> = offsetof(TCMD_HTTP_REQUEST, szUrl);

// A host need not know what its player has come with.
void complete(TCMD_QUERY_PERSONAL_INFO& query) {
    auto* hall = SorvGame::GetTamboHallInstance();
    if (!hall) return;
    if (query.iAccountType == -1) query.iAccountType = hall->part<SorvGame::CGameLogin>().GetAccountType();
    if (query.iClientType == -1) query.iClientType = hall->GetClientType();
}

// For numbers without a record: bytes behind them are ignored.
void send(TamboHallRequestID<> id, HostBytes) {
    bridge()->OnZelSDKMessage(id);
}

template <class Command>
void send(TamboHallRequestID<Command> id, HostBytes bytes) {
    Command command;
    static_assert(std::is_trivially_copyable_v<Command>);
    const std::size_t size = std::min(bytes.size(), sizeof command);
    // A command of 12 bytes aligned to 4 needs at least 12 - 4 + 1 = 9; with 8 it is refused.
    // Bytes beyond the command are ignored.
    if (size < kLeast<Command>) return warn("a short record for " + std::to_string(id));
    std::memcpy(&command, bytes.data(), size);
    if constexpr (requires { complete(command); }) {
        complete(command);
        // Writes back no more than the host sent, so its buffer isn't overrun.
        std::memcpy(bytes.data(), &command, size);
    }
    bridge()->OnZelSDKMessage({id, command});
}

void send(std::int32_t id, HostBytes bytes) {
    switch (id) {
#define CALLBACK(number, name, ...)
// Only requests become cases, so a callback's number falls to the default. The type of each name
// picks the overload of send.
#define REQUEST(number, name, ...) \
    case number:                   \
        return send(name, bytes);
#include "game/bridge/TamboHallIds.def"
#undef REQUEST
#undef CALLBACK
        default:
            return send(TamboHallRequestID<>{id}, bytes);
    }
}

}  // namespace
}  // namespace game

const void* InitCallBackFunc(ZelSDKCallback callback) {
    auto& bridge = game::bridge();
    // The old bridge ends before a new one is made, so there are never two; after null there is
    // none.
    bridge.reset();
    if (!callback) return nullptr;
    bridge = std::make_unique<game::HallBridge>(
        [callback](const game::Answer& answer) { game::tellHost(answer, callback); });
    return bridge.get();
}

long UpdateFrame() {
    if (game::bridge()) game::bridge()->UpdateFrame();
    return 0;
}

long UpdateTimer() {
    if (game::bridge()) game::bridge()->UpdateTimer();
    return 0;
}

long OnZelSDKMessage(unsigned long length, void* record) {
    std::int32_t id = 0;
    if (!game::bridge() || !record || length < sizeof id) return -1;
    std::memcpy(&id, record, sizeof id);
    // A view of the host's own buffer, not a copy, which lets a completed query reach the host.
    game::send(id, game::HostBytes(static_cast<std::uint8_t*>(record), length).subspan(sizeof id));
    return -1;
}

long SetJavaVm(JavaVM* vm) {
    SetJavaVM(vm);
    return 0;
}

SorvGame::CTamboHallImp* GetTamboHallInstance() {
    if (!SorvGame::GetTamboHallInstance()) {
        if (!game::bridge()) InitCallBackFunc([](auto...) {});
        game::bridge()->OnZelSDKMessage({game::CS_TAMBOHALL_INIT, game::TCMD_INIT{game::Utils::getGameId()}});
    }
    return SorvGame::GetTamboHallInstance();
}

void ReleaseTamboHall() {
    // The bridge stays, and with it the host's callback for the next hall.
    if (game::bridge()) game::bridge()->ReleaseTamboHall();
}

SorvGame::ITimerManager* GetTimerManager() {
    return SorvGame::GetTimerManager();
}

SorvGame::_tagInviteData* GetInviteData() {
    return &SorvGame::GetInviteData();
}
