/*
 * Reads the text tables under LOCALSERVER_TABLES and splits their lines into cells. A table that
 * yields nothing ends in an exception, so callers needn't check for it. The two functions at the
 * end take apart rows that hold lists.
 */
#include "localserver/property/Tables.h"

#include <algorithm>
#include <fstream>
#include <iomanip>
#include <sstream>

namespace localserver {

std::vector<Row> readTable(const std::string& name) {
    std::ifstream file(std::string(LOCALSERVER_TABLES) + "/" + name + ".table");
    // Only a real read error throws here. A missing file simply gives no lines and ends below as
    // "no table".
    file.exceptions(std::ios::badbit);
    std::vector<Row> rows;
    for (std::string line; std::getline(file, line);) {
        std::istringstream words(line);
        Row row;
        // Quotes keep a cell with spaces together: "a b" 3 makes two cells. A # makes a comment
        // only as the first word of a line; later it is an ordinary cell.
        for (std::string word; words >> std::quoted(word) && (!row.cells.empty() || !word.starts_with('#'));)
            row.cells.push_back(word);
        if (!row.cells.empty()) rows.push_back(std::move(row));
    }
    if (rows.empty()) throw std::runtime_error("no table " + name);
    // A table with nothing but its headings passes the test above and comes back empty.
    rows.erase(rows.begin());  // what its columns are
    return rows;
}

std::vector<std::int64_t> readLevels() {
    std::ifstream file(std::string(LOCALSERVER_TABLES) + "/GlobalLevelExp.ini");
    std::vector<std::int64_t> levels;
    constexpr std::string_view kKey = "exp=";
    for (std::string line; std::getline(file, line);)
        if (line.starts_with(kKey)) levels.push_back(std::stoll(line.substr(kKey.size())));
    if (levels.empty()) throw std::runtime_error("no table of levels");
    return levels;
}

std::vector<std::vector<std::string>> listsIn(const Row& row) {
    std::vector<std::vector<std::string>> lists;
    // The brackets must be cells of their own: [ 1 2 ] [ 3 ] gives the lists 1 2 and 3. A list
    // that isn't closed runs to the end of the row.
    for (auto open = std::ranges::find(row.cells, "["); open != row.cells.end();) {
        const auto close = std::find(open, row.cells.end(), "]");
        lists.emplace_back(open + 1, close);
        open = std::find(close, row.cells.end(), "[");
    }
    return lists;
}

std::vector<int> numbersIn(const std::vector<std::string>& list) {
    std::vector<int> numbers;
    for (const std::string& cell : list) numbers.push_back(std::stoi(cell));
    return numbers;
}

}  // namespace localserver
