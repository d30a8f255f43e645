#include "hall/platform/device/ApnService.h"

#include <algorithm>
#include <array>
#include <mutex>
#include <span>
#include <utility>
#include <vector>

#include "hall/log/Log.h"
#include "hall/platform/device/SystemAPI.h"
#include "host/Host.h"

namespace SorvGame {
namespace {

constexpr int unreachable = 0;
constexpr int other = 4;

struct Network {
    int code;  // as the Java side reports it
    int type;
    int carrier;
};

constexpr Network networks[] = {
    {0, unreachable, 0}, {2, 2, 1},    {4, 2, 1},     {8, 1, 0},     {16, 2, 2},   {32, 2, 2},
    {64, 2, 0},          {128, 2, 0},  {256, 2, 3},   {512, 2, 3},   {1024, 1, 1}, {2048, 1, 2},
    {4096, 1, 3},        {8192, 3, 2}, {16384, 3, 2}, {32768, 1, 0},
};

constexpr std::array typeNames{"Unreachable", "Wifi", "2G", "3G", "Unknown"};
constexpr std::array carrierNames{"Unknown", "China Mobile", "China Unicom", "China Telecom",
                                  "China Tietong"};

Network networkOf(int code) {
    const auto* found = std::ranges::find(networks, code, &Network::code);
    return found != std::end(networks) ? *found : Network{code, other, 0};
}

void log(const std::string& text) {
    hall::log(hall::LogLevel::Debug, "ZelSDK", text);
}

class CApnService final : public IApnService {
public:
    CApnService() {
        host::onCall("com/zankgame/SorvSDK/ApnHelper", "ChangeNetworkInfo", [this](std::int32_t code) {
            std::lock_guard guard(lock_);
            reported_.push_back(code);
        });
    }

    bool Startup() override {
        log("CApnService::Startup");
        if (const std::vector<int> codes = takeReports(); !codes.empty()) code_ = codes.back();
        started_ = true;
        type_ = GetApnType();
        reachable_ = true;
        if (type_ != other) tellObservers(other, type_);
        return true;
    }

    void Shutdown() override {
        observers_.clear();
        code_ = -1;
        started_ = false;
        reachable_ = false;
    }

    void Process() override {
        for (const int code : takeReports()) {
            code_ = code;
            if (started_) change(networkOf(code).type);
        }
    }

    void AddObserver(IApnObserver* observer) override {
        if (observer && !observes(observer)) observers_.push_back(observer);
    }
    void RemoveObserver(IApnObserver* observer) override { std::erase(observers_, observer); }

    int GetApnType() const override { return started_ ? current().type : other; }
    std::string GetApnTypeStr() const override { return typeNames[GetApnType()]; }
    int GetCarrierType() const override { return started_ ? current().carrier : 0; }
    std::string GetCarrierTypeStr() const override { return carrierNames[GetCarrierType()]; }
    bool IsReachable() const override { return reachable_; }

private:
    // Until the Java side has reported anything, it is asked.
    Network current() const {
        return networkOf(code_ >= 0 ? code_ : GetSystemFactoryInstance()->GetSystemAPI()->GetAPNType());
    }

    std::vector<int> takeReports() {
        std::lock_guard guard(lock_);
        return std::exchange(reported_, {});
    }

    void change(int type) {
        const int last = std::exchange(type_, type);
        if (last == type) return;
        reachable_ = type != unreachable;
        log("CApnService::OnApnChanged m_LastApn = " + std::to_string(last) +
            ", m_CurrentApn = " + std::to_string(type));
        tellObservers(last, type);
    }

    bool observes(IApnObserver* observer) const { return std::ranges::count(observers_, observer) > 0; }

    void tellObservers(int last, int type) {
        for (IApnObserver* observer : std::vector(observers_))
            if (observes(observer)) observer->OnNetworkChanged(last, type);
    }

    std::mutex lock_;
    std::vector<int> reported_;  // by the Java side's thread; all else belongs to the hall's

    int code_ = -1;
    int type_ = other;
    bool started_ = false;
    bool reachable_ = false;
    std::vector<IApnObserver*> observers_;
};

}  // namespace

IApnService* GetApnServiceInstance() {
    static CApnService service;
    return &service;
}

}  // namespace SorvGame
