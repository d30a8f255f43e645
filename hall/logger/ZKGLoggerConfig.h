// The settings of the logging service. The logging server sends them as a document, which lies in the log
// folder, with its digest beside it:
//
//     <Config>
//       <Log><Level>D</Level><FlushInterval>10000</FlushInterval><OutOfDate>2</OutOfDate>
//         <CacheCapacity>10240</CacheCapacity><HelloInterval>10000</HelloInterval>
//         <ModuleSet><Module>NET</Module></ModuleSet>
//         <Upload><Strategy>FileSize</Strategy><Param>65536</Param><Expired>1709629625</Expired></Upload></Log>
//       <SKey>...</SKey>
//     </Config>
//
// or, in the place of SKey, <Record><Switch>1</Switch><CacheCapacity>...<ExtraCacheCapacity>...</Record>. Only
// the place of these sections counts, not their name. What a document leaves out stays as it was; a useless
// number gives the built-in one.
#pragma once

#include <array>
#include <cstdint>
#include <set>
#include <string>
#include <string_view>

namespace ZKGLoggerSystem {

struct ZKGLoggerConfig {
    using Digest = std::array<std::uint8_t, 16>;

    // Both read and write the files in the log folder. True when there was anything to read.
    static std::string path();  // of the document
    bool Load();
    bool Save(std::string_view document, const Digest& digest);

    // False, and nothing changed, when the text is no such document.
    bool Parse(std::string_view document);

    // Whether there are log files. They hold every line, whatever the level; modules that somebody asks for need them, too.
    bool hasFiles() const { return levelNumber() > 0 || !moduleSet.empty(); }
    int levelNumber() const;  // 0 for O and for what is no level, to 3 for D

    int logCacheCapacity = 10240;  // bytes
    int flushInterval = 10000;     // milliseconds
    int expiryDays = 2;
    std::string level = "D";  // O (no files), T, I or D
    std::set<std::string> moduleSet;

    // When log files are sent by themselves: "FileSize" after so many bytes, "LogDuration" after so many
    // seconds, anything else never; and never once the time has expired.
    std::string uploadStrategy;
    std::uint32_t uploadParam = 0;
    std::uint32_t uploadExpired = 0;  // seconds since the epoch

    int helloInterval = 600000;  // milliseconds; each wakes a phone's radio
    bool recordSwitch = false;   // whether a trail of what happens is kept (records/ZKGRecordService.h)
    int recordCacheCapacity = 102400;
    int recordExtraCacheCapacity = 102400;

    std::string sessionKey;  // seals the exchange with the logging server
    Digest digest{};
};

}  // namespace ZKGLoggerSystem
