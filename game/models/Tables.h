// Configuration tables that a model reads again when new configuration has come:
//
//     void LayoutModel::Init() { reload(m_unlocks, "UnlockChessboardLayoutCfg.bytes"); }
//
// A damaged one leaves the table that was read before. Rows may go with any reload: look them up again.
#pragma once

#include "game/config/CfgLoader.h"
#include "game/config/ConfigLoadModel.h"

namespace game {

template <class Loader>
void reload(Loader& table, std::string_view name) {
    Loader read;
    const auto fault = read.ReadDataFromBinBuffer(ConfigLoadModel::GetInstance().GetConfigFileData(name));
    if (fault == BinReader::Fine || table.rows().empty()) table = std::move(read);
}

}  // namespace game
