/*
 * Plays a generated tone through SDL_mixer and asks the library what is running, then follows the
 * keyboard from one field to another in a log. Both tests go through the global `sound()` and
 * `keyboard()`, so each puts its own device in place first.
 */
#include <SDL_mixer.h>
#include <gtest/gtest.h>

#include "engine/assets/Files.h"
#include "engine/media/Device.h"
#include "engine/media/Keyboard.h"
#include "engine/media/Sound.h"

namespace engine {
namespace {

struct Field : Ref {};

TEST(Speakers, PlayWhatIsThereAndPassOverWhatIsNot) {
    // Must be set before `makeSpeakers` opens the audio; with this driver no sound hardware is
    // needed.
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    const std::string tone = files().writable() + "tone.mp3";  // a wave, whatever its name says
    // The length is given by hand because the text holds null bytes, at which it would otherwise
    // end.
    std::string wave(
        "RIFF\x24\x20\0\0WAVEfmt \x10\0\0\0\x01\0\x01\0\x40\x1F\0\0\x40\x1F\0\0\x01\0\x08\0data\0\x20\0\0",
        44);
    files().write(tone, wave.append(0x2000, '\x80'));

    useSound(makeSpeakers());
    sound().playMusic(tone, true);
    EXPECT_TRUE(Mix_PlayingMusic());
    sound().playEffect(tone);
    // Channel -1 asks how many of all channels are playing.
    EXPECT_EQ(Mix_Playing(-1), 1);
    sound().playEffect("no such effect.mp3");
    sound().stopEffects();
    EXPECT_EQ(Mix_Playing(-1), 0);
    sound().playMusic("no such music.mp3", true);  // replaces what plays all the same
    EXPECT_FALSE(Mix_PlayingMusic());
    useSound(nullptr);
}

TEST(Keyboard, WritesForOneFieldAtATime) {
    RecordedDevice& phone = recordDevice();
    Own<Field> first = make<Field>(), second = make<Field>();
    std::string log;
    const auto typing = [&](std::string name) {
        return Typing{
            .typed = [&log, name](std::string_view text) { log += name + "+" + std::string(text) + " "; },
            .erased = [&log, name] { log += name + "- "; },
            .closed = [&log, name] { log += name + ". "; }};
    };
    // No field is open yet, so this must leave no trace in the log.
    keyboard().type("lost");
    keyboard().open(first.get(), typing("1"));
    keyboard().type("你");
    keyboard().open(second.get(), typing("2"));
    keyboard().erase();
    EXPECT_TRUE(phone.keyboard);
    second = nullptr;  // its screen closed without a word
    keyboard().type("lost");
    keyboard().close();
    EXPECT_FALSE(phone.keyboard);
    // "1." comes from opening the second field. There is no "2.", because that field was gone
    // before `close`.
    EXPECT_EQ(log, "1+你 1. 2- ");
}

}  // namespace
}  // namespace engine
