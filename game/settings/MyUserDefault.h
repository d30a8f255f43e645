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
    void flush();  // stores only when all of the basic options were set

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

    // These two are kept the other way round.
    bool getIsFirstTimeShowPrivacy() const { return !isOn("IsFirstTimeShowPrivacy"); }
    void setIsFirstTimeShowPrivacy(bool first) { turn("IsFirstTimeShowPrivacy", !first); }
    void setIsFirstShowPanel(bool first) { turn("IsFirstShowPanel", !first); }

    // Who plays the music hears when the player switches it. Empty: nobody.
    static void onBgmusicSwitch(std::function<void(bool on)> call);

private:
    int kept(std::string_view option) const { return std::int8_t(options_[option].integer()); }
    int level(std::string_view option) const { return kept(option) - 1; }
    bool isOn(std::string_view option) const { return kept(option) == 2; }
    void turn(std::string_view option, bool on) { options_.at(option) = on ? 2 : 1; }

    engine::Value options_;
};

}  // namespace game
