/*
 * Fills in a search for a room and sends it under command 6100. The kind of search decides which
 * part of the condition is filled, with the scene or with the node, each along with the current
 * game.
 */
#include "hall/community/handlers/QuickSvrProtocolHandlerImp.h"

namespace SorvGame {

bool CQuickSvrProtocolHandlerImp::RequestQuickGame(QuickGame search, std::uint32_t id) {
    const std::int16_t gameId = hall_.GetGameID();

    AppQuickGameSvr::CReqRecommandRoom request;
    auto& info = request.stSearchInfo;
    info.iClientVersion = 1;
    info.iClientType = hall_.GetClientType();
    info.iAppID = gameId;
    info.nGameID = gameId;
    info.iSearchType = static_cast<std::int32_t>(search);

    auto& condition = info.stSearchTypeDefinedCondition;
    // The condition is told the same type that info carries, 3 or 5, before the matching part is
    // filled.
    condition.construct(info.iSearchType);
    if (search == QuickGame::Scene)
        condition.stSearchCondition = {.dwSceneID = id, .iExpectAppID = gameId};
    else
        condition.stSearchByNode = {
            .dwNodeID = id, .iExpectAppID = gameId, .nExpectGameID = gameId, .iReserver = -1};
    return send({.shMsgID = 6100, .service = 47}, request);
}

}  // namespace SorvGame
