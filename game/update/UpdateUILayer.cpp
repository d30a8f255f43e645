/*
 * Shows the update to the player. m_update decides what happens; Step() looks at its state, and
 * either draws a new one or moves the update on and refreshes the numbers of a download. The
 * player's answers go back through accept(), decline(), retry() and failureIsRead(). End() hides
 * the layer and posts NOTIFY_ON_UPDATE_END, while closing an offer may quit the program instead.
 */
#include "game/update/UpdateUILayer.h"

#include <cstdio>

#include "engine/loop/Ticker.h"
#include "engine/scene/Stage.h"
#include "engine/ui/ListView.h"
#include "game/log/Log.h"
#include "game/models/LoginModel.h"
#include "game/notices/App.h"
#include "game/notices/Mail.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/ways/Login.h"
#include "game/text/StringParser.h"
#include "hall/platform/device/ApnService.h"

namespace game {
namespace {

constexpr float kBetweenTries = 3;  // seconds, without a network
// The shift is done in int, where 1000 << 20 still fits; from 2048 on it would overflow before it
// is widened.
constexpr std::uint64_t kLargestShown = 1000 << 20;

std::string withOneDecimal(float number, const char* unit) {
    // The largest float takes 41 characters this way, so there is room for it, a sign and a unit
    // of four.
    char text[48];
    std::snprintf(text, sizeof text, "%.1f%s", number, unit);
    return text;
}

int networkType() {
    return SorvGame::GetApnServiceInstance()->GetApnType();
}

// kRefused carries the HTTP status and can't be compared as a whole: 404 gives 0x15200194, which
// isn't in the range of isOfNetwork() and so ends as VS_FailRefused. A new code with a text of its
// own has to be asked for before the last line.
const char* whyFailed(UpdateError error) {
    if (error == kNoRoom) return "VS_FailNoRoom";
    if (error == kForged) return "VS_FailForged";
    if (error == kNotInstalled) return "VS_FailNotInstalled";
    if (error == kTooSlow) return "VS_FailTooSlow";
    return isOfNetwork(error) ? "VS_Fail" : "VS_FailRefused";
}

std::string GetNetWorkType() {
    constexpr const char* kTypes[] = {"", "WIFI", "2G", "3G", ""};
    const int type = networkType();
    // A type below 0 or above 3 gives an empty text, for which ShowOffer() hides the label.
    return type == 0 ? textOf("unreachable") : kTypes[std::clamp(type, 0, 4)];
}

}  // namespace

UpdateUILayer::UpdateUILayer()
    : UIBaseLayer({.type = UI_TYPE_UPDATE, .showMask = false},
                  {.layout = "UI/UpdateUI/Update.csb",
                   .widgets = {{"bot", &m_bot},
                               {"sp_loading", &m_loading},
                               {"mask_tips", &m_maskTips},
                               {"txt_tip", &m_txtTip},
                               {"loadingBar", &m_bar},
                               {"txt_yixiazai", &m_txtLoaded},
                               {"txt_packagesize", &m_txtSize},
                               {"txt_speed", &m_txtSpeed}},
                   .notices = {{NOTIFY_ON_GET_NOTICE_DATA, &UpdateUILayer::OnNoticeLoad}},
                   .timelines = {{.animation = "loop"}},
                   .rises = {{"Sp_bg", 0.5f}, {"sp_logo_1", 0.5f}},
                   .grows = {{"bg", 1}}}) {}

void UpdateUILayer::Start() {
    // Nothing is left to step then, so no ticker is set up.
    if (m_update.state() == VersionUpdate::Ended) return End();
    ShowState();
    engine::ticker().every(this, "Step", 0, [this](float) { Step(); });
}

// A state may last for one step only. It is shown first, so that what comes after it is news, too.
void UpdateUILayer::Step() {
    if (std::exchange(m_shown, m_update.state()) != m_update.state()) {
        // Indexed by the state, so the texts must keep the order of VersionUpdate's states.
        constexpr const char* kStates[] = {"checks", "offers a new program", "loads", "has no line",
                                           "has ended"};
        note(std::string("update: ") + kStates[m_update.state()]);
        return ShowState();
    }
    m_update.step();
    // The state is asked for again, since step() may just have left the download behind.
    if (m_update.state() == VersionUpdate::Downloading) ShowProgress(*m_update.download());
}

void UpdateUILayer::ShowState() {
    const auto state = m_update.state();
    m_maskTips->setVisible(state != VersionUpdate::Offered);
    m_loading->setVisible(state == VersionUpdate::Checking);
    m_bot->setVisible(state == VersionUpdate::Downloading || state == VersionUpdate::Disconnected);
    switch (state) {
        case VersionUpdate::Checking:
            return m_txtTip->setText(textOf("VS_GetVersionInfo"));
        case VersionUpdate::Offered:
            // An offer can come with a failure. The box then says why, and the offer is made all
            // the same.
            if (m_update.failure()) MessageBoxUILayer::ShowMessage(textOf(whyFailed(m_update.failure())));
            return ShowOffer();
        case VersionUpdate::Downloading:
            // ShowProgress() fills in the texts with the next step that still finds a download.
            return;
        case VersionUpdate::Disconnected:
            return ShowDisconnected();
        case VersionUpdate::Ended:
            return m_update.failure() ? ShowFailure() : End();
    }
}

// The login may go by itself, and would take the box away before he has read it.
void UpdateUILayer::ShowFailure() {
    // End() is left to OnFailureRead(), so whoever waits for NOTIFY_ON_UPDATE_END goes on only
    // after the box is answered.
    MessageBoxUILayer::ShowMessage({.text = textOf(whyFailed(m_update.failure())),
                                    .answer = {this, &UpdateUILayer::OnFailureRead},
                                    .needed = true});
}

void UpdateUILayer::OnFailureRead(int) {
    m_update.failureIsRead();
    End();
}

void UpdateUILayer::End() {
    Hide();
    engine::notices().post(NOTIFY_ON_UPDATE_END);
}

// --- a new program

void UpdateUILayer::ShowOffer() {
    // An earlier offer goes first, or m_tip would lose it and it would stay on the screen.
    CloseOffer();
    m_tip = load(*this, {.layout = "UI/UpdateUI/Tip.csb",
                         .widgets = {{"btn_confirm", &UpdateUILayer::OnBtnConfirmClick},
                                     {"btn_close", &UpdateUILayer::OnBtnCloseClick}},
                         .rises = {{"tip", 0.5f}, {"mask", 0.5f}},
                         .grows = {{"mask", 1}}});
    const Release& release = m_update.release();
    engine::setText(engine::find(m_tip, "txt_version"), release.version.text());
    engine::setText(engine::find(m_tip, "txt_packagesize"), GetSize(release.size));
    const std::string network = GetNetWorkType();
    engine::setText(engine::find(m_tip, "txt_huanjing"), network);
    engine::show(engine::find(m_tip, "Label_huanjing"), !network.empty());
    // A notice that is there already is shown at once. Otherwise it is asked for, and
    // NOTIFY_ON_GET_NOTICE_DATA calls OnNoticeLoad() when it has come.
    if (LoginModel::GetInstance().GetNotice().version > 0) return OnNoticeLoad();
    LoginModel::GetInstance().ReqNoticeInfo();
}

void UpdateUILayer::CloseOffer() {
    engine::remove(std::exchange(m_tip, nullptr));
}

void UpdateUILayer::OnNoticeLoad() {
    engine::setText(engine::find(m_tip, "Txt_UpdateContent"), LoginModel::GetInstance().GetNotice().content);
    if (auto* list = engine::find<engine::ListView>(m_tip, "List_content")) list->refresh();
}

void UpdateUILayer::OnBtnConfirmClick() {
    CloseOffer();
    m_update.accept();
}

void UpdateUILayer::OnBtnCloseClick() {
    // If decline() answers true, the update goes on without the offer. Otherwise closing it quits
    // the program: the notice goes out first, then the stage ends.
    if (m_update.decline()) return CloseOffer();
    engine::notices().post(NOTIFY_ON_QUIT);
    engine::stage().end();
}

// --- what is loaded

void UpdateUILayer::ShowProgress(const Download& download) {
    const std::uint64_t size = m_update.release().size;
    m_txtTip->setText(textOf(download.state() == Download::Loading ? "VS_DownloadData" : "VS_CheckApkMd5"));
    // Divided as double, for a float holds every whole number only up to 16 MB. 7.5 of 30 MB give
    // 25.
    m_bar->setPercent(100 * float(double(download.loaded()) / double(size)));
    m_txtLoaded->setText(GetSize(download.loaded()));
    m_txtSize->setText("/ " + GetSize(size));
    m_txtSpeed->setText(withOneDecimal(download.speed(), "KB/s"));
}

void UpdateUILayer::ShowDisconnected() {
    // Reconnect() may have switched it on while it waited.
    m_loading->setVisible(false);
    MessageBoxUILayer::ShowMessage(
        {.text = textOf("NetWorkDisconnect"), .answer = {this, &UpdateUILayer::Reconnect}, .needed = true});
}

void UpdateUILayer::Reconnect(int) {
    // With a network the update goes on. Without one the box comes back after three seconds, and
    // the network is looked at again only when the player answers it.
    if (networkType() != 0) return m_update.retry();
    m_loading->setVisible(true);
    engine::ticker().once(this, "ShowDisconnected", kBetweenTries, [this](float) { ShowDisconnected(); });
}

std::string UpdateUILayer::GetSize(std::uint64_t bytes) {
    // What is beyond the limit is shown as "0.0B". Otherwise the unit follows the size: 1023 gives
    // "1023.0B", 1536 gives "1.5KB", and 31457280 gives "30.0MB".
    if (bytes > kLargestShown) bytes = 0;
    if (bytes < 1 << 10) return withOneDecimal(float(bytes), "B");
    if (bytes < 1 << 20) return withOneDecimal(float(bytes) / (1 << 10), "KB");
    return withOneDecimal(float(bytes) / (1 << 20), "MB");
}

}  // namespace game
