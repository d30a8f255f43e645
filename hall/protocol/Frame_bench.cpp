// What the link costs: a message is written, encrypted and sent, comes back from an echo on this machine, and is
// decrypted and dispatched.
#include <benchmark/benchmark.h>

#include "hall/core/TestHall.h"
#include "hall/core/net/LoopbackPeer.h"
#include "hall/core/net/NetManagerImp.h"
#include "hall/protocol/BaseProtocolHandlerImp.h"

namespace SorvGame {
namespace {

using namespace std::chrono_literals;

constexpr std::int16_t kCommand = 15813;
constexpr std::size_t kHeads = 42;  // of package, message and cipher

class Echo final : public IProtocolHandler {
public:
    Echo() {
        receive(kCommand, [this](const Message&) { ++received_; });
        link_.RegisterProtocolHandler(*this);
        link_.SetProtocolHeadField(300);
        hall_.logIn();
        link_.ConnectToServer("127.0.0.1", peer_.port());
        while (!link_.IsBaseProtocolValid()) network_.Update(100us);
        peer_.accept();
    }

    void exchange(std::size_t frameSize) {
        CEncodeHelper body;
        body.EncodeBuffer(Bytes(frameSize - kHeads));
        send({.shMsgID = kCommand}, body);
        const int before = received_;
        while (received_ == before) {
            peer_.write(peer_.read());
            network_.Update(0us);
        }
    }
    void frame() { network_.Update(0us); }

private:
    TestHall hall_;
    INetManager& network_ = hall_.hall().part<CNetManagerImp>();
    LoopbackPeer peer_;
    CBaseProtocolHandlerImp link_{hall_.hall()};
    int received_ = 0;
};

void FramesThereAndBack(benchmark::State& state) {
    Echo echo;
    for (auto _ : state) echo.exchange(state.range(0));
    state.SetItemsProcessed(state.iterations());
    state.SetBytesProcessed(state.iterations() * state.range(0));
}
BENCHMARK(FramesThereAndBack)->Arg(60)->Arg(8000);

// Five seconds of a game: a move each second, a hello, and 60 passes of the frame loop a second.
void ShareOfOneCoreInAGame(benchmark::State& state) {
    constexpr int kSeconds = 5;
    Echo echo;
    for (auto _ : state) {
        echo.exchange(60);
        for (int second = 0; second < kSeconds; ++second) {
            echo.exchange(120);
            for (int frame = 0; frame < 60; ++frame) echo.frame();
        }
    }
    using benchmark::Counter;
    state.counters["core"] = Counter(kSeconds, Counter::kIsIterationInvariantRate | Counter::kInvert);
}
BENCHMARK(ShareOfOneCoreInAGame);

}  // namespace
}  // namespace SorvGame
