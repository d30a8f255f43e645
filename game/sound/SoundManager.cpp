/*
 * Turns sound ids into files under music/ and hands them to the engine when the player's options
 * and the current play allow it. Background music and effect music go through the engine's one
 * music place, so the later one replaces the earlier and sets its own loudness. The player's
 * levels are kept in the options and passed on to the engine; power saving puts them aside there
 * and fetches them back.
 */
#include "game/sound/SoundManager.h"

#include <algorithm>

#include "engine/media/Device.h"
#include "engine/media/Sound.h"
#include "game/log/Log.h"
#include "game/playing/Playing.h"
#include "game/settings/MyUserDefault.h"

namespace game {
namespace {

constexpr float kMusicVolume = 0.65f, kEffectMusicVolume = 0.4f;

// What an id plays as an effect, as music, and as an effect in the music's place.
struct Names {
    // Null where an id has no such use; fileOf() then gives an empty path, which plays nothing.
    const char* effect = nullptr;
    const char* music = nullptr;
    // With its ending, unlike the other two, because the files differ in kind: move.mp3 but
    // Matching.wav.
    const char* effectMusic = nullptr;
};
// Indexed by eSoundType, so the rows must keep the order of the enum.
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
// Catches a row too few or too many, but not two that are swapped.
static_assert(std::size(kNames) == SOUND_BOMB40 + 1);

// Empty when the id has no such sound.
std::string fileOf(int id, const char* Names::*use, const char* ending = "") {
    // The range is checked before the table is read: 16 as an effect gives music/timer.mp3, while
    // 20, which has no effect, and 27, which is past the end, give an empty path.
    const char* name = id >= 0 && id < int(std::size(kNames)) ? kNames[id].*use : nullptr;
    return name ? std::string("music/") + name + ending : std::string();
}

MyUserDefault& options() {
    return MyUserDefault::sharedUserDefault();
}
float shareOf(int volume) {  // one that was never set is silent
    return float(std::clamp(volume, 0, 100)) / 100;
}
}  // namespace

void SoundManager::follow() {
    // On the way back on, playMusic() asks the option again, so it must already be stored when
    // this is called.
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
    playMusic(fileOf(id, &Names::music, ".mp3"), loop);
}

void SoundManager::playMusic(std::string_view path, bool loop) {
    if (path.empty() || !options().getBgmusicEnable()) return;
    engine::sound().playMusic(path, loop);
    // Set after each start, so it replaces the level that the player chose.
    engine::sound().setMusicVolume(kMusicVolume);
}

// The tutorial is checked only here, by id; the overload for a path plays there too.
void SoundManager::playEffectMusic(int id, bool loop) {
    if (!isPlayed(Play::Tutorial)) playEffectMusic(fileOf(id, &Names::effectMusic), loop);
}

void SoundManager::playEffectMusic(std::string_view path, bool loop) {
    // This obeys the switch for game sounds, not the one for music, although it takes the music's
    // place.
    if (path.empty() || !options().getGamesoundEnable()) return;
    note("SoundManager::playEffectMusic name = " + std::string(path) + ",loop = " + std::to_string(loop));
    engine::sound().playMusic(path, loop);
    engine::sound().setMusicVolume(kEffectMusicVolume);
}

void SoundManager::stopMusic() {
    note("SoundManager::stopMusic ");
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

// --- the player's own levels

void SoundManager::initVolume() {
    engine::sound().setMusicVolume(shareOf(options().getSoundValue()));
    engine::sound().setEffectVolume(shareOf(options().getEffectValue()));
}

void SoundManager::setBgMusicVolume(int volume) {
    // The option keeps the number as given; only the engine's share is held to 0 to 1, so 150 is
    // stored as 150 and heard as 1.
    options().setSoundValue(volume);
    engine::sound().setMusicVolume(shareOf(volume));
}
void SoundManager::setEffectsVolume(int volume) {
    options().setEffectValue(volume);
    engine::sound().setEffectVolume(shareOf(volume));
}
void SoundManager::setVibrateEnable(bool on) {
    options().setVibrateEnable(on);
}

void SoundManager::setPowerSave(bool on, SetttingSoundType changing) {
    MyUserDefault& his = options();
    // A second call with the same value must stop here: it would save the zeros of the first over
    // the player's own levels.
    if (his.getPowerSave() == on) return;
    his.setPowerSave(on);
    // Saved before the setters below, which write into the same options.
    if (on) {
        his.setExSoundValue(his.getSoundValue());
        his.setExEffectValue(his.getEffectValue());
        his.setExVibrateEnable(his.getVibrateEnable());
    }
    // With 30 and 70 saved, ending it with SETTING_EFFECT brings the music back to 30 and leaves
    // the effects at 0.
    const auto isOff = [&](SetttingSoundType type) { return on || changing == type; };
    setBgMusicVolume(isOff(SETTING_SOUND) ? 0 : his.getExSoundValue());
    setEffectsVolume(isOff(SETTING_EFFECT) ? 0 : his.getExEffectValue());
    setVibrateEnable(!isOff(SETTING_VIBRATE) && his.getExVibrateEnable());
    // After setVibrateEnable(), whose option decides: nothing is felt when saving begins, or when
    // vibration is the one left off.
    playVibrate(500, false);  // he feels that it is back
}

void SoundManager::Finalize() {
    engine::useSound(nullptr);
}

void PlayButtonSound() {
    SoundManager::playSound(SOUND_MENU_BUTTON);
}

}  // namespace game
