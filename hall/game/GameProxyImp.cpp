/*
 * Carries bytes between the hall and a game from outside, without a look at their meaning save for
 * one kind of item message. Towards the game, each Send...ToGame method goes through tell(), which
 * does nothing when no game is set. From the game, the ITamboGameSite methods fire an event for
 * whoever has registered as a handler.
 */
#include "hall/game/GameProxyImp.h"

#include "hall/game/OtherMsgBlock.h"
#include "hall/log/Log.h"

namespace SorvGame {
namespace {

template <class Handler, class... Arguments>
void tell(ITamboGame* game, Handler handler, const Arguments&... arguments) {
    // Made before the game's code runs and kept until it returns, so the whole call lies within
    // its lifetime.
    hall::OutsideCall guard;
    if (game) std::invoke(handler, game, arguments...);
}

}  // namespace

void CGameProxyImp::SendGameMessageToGame(BytesView data) const {
    tell(game_, &ITamboGame::OnGameMsg, data);
}
void CGameProxyImp::SendChatMessageToGame(BytesView block) const {
    tell(game_, &ITamboGame::OnChatMsg, block);
}
void CGameProxyImp::SendCmdMessageToGame(std::int32_t id, BytesView block) const {
    hall::log(hall::LogLevel::Trace, "GAME",
              "SendCmdMessageToGame id = " + std::to_string(id) + ", len = " + std::to_string(block.size()));
    tell(game_, &ITamboGame::OnOtherMsg, id, block);
}
void CGameProxyImp::SendGameRoomMessageToGame(BytesView data) const {
    tell(game_, &ITamboGame::OnGameRoomMsg, data);
}
void CGameProxyImp::SendLirraMessageToGame(std::int32_t type, BytesView block) const {
    tell(game_, &ITamboGame::OnLirraMsg, type, block);
}

void CGameProxyImp::SendCmdMessageToGameHelper(std::int32_t id, std::int32_t value, const char*,
                                               std::int64_t extra) const {
    // The id is cut to one byte and the game is told the cut one: 0x1BF arrives as 0xBF, that is
    // 191. The text is ignored, value goes into the head and extra becomes the 8 bytes of payload.
    const auto block = blockOf(static_cast<std::uint8_t>(id), extra);
    block->iReserved = value;
    SendCmdMessageToGame(block->byID, bytesOf(*block));
}
void CGameProxyImp::SendItemMessageToGame(std::int32_t, BytesView) const {
    SendCmdMessageToGame(0, bytesOf(*std::make_unique<OtherMsgBlock>()));
}

bool CGameProxyImp::PreDispatchItemMessage(std::int32_t type, BytesView data) {
    constexpr std::int32_t kItemMessage = 127;
    constexpr std::size_t kLongest = 1215;
    // For type 127, 1215 bytes still pass and 1216 are held back. Other types pass at any length.
    return type == kItemMessage && data.size() > kLongest;
}

void CGameProxyImp::SendGameMsg(BytesView data) {
    FireEvent(&IGameProxyEvent::OnSendGameMessageToServer, data);
}
void CGameProxyImp::SendChatMsg(BytesView message) {
    FireEvent(&IGameProxyEvent::OnSendChatMessageToServer, message);
}
void CGameProxyImp::SendOtherMsg(std::int32_t type, BytesView data) {
    // A message that is held back vanishes without an event, and the game gets no word of it.
    if (!PreDispatchItemMessage(type, data))
        FireEvent(&IGameProxyEvent::OnSendOtherMessageToServer, type, data);
}
void CGameProxyImp::SendGameRoomMsg(BytesView data) {
    FireEvent(&IGameProxyEvent::OnSendGameRoomMessageToServer, data);
}
void CGameProxyImp::SendLirraMsg(std::int32_t type, BytesView data) {
    FireEvent(&IGameProxyEvent::OnSendLirraMessageToServer, type, data);
}

}  // namespace SorvGame
