// The tables of the configuration that counts. One is read when somebody first asks for it, and kept until new
// configuration comes:
//
//     const TLanguageCfg* text = configTable<LanguageCfgLoader>().find(3);
//
// A damaged table leaves the one that was read before. Rows may go with new configuration: look them up again.
#pragma once

#include "game/config/CfgLoader.h"
#include "game/config/ConfigLoadModel.h"

namespace game {

template <class Loader>
class ConfigTable : public CXSingleton<ConfigTable<Loader>> {
public:
    const Loader& upToDate() {
        const auto& archive = ConfigLoadModel::GetInstance();
        if (std::exchange(edition_, archive.GetEdition()) == archive.GetEdition()) return table_;
        Loader read;
        const auto fault = read.ReadDataFromBinBuffer(archive.GetConfigFileData(Loader::kFile));
        if (fault == BinReader::Fine || table_.rows().empty()) table_ = std::move(read);
        return table_;
    }

private:
    Loader table_;
    int edition_ = -1;  // none read yet
};

template <class Loader>
const Loader& configTable() {
    return ConfigTable<Loader>::GetInstance().upToDate();
}

}  // namespace game
