/*
 * Counts down the 22 hours after a first win and switches the plaque between ready and waiting.
 * Update works the rest out from the servers' time; Tick only takes one second off, so the next
 * Update corrects whatever has drifted.
 */
#include "game/screens/home/FirstWinPlaque.h"

#include "engine/ui/Ui.h"
#include "game/models/TimeModel.h"
#include "game/models/player/PlayerModel.h"

namespace game {
namespace {

constexpr std::int64_t kWait = 22 * 3600;

std::string clockText(std::int64_t seconds) {
    char text[32];
    std::snprintf(text, sizeof text, "%02d:%02d:%02d", int(seconds / 3600), int(seconds / 60 % 60), int(seconds % 60));
    return text;
}

}  // namespace

void FirstWinPlaque::Update() {
    const PlayerOnlineInfo* me = PlayerModel::GetInstance().GetMyInfo();
    const std::int64_t now = TimeModel::GetInstance().GetServerTime();
    // An unknown player, win or time gives 0, which shows as ready. A win 3600 seconds ago leaves
    // 79200 - 3600 = 75600, written as 21:00:00.
    m_nLeft = me && me->dwLastFirstWinTime != 0 && now > 0 ? me->dwLastFirstWinTime + kWait - now : 0;
    Show();
}

void FirstWinPlaque::Tick() {
    if (m_nLeft <= 0) return;
    --m_nLeft;
    Show();
}

void FirstWinPlaque::Show() {
    const bool waits = m_nLeft > 0;
    for (const char* ready : {"sp_canvovidadud", "Image_vovidadud2"}) engine::show(m_root.find(ready), !waits);
    for (const char* running : {"txt_vovidadud", "txt_vovidadud_0", "Image_vovidadud1"})
        engine::show(m_root.find(running), waits);
    if (waits) engine::setText(m_root.find("txt_vovidadud"), clockText(m_nLeft));
}

}  // namespace game
