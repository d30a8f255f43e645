// The platform library's services that exist once, made together when the game starts:
//
//     ZKGSystem::CreatZKGSystemInstance();
//     ...
//     ZKGSystem* system = ZKGSystem::GetInstance();  // null before
//     system->Process();                             // once a frame
//
// What needs no common object stands for itself: ZKGConsole, ZKGDir, ZKGDateTime.
#pragma once

#include "hall/platform/device/ZKGApnManager.h"
#include "hall/platform/device/ZKGDeviceInfo.h"
#include "hall/platform/net/ZKGConnectionPool.h"
#include "hall/platform/text/TextCodec.h"

namespace ZKGPlatform {

class ZKGSystem {
public:
    // The same one at every call. It lives until the process ends.
    static ZKGSystem* CreatZKGSystemInstance();
    static ZKGSystem* GetInstance();

    // A test makes its own, which is the instance as long as it lives.
    ZKGSystem();
    ~ZKGSystem();
    ZKGSystem(const ZKGSystem&) = delete;
    ZKGSystem& operator=(const ZKGSystem&) = delete;

    void Process();  // moves the connections forward

    int GetPlatform() const { return deviceInfo_.getPlatform(); }  // 1 Windows, 2 iOS, 3 Android
    const ZKGTextCodec& GetTextCodec() const { return textCodec_; }
    ZKGApnManager& GetApnManager() { return apnManager_; }
    ZKGConnectionPool& GetConnectionPool() { return connectionPool_; }
    const ZKGDeviceInfo& GetDeviceInfo() const { return deviceInfo_; }

private:
    ZKGSystem* before_;
    ZKGTextCodec textCodec_;
    ZKGApnManager apnManager_;
    ZKGConnectionPool connectionPool_{5};
    ZKGDeviceInfo deviceInfo_;
};

}  // namespace ZKGPlatform
