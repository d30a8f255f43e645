// Reads one of the configuration tables. A row type names its file, its fields in the order of the file, and the number
// by which a row is found; of two rows with the same number the first counts:
//
//     struct TLanguageCfg {
//         static constexpr const char* kFile = "LanguageCfg.bytes";
//         std::int32_t id = 0;
//         std::string text;
//         std::int32_t key() const { return id; }
//         void read(ReadBuffer& in) { in.value(id).text(text, 1024); }
//     };
//     using LanguageCfgLoader = CfgLoader<TLanguageCfg>;
//
// ConfigTable.h gives the table of the configuration that counts.
#pragma once

#include <map>

#include "game/config/BinReader.h"
#include "game/config/ReadBuffer.h"

namespace game {

template <class Row>
class CfgLoader {
public:
    static constexpr const char* kFile = Row::kFile;

    // The table tells how wide its rows are. A newer one may have more columns, which nobody here knows; with fewer it
    // is no table of these rows.
    BinReader::Result ReadDataFromBinBuffer(std::span<const std::uint8_t> table) {
        rows_.clear();
        if (!table.data()) return BinReader::NoTable;
        BinReader::Head head;
        if (const auto fault = BinReader::LoadFromMemory(table, head)) return fault;

        for (std::size_t i = 0; i < head.rows; ++i) {
            ReadBuffer in(table.subspan(head.firstRow + i * head.rowSize, head.rowSize));
            Row row;
            row.read(in);
            if (!in) return BinReader::CutOff;
            rows_.try_emplace(row.key(), std::move(row));
        }
        return BinReader::Fine;
    }

    const std::map<std::int32_t, Row>& rows() const { return rows_; }
    const Row* find(std::int32_t key) const {
        const auto row = rows_.find(key);
        return row == rows_.end() ? nullptr : &row->second;
    }

private:
    std::map<std::int32_t, Row> rows_;
};

}  // namespace game
