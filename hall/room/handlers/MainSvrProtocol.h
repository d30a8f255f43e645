// The numbers by which others know the room session's handlers (`GetMainServerProtocolHandler`).
#pragma once

namespace SorvGame {

// Gives each handler of the room session a fixed number. The values are written out and leave
// gaps, such as 2, 11 and 14 to 16, so a name added here needs a value of its own and must not
// shift the others.
enum eumMAINSVRPROTOCOL {
    eumProtocolLoginMainSvr = 0,
    eumProtocolHello = 1,
    eumProtocolRequestSvrInfo = 3,
    eumProtocolLogoutMainsvr = 4,
    eumProtocolSitdown = 5,
    eumProtocolStandUp = 6,
    eumProtocolReceiveRoomNotifyData = 7,
    eumProtocolReceiveTableNotifyEvent = 8,
    eumProtocolSendGameMessage = 9,
    eumProtocolStartGame = 10,
    eumProtocolNotifyCallPlayer = 12,
    eumProtocolTalkOnTable = 13,
    eumProtocolViewSeat = 17,
    eumProtocolReportGameInfo = 19,
    eumProtocolUseItem = 20,
    eumProtocolGroupPlayerReady = 21,
    eumProtocolMainSvrCommon = 1000,
};

}  // namespace SorvGame
