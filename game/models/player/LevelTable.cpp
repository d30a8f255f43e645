#include "game/models/player/LevelTable.h"

#include <cstdio>
#include <optional>
#include <sstream>

#include "game/log/Log.h"

namespace game {

void LevelTable::read(const std::string& ini) {
    exp_.clear();
    std::istringstream lines(ini);
    std::optional<int> section;
    for (std::string line; std::getline(lines >> std::ws, line);) {
        int number = 0;
        if (line.starts_with('['))
            section = std::sscanf(line.c_str(), "[ %9d", &number) == 1 ? std::optional(number) : std::nullopt;
        else if (section && std::sscanf(line.c_str(), "exp = %9d", &number) == 1)
            exp_.emplace(*section, number);
    }
    if (exp_.empty()) fault("Can't load level ini file!");
}

int LevelTable::expOf(int level) const {
    const auto exp = exp_.find(level - 1);
    return exp == exp_.end() ? -1 : exp->second;
}

}  // namespace game
