// Stored dictionaries: settings, formations, small tables. A property list in XML:
//
//     <plist version="1.0"><dict>
//       <key>soundValue</key><integer>41</integer>
//       <key>names</key><array><string>红</string><string>蓝</string></array>
//     </dict></plist>
//
//     Value settings = DictFile::read(files().writable() + "settings");   // empty when missing or broken
//     settings.at("soundValue") = 41;
//     if (!DictFile::write(files().writable() + "settings", settings)) ...
#pragma once

#include <string>
#include <string_view>

#include "engine/base/Value.h"

namespace engine {

struct DictFile {
    static Value read(std::string_view name);
    static Value parse(std::string_view xml);
    // Replaces the whole file. Bytes that no XML can hold are stored as "?".
    static bool write(const std::string& path, const Value& value);
    static std::string print(const Value& value);
};

}  // namespace engine
