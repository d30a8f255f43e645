/*
 * Turns what the game sends as bytes into calls on the room session's table. Moves go on as they
 * are, table talk is unpacked from a fixed layout, and other requests are looked up by type in
 * kRequests. Bytes that are too short or of an unknown type end here and never reach the session.
 * The way back is left to messages_, which listens to the session.
 */
#include "hall/game/GameMessageDispatcher.h"

#include <algorithm>

#include "hall/game/ValueAt.h"
#include "hall/log/Log.h"

namespace SorvGame {
namespace {

constexpr std::int32_t kChangeTable = 28, kStandUp = 29;

// What the game asks for, and how many bytes say what exactly.
constexpr struct {
    std::int32_t type;
    // The least number of bytes, not the exact one. The functions below index into the data
    // without a check of their own, so a row must ask for as many bytes as its function reads.
    std::size_t size;
    void (*ask)(CMainSvrProtocolManagerImp& session, BytesView data);
} kRequests[] = {
    {1, 1, [](auto& session, BytesView) { session.table().ReadyGame(); }},
    {kChangeTable, 1, [](auto& session, BytesView) { session.table().RequestChangeTable(); }},
    {kStandUp, 1,
     [](auto& session, BytesView) {
         hall::log(hall::LogLevel::Info, "Room", "the game has the player stand up");
         session.table().RequestStandUpActive();
     }},
    {188, 1, [](auto& session, BytesView data) { session.table().RequestViewSeat(data[0]); }},
    {189, 2, [](auto& session, BytesView data) { session.table().RequestSitDown(data[0], data[1]); }},
    {190, 1, [](auto& session, BytesView) { session.table().StartReplay(); }},
    {191, 4,
     [](auto& session, BytesView data) { session.table().RequestUseItem(valueAt<std::int32_t>(data)); }},
    {192, 2, [](auto& session, BytesView) { session.table().RequestGroupMemberReady(); }},
    {210, 1, [](auto& session, BytesView) { session.ReConnectMainsvr(); }},
    {211, 1, [](auto& session, BytesView) { session.table().EnterGameInroom(); }},
};

}  // namespace

CGameMessageDispatcher::CGameMessageDispatcher(CTamboHallImp& hall)
    : session_(hall.part<CMainSvrProtocolManagerImp>()),
      messages_(hall, session_, hall.part<CGameProxyImp>()) {
    // Two directions, two listeners: messages_ hears the session for the game, and this object
    // hears the game for the session.
    heard_.push_back(session_.AddEventHandler(&messages_));
    heard_.push_back(hall.part<CGameProxyImp>().AddEventHandler(this));
}

void CGameMessageDispatcher::OnSendGameMessageToServer(BytesView data) {
    session_.table().SendGameMessage(data);
}

// As the game sends it: receiver, table, first word of the head, type, talk id, length, text.
void CGameMessageDispatcher::OnSendChatMessageToServer(BytesView message) {
    // 4 bytes of receiver and five words of 2 make 14, so the length stands at 12 and the text
    // begins at 14.
    constexpr std::size_t kHead = 14;
    BexoGameSvr::CRequestTalkOnTableBXG talk;
    // A message without a whole head gets length -1, so the length word is not read past the end
    // and the next check refuses it.
    const std::int16_t length = message.size() < kHead ? -1 : valueAt<std::int16_t>(message, 12);
    // The sign is tested first, so the sum below works with a length of zero or more. Bytes after
    // the text are allowed: length 1 with two bytes passes.
    if (length < 0 || length > std::ssize(talk.szMsg) || kHead + length > message.size())
        return hall::log(hall::LogLevel::Warning, "Room", "table talk of a wrong length");

    talk.dwDstUin = valueAt<std::uint32_t>(message, 0);
    talk.nTableID = valueAt<std::int16_t>(message, 4);
    talk.nType = valueAt<std::int16_t>(message, 8);
    talk.nTalkID = valueAt<std::int16_t>(message, 10);
    talk.set_szMsg(message.subspan(kHead, length));
    // The first word belongs in the head of the message and not in its body, so it travels beside
    // the record.
    session_.table().TalkOnTable(valueAt<std::int16_t>(message, 6), talk);
}

void CGameMessageDispatcher::OnSendOtherMessageToServer(std::int32_t type, BytesView data) {
    const auto request = std::ranges::find(kRequests, type, [](const auto& row) { return row.type; });
    if (request != std::end(kRequests) && data.size() >= request->size) request->ask(session_, data);
}

void CGameMessageDispatcher::ProcessRequestChangeTable() {
    // One zero byte is enough to pass the size check of the row, whose function doesn't look at
    // it.
    OnSendOtherMessageToServer(kChangeTable, Bytes(1));
}
void CGameMessageDispatcher::ProcessRequsetStandUpActive() {
    OnSendOtherMessageToServer(kStandUp, Bytes(1));
}

}  // namespace SorvGame
