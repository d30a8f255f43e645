// A list of up to 600 players by their places, from 0, as whoever shows it fills it. The rank lists of the servers stand in
// RankListManager.h.
//
//     RankRecords::GetInstance().setPlayerRankNick(0, "小明");
//
// A place that doesn't exist has no player and takes none.
#pragma once

#include <array>
#include <cstdint>
#include <string>

#include "game/shared/CXSingleton.h"

namespace game {

class RankRecords : public CXSingleton<RankRecords> {
public:
    void setPlayerRankUIN(int place, std::uint32_t uin) { set(place, &Record::uin, uin); }
    void setPlayerRankNick(int place, const std::string& nick) {
        if (!nick.empty()) set(place, &Record::nick, nick);
    }
    void setPlayerRankFacePath(const std::string& path, int place) { set(place, &Record::facePath, path); }
    void setPlayerRankExp(int place, std::int64_t exp) { set(place, &Record::exp, exp); }
    void setPlayerRankLevel(int place, int level) { set(place, &Record::level, level); }
    void setPlayerRankTotalRound(int place, int rounds) { set(place, &Record::rounds, rounds); }
    void setPlayerRankWinRate(int place, std::uint8_t percent) { set(place, &Record::winRate, percent); }
    void setPlayerRankEscapedRate(int place, std::uint8_t percent) {
        set(place, &Record::escapeRate, percent);
    }

    std::uint32_t getPlayerRankUIN(int place) const { return at(place).uin; }
    std::string getPlayerRankNickName(int place) const { return at(place).nick; }
    std::string getPlayerRankFacePath(int place) const { return at(place).facePath; }
    std::int64_t getPlayerRankExp(int place) const { return at(place).exp; }
    int getPlayerRankLevel(int place) const { return at(place).level; }
    int getPlayerRankTotalRound(int place) const { return at(place).rounds; }
    int getPlayerRankWinRate(int place) const { return at(place).winRate; }
    int getPlayerRankEscapeRate(int place) const { return at(place).escapeRate; }

    void resetAllRankPlayerInfo() { records_ = {}; }

private:
    struct Record {
        std::uint32_t uin = 0;
        std::string nick{}, facePath{};
        std::int64_t exp = 0;
        int level = 0, rounds = 0;
        std::uint8_t winRate = 0, escapeRate = 0;
    };
    bool exists(int place) const { return place >= 0 && place < int(records_.size()); }
    const Record& at(int place) const {
        static const Record kNobody;
        return exists(place) ? records_[place] : kNobody;
    }
    template <class Value>
    void set(int place, Value Record::*field, const Value& value) {
        if (exists(place)) records_[place].*field = value;
    }

    std::array<Record, 600> records_;
};

}  // namespace game
