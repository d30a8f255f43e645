/*
 * Plays the announcements at the beginning and the end of a game and the waving of a captured
 * flag. The texts and images lie ready in the scene, and one of each group is made visible. The
 * start is announced once while the sides are open and once when they are resolved, each with its
 * own flag; when it ends, by its timer or cut short, StopGameStartTipAction() leads on to a tip or
 * to the table's light. StopGameStartTipActionWithoutNext() is for a new position or the end of
 * the game, where nothing should follow.
 */
#include "engine/scene/Action.h"
#include "engine/ui/Ui.h"
#include "game/board/motion/SceneEffect.h"
#include "game/flip/view/FFBoardGeometry.h"
#include "game/flip/view/FFChessBoardLayer.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

using namespace engine;

constexpr int kFigureTag = 1001, kFlagTag = 1002;

// One of those that lie there for all occasions.
void showOnly(Node& among, std::string_view name, std::initializer_list<const char*> all) {
    for (const char* one : all) engine::show(among.findIfAny(one), one == name);
}

Own<Action> popIn() {
    // Grows from whatever scale was set before, which is why callers set 0.5 first, a little
    // beyond full size and back, in 0.6 seconds.
    return seq(engine::show(true), scaleTo(0.2f, 1.15f), scaleTo(0.4f, 1));
}

void stop(Node& announcement) {
    announcement.stopActions();
    announcement.setVisible(false);
}

// Of the texts with two forms, "_1" is for who has lost.
std::string reasonFor(const FF_END_INFO& end, bool isMine) {
    constexpr std::uint8_t kWithTwoForms[] = {1, 2, 3, 5}, kWithOne[] = {4, 7, 8, 10}, kLikeNine = 11;
    // Reason 11 borrows the text of 9. Reason 2 reads "FanFanGameEndTip2_1" for the loser and
    // "FanFanGameEndTip2_0" for the other; a reason in none of the lists gives an empty text.
    const std::string key = "FanFanGameEndTip" + std::to_string(end.reason == kLikeNine ? 9 : end.reason);
    if (std::ranges::count(kWithTwoForms, end.reason)) return textOf(key + (isMine ? "_1" : "_0"));
    return std::ranges::count(kWithOne, end.reason) || end.reason == kLikeNine ? textOf(key) : "";
}

}  // namespace

void FFChessBoardLayer::PlayGameStartTipAction() {
    const bool isResolved = game_.isSideResolved();
    // A reference, so that the exchange below marks the right one of the two announcements as
    // shown.
    bool& shown = isResolved ? m_bStartTipShown : m_bOpenTipShown;
    // The state is asked first: a call without a game returns before the exchange and doesn't use
    // up the announcement.
    if (rule_.m_nGameState == FF_STATE_NONE || std::exchange(shown, true)) return;

    const bool isMine = isResolved ? game_.IsMyTurn() : game_.IsMyStartTurn();
    stop(*start_);
    showOnly(*start_,
             isResolved ? isMine ? "GameStartMe" : "GameStartYou"
             : isMine   ? "MyTurnOpen"
                        : "YourTurnOpen",
             {"GameStartMe", "GameStartYou", "MyTurnOpen", "YourTurnOpen"});
    start_->setScale(0.5f);
    // With the sides resolved this lasts 1.5 + 0.6 + 2 = 4.1 seconds, before that 0.6 + 1 = 1.6.
    start_->run(seq(delay(isResolved ? 1.5f : 0), popIn(), delay(isResolved ? 2 : 1),
                    call([this] { StopGameStartTipAction(); })));
}

void FFChessBoardLayer::StopGameStartTipAction() {
    StopGameStartTipActionWithoutNext();
    // The table may be missing, for instance when none is open; then no light flies.
    FFGameTable* table = game_.room().table();
    if (game_.isSideResolved())
        ShowTips("FFGameStartTips", 4);
    else if (table)
        table->PlayFlyLightAnimation();
}

void FFChessBoardLayer::StopGameStartTipActionWithoutNext() {
    stop(*start_);
}

void FFChessBoardLayer::PlayGameEndTipAction(eFFResult result) {
    StopGameStartTipActionWithoutNext();
    StopGameEndTipAction();
    showOnly(*end_,
             result == FF_RESULT_WIN    ? "ImageGameWin"
             : result == FF_RESULT_LOSS ? "ImageGameLoss"
                                        : "ImageGameDraw",
             {"ImageGameWin", "ImageGameLoss", "ImageGameDraw"});
    ShowEndReason();
    end_->setScale(0.5f);
    end_->run(popIn());
}

void FFChessBoardLayer::ShowEndReason() {
    const std::string reason =
        reasonFor(game_.m_stEndInfo, game_.m_stEndInfo.loserChair == game_.GetMyChairID());
    setText(end_->findIfAny("TextGameEnd"), reason);
    // Without a text its whole group is hidden, so no empty frame stays behind.
    engine::show(end_->findIfAny("Reason"), !reason.empty());
}

void FFChessBoardLayer::StopGameEndTipAction() {
    stop(*end_);
}

void FFChessBoardLayer::PlayFlagAnimation(eChessSide flag) {
    constexpr float kSeconds = 4;
    static constexpr Vec2 kBelowTheResult{300, 130};
    ClearFlagAnimation();
    const auto wave = [this](std::string_view sceneFile, int z, int tag) {
        Node* shown =
            playAnimation(sceneFile, *board_, {.at = kBelowTheResult, .scale = 2, .z = z, .tag = tag, .loop = true});
        // The animation loops, so it has to be removed by a timer of its own; there may be none if
        // it could not be played.
        if (shown) shown->run(seq(delay(kSeconds), removeSelf()));
    };
    wave("UI/GameUI/kangqi_juese.csb", 200, kFigureTag);
    // Without a known side the figure is still shown, but no flag.
    if (flag != FF_SIDE_UNKNOWN)
        wave(flag == FF_SIDE_RED ? "UI/GameUI/kangqi_flag_red.csb" : "UI/GameUI/kangqi_flag_blue.csb", 201,
             kFlagTag);
}

void FFChessBoardLayer::ClearFlagAnimation() {
    for (const int tag : {kFigureTag, kFlagTag}) board_->removeByTag(tag);
}

}  // namespace game
