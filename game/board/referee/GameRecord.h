// The record of a game that the players keep as a replay: who sat where with which formation, and each step.
//
//     GameRecord record(ROOM_DANTIAO_ANQI);
//     record.seat(0, player, layout);
//     record.add(notice);                        // every one of the game
//     for (Frame& frame : record.frames()) ...   // once it is over
#pragma once

#include "game/board/referee/Notices.h"
#include "game/board/referee/Player.h"
#include "game/board/referee/Referee.h"

namespace game {

class GameRecord {
public:
    explicit GameRecord(GameRoomType room);

    void seat(SIDE side, const Player& player, const Layout& layout);
    void add(const Notice& notice);

    std::vector<Frame> frames() const;

private:
    void addEvent(std::uint8_t kind, SIDE side, std::uint8_t reason);
    void addStep(std::span<const std::uint8_t> step);

    std::vector<std::uint8_t> bytes_;
};

}  // namespace game
