/*
 * Feeds small documents to the parser and checks the fields, then saves and loads through a log
 * folder of the test's own. Several tests parse twice into one object, because what an earlier
 * document left behind is part of the behaviour.
 */
#include "hall/logger/ZKGLoggerConfig.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "base/WholeFile.h"
#include "hall/logger/testing/OwnLog.h"
#include "hall/platform/files/TestFile.h"

namespace ZKGLoggerSystem {
namespace {

TEST(LoggerConfig, readsSectionsByTheirPlace) {
    ZKGLoggerConfig config;
    EXPECT_TRUE(config.Parse(R"(<?xml version="1.0"?><c>
      <any><Level>I</Level><FlushInterval>250</FlushInterval><OutOfDate> 7 days</OutOfDate><Unknown>1</Unknown>
        <ModuleSet><m>old</m></ModuleSet><ModuleSet><m>NET</m><m/><m>UI</m></ModuleSet>
        <Upload><Strategy>FileSize</Strategy><Param>5000</Param><Expired>4000000000</Expired></Upload>
        <CacheCapacity>99</CacheCapacity></any>
      <other><Switch>1</Switch><CacheCapacity>77</CacheCapacity></other></c>)"));
    EXPECT_EQ(config.level, "I");
    EXPECT_EQ(config.flushInterval, 250);
    // Read from " 7 days": the blank and the word do not matter.
    EXPECT_EQ(config.expiryDays, 7);
    // The second ModuleSet has pushed out "old", and the empty element added no module.
    EXPECT_EQ(config.moduleSet, (std::set<std::string>{"NET", "UI"}));
    EXPECT_EQ(config.uploadStrategy, "FileSize");
    EXPECT_EQ(config.uploadParam, 5000u);
    // More than a signed 32-bit number can hold, so this shows that the field is read as unsigned.
    EXPECT_EQ(config.uploadExpired, 4000000000u);
    EXPECT_EQ(config.logCacheCapacity, 99);
    EXPECT_EQ(config.helloInterval, 600000) << "not mentioned";
    EXPECT_TRUE(config.recordSwitch);
    EXPECT_EQ(config.recordCacheCapacity, 77);

    // The key has "c" at index 3 and "3" at index 12; exchanging them gives the digits in order.
    EXPECT_TRUE(config.Parse("<c><any/><SKey>012c456789ab3def</SKey><r><Switch>0</Switch></r></c>"));
    EXPECT_EQ(config.sessionKey, "0123456789abcdef");
    // The Switch of 0 stands in a third section, which is not read, so the value of the first
    // document remains.
    EXPECT_TRUE(config.recordSwitch);
    EXPECT_TRUE(config.Parse("<c><any/><SKey>short</SKey></c>"));
    // "short" does not reach index 12 and leaves the key as it was.
    EXPECT_EQ(config.sessionKey, "0123456789abcdef");
}

TEST(LoggerConfig, uselessNumbersGiveTheDefaults) {
    for (const char* number : {"", "0", "-5", "many", "99999999999999999999"}) {
        ZKGLoggerConfig config;
        // Sets both fields to 5 first. Otherwise 10240 and 2 could just as well mean that the
        // useless number had been skipped.
        config.Parse("<c><l><CacheCapacity>5</CacheCapacity><OutOfDate>5</OutOfDate></l></c>");
        const std::string text = number;
        EXPECT_TRUE(config.Parse("<c><l><CacheCapacity>" + text + "</CacheCapacity><OutOfDate>" + text +
                                 "</OutOfDate></l></c>"));
        EXPECT_EQ(config.logCacheCapacity, 10240) << number;
        EXPECT_EQ(config.expiryDays, 2) << number;
    }
    // In turn: no text, no section, text in place of a section, elements left open, and no markup
    // at all.
    for (const char* document : {"", "<c/>", "<c>text</c>", "<c><l><Level>O</Level>", "no document"})
        EXPECT_FALSE(ZKGLoggerConfig().Parse(document)) << document;
}

TEST(LoggerConfig, liesInTheLogFolderWithItsDigest) {
    const OwnLog ownLog(TestFile("config/"));
    ZKGLoggerConfig config;
    // Neither of the two files exists yet.
    EXPECT_FALSE(config.Load());
    LogFiles::makeFolder();
    const ZKGLoggerConfig::Digest digest{1, 2, 3};
    EXPECT_TRUE(config.Save("<c><l><Level>T</Level></l></c>", digest));

    ZKGLoggerConfig restarted;
    EXPECT_TRUE(restarted.Load());
    EXPECT_EQ(restarted.level, "T");
    EXPECT_EQ(restarted.digest, digest);

    // One byte short of a digest, and next to it a document that breaks off: with both unusable,
    // Load gives false and the digest stays all zero.
    base::replaceFile(LogFiles::folder() + "LogConfig.md5", "fifteen bytes..");
    base::replaceFile(LogFiles::folder() + "LogConfig.xml", "<c><l><Level>");
    ZKGLoggerConfig damaged;
    EXPECT_FALSE(damaged.Load());
    EXPECT_EQ(damaged.digest, ZKGLoggerConfig::Digest());
}

}  // namespace
}  // namespace ZKGLoggerSystem
