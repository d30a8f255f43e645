// The network as the platform library under the logging service names it: finer than ApnService.h (4G has a
// type of its own, and a repeated report counts), and told at once, on the thread that the Java side reports
// on.
#pragma once

#include <mutex>
#include <string>
#include <vector>

namespace ZKGPlatform {

class IApnObserver {
public:
    virtual ~IApnObserver() = default;
    virtual void OnApnChanged(int last, int current) = 0;
};

class ZKGApnManager {
public:
    ZKGApnManager();
    ~ZKGApnManager();
    ZKGApnManager(const ZKGApnManager&) = delete;

    void AddObserver(IApnObserver* observer);
    // Waits for a call that is under way, unless it is made from inside one.
    void RemoveObserver(IApnObserver* observer);

    int GetApnType() const;  // 0 none, 1 Wi-Fi, 2 2G, 3 3G, 4 4G, 5 unknown
    std::string GetApnTypeString() const;
    int GetCarrier() const;  // 1 China Mobile, 2 China Unicom, 3 China Telecom, 4 China Tietong, 0 unknown
    std::string GetCarrierString() const;

private:
    void report(int type);

    std::recursive_mutex lock_;
    int type_ = 0;
    std::vector<IApnObserver*> observers_;
};

}  // namespace ZKGPlatform
