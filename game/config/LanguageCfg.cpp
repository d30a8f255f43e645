/*
 * Looks the text up in the current table and answers a copy, which stays good when new
 * configuration replaces the rows.
 */
#include "game/config/LanguageCfg.h"

#include "game/config/ConfigTable.h"

namespace game {

std::string Utils::GetStringFromCfgFileByKey(int id) {
    const TLanguageCfg* row = configTable<LanguageCfgLoader>().find(id);
    return row ? row->text : std::string();
}

}  // namespace game
