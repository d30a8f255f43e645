#include "game/bridge/community/LirraMsgManager.h"

#include "game/bridge/community/Requests.h"
#include "game/bridge/community/Sender.h"
#include "game/settings/player/Players.h"
#include "hall/community/GameHallProtocolManagerImp.h"
#include "hall/core/TamboHall.h"
#include "hall/core/login/GameLogin.h"
#include "hall/core/reconnect/MixGameRecon.h"
#include "hall/log/Log.h"
#include "hall/room/MainSvrProtocolManagerImp.h"

namespace game {
namespace {

using namespace SorvGame;

Sender sender(CTamboHallImp& hall, const std::string& pf, const std::string& payToken) {
    const auto& login = hall.part<CGameLogin>();
    const auto& last = hall.part<CMixGameRecon>();
    const PlayerOnlineInfo* me = Players::GetInstance().find(hall.GetUIN());
    return {
        .uin = hall.GetUIN(),
        .gameId = hall.GetGameID(),
        .clientType = hall.GetClientType(),
        .accountType = login.GetAccountType(),
        .gameVersion = hall.part<CMainSvrProtocolManagerImp>().GetGameVersion(),
        .isZank = hall.getLoginType() == LOGINTYPE_ZANK,
        .nick = me ? me->strDisplayNick : "",
        .picture = me ? me->strFaceUrl : "",
        .serverId = static_cast<std::int16_t>(last.GetServerID()),
        .sceneId = static_cast<std::int32_t>(last.GetSceneID()),
        .roomId = static_cast<std::int16_t>(last.GetSceneRoomID()),
        .openId = login.GetOpenID(),
        .accessToken = login.GetAccessToken(),
        .pf = pf,
        .payToken = payToken,
    };
}

}  // namespace

bool LirraMsgManager::send(const Request& request) {
    const CommunityRequest* row = findRequest(request.number);
    auto* hall = GetTamboHallInstance();
    if (!row || !hall) return false;

    const bool isClaim = row->isClaim && row->isClaim(request);
    auto& link = hall->part<CGameHallProtocolManagerImp>().common();
    if (isClaim && claims_.contains(row->command) && link.isAnswerAwaited(row->command)) return false;
    claims_.erase(row->command);
    if (!row->ask.send(*row, request, sender(*hall, pf_, payToken_), link)) return false;
    if (isClaim) claims_.insert(row->command);
    return true;
}

void LirraMsgManager::OnLirraSvrResult(const _tagMsgHead& head, SorvGame::BytesView body) {
    claims_.erase(head.shMsgID);
    hall::log(hall::LogLevel::Info, "Zozuv",
              "LirraMsgManager::OnLirraSvrResult: shMsgID=" + std::to_string(head.shMsgID));
    const Reply* reply = findReply(head.shMsgID);
    if (!reply)
        return hall::log(hall::LogLevel::Warning, "Zozuv",
                         "no handle protocol " + std::to_string(head.shMsgID));
    const auto* hall = GetTamboHallInstance();
    reply->take(body, hall ? hall->GetUIN() : 0, tell_);
}

}  // namespace game
