/*
 * Receives the hellos of logging clients, records them and answers each with the order and
 * document set at that time. A client's frame first passes unseal(), which stores the client's key
 * in keys_; frames asks keyOf() for it, and the message then reaches take().
 */
#include "localserver/support/LoggingServer.h"

#include "hall/logger/LoggerSettings.h"
#include "hall/platform/crypto/Digest.h"
#include "hall/platform/crypto/Tea.h"
#include "hall/protocol/DecodeHelper.h"
#include "hall/protocol/EncodeHelper.h"

namespace localserver {

using namespace SorvGame;

LoggingServer::LoggingServer() {
    frames.onFrame = [this](bool fromClient, BytesView frame) {
        if (fromClient) unseal(frame);
    };
    frames.onMessage = [this](const FrameServer::Request& request) { take(request); };
}

// In front of each package stands its own key, sealed with the one that all clients have.
void LoggingServer::unseal(BytesView frame) {
    CryptKey sealingKey{};
    std::ranges::copy(ZKGLoggerSystem::LoggerSettings().sealingKey, sealingKey.begin());
    const auto package = readPackage(frame);
    const auto proof =
        package ? CSymmetryCrypt().SymDeCrypt(package->head.signature, sealingKey) : std::nullopt;
    // Without a readable proof of this length, the keys stay as they were.
    if (!proof || proof->size() != 36) return;
    CDecodeHelper in(*proof);
    CryptKey key{};
    std::ranges::copy(in.DecodeBuffer(key.size()), key.begin());
    in.Skip(12);
    // The sealed number must be the one in the open head, so nobody replaces the key of another
    // uin. A later package renews his own.
    if (std::uint32_t(in.DecodeInt32()) == package->head.uin) keys_[package->head.uin] = key;
}

std::optional<CryptKey> LoggingServer::keyOf(std::uint32_t uin) const {
    const auto key = keys_.find(uin);
    return key == keys_.end() ? std::nullopt : std::optional(key->second);
}

void LoggingServer::take(const FrameServer::Request& request) {
    constexpr std::int16_t kHello = 20400, kAnswer = 20401;
    if (request.message.head.shMsgID != kHello) return frames.refuse(request.client, "no hello");
    CDecodeHelper in(request.message.body);
    Hello hello{
        .uin = std::uint32_t(in.DecodeInt32()), .accountType = in.DecodeInt32(), .gameId = in.DecodeInt32()};
    in.Skip(4 + 4 + 16 + 4);
    for (int count = in.DecodeInt16(); count > 0; --count) {
        const std::int16_t type = in.DecodeInt16();
        // The length is unsigned: 40000 arrives as -25536 and is turned back before use. Values of
        // other types are read too, to get to the next entry.
        const BytesView value = in.DecodeBuffer(std::uint16_t(in.DecodeInt16()));
        if (type == 2) hello.account.assign(value.begin(), value.end());
        if (type == 22) hello.bytesWritten = CDecodeHelper(value).DecodeInt32();
        if (type == 23) hello.level = CDecodeHelper(value).DecodeInt32();
    }
    // Checked before the hello is stored, so hellos holds only those read exactly to their end.
    if (!in.isComplete() || !in.rest().empty())
        return frames.refuse(request.client, "a hello of another length");
    hellos.push_back(hello);

    CEncodeHelper answer;
    answer.EncodeBuffer(Bytes(3 * 4));
    for (const std::uint32_t number : {order.start, order.end, order.size, 0u}) answer.EncodeInt32(number);
    answer.EncodeString("");
    answer.EncodeBuffer(document.empty() ? Md5Digest() : Md5HashBuffer(document));
    answer.EncodeString(document);
    // Both serve one answer; the next hello gets empty ones unless they are set again.
    order = {};
    document.clear();
    frames.send(request.client, {{.shMsgID = kAnswer, .type = 2}, answer.bytes()});
}

}  // namespace localserver
