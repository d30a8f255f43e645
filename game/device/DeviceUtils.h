// The player's device, as screens and models see it: its clock, the game's own files, and what its Java side
// offers.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace game::Utils {

double GetCurrentTime();                       // seconds since 1970
std::string getLocalTime(const char* format);  // as strftime writes it; empty when longer than 122 bytes

// Makes a folder for the game's own files, and answers its path with "/" at its end.
std::string getWriteAbleDir(std::string_view name);
// Keeps a picture as NAME.png and answers its path; empty when it can't, or the name would lead elsewhere.
std::string saveImage(std::string_view bytes, std::string_view name);

std::string getDocumentPath();  // all of the game's own files lie below it
std::string getSDCardDirectory();
std::string getExternalDirectory();
bool isSDCardFileExist(std::string_view name);

std::string getDeviceName();  // these two are empty when the device doesn't tell
std::string getSystemVersion();
void OpenUrl(std::string_view address);  // in the browser; web pages only

std::int32_t getGameChannel();          // the shop that the app comes from
void updateApp(std::string_view text);  // the app tells the player what is new

// Empty when the device has no way to encrypt it: then it must not be sent at all.
std::string EncryptLoginInfo(std::string_view text, std::string_view label, std::string_view key);

}  // namespace game::Utils
