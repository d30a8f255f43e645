// What the game writes to friends by the messaging services. What becomes of it is told by game/models/sharing/Sharing.h.
#pragma once

#include <string>
#include <string_view>

namespace game {

// What goes along beside the words.
// Where a friend at Zank gets by it: "msg_pvp", "msg_exceed". It names who has written; empty: my account there.
std::string gameCentreLink(std::string_view kind, std::string_view writer = {});
std::string gameCentrePicture();  // an address
std::string gameIcon();           // the picture itself

// To one who plays as well.
void SendToZankGameFriend(int action, std::string_view openid, std::string_view title,
                          std::string_view summary, std::string_view target, std::string_view imageAddress,
                          std::string_view preview, std::string_view gameTag);

// To whom the player chooses there.
void PLWSendInviteToZank(int scene, std::string_view title, std::string_view summary, std::string_view target,
                         std::string_view imageAddress);
void PLWSendInviteToLRV(std::string_view title, std::string_view summary, std::string_view mediaTag,
                        std::string_view image, std::string_view messageExt, std::string_view openid);

}  // namespace game
