#include "hall/protocol/GameProxyImp.h"

namespace SorvGame {
namespace {

constexpr std::int32_t kItemMessage = 127;
constexpr std::size_t kLongestItemMessage = 1215;

template <class Handler, class... Arguments>
void tell(ITamboGame* game, Handler handler, const Arguments&... arguments) {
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
    tell(game_, &ITamboGame::OnOtherMsg, id, block);
}
void CGameProxyImp::SendLirraMessageToGame(std::int32_t type, BytesView block) const {
    tell(game_, &ITamboGame::OnLirraMsg, type, block);
}

void CGameProxyImp::SendGameMsg(BytesView data) {
    FireEvent(&IGameProxyEvent::OnSendGameMessageToServer, data);
}
void CGameProxyImp::SendChatMsg(BytesView message) {
    FireEvent(&IGameProxyEvent::OnSendChatMessageToServer, message);
}
void CGameProxyImp::SendOtherMsg(std::int32_t type, BytesView data) {
    if (type == kItemMessage && data.size() > kLongestItemMessage) return;
    FireEvent(&IGameProxyEvent::OnSendOtherMessageToServer, type, data);
}
void CGameProxyImp::SendLirraMsg(std::int32_t type, BytesView data) {
    FireEvent(&IGameProxyEvent::OnSendLirraMessageToServer, type, data);
}

}  // namespace SorvGame
