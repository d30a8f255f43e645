/*
 * Checks that a file has either its old content or the whole new one, when the writer fails, the
 * disk refuses, another client saves in between or the process is killed. An `fsync` of its own
 * lets a test look at both files at the moment of the call, or make it fail.
 */
#include "base/WholeFile.h"

#include <gtest/gtest.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include "hall/platform/files/TestFile.h"

// Stands in for the system's own.
static std::function<bool(const std::string& content)> disk;
// Opening the file anew through /proc reads it from its start, whatever the position of `file`.
// Without a `disk` each call succeeds.
extern "C" int fsync(int file) {
    const auto content = base::readFile("/proc/self/fd/" + std::to_string(file));
    return disk && !disk(content.value_or("")) ? -1 : 0;
}

namespace base {
namespace {

// `folder` must be declared before `file`, which is made from it.
struct WholeFileTest : testing::Test {
    const std::filesystem::path folder = TestFile("whole"), file = folder / "below/settings";
    WholeFileTest() {
        std::filesystem::create_directories(file.parent_path());
        EXPECT_TRUE(replaceFile(file, "old"));
    }
    ~WholeFileTest() override {
        // A test's `disk` may refer to its local variables, which are gone by now.
        disk = nullptr;
        std::filesystem::remove_all(folder);
    }
    auto files() const { return std::distance(std::filesystem::directory_iterator(file.parent_path()), {}); }
};

TEST_F(WholeFileTest, KeepsTheOldContentUntilTheNewOneIsWhole) {
    EXPECT_FALSE(replaceFile(file, [&](std::FILE* out) {
        std::fputs("half", out);
        return false;
    }));
    EXPECT_EQ(readFile(file), "old");
    EXPECT_TRUE(replaceFile(file, std::string("n\0w", 3)));
    EXPECT_EQ(readFile(file), std::string("n\0w", 3));
    EXPECT_TRUE(replaceFile(file, std::string_view()));
    EXPECT_EQ(readFile(file), "");

    // The inner save ends first and takes the place, then the outer one replaces it. Each has its
    // own unfinished file, so the texts don't mix and one file remains.
    EXPECT_TRUE(replaceFile(file, [&](std::FILE* out) {
        std::fputs("first half", out);
        EXPECT_TRUE(replaceFile(file, "of another client"));
        return std::fputs(", second half", out) >= 0;
    }));
    EXPECT_EQ(readFile(file), "first half, second half");
    EXPECT_EQ(files(), 1);

    // `file` is no folder, so nothing can be created below it.
    EXPECT_FALSE(replaceFile(file / "below", "x"));
    EXPECT_EQ(readFile(folder), std::nullopt);  // opens, but cannot be read
}

TEST_F(WholeFileTest, TheDiskHasTheNewContentBeforeTheOldOneGoes) {
    std::string kept;
    disk = [&](const std::string& content) {
        kept += content + " beside " + readFile(file).value_or("none");
        return true;
    };
    EXPECT_TRUE(replaceFile(file, "new"));
    EXPECT_EQ(kept, "new beside old");
    // `kept` doesn't grow, which shows that `fsync` wasn't called.
    EXPECT_TRUE(replaceFile(file, "picture", Disk::DontWait));
    EXPECT_EQ(kept, "new beside old") << "he can have it again";
    EXPECT_TRUE(replaceFile(file, "new"));

    disk = [](auto&) { return false; };
    EXPECT_FALSE(replaceFile(file, "lost"));
    EXPECT_EQ(readFile(file), "new");
    EXPECT_EQ(files(), 1);
}

TEST_F(WholeFileTest, WhatAKilledWriterLeavesIsRemoved) {
    const pid_t writer = fork();
    // The child dies inside the writer, before the rename, and so never goes on with the test.
    if (writer == 0)
        replaceFile(file, [](std::FILE* out) { return std::fputs("half", out) + raise(SIGKILL); });
    waitpid(writer, nullptr, 0);
    EXPECT_EQ(readFile(file), "old");
    EXPECT_EQ(files(), 2);

    // `flock` belongs to the opened file and not to the process, so the second opening in
    // `removeUnfinished` is refused here just as in another client. The dead writer's file goes,
    // and this one stays and takes its place.
    EXPECT_TRUE(replaceFile(file, [&](std::FILE* out) {
        removeUnfinished(folder);  // by another client, which starts meanwhile
        return std::fputs("new", out) >= 0;
    }));
    EXPECT_EQ(readFile(file), "new");
    EXPECT_EQ(files(), 1);
}

}  // namespace
}  // namespace base
