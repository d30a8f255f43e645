/*
 * Lists the latest log files and sends the ticked ones, one after the other. Start makes the rows,
 * and from then on row i stands for m_files[i]. UpLoadNext finds the next ticked row, DoUploadLog
 * posts its file, and the answer calls UpLoadNext again until the rows are used up. One timer
 * covers the whole run, and m_run tells its answers from those of an earlier run.
 */
#include "game/screens/settings/LogUploadLayer.h"

#include <algorithm>
#include <ctime>
#include <filesystem>

#include "base/WholeFile.h"
#include "engine/loop/Ticker.h"
#include "engine/ui/Ui.h"
#include "game/models/TimeModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/web/Services.h"
#include "game/shell/screens/TipsLayer.h"
#include "game/shell/screens/ways/Settings.h"
#include "game/shell/widgets/Grid.h"
#include "game/shell/widgets/Once.h"
#include "game/text/StringParser.h"
#include "hall/logger/ZKGLoggerService.h"
#include "hall/platform/device/SystemAPI.h"

namespace game {
namespace {

constexpr std::size_t kMostFiles = 30;
constexpr float kPatience = 15;  // seconds
constexpr const char* kTimer = "OnUploadTimeout";

// The latest ones; they are named after their time.
std::vector<std::string> GetFiles() {
    std::vector<std::string> names;
    std::error_code ignored;
    // A folder that can't be opened gives an empty list. Links are left out, as symlink_status
    // looks at the link and not at its target.
    for (const auto& entry :
         std::filesystem::directory_iterator(ZKGLoggerSystem::LogFiles::folder(), ignored))
        if (std::filesystem::is_regular_file(entry.symlink_status(ignored)))
            names.push_back(entry.path().filename());
    // The names begin with year, month and day, so the greatest name is the latest.
    std::ranges::sort(names, std::greater());
    // Cut before the sifting below: if 4 of the 30 are unwanted, 26 are left.
    names.resize(std::min(names.size(), kMostFiles));
    std::erase_if(names, [](const std::string& name) {
        return name.find(".log") == name.npos || name.find("orvo") != name.npos;  // the account service's own
    });
    return names;
}

std::string timeText(const char* form, std::time_t seconds) {
    char text[32];
    std::tm time{};
    localtime_r(&seconds, &time);
    // strftime returns the length it wrote, or 0 if the text doesn't fit, which makes the string
    // empty.
    return {text, std::strftime(text, sizeof text, form, &time)};
}

// The files are named in UTC; the player remembers what his own clock said.
std::string titleOf(const std::string& name) {
    for (const char* form : {"%Y-%m-%d_%H%M%S.log", "%Y-%m-%d_%H_Lastest.log"}) {
        // Cleared for each form: the second one reads no minutes or seconds, and they have to be
        // 0.
        std::tm time{};
        const char* end = strptime(name.c_str(), form, &time);
        // The form must match the name to its very end. Where the clock is eight hours ahead of
        // UTC, a name ending in _120000.log reads 20:00:00.
        if (end && !*end) return timeText("%Y-%m-%d %H:%M:%S", timegm(&time));
    }
    return name;
}

// What is logged reaches its file some seconds later.
void writeWhatWaits() {
    if (auto* logger = ZKGLoggerSystem::GetLoggerServiceInstance()) logger->FlushLog();
}

std::string queryOfReport() {
    const auto version = GetSystemFactoryInstance()->GetSystemAPI()->GetGameVersion();
    return "?uin=" + std::to_string(PlayerModel::GetInstance().GetMyUin()) +
           "&gameid=" + serviceSetting("webGameId").text() + "&gameversion=" + std::to_string(version) +
           "&logtype=Error&clientype=Android&time=" +
           timeText("%y-%m%d-%H%M%S000", TimeModel::GetInstance().GetServerTime());
}

}  // namespace

LogUploadLayer::LogUploadLayer()
    : UIBaseLayer({.type = UI_TYPE_LOG_UPLOAD, .popUp = true},
                  {.layout = "UI/MainUI/LogUpLoadLayer.csb",
                   .widgets = {{"ScrollView", &m_list},
                               {"BtnUpload", &m_btnUpload, once([this] { OnLogUploadBtnClick(); })},
                               {"ButtonClose", &LogUploadLayer::OnCloseLayer}}}) {}

void LogUploadLayer::Start() {
    // Comes before the listing, so that the listing sees what the flush has written.
    writeWhatWaits();
    m_files = GetFiles();
    EnsureGridCount(m_list, m_rows, int(m_files.size()));
    for (std::size_t i = 0; i < m_rows.size(); ++i) m_rows[i]->Init(titleOf(m_files[i]));
    m_list->jumpToTop();
    engine::show(FindChildNode("Node_Nothing"), m_files.empty());
}

void LogUploadLayer::OnLogUploadBtnClick() {
    if (m_isHiding) return;
    if (std::ranges::none_of(m_rows, [](const auto& row) { return row->isSelected(); }))
        return TipsLayer::showTips(textOf("NoFileUpLoad"));
    ++m_run;
    m_next = 0;
    // Has to come before the timer is started, as SetUploading cancels it.
    SetUploading(true);
    engine::ticker().every(this, kTimer, kPatience, [this](float) { OnUploadTimeout(); });
    UpLoadNext();
}

void LogUploadLayer::UpLoadNext() {
    // m_next moves on before the row is looked at, so the next call starts behind it. With rows 0
    // and 2 of three ticked, the first call sends 0, the second sends 2, and the third finds none
    // and reports success.
    while (m_next < m_rows.size())
        if (const std::size_t row = m_next++; m_rows[row]->isSelected()) return DoUploadLog(m_files[row]);
    SetUploading(false);
    TipsLayer::showTips(textOf("UpLoadSuccess"));
}

// What doesn't arrive ends in the time-out.
void LogUploadLayer::DoUploadLog(const std::string& name) {
    writeWhatWaits();
    std::string content = base::readFile(ZKGLoggerSystem::LogFiles::folder() + name).value_or("");
    if (content.empty()) return;
    // Ends the text at its first zero byte. Without one, find gives npos and the size stays.
    content.resize(std::min(content.find('\0'), content.size()));
    ask("logReport",
        {.method = engine::HttpRequest::Post,
         .url = queryOfReport(),
         .headers = {"Referer: " + serviceSetting("logReferer").text(),
                     "Content-Type: application/octet-stream; charset=UTF-8"},
         .body = "content=" + content},
        this, [this, run = m_run](const std::string&) {
            // After a time-out the player may start a new run; a late answer to the old one
            // mustn't push the new one on.
            if (run == m_run) UpLoadNext();
        });
}

void LogUploadLayer::OnUploadTimeout() {
    // From here on the player can close the screen or start again.
    m_isUploading = false;
    engine::setEnabled(m_btnUpload, true);
    TipsLayer::showTips(textOf("UpLoadTimeOut"));
}

void LogUploadLayer::SetUploading(bool uploading) {
    m_isUploading = uploading;
    engine::setEnabled(m_btnUpload, !uploading);
    engine::ticker().cancel(this, kTimer);
}

void LogUploadLayer::OnCloseLayer() {
    m_isHiding = true;
    // A run keeps the screen open until it has ended or timed out.
    if (m_isUploading) return TipsLayer::showTips(textOf("UpLoadWait"));
    Hide();
}

}  // namespace game
