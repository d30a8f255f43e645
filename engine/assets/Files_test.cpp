/*
 * Tests Files, DictFile, Prefs and Sax, the first three on real files. Each FilesTest case has a
 * Files of its own, with the root inside its temporary writable folder, while the DictFile and
 * Prefs cases use the shared files(). Faults are brought about with a disk that takes no bytes,
 * writers in other threads, and XML that is broken or nested too deeply.
 */
#include "engine/assets/Files.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <filesystem>
#include <set>
#include <thread>

#include "engine/assets/DictFile.h"
#include "engine/assets/FullDisk.h"
#include "engine/assets/Prefs.h"
#include "engine/assets/Sax.h"

namespace engine {
namespace {

using testing::ElementsAre;

struct FilesTest : testing::Test {
    Files files;
    // Asks files for its folder, so it must be declared after it.
    std::string home = files.writable();
    FilesTest() { files.setRoot(home + "packaged"); }
    void put(const std::string& path) {
        files.makeFolder(std::filesystem::path(home + path).parent_path());
        // The content is the file's own path, so what a read returns tells which file was found.
        ASSERT_TRUE(files.write(home + path, path));
    }
};

TEST_F(FilesTest, NamesAreSoughtInDownloadsThenRootThenScreenFolders) {
    files.addSearchPath("UI");
    files.addSearchPath("UI/MainUI");
    files.addSearchPathInFront(home + "downloads");
    put("packaged/UI/MainUI/Home.csb");
    put("packaged/UI/MainUI/a.png");
    EXPECT_EQ(files.read("MainUI/Home.csb"), "packaged/UI/MainUI/Home.csb");
    EXPECT_EQ(files.read("a.png"), "packaged/UI/MainUI/a.png");
    // From the farthest place to the nearest: each new file must win over those already there. The
    // path remembered from the read before would hide it if write didn't purge.
    for (const char* nearer : {"packaged/UI/a.png", "packaged/a.png", "downloads/a.png"}) {
        put(nearer);
        EXPECT_EQ(files.read("a.png"), nearer);
    }
    EXPECT_EQ(files.read("b.png"), "");
    EXPECT_FALSE(files.exists("UI"));  // a folder is no file
}

TEST_F(FilesTest, FoundPathsAreRememberedUntilPurged) {
    files.addSearchPathInFront(home + "downloads");
    put("packaged/a.png");
    put("installed/a.png");
    ASSERT_EQ(files.read("a.png"), "packaged/a.png");
    // Moved behind the back of Files, so the remembered path still answers, although downloads
    // come first.
    std::filesystem::rename(home + "installed", home + "downloads");
    EXPECT_EQ(files.read("a.png"), "packaged/a.png");
    files.purgePaths();
    EXPECT_EQ(files.read("a.png"), "installed/a.png");
}

TEST_F(FilesTest, AFailedWriteLeavesTheOldFileWhole) {
    put("settings");
    {
        // Lives only in this block, so that later writes have room again.
        const FullDisk disk;
        EXPECT_FALSE(files.write(home + "settings", "half"));
    }
    EXPECT_EQ(files.read(home + "settings"), "settings");
    // One entry, the settings themselves; a leftover of the failed write would make two.
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(home), {}), 1) << "nothing is left beside it";
}

