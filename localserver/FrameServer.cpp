#include "localserver/FrameServer.h"

#include "hall/platform/crypto/Tea.h"
#include "hall/platform/net/Frame.h"

namespace localserver {

using namespace SorvGame;

void FrameServer::received(int client, Bytes& bytes) {
    while (isOpen(client)) {
        const auto length = frameLength(bytes);
        if (!length) return refuse(client, "a frame of an impossible length");
        if (*length == 0) return;
        const Bytes frame(bytes.begin(), bytes.begin() + *length);
        bytes.erase(bytes.begin(), bytes.begin() + *length);
        open(client, frame);
    }
}

void FrameServer::open(int client, BytesView frame) {
    if (onFrame) onFrame(true, frame);
    const auto package = readPackage(frame);
    if (!package || !package->head.isEncrypted) return refuse(client, "a package in the clear, or cut");
    const auto key = keyOf_(package->head.uin);
    if (!key) return refuse(client, "nobody is logged in as " + std::to_string(package->head.uin));
    const auto bytes = CSymmetryCrypt().SymDeCrypt(package->body, *key);
    if (!bytes) return refuse(client, "a package with another key");
    const auto message = readMessage(*bytes);
    if (!message) return refuse(client, "a message of another length than it says");
    peers_[client] = {package->head.uin, *key};
    if (onMessage) onMessage({client, package->head, *message});
}

void FrameServer::closed(int client) {
    const auto peer = peers_.find(client);
    if (peer == peers_.end()) return;
    const std::uint32_t uin = peer->second.uin;
    peers_.erase(peer);
    if (onLeft && !clientOf(uin)) onLeft(uin);
}

std::optional<int> FrameServer::clientOf(std::uint32_t uin) const {
    for (const auto& [client, peer] : peers_)
        if (peer.uin == uin) return client;
    return std::nullopt;
}

void FrameServer::reply(const Request& request, BytesView body) {
    const auto answer = [this, client = request.client, head = request.message.head,
                         bytes = Bytes(body.begin(), body.end())] {
        send(client, {head, bytes});
    };
    onReply ? onReply(request.message.head.shMsgID, answer) : answer();
}

void FrameServer::send(int client, const Message& message) {
    const auto peer = peers_.find(client);
    if (peer == peers_.end()) return;
    const auto rewrite = rewrites.find(message.head.shMsgID);
    const Bytes content = rewrite == rewrites.end() ? Bytes(message.body.begin(), message.body.end())
                                                    : rewrite->second(message.body);
    const Bytes body = CSymmetryCrypt().SymEnCrypt(writeMessage({message.head, content}), peer->second.key);
    const Bytes frame = writePackage({{.uin = peer->second.uin}, body});
    if (onFrame) onFrame(false, frame);
    write(client, frame);
}

}  // namespace localserver
