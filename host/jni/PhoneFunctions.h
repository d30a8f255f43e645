// The phone's services as functions with plain names, which a host in another language finds in the library. Each asks
// one static method of the app's Java classes; without an answer it gives the value named last. Any thread may call.
#pragma once

#include <cstdint>
#include <string>

#pragma GCC visibility push(default)
extern "C" {

// An expiry comes as the Java side's call of `onTimeoutEvent`.
std::uint32_t StartAndroidTimer(std::uint32_t milliseconds);  // its id; 0
void KillAndroidTimer(std::uint32_t id);

// The app's folders. `method` is that of the Java class: "getWritablePath". Empty.
std::string getSpecificPath(const std::string& method);
std::string getZDirWritablePath();
std::string getZDirAppPath();
std::string getZDirCachePath();
std::string getZankDirLogPath();

std::string getAndroidVersionName();   // the app's; "1.0.0"
std::string getAndroidIMEI();          // "000000000000001"
std::int32_t getAndroidScreenWidth();  // pixels; 0
std::int32_t getAndroidScreenHeight();

std::int32_t GetApnTypeFromJava();  // 0 no network, 1 Wi-Fi, 2 2G, 3 3G, 4 4G; 5
std::int32_t GetCarrierFromJava();  // 1 China Mobile, 2 China Unicom, 3 China Telecom, 4 China Tietong; 0

// The result comes as the Java side's call of `onPingResult`: at once, and a failure, when that side can't be reached.
void RequestPingHost(const std::string& address);
void RequestCancelPingRoute();
void PingRoute(const std::string& address);  // the same two by other names
void CancelPingRoute();
}
#pragma GCC visibility pop
