// How much experience each level takes, from "config/GlobalLevelExp.ini". Its sections are counted from 0, levels from 1.
//
//     levels.read(engine::files().read("config/GlobalLevelExp.ini"));
//     levels.expOf(3)           // to get from level 3 to 4
#pragma once

#include <map>
#include <string>

namespace game {

class LevelTable {
public:
    void read(const std::string& ini);  // in place of what was known
    int expOf(int level) const;       // -1: there is no such level

private:
    std::map<int, int> exp_;  // by section
};

}  // namespace game
