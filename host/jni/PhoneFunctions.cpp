#include "host/jni/PhoneFunctions.h"

#include <atomic>

#include "host/DeviceLog.h"
#include "host/jni/JavaMachine.h"

namespace {

constexpr std::string_view timer = "com/varnok/zgame/timer/ZKGTimer";
constexpr std::string_view folders = "com/varnok/zgame/dir/ZKGDir";
constexpr std::string_view helper = "com/zankgame/SorvSDK/SorvHelper";
constexpr std::string_view network = "com/varnok/zgame/apn/NetworkTypeTranlate";

constexpr host::Method networkMethods[] = {{network, "getAPNType", "()I"},
                                           {network, "getCarrierType", "()I"},
                                           {network, "pingRoute", "(Ljava/lang/String;)V"},
                                           {network, "cancelRoute", "()V"}};
std::atomic<bool> knowsNetworkMethods = false;

void log(const std::string& text, std::string_view tag = "ZGameLogSDK") {
    host::print(host::Priority::debug, tag, text);
}

void logUse(const std::string& method) {
    log((knowsNetworkMethods ? "use ApnOffset " : "no use ApnOffset ") + method);
}

std::int32_t screenSize(std::string_view method, const std::string& name) {
    const auto size = host::call<std::int32_t>(helper, method);
    if (!size) log("call java " + name + " error, 0 ");
    return size.value_or(0);
}

}  // namespace

std::uint32_t StartAndroidTimer(std::uint32_t milliseconds) {
    log("no use TimerOffset start methodid");
    return std::uint32_t(host::call<std::int32_t>(timer, "setTimer", std::int32_t(milliseconds)).value_or(0));
}
void KillAndroidTimer(std::uint32_t id) {
    log("no use TimerOffset kill methodid");
    host::call(timer, "killTimer", std::int32_t(id));
}

std::string getSpecificPath(const std::string& method) {
    const std::string path = host::call<std::string>(folders, method).value_or("");
    log("writePath=" + path + ",metod=" + method);
    return path;
}
std::string getZDirWritablePath() {
    return getSpecificPath("getWritablePath");
}
std::string getZDirAppPath() {
    return getSpecificPath("getAppPath");
}
std::string getZDirCachePath() {
    return getSpecificPath("getCachePath");
}
std::string getZankDirLogPath() {
    return getSpecificPath("getLogPath");
}

std::string getAndroidVersionName() {
    const std::string version = host::call<std::string>(helper, "GetGameVersion").value_or("1.0.0");
    log("call java getVersionName:" + version, "ANDROID_LOG_DEBUG");
    return version;
}

std::string getAndroidIMEI() {
    const auto identifier = host::call<std::string>(helper, "GetDeviceIMEI");
    // It names the player's device, so it stays out of the log.
    log(identifier ? "call java getAndroid IMEI =: known" : "call java getAndroidIMEI error.default IME",
        "ANDROID_LOG_DEBUG");
    return identifier.value_or("000000000000001");
}

std::int32_t getAndroidScreenWidth() {
    return screenSize("GetScreenWidth", "getScreenWidth");
}
std::int32_t getAndroidScreenHeight() {
    return screenSize("GetScreenHeight", "getScreenHeight");
}

std::int32_t GetApnTypeFromJava() {
    return host::call<std::int32_t>(network, "getAPNType").value_or(5);
}
std::int32_t GetCarrierFromJava() {
    const std::int32_t carrier = host::call<std::int32_t>(network, "getCarrierType").value_or(0);
    return carrier >= 0 && carrier <= 4 ? carrier : 0;
}

void RequestPingHost(const std::string& address) {
    logUse("pingRoute");
    if (!host::call(network, "pingRoute", address)) host::deliver(network, "onPingResult", false);
}
void RequestCancelPingRoute() {
    logUse("cancelRoute");
    host::call(network, "cancelRoute");
}
void PingRoute(const std::string& address) {
    RequestPingHost(address);
}
void CancelPingRoute() {
    RequestCancelPingRoute();
}

void LoadAPNOffset(JNIEnv* env) {
    JavaVM* vm = nullptr;
    if (env && env->GetJavaVM(&vm) == JNI_OK)
        knowsNetworkMethods = host::JavaMachine::use(vm)->learnMethods(env, networkMethods);
}
void UnLoadAPNOffset(JNIEnv* env) {
    JavaVM* vm = nullptr;
    if (env && env->GetJavaVM(&vm) == JNI_OK && knowsNetworkMethods.exchange(false))
        host::JavaMachine::use(vm)->forgetMethods();
}
