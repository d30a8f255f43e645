#include "game/sound/SoundManager.h"

#include "engine/media/Device.h"
#include "engine/media/Sound.h"
#include "game/playing/Playing.h"
#include "game/settings/MyUserDefault.h"
#include "hall/log/Log.h"

namespace game {
namespace {

constexpr float kMusicVolume = 0.65f, kEffectMusicVolume = 0.4f;

// What an id plays as an effect, as music, and as an effect in the music's place.
struct Names {
    const char* effect = nullptr;
    const char* music = nullptr;
    const char* effectMusic = nullptr;
};
constexpr Names kNames[] = {
    {"level_up"},
    {"menubutton"},
    {"button2"},
    {"guanbi"},
    {"chatMsg"},
    {"MatchSuccess"},
    {"eat"},
    {"killed"},
    {"bomb"},
    {"Select"},
    {"move", "move", "move.mp3"},
    {"putspace"},
    {"buy"},
    {"dead"},
    {"showflag"},
    {"battle_button"},
    {"timer", "timer", "timer.mp3"},
    {"end_Completed", "win"},
    {"end_Failed", "lose"},
    {"end_pingju"},
    {nullptr, nullptr, "Matching.wav"},
    {"diggled"},
    {"Clickwrong"},
    {nullptr, "gamebgmusic"},
    {"start"},
    {"Begin"},
    {"bomb40"},
};
static_assert(std::size(kNames) == SOUND_BOMB40 + 1);

// Empty when the id has no such sound.
std::string fileOf(int id, const char* Names::*use, const char* ending = "") {
    const char* name = id >= 0 && id < int(std::size(kNames)) ? kNames[id].*use : nullptr;
    return name ? std::string("music/") + name + ending : std::string();
}

const MyUserDefault& options() {
    return MyUserDefault::sharedUserDefault();
}
void log(const std::string& text) {
    hall::log(hall::LogLevel::Info, "Zozuv", text);
}

}  // namespace

void SoundManager::follow() {
    MyUserDefault::onBgmusicSwitch([](bool on) {
        if (!on) return stopMusic();
        if (!isPlayed(Play::Table)) playMusic(SOUND_GAME_BG_MUSIC, true);
    });
}

void SoundManager::playSound(int id) {
    playSoundWithFilePath(fileOf(id, &Names::effect, ".mp3"));
}

void SoundManager::playSoundWithFilePath(std::string_view path) {
    if (!path.empty() && options().getGamesoundEnable()) engine::sound().playEffect(path);
}

void SoundManager::playMusic(int id, bool loop) {
    const std::string path = fileOf(id, &Names::music, ".mp3");
    if (path.empty() || !options().getBgmusicEnable()) return;
    engine::sound().playMusic(path, loop);
    engine::sound().setMusicVolume(kMusicVolume);
}

void SoundManager::playEffectMusic(int id, bool loop) {
    const std::string path = fileOf(id, &Names::effectMusic);
    if (path.empty() || isPlayed(Play::Tutorial) || !options().getGamesoundEnable()) return;
    log("SoundManager::playEffectMusic name = " + path + ",loop = " + std::to_string(loop));
    engine::sound().playMusic(path, loop);
    engine::sound().setMusicVolume(kEffectMusicVolume);
}

void SoundManager::stopMusic() {
    log("SoundManager::stopMusic ");
    if (!isPlayed(Play::Tutorial)) engine::sound().stopMusic();
}
void SoundManager::pauseMusic() {
    engine::sound().pauseMusic();
}
void SoundManager::resumeMusic() {
    engine::sound().resumeMusic();
}

void SoundManager::playVibrate(int milliseconds, bool force) {
    if (force || options().getVibrateEnable()) engine::device().vibrate(float(milliseconds) / 1000);
}

}  // namespace game
