// The client as a phone starts it: the app's Java side names its folders, the system may take the graphics context while
// the app is away, and the window is as large as the screen, whatever the program asks for. Java stands here as a table of
// functions: host.jni.test has a real machine, which doesn't bear the sanitizers.
#include <SDL.h>
#include <SDL_main.h>
#include <dlfcn.h>
#include <jni.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <deque>
#include <filesystem>
#include <set>
#include <string>
#include <vector>

extern "C" {
void SetJavaVM(JavaVM* vm);
void Java_com_varnok_zgame_dir_ZKGDir_setAppPath(JNIEnv* env, jobject self, jstring path);
}

namespace {

namespace fs = std::filesystem;

// --- Java: whatever it is asked for is a text

std::deque<std::string> texts;
std::string saveFilePath;

jobject object(std::string text) {
    return reinterpret_cast<jobject>(&texts.emplace_back(std::move(text)));
}
const std::string& textOf(jobject object) {
    return *reinterpret_cast<const std::string*>(object);
}

JNIEnv* java() {
    static JNINativeInterface_ functions{};
    static JNIEnv env{&functions};
    functions.FindClass = [](JNIEnv*, const char* name) { return static_cast<jclass>(object(name)); };
    functions.NewStringUTF = [](JNIEnv*, const char* text) { return static_cast<jstring>(object(text)); };
    functions.NewGlobalRef = [](JNIEnv*, jobject one) { return one; };
    functions.GetMethodID = [](JNIEnv*, jclass, const char* name, const char*) {
        return reinterpret_cast<jmethodID>(object(name));
    };
    functions.GetStaticMethodID = [](JNIEnv*, jclass, const char* name, const char*) {
        return name == std::string("GetSaveFilePath") ? reinterpret_cast<jmethodID>(object(name)) : nullptr;
    };
    functions.CallObjectMethodV = [](JNIEnv*, jobject text, jmethodID, va_list) {
        return text;
    };  // its bytes
    functions.CallStaticObjectMethodA = [](JNIEnv*, jclass, jmethodID, const jvalue*) {
        return object(saveFilePath);
    };
    functions.GetArrayLength = [](JNIEnv*, jarray bytes) { return jsize(textOf(bytes).size()); };
    functions.GetByteArrayRegion = [](JNIEnv*, jbyteArray bytes, jsize from, jsize length, jbyte* to) {
        textOf(bytes).copy(reinterpret_cast<char*>(to), std::size_t(length), std::size_t(from));
    };
    functions.PushLocalFrame = [](JNIEnv*, jint) { return JNI_OK; };
    functions.PopLocalFrame = [](JNIEnv*, jobject) -> jobject { return nullptr; };
    functions.ExceptionCheck = [](JNIEnv*) -> jboolean { return JNI_FALSE; };
    functions.ExceptionClear = [](JNIEnv*) {};
    return &env;
}

JavaVM* machine() {
    static JNIInvokeInterface_ functions{};
    static JavaVM vm{&functions};
    functions.GetEnv = [](JavaVM*, void** env, jint) {
        *env = java();
        return JNI_OK;
    };
    return &vm;
}

// --- what the player sees, and when the phone does what

int faults = 0, renderers = 0;

void expect(bool holds, const char* what) {
    if (holds) return;
    std::printf("not so: %s\n", what);
    ++faults;
}

std::size_t coloursOn(SDL_Renderer* renderer) {
    int width = 0, height = 0;
    SDL_GetRendererOutputSize(renderer, &width, &height);
    std::vector<Uint32> pixels(std::size_t(width) * std::size_t(height));
    SDL_RenderReadPixels(renderer, nullptr, SDL_PIXELFORMAT_ARGB8888, pixels.data(), width * 4);
    return std::set(pixels.begin(), pixels.end()).size();
}

void push(SDL_EventType type) {
    SDL_Event event{};
    event.type = type;
    SDL_PushEvent(&event);
}

void see(SDL_Renderer* renderer) {
    constexpr int kSplash = 30, kBack = kSplash + 10;  // frames
    constexpr std::size_t kDrawn = 500;  // colours; without its picture the splash has a handful
    static int frame = 0;
    if (++frame == kSplash) {
        expect(coloursOn(renderer) > kDrawn, "the pictures lie where the app has said");
        renderers = 0;
        push(SDL_RENDER_DEVICE_RESET);
    }
    if (frame == kBack) {
        expect(renderers == 1, "a lost context is made anew");
        expect(coloursOn(renderer) > kDrawn, "and shows the same");
        push(SDL_QUIT);
    }
}

template <class Function>
Function* systems(const char* name) {
    return reinterpret_cast<Function*>(dlsym(RTLD_NEXT, name));
}

}  // namespace

// In the place of the system's own, which they call.
extern "C" SDL_Renderer* SDL_CreateRenderer(SDL_Window* window, int index, Uint32 flags) {
    ++renderers;
    return systems<decltype(SDL_CreateRenderer)>("SDL_CreateRenderer")(window, index, flags);
}
extern "C" void SDL_RenderPresent(SDL_Renderer* renderer) {
    see(renderer);
    systems<decltype(SDL_RenderPresent)>("SDL_RenderPresent")(renderer);
}

int main(int, char** words) {
    const fs::path folder = fs::temp_directory_path() / ("zozuv-应用-" + std::to_string(getpid()));
    fs::create_directories(folder);
    fs::create_directory_symlink(ASSETS, folder / "packaged");
    saveFilePath = folder / "files";
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    setenv("SDL_AUDIODRIVER", "dummy", 1);

    SetJavaVM(machine());
    const jobject packaged = object((folder / "packaged/").string());
    Java_com_varnok_zgame_dir_ZKGDir_setAppPath(java(), nullptr, static_cast<jstring>(packaged));
    char* own[] = {words[0], nullptr};
    expect(SDL_main(1, own) == EXIT_SUCCESS, "it ends when the app wants it");
    expect(fs::exists(saveFilePath), "what is the player's lies where the app has said");
    fs::remove_all(folder);
    return faults;
}
