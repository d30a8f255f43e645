// The game's sounds and the phone's vibration, as far as the player's options allow them.
//
//     SoundManager::playSound(SOUND_MENU_BUTTON);
//     SoundManager::playSoundWithFilePath("music/back.wav");
//     SoundManager::playMusic(SOUND_GAME_BG_MUSIC, true);
//     SoundManager::playEffectMusic(SOUND_TIMER, true);    // in place of the music, which doesn't come back
//
// What goes on matters too (game/playing): a table has no background music, and the tutorial keeps what it has.
#pragma once

#include <string_view>

namespace game {

enum eSoundType {
    SOUND_LEVEL_UP,
    SOUND_MENU_BUTTON,
    SOUND_BUTTON2,
    SOUND_CLOSE,
    SOUND_CHAT_MSG,
    SOUND_MATCH_SUCCESS,
    SOUND_EAT,
    SOUND_KILLED,
    SOUND_BOMB,
    SOUND_SELECT,
    SOUND_MOVE,
    SOUND_PUT_SPACE,
    SOUND_BUY,
    SOUND_DEAD,
    SOUND_SHOW_FLAG,
    SOUND_BATTLE_BUTTON,
    SOUND_TIMER,
    SOUND_WIN,
    SOUND_LOSE,
    SOUND_DRAW,
    SOUND_MATCHING,
    SOUND_DIGGLED,
    SOUND_CLICK_WRONG,
    SOUND_GAME_BG_MUSIC,
    SOUND_START,
    SOUND_BEGIN,
    SOUND_BOMB40,
};

enum SetttingSoundType { SETTING_SOUND = 1, SETTING_EFFECT = 2, SETTING_VIBRATE = 3 };

class SoundManager {
public:
    static void follow();  // from now on the music follows the player's switch in the settings

    static void playSound(int id);  // one without a file is silent
    static void playSound(std::string_view path) { playSoundWithFilePath(path); }
    static void playSoundWithFilePath(std::string_view path);

    static void playMusic(int id, bool loop);
    static void playMusic(std::string_view path, bool loop);
    static void playEffectMusic(int id, bool loop);
    static void playEffectMusic(std::string_view path, bool loop);  // in the tutorial too
    static void stopMusic();
    static void pauseMusic();
    static void resumeMusic();

    static void playVibrate(int milliseconds, bool force);

    // --- The player's own levels, 0 to 100. They last until the next music, which has a loudness of its own.
    static void initVolume();  // as he left them
    static void setBgMusicVolume(int volume);
    static void setEffectsVolume(int volume);
    static void setVibrateEnable(bool on);
    // Everything is off while power is saved, and comes back after it; but for the one that he is about to change.
    static void setPowerSave(bool on, SetttingSoundType changing);

    static void Finalize();  // nothing is heard any more
};

void PlayButtonSound();  // as what a click does

}  // namespace game
