// The military ranks.
#pragma once

#include "game/config/CfgLoader.h"

namespace game {

struct TMilitaryRankCfg {
    static constexpr const char* kFile = "MilitaryRankCfg.bytes";
    std::int32_t id = 0;  // also the number in its pictures' names
    std::string name;
    std::int32_t score = 0;  // the lowest of this rank
    std::int32_t key() const { return id; }
    void read(ReadBuffer& in) { in.value(id).text(name, 256).value(score); }
};

class MilitaryRankCfgLoader : public CfgLoader<TMilitaryRankCfg> {
public:
    // The last rank before the first that asks for more. Nobody is below the first rank; null only without any.
    const TMilitaryRankCfg* forScore(std::int32_t score) const {
        if (rows().empty()) return nullptr;
        auto above = std::ranges::find_if(
            rows(), [score = std::max(score, 0)](const auto& row) { return row.second.score > score; });
        return above == rows().begin() ? &above->second : &std::prev(above)->second;
    }
};

}  // namespace game
