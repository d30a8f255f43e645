/*
 * Shows the rank badge as it was before the match and, if the match moved it, swaps it after a
 * delay for the new one with its star change. The promotion or demotion sign and the experience
 * are set at once; the result's sound and the new badge come through the ticker.
 */
#include "game/screens/result/MatchChange.h"

#include "engine/loop/Ticker.h"
#include "engine/ui/Ui.h"
#include "game/screens/common/MatchBadge.h"
#include "game/sound/SoundManager.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

// Read without a range check, so the order has to stay that of GameOutcome's result values.
constexpr int kSounds[] = {SOUND_DRAW, SOUND_WIN, SOUND_LOSE};  // by result

// A win that leaves the rank as it was gives None too, and the badge then stays still.
StarChange changeOf(const GameOutcome& outcome) {
    if (outcome.result == GameOutcome::Drawn || outcome.after == outcome.before) return StarChange::None;
    return outcome.result == GameOutcome::Won ? StarChange::Won : StarChange::Lost;
}

// Needs at least one player in the outcome. A negative number brings its own sign, so only the
// plus is added: 30 gives +30, 0 gives +0, -5 stays -5.
std::string experienceOf(const GameOutcome& outcome) {
    const std::int64_t won = outcome.players[0].experience;
    return (won < 0 ? "" : "+") + std::to_string(won) + " " + textOf("jiangli_jingyan");
}

}  // namespace

void showMatchChange(engine::Node& root, const GameOutcome& outcome) {
    constexpr float kSound = 0.5f, kChange = 2;
    engine::show(root.find("sp_win_jinsheng"), outcome.after.rank > outcome.before.rank);
    engine::show(root.find("sp_lose_jiangji"), outcome.after.rank < outcome.before.rank);
    engine::setText(root.find("TextExp"), experienceOf(outcome));
    engine::ticker().once(&root, "PlayResultEffect", kSound,
                          [result = outcome.result](float) { SoundManager::playSound(kSounds[result]); });

    engine::Node* badge = root.find("DuanWei");
    showMatchBadge(badge, outcome.before);
    const StarChange change = changeOf(outcome);
    if (change == StarChange::None) return;
    // Takes a copy of the new rank, since the outcome is only a reference and may be gone when
    // this runs.
    engine::ticker().once(badge, "ShowNextRankStarState", kChange, [=, after = outcome.after](float) {
        showMatchBadge(badge, after, change);
        if (change == StarChange::Won) SoundManager::playSoundWithFilePath("music/diggled.mp3");
    });
}

}  // namespace game
