/*
 * Shows the rooms of the flip variant and leads from a touched card to the search for an opponent.
 * The touch only sends a request through SelectFieldModel; the notice of success starts the
 * fade-out, and its end closes the screen and opens the search. Beside that, notices of the
 * phone's tilt show or remove the hint to turn it. The flip mode set in Start is taken back by the
 * back button alone, so it outlasts the screen on the way into a game.
 */
#include "game/flip/rooms/FanfanSelectFieldUILayer.h"

#include "engine/media/Device.h"
#include "engine/ui/Ui.h"
#include "game/board/tables/PVPMatchCfg.h"
#include "game/models/friends/FriendModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/ranks/RankListManager.h"
#include "game/models/room/GameModel.h"
#include "game/models/room/SelectFieldModel.h"
#include "game/notices/Network.h"
#include "game/notices/Rooms.h"
#include "game/playing/Playing.h"
#include "game/shell/screens/LoadingLayer.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/AroundGame.h"
#include "game/shell/screens/ways/Home.h"
#include "game/shell/widgets/Upright.h"
#include "game/sound/SoundManager.h"

namespace game {
namespace {

constexpr const char *kLayout = "UI/SelectFieldUI/FFSelectFieldLayer.csb",
                     *kTurnIt = "UI/SelectFieldUI/animation_XuanZhuan.csb";

}  // namespace

// The base is built first and gets the address of m_listView before that member is set to null, so
// the widget can be filled in only after construction. Whether he comes from the lobby is settled
// here, before Start switches the mode on.
FanfanSelectFieldUILayer::FanfanSelectFieldUILayer(const RoomList&)
    : UIBaseLayer({.type = UI_TYPE_FANFAN_SELECT_FIELD,
                   .replace = true,
                   .showMask = false,
                   .foregroundAutoLogin = true},
                  {.layout = kLayout,
                   .widgets = {{"ListView", &m_listView},
                               {"btn_back", &FanfanSelectFieldUILayer::OnBtnGoBackClick},
                               {"btn_help", opens(ways::Rules)}},
                   .notices = {{NotifyOnEnterRoomBegin, [] { UIManager::GetInstance().Close(UI_TYPE_HOME); }},
                               {NOTIFY_ON_ENTER_ROOM_SUCCESS, &FanfanSelectFieldUILayer::OnEnterRoomSuccess},
                               {engine::kTilted, &FanfanSelectFieldUILayer::OnDidAccelerate}}}),
      m_bFromLobby(!isPlayed(Play::FlipVariant)) {}

void FanfanSelectFieldUILayer::Start() {
    constexpr float kPause = 2;
    SelectFieldModel::GetInstance().SetFanfanMode(true);
    standUpright(m_pRootNode);
    m_rooms.emplace(*m_listView, FlipVariant, "Texture/ff_room_",
                    [this](std::int32_t scene) { OnRoomClick(scene); });
    // Touches on the cards do not count for the first two seconds.
    m_rooms->pause(kPause);
    m_purses.emplace(*m_pRootNode);
    PlayerModel::GetInstance().ReqGetCoin();
    // Kept as a member because OnEnterRoomSuccess plays the fade-out on the same timeline.
    m_timeline = engine::play(m_pRootNode, kLayout, "fadein");
    if (m_bFromLobby) StartSwitchAnimation();
    engine::device().watchTilt(true);
}

void FanfanSelectFieldUILayer::OnDestroy() {
    engine::device().watchTilt(false);
}

// --- how the phone is held

void FanfanSelectFieldUILayer::StartSwitchAnimation() {
    // Does nothing while the hint is up, or once it has been shown and removed.
    if (m_pSwitchAnimNode || !m_bSwitchAnimEnabled) return;
    m_pSwitchAnimNode = build(*this, {.layout = kTurnIt,
                                      .widgets = {{"Button_mask", [this] { StopSwitchAnimation(); }}},
                                      .timelines = {{}}});
}

void FanfanSelectFieldUILayer::StopSwitchAnimation() {
    // Leaves before the flag is cleared: a tilt that comes while no hint is up does not use up its
    // one showing.
    if (!m_pSwitchAnimNode) return;
    engine::remove(std::exchange(m_pSwitchAnimNode, nullptr));
    m_bSwitchAnimEnabled = false;
}

void FanfanSelectFieldUILayer::OnDidAccelerate(engine::Vec2 tilt) {
    constexpr float kHalf = 0.5f;
    // Between the two limits nothing changes, so small movements do not make the hint flicker. A
    // tilt of 0.9, 0 removes it, 0, -0.9 shows it, and 0.3, -0.3 does neither. With both limits
    // passed, x decides.
    if (tilt.x > kHalf)
        StopSwitchAnimation();
    else if (tilt.y < -kHalf)
        StartSwitchAnimation();
}

// --- into a room

void FanfanSelectFieldUILayer::OnRoomClick(std::int32_t scene) {
    SelectFieldModel::GetInstance().ReqEnterGame(scene);
}

void FanfanSelectFieldUILayer::OnEnterRoomSuccess() {
    LoadingLayer::HideLoadingLayer();
    // Set before the fade-out starts, so that its end cannot be missed.
    m_timeline->onEnd([this] { SearchOpponent(); });
    m_timeline->play("fadeout");
}

void FanfanSelectFieldUILayer::SearchOpponent() {
    constexpr float kTimeToThinkBetter = 5;
    // From here on no member is used, so the rest does not depend on the screen outliving Hide.
    // The same holds in OnBtnGoBackClick.
    Hide();
    SoundManager::stopMusic();
    SoundManager::playEffectMusic(SOUND_MATCHING, true);
    openScreen(ways::Matching);
    GameModel::GetInstance().ScheduleReqSitDown(kTimeToThinkBetter);
}

// --- back

void FanfanSelectFieldUILayer::OnBtnGoBackClick() {
    SelectFieldModel::GetInstance().SetFanfanMode(false);
    SoundManager::playSoundWithFilePath("music/selectBack.mp3");
    RankListManager::GetInstance().refreshRankFromIndex(0, RANK_FRIENDS_WEALTH_WEEK, 100);
    FriendModel::GetInstance().ReqGetGameFriend();
    Hide();
    openScreen(ways::Home);
}

}  // namespace game
