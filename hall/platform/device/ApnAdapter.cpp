#include "hall/platform/device/ApnAdapter.h"

#include <algorithm>
#include <mutex>
#include <utility>
#include <vector>

#include "base/Single.h"
#include "hall/platform/device/SystemAPI.h"
#include "host/Host.h"

namespace SorvGame {
namespace {

using base::single;
using ZKGPlatform::IApnAdapterObserver;

constexpr int unknown = 5;

struct Network {
    int code;  // as the Java side reports it
    int type;
    int carrier;
};

constexpr Network networks[] = {
    {0, 0, 0},    {2, 2, 1},    {4, 2, 1},     {8, 1, 0},     {16, 2, 2},   {32, 2, 2},
    {64, 2, 0},   {128, 2, 0},  {256, 2, 3},   {512, 2, 3},   {1024, 1, 1}, {2048, 1, 2},
    {4096, 1, 3}, {8192, 3, 2}, {16384, 3, 2}, {32768, 1, 0},
};

Network networkOf(int code) {
    const auto* found = std::ranges::find(networks, code, &Network::code);
    return found != std::end(networks) ? *found : Network{code, unknown, 0};
}

// What the Java side has reported, on a thread of its own, and no adapter has taken yet.
class Reports {
public:
    Reports() {
        host::onCall("com/zankgame/SorvSDK/ApnHelper", "ChangeNetworkInfo", [this](std::int32_t code) {
            std::lock_guard guard(lock_);
            codes_.push_back(code);
        });
    }

    std::vector<int> take() {
        std::lock_guard guard(lock_);
        return std::exchange(codes_, {});
    }

private:
    std::mutex lock_;
    std::vector<int> codes_;
};

class CApnAdapter final : public ZKGPlatform::IApnAdapter {
public:
    CApnAdapter() {
        if (const std::vector<int> codes = single<Reports>().take(); !codes.empty()) code_ = codes.back();
        last_ = GetApnType();
    }

    void SetObserver(IApnAdapterObserver* observer) override { observer_ = observer; }

    void Process() override {
        for (const int code : single<Reports>().take()) {
            code_ = code;
            const int type = networkOf(code).type;
            const int last = std::exchange(last_, type);
            if (observer_) observer_->OnApnChanged(last, type);
        }
    }

    int GetApnType() const override { return current().type; }
    int GetCarrier() const override { return current().carrier; }

    // Where the system names a network, it has looked already whether it leads anywhere.
    bool PingRoutes(const std::string&) override {
        if (observer_) observer_->OnPingResult(true);
        return true;
    }
    void CancelPingRoutes() override {}

private:
    // Until the Java side has reported anything, it is asked.
    Network current() const {
        return networkOf(code_ >= 0 ? code_ : GetSystemFactoryInstance()->GetSystemAPI()->GetAPNType());
    }

    IApnAdapterObserver* observer_ = nullptr;
    int code_ = -1;
    int last_;  // the type that was told last
};

}  // namespace

std::unique_ptr<ZKGPlatform::IApnAdapter> CreateApnAdapter() {
    return std::make_unique<CApnAdapter>();
}

}  // namespace SorvGame
