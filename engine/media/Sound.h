// Sounds: one track of music at a time, and any number of short effects above it.
//
//     sound().playMusic("music/gamebgmusic.mp3", true);   // replaces what plays
//     sound().playEffect("music/eat.mp3");
//
// Files are found through the search paths; a missing one is silent. Nothing is heard until the program puts
// speakers in place. A test looks at what would have been heard:
//
//     SilentSound& heard = recordSound();
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Sound {
public:
    virtual ~Sound() = default;
    virtual void playMusic(std::string_view file, bool loop) = 0;
    virtual void stopMusic() = 0;
    virtual void pauseMusic() = 0;
    virtual void resumeMusic() = 0;
    virtual void setMusicVolume(float volume) = 0;  // 0 to 1, for all music to come
    virtual void playEffect(std::string_view file) = 0;
    virtual void stopEffects() = 0;
    virtual void setEffectVolume(float volume) = 0;
};

Sound& sound();
void useSound(std::unique_ptr<Sound> sound);  // null: silence

std::unique_ptr<Sound> makeSpeakers();

struct SilentSound : Sound {
    std::string music;  // what plays, or stands paused
    bool loops = false, paused = false;
    std::vector<std::string> effects;  // since the start
    float musicVolume = 1, effectVolume = 1;

    void playMusic(std::string_view file, bool loop) override { music = file, loops = loop, paused = false; }
    void stopMusic() override { music.clear(); }
    void pauseMusic() override { paused = true; }
    void resumeMusic() override { paused = false; }
    void setMusicVolume(float volume) override { musicVolume = volume; }
    void playEffect(std::string_view file) override { effects.emplace_back(file); }
    void stopEffects() override {}
    void setEffectVolume(float volume) override { effectVolume = volume; }
};
SilentSound& recordSound();  // a new one, in place

}  // namespace engine
