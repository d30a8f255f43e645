#include "host/Host.h"

#include <gtest/gtest.h>
#include <pwd.h>

#include <cstdlib>
#include <filesystem>

#include "hall/platform/files/TestFile.h"
#include "host/FunctionTable.h"

// Stands in for the system's own.
static std::string homeOfAccount;
extern "C" passwd* getpwuid(uid_t) {
    static passwd user{};
    user.pw_dir = homeOfAccount.data();
    return &user;
}

namespace host {
namespace {

constexpr std::string_view app = "com/zozuv/App";

struct Host : testing::Test {
    void SetUp() override { use(table); }
    void TearDown() override {
        use(nullptr);
        onCall(app, "report", {});
    }
    std::shared_ptr<FunctionTable> table = std::make_shared<FunctionTable>();
};

TEST_F(Host, FindsAMethodOnlyUnderItsSignature) {
    table->add(app, "join",
               [](const std::string& text, std::int32_t number) { return text + std::to_string(number); });
    table->add(app, "nothing", [] {});

    EXPECT_EQ(call<std::string>(app, "join", "a", 7), "a7");
    EXPECT_EQ(call<std::string>(app, "join", "a", std::int64_t(7)), std::nullopt);
    EXPECT_EQ(call<std::int32_t>(app, "join", "a", 7), std::nullopt);
    EXPECT_TRUE(call(app, "nothing"));
    EXPECT_FALSE(call(app, "other"));

    use(nullptr);
    EXPECT_FALSE(call(app, "nothing"));
}

TEST_F(Host, MakesUpForTheLatestEarlyReport) {
    deliver(app, "report", 1);
    deliver(app, "report", 2);
    std::vector<int> seen;
    onCall(app, "report", [&](std::int32_t number) {
        seen.push_back(number);
        if (number == 2) deliver(app, "report", 3);  // lines up behind the one that is being made up for
    });
    deliver(app, "report", 4);
    EXPECT_EQ(seen, (std::vector{2, 3, 4}));
    EXPECT_EQ(deliver(app, "report", "text"), std::nullopt);
}

TEST_F(Host, AnEarlyQuestionIsNotAskedAgain) {
    EXPECT_EQ(deliver(app, "report", 1), std::nullopt);
    int asked = 0;
    onCall(app, "report", [&](std::int32_t number) { return ++asked, number * 2; });
    EXPECT_EQ(asked, 0);
    EXPECT_EQ(deliver(app, "report", 4), Value(8));
}

TEST_F(Host, WithoutHomeInTheEnvironmentTheUsersAccountTellsIt) {
    const char* set = std::getenv("HOME");
    const std::string before = set ? set : "";
    for (const char* name : {"HOME", "XDG_DATA_HOME", "XDG_CACHE_HOME"}) unsetenv(name);
    homeOfAccount = TestFile("account");
    use(desktop({}));
    EXPECT_EQ(call<std::string>("com/zankgame/SorvSDK/SorvHelper", "GetSaveFilePath"),
              homeOfAccount + "/.local/share/zozuv/files");
    if (set) setenv("HOME", before.c_str(), 1);
}

TEST_F(Host, TheDesktopHandsOverRealFolders) {
    const std::filesystem::path home = TestFile("home");
    setenv("XDG_DATA_HOME", (home / "data").c_str(), 1);
    setenv("XDG_CACHE_HOME", (home / "cache").c_str(), 1);
    startDesktop({.screenWidth = 1280, .screenHeight = 720, .resources = "/usr/share/zozuv"});

    const auto ask = [](std::string_view owner, std::string_view name) {
        return call<std::string>(owner, name).value_or("");
    };
    const std::string files = home / "data/zozuv/files", logs = home / "cache/zozuv/";
    EXPECT_EQ(ask("com/zankgame/SorvSDK/SorvHelper", "GetSaveFilePath"), files);
    EXPECT_EQ(ask("com/varnok/zgame/dir/ZKGDir", "getWritablePath"), files + "/");
    EXPECT_EQ(ask("com/varnok/zgame/dir/ZKGDir", "getAppPath"), "/usr/share/zozuv/");
    EXPECT_EQ(call<std::int32_t>("com/zankgame/SorvSDK/SorvHelper", "GetScreenWidth"), 1280);
    EXPECT_TRUE(std::filesystem::is_directory(files));

    std::string handedOver;
    onCall("com/varnok/zgame/dir/ZKGDir", "setCachePath",
           [&](const std::string& path) { handedOver = path; });
    EXPECT_EQ(handedOver, logs);
    EXPECT_TRUE(std::filesystem::is_directory(logs));
    onCall("com/varnok/zgame/dir/ZKGDir", "setCachePath", {});
}

}  // namespace
}  // namespace host
