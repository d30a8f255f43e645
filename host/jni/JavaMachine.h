// The phone's Java VM behind the seam of host/Host.h.
//
// The app's start-up code hands the VM over with `SetJavaVM` on a Java thread, and the class SorvHelper calls
// its native method `nativeInit`; from then on native code reaches every class of the app on every thread.
// The native methods that the Java side may call stand in Exports.cpp.
#pragma once

#include <jni.h>

#include <map>
#include <mutex>

#include "host/Host.h"

namespace host {

class JavaMachine : public Backend {
public:
    explicit JavaMachine(JavaVM* vm) : vm_(vm) {}

    // Puts the VM behind the seam, and keeps what is known of its classes when it stood there before.
    static std::shared_ptr<JavaMachine> use(JavaVM* vm);

    // A class of the app leads to the others: natively started threads can't find them by themselves.
    void learnLoader(JNIEnv* env, jclass ofApp);

    // A class of the app that must stand ready from the start on.
    void load(std::string_view name);

    // Looks static methods up now, so that no call of them has to. All, or none and false.
    bool learnMethods(JNIEnv* env, std::span<const Method> methods);
    void forgetMethods();

    std::optional<Value> call(const Method& method, std::span<const Value> arguments) override;

private:
    jclass find(JNIEnv* env, std::string_view name);
    jmethodID find(JNIEnv* env, jclass owner, const Method& method);

    JavaVM* vm_;
    std::mutex lock_;
    // Global references; like the VM they stay until the process ends.
    jobject loader_ = nullptr;
    std::map<std::string, jclass, std::less<>> classes_;
    std::map<std::string, jmethodID> methods_;
};

// The arguments of a native method, as the seam hands them on.
Value toValue(JNIEnv* env, jstring text);
inline Value toValue(JNIEnv*, jint number) {
    return std::int32_t(number);
}
inline Value toValue(JNIEnv*, jboolean truth) {
    return truth != JNI_FALSE;
}

}  // namespace host

extern "C" {
// What the app's start-up code calls; the three do the same, and null takes the VM away.
JNIEXPORT void SetJavaVM(JavaVM* vm);
JNIEXPORT void SetLibCoreHelpVMJni(JavaVM* vm);
JNIEXPORT void SetJavaVMForPlatform(JavaVM* vm);
JNIEXPORT extern JavaVM* gJavaVM;  // the one that was handed over last

// From the first to the second, calls about the network (PhoneFunctions.h) need not look their methods up.
JNIEXPORT void LoadAPNOffset(JNIEnv* env);
JNIEXPORT void UnLoadAPNOffset(JNIEnv* env);
}
