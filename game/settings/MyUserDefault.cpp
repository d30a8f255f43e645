/*
 * Loads the options from the settings file, keeps them in one dictionary and writes that
 * dictionary back whole. The defaults serve as the model: they name the keys and the kind of each
 * value, and what is read from the file is fitted to them. Setters change memory only, apart from
 * the server time and the full reset, which store at once. Storing leaves out how many play in
 * each room.
 */
#include "game/settings/MyUserDefault.h"

#include "engine/assets/DictFile.h"
#include "engine/assets/Files.h"
#include "game/log/Log.h"

namespace game {
namespace {

using engine::Value;

// Stored levels are one higher than they mean, so 41 is a volume of 40.
constexpr int kOff = 1, kOn = 2, kVolume = 41, kScenes = 5;

Value scene(int id) {
    return {{"sceneID", id}, {"onlineNum", 0}, {"lowLimit", 0}, {"upLimit", 0}};
}
std::string sceneKey(int index) {
    return "sceneOnlineInfo" + std::to_string(index);
}

// Every key of the file, with its value on the first launch. Some are only carried along: other versions of the
// client know them.
Value firstLaunch() {
    // A new option has to be added here, since a key absent from this model is dropped when a file
    // is read.
    return {
        {"ChessStyle", 0},
        {"EXsoundValue", kVolume},
        {"EXeffectValue", kVolume},
        {"EXvibrateEnable", kOff},
        {"PowerSave", kOff},
        {"soundValue", kVolume},
        {"effectValue", kVolume},
        {"cardOpreationModule", 2},
        {"vibrateEnable", kOff},
        {"zoomEnable", kOn},
        {"bgmusicEnable", kOn},
        {"gamesoundEnable", kOn},
        {"anticlockEnable", kOn},
        {"zuanshiEnable", kOff},
        {"cardBackIndex", 1},
        {"limitDayXiangYun", 0},
        {"limitDayAiXin", 0},
        {"limitDayLongWen", 0},
        {"chessBoardRoomEnable", true},
        {"IsAgreeLoginPrivacy", kOff},
        {"IsFirstTimeShowPrivacy", kOff},  // which is yes
        {"IsFirstShowPanel", 0},
        {"serverTime", 0.0},
        {"sceneOnlineInfo0", scene(13008)},
        {"sceneOnlineInfo1", scene(10087)},
        {"sceneOnlineInfo2", scene(10008)},
        {"sceneOnlineInfo3", scene(11008)},
        {"sceneOnlineInfo4", scene(12008)},
        {"reSceneID", 0},
    };
}

constexpr std::string_view kBasic[] = {
    "soundValue",      "effectValue",   "cardOpreationModule", "vibrateEnable", "zoomEnable",
    "gamesoundEnable", "bgmusicEnable", "anticlockEnable",     "zuanshiEnable", "cardBackIndex"};

// What the file holds under a key, in the kind that belongs there; 0 when it is missing.
Value inKindOf(const Value& model, const Value& stored) {
    // The model decides the kind, not the file. A dictionary is walked by the model's keys, so
    // each room is converted entry by entry and a missing entry becomes 0.
    if (model.is<bool>()) return stored.truth();
    if (model.is<double>()) return stored.real();
    if (!model.is<Value::Dictionary>()) return stored.integer();
    Value::Dictionary entries;
    for (const auto& [key, entry] : model.dictionary()) entries[key] = inKindOf(entry, stored[key]);
    return entries;
}

// Held outside the options object, so the listener stays in place when the object is released and
// made again.
std::function<void(bool)>& bgmusicSwitch() {
    static std::function<void(bool)> call;
    return call;
}

}  // namespace

std::string MyUserDefault::getSettingsFile() {
    return engine::files().writable() + "settings";
}

MyUserDefault::MyUserDefault() : options_(firstLaunch()) {
    const std::string file = getSettingsFile();
    const Value stored = engine::DictFile::read(file);
    // A missing file and an unreadable one both arrive here as an empty dictionary. Only the
    // second exists on disk, and it must be moved away before the defaults are written under the
    // same name.
    if (!stored.dictionary().empty()) {
        options_ = inKindOf(options_, stored);
        return;
    }
    note("can't load setting files.");
    if (engine::files().exists(file)) engine::files().rename(file, file + ".damaged");
    writeUserDefaultInfo();
}

void MyUserDefault::writeUserDefaultInfo() {
    // Works on a copy, so the player counts set to 0 for the file stay as they are in memory.
    Value stored = options_;
    for (int i = 0; i < kScenes; ++i) stored.at(sceneKey(i)).at("onlineNum") = 0;
    if (engine::DictFile::write(getSettingsFile(), stored)) return;
    fault("can't save settings to files!!!");
}

void MyUserDefault::flush() {
    // A basic option that reads 0 was missing from the file. Nothing is stored then, so a
    // half-filled set doesn't replace what is there.
    if (std::ranges::all_of(kBasic, [&](auto option) { return kept(option) != 0; })) writeUserDefaultInfo();
}

void MyUserDefault::resetAllUserDefaultInfo() {
    const Value panel = options_["IsFirstShowPanel"];  // what he has seen, he has seen
    options_ = firstLaunch();
    options_.at("IsFirstShowPanel") = panel;
    writeUserDefaultInfo();
}

void MyUserDefault::setServerTime(std::int64_t seconds) {
    // A float has 24 significant bits, so present-day times move in steps of 128 seconds: (1 <<
    // 30) + 1 becomes 1 << 30.
    options_.at("serverTime") = float(seconds);  // as files have it
    writeUserDefaultInfo();
}

void MyUserDefault::setSceneOnlineNum(int scene, int number) {
    setOfScene(scene, {{"onlineNum", number}});
}
void MyUserDefault::setSceneMoneyLimit(int scene, int low, int up) {
    setOfScene(scene, {{"lowLimit", low}, {"upLimit", up}});
}

// Rooms are found by their id, not by their index. An id that none of the five holds changes
// nothing.
void MyUserDefault::setOfScene(int scene, const Value::Dictionary& values) {
    for (int i = 0; i < kScenes; ++i) {
        Value& info = options_.at(sceneKey(i));
        if (info["sceneID"].integer() != scene) continue;
        for (const auto& [key, value] : values) info.at(key) = value;
    }
}

void MyUserDefault::setBgmusicEnable(bool on) {
    // The option is set first, so a listener that reads it back gets the new state.
    turn("bgmusicEnable", on);
    if (bgmusicSwitch()) bgmusicSwitch()(on);
}

void MyUserDefault::onBgmusicSwitch(std::function<void(bool)> call) {
    bgmusicSwitch() = std::move(call);
}

}  // namespace game
