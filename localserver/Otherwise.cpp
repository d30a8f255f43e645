#include "localserver/Otherwise.h"

#include <numeric>

#include "messages/community/AppStatusSvr.h"
#include "messages/community/Murnel.h"

namespace localserver {
namespace {

constexpr Manner kManners[] = {
    // --- Rooms and tables
    {"a step may take 30 s",
     [](LocalServer& server) { server.rooms.options.stepTime = std::chrono::seconds(30); }},
    {"the room has lost his friend, and refuses to have them ready",
     [](LocalServer& server) {
         amend<BexoGameSvr::CRspGroupPlayerReadyPara>(
             server.rooms.frames, 15854,
             [](BexoGameSvr::CRspGroupPlayerReadyPara& answer) { answer.iResultID = 13005; });
     }},

    // --- People
    {"he has 150 friends, whose pictures can't be had",
     [](LocalServer& server) {
         constexpr std::uint32_t kFirst = 50001;
         FrameServer& frames = server.community.frames;
         amend<Murnel::CRspGetGameFriendPara>(frames, 12799, [](Murnel::CRspGetGameFriendPara& lists) {
             std::vector<std::uint32_t> uins(150);
             std::iota(uins.begin(), uins.end(), kFirst);
             lists.stGameUinList.set_UinList(uins);
         });
         amend<AppStatusSvr::CRspQueryPlayerBaseInfo>(
             frames, 14721, [&server](AppStatusSvr::CRspQueryPlayerBaseInfo& list) {
                 for (auto& player : std::span(list.astPlayerInfoList).first(std::size_t(list.iCount))) {
                     if (player.dwUin < kFirst || player.dwUin > 60000) continue;
                     player.iState = 1;
                     player.set_szNickName("棋友" + std::to_string(player.dwUin));
                     player.set_szAlbumUrl(server.web.address() + "/nobody/" + std::to_string(player.dwUin));
                     player.set_Value(std::vector<std::int32_t>{7, 0, 500});
                 }
             });
     }},

    // --- Money and goods

    // --- Login
};

}  // namespace

std::span<const Manner> manners() {
    return kManners;
}

void otherwise(LocalServer& server, std::string_view name) {
    const auto manner = std::ranges::find(kManners, name, &Manner::name);
    if (manner == std::end(kManners)) throw std::invalid_argument("no such manner: " + std::string(name));
    manner->adopt(server);
}

}  // namespace localserver
