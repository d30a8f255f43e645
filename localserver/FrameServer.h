// Stands in for the hall's servers on this machine: takes any number of links, opens the packages that come
// on them, and hands their messages to whoever plays the server.
//
//     FrameServer server([](std::uint32_t uin) { return accounts.keyOf(uin); });
//     server.onMessage = [&](const FrameServer::Request& request) {
//         if (request.message.head.shMsgID == 15812) server.reply(request, body);
//     };
//     while (running) server.Update(10ms);       // server.port() is where it listens
//
// It never blocks, so a test steps it in turn with the hall. It hangs up on anyone who sends what a real
// server would not take: an unknown account, another key, a message in the clear or of a wrong length.
#pragma once

#include <chrono>
#include <cstdint>
#include <functional>
#include <map>
#include <optional>

#include "hall/core/login/ZankLoginInfo.h"
#include "hall/protocol/Message.h"
#include "hall/protocol/Package.h"

namespace localserver {

class FrameServer {
public:
    using KeyOf = std::function<std::optional<SorvGame::CryptKey>(std::uint32_t uin)>;

    struct Request {
        int client;
        SorvGame::_tagPackageHead package;
        SorvGame::Message message;  // valid during the call
    };

    explicit FrameServer(KeyOf keyOf);
    FrameServer(const FrameServer&) = delete;
    FrameServer& operator=(const FrameServer&) = delete;
    ~FrameServer();

    std::uint16_t port() const { return port_; }
    std::function<void(const Request&)> onMessage;

    void Update(std::chrono::milliseconds wait);

    void reply(const Request& request, SorvGame::BytesView body);
    void send(int client, const SorvGame::Message& message);  // once the client has sent something
    void write(int client, SorvGame::BytesView bytes);        // as they are
    void hangUp(int client);

private:
    struct Link {
        std::uint32_t uin = 0;
        SorvGame::CryptKey key{};
        SorvGame::Bytes received;
        SorvGame::Bytes unsent;
    };

    void accept();
    void read(int client);
    bool open(int client, SorvGame::BytesView frame);
    void flush(int client);

    KeyOf keyOf_;
    int listener_ = -1;
    std::uint16_t port_ = 0;
    std::map<int, Link> links_;  // by descriptor
};

}  // namespace localserver
