// How a player is shown wherever he is shown: his picture, the frame that he wears around it, and his name. VipLevelNode
// (game/screens/common) has the badge.
//
//     showHead(m_imgHead, player.strFacePath);
//     showHeadFrame(m_nodeFrame, player.iAvatarID);
//     engine::setText(m_txtName, playerName(player.strDisplayNick, player.dwUin));
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/scene/Node.h"

namespace game {

// The picture takes the place's size. Without a file that can be read it is the default one.
void showHead(engine::Node* place, std::string_view file);
// An item, in the middle of its place. Some frames move; one that is shown already goes on moving.
void showHeadFrame(engine::Node* place, std::int32_t item);
bool isHeadFrame(std::int32_t item);
bool isMovingHeadFrame(std::int32_t item);
std::string playerName(std::string_view nick, std::uint32_t uin);  // "V10001" for one without

}  // namespace game
