// A player's link to the community server, written without the hall: it asks, and waits for the answer.
//
//     PlayerLink link(server, player);
//     const auto bag = link.ask<CRspGetItemInfo>(15903, 160, CReqGetItemInfo{.dwUin = player.uin});
//
// A server in another process tells by which `Key` he is known there: PlayerLink link(key, player).
#pragma once

#include <arpa/inet.h>
#include <netinet/tcp.h>

#include "hall/platform/crypto/Tea.h"
#include "localserver/LocalServer.h"

namespace localserver {

// Speaks the protocol over a blocking socket. A question is packed, given a message head,
// encrypted with the login's key, and put into a package that carries uin and signature outside
// the encryption. The link keeps only a reference to the player, who must outlive it.
class PlayerLink {
public:
    struct Key {
        std::uint16_t port;
        SorvGame::CryptKey key;
        std::array<std::uint8_t, 20> signature;
    };
    // Begins a login at the server directly, as LURVI whatever the player's family. The signature
    // is copied into 20 bytes and must not be longer.
    static Key keyOf(LocalServer& server, const Player& player) {
        const Login& login = server.logins.begin(player, SorvGame::LOGINTYPE_LURVI);
        Key key{.port = server.community.frames.port(), .key = login.key, .signature = {}};
        std::ranges::copy(login.signature, key.signature.begin());
        return key;
    }

    // Connecting works before the server has run, since the system completes the handshake for a
    // listening socket. From then on each tell gives the server three updates on this thread, so
    // the server must outlive the link.
    PlayerLink(LocalServer& server, const Player& player) : PlayerLink(keyOf(server, player), player) {
        live_ = [&server] {
            for (int i = 0; i < 3; ++i) server.Update(std::chrono::milliseconds(1));
        };
    }
    PlayerLink(const Key& key, const Player& player) : player_(player), key_(key) {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_port = htons(key.port);
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        // After ten seconds without data recv fails, and ask returns null instead of hanging.
        const timeval patience{.tv_sec = 10, .tv_usec = 0};
        const int atOnce = 1;
        ::setsockopt(socket_, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
        ::setsockopt(socket_, IPPROTO_TCP, TCP_NODELAY, &atOnce, sizeof atOnce);
        if (::connect(socket_, reinterpret_cast<sockaddr*>(&address), sizeof address))
            throw std::runtime_error("no server");
    }
    PlayerLink(const PlayerLink&) = delete;
    PlayerLink& operator=(const PlayerLink&) = delete;
    ~PlayerLink() { ::close(socket_); }

    template <class Question>
    void tell(std::int16_t command, std::uint8_t service, const Question& question) {
        const SorvGame::Bytes asked = *gemlo_pdx::packRequest(question);
        const SorvGame::Bytes body = SorvGame::CSymmetryCrypt().SymEnCrypt(
            SorvGame::writeMessage({{.shMsgID = command, .service = service}, asked}), key_.key);
        const SorvGame::Bytes frame = SorvGame::writePackage(
            {{.headField = -1, .sdialogID = -3, .uin = player_.uin, .signature = key_.signature}, body});
        ::send(socket_, frame.data(), frame.size(), MSG_NOSIGNAL);
        // A server in this process has to run now, because ask blocks in recv next and nobody else
        // would move it.
        live_();
    }

    // Null, or empty: the server has hung up.
    template <class Answer, class Question>
    std::unique_ptr<Answer> ask(std::int16_t command, std::uint8_t service, const Question& question) {
        const SorvGame::Bytes answer = askForBytes(command, service, question);
        return answer.empty() ? nullptr : gemlo_pdx::readPush<Answer>(answer);
    }
    // Waits for the first message with the question's own command number. Messages with other
    // numbers are passed over and not kept for a later ask.
    template <class Question>
    SorvGame::Bytes askForBytes(std::int16_t command, std::uint8_t service, const Question& question) {
        tell(command, service, question);
        for (SorvGame::Bytes received;;) {
            SorvGame::Bytes chunk(1 << 16);
            const auto count = ::recv(socket_, chunk.data(), chunk.size(), 0);
            if (count <= 0) return {};
            received.insert(received.end(), chunk.begin(), chunk.begin() + count);
            // TCP may deliver half a frame or several at once. The first two bytes hold the
            // frame's whole length, high byte first and themselves included: 1 and 44 mean 300
            // bytes. A rest stays in received until more comes.
            while (received.size() >= 2 && received.size() >= std::size_t(received[0] << 8 | received[1])) {
                const SorvGame::Bytes frame(received.begin(),
                                            received.begin() + (received[0] << 8 | received[1]));
                received.erase(received.begin(), received.begin() + std::ssize(frame));
                const auto plain =
                    SorvGame::CSymmetryCrypt().SymDeCrypt(SorvGame::readPackage(frame)->body, key_.key);
                const auto message = SorvGame::readMessage(*plain);
                if (message->head.shMsgID == command) return {message->body.begin(), message->body.end()};
            }
        }
    }

    // With what proves that it is he who pays.
    template <class Order>
    Order signedBy(Order order) const {
        // Works on its own copy, so the caller's order stays unsigned. These four fields are
        // overwritten whatever they held.
        order.dwUin = player_.uin;
        order.set_szOpenID(player_.openId);
        order.set_szOpenKey(player_.token);
        order.set_szPfKey("pfkey");
        return order;
    }

private:
    const Player& player_;
    const Key key_;
    // Opened before either constructor's body runs, which sets its options and connects it.
    const int socket_ = ::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    // Does nothing for a link made from a Key: a server in another process moves by itself.
    std::function<void()> live_ = [] {};  // of a server in this process
};

}  // namespace localserver
