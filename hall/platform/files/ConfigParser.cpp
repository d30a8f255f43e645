#include "hall/platform/files/ConfigParser.h"

#include <cstdlib>
#include <iostream>

#include "base/WholeFile.h"

namespace SorvGame {
namespace {

using namespace std::string_view_literals;

constexpr std::size_t kMaxSection = 33;
constexpr std::size_t kMaxKey = 257;
constexpr std::size_t kMaxValue = 255;

// Takes the bytes in front of the first of the stops, or all.
std::string_view TakeUntil(std::string_view& text, std::string_view stops) {
    const std::string_view taken = text.substr(0, text.find_first_of(stops));
    text.remove_prefix(taken.size());
    return taken;
}

void SkipAll(std::string_view& text, std::string_view skipped) {
    text.remove_prefix(std::min(text.find_first_not_of(skipped), text.size()));
}

// False when there is none.
bool SkipPast(std::string_view& text, std::string_view stops) {
    TakeUntil(text, stops);
    if (text.empty()) return false;
    text.remove_prefix(1);
    return true;
}

}  // namespace

bool NTMConfig::Open(const std::filesystem::path& file) {
    return Open(FileMemoryReadStream(file));
}
bool NTMConfig::OpenText(std::string_view text) {
    return Open(FileMemoryReadStream(text.data(), text.size()));
}
bool NTMConfig::Open(const FileMemoryReadStream& stream) {
    Close();
    return !stream.IsFailed() && Parse(stream);
}

void NTMConfig::Close() {
    sections_.clear();
    open_ = false;
}

// Line ends matter less than they seem to: a key that meets none of its own ends goes on in the next line,
// and so does the search for its "=".
bool NTMConfig::Parse(const FileMemoryReadStream& stream) {
    std::string_view text = stream.Rest(), section;
    for (;;) {
        SkipAll(text, "\0\xFF\n\r "sv);
        if (text.empty()) return open_ = true;

        if (text[0] == '#') {
            SkipPast(text, "\n");
        } else if (text[0] == '[') {
            text.remove_prefix(1);
            section = TakeUntil(text, "]");
            if (section.size() > kMaxSection || text.empty()) return false;
            SkipPast(text, "\n");
        } else {
            const std::string_view key = TakeUntil(text, "\t =");
            if (key.size() > kMaxKey || !SkipPast(text, "=")) return false;
            SkipAll(text, "\t ");
            const std::string_view value = TakeUntil(text, "\t \n\r");
            if (value.size() > kMaxValue) return false;
            SkipPast(text, "\n\r");
            Store(section, key, value);
        }
    }
}

std::string NTMConfig::Print() const {
    std::string text;
    for (const Section& section : sections_) {
        text += "[" + section.name + "]\n";
        for (const auto& [key, value] : section.pairs) text += key + "\t= " + value + "\n";
    }
    return text;
}

const NTMConfig::Section* NTMConfig::GetSection(std::string_view name) const {
    const auto found = std::ranges::find(sections_, name, &Section::name);
    return found == sections_.end() ? nullptr : &*found;
}

const std::string* NTMConfig::Find(std::string_view section, std::string_view key) const {
    const Section* in = GetSection(section);
    if (!in) return nullptr;
    const auto pair = std::ranges::find(in->pairs, key, &Pair::first);
    return pair == in->pairs.end() ? nullptr : &pair->second;
}

void NTMConfig::Store(std::string_view section, std::string_view key, std::string_view value) {
    if (section.empty() || key.empty() || value.empty()) return;

    auto in = std::ranges::find(sections_, section, &Section::name);
    if (in == sections_.end()) in = sections_.insert(in, {std::string(section), {}});
    auto pair = std::ranges::find(in->pairs, key, &Pair::first);
    if (pair == in->pairs.end()) pair = in->pairs.insert(pair, {std::string(key), {}});
    pair->second = value;
}

bool NTMConfig::GetString(std::string_view section, std::string_view key, std::string& out,
                          std::string_view fallback) const {
    const std::string* value = open_ ? Find(section, key) : nullptr;
    out = value ? *value : fallback;
    return value != nullptr;
}

bool NTMConfig::GetInteger(std::string_view section, std::string_view key, int& out, int fallback) const {
    std::string value;
    const bool found = GetString(section, key, value, "");
    out = found ? static_cast<int>(std::strtol(value.c_str(), nullptr, 10)) : fallback;
    return found;
}

bool NTMConfig::GetFloat(std::string_view section, std::string_view key, float& out, float fallback) const {
    std::string value;
    const bool found = GetString(section, key, value, "");
    out = found ? std::strtof(value.c_str(), nullptr) : fallback;
    return found;
}

bool NTMConfig::GetBoolean(std::string_view section, std::string_view key, bool& out, bool fallback) const {
    std::string value;
    const bool found = GetString(section, key, value, "");
    out = found ? value == "true" || value == "TRUE" || value == "True" : fallback;
    return found;
}

bool NTMConfig::WriteInteger(std::string_view section, std::string_view key, int value) {
    return WriteString(section, key, std::to_string(value));
}

bool NTMConfig::WriteFloat(std::string_view section, std::string_view key, float value) {
    return WriteString(section, key, std::to_string(value));
}

bool NTMConfig::WriteBoolean(std::string_view section, std::string_view key, bool value) {
    return WriteString(section, key, value ? "True" : "False");
}

bool NTMConfig::WriteString(std::string_view section, std::string_view key, std::string_view value) {
    NTMConfig alone, readBack;
    alone.Store(section, key, value);
    const std::string* read = readBack.OpenText(alone.Print()) ? readBack.Find(section, key) : nullptr;
    if (!read || *read != value) return false;
    Store(section, key, value);
    return true;
}

bool NTMConfig::Write(const std::filesystem::path& file) const {
    if (base::replaceFile(file, Print())) return true;
    std::cerr << "Can't Open %s file!" << file.string() << '\n';
    return false;
}

}  // namespace SorvGame
