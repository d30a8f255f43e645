// The network as the platform library under the logging service names it: finer than ApnService.h (4G has a
// type of its own, and a repeated report counts), and told at once, on the thread that the Java side reports
// on.
#pragma once

#include <memory>
#include <string>

namespace ZKGPlatform {

class IApnObserver {
public:
    virtual ~IApnObserver() = default;
    virtual void OnApnChanged(int last, int current) = 0;
};

class ZKGApnManager {
public:
    ZKGApnManager();
    ~ZKGApnManager();  // waits like RemoveObserver
    ZKGApnManager(const ZKGApnManager&) = delete;

    void AddObserver(IApnObserver* observer);
    // Waits for a call that is under way, unless it is made from inside one.
    void RemoveObserver(IApnObserver* observer);

    int GetApnType() const;  // 0 none, 1 Wi-Fi, 2 2G, 3 3G, 4 4G, 5 unknown
    std::string GetApnTypeString() const;
    int GetCarrier() const;  // 1 China Mobile, 2 China Unicom, 3 China Telecom, 4 China Tietong, 0 unknown
    std::string GetCarrierString() const;

private:
    struct Observers;  // a report that is under way keeps them
    const std::shared_ptr<Observers> observers_;
};

}  // namespace ZKGPlatform
