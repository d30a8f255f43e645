// What a game of the flip variant needs of the rest of the client: the way to the room server, and the screens around
// the table. game/models/room/FanfanRoom.h has it. As it stands here, nothing is sent and nothing shown.
#pragma once

#include <cstdint>
#include <functional>
#include <span>

#include "game/flip/messages/FFGameTable.h"

namespace game::inline ZankJQFFQ_NAMESPACE {

class FFGameRoom {
public:
    virtual ~FFGameRoom() = default;

    virtual void SendGameMsg(std::span<const std::uint8_t> /*frame*/) {}
    virtual void setPlaying(bool) {}
    virtual void leaveGame() {}         // and the room
    virtual void reportWrongCount() {}  // more pieces of a kind are face-up than there can be

    // --- Screens
    virtual FFGameTable* table() { return nullptr; }                  // null while none is shown
    virtual FFGameTable* openTable() { return table(); }              // or the one that is shown
    virtual void whenMatched(std::function<void()> then) { then(); }  // the opponent has been introduced
    virtual void joinGame() { openTable(); }  // one that runs already is seen, whatever lay above it

    // --- Questions. They are withdrawn when the game ends.
    virtual void ask(const std::string& /*text*/, std::function<void()> /*yes*/) {}
    virtual void askForDraw(std::uint32_t /*opponent*/) {
    }  // the answer goes to CXGameLogic::OnReqDrawCallback
    virtual void tellDrawRefused(std::uint32_t /*opponent*/) {}
    virtual void withdrawDraw() {}  // an offer ends with its turn, and so does the word on it
    virtual void withdrawQuestions() {}
};

}  // namespace game::inline ZankJQFFQ_NAMESPACE
