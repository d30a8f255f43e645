// The player's options on this device. They are kept in memory and stored all at once in the file "settings".
//
//     auto& options = MyUserDefault::sharedUserDefault();     // reads the file on first use
//     if (options.getVibrateEnable()) ...
//     options.setVibrateEnable(false);
//     options.writeUserDefaultInfo();                         // a setter alone stores nothing
//
// An option is a small number, in memory as in the file, and 0 means that it was never set: a switch is 1 (off)
// or 2 (on), a level one more than it means.
#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/base/Geometry.h"
#include "engine/base/Value.h"
#include "game/shared/CXSingleton.h"

namespace game {

class MyUserDefault : public CXSingleton<MyUserDefault> {
public:
    MyUserDefault();
    static MyUserDefault& sharedUserDefault() { return GetInstance(); }
    static void purgeSharedUserDefault() { Release(); }  // what wasn't stored is forgotten

    static std::string getSettingsFile();
    void writeUserDefaultInfo();
    void flush();                    // stores only when all of the basic options were set
    void resetAllUserDefaultInfo();  // as on the first launch, and stored

    int getSoundValue() const { return level("soundValue"); }  // 0 to 100; -1 when never set
    int getEffectValue() const { return level("effectValue"); }
    bool getBgmusicEnable() const { return isOn("bgmusicEnable"); }
    bool getGamesoundEnable() const { return isOn("gamesoundEnable"); }
    bool getVibrateEnable() const { return isOn("vibrateEnable"); }
    bool getAnticlockEnable() const { return isOn("anticlockEnable"); }
    bool getZuanshiEnable() const { return isOn("zuanshiEnable"); }  // whether purchases may cost diamonds
    bool getChessBoardZoomEnable() const { return options_["chessBoardRoomEnable"].truth(); }
    bool getIsAgreeLoginPrivacy() const { return isOn("IsAgreeLoginPrivacy"); }

    void setSoundValue(int value) { options_.at("soundValue") = value + 1; }
    void setEffectValue(int value) { options_.at("effectValue") = value + 1; }
    void setBgmusicEnable(bool on);  // the music follows at once
    void setGamesoundEnable(bool on) { turn("gamesoundEnable", on); }
    void setVibrateEnable(bool on) { turn("vibrateEnable", on); }
    void setAnticlockEnable(bool on) { turn("anticlockEnable", on); }
    void setZuanshiEnable(bool on) { turn("zuanshiEnable", on); }
    void setZoomEnable(bool on) { turn("zoomEnable", on); }
    void setChessBoardZoomEnable(bool on) { options_.at("chessBoardRoomEnable") = on; }
    void setIsAgreeLoginPrivacy(bool agreed) { turn("IsAgreeLoginPrivacy", agreed); }

    // Pieces, their controls and the picture's size as older boards offered them.
    int getChessStyle() const { return kept("ChessStyle"); }
    int getCardOpreationModule() const { return kept("cardOpreationModule"); }
    bool getZoomEnable() const { return isOn("zoomEnable"); }

    // While power is saved, the sounds and the vibration are off, and their own values wait here (SoundManager.h).
    bool getPowerSave() const { return isOn("PowerSave"); }
    int getExSoundValue() const { return level("EXsoundValue"); }
    int getExEffectValue() const { return level("EXeffectValue"); }
    bool getExVibrateEnable() const { return isOn("EXvibrateEnable"); }
    void setPowerSave(bool on) { turn("PowerSave", on); }
    void setExSoundValue(int value) { options_.at("EXsoundValue") = value + 1; }
    void setExEffectValue(int value) { options_.at("EXeffectValue") = value + 1; }
    void setExVibrateEnable(bool on) { turn("EXvibrateEnable", on); }

    // What the servers last said: the time, and of five rooms how many play there and with which purse.
    std::int64_t getServerTime() const { return std::int64_t(options_["serverTime"].real()); }
    void setServerTime(std::int64_t seconds);       // stored at once, and rounded
    void setSceneOnlineNum(int scene, int number);  // never stored
    void setSceneMoneyLimit(int scene, int low, int up);

    // The window at launch, in pixels. Later it may have another size (engine/scene/Stage.h).
    void setScreenWidth(int width) { screenWidth_ = width; }
    void setScreen(engine::Size screen) { screen_ = screen; }
    int getScreenWidth() const { return screenWidth_; }
    engine::Size getScreen() const { return screen_; }

    // These two are kept the other way round.
    bool getIsFirstTimeShowPrivacy() const { return !isOn("IsFirstTimeShowPrivacy"); }
    void setIsFirstTimeShowPrivacy(bool first) { turn("IsFirstTimeShowPrivacy", !first); }
    bool getIsFirstShowPanel() const { return kept("IsFirstShowPanel") == 1; }
    void setIsFirstShowPanel(bool first) { turn("IsFirstShowPanel", !first); }

    // Who plays the music hears when the player switches it. Empty: nobody.
    static void onBgmusicSwitch(std::function<void(bool on)> call);

private:
    int kept(std::string_view option) const { return std::int8_t(options_[option].integer()); }
    int level(std::string_view option) const { return kept(option) - 1; }
    bool isOn(std::string_view option) const { return kept(option) == 2; }
    void turn(std::string_view option, bool on) { options_.at(option) = on ? 2 : 1; }
    void setOfScene(int scene, const engine::Value::Dictionary& values);

    engine::Value options_;
    int screenWidth_ = 0;
    engine::Size screen_;
};

}  // namespace game
