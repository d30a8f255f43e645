#include "host/jni/JavaMachine.h"

#include <algorithm>

#include "base/Single.h"
#include "host/DeviceLog.h"

namespace host {
namespace {

constexpr std::string_view tag = "libcorehelpjni";

// Detaches the thread when it ends: a VM doesn't survive a thread that ends attached.
struct Attachment {
    ~Attachment() {
        if (vm) vm->DetachCurrentThread();
    }
    JavaVM* vm = nullptr;
};

JNIEnv* environmentOf(JavaVM* vm) {
    void* env = nullptr;
    if (vm->GetEnv(&env, JNI_VERSION_1_4) == JNI_OK) return static_cast<JNIEnv*>(env);
#ifdef __ANDROID__
    const jint status = vm->AttachCurrentThread(reinterpret_cast<JNIEnv**>(&env), nullptr);
#else
    const jint status = vm->AttachCurrentThread(&env, nullptr);
#endif
    if (status != JNI_OK) return nullptr;
    thread_local Attachment attachment;
    attachment.vm = vm;
    return static_cast<JNIEnv*>(env);
}

// Drops every local reference made while it lives.
class LocalFrame {
public:
    LocalFrame(JNIEnv* env, std::size_t references)
        : env_(env), open_(env->PushLocalFrame(jint(references)) == 0) {}
    ~LocalFrame() {
        if (open_) env_->PopLocalFrame(nullptr);
    }
    LocalFrame(const LocalFrame&) = delete;
    explicit operator bool() const { return open_; }

private:
    JNIEnv* env_;
    bool open_;
};

// Whether the step before threw. The exception is dropped: with one pending, the next step would end the
// process.
bool threw(JNIEnv* env) {
    if (!env->ExceptionCheck()) return false;
    env->ExceptionClear();
    return true;
}

// Texts cross as UTF-8 bytes. JNI's own text functions use a variant of it that garbles emoji.
Bytes read(JNIEnv* env, jbyteArray array) {
    Bytes bytes(env->GetArrayLength(array));
    env->GetByteArrayRegion(array, 0, jsize(bytes.size()), reinterpret_cast<jbyte*>(bytes.data()));
    return bytes;
}

jbyteArray toJava(JNIEnv* env, const void* data, std::size_t size) {
    jbyteArray array = env->NewByteArray(jsize(size));
    if (threw(env) || !array) return nullptr;
    env->SetByteArrayRegion(array, 0, jsize(size), static_cast<const jbyte*>(data));
    return array;
}

jstring toJava(JNIEnv* env, const std::string& text) {
    jbyteArray bytes = toJava(env, text.data(), text.size());
    if (!bytes) return nullptr;
    jclass type = env->FindClass("java/lang/String");
    jmethodID make = env->GetMethodID(type, "<init>", "([BLjava/lang/String;)V");
    jobject made = env->NewObject(type, make, bytes, env->NewStringUTF("UTF-8"));
    return threw(env) ? nullptr : static_cast<jstring>(made);
}

struct ToJava {
    JNIEnv* env;
    jvalue operator()(std::monostate) const { return {.l = nullptr}; }
    jvalue operator()(bool value) const { return {.z = jboolean(value)}; }
    jvalue operator()(std::int32_t value) const { return {.i = value}; }
    jvalue operator()(std::int64_t value) const { return {.j = value}; }
    jvalue operator()(float value) const { return {.f = value}; }
    jvalue operator()(double value) const { return {.d = value}; }
    jvalue operator()(const std::string& value) const { return {.l = toJava(env, value)}; }
    jvalue operator()(const Bytes& value) const { return {.l = toJava(env, value.data(), value.size())}; }
};

std::string nameOf(const Method& method) {
    return std::string(method.owner).append("/").append(method.name).append(method.signature);
}

// The method's answer, by the result type at the end of its signature.
Value ask(JNIEnv* env, jclass owner, jmethodID method, std::string_view result, const jvalue* arguments) {
    switch (result.front()) {
        case 'Z':
            return env->CallStaticBooleanMethodA(owner, method, arguments) != JNI_FALSE;
        case 'I':
            return std::int32_t(env->CallStaticIntMethodA(owner, method, arguments));
        case 'J':
            return std::int64_t(env->CallStaticLongMethodA(owner, method, arguments));
        case 'F':
            return env->CallStaticFloatMethodA(owner, method, arguments);
        case 'D':
            return env->CallStaticDoubleMethodA(owner, method, arguments);
        case 'V':
            env->CallStaticVoidMethodA(owner, method, arguments);
            return {};
    }
    jobject object = env->CallStaticObjectMethodA(owner, method, arguments);
    if (env->ExceptionCheck() || !object) return {};
    if (result.front() == '[') return read(env, static_cast<jbyteArray>(object));
    return toValue(env, static_cast<jstring>(object));
}

}  // namespace

Value toValue(JNIEnv* env, jstring text) {
    if (!text) return {};
    jmethodID encode =
        env->GetMethodID(env->FindClass("java/lang/String"), "getBytes", "(Ljava/lang/String;)[B");
    jobject encoded = env->CallObjectMethod(text, encode, env->NewStringUTF("UTF-8"));
    if (threw(env)) return {};
    const Bytes bytes = read(env, static_cast<jbyteArray>(encoded));
    return std::string(bytes.begin(), bytes.end());
}

std::shared_ptr<JavaMachine> JavaMachine::use(JavaVM* vm) {
    struct Known {
        std::mutex lock;
        std::shared_ptr<JavaMachine> machine;
    };
    auto& [lock, machine] = base::single<Known>();
    std::lock_guard guard(lock);
    if (!machine || machine->vm_ != vm) machine = std::make_shared<JavaMachine>(vm);
    host::use(machine);
    return machine;
}

void JavaMachine::learnLoader(JNIEnv* env, jclass ofApp) {
    jmethodID loaderOf =
        env->GetMethodID(env->GetObjectClass(ofApp), "getClassLoader", "()Ljava/lang/ClassLoader;");
    jobject loader = env->CallObjectMethod(ofApp, loaderOf);
    if (threw(env) || !loader) return;
    std::lock_guard guard(lock_);
    if (!loader_) loader_ = env->NewGlobalRef(loader);
}

void JavaMachine::load(std::string_view name) {
    JNIEnv* env = environmentOf(vm_);
    if (!env) return;
    const LocalFrame frame(env, 16);
    find(env, name);
}

jclass JavaMachine::find(JNIEnv* env, std::string_view name) {
    std::lock_guard guard(lock_);
    if (const auto known = classes_.find(name); known != classes_.end()) return known->second;

    std::string path(name);
    jobject found = nullptr;
    if (loader_) {
        std::ranges::replace(path, '/', '.');
        jmethodID load = env->GetMethodID(env->GetObjectClass(loader_), "loadClass",
                                          "(Ljava/lang/String;)Ljava/lang/Class;");
        found = env->CallObjectMethod(loader_, load, toJava(env, path));
    } else {
        found = env->FindClass(path.c_str());
    }
    if (threw(env) || !found) return nullptr;
    return classes_[std::string(name)] = static_cast<jclass>(env->NewGlobalRef(found));
}

jmethodID JavaMachine::find(JNIEnv* env, jclass owner, const Method& method) {
    {
        std::lock_guard guard(lock_);
        if (const auto known = methods_.find(nameOf(method)); known != methods_.end()) return known->second;
    }
    return env->GetStaticMethodID(owner, std::string(method.name).c_str(),
                                  std::string(method.signature).c_str());
}

bool JavaMachine::learnMethods(JNIEnv* env, std::span<const Method> methods) {
    const LocalFrame frame(env, 16);
    std::map<std::string, jmethodID> found;
    for (const Method& method : methods) {
        jclass owner = find(env, method.owner);
        jmethodID id = owner ? find(env, owner, method) : nullptr;
        if (threw(env) || !id) return false;
        found[nameOf(method)] = id;
    }
    std::lock_guard guard(lock_);
    methods_.merge(found);
    return true;
}

void JavaMachine::forgetMethods() {
    std::lock_guard guard(lock_);
    methods_.clear();
}

std::optional<Value> JavaMachine::call(const Method& method, std::span<const Value> arguments) {
    JNIEnv* env = environmentOf(vm_);
    if (!env) {
        print(Priority::debug, tag, "Failed to get the environment using AttachCurrentThread()");
        return std::nullopt;
    }
    const LocalFrame frame(env, 16 + 4 * arguments.size());
    if (threw(env) || !frame) return std::nullopt;

    jclass owner = find(env, method.owner);
    jmethodID id = owner ? find(env, owner, method) : nullptr;
    if (threw(env) || !id) {
        print(Priority::debug, tag, "Failed to find static method id of " + std::string(method.name));
        return std::nullopt;
    }

    std::vector<jvalue> values;
    for (const Value& argument : arguments) values.push_back(std::visit(ToJava{env}, argument));
    const std::string_view result = method.signature.substr(method.signature.find(')') + 1);
    Value answer = ask(env, owner, id, result, values.data());
    if (threw(env)) return std::nullopt;
    return answer;
}

}  // namespace host
