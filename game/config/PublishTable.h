// For tests: a table as the operators might send it, in place of the packaged one. The others stay as they are.
//
//     publishTable("BuyDiamondCfg.bytes", 2052, {numberBytes(1) + textBytes("60", 1024) + textBytes("6", 1024)});
//     ...
//     withdrawTables();
#pragma once

#include <string>
#include <vector>

#include "engine/assets/Files.h"
#include "game/config/Archive.h"
#include "game/config/ConfigLoadModel.h"

namespace game {

inline std::string numberBytes(std::int32_t value) {
    return {reinterpret_cast<const char*>(&value), sizeof value};
}
inline std::string textBytes(std::string value, std::size_t width) {
    value.resize(width);
    return value;
}

// Each row may be shorter than it should.
inline void publishTable(std::string_view name, std::int32_t rowSize, const std::vector<std::string>& rows) {
    std::string table = numberBytes(0) + numberBytes(7) + numberBytes(rowSize) +
                        numberBytes(std::int32_t(rows.size())) + std::string(116, '\0') + numberBytes(140) +
                        numberBytes(0);
    for (const std::string& row : rows) table += row;

    const std::string packaged = engine::files().read("config/config.dat");
    auto entries = readArchive(packaged).value().entries;
    entries[name] = table;
    static std::int32_t version = 0x7F000000;
    std::string archive = numberBytes(0) + numberBytes(++version) + numberBytes(std::int32_t(entries.size()));
    for (const auto& [entry, data] : entries)
        archive.append(numberBytes(std::int32_t(entry.size())))
            .append(entry)
            .append(numberBytes(std::int32_t(data.size())))
            .append(data);
    engine::files().write(ConfigLoadModel::GetConfigFileName(), archive);
    ConfigLoadModel::GetInstance().Init();
}

inline void withdrawTables() {
    engine::files().remove(ConfigLoadModel::GetConfigFileName());
}

}  // namespace game
