/*
 * Checks that a link server keeps hold of its port while it is down: connecting is refused, yet
 * nobody else can bind there, and once it is back it accepts on the same port again.
 */
#include "localserver/LinkServer.h"

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cerrno>

namespace localserver {
namespace {

struct Listener final : LinkServer {
    void received(int, SorvGame::Bytes&) override {}
};

// Of a new socket at this port: 0, or why not.
int tried(int (*way)(int, const sockaddr*, socklen_t), std::uint16_t port) {
    const int tries = ::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_port = htons(port);
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    // connect and bind share one signature, so either fits `way`. errno is read before close can
    // overwrite it.
    const int error = way(tries, reinterpret_cast<const sockaddr*>(&address), sizeof address) ? errno : 0;
    ::close(tries);
    return error;
}

TEST(LinkServerTest, KeepsItsPortWhileItIsDown) {
    Listener server;
    // The second round shows that going down also works after coming back.
    for (int time = 0; time < 2; ++time) {
        EXPECT_EQ(tried(::connect, server.port()), 0);
        server.goDown();
        EXPECT_EQ(tried(::connect, server.port()), ECONNREFUSED);
        EXPECT_EQ(tried(::bind, server.port()), EADDRINUSE) << "another server takes it";
        server.comeBack();
    }
    EXPECT_EQ(tried(::connect, server.port()), 0);
}

}  // namespace
}  // namespace localserver
