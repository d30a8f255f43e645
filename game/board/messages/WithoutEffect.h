// What the table's messages offer without effect. Their classes derive from these, so that whoever uses the names finds
// them there.
#pragma once

#include <cstdint>
#include <span>

#include "game/board/model/Chess.h"

namespace game {

struct GAME_PLAYER_INFO;

// The people at the table once more, by messages of the game. Only the log tells that they have come.
struct GameTableWithoutEffect {
    static void onSoMessageMyInfo(SIDE mySide);
    static void onSoMessageUserEnter(const GAME_PLAYER_INFO& player);
    static void onSoMessageUserExit(std::uint32_t uin);
};
struct GameManagerWithoutEffect {
    static void ProcessMyInfo(SIDE mySide) { GameTableWithoutEffect::onSoMessageMyInfo(mySide); }
    static void ProcessClientUserEnter(const GAME_PLAYER_INFO& player) {
        GameTableWithoutEffect::onSoMessageUserEnter(player);
    }
    static void ProcessClientUserExit(std::uint32_t uin) { GameTableWithoutEffect::onSoMessageUserExit(uin); }

    static void ProcessGameWinInfo(std::span<const std::uint8_t> /*frame*/) {}
    static void ProcessUpdateScore(std::span<const std::uint8_t> /*frame*/) {}
    static void ProcessReqQuit(std::span<const std::uint8_t> /*frame*/) {}
    static void ProcessDenyQuit(std::span<const std::uint8_t> /*frame*/) {}
    static void ProcessCloseGameClient() {}
    static void OnRequestQuit() {}
    static void SendSelectReq() {}
    static void RequestSomeThing(int) {}
};

// The room server takes no such messages from a table.
struct GameMessageWithoutEffect {
    void SendOtherMsg(std::int32_t, std::int32_t, std::span<const std::uint8_t>) {}
};

}  // namespace game
