// The native methods of the app's Java classes. What each does is registered with `host::onCall` by the room
// that it concerns.
#include <algorithm>

#include "host/DeviceLog.h"
#include "host/jni/JavaMachine.h"
#include "host/jni/PhoneFunctions.h"
#include "host/patch/FilePatch.h"

JavaVM* gJavaVM = nullptr;

namespace {

// Class names have no underscore, so that a symbol's "_" is always a "/".
template <class... Arguments>
std::optional<host::Value> enter([[maybe_unused]] JNIEnv* env, std::string owner, std::string_view method,
                                 Arguments... arguments) {
    std::ranges::replace(owner, '_', '/');
    const std::array<host::Value, sizeof...(Arguments)> values{host::toValue(env, arguments)...};
    return host::deliver(owner, method, std::span<const host::Value>(values));
}

std::string textIn(JNIEnv* env, jstring text) {
    const host::Value value = host::toValue(env, text);
    const auto* known = std::get_if<std::string>(&value);
    return known ? *known : std::string();
}

void useVM(JavaVM* vm) {
    gJavaVM = vm;
    if (vm)
        host::JavaMachine::use(vm)->load("com/varnok/zgame/apn/Global");
    else
        host::use(nullptr);
}

void learnFrom(JNIEnv* env, jclass caller) {
    JavaVM* vm = nullptr;
    if (env->GetJavaVM(&vm) == JNI_OK) host::JavaMachine::use(vm)->learnLoader(env, caller);
}

}  // namespace

#define EXPORT(result, owner, method) extern "C" JNIEXPORT result JNICALL Java_##owner##_##method
#define ENTRY(owner, method)                             \
    EXPORT(void, owner, method)(JNIEnv * env, jobject) { \
        enter(env, #owner, #method);                     \
    }
#define ENTRY_1(owner, method, type)                                 \
    EXPORT(void, owner, method)(JNIEnv * env, jobject, type value) { \
        enter(env, #owner, #method, value);                          \
    }
#define ENTRY_2(owner, method, type1, type2)                                   \
    EXPORT(void, owner, method)(JNIEnv * env, jobject, type1 one, type2 two) { \
        enter(env, #owner, #method, one, two);                                 \
    }

ENTRY_1(com_varnok_zgame_timer_ZKGTimer, onTimeoutEvent, jint)
ENTRY_1(com_varnok_zgame_dir_ZKGDir, setAppPath, jstring)
ENTRY_1(com_varnok_zgame_dir_ZKGDir, setCachePath, jstring)
ENTRY_1(com_varnok_zgame_dir_ZKGDir, setWritablePath, jstring)
ENTRY_1(com_varnok_zgame_dir_ZKGDir, setSDPath, jstring)
ENTRY_1(com_varnok_zgame_dir_ZKGDir, notifySDState, jboolean)
ENTRY_1(com_varnok_kwpt_PembaZIVO_ActivityMain, notifyForeground, jboolean)
ENTRY_1(com_varnok_kwpt_PembaZIVO_ActivityMain, notifyKeyboardHeight, jint)
ENTRY_2(com_varnok_zgame_apn_NetworkTypeTranlate, onNetworkInfoChange, jint, jint)
ENTRY_1(com_varnok_zgame_apn_NetworkTypeTranlate, onPingResult, jboolean)
ENTRY_1(com_zankgame_SorvSDK_ApnHelper, ChangeNetworkInfo, jint)
ENTRY(com_varnok_kwpt_PembaZIVO_AdsJNI, onADLoad)
ENTRY(com_varnok_kwpt_PembaZIVO_AdsJNI, onVideoCached)
ENTRY(com_varnok_kwpt_PembaZIVO_AdsJNI, onADShow)
ENTRY(com_varnok_kwpt_PembaZIVO_AdsJNI, onADExpose)
ENTRY(com_varnok_kwpt_PembaZIVO_AdsJNI, onReward)
ENTRY(com_varnok_kwpt_PembaZIVO_AdsJNI, onADClick)
ENTRY(com_varnok_kwpt_PembaZIVO_AdsJNI, onVideoComplete)
ENTRY_1(com_varnok_kwpt_PembaZIVO_AdsJNI, onADClose, jint)
ENTRY(com_varnok_kwpt_PembaZIVO_AdsJNI, onError)

// The app tries its timers with these two.
EXPORT(jint, com_varnok_zgame_timer_ZKGTimer, testStartTimer)(JNIEnv*, jobject, jint interval) {
    return jint(StartAndroidTimer(std::uint32_t(interval)));
}
EXPORT(void, com_varnok_zgame_timer_ZKGTimer, testKillTimer)(JNIEnv*, jobject, jint id) {
    KillAndroidTimer(std::uint32_t(id));
}

// So it tries whether a well-known host can be reached.
EXPORT(void, com_varnok_zgame_apn_NetworkTypeTranlate, pingTest)(JNIEnv*, jobject) {
    RequestPingHost("www.example.com");
}
EXPORT(void, com_varnok_zgame_apn_NetworkTypeTranlate, cancelPingTest)(JNIEnv*, jobject) {
    RequestCancelPingRoute();
}

// 1: the new package is there, and whole. It may be asked for before the game has started.
EXPORT(jint, com_varnok_kwpt_PembaZIVO_Downloader, restoreApk)
(JNIEnv* env, jobject, jstring oldApk, jstring newApk, jstring difference) {
    const std::string from = textIn(env, oldApk), to = textIn(env, newApk), by = textIn(env, difference);
    for (const std::string& line :
         {std::string("restoreApk"), "oldapk:" + from, "newapk:" + to, "diffapk:" + by})
        host::print(host::Priority::info, "apkRestore", line);
    return host::patchFile(from, to, by);
}

EXPORT(void, com_zankgame_SorvSDK_SorvHelper, nativeInit)(JNIEnv* env, jclass caller) {
    learnFrom(env, caller);
}
EXPORT(void, com_zankgame_SorvSDK_MonitorReport, nativeInit)(JNIEnv* env, jclass caller) {
    learnFrom(env, caller);
}

void SetJavaVM(JavaVM* vm) {
    useVM(vm);
}
void SetLibCoreHelpVMJni(JavaVM* vm) {
    useVM(vm);
}
void SetJavaVMForPlatform(JavaVM* vm) {
    useVM(vm);
}
