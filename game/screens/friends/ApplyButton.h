// The button with which the player asks another to be his friend, as far as he has not done so.
#pragma once

#include "engine/ui/Ui.h"
#include "game/models/friends/FriendModel.h"
#include "game/text/StringParser.h"

namespace game {

inline void showApplyButton(engine::Node* button, std::uint32_t uin) {
    const bool isSent = FriendModel::GetInstance().IsInSendApplyList(uin);
    engine::setEnabled(button, !isSent);
    engine::setText(button, textOf(isSent ? "FriendApplyHaveSend" : "FriendApply"));
}

}  // namespace game
