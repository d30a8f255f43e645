// The game's scenes (fields, and the rooms in them) with the players who are there. Game 87 has them in its configuration
// file, and keeps them as "87_tree.sol". A node in that file:
//
//     84 bytes             the scene
//     int32 n              number of its children
//     n times int32        where each child begins, counted from the first one
//     the children, one behind the other
//
// Numbers are little-endian.
#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <vector>

#include "hall/core/TamboHallEventToGame.h"

namespace SorvGame {

class CTXMLParser;

struct _tagSceneOnlineNodeEx {
    std::uint32_t SceneID = 0;
    std::uint32_t Online = 0;  // here and in all scenes below
    std::int32_t LowLimit = 0;
    std::int32_t UpLimit = -1;
    std::int32_t RecommendLow = 0;
    std::int32_t RecommendUp = -1;
    std::string SceneName{};  // at most 59 bytes are kept
};

struct TTreeDataHelper {
    _tagSceneOnlineNodeEx scene{};
    std::vector<TTreeDataHelper> children{};

    std::string WriteToBuffer() const;
};

// The main node of `xml` is the "SceneNode" element.
std::vector<TTreeDataHelper> readScenes(CTXMLParser& xml, std::span<const SceneOnline> players);

}  // namespace SorvGame
