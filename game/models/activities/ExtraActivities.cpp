/*
 * Keeps the list of picture activities in step with a small file from the web. Start asks for the
 * file and has the ticker ask again; a body with a higher version replaces the whole list.
 * Pictures come separately, on request, and the path of one is written into its entry before the
 * notice goes out. Since the list can be replaced while a picture is under way, entries are looked
 * up again when it arrives.
 */
#include "game/models/activities/ExtraActivities.h"

#include "engine/loop/Ticker.h"
#include "game/models/web/Pictures.h"
#include "game/models/web/Services.h"
#include "game/notices/Activities.h"
#include "game/text/TimeText.h"
#include "hall/web/WebJson.h"

namespace game {
namespace {

constexpr float kRefresh = 600;

// What there is to read of one; a member of the wrong kind is as good as none.
ActivityExtraCfg readExtra(const Json::Value& activity) {
    // Asked of something that is no object, each text is empty; a time that can't be read becomes
    // 0, and with a start of 0 the activity never opens.
    const auto text = [&activity](const char* name) {
        return activity.isObject() ? SorvGame::jsonText(activity, name).value_or("") : "";
    };
    return {.tabName = text("tab_name"),
            .pic = text("pic"),
            .start = ConvertTimeStringToUnixTime(text("start_time")).value_or(0),
            .end = ConvertTimeStringToUnixTime(text("end_time")).value_or(0)};
}

// Operators name their pictures, so that a new one doesn't take the place of another.
std::string fileOf(const std::string& address, int number) {
    // An address ending in pic/spring.png gives ActExtraspring.png. Without that folder, or with a
    // name that isFileName turns down, activity 2 gets ActExtra2.
    constexpr std::string_view kFolder = "pic/";
    const bool isNamed = address.find(kFolder) != address.npos;
    const std::string name = isNamed ? address.substr(address.rfind('/') + 1) : "";
    return "ActExtra" + (isFileName(name) ? name : std::to_string(number));
}

}  // namespace

// Back to -1, so that even a file without a version, which counts as 0, is taken. The old list
// stays until then.
void ExtraActivities::Start() {
    version_ = -1;
    ReqActExtraCfg();
    engine::ticker().every(this, "refresh", kRefresh, [this](float) { ReqActExtraCfg(); });
}

void ExtraActivities::Stop() {
    engine::ticker().cancelAll(this);
}

const ActivityExtraCfg* ExtraActivities::find(int number) const {
    const auto extra = extras_.find(number);
    return extra == extras_.end() ? nullptr : &extra->second;
}

void ExtraActivities::ReqActExtraCfg() {
    download("extraActivities", "10024", this, [this](const std::string& body) { OnGetActExtraCfg(body); });
}

// The version is noted before the activities are looked at: a newer file without them empties the
// list and isn't read twice. Clearing also forgets each localPic, so pictures must be requested
// anew.
void ExtraActivities::OnGetActExtraCfg(std::string_view body) {
    const auto file = SorvGame::readJsonObject(body);
    if (!file) return;
    const int version = SorvGame::jsonInteger(*file, "version").value_or(0);
    if (version <= version_) return;
    version_ = version;
    extras_.clear();
    const Json::Value& activities = (*file)["activity"];
    if (!activities.isObject()) return;
    // The keys are expected to run from 1 without a gap: three entries are read as "1", "2" and
    // "3".
    for (int number = 1; number <= int(activities.size()); ++number)
        extras_[number] = readExtra(activities[std::to_string(number)]);
}

// The address is copied because a refresh may clear the map, and with it what extra points to,
// before the picture comes.
void ExtraActivities::RequestExtraImage(int number) {
    const ActivityExtraCfg* extra = find(number);
    if (!extra) return;
    const std::string address = extra->pic;
    downloadPicture(address, fileOf(address, number), this, [this, number, address](const std::string& path) {
        const auto asked = extras_.find(number);
        const bool isWanted =
            asked != extras_.end() && asked->second.pic == address;  // or there is another by now
        if (!isWanted || path.empty()) return;
        asked->second.localPic = path;
        engine::notices().post(NOTIFY_ON_ACTIVITY_EXTRA_IMAGE, number);
    });
}

}  // namespace game
