/*
 * Checks the options against the real settings file, through defaults, restarts, missing keys,
 * killed and failed saves and damaged content. A restart is played by releasing the singleton: the
 * next use builds it anew from the file. What the getters return is therefore memory, while
 * stored() reads the file afresh, and many tests compare the two.
 */
#include "game/settings/MyUserDefault.h"

#include <gmock/gmock.h>

#include "base/KilledWriter.h"
#include "engine/assets/DictFile.h"
#include "engine/assets/Files.h"
#include "engine/assets/FullDisk.h"

namespace game {
namespace {

using engine::DictFile;
using engine::Value;

// Each test begins and ends without a settings file. The object is released as well, or its
// options would be carried into the next test.
struct SettingsTest : testing::Test {
    std::string file = MyUserDefault::getSettingsFile();
    SettingsTest() { start(); }
    ~SettingsTest() override { start(); }

    void start() {
        MyUserDefault::purgeSharedUserDefault();
        if (engine::files().exists(file)) engine::files().remove(file);
    }
    // Fetched anew on each call, because a reference kept from before a release would point to an
    // object that is gone.
    MyUserDefault& options() { return MyUserDefault::sharedUserDefault(); }
    Value stored() { return DictFile::read(file); }
};

TEST_F(SettingsTest, TheFirstLaunchStoresTheDefaults) {
    EXPECT_EQ(options().getSoundValue(), 40);
    EXPECT_TRUE(options().getBgmusicEnable());
    EXPECT_TRUE(options().getGamesoundEnable());
    EXPECT_TRUE(options().getAnticlockEnable());
    EXPECT_TRUE(options().getChessBoardZoomEnable());
    EXPECT_TRUE(options().getIsFirstTimeShowPrivacy());
    EXPECT_FALSE(options().getVibrateEnable());
    EXPECT_FALSE(options().getZuanshiEnable());
    EXPECT_FALSE(options().getIsAgreeLoginPrivacy());

    // 29 is the number of top-level keys in the defaults; a room counts as one. It changes with
    // each key added or removed there.
    EXPECT_EQ(stored().dictionary().size(), 29u);
    for (const auto& [key, number] : {std::pair("soundValue", 41),
                                      {"vibrateEnable", 1},
                                      {"bgmusicEnable", 2},
                                      {"cardOpreationModule", 2},
                                      {"cardBackIndex", 1},
                                      {"IsFirstTimeShowPrivacy", 1},
                                      {"IsFirstShowPanel", 0}})
        EXPECT_EQ(stored()[key].integer(), number) << key;
    EXPECT_EQ(stored()["sceneOnlineInfo1"]["sceneID"].integer(), 10087);
    EXPECT_TRUE(stored()["chessBoardRoomEnable"].is<bool>());
}

TEST_F(SettingsTest, AKillInTheMiddleOfASaveLeavesThemWhole) {
    for (int round = 0; round < 20; ++round) {
        options().setSoundValue(round);
        options().writeUserDefaultInfo();
        // The writer flips the level between round and 100 - round, for instance 7 and 93.
        // Whichever save was the last to finish, one of the two must come back, with all keys
        // present.
        base::killWhile(round, [&] {
            options().setSoundValue(100 - options().getSoundValue());
            options().writeUserDefaultInfo();
        });
        MyUserDefault::purgeSharedUserDefault();
        EXPECT_THAT(options().getSoundValue(), testing::AnyOf(round, 100 - round));
        EXPECT_EQ(stored().dictionary().size(), 29u);
    }
}

TEST_F(SettingsTest, OnlyWhatWasStoredSurvivesARestart) {
    // Level 0 is stored as 1, which keeps it apart from 0, never set.
    options().setSoundValue(0);
    options().setIsFirstTimeShowPrivacy(false);
    options().setChessBoardZoomEnable(false);
    options().writeUserDefaultInfo();
    // Set after the save, so the restart must forget it.
    options().setVibrateEnable(true);
    MyUserDefault::purgeSharedUserDefault();
    EXPECT_EQ(options().getSoundValue(), 0);
    EXPECT_FALSE(options().getIsFirstTimeShowPrivacy());
    EXPECT_FALSE(options().getChessBoardZoomEnable());
    EXPECT_FALSE(options().getVibrateEnable());
}

TEST_F(SettingsTest, AMissingKeyReadsAsNeverSet) {
    // The file is written before the first use of the options, so the constructor finds it and no
    // defaults are stored.
    DictFile::write(file, Value{{"vibrateEnable", 2}, {"serverTime", 1700000000123.0}});
    // The missing key reads as 0, and one less gives -1. A missing switch isn't 2, so it is off,
    // and the privacy option, kept the other way round, reads as true.
    EXPECT_EQ(options().getSoundValue(), -1);
    EXPECT_FALSE(options().getBgmusicEnable());
    EXPECT_TRUE(options().getIsFirstTimeShowPrivacy());
    EXPECT_TRUE(options().getVibrateEnable());
    options().flush();
    EXPECT_EQ(stored().dictionary().size(), 2u);  // not with half of the options
    options().writeUserDefaultInfo();
    EXPECT_EQ(stored()["soundValue"].integer(), 0);
    // The time comes back exact, since only setServerTime rounds; reading and saving keep the
    // double.
    EXPECT_EQ(std::int64_t(stored()["serverTime"].real()), 1700000000123);
}

TEST_F(SettingsTest, KeepsWhatTheServersSaidButNotHowManyPlay) {
    options().setSceneMoneyLimit(10087, 500, 9000);
    options().setSceneOnlineNum(10087, 250);
    // The two calls above change memory only. This one stores everything, and so carries the purse
    // limits into the file while the player count goes in as 0.
    options().setServerTime((1 << 30) + 1);
    EXPECT_EQ(stored()["sceneOnlineInfo1"]["upLimit"].integer(), 9000);
    EXPECT_EQ(stored()["sceneOnlineInfo1"]["onlineNum"].integer(), 0);
    EXPECT_EQ(stored()["sceneOnlineInfo0"]["upLimit"].integer(), 0);
    MyUserDefault::purgeSharedUserDefault();
    EXPECT_EQ(options().getServerTime(), 1 << 30);

    // This stores 1, which reads as true, whereas the default 0 reads as false. The check after
    // the reset thus shows that the value was carried over.
    options().setIsFirstShowPanel(true);
    options().resetAllUserDefaultInfo();
    EXPECT_TRUE(options().getIsFirstShowPanel());
    EXPECT_EQ(stored()["sceneOnlineInfo1"]["upLimit"].integer(), 0);
}

TEST_F(SettingsTest, AFailedSaveLeavesTheOldFile) {
    // The comma makes options() run first, which creates the file with the defaults before it is
    // read.
    const std::string before = engine::files().read((options(), file));
    options().setSoundValue(0);
    {
        // The disk is full only inside this block, so the comparison below reads the file under
        // normal conditions.
        const engine::FullDisk disk;
        options().writeUserDefaultInfo();
    }
    EXPECT_EQ(engine::files().read(file), before);
}

TEST_F(SettingsTest, ADamagedFileIsKeptAside) {
    // The text breaks off before its closing tags. Had it been accepted, the level would be 10
    // instead of the default 40.
    const std::string damaged = "<plist><dict><key>soundValue</key><integer>11</integer>";
    engine::files().write(file, damaged);
    EXPECT_EQ(options().getSoundValue(), 40);
    EXPECT_EQ(engine::files().read(file + ".damaged"), damaged);
    EXPECT_EQ(stored()["soundValue"].integer(), 41);
}

}  // namespace
}  // namespace game
