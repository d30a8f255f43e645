/*
 * Asks the hall for the mail and keeps nothing, neither state nor answer.
 */
#include "game/models/MailModel.h"

#include "game/bridge/NetManager.h"
#include "game/bridge/community/CommunityCommands.h"

namespace game {

void MailModel::ReqGetMailQueue() {
    NetManager::sharedNetManager().OnSendMessage(CS_TAMBOHALL_FETCH_MAIL, {});
}

}  // namespace game
