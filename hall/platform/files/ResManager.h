// The hall's texts for players, each under a number, from an XML file:
//
//     <TAMBO><String><T id="44" str="Login failed ($@1d$)"/> ... </String></TAMBO>
//
//     CResManagerImp texts;
//     texts.Initialize(path);
//     texts.LoadStringByFormat(44, {-1});      // "Login failed (-1)"
//
// Placeholders.h tells how values are put in.
#pragma once

#include <cstdint>
#include <filesystem>
#include <initializer_list>
#include <map>
#include <string>

#include "hall/platform/text/Placeholders.h"

namespace SorvGame {

class CResManagerImp {
public:
    bool Initialize(const std::filesystem::path& file);
    void Finalize() { texts_.clear(); }

    // Empty when there is no such text.
    std::string LoadString(std::uint32_t id) const;

    // Text values are expected in GBK, as the servers send them.
    std::string LoadStringByFormat(std::uint32_t id,
                                   std::initializer_list<ZKGPlatform::PlaceholderValue> values) const;

private:
    std::map<std::uint32_t, std::string> texts_;
};

}  // namespace SorvGame
