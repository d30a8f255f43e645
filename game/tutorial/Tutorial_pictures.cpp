/*
 * Plays the tutorial by itself and names the moments of it that become pictures. Each state opens
 * the screen and taps its way through the guide from the start, so a later picture repeats the
 * steps of those before it. The tickers belong to the scene, and the times in the table have to
 * fit the rhythm of the taps.
 */
#include "engine/loop/Ticker.h"
#include "engine/scene/Stage.h"
#include "game/models/tutorial/NewbieModel.h"
#include "game/shell/screens/Pictures.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/Tutorials.h"
#include "messages/community/LogicSvc_NewbieTask.h"

namespace game {
namespace {

// The player does what he is told, but for the last moments.
void learn(float seconds) {
    // Taps come every 0.6 s and end 0.9 s before the given time, so that the screen can come to
    // rest. For 1.8 s they end at 0.9, which leaves one tap at 0.6; for 1.2 s they end at 0.3,
    // before the first.
    constexpr float kThinks = 0.6f, kLooks = 0.9f;
    openScreen(ways::Tutorial);
    engine::Scene* scene = engine::stage().scene();
    engine::ticker().every(scene, "learn", kThinks, [](float) {
        Screen* guide = UIManager::GetInstance().GetUILayer(UI_TYPE_NEWBIE_GUIDE_VIEW);
        if (guide) tap(guide->find("PanelGuideCenter")->visible() ? "BtnGo" : "Finger");
    });
    engine::ticker().once(scene, "look", seconds - kLooks,
                          [scene](float) { engine::ticker().cancel(scene, "learn"); });
}

// For the first time, whoever he is.
void win() {
    constexpr std::int32_t kCoins = 2004000003;
    constexpr float kWins = 15.3f;
    // The tapping ends at 16.2 - 0.9 = 15.3 s, just when the last tap and the answer made up below
    // take over.
    learn(kWins + 0.9f);
    engine::ticker().once(engine::stage().scene(), "win", kWins, [](float) {
        tap("BtnGo");
        LogicSvc_NewbieTask::CRspUpdateNewbieTask info{.iFinnishedFlag = GUIDE_WON};
        info.add_astItemInfo() = {.iItemID = kCoins, .iItemNum = 2000};
        NewbieModel::GetInstance().OnCommandDataRecv({SC_TAMBOHALL_NEWBIE_INFO, info});
    });
}

Pictures::State after(const char* name, float seconds) {
    return {name, [seconds] { learn(seconds); }, {.after = seconds}};
}

const Pictures kTutorial = {
    "tutorial",
    {
        after("01 welcome", 1.2f),
        after("02 formation", 1.8f),
        after("03 rules", 5.4f),
        after("04 pick a piece", 6.6f),
        after("05 exchange it", 7.2f),
        after("06 back to the board", 7.8f),
        after("07 start", 8.4f),
        after("08 the game", 9),
        after("09 a hidden piece", 9.6f),
        after("10 its mark", 10.2f),
        after("11 marked", 10.8f),
        after("12 my turn", 12.6f),
        after("13 the flag", 13.2f),
        after("14 taken", 14.4f),
        after("15 won", 15.9f),
        {"16 reward", win, {.after = 18}},
    },
};

}  // namespace
}  // namespace game
