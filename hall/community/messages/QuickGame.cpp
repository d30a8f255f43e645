/*
 * Builds the request for a room from the hall's game and client type, the kind of search and an
 * id. The kind decides which of two conditions is filled, and whether the id is taken as a scene
 * or as a node.
 */
#include "hall/community/messages/QuickGame.h"

namespace SorvGame {

AppQuickGameSvr::CReqRecommandRoom quickGameRequest(const CTamboHallImp& hall, QuickGame search,
                                                    std::uint32_t id) {
    const std::int16_t gameId = hall.GetGameID();

    AppQuickGameSvr::CReqRecommandRoom request;
    auto& info = request.stSearchInfo;
    info.iClientVersion = 1;
    info.iClientType = hall.GetClientType();
    info.iAppID = gameId;
    info.nGameID = gameId;
    info.iSearchType = static_cast<std::int32_t>(search);

    auto& condition = info.stSearchTypeDefinedCondition;
    // construct is given the search type, 3 or 5, so iSearchType has to be set before it, and the
    // matching condition is filled after it.
    condition.construct(info.iSearchType);
    if (search == QuickGame::Scene)
        condition.stSearchCondition = {.dwSceneID = id, .iExpectAppID = gameId};
    else
        condition.stSearchByNode = {
            .dwNodeID = id, .iExpectAppID = gameId, .nExpectGameID = gameId, .iReserver = -1};
    return request;
}

}  // namespace SorvGame
