#include "game/config/LanguageCfg.h"

#include "game/config/ConfigLoadModel.h"

namespace game {

std::string Utils::GetStringFromCfgFileByKey(int id) {
    LanguageCfgLoader texts;
    texts.ReadDataFromBinBuffer(ConfigLoadModel::GetInstance().GetConfigFileData("LanguageCfg.bytes"));
    const TLanguageCfg* row = texts.find(id);
    return row ? row->text : std::string();
}

}  // namespace game
