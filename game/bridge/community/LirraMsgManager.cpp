/*
 * Carries the game's requests to the community server and its replies back to the game. send lets
 * the table row of a request write its record, and opens a question if that command has a reply.
 * OnLirraSvrResult finds the reply by its command, matches it with a question by the head and
 * tells what the body holds. Both share the same questions.
 */
#include "game/bridge/community/LirraMsgManager.h"

#include "game/bridge/community/Requests.h"
#include "game/bridge/community/Sender.h"
#include "game/log/Log.h"
#include "game/settings/player/Players.h"
#include "hall/community/GameHallProtocolManagerImp.h"
#include "hall/core/TamboHall.h"
#include "hall/core/login/GameLogin.h"
#include "hall/core/reconnect/MixGameRecon.h"
#include "hall/room/MainSvrProtocolManagerImp.h"

namespace game {
namespace {

using namespace SorvGame;

// Put together anew for each request, so room, tokens and payment are those of the moment. Name
// and picture are empty when the player has no record yet.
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
    if (!row || questions_.holdsBack(*row, request)) return false;
    // Stays 0 when nothing leaves: there is no hall, or the row's own send has failed.
    std::int32_t sequence = 0;
    if (auto* hall = GetTamboHallInstance()) {
        auto& session = hall->part<CGameHallProtocolManagerImp>();
        link_ = session.link().AddEventHandler(this);
        if (row->ask.send(*row, request, sender(*hall, pf_, payToken_), session.common()))
            sequence = session.common().lastSequence();
    }
    // Opened even when nothing has left: a question with sequence 0 ends at the next Update, and
    // the caller hears of it there.
    if (const Reply* reply = findReply(row->command))
        questions_.ask(std::make_shared<Questions::Question>(*row, request, reply->as.number, sequence));
    return sequence != 0;
}

void LirraMsgManager::OnLirraSvrResult(const _tagMsgHead& head, SorvGame::BytesView body) {
    const std::string command = std::to_string(head.shMsgID);
    const Reply* reply = findReply(head.shMsgID);
    if (!reply) return warn("no handle protocol " + command);
    if (questions_.isDoubled(head)) return warn("answered twice: " + command);
    const auto* hall = GetTamboHallInstance();
    // An answered question is no longer open, so it has to be ended or put back below. An answer
    // that comes too late finds its question among the ended ones.
    auto question = questions_.answered(head);
    const auto asked = question ? question : questions_.ended(head);
    const Tell tell = [&](Answer answer) {
        if (asked && questions_.isOutdated(*asked)) return;
        if (asked && reply->as.summary && effectOf(asked->request) != Effect::None)
            note("answer " + std::to_string(answer.number) + ": " + reply->as.summary(answer));
        answer.question = question ? &question->request : nullptr;
        answer.asked = asked ? asked->asked : 0;
        tell_(answer);
    };
    const std::optional<End> end = reply->as.take(body, hall ? hall->GetUIN() : 0, tell);
    // Without an end the body has not settled the question, which then goes on waiting.
    if (question)
        return end ? questions_.end(std::move(question), *end) : questions_.ask(std::move(question));
    if (asked) asked->end = end;  // late, but no second time
}

}  // namespace game
