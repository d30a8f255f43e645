// The player at his table: he sits down, gets ready, moves and talks, and hears what the others do. The room
// session has one:
//
//     auto& table = FindHallModule<CMainSvrProtocolManagerImp>()->table();
//     table.RequestSitDown(0, 0);
//     table.ReadyGame();
//     table.SendGameMessage(move);
//
// Replies and events come to the session's listeners. A request that cannot leave is lost: when the link is back,
// the game gets the server's position.
#pragma once

#include <cstdint>

#include "hall/platform/crypto/Bytes.h"

namespace BexoGameSvr {
struct CRequestTalkOnTableBXG;
}

namespace SorvGame {

class CRoomTable {
public:
    // Outside of private rooms the server chooses table and seat.
    void RequestSitDown(std::int8_t seat, std::int8_t sitDownFlag);
    void AutoSitDown() { RequestSitDown(0, 0); }
    void RequestChangeTable() { RequestSitDown(0, 0); }
    void RequestViewSeat(std::int8_t seat);  // private rooms only
    void ReadyGame();
    void RequestGroupMemberReady();
    void RequestStandUpActive();
    void RequestUseItem(std::int32_t itemId);
    void EnterGameInroom();  // the game's screen stands
    void StartReplay();      // sends the game the whole position

    void SendGameMessage(BytesView move);  // one in-room frame, at most 1024 bytes
    void TalkOnTable(std::int16_t firstWord, const BexoGameSvr::CRequestTalkOnTableBXG& talk);
};

}  // namespace SorvGame
