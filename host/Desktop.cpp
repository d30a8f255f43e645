/*
 * Plays the phone's Java side on a desktop. Folders turns the settings and the environment into
 * paths and creates the writable ones. From these desktop fills a table with answers that are
 * fixed when it is built, so later changes to the environment do not show in it. startDesktop also
 * puts the table behind the seam, then reports the folders to the native side by deliver.
 */
#include <pwd.h>
#include <sys/utsname.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>

#include "host/FunctionTable.h"

namespace host {
namespace {

namespace fs = std::filesystem;

constexpr std::string_view helper = "com/zankgame/SorvSDK/SorvHelper";
constexpr std::string_view folders = "com/varnok/zgame/dir/ZKGDir";
constexpr std::string_view activity = "com/varnok/kwpt/PembaZIVO/ActivityMain";
constexpr std::string_view network = "com/varnok/zgame/apn/NetworkTypeTranlate";

// Who has no home gets a folder of his own, and is told.
fs::path homeOfNobody() {
    // mkdtemp writes the name it chose over the six X, so the string must be writable and is
    // itself the result.
    std::string folder = (fs::temp_directory_path() / "zozuv-XXXXXX").string();
    if (!mkdtemp(folder.data())) folder.clear();
    std::fprintf(stderr, "You have no home folder, so nothing of yours is kept. HOME can name one.\n");
    return folder;
}

fs::path home() {
    // A relative HOME is passed over, as it would depend on the working directory; the user
    // database is asked next.
    if (const char* set = std::getenv("HOME"); set && fs::path(set).is_absolute()) return set;
    if (const passwd* user = getpwuid(getuid())) return user->pw_dir;
    // Made once per process: data and cache ask separately, and startDesktop works out the folders
    // twice. Without the static each time would give another folder and repeat the message.
    static const fs::path folder = homeOfNobody();
    return folder;
}

// The game's part of a folder of the user: as the environment says, or at its usual place below the home folder.
fs::path userFolder(const char* variable, const char* usual) {
    const char* set = std::getenv(variable);
    if (set && fs::path(set).is_absolute()) return fs::path(set) / "zozuv";
    // With the home /home/a and ".local/share" this gives /home/a/.local/share/zozuv.
    return home() / usual / "zozuv";
}

// The phone's folders: `files` lies below `root`, and logs go where the system may clean up.
struct Folders {
    // Members are set in the order of their declaration, not of this list: files needs root, and
    // resources may need files, so root, files, cache, resources must stay in that order.
    explicit Folders(const Desktop& desktop)
        : root(desktop.folder.empty() ? userFolder("XDG_DATA_HOME", ".local/share") : desktop.folder),
          files(root / "files"),
          cache(desktop.folder.empty() ? userFolder("XDG_CACHE_HOME", ".cache") : root / "cache"),
          resources(desktop.resources.empty() ? files : desktop.resources) {
        // A folder that cannot be made does not stop the start; its path is handed out all the
        // same.
        std::error_code ignored;
        fs::create_directories(files, ignored);
        fs::create_directories(cache, ignored);
    }

    fs::path root, files, cache, resources;
};

// The folder class hands out paths to which a file name is added as it is.
std::string open(const fs::path& folder) {
    // Appending an empty name adds the closing separator: "/a/files" becomes "/a/files/".
    return (folder / "").string();
}

std::string language() {
    // The first variable that is set and not empty decides. "de_DE.UTF-8" gives "de", and a value
    // without any of the separators is taken whole.
    for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        const char* value = std::getenv(variable);
        if (value && *value)
            return std::string(value).substr(0, std::string_view(value).find_first_of("_.@"));
    }
    return "zh";
}

}  // namespace

std::shared_ptr<FunctionTable> desktop(const Desktop& desktop) {
    const Folders paths(desktop);
    auto table = std::make_shared<FunctionTable>();

    const auto text = [&](std::string_view owner, std::string_view name, std::string answer) {
        // The answer is captured by copy, since the table outlives this function. The lambda's
        // std::string result makes the signature "()Ljava/lang/String;".
        table->add(owner, name, [answer] { return answer; });
    };
    const auto number = [&](std::string_view owner, std::string_view name, std::int32_t answer) {
        table->add(owner, name, [answer] { return answer; });
    };

    // Starts zeroed, so the texts below are empty if uname fails.
    utsname system{};
    uname(&system);
    text(helper, "GetGameVersion", desktop.version);
    text(helper, "GetSystemVersion", system.release);
    text(helper, "GetDeviceName", std::string(system.sysname) + " " + system.machine);
    text(helper, "getCurrentLanguage", language());
    number(helper, "GetScreenWidth", desktop.screenWidth);
    number(helper, "GetScreenHeight", desktop.screenHeight);
    number(helper, "GetAPNType", 8);  // Wi-Fi, in a code of its own
    text(helper, "GetAPNTypeStr", "Wifi");
    number(network, "getAPNType", 1);
    table->add(helper, "IsSupportVibrate", [] { return false; });
    // The reference is stripped for the signature, which is "(Ljava/lang/String;)V". A file that
    // is missing or cannot be removed goes unreported.
    table->add(helper, "RemoveFile", [](const std::string& path) {
        std::error_code ignored;
        fs::remove(path, ignored);
    });

    // These paths go out without a closing separator, unlike those of the folder class below.
    text(helper, "GetRootPath", paths.root);
    text(helper, "GetSaveFilePath", paths.files);
    text(activity, "getFilesPath", paths.files);
    text(activity, "getSDCardDirectory", paths.files);
    text(folders, "getAppPath", open(paths.resources));
    text(folders, "getWritablePath", open(paths.files));
    text(folders, "getCachePath", open(paths.cache));
    text(folders, "getLogPath", open(paths.cache));
    return table;
}

std::shared_ptr<FunctionTable> startDesktop(const Desktop& settings) {
    const Folders paths(settings);
    const auto table = desktop(settings);
    // Must come before the deliveries: a native function that they run may call back through the
    // seam and then finds the table.
    use(table);
    deliver(folders, "setAppPath", open(paths.resources));
    deliver(folders, "setWritablePath", open(paths.files));
    deliver(folders, "setCachePath", open(paths.cache));
    deliver(folders, "setSDPath", open(paths.files));
    // Comes last, so that a listener registered by now has been given the paths first. If none is
    // registered yet, the seam keeps the latest call of each name for it.
    deliver(folders, "notifySDState", true);
    return table;
}

}  // namespace host
