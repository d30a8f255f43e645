// The way into the game services: login, sharing, payment, notices, web pages. Each stands behind an interface
// of its own, and may be missing:
//
//     NPlsdkAdapter::Install();                                          // once, at launch
//     if (auto* account = NOrvo::FindService<NOrvo::IOrvoAccountService>())
//         account->Login(OBase::OrvoPlatform::Zank);
//
// Answers come later, to the service's observers, on any thread. The services of this build are stand-ins that
// need no servers; sdk/local/LocalSdk.h tells how they answer. They answer inside obase_target_unity_update(),
// which the client calls once a frame.
#pragma once

#include <functional>
#include <memory>
#include <string_view>

#include "engine/base/SafeList.h"

namespace NOrvo {

class IOrvoService {
public:
    virtual ~IOrvoService() = default;
};

// An observer must leave before it dies.
template <class Observer>
class IObservedService : public IOrvoService {
public:
    void AddObserver(Observer* observer) {
        RemoveObserver(observer);
        observers_.add(observer);
    }
    void RemoveObserver(Observer* observer) {
        observers_.removeIf([=](Observer* known) { return known == observer; });
    }

protected:
    template <class Call>
    void tell(Call call) {
        observers_.each([&](Observer* observer) { call(*observer); });
    }

private:
    engine::SafeList<Observer*> observers_;
};

class IOrvoEx {
public:
    static IOrvoEx& GetInstance();
    IOrvoService* GetService(int id) const;  // null when there is none
    void SetService(int id, std::unique_ptr<IOrvoService> service);

private:
    std::unique_ptr<IOrvoService> services_[8];
};

template <class Service>
Service* FindService() {
    return dynamic_cast<Service*>(IOrvoEx::GetInstance().GetService(Service::kId));
}

// The services' own messages, for the log.
class IOrvo {
public:
    using MessageCallback = std::function<void(int kind, std::string_view text)>;

    static IOrvo& GetInstance();
    void Initialize(int first, int second, std::string_view sdk);
    void RegisterCallback(int kind, MessageCallback callback);
    void Message(std::string_view text) const;

private:
    int kind_ = 0;
    MessageCallback callback_;
};

}  // namespace NOrvo

namespace NPlsdkAdapter {

using CPlsdkFactory = NOrvo::IOrvoEx;

void Install();

}  // namespace NPlsdkAdapter

void obase_target_unity_enable_ui_update();
void obase_target_unity_update();
