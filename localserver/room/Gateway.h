// The gateway in front of the room servers. The first words on a link say which of them is meant; packages follow
// in the same stream.
#pragma once

#include "localserver/FrameServer.h"

namespace localserver {

class Gateway final : public FrameServer {
public:
    using FrameServer::FrameServer;

    // The room server that a link was forwarded to.
    std::int16_t serverOf(int client) const;
    std::function<void(int client)> onClosed;

private:
    void received(int client, SorvGame::Bytes& bytes) override;
    void closed(int client) override;
    bool forward(int client, SorvGame::Bytes& bytes);

    std::map<int, std::int16_t> servers_;  // by client
};

}  // namespace localserver
