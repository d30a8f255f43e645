// What may be asked of the main scene and its layers, and has no effect: the open screens see to it by themselves. The
// classes derive from these, so that whoever calls the names finds them there.
#pragma once

#include <string_view>

namespace game {

struct MainControllerWithoutEffect {
    // --- Questions of the login screen. It shows its buttons by itself, whatever the answer.
    void showMenu(int) {}
    void OnReturnLoginCallback(int) {}
    void OnNetWorkAbnormalCallback(int) {}
    void OnLoginTimeoutCallback(int) {}
    void OnEnterRoomLockedCallback(int) {}

    // --- News of the player, his purse, his tasks and the rank lists. Whatever shows them hears of them.
    void NotifyEnterForeground() {}
    void NotifyLoginConnected() {}
    void UpdateScore() {}
    void UpdateFaceMyself() {}
    void UpdateHead() {}
    void getMyCoinDianmondNotification() {}
    void buyCoinsNotification() {}
    void NotifyGetTaskData() {}
    void NotifyGetTaskReward() {}
    void NotifyUpdateTaskData() {}
    void refreshHomeRankData() {}
    void closeTaskLayer() {}

    // --- Timers. The broadcast bar (BrocastLayer.h) and the word of a lost line (ReconnectTipsLayer.h) have their own.
    void registBrocastTimer() {}
    void showRepeatBrocast() {}
    void showNoneRepeatBrocast() {}
    void OnResponseBrocastParam() {}
    void localReplayTimeOunt() {}
};

// The main layer has no buttons that could wait for an update.
struct MainLayerWithoutEffect {
    void setTouchEnable(bool) {}
    void setInUpdateMust(bool) {}
};

// Nothing is measured while the layer covers the scene, and nothing can be called off.
struct TransitionWithoutEffect {
    void startProgressBarAction() {}
    void stopProgressBarAction() {}
    int getProgressBarActionNum() const { return 0; }
    void showUinTip(std::string_view) {}
    void clearUinTip() {}
    void showRandomTip() {}
    void clearRandomTip() {}
    void showCancelButton() {}
    void hideCancelButton() {}
};

}  // namespace game
