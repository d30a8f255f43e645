// Watches requests whose answers matter. Who sends one says which answer ends the watch, and how long it may take:
//
//     auto& watch = NetStatusWatchModel::GetInstance();
//     watch.AddWatchInfo(CS_TAMBOHALL_GAME_MSG, SC_TAMBOHALL_GAME_MSG, 3);
//     watch.OnRecvNetCmd(SC_TAMBOHALL_GAME_MSG);        // the gateway, with each answer
//
// A move at the table without any answer in time means a weak network: "NOTIFY_INGAME_WEAK_NETWORK_START", until
// something arrives from there: "..._END". Other watches only leave a line in the log. A request is watched once at a
// time; the first watch counts.
#pragma once

#include <vector>

#include "engine/base/Ref.h"
#include "game/shared/CXSingleton.h"

namespace game {

class NetStatusWatchModel : public engine::Ref, public CXSingleton<NetStatusWatchModel> {
public:
    static constexpr int kGuestLogin = 1999;  // request and answer in one; no such request leaves the client

    void AddWatchInfo(int request, int answer, int seconds, const void* owner = nullptr);
    void RemoveWatchInfo(const void* owner);  // a screen closes, and waits for nothing any more
    void OnRecvNetCmd(int answer);

private:
    struct WatchInfo {
        int request, answer;
        const void* owner;
    };
    template <class Test>
    void remove(Test test);
    void TimeOut(int request);

    std::vector<WatchInfo> watches_;
};

}  // namespace game
