// Runs the hall's device services in a real Java VM that watches every JNI step. It has a program of its own
// because a VM doesn't bear the sanitizers.
#include <gtest/gtest.h>
#include <unistd.h>

#include <cstdio>
#include <fstream>
#include <thread>

#include "hall/platform/device/ApnService.h"
#include "hall/platform/device/SystemAPI.h"
#include "host/DeviceLog.h"
#include "host/jni/JavaMachine.h"
#include "host/jni/PhoneFunctions.h"

namespace {

constexpr std::string_view helper = "com/zankgame/SorvSDK/SorvHelper";

JavaVM* vm = nullptr;

struct Phone : testing::Environment {
    void SetUp() override {
        std::string checks = "-Xcheck:jni", classes = "-Djava.class.path=" PHONE_CLASSES;
        JavaVMOption options[] = {{checks.data(), nullptr}, {classes.data(), nullptr}};
        JavaVMInitArgs arguments{JNI_VERSION_1_6, 2, options, JNI_FALSE};
        void* env = nullptr;
        ASSERT_EQ(JNI_CreateJavaVM(&vm, &env, &arguments), JNI_OK);
        SetJavaVM(vm);
        ASSERT_TRUE(host::call("Phone", "start", APP_CLASSES, APP_LIBRARY));
    }
};

const auto* phone = testing::AddGlobalTestEnvironment(new Phone);

void expectAnswers() {
    const auto* system = GetSystemFactoryInstance()->GetSystemAPI();
    EXPECT_EQ(system->GetSaveFilePath(), "/phone/files");
    EXPECT_EQ(system->Relative2AbsolutePath("a.xml"), "/phone/files/a.xml");
    EXPECT_EQ(system->GetGameVersion(), 0x012E0002u);
    EXPECT_EQ(system->GetDeviceName(), "军棋 é 😀");
    EXPECT_TRUE(system->IsSupportVibrate());
    EXPECT_GT(host::call<std::int64_t>(helper, "GetCurrentTime").value_or(0), 1'600'000'000'000);
    EXPECT_EQ(host::call<host::Bytes>(helper, "GetMd5Pwd"), (host::Bytes{1, 0, 255}));
}

TEST(JavaVM, AnswersEveryThreadAndLetsItGo) {
    const auto threads = host::call<std::int32_t>("Phone", "threads");
    std::thread(expectAnswers).join();
    EXPECT_EQ(host::call<std::int32_t>("Phone", "threads"), threads);
    expectAnswers();
}

TEST(JavaVM, TakesArgumentsInTheirOrder) {
    constexpr std::string_view report = "com/zankgame/SorvSDK/MonitorReport";
    EXPECT_TRUE(host::call(report, "ReportData", "login", 1, -2, "Wifi", 3, 4, 5, "sdk", "10.0.0.1", 8000,
                           "好 😀", 1, std::int64_t(1) << 40));
    EXPECT_EQ(host::call<std::string>(report, "GetQUA"),
              "login|1|-2|Wifi|3|4|5|sdk|10.0.0.1|8000|好 😀|1|1099511627776");
}

TEST(JavaVM, LivesOnAfterFailedCalls) {
    const auto* system = GetSystemFactoryInstance()->GetSystemAPI();
    // A failure that leaves something behind spoils the call after it.
    const auto answersStill = [&] { EXPECT_EQ(system->GetSaveFilePath(), "/phone/files"); };
    int width = -1, height = -1;
    system->GetDeviceScreenSize(width, height);  // the height throws
    answersStill();
    EXPECT_EQ(width, 1920);
    EXPECT_EQ(height, 0);
    EXPECT_EQ(system->GetHallChid(), "");  // null
    answersStill();
    EXPECT_EQ(system->GetDeviceIMEI(), "00000000000001");  // no such method
    answersStill();
    EXPECT_FALSE(host::call("com/zankgame/Missing", "run"));  // no such class
    answersStill();

    SetJavaVM(nullptr);
    EXPECT_EQ(system->GetGameVersionString(), "");
    SetJavaVM(vm);
    expectAnswers();
}

struct Observer : SorvGame::IApnObserver {
    void OnNetworkChanged(int last, int current) override {
        changes.emplace_back(last, current);
        thread = std::this_thread::get_id();
    }
    std::vector<std::pair<int, int>> changes;
    std::thread::id thread;
};

TEST(JavaVM, RebuildsAPackage) {
    constexpr std::string_view downloader = "com/varnok/kwpt/PembaZIVO/Downloader";
    const std::string made = testing::TempDir() + "made" + std::to_string(getpid()) + ".apk";
    const auto restore = [&](const char* patch) {
        return host::call<std::int32_t>(downloader, "restore", PATCHES "old.txt", made, std::string(PATCHES) + patch);
    };
    const auto read = [](const std::string& path) {
        std::ifstream file(path, std::ios::binary);
        return std::string(std::istreambuf_iterator<char>(file), {});
    };
    std::string log;
    host::printTo([&](auto, std::string_view tag, std::string_view line) {
        if (tag == "apkRestore") log.append(line).append("|");
    });
    ASSERT_EQ(restore("new.patch"), 1);
    host::printTo(nullptr);
    EXPECT_EQ(log, "restoreApk|oldapk:" PATCHES "old.txt|newapk:" + made + "|diffapk:" PATCHES "new.patch|");
    EXPECT_EQ(read(made), read(PATCHES "new.txt"));
    EXPECT_EQ(restore("missing.patch"), 0);
    std::remove(made.c_str());
}

TEST(JavaVM, NetworkChangesWaitForTheHall) {
    constexpr std::string_view network = "com/zankgame/SorvSDK/ApnHelper";
    auto* service = SorvGame::GetApnServiceInstance();
    ASSERT_TRUE(host::call(network, "connect", 8));
    service->Startup();
    Observer observer;
    service->AddObserver(&observer);

    ASSERT_TRUE(host::call(network, "connect", 0));
    EXPECT_TRUE(observer.changes.empty());
    service->Process();
    EXPECT_EQ(observer.changes, (std::vector{std::pair(1, 0)}));
    EXPECT_EQ(observer.thread, std::this_thread::get_id());
    EXPECT_FALSE(service->IsReachable());
    service->Shutdown();
}

TEST(JavaVM, NetworkMethodsWorkLookedUpAndKept) {
    JNIEnv* env = nullptr;
    ASSERT_EQ(vm->GetEnv(reinterpret_cast<void**>(&env), JNI_VERSION_1_4), JNI_OK);
    std::string log;
    std::vector<bool> pings;
    host::printTo([&](auto, auto, std::string_view line) { log.append(line).append("|"); });
    host::onCall("com/varnok/zgame/apn/NetworkTypeTranlate", "onPingResult", [&](bool ok) { pings.push_back(ok); });
    const auto ping = [&] {
        RequestPingHost("host");
        EXPECT_EQ(GetApnTypeFromJava(), 4);
        EXPECT_EQ(GetCarrierFromJava(), 0);  // 7 is none
        return std::exchange(log, "");
    };
    UnLoadAPNOffset(env);
    EXPECT_EQ(ping(), "no use ApnOffset pingRoute|");
    LoadAPNOffset(env);
    EXPECT_EQ(ping(), "use ApnOffset pingRoute|");
    UnLoadAPNOffset(env);
    EXPECT_TRUE(host::call("com/varnok/zgame/apn/NetworkTypeTranlate", "test"));
    EXPECT_EQ(log, "no use ApnOffset pingRoute|");
    EXPECT_EQ(pings, (std::vector{true, true, true}));
    SetJavaVMForPlatform(nullptr);
    RequestPingHost("host");
    EXPECT_EQ(pings.back(), false);
    SetJavaVMForPlatform(vm);
    host::printTo(nullptr);
}

TEST(JavaVM, CallsThatCameBeforeTheirFunctionAreMadeUpFor) {
    std::string path;
    bool ready = false;
    host::onCall("com/varnok/zgame/dir/ZKGDir", "setAppPath", [&](const std::string& text) { path = text; });
    host::onCall("com/varnok/zgame/dir/ZKGDir", "notifySDState", [&](bool state) { ready = state; });
    EXPECT_EQ(path, "/phone/应用/");
    EXPECT_TRUE(ready);
}

}  // namespace
