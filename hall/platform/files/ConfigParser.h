// Small settings files: sections in square brackets, and in each section lines of a key, "=" and a value.
//
//     NTMConfig config;
//     if (config.Open(path)) config.GetInteger("Common", "MaxRetry", retries, 3);
//
//     config.Close();                                  // or to write one
//     config.WriteInteger("App", "Channel", 1003);
//     config.Write(path);
//
// A value is one word: it ends at the first blank, and so does a key. "#" starts a comment line. Names
// compare exactly. The first 33 bytes are enough for a section name, 257 for a key, 255 for a value: a file
// with longer ones does not open.
#pragma once

#include <filesystem>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "hall/platform/files/FileMemoryReadStream.h"

namespace SorvGame {

class NTMConfig {
public:
    using Pair = std::pair<std::string, std::string>;
    struct Section {
        std::string name;
        std::vector<Pair> pairs;
    };

    bool Open(const std::filesystem::path& file);
    bool OpenText(std::string_view text);
    bool Parse(const FileMemoryReadStream& stream);  // adds what it has to what is there
    bool IsOpen() const { return open_; }
    void Close();

    int SizeSection() const { return static_cast<int>(sections_.size()); }
    int SizeKeyNode(std::string_view) const { return 0; }  // GetSection has the pairs themselves
    const Section* GetSection(std::string_view name) const;

    // Each gives whether the pair is there; if not, the result is the default. Numbers are read as far as
    // they go.
    bool GetInteger(std::string_view section, std::string_view key, int& out, int fallback) const;
    bool GetFloat(std::string_view section, std::string_view key, float& out, float fallback) const;
    bool GetBoolean(std::string_view section, std::string_view key, bool& out, bool fallback) const;
    bool GetString(std::string_view section, std::string_view key, std::string& out,
                   std::string_view fallback) const;

    // False, and nothing stored, for what could not be read back from a file.
    bool WriteInteger(std::string_view section, std::string_view key, int value);
    bool WriteFloat(std::string_view section, std::string_view key, float value);
    bool WriteBoolean(std::string_view section, std::string_view key, bool value);
    bool WriteString(std::string_view section, std::string_view key, std::string_view value);

    // Puts all pairs into the file, which keeps its old content until the new one is complete.
    bool Write(const std::filesystem::path& file) const;

private:
    bool Open(const FileMemoryReadStream& stream);
    std::string Print() const;
    const std::string* Find(std::string_view section, std::string_view key) const;
    void Store(std::string_view section, std::string_view key, std::string_view value);

    std::vector<Section> sections_;
    bool open_ = false;
};

}  // namespace SorvGame
