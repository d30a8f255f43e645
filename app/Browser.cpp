/*
 * Hands a web address to xdg-open as one argument of its own, and lets a detached thread learn how
 * that ended.
 */
#include "app/Browser.h"

#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <thread>

#include "engine/media/Http.h"

namespace app {

bool openInBrowser(const std::string& address, std::function<void()> failed) {
    constexpr int kNoBrowser = 3, kNotOpened = 4;  // as xdg-open ends then
    if (!engine::isWebAddress(address)) return false;
    std::string opener = "xdg-open", page = address;
    char* const words[] = {opener.data(), page.data(), nullptr};
    pid_t process = 0;
    if (posix_spawnp(&process, words[0], nullptr, nullptr, words, environ) != 0) return false;
    // waitpid blocks until the opener has ended, so it gets a thread: the caller returns at once,
    // and no zombie process is left.
    std::thread([process, failed = std::move(failed)] {
        int end = 0;
        waitpid(process, &end, 0);
        if (WIFEXITED(end) && (WEXITSTATUS(end) == kNoBrowser || WEXITSTATUS(end) == kNotOpened)) failed();
    }).detach();
    return true;
}

}  // namespace app
