// What the makers learn of how the game runs: how long logins and rooms take, when the network fails, and which games were
// interrupted. An event is a name and some values, for the account services:
//
//     UserReport::PostPLWReportEvent("NotifyOnLoginPubKeyFail");     // with the kind of network and how far the game is
//
// A game leaves a mark in the phone's storage while it is played. Where the next launch still finds one, the app has ended
// in the middle of that game.
#pragma once

#include <string_view>

#include "engine/base/Ref.h"
#include "game/shared/CXSingleton.h"

namespace game {

class UserReport : public engine::Ref, public CXSingleton<UserReport> {
public:
    void Init();     // hears from now on when logins, rooms and reconnections begin and end
    void Destroy();  // and no longer

    static void PostPLWReportEvent(std::string_view name);
    static const char* GetApnString(int networkType);  // empty: there is no such type, or state
    static const char* GetGameStateString(int gameState);

    // How long he was without a line, for whoever tells of both its ends.
    void OnNetworkDisconnected();
    void OnNetworkReconnectEndSuccess();

    enum Interrupted { kNone, kSiguo, kFanfan };  // on the cross-shaped board, or in the flip variant
    static void SetInGameFlag();
    static Interrupted ClearInGameFlag();  // and which there was
    static void ProcInGameFlag();          // at launch

private:
    void OnNetworkReconnectBegin();
    void OnEnterRoomBegin();
    void OnEnterRoomEnd();
    void OnLoginBegin();
    void OnLoginEnd();

    // Seconds since 1970; 0: none has begun
    double m_fLoginBeginTime = 0, m_fEnterRoomBeginTime = 0, m_fDisconnectedTime = 0;
};

}  // namespace game
