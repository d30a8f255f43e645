/*
 * Passes each question on to whoever can answer it: the clock, the engine's files, the system
 * interface, or the app's Java side through `host::call`. Where the Java side gives no answer, a
 * fixed value takes its place, so callers get a plain value and no error. Files and folders are
 * made below the engine's writable folder.
 */
#include "game/device/DeviceUtils.h"

#include "clocks/Clocks.h"
#include "engine/assets/Files.h"
#include "engine/media/Device.h"
#include "hall/platform/device/SystemAPI.h"
#include "host/Host.h"

namespace game {
namespace {

constexpr std::string_view kActivity = "com/varnok/kwpt/PembaZIVO/ActivityMain";

// Names of pictures come from addresses that others write.
bool isPlainName(std::string_view name) {
    // The length is given because the text ends in a zero that belongs to the set; without it the
    // zero would be lost.
    constexpr std::string_view leadsElsewhere("/\\\0", 3);
    // Two dots are refused anywhere in the name, so "a..b" is turned down as well.
    return !name.empty() && name.find_first_of(leadsElsewhere) == name.npos && name.find("..") == name.npos;
}

}  // namespace

double Utils::GetCurrentTime() {
    // Divided as a double to keep the fraction: 1700000000250 gives 1700000000.25.
    return double(clocks::milliseconds()) / 1000;
}

std::string Utils::getLocalTime(const char* format) {
    const std::tm now = clocks::local();
    char text[123];
    // When the text and its closing zero don't fit, `strftime` answers 0. That becomes the length,
    // so the result is empty and not cut off.
    return {text, std::strftime(text, sizeof(text), format, &now)};
}

std::string Utils::getWriteAbleDir(std::string_view name) {
    const std::string folder = engine::files().writable() + std::string(name) + "/";
    engine::files().makeFolder(folder);
    return folder;
}

std::string Utils::saveImage(std::string_view bytes, std::string_view name) {
    if (!isPlainName(name)) return {};
    const std::string path = engine::files().writable() + std::string(name) + ".png";
    const bool isKept = engine::files().write(path, bytes, base::Disk::DontWait);  // it can be loaded anew
    // The path is answered only when the write succeeded, so a path that isn't empty can be taken
    // as success.
    return isKept ? path : std::string();
}

std::string Utils::getDocumentPath() {
    return engine::files().writable();
}
std::string Utils::getSDCardDirectory() {
    return host::call<std::string>(kActivity, "getSDCardDirectory").value_or("");
}
std::string Utils::getExternalDirectory() {
    return host::call<std::string>(kActivity, "getFilesPath").value_or("");
}
bool Utils::isSDCardFileExist(std::string_view name) {
    return engine::files().exists(getSDCardDirectory() + "/" + std::string(name));
}

std::string Utils::getDeviceName() {
    return GetSystemFactoryInstance()->GetSystemAPI()->GetDeviceName();
}
std::string Utils::getSystemVersion() {
    return GetSystemFactoryInstance()->GetSystemAPI()->GetSystemVersionString();
}
void Utils::OpenUrl(std::string_view address) {
    engine::device().openAddress(address);
}

std::int32_t Utils::getGameChannel() {
    // Answered when the Java side names no channel.
    constexpr std::int32_t kUnknown = 1003;
    return host::call<std::int32_t>(kActivity, "getChannel").value_or(kUnknown);
}
void Utils::updateApp(std::string_view text) {
    // The result is dropped, so the caller doesn't learn whether the player saw the text.
    host::call(kActivity, "showUpdateInfo", text);
}

std::string Utils::EncryptLoginInfo(std::string_view text, std::string_view label, std::string_view key) {
    // Never falls back to the plain text; an empty answer is the only sign of failure.
    return host::call<std::string>(kActivity, "encryptUserData", text, label, key).value_or("");
}

}  // namespace game
