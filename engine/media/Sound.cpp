/*
 * Plays music and effects through SDL_mixer, or stays quiet when the audio can't be opened.
 * `found` turns a name into a path for both play methods and gives an empty one when there is no
 * audio or no file, on which they stop. Music is held one track at a time, while loaded effects
 * are kept by path until the speakers go.
 */
#include "engine/media/Sound.h"

#include <SDL_mixer.h>

#include <cmath>

#include "engine/assets/Files.h"
#include "engine/assets/Log.h"
#include "engine/media/BackEnd.h"

namespace engine {
namespace {

using Seat = BackEnd<Sound, SilentSound>;

struct FreeMusic {
    void operator()(Mix_Music* music) const { Mix_FreeMusic(music); }
};
struct FreeChunk {
    void operator()(Mix_Chunk* chunk) const { Mix_FreeChunk(chunk); }
};

// Out of range values are cut to 0 or 1 before scaling to the mixer's 128 steps: 0.5 gives 64, and
// 3 gives 128.
int level(float volume) {
    return int(std::lround(std::clamp(volume, 0.f, 1.f) * MIX_MAX_VOLUME));
}

class Speakers : public Sound {
public:
    Speakers() {
        constexpr int kRate = 44100, kStereo = 2, kBuffer = 1024, kEffectsAtOnce = 16;
        // A failure leaves `open_` false, and from then on the methods make no mixer calls on the
        // closed audio.
        open_ = Mix_OpenAudio(kRate, MIX_DEFAULT_FORMAT, kStereo, kBuffer) == 0;
        if (open_) {
            Mix_AllocateChannels(kEffectsAtOnce);
        } else {
            warn(std::string("no sound: ") + Mix_GetError());
        }
    }
    ~Speakers() override {
        if (!open_) return;
        // Channels stop first, so that none plays a chunk while it is freed. Chunks and music must
        // be gone before the audio closes; the members' own destructors then find nothing left to
        // free.
        Mix_HaltChannel(-1);
        effects_.clear();
        music_.reset();
        Mix_CloseAudio();
    }

    void playMusic(std::string_view file, bool loop) override {
        // Done before the search, so a missing file still ends the old track.
        music_.reset();  // also stops it
        const std::string path = found(file);
        if (path.empty()) return;
        // Not by its path, for then the name's ending decides what it is, and not what is inside.
        music_.reset(Mix_LoadMUS_RW(SDL_RWFromFile(path.c_str(), "rb"), 1));
        // The 1 at the end of the load call hands the stream to the mixer, which closes it. For
        // playing, -1 repeats without end and 1 plays once.
        if (!music_ || Mix_PlayMusic(music_.get(), loop ? -1 : 1) != 0) warn("cannot play " + path);
    }
    void stopMusic() override { music_.reset(); }
    void pauseMusic() override {
        if (open_) Mix_PauseMusic();
    }
    void resumeMusic() override {
        if (open_) Mix_ResumeMusic();
    }
    void setMusicVolume(float volume) override {
        if (open_) Mix_VolumeMusic(level(volume));
    }

    void playEffect(std::string_view file) override {
        const std::string path = found(file);
        if (path.empty()) return;
        // Each path is loaded once. A failed load leaves an empty entry, so the next call tries
        // again.
        auto& effect = effects_[path];
        if (!effect) effect.reset(Mix_LoadWAV(path.c_str()));
        if (!effect) return warn("cannot play " + path);
        // Takes a free channel; while all 16 are busy the effect is left out.
        Mix_PlayChannel(-1, effect.get(), 0);
    }
    void stopEffects() override {
        if (open_) Mix_HaltChannel(-1);
    }
    void setEffectVolume(float volume) override {
        if (open_) Mix_Volume(-1, level(volume));
    }

private:
    std::string found(std::string_view file) const {
        std::string path = open_ ? files().fullPath(file) : std::string();
        if (open_ && path.empty()) warn("no sound file " + std::string(file));
        return path;
    }

    bool open_ = false;
    std::unique_ptr<Mix_Music, FreeMusic> music_;
    std::unordered_map<std::string, std::unique_ptr<Mix_Chunk, FreeChunk>> effects_;
};

}  // namespace

Sound& sound() {
    return Seat::get();
}
void useSound(std::unique_ptr<Sound> sound) {
    Seat::use(std::move(sound));
}
SilentSound& recordSound() {
    return Seat::record();
}
std::unique_ptr<Sound> makeSpeakers() {
    return std::make_unique<Speakers>();
}

}  // namespace engine
