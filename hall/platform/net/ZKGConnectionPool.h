// A fixed number of TCP connections, lent to whoever needs one and moved forward together.
#pragma once

#include <deque>

#include "hall/platform/net/ZKGTcpConnection.h"
#include "hall/platform/threads/ZKGMutex.h"

namespace ZKGPlatform {

class ZKGConnectionPool : ZKGThread {
public:
    // `threaded`: a thread moves them forward between `Startup` and `Shutdown`. Else `Process` does.
    explicit ZKGConnectionPool(int count, bool threaded = false);
    ~ZKGConnectionPool() override { Shutdown(); }

    bool Startup();
    bool Shutdown();

    // The first idle one, or null. It stays free until its `Connect`.
    ZKGTcpConnection* GetFreeConnection();

    // One step of every connection; never waits. Call it once a frame.
    void Process();

private:
    friend class ZKGTcpConnection;
    static constexpr int kBufferSize = 4096;  // the links here carry little, and the phone's memory is dear

    bool step(int patience);  // false when there is nothing to do
    int Run() override;
    void wake();

    const bool threaded_;
    std::deque<ZKGTcpConnection> connections_;

    ZKGMutex mutex_{ZKGMutex::NonRecursive};  // guards the last
    ZKGWaitCondition woken_;
    bool isWoken_ = false;
};

}  // namespace ZKGPlatform
