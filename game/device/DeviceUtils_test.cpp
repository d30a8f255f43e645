/*
 * Tests the device functions with real files, a clock set by the test, and a table of functions in
 * place of the Java side. `host::use` sets that table beyond the single test, so each test that
 * sets one ends with `nullptr`.
 */
#include "game/device/DeviceUtils.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "clocks/TestClock.h"
#include "engine/assets/Files.h"
#include "host/FunctionTable.h"

namespace game {
namespace {

using namespace std::string_literals;

TEST(DeviceUtils, PicturesStayInTheirFolder) {
    const std::string path = Utils::saveImage("picture", "10001");
    EXPECT_EQ(path, engine::files().writable() + "10001.png");
    EXPECT_EQ(engine::files().read(path), "picture");
    // The suffix keeps the zero inside "x\0y"; as a plain literal it would end there and be the
    // harmless name "x".
    for (const std::string& name : {"../x"s, "a/b"s, "a\\b"s, "..x"s, "x\0y"s, ""s})
        EXPECT_EQ(Utils::saveImage("picture", name), "") << name;
}

TEST(DeviceUtils, FoldersAreMadeWhenAskedFor) {
    const std::string folder = Utils::getWriteAbleDir("savedFupan");
    EXPECT_EQ(folder, engine::files().writable() + "savedFupan/");
    EXPECT_TRUE(std::filesystem::is_directory(folder));
}

TEST(DeviceUtils, TellsTheTime) {
    // The middle of November 2023, so that the month is the same in every time zone. A quarter of
    // a second is exact in a double and can be compared directly.
    clocks::TestClock clock(1'700'000'000'250);
    EXPECT_EQ(Utils::GetCurrentTime(), 1700000000.25);
    EXPECT_EQ(Utils::getLocalTime("%Y/%m"), "2023/11");
    // 123 characters need 124 bytes with the closing zero, one more than the buffer has.
    EXPECT_EQ(Utils::getLocalTime(std::string(123, 'x').c_str()), "");
}

TEST(DeviceUtils, NothingIsPassedOnUnencrypted) {
    EXPECT_EQ(Utils::EncryptLoginInfo("openid", "label", "key"), "");
    auto phone = std::make_shared<host::FunctionTable>();
    // Joins its arguments in reverse order, so "cba" shows that each of them arrived in its own
    // place.
    phone->add("com/varnok/kwpt/PembaZIVO/ActivityMain", "encryptUserData",
               [](std::string text, std::string label, std::string key) { return key + label + text; });
    host::use(phone);
    EXPECT_EQ(Utils::EncryptLoginInfo("a", "b", "c"), "cba");
    host::use(nullptr);
}

TEST(DeviceUtils, AsksTheAppForItsShopAndCard) {
    // Asked before a phone is set, so this is the fallback.
    EXPECT_EQ(Utils::getGameChannel(), 1003);
    EXPECT_FALSE(Utils::isSDCardFileExist("no such picture.png"));
    // This path ends with "/" already and `isSDCardFileExist` adds another; the file must be found
    // all the same.
    const std::string card = Utils::getWriteAbleDir("card");
    engine::files().write(card + "a.png", "picture");
    auto phone = std::make_shared<host::FunctionTable>();
    phone->add("com/varnok/kwpt/PembaZIVO/ActivityMain", "getChannel", [] { return std::int32_t(7); });
    phone->add("com/varnok/kwpt/PembaZIVO/ActivityMain", "getSDCardDirectory", [card] { return card; });
    host::use(phone);
    EXPECT_EQ(Utils::getGameChannel(), 7);
    EXPECT_TRUE(Utils::isSDCardFileExist("a.png"));
    host::use(nullptr);
}

}  // namespace
}  // namespace game
