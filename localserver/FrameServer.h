// Speaks the hall's packages: opens those that come on its links, and hands their messages to whoever plays
// the server.
//
//     FrameServer server([](std::uint32_t uin) { return accounts.keyOf(uin); });
//     server.onMessage = [&](const FrameServer::Request& request) {
//         if (request.message.head.shMsgID == 15812) server.reply(request, body);
//     };
//     while (running) server.Update(10ms);       // server.port() is where it listens
//
// It hangs up on anyone who sends what a real server would not take: an unknown account, another key, a
// message in the clear or of a wrong length.
#pragma once

#include <optional>

#include "hall/core/login/ZankLoginInfo.h"
#include "hall/protocol/Message.h"
#include "hall/protocol/Package.h"
#include "localserver/LinkServer.h"

namespace localserver {

class FrameServer : public LinkServer {
public:
    using KeyOf = std::function<std::optional<SorvGame::CryptKey>(std::uint32_t uin)>;

    struct Request {
        int client;
        SorvGame::_tagPackageHead package;
        SorvGame::Message message;  // valid during the call
    };

    explicit FrameServer(KeyOf keyOf) : keyOf_(std::move(keyOf)) {}

    std::function<void(const Request&)> onMessage;
    // Sees every frame as it travels.
    std::function<void(bool fromClient, SorvGame::BytesView frame)> onFrame;
    std::function<void(std::uint32_t uin)> onLeft;  // his last link has ended
    // Has the replies in hand: whether one leaves, when, and how often.
    std::function<void(std::int16_t command, std::function<void()> send)> onReply;
    // By command: changes the body of whatever goes out (Otherwise.h).
    std::map<std::int16_t, std::function<SorvGame::Bytes(SorvGame::BytesView body)>> rewrites;

    void reply(const Request& request, SorvGame::BytesView body);
    void send(int client, const SorvGame::Message& message);  // once the client has sent something
    std::optional<int> clientOf(std::uint32_t uin) const;     // who has sent something
    using LinkServer::refuse;

protected:
    void received(int client, SorvGame::Bytes& bytes) override;
    void closed(int client) override;

private:
    struct Peer {
        std::uint32_t uin;
        SorvGame::CryptKey key;
    };

    void open(int client, SorvGame::BytesView frame);

    KeyOf keyOf_;
    std::map<int, Peer> peers_;  // by client, since their first message
};

}  // namespace localserver
