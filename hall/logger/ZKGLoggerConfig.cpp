/*
 * Reads the settings document by position, laying its values over those the object already has,
 * and keeps document and digest as two files in the log folder. Parse steps to the first section
 * below the root for the log settings, then to the second for the session key or the record
 * settings. Small readers do one element each and lean on eachElement, which leaves the parser
 * where it found it.
 */
#include "hall/logger/ZKGLoggerConfig.h"

#include <algorithm>
#include <cstdlib>
#include <limits>

#include "base/WholeFile.h"
#include "hall/logger/LogFiles.h"
#include "hall/platform/files/XMLParser.h"

namespace ZKGLoggerSystem {
namespace {

using SorvGame::CTXMLParser;

// The server writes the session key with these two characters exchanged.
constexpr std::size_t kExchanged[] = {3, 12};

// The place of a letter is its level number: O is 0, D is 3.
constexpr std::string_view kLetters = "OTID";

struct Number {
    std::string_view name;
    int ZKGLoggerConfig::*field;
};
// CacheCapacity stands in both tables but leads to different fields; the section decides which
// table is searched.
constexpr Number kLogNumbers[] = {
    {"FlushInterval", &ZKGLoggerConfig::flushInterval},
    {"HelloInterval", &ZKGLoggerConfig::helloInterval},
    {"OutOfDate", &ZKGLoggerConfig::expiryDays},
    {"CacheCapacity", &ZKGLoggerConfig::logCacheCapacity},
};
constexpr Number kRecordNumbers[] = {
    {"CacheCapacity", &ZKGLoggerConfig::recordCacheCapacity},
    {"ExtraCacheCapacity", &ZKGLoggerConfig::recordExtraCacheCapacity},
};

// strtoll skips leading blanks and stops at the first character that is no digit: " 7 days" gives
// 7, "many" gives 0. What is too large ends at the limit of the type, so for int
// 99999999999999999999 becomes 2147483647.
template <class Type>
Type limited(const std::string& text) {
    using Limits = std::numeric_limits<Type>;
    return std::clamp<long long>(std::strtoll(text.c_str(), nullptr, 10), Limits::min(), Limits::max());
}

void readNumber(ZKGLoggerConfig& config, std::span<const Number> numbers, std::string_view name,
                const std::string& text) {
    auto number = std::ranges::find(numbers, name, &Number::name);
    if (number == numbers.end()) return;
    const int value = limited<int>(text);
    // The largest int is what limited() makes of an overflow, so it counts as useless, like 0 and
    // negative numbers. The default comes from a fresh object, not from the value held so far.
    const bool useful = value >= 1 && value < std::numeric_limits<int>::max();
    config.*number->field = useful ? value : ZKGLoggerConfig().*number->field;
}

// Calls `use` with the name and text of each element below the current one.
template <class Use>
void eachElement(CTXMLParser& xml, Use use) {
    xml.IntoElem();
    while (xml.FindElem()) use(*xml.GetTagName(), xml.GetData().value_or(""));
    // Must match IntoElem, or the loop of the caller would go on one level too deep.
    xml.OutOfElem();
}

void readUpload(ZKGLoggerConfig& config, CTXMLParser& xml) {
    eachElement(xml, [&](const std::string& name, const std::string& text) {
        if (name == "Strategy" && !text.empty()) config.uploadStrategy = text;
        if (name == "Param") config.uploadParam = limited<std::uint32_t>(text);
        if (name == "Expired") config.uploadExpired = limited<std::uint32_t>(text);
    });
}

void readModules(ZKGLoggerConfig& config, CTXMLParser& xml) {
    // Each ModuleSet replaces the one before, also one from an earlier document; an empty one
    // leaves no modules.
    config.moduleSet.clear();
    eachElement(xml, [&](const std::string&, const std::string& text) {
        if (!text.empty()) config.moduleSet.insert(text);
    });
}

void readLog(ZKGLoggerConfig& config, CTXMLParser& xml) {
    eachElement(xml, [&](const std::string& name, const std::string& text) {
        if (name == "Level") config.level = text;
        if (name == "ModuleSet") readModules(config, xml);
        if (name == "Upload") readUpload(config, xml);
        readNumber(config, kLogNumbers, name, text);
    });
}

void readRecord(ZKGLoggerConfig& config, CTXMLParser& xml) {
    eachElement(xml, [&](const std::string& name, const std::string& text) {
        if (name == "Switch") config.recordSwitch = limited<int>(text) != 0;
        readNumber(config, kRecordNumbers, name, text);
    });
}

void readSessionKey(ZKGLoggerConfig& config, std::string key) {
    // The higher index is 12, so a key needs at least 13 characters. A shorter one is passed over
    // and the former key stays.
    if (key.size() <= std::ranges::max(kExchanged)) return;
    std::swap(key[kExchanged[0]], key[kExchanged[1]]);
    config.sessionKey = key;
}

std::string digestPath() {
    return LogFiles::folder() + "LogConfig.md5";
}

}  // namespace

std::string ZKGLoggerConfig::path() {
    return LogFiles::folder() + "LogConfig.xml";
}

int ZKGLoggerConfig::levelNumber() const {
    const auto number = level.size() == 1 ? kLetters.find(level) : kLetters.npos;
    return number == kLetters.npos ? 0 : int(number);
}

bool ZKGLoggerConfig::Parse(std::string_view document) {
    CTXMLParser xml;
    // All these steps come before the first field is touched, which is why a refused document
    // changes nothing.
    if (!xml.LoadText(document) || !xml.FindElem() || !xml.IntoElem() || !xml.FindElem()) return false;
    readLog(*this, xml);
    if (!xml.FindElem()) return true;
    if (xml.GetTagName() == "SKey") readSessionKey(*this, xml.GetData().value_or(""));
    // Runs after an SKey, too: one that holds just text has no elements below it, so nothing is
    // changed.
    readRecord(*this, xml);
    return true;
}

bool ZKGLoggerConfig::Load() {
    const auto document = base::readFile(path());
    const bool parsed = document && Parse(*document);
    const auto stored = base::readFile(digestPath());
    // A digest file of another length is ignored, and the result then depends on the document
    // alone.
    if (!stored || stored->size() != digest.size()) return parsed;
    std::ranges::copy(*stored, digest.begin());
    return true;
}

bool ZKGLoggerConfig::Save(std::string_view document, const Digest& newDigest) {
    // The document goes first. If it cannot be written, the digest is left alone and does not
    // describe a text that is not on disk.
    if (!base::replaceFile(path(), document)) return false;
    if (base::replaceFile(digestPath(), {reinterpret_cast<const char*>(newDigest.data()), newDigest.size()}))
        digest = newDigest;
    return true;
}

}  // namespace ZKGLoggerSystem
