/*
 * Takes what the room server sends unasked and hands it on as typed records. The constructor ties
 * each command to a record type and a listener, and notice puts the check of the head and the
 * parsing before the listener, which thus hears only of records that could be read. Events in the
 * room go to the callback given by the owner; the rest goes through room_.tell to the session's
 * listeners, game data by way of OnGameData.
 */
#include "hall/room/handlers/RecevieRoomNotifyDataProtocolHandlerImp.h"

#include "hall/log/Log.h"

namespace SorvGame {
namespace {

using namespace BexoGameSvr;
using Event = IMainSvrProtocolManagerEvent;

constexpr std::size_t kGameDataHead = 4;

void drop(std::int16_t command, std::string_view why) {
    hall::log(hall::LogLevel::Warning, "ROOM",
              "notice " + std::to_string(command) + " dropped: " + std::string(why));
}

}  // namespace

// The receiver keeps its own copy of the listener and calls it as const, so a listener that
// changes its own captures won't compile here.
template <class Record, class Listener>
void CRecevieRoomNotifyDataProtocolHandlerImp::notice(std::int16_t command, Listener listener) {
    receive(command, [listener](const Message& message) {
        if (!message.head.isNotice()) return drop(message.head.shMsgID, "it is no notice");
        if (const auto record = gemlo_pdx::readPush<Record>(message.body)) listener(*record);
    });
}

CRecevieRoomNotifyDataProtocolHandlerImp::CRecevieRoomNotifyDataProtocolHandlerImp(Room& room,
                                                                                   OnEvents onEvents)
    : room_(room) {
    room.link.RegisterProtocolHandler(*this);
    notice<CNotifyGameEvent2ClientBXGPara>(15809, std::move(onEvents));
    notice<CNotifyGameDataBXGPara>(15815, [this](const auto& data) { OnGameData(data); });
    notice<CNotifyTableMsgsParaBXG>(15822, pass(&Event::OnTalkOnTable));
    notice<CNotifyGroupReadyPara>(15855, pass(&Event::OnGroupReady));
    notice<CNotifyGroupPlayerEventPara>(15856, pass(&Event::OnGroupPlayerEvent));
    // This one doesn't go through notice, so it is taken even when its head doesn't mark it as a
    // notice.
    receive(15818, [this](const Message& message) {
        if (const auto record = gemlo_pdx::readPush<CNotifyCallPlayerBXGPara>(message.body))
            room_.tell(&Event::OnNotifyCallPlayer, *record);
    });
}

void CRecevieRoomNotifyDataProtocolHandlerImp::OnGameData(const CNotifyGameDataBXGPara& notice) const {
    const auto data = notice.bytes_szGameData();
    // A subspan must not begin behind the end of the data. Exactly 4 bytes pass, and the listeners
    // then get an empty frame.
    if (data.size() < kGameDataHead) return drop(15815, "too short");
    room_.tell(&Event::OnGameMessage, data.subspan(kGameDataHead));
}

}  // namespace SorvGame
