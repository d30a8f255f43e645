/*
 * Runs SoundManager against a recording sound and a recording device, and compares the files,
 * loudness and vibrations that reach them. The options are one shared object, so the fixture
 * switches the sounds on anew for each test, and a test sets for itself whatever else it needs.
 */
#include "game/sound/SoundManager.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/media/Device.h"
#include "engine/media/Sound.h"
#include "game/playing/Playing.h"
#include "game/settings/MyUserDefault.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct SoundTest : testing::Test {
    engine::SilentSound& heard = engine::recordSound();
    MyUserDefault& options = MyUserDefault::sharedUserDefault();

    SoundTest() {
        SoundManager::follow();
        options.setGamesoundEnable(true);
        options.setBgmusicEnable(true);
        // Last, because follow() has tied the music to its switch, and switching it on above may
        // already have started some.
        heard = {};
    }
};

TEST_F(SoundTest, EffectsNeedTheGameSounds) {
    // Matching and the background music have no effect file, and -1 and 27 lie just outside the
    // table, so three of the seven are heard.
    for (const int id : std::initializer_list<int>{SOUND_MENU_BUTTON, SOUND_WIN, SOUND_MATCHING,
                                                   SOUND_GAME_BG_MUSIC, SOUND_BOMB40, -1, 27})
        SoundManager::playSound(id);
    SoundManager::playSoundWithFilePath("music/back.wav");
    const auto expected =
        ElementsAre("music/menubutton.mp3", "music/end_Completed.mp3", "music/bomb40.mp3", "music/back.wav");
    EXPECT_THAT(heard.effects, expected);

    options.setGamesoundEnable(false);
    SoundManager::playSound(SOUND_EAT);
    SoundManager::playSoundWithFilePath("music/back.wav");
    SoundManager::playEffectMusic(SOUND_TIMER, true);
    // The same list as before: nothing was added after the switch went off.
    EXPECT_THAT(heard.effects, expected);
    EXPECT_EQ(heard.music, "");
}

TEST_F(SoundTest, MusicAndTheCountdownShareOnePlace) {
    SoundManager::playMusic(SOUND_GAME_BG_MUSIC, true);
    EXPECT_EQ(heard.music, "music/gamebgmusic.mp3");
    EXPECT_TRUE(heard.loops);
    EXPECT_FLOAT_EQ(heard.musicVolume, 0.65f);
    SoundManager::playEffectMusic(SOUND_TIMER, true);
    EXPECT_EQ(heard.music, "music/timer.mp3");
    // The countdown brings its own loudness, in place of the 0.65 of the music before it.
    EXPECT_FLOAT_EQ(heard.musicVolume, 0.4f);
    SoundManager::stopMusic();
    EXPECT_EQ(heard.music, "");
}

TEST_F(SoundTest, InTheTutorialTheMusicStays) {
    const Playing tutorial(Play::Tutorial);
    // Starting music is allowed in the tutorial; the countdown and the stop after it are what must
    // be ignored.
    SoundManager::playMusic(SOUND_GAME_BG_MUSIC, true);
    SoundManager::playEffectMusic(SOUND_MATCHING, true);
    SoundManager::stopMusic();
    EXPECT_EQ(heard.music, "music/gamebgmusic.mp3");
}

TEST_F(SoundTest, TheMusicFollowsItsSwitchButNotAtTheTable) {
    // The option was on already, but the fixture emptied the record, so the music comes from this
    // call: setting the same value tells the listener again.
    options.setBgmusicEnable(true);
    EXPECT_EQ(heard.music, "music/gamebgmusic.mp3");
    options.setBgmusicEnable(false);
    EXPECT_EQ(heard.music, "");
    // Silent, since the switch is off; the last expectation therefore sees only what switching on
    // at the table does.
    SoundManager::playMusic(SOUND_GAME_BG_MUSIC, true);
    const Playing table(Play::Table);
    options.setBgmusicEnable(true);
    EXPECT_EQ(heard.music, "");
}

TEST_F(SoundTest, SavingPowerSilencesAllUntilItEnds) {
    auto& phone = engine::recordDevice();
    // Only the option is set here, so that the first SoundManager::setPowerSave(true) isn't taken
    // for a repetition.
    options.setPowerSave(false);
    options.setVibrateEnable(true);
    SoundManager::setBgMusicVolume(30);
    SoundManager::setEffectsVolume(70);

    SoundManager::setPowerSave(true, SETTING_SOUND);
    SoundManager::setPowerSave(true, SETTING_SOUND);  // his own values are not lost
    EXPECT_EQ(heard.musicVolume, 0);
    EXPECT_EQ(heard.effectVolume, 0);
    EXPECT_FALSE(options.getVibrateEnable());
    // Vibration is off before the closing pulse is tried, so beginning to save power isn't felt.
    EXPECT_THAT(phone.vibrations, IsEmpty());

    SoundManager::setPowerSave(false, SETTING_EFFECT);
    EXPECT_FLOAT_EQ(heard.musicVolume, 0.3f);
    EXPECT_EQ(options.getEffectValue(), 0) << "he is about to change it";
    // The 500 milliseconds arrive as 0.5 seconds, once vibration is allowed again.
    EXPECT_THAT(phone.vibrations, ElementsAre(0.5f));
}

TEST_F(SoundTest, VibratesWhenThePlayerWantsItOrItIsForced) {
    auto& phone = engine::recordDevice();
    options.setVibrateEnable(false);
    // Dropped: of these two calls only the forced one shows up below, as 0.5.
    SoundManager::playVibrate(500, false);
    SoundManager::playVibrate(500, true);
    options.setVibrateEnable(true);
    SoundManager::playVibrate(250, false);
    EXPECT_THAT(phone.vibrations, ElementsAre(0.5f, 0.25f));
}

}  // namespace
}  // namespace game
