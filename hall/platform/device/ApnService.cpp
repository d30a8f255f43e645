#include "hall/platform/device/ApnService.h"

#include <utility>

#include "hall/log/Log.h"
#include "hall/platform/adapters/Watchers.h"
#include "hall/platform/device/ApnAdapter.h"
#include "hall/platform/device/ZKGApnManager.h"

namespace SorvGame {
namespace {

using ZKGPlatform::ZKGApnManager;

constexpr int unreachable = 0;
constexpr int wifi = 1;
constexpr int other = 4;  // here; the adapter tells these apart
constexpr int unknown = 5;
constexpr const char* knownHost = "www.example.com";

void log(const std::string& text) {
    hall::log(hall::LogLevel::Debug, "ZelSDK", "CApnService::" + text);
}

void logChange(const std::string& event, int last, int current) {
    log(event + " m_LastApn = " + std::to_string(last) + ", m_CurrentApn = " + std::to_string(current));
}

class CApnService final : public IApnService, ZKGPlatform::IApnAdapterObserver {
public:
    bool Startup() override {
        log("Startup");
        adapter_ = CreateApnAdapter();
        adapter_->SetObserver(this);
        last_ = other;
        current_ = GetApnType();
        return adapter_->PingRoutes(knownHost);
    }

    void Shutdown() override {
        observers_.clear();
        adapter_ = nullptr;
        reachable_ = false;
    }

    void Process() override {
        if (const auto adapter = adapter_) adapter->Process();  // whoever is told may call `Shutdown`
    }

    void AddObserver(IApnObserver* observer) override {
        log("AddObserver");
        observers_.add(observer);
    }
    void RemoveObserver(IApnObserver* observer) override { observers_.remove(observer); }

    int GetApnType() const override { return adapter_ ? GetApn(adapter_->GetApnType()) : other; }
    std::string GetApnTypeStr() const override {
        log("GetApnTypeStr");
        return ZKGApnManager::typeName(adapter_ ? adapter_->GetApnType() : unknown);
    }
    int GetCarrierType() const override { return adapter_ ? GetCarrier(adapter_->GetCarrier()) : 0; }
    std::string GetCarrierTypeStr() const override { return ZKGApnManager::carrierName(GetCarrierType()); }
    bool IsReachable() const override { return reachable_; }

private:
    static int GetApn(int type) { return type >= 0 && type < other ? type : other; }
    static int GetCarrier(int carrier) { return carrier >= 1 && carrier <= 4 ? carrier : 0; }

    void OnApnChanged(int last, int current) override {
        last = GetApn(last);
        current = GetApn(current);
        logChange("OnApnChanged", last, current);
        if (!adapter_) return;
        adapter_->CancelPingRoutes();
        if (last == current) return;
        if (current == wifi) {  // told once it is known to lead somewhere
            last_ = last;
            current_ = current;
            adapter_->PingRoutes(knownHost);
            return;
        }
        reachable_ = current != unreachable;
        observers_.tell(&IApnObserver::OnNetworkChanged, last, current);
    }

    void OnPingResult(bool isReachable) override {
        log("OnPingResult");
        reachable_ = isReachable;
        logChange("OnPingResult", last_, current_);
        if (last_ != current_) observers_.tell(&IApnObserver::OnNetworkChanged, last_, current_);
    }

    std::shared_ptr<ZKGPlatform::IApnAdapter> adapter_;  // null before `Startup`
    int last_ = other;                                   // the change that waits for the result of a ping
    int current_ = other;
    bool reachable_ = false;
    ZKGPlatform::Watchers<IApnObserver> observers_;
};

}  // namespace

IApnService* GetApnServiceInstance() {
    static CApnService service;
    return &service;
}

}  // namespace SorvGame
