// For tests of replays: a player with an empty phone, and records of games as the room server sends them.
#pragma once

#include <chrono>

#include "clocks/TestClock.h"
#include "clocks/TestZone.h"
#include "engine/assets/Files.h"
#include "game/board/referee/GameHost.h"
#include "game/board/result/GameResultModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/replays/ReviewDataModel.h"

namespace game {

// What the table hands on after a game: our own head, then the server's record.
inline std::vector<std::uint8_t> sentGame(SIDE mySide, std::span<const Frame> chunks) {
    std::vector<std::uint8_t> sent(16);
    std::ranges::copy(std::string_view("ZankGame JQS"), sent.begin());
    sent[14] = 1;
    sent[15] = mySide;
    for (const Frame& chunk : chunks)
        if (chunk[0] == SID_ANSWER_SAVE_GAME)
            sent.insert(sent.end(), chunk.begin() + XGAME_CMD_DATA::HeadSize, chunk.end());
    return sent;
}

// A whole game between simple opponents, the sides' uins counted on from 10001. `seen` looks on after each turn.
template <class Seen>
std::vector<std::uint8_t> playedGame(int players, unsigned seed, SIDE mySide, Seen seen) {
    using namespace std::chrono_literals;
    std::vector<Frame> heard;
    GameHost host({.players = players, .thinkTime = 1ms, .seed = seed}, [&](SIDE to, const Frame& frame) {
        if (to == mySide) heard.push_back(frame);
    });
    constexpr const char* kNames[] = {"工兵老赵", "司令夫人", "铁血将军李大山", "小红帽"};
    for (const SIDE side : host.sides())
        host.seatOpponent(side, {.uin = 10001u + side, .nick = kNames[side]});
    host.ready(mySide);
    while (host.isRunning()) {
        host.advance(1ms);
        seen(*host.game());
    }
    return sentGame(mySide, heard);
}
inline std::vector<std::uint8_t> playedGame(int players = 2, unsigned seed = 1, SIDE mySide = 0) {
    return playedGame(players, seed, mySide, [](const Referee&) {});
}

struct ReplayPhone {
    static constexpr std::uint32_t kMe = 10001;
    static constexpr std::int64_t kNoon = 1'577'851'200'000;  // 2020-01-01 12:00:00 in China

    ReplayPhone() { logIn(kMe); }

    static ReviewDataModel& replays() { return ReviewDataModel::GetInstance(); }
    // The client starts, and he logs in.
    static void logIn(std::uint32_t uin) {
        ReviewDataModel::Renew();
        PlayerModel::GetInstance().SetMyUin(uin);
        replays().LoadFile();
    }
    // A minute later the next one is over.
    void store(std::span<const std::uint8_t> sent) {
        clock += std::chrono::minutes(1);
        replays().ForgetLastGame();
        if (!replays().SaveNewGame(sent)) throw std::runtime_error("the game isn't stored");
    }
    static std::vector<std::string> names(eReviewFileType list) {
        std::vector<std::string> names;
        for (const auto& record : replays().GetRecords(list)) names.push_back(record.name());
        return names;
    }

    const std::string folder = engine::files().writable();
    const clocks::TestZone china{"CST-8"};
    clocks::TestClock clock{kNoon};
};

}  // namespace game
