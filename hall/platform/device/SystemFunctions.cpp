// The system API as functions with plain names, which a host in another language finds in the library: one for each
// static method of the app's Java class SorvHelper. A text goes into the caller's buffer, cut to fit and with a zero
// at its end; without one the buffer stays as it was.
#include <algorithm>
#include <cstring>
#include <mutex>
#include <set>

#include "hall/platform/device/SystemAPI.h"
#include "host/DeviceLog.h"
#include "host/Host.h"

namespace {

const SorvGame::ISystemAPI& phone() {
    return *GetSystemFactoryInstance()->GetSystemAPI();
}

void copy(const std::string& text, char* buffer, unsigned long size) {
    if (buffer && size > 0 && !text.empty()) buffer[text.copy(buffer, size - 1)] = '\0';
}

// Good until the process ends; null for an empty text.
const char* keep(const std::string& text) {
    static std::mutex lock;
    static std::set<std::string> kept;
    std::lock_guard guard(lock);
    return text.empty() ? nullptr : kept.insert(text).first->c_str();
}

std::pair<int, int> screen() {
    std::pair<int, int> size;
    phone().GetDeviceScreenSize(size.first, size.second);
    return size;
}

}  // namespace

#pragma GCC visibility push(default)
extern "C" {

std::int64_t GetCurrentTimeJni() {
    return std::int64_t(phone().GetCurrentTime());
}

int GetLaunchTypeJni() {
    return phone().GetLaunchType();
}
std::string GetHallChidJni() {
    return phone().GetHallChid();
}
std::string GetAccountJni() {
    return phone().GetAccount();
}
void GetMd5ByteArrayJni(char* buffer, unsigned long size, unsigned long& length) {
    const std::vector<std::uint8_t> bytes = phone().GetMd5ByteArray();
    length = buffer ? std::min<unsigned long>(size, bytes.size()) : 0;
    if (length > 0) std::memcpy(buffer, bytes.data(), length);
}
void NotifyHallLoginSuccJni() {
    phone().NotifyHallLoginSucc();
}

const char* GetRootPathJni() {
    return keep(phone().GetRootPath());
}
const char* GetPackageNameJni() {
    const auto name = host::call<std::string>("com/zankgame/SorvSDK/SorvHelper", "GetPackageName");
    if (!name) host::print(host::Priority::info, "libcorehelpjni", "call java getPackageNameJNI error");
    return keep(name.value_or(""));
}
void GetSaveFilePathJni(char* buffer, unsigned long size) {
    copy(phone().GetSaveFilePath(), buffer, size);
}
void RemoveFileJni(const char* path) {
    if (path) phone().RemoveFile(path);
}
void CleanApplicationDataJNI() {
    phone().CleanApplicationData();
}

void GetGameVersionJni(char* buffer, unsigned long size) {
    copy(phone().GetGameVersionString(), buffer, size);
}
void GetSystemVersionJni(char* buffer, unsigned long size) {
    copy(phone().GetSystemVersionString(), buffer, size);
}
void GetDeviceNameJni(char* buffer, unsigned long size) {
    copy(phone().GetDeviceName(), buffer, size);
}
void GetDeviceLangJni(char* buffer, unsigned long size) {
    copy(phone().GetDeviceLang(), buffer, size);
}
void GetDeviceIMEIJni(char* buffer, unsigned long size) {
    copy(phone().GetDeviceIMEI(), buffer, size);
}
void GetDeviceIMSIJni(char* buffer, unsigned long size) {
    copy(phone().GetDeviceIMSI(), buffer, size);
}
int GetScreenWidthJni() {
    return screen().first;
}
int GetScreenHeightJni() {
    return screen().second;
}

int GetAPNTypeJni() {
    return phone().GetAPNType();
}
std::string GetAPNTypeStrJni() {
    return phone().GetAPNTypeStr();
}
int GetNetWorkTypeJni() {
    return phone().GetNetWorkType();
}
void GetCarrierNameJni(char* buffer, unsigned long size) {
    copy(phone().GetTelephonyCarrierName(), buffer, size);
}
bool IsCanUseSDCardJni() {
    return phone().IsCanUseSDCard();
}
bool IsCanUseSIMCardJni() {
    return phone().IsCanUseSIMCard();
}

bool IsSupportVibrateJni() {
    return phone().IsSupportVibrate();
}
void PlayVibrateJni() {
    phone().PlayVibrate();
}
void OpenURLJni(const char* url) {
    if (url) phone().OpenURL(url);
}
void TerminateJni() {
    phone().Terminate();
}
}
#pragma GCC visibility pop