TEST_F(FilesTest, TwoClientsNeverPublishHalfOfEachOther) {
    const std::string path = home + "settings";
    const auto save = [&](char letter) {
        // A new Files for each write stands for another client. It never asks for its writable
        // folder, so it makes none.
        for (int i = 0; i < 50; ++i) Files().write(path, std::string(100'000, letter));
    };
    // Done before the threads start, so every read finds a file.
    save('a');
    std::thread other(save, 'b');
    std::thread third(save, 'c');
    std::set<std::string> seen;
    for (int i = 0; i < 50; ++i) seen.insert(files.read(path));
    other.join();
    third.join();
    // A whole file is its first letter 100'000 times; a mixed, short or empty one fails the
    // comparison.
    for (const std::string& content : seen)
        EXPECT_TRUE(content == std::string(100'000, content[0])) << content.size() << " bytes of two writers";
}

TEST(DictFile, ComesBackAsItWasStored) {
    const std::string path = files().writable() + "stored";
    // Chosen for what a round trip could lose: an integer beyond 32 bits, 0.1, which has no exact
    // binary form, a carriage return that XML would turn into a line feed, outer blanks, an empty
    // key, an empty text and an empty list.
    const Value stored{{"level", -3},
                       {"big", std::int64_t{1} << 40},
                       {"time", float(1 << 30)},
                       {"origin", 0.1},
                       {"on", true},
                       {"off", false},
                       {"", "no name"},
                       {"name", "  <红&蓝>\r\n\t\"旗\"  "},
                       {"empty", ""},
                       {"list", Value::Array{1, "two", Value{{"three", 3}}, Value::Array{}}}};
    ASSERT_TRUE(DictFile::write(path, stored));
    const Value read = DictFile::read(path);
    // Comparing the printed forms covers all entries and their types at once.
    EXPECT_EQ(DictFile::print(read), DictFile::print(stored));
    EXPECT_EQ(read["name"].text(), "  <红&蓝>\r\n\t\"旗\"  ");
    EXPECT_EQ(read["origin"].real(), 0.1);
    EXPECT_TRUE(read["on"].is<bool>());
    EXPECT_EQ(read["list"].array()[2]["three"].integer(), 3);
}

TEST(DictFile, OneBadTextDoesNotSpoilTheFile) {
    // The control character is not allowed in XML, and neither 0xD6 nor 0xD0 is followed by a
    // continuation byte. Each of the three bytes becomes one "?", and the entry beside them is
    // unharmed.
    const Value read = DictFile::parse(DictFile::print(Value{{"name", "a\x01\xD6\xD0z"}, {"level", 7}}));
    EXPECT_EQ(read["name"].text(), "a???z");
    EXPECT_EQ(read["level"].integer(), 7);
}

TEST(DictFile, MissingOrBrokenReadsAsEmpty) {
    EXPECT_TRUE(DictFile::read("no such file").empty());
    // The entry itself is complete, but the dict is never closed.
    EXPECT_TRUE(DictFile::parse("<plist><dict><key>a</key><integer>1</integer>").empty());
    EXPECT_TRUE(DictFile::parse("</dict>").empty());
}

TEST(DictFile, RefusesWhatIsNestedTooDeeply) {
    const auto nested = [](int levels) {
        std::string xml = "<plist><array>";
        // Starts at 1 because the first array is already in the text: nested(50) is 51 deep with
        // the plist.
        for (int i = 1; i < levels; ++i) xml += "<array>";
        for (int i = 0; i < levels; ++i) xml += "</array>";
        return xml + "</plist>";
    };
    EXPECT_FALSE(DictFile::parse(nested(50)).empty());
    EXPECT_TRUE(DictFile::parse(nested(200'000)).empty());
    std::string otherwise = "<plist>";
    // The plist and 99 more make 100, the deepest allowed, so the array is refused at 101. Being
    // empty, it may still send its end, which must not reach a reader that never heard its start.
    for (int i = 0; i < 99; ++i) otherwise += "<x>";
    EXPECT_TRUE(DictFile::parse(otherwise + "<array/>").empty());
}

TEST(Prefs, AnswersTheDefaultUntilStored) {
    EXPECT_TRUE(Prefs::truth("hint", true));
    Prefs::set("other", true);
    // Rewrites the file, and "other" must survive that.
    Prefs::set("hint", false);
    EXPECT_FALSE(Prefs::truth("hint", true));
    EXPECT_TRUE(Prefs::truth("other", false));
}

// Writes down each event: "<" with the element and its name attribute, the bare text, "/" with the
// element. Without that attribute a blank still follows the element, as in "<r ".
struct Heard : Sax {
    std::vector<std::string> events;
    void opened(std::string_view element, const Attributes& attributes) override {
        events.push_back("<" + std::string(element) + " " + std::string(attributes["name"]));
    }
    void text(std::string_view text) override { events.emplace_back(text); }
    void closed(std::string_view element) override { events.push_back("/" + std::string(element)); }
};

TEST(Sax, ATextIsOneEventWithItsReferencesDecoded) {
    Heard heard;
    EXPECT_TRUE(
        heard.parse("<r><string name='a&amp;b'> 输&amp;赢 &#65;\n&lt;2&gt;<!-- no --> </string></r>"));
    // The references and the line feed cut the text into pieces, and the comment interrupts it,
    // yet it arrives as one event.
    EXPECT_THAT(heard.events, ElementsAre("<r ", "<string a&b", " 输&赢 A\n<2> ", "/string", "/r"));
}

TEST(Sax, WhatCameBeforeAFaultStands) {
    Heard heard;
    EXPECT_FALSE(heard.parse("<r><string name='a'>one</string><string name='b'>two</r>"));
    // "two" is missing because text is held back until the next tag is told, and the wrong end tag
    // never is.
    EXPECT_THAT(heard.events, ElementsAre("<r ", "<string a", "one", "/string", "<string b"));
    EXPECT_FALSE(Heard().parse(""));
}

}  // namespace
}  // namespace engine
