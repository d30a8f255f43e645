// The file in which the operators say who must or may update. The community server hands it out after each login.
//
//     <Upgrade><Android>
//       <VersionGroup><ver v="1.40.0.3"/></VersionGroup>                   must update, whatever follows
//       <Version MiniVersion="1.40.0.0" CurrVersion="1.46.2.0"/>           who is older must, or may
//       <MustUpdateDesc Value="..."/> or <CanUpdateDesc Value="..."/>      what the player reads
//       <Patch1.45.0.0>https://...</Patch1.45.0.0> or <UpdateURL>https://...</UpdateURL>
//     </Android></Upgrade>
//
// Elements count in this order only.
#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace SorvGame {

enum EUpdateType { UPDATE_NONE = 0, UPDATE_OFFERED = 1, UPDATE_REQUIRED = 2 };

struct CUpdateInfo {
    EUpdateType updateType = UPDATE_NONE;
    std::string description{};
    std::string updateUrl{};
    std::string miniVersion{};
    std::string currVersion{};
};

class CVersionUpdate {
public:
    // What a file in the save folder says to this version of the game. None when it says nothing.
    static std::optional<CUpdateInfo> ParseVersionInfo(const std::string& fileName);

    // Above 0 when the first is newer. Of two that agree as far as they go, the one with more parts is.
    static int CompareVer(std::string_view a, std::string_view b);
};

}  // namespace SorvGame
