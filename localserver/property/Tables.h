// The written tables of the configuration (assets/config), as the servers read them: on their own, so that a mistake of the
// client's does not hide on both sides.
//
//     for (const Row& row : readTable("ExchangeGoldCfg")) row.number(1);
#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace localserver {

struct Row {
    std::vector<std::string> cells;
    std::int64_t number(std::size_t column) const { return std::stoll("0" + cells.at(column)); }
};

std::vector<Row> readTable(const std::string& name);
std::vector<std::int64_t> readLevels();  // the experience that leads out of each level, from the first on
std::vector<std::vector<std::string>> listsIn(const Row& row);  // that stand in brackets
std::vector<int> numbersIn(const std::vector<std::string>& list);

}  // namespace localserver
