/*
 * Runs ZKGDir against real files in a temporary folder and feeds it the paths that normally come
 * from Java. The fixture is built anew for each test and deletes its folder afterwards, so a test
 * may remove files without disturbing the next.
 */
#include "hall/platform/storage/ZKGDir.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <set>

#include "hall/platform/adapters/ZKGDirAdapter.h"
#include "host/Host.h"

namespace ZKGPlatform {
namespace {

class Dir : public testing::Test {
protected:
    Dir() {
        // Creates the parent folder as well. The dot in the name shows that a folder passes
        // whatever extension is asked for.
        std::filesystem::create_directories(folder + "sub.dir");
        // Each file contains its own name, so its size must equal the length of that name.
        for (const char* name : {"a.log", "b.log.bak", "c.LOG", "archive.tar.gz", ".profile", "README"})
            std::ofstream(folder + name) << name;
    }
    ~Dir() override { std::filesystem::remove_all(folder); }

    using Names = std::set<std::string>;
    Names find(const std::string& pattern) {
        // A new walk for each pattern, since a used one would keep the folder or extension of the
        // pattern before.
        ZKGDir dir;
        Names names;
        EXPECT_TRUE(dir.FindFile(pattern));
        while (dir.findNextFile())
            if (!dir.IsDots()) names.insert(dir.GetFileName());
        return names;
    }

    // Dots in the folder's name are no extension.
    const std::string folder = testing::TempDir() + "com.varnok.game" + std::to_string(getpid()) + "/";
};

TEST_F(Dir, findsFilesByExtensionAndEveryFolder) {
    const Names all{"a.log", "b.log.bak", "c.LOG", "archive.tar.gz", ".profile", "README", "sub.dir"};
    // Only the last extension counts, and its case matters: b.log.bak and c.LOG stay out.
    EXPECT_EQ(find(folder + "*.log"), (Names{"a.log", "sub.dir"}));
    // The folder already ends with a separator, so this also tries a doubled one.
    EXPECT_EQ(find(folder + "/*.gz"), (Names{"archive.tar.gz", "sub.dir"}));
    // Unlike a shell pattern, this one also lets README through, which has no dot.
    EXPECT_EQ(find(folder + "*.*"), all);
    EXPECT_EQ(find(folder + "*"), all);

    ZKGDir dir;
    EXPECT_FALSE(dir.FindFile(folder + "missing/*.log"));
    EXPECT_FALSE(dir.findNextFile());
    EXPECT_EQ(dir.GetFilePath(), "");
}

TEST_F(Dir, answersAboutTheCurrentEntry) {
    std::map<std::string, std::string> titles;
    ZKGDir dir;
    ASSERT_TRUE(dir.FindFile(folder + "*"));
    while (dir.findNextFile()) {
        if (dir.IsDirectory()) continue;
        titles[dir.GetFileName()] = dir.getFileTitle();
        EXPECT_EQ(dir.GetFilePath(), folder + dir.GetFileName());
        EXPECT_EQ(dir.GetFileSize(), dir.GetFileName().size());
        // A minute of tolerance, as the files were written shortly before the clock is read.
        EXPECT_NEAR(static_cast<double>(dir.GetLastWriteTime()), static_cast<double>(std::time(nullptr)), 60);
    }
    // The title ends before the last dot. In .profile that is the first character, so nothing is
    // left; README has none and stays whole.
    EXPECT_EQ(titles["archive.tar.gz"], "archive.tar");
    EXPECT_EQ(titles[".profile"], "");
    EXPECT_EQ(titles["README"], "README");
}

TEST_F(Dir, makesAndRemoves) {
    EXPECT_TRUE(ZKGDir::MakeDir(folder + "new"));
    // An existing folder counts as a failure, and so does a missing parent in the next line.
    EXPECT_FALSE(ZKGDir::MakeDir(folder + "new"));
    EXPECT_FALSE(ZKGDir::MakeDir(folder + "two/levels"));
    EXPECT_TRUE(ZKGDir::RemoveDir(folder + "new"));
    EXPECT_FALSE(ZKGDir::RemoveDir(folder));  // not empty
    EXPECT_TRUE(ZKGDir::Remove(folder + "a.log"));
    EXPECT_FALSE(ZKGDir::Exists(folder + "a.log"));
    // The four share one signature, so a loop over function pointers can try the empty path on
    // each.
    for (auto operation : {ZKGDir::MakeDir, ZKGDir::RemoveDir, ZKGDir::Remove, ZKGDir::Exists})
        EXPECT_FALSE(operation(""));
}

TEST_F(Dir, knowsTheFoldersThatTheJavaSideHandsOver) {
    constexpr std::string_view javaDir = "com/varnok/zgame/dir/ZKGDir";
    host::deliver(javaDir, "setSDPath", "/sdcard/");
    host::deliver(javaDir, "setCachePath", "/cache/");
    host::deliver(javaDir, "setWritablePath", "/files/");
    host::deliver(javaDir, "setAppPath", "/app/");
    // The cache path is built from the SD path, not from what setCachePath delivers; that one
    // comes back as the log path.
    EXPECT_EQ(ZKGDir::GetCachePath(), "/sdcard/Android/data/com.varnok.kwpt.PembaZIVO/files/");
    EXPECT_EQ(ZKGDir::GetLogPath(), "/cache/");
    EXPECT_EQ(ZKGDir::GetWritablePath(), "/files/");
    EXPECT_EQ(ZKGDir::GetAppPath(), "/app/");
    host::deliver(javaDir, "notifySDState", true);
    EXPECT_TRUE(ZKGDirAdapter::IsExternalStorageReady());
}

}  // namespace
}  // namespace ZKGPlatform
