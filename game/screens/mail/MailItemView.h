// How things from mails are shown: what lies in them, and what they tell of a game.
#pragma once

#include "game/models/mail/Mail.h"
#include "game/screens/common/ItemGrid.h"

namespace game {

ItemView viewOf(const MailItem& item);  // of an unknown one, the picture of its kind

std::string sceneOf(const GameRecordMail& game);    // "暗棋新手场"
std::string outcomeOf(const GameRecordMail& game);  // "胜利"

}  // namespace game
