// The few texts that come with the configuration rather than with the string table.
#pragma once

#include "game/config/CfgLoader.h"

namespace game {

struct TLanguageCfg {
    static constexpr const char* kFile = "LanguageCfg.bytes";
    std::int32_t id = 0;
    std::string text;
    std::int32_t more = 0;  // without a known meaning
    std::int32_t key() const { return id; }
    void read(ReadBuffer& in) { in.value(id).text(text, 1024).value(more); }
};
using LanguageCfgLoader = CfgLoader<TLanguageCfg>;

namespace Utils {

std::string GetStringFromCfgFileByKey(int id);  // empty when there is no such text

}  // namespace Utils
}  // namespace game
