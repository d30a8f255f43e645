// The platform library's services that exist once, made together when the game starts:
//
//     ZKGSystem::CreatZKGSystemInstance();
//     ...
//     ZKGSystem* system = ZKGSystem::GetInstance();  // null before
//     system->Process();                             // once a frame
//
// What needs no common object stands for itself: ZKGDir, ZKGDateTime.
#pragma once

#include "hall/platform/device/ZKGApnManager.h"
#include "hall/platform/device/ZKGDeviceInfo.h"
#include "hall/platform/net/ZKGConnectionPool.h"
#include "hall/platform/system/ZKGConsole.h"
#include "hall/platform/text/TextCodec.h"
#include "hall/platform/time/ZKGRunLoop.h"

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

    void Process();  // moves the connections forward, then makes a pass of the main run loop

    int GetPlatform() const { return adapterFactory_->GetPlatform(); }  // 1 Windows, 2 iOS, 3 Android
    const ZKGTextCodec& GetTextCodec() const { return textCodec_; }
    const ZKGConsole& GetConsole() const { return console_; }
    ZKGApnManager& GetApnManager() { return apnManager_; }
    ZKGConnectionPool& GetConnectionPool() { return connectionPool_; }
    const ZKGDeviceInfo& GetDeviceInfo() const { return deviceInfo_; }
    ZKGRunLoop& GetMainRunLoop() { return mainRunLoop_; }

private:
    ZKGSystem* before_;
    const std::unique_ptr<IAdapterFactory> adapterFactory_ = CreateAdapterFactory();
    ZKGTextCodec textCodec_;
    ZKGConsole console_{adapterFactory_->CreateConsoleAdapter()};
    ZKGApnManager apnManager_{adapterFactory_->CreateApnAdapter()};
    ZKGConnectionPool connectionPool_{5, false};
    ZKGDeviceInfo deviceInfo_{adapterFactory_->CreateDeviceInfoAdapter()};
    ZKGRunLoop mainRunLoop_;
};

}  // namespace ZKGPlatform
