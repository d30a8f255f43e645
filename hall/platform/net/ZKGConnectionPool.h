// A fixed number of TCP connections, lent to whoever needs one and moved forward together.
#pragma once

#include <vector>

#include "hall/platform/net/ZKGTcpConnection.h"

namespace ZKGPlatform {

class ZKGConnectionPool {
public:
    explicit ZKGConnectionPool(std::size_t count) : connections_(count) {}

    // The first idle one, or null. It stays free until its `Connect`.
    ZKGTcpConnection* GetFreeConnection();

    // One step of every connection; never waits. Call it once a frame.
    void Process();

private:
    std::vector<ZKGTcpConnection> connections_;
};

}  // namespace ZKGPlatform
