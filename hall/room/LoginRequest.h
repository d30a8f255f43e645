// Who comes, in words that the room server understands.
#pragma once

#include <memory>
#include <string_view>

namespace BexoGameSvr {
struct CRequestLoginBXGPara;
}

namespace SorvGame {

class CTamboHallImp;

// The game's version text as a number: "1.46.2.0" is 0x012E0200. Clients of type 13 count a zero behind the
// second part.
std::uint32_t clientVersion(std::string_view version, std::int32_t clientType);

// The player as hall and login know him, on his way to the room that the reconnect record names.
std::unique_ptr<BexoGameSvr::CRequestLoginBXGPara> makeLoginRequest(CTamboHallImp& hall,
                                                                    std::uint32_t version);

}  // namespace SorvGame
