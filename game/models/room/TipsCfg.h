// Advice that comes with the configuration, by its number.
#pragma once

#include "game/config/ConfigTable.h"

namespace game {

struct TTipsCfg {
    static constexpr const char* kFile = "TipsCfg.bytes";
    std::int32_t id = 0;
    std::string text;
    std::int32_t key() const { return id; }
    void read(ReadBuffer& in) { in.value(id).text(text, 256); }
};
using TipsCfgLoader = CfgLoader<TTipsCfg>;

}  // namespace game
