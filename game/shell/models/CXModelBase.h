// What the client knows, one model a subject (the player, the mail, the tasks), kept apart from the screens
// that show it. CXModelManager.h tells when the models start, restart and refresh.
#pragma once

#include <cstdint>
#include <span>

namespace game {

class CXModelBase {
public:
    virtual ~CXModelBase() = default;

    // At launch and after new configuration: subscribe, read the tables, forget the rest.
    virtual void Init() {}
    virtual void Destroy() {}  // before the next `Init`: unsubscribe
    virtual void Update() {}   // once a day, soon after midnight: ask the servers again

    // An answer or a notification that the model has subscribed to. The data lives only during the call.
    virtual void OnCommandDataRecv(int /*command*/, std::span<const std::uint8_t> /*data*/) {}
};

}  // namespace game
