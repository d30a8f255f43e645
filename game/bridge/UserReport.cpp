/*
 * Turns what happens to logins, rooms and the network into events for the platform, and keeps a
 * mark on disk while a game is played. A beginning stores the time in its field; the matching end
 * takes it out, leaves 0 there and sends the difference, so an end without a beginning sends
 * nothing. Init() hears most of this through notices, but a lost line and its return must be told
 * by direct calls. ProcInGameFlag() reports a mark that was left behind and removes it.
 */
#include "game/bridge/UserReport.h"

#include <span>

#include "engine/assets/Files.h"
#include "engine/scene/Stage.h"
#include "game/board/model/ChessLogic.h"
#include "game/bridge/NetManager.h"
#include "game/device/DeviceUtils.h"
#include "game/log/Log.h"
#include "game/notices/Network.h"
#include "game/playing/Playing.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/Table.h"
#include "sdk/PLWPlatform.h"

namespace game {
namespace {

// As TCMD_NETWORK_CHANGED counts them.
constexpr const char* kNetworks[] = {"APN_UNREACHABLE", "APN_WIFI",    "APN_2G", "APN_3G",
                                     "APN_4G",          "APN_UNKNOWN", "MAX_APN"};

constexpr const char* kGameStates[] = {"GAME_STATE_NONE",  "GAME_STATE_UNREADY", "GAME_STATE_LAYOUT",
                                       "GAME_STATE_READY", "GAME_STATE_PLAY",    "GAME_STATE_OVER",
                                       "GAME_STATE_REVIEW"};

// The empty name stands for a number outside the list, such as -1 or, among the networks, 7.
const char* nameIn(std::span<const char* const> names, int index) {
    return index >= 0 && index < int(names.size()) ? names[index] : "";
}

void send(std::string_view name, const std::vector<KVPair>& values) {
    PLWPlatform::GetInstance().PLWReportEvent(name, values, true);
}

KVPair network() {
    return {"ApnType", UserReport::GetApnString(NetManager::sharedNetManager().GetNetworkType())};
}

// Whether a table is watched, if there is one.
void addTable(std::vector<KVPair>& values) {
    // Without a table the value is left out altogether. Its words differ from those
    // PostPLWReportEvent() sends under the same key, which are the GAME_STATE names.
    if (UIManager::GetInstance().GetUILayer(UI_TYPE_GAME_CONTROLLER))
        values.push_back({"GameState", engine::stage().paused() ? "enterBackground" : "inGame"});
}

std::string hundredths(double seconds) {
    char text[32];
    // The length comes from snprintf, so the text has to fit: 3.14159 gives 3.14, and a time since
    // 1970 such as 1700000000.00 takes 13 of the 32 characters.
    return {text, std::size_t(std::snprintf(text, sizeof text, "%.2f", seconds))};
}

double begin(const std::string& what) {
    const double now = Utils::GetCurrentTime();
    note("UserReport::" + what + " = " + hundredths(now));
    return now;
}

std::string flagFile(UserReport::Interrupted game) {
    const std::string storage = Utils::getSDCardDirectory();
    if (storage.empty()) return {};
    return storage + "/Log/" + (game == UserReport::kFanfan ? "JQFlagFileFanfan.flg" : "JQFlagFileSiguo.flg");
}

}  // namespace

void UserReport::Init() {
    auto& notices = engine::notices();
    // Each observer calls back into this object and is registered under it, so Destroy() can
    // remove them all at once and must run before the object goes.
    notices.observe(this, NotifyOnNetworkReconnectBegin, [this] { OnNetworkReconnectBegin(); });
    notices.observe(this, NotifyOnEnterRoomBegin, [this] { OnEnterRoomBegin(); });
    notices.observe(this, NotifyOnEnterRoomEnd, [this] { OnEnterRoomEnd(); });
    notices.observe(this, NotifyOnLoginBegin, [this] { OnLoginBegin(); });
    notices.observe(this, NotifyOnLoginEnd, [this] { OnLoginEnd(); });
}

void UserReport::Destroy() {
    engine::notices().removeAll(this);
}

void UserReport::PostPLWReportEvent(std::string_view name) {
    send(name, {network(), {"GameState", GetGameStateString(ChessLogic::Singleton().m_gameState)}});
}

const char* UserReport::GetApnString(int networkType) {
    return nameIn(kNetworks, networkType);
}

const char* UserReport::GetGameStateString(int gameState) {
    return nameIn(kGameStates, gameState);
}

// --- how long it takes

void UserReport::OnNetworkReconnectBegin() {
    std::vector<KVPair> values{network()};
    addTable(values);
    send("NotifyOnNetworkReconnectBegin", values);
}

void UserReport::OnNetworkDisconnected() {
    // Another loss before the line is back overwrites the time, so the length is counted from the
    // latest one.
    m_fDisconnectedTime = Utils::GetCurrentTime();
}

void UserReport::OnNetworkReconnectEndSuccess() {
    // Taken out and cleared in one step, so a second success in a row sends nothing. Lost at 100.0
    // and back at 103.5 gives a TimeCost of 3.50.
    const double since = std::exchange(m_fDisconnectedTime, 0);
    if (since == 0) return;
    std::vector<KVPair> values{network(), {"TimeCost", hundredths(Utils::GetCurrentTime() - since)}};
    addTable(values);
    send("NotifyOnNetworkReconnectEnd", values);
}

void UserReport::OnEnterRoomBegin() {
    m_fEnterRoomBeginTime = begin("OnEnterRoomBegin. m_fEnterRoomBeginTime");
}

void UserReport::OnEnterRoomEnd() {
    if (const double since = std::exchange(m_fEnterRoomBeginTime, 0))
        send("NotifyOnEnterRoomEnd", {{"TimeCost", hundredths(Utils::GetCurrentTime() - since)}});
}

void UserReport::OnLoginBegin() {
    m_fLoginBeginTime = begin("OnLoginBegin. m_fLoginBeginTime");
}

void UserReport::OnLoginEnd() {
    const double since = std::exchange(m_fLoginBeginTime, 0);
    if (since == 0) return;
    const std::string elapsed = hundredths(Utils::GetCurrentTime() - since);
    send("NotifyOnLoginEnd", {{"LoginCost", elapsed}});
    note("UserReport::OnLoginEnd. elapsed = " + elapsed);
}

// --- interrupted games

void UserReport::SetInGameFlag() {
    if (ChessLogic::Singleton().m_gameState != GAME_STATE_PLAY) return;
    const std::string path = flagFile(isPlayed(Play::FlipVariant) ? kFanfan : kSiguo);
    if (path.empty()) return;
    engine::files().makeFolder(path.substr(0, path.rfind('/')));
    // The file is empty: that it exists is the whole mark, and its name says which game.
    engine::files().write(path, {});
}

UserReport::Interrupted UserReport::ClearInGameFlag() {
    Interrupted found = kNone;
    // Goes through both files even when the first was there, so no old mark stays. If both were,
    // the later one, kFanfan, is returned.
    for (const Interrupted game : {kSiguo, kFanfan})
        if (engine::files().remove(flagFile(game))) found = game;
    return found;
}

void UserReport::ProcInGameFlag() {
    note("UserReport ProcInGameFlag(), Start");
    // The marks are removed before anything is sent, so one interrupted game is not reported again
    // at the next launch.
    const Interrupted game = ClearInGameFlag();
    if (game == kFanfan) PostPLWReportEvent("NotifyOnNetworkDisconnectedKillFanfan");
    if (game == kSiguo) PostPLWReportEvent("NotifyOnNetworkDisconnectedKillSiguo");
    note("UserReport ProcInGameFlag(), End");
}

}  // namespace game
