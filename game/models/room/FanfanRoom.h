// The room around a game of the flip variant: its way to the server, and the screens it needs above its table.
#pragma once

#include "engine/base/Ref.h"
#include "game/flip/messages/FFGameRoom.h"

namespace game {

class FanfanRoom : public engine::Ref, public FFGameRoom {
public:
    FanfanRoom();
    ~FanfanRoom() override;

private:
    void SendGameMsg(std::span<const std::uint8_t> frame) override;
    void setPlaying(bool playing) override;
    void leaveGame() override;
    void reportWrongCount() override;

    FFGameTable* table() override;
    FFGameTable* openTable() override;
    void whenMatched(std::function<void()> then) override;
    void joinGame() override;

    void ask(const std::string& text, std::function<void()> yes) override;
    void askForDraw(std::uint32_t opponent) override;
    void tellDrawRefused(std::uint32_t opponent) override;
    void withdrawDraw() override;
    void withdrawQuestions() override;

    engine::Ref refusal_;  // owns the word that a draw was refused
};

}  // namespace game
