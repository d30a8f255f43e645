#include "game/screens/settings/SettingsLayer.h"

#include "engine/ui/Ui.h"
#include "game/bridge/WebPages.h"
#include "game/bridge/account/LoginInfoManager.h"
#include "game/log/Log.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/tutorial/FFNewbieModel.h"
#include "game/models/tutorial/NewbieModel.h"
#include "game/notices/Login.h"
#include "game/notices/Questions.h"
#include "game/screens/settings/AboutLayer.h"
#include "game/screens/settings/CancelledLayer.h"
#include "game/screens/settings/FeedbackLayer.h"
#include "game/screens/settings/LogUploadLayer.h"
#include "game/screens/settings/PermissionSettingLayer.h"
#include "game/settings/MyUserDefault.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/AroundGame.h"
#include "game/shell/screens/ways/Players.h"
#include "game/shell/screens/ways/Settings.h"
#include "game/shell/screens/ways/Table.h"
#include "game/shell/widgets/Head.h"
#include "game/sound/SoundManager.h"

namespace game {
namespace {

template <class Layer>
auto shows() {
    return [] { openScreen<Layer>(); };
}

void store(void (MyUserDefault::*turn)(bool), bool on) {
    MyUserDefault& options = MyUserDefault::sharedUserDefault();
    (options.*turn)(on);
    options.writeUserDefaultInfo();
}

// The switch shows an option of this device, and changes it at once.
void connect(km::ToggleButton& button, bool (MyUserDefault::*isOn)() const,
             void (MyUserDefault::*turn)(bool)) {
    button.setChecked((MyUserDefault::sharedUserDefault().*isOn)());
    button.setCheckBoxCallback([turn](bool on) { store(turn, on); });
}

bool isAtTable() {
    const auto& screens = UIManager::GetInstance();
    return screens.GetUILayer(UI_TYPE_GAME_CONTROLLER) || screens.GetUILayer(UI_TYPE_FANFAN_GAME) ||
           screens.GetUILayer(UI_TYPE_REVIEW_BOARD);
}

}  // namespace

SettingsLayer::SettingsLayer()
    : AbstractLayer({.type = UI_TYPE_SETTINGS, .popUp = true},
                    {.layout = "MainUI/SettingLayer.csb",
                     .widgets = {{"Music", &m_music},
                                 {"Effect", &m_effect},
                                 {"Zoom", &m_zoom},
                                 {"Vibrate", &m_vibrate},
                                 {"Order", &m_order},
                                 {"OpenInfo", &m_openInfo},
                                 {"ButtonClose", &SettingsLayer::OnBtnClose},
                                 {"ButtonLogout", &SettingsLayer::onLogout},
                                 {"RuleSiguo", &SettingsLayer::onViewRuleSiguo},
                                 {"Rule", &SettingsLayer::onViewRule},
                                 {"BBS", &m_others[0], &openLurviGroup},
                                 {"Feedback", &m_others[1], shows<FeedbackLayer>()},
                                 {"Log", &m_others[2], shows<LogUploadLayer>()},
                                 {"About", &m_others[3], shows<AboutLayer>()},
                                 {"Cancelled", shows<CancelledLayer>()},
                                 {"PermissionSetting", shows<PermissionSettingLayer>()},
                                 {"ChildrenPrivacy", opensPage("childrenProtection")},
                                 {"Privacy", opensPage("privacyProtection")},
                                 {"UserAgreement", opensPage("userAgreement")},
                                 {"ThirdInfo", opensPage("sharedInformation")},
                                 {"GuangGao", opensPage("advertising")},
                                 {"BeiAnHao", opensPage("internetFiling")}},
                     .notices = {{NOTIFY_ON_QUESTION, &SettingsLayer::ShowOpenInfo}}}) {}

// Where there is no group to visit, the buttons below move up.
void SettingsLayer::onCreate() {
    if (LoginInfoManager::GetInstance().getLoginType() == LoginType::Lurvi) return;
    m_others[0]->setVisible(false);
    for (std::size_t i = m_others.size() - 1; i > 0; --i)
        m_others[i]->setPosition(m_others[i - 1]->position());
}

void SettingsLayer::onStart() {
    connect(m_music, &MyUserDefault::getBgmusicEnable, &MyUserDefault::setBgmusicEnable);
    connect(m_effect, &MyUserDefault::getGamesoundEnable, &MyUserDefault::setGamesoundEnable);
    connect(m_zoom, &MyUserDefault::getChessBoardZoomEnable, &MyUserDefault::setChessBoardZoomEnable);
    connect(m_vibrate, &MyUserDefault::getVibrateEnable, &MyUserDefault::setVibrateEnable);
    m_order.setChecked(false);
    m_order.setCheckBoxCallback(
        [](bool clockwise) { store(&MyUserDefault::setAnticlockEnable, !clockwise); });
    m_order.setEnable(false);  // all tables go round the same way

    const PlayerOnlineInfo* me = PlayerModel::GetInstance().GetMyInfo();
    if (!me) return;
    const bool isGuest = LoginInfoManager::GetInstance().getLoginType() == LoginType::Guest;
    engine::setText(FindChildNode("UserName"), playerName(isGuest ? "" : me->strNickName, me->dwUin));
    note("-->> SettingsLayer::onStart uin: = " + std::to_string(me->dwUin) +
         ",  openInfo := " + std::to_string(me->iOpenInfo));
    ShowOpenInfo();
    m_openInfo.setCheckBoxCallback([this](bool on) { m_isOpenInfo = on; });
}

void SettingsLayer::ShowOpenInfo() {
    const PlayerOnlineInfo* me = PlayerModel::GetInstance().GetMyInfo();
    if (me && !m_isOpenInfo) m_openInfo.setChecked(me->iOpenInfo != 0);
}

void SettingsLayer::OnBtnClose() {
    SendOpenInfo();
    Hide();
}

// At a table his profile opens again, and shows what others see from now on.
void SettingsLayer::SendOpenInfo() {
    PlayerModel& players = PlayerModel::GetInstance();
    PlayerOnlineInfo* me = players.GetPlayerInfo(players.GetMyUin());
    if (!me || !m_isOpenInfo || *m_isOpenInfo == (me->iOpenInfo != 0)) return;
    note("-->> SettingsLayer::OnBtnClose  openInfo:= " + std::to_string(*m_isOpenInfo));
    players.ReqSetOpenInfo(*m_isOpenInfo);
    me->iOpenInfo = *m_isOpenInfo;
    if (isAtTable()) openScreen(ways::PlayerInfo, me->dwUin);
}

void SettingsLayer::onLogout() {
    SoundManager::playSound(SOUND_CLOSE);
    MessageBoxUILayer::Ask(PlayerModel::GetInstance().getTips("ConfirmLogout"), this,
                           [] { engine::notices().post(REQUEST_LOGOUT_DIRECT); });
}

// --- the tutorials

void SettingsLayer::onViewRuleSiguo() {
    UIManager::GetInstance().Close(UI_TYPE_PLAYER_INFO);
    Hide();
    NewbieModel::GetInstance().m_bReplay = true;
    NewbieModel::GetInstance().ReqNewbieInfo();
}

void SettingsLayer::onViewRule() {
    UIManager::GetInstance().Close(UI_TYPE_PLAYER_INFO);
    Hide();
    FFNewbieModel::GetInstance().StartFFNewbie();
}

}  // namespace game
