/*
 * Plays the scenes and sounds that go with fights, series of kills, revealed flags and defeated
 * players. Effects on cells are added to the board's node, in the pixels of convertIndexToPixel;
 * those beside a player's head go to the layer itself. Tags mark the effects that are later
 * replaced or cleared. Revealing a flag also changes the model and the sprite, at once and not
 * when the animation ends.
 */
#include "game/board/motion/CombatEffects.h"

#include "engine/scene/Action.h"
#include "engine/ui/Ui.h"
#include "game/board/motion/SceneEffect.h"
#include "game/board/view/BoardGeometry.h"
#include "game/sound/SoundManager.h"

namespace game {
namespace {

using namespace engine;

// Indexed by side; the names are parts of scene file names.
constexpr const char* kColours[SideCount] = {"blue", "green", "red", "yellow"};
constexpr int kMoveEffectTag = 1000, kFigureTag = 1001, kFlagTag = 1002;
constexpr int kMoveEffectZ = 1000, kFlagCaptureZ = 200, kRevealZ = 101, kFlashZ = 102, kArrivalZ = 100,
              kAboveHeadsZ = 10000;

std::string ofSide(const char* scene, SIDE side) {
    return std::string("UI/GameUI/") + scene + kColours[side] + ".csb";
}

// Where the head of the side's player is, in the space of the board's layer.
std::optional<Vec2> headOf(const NewChessBoardLayer& board, SIDE side) {
    // There is no head to point at without a table, without a seat for the side, or while the seat
    // has no head picture. Callers then leave out what belongs beside it.
    const auto seat = board.logic().GetSeatbySide(side);
    const Node* head = board.table() && seat ? board.table()->getHeadBgSpriteBySeat(*seat) : nullptr;
    if (!head) return {};
    // A head's position is relative to its parent, so it goes through world space into the
    // layer's. Without a parent it is taken as a world position.
    return board.localFrom(head->parent() ? head->parent()->worldFrom(head->position()) : head->position());
}

// The flag's picture becomes a child of the plate, centred on it, so that both move and scale as
// one.
Own<Picture> createFlagChess(SIDE side) {
    auto plate = Picture::create(chessPlate(side, false));
    const auto flag = Picture::create(chessFace(CHESS_FLAG));
    if (!plate || !flag) return nullptr;
    flag->setPosition({plate->size().width / 2, plate->size().height / 2});
    plate->add(flag);
    return plate;
}

// The flag that was found flies to the middle of its arm, for all to see.
void flyFlag(Node& board, SIDE side, Vec2 from, Vec2 to) {
    playAnimation("UI/GameUI/effect_fanqi_1.csb", board, {.at = from, .z = kFlashZ});
    const auto flag = createFlagChess(side);
    if (!flag) return;
    flag->setPosition(from);
    flag->setScale(2);
    board.add(flag, kRevealZ);
    // The flag rests for a second at double size, then flies for 0.3 seconds while it shrinks to
    // half size. The arrival effect starts before the flag removes itself. The callback keeps a
    // reference to the board's node, which must outlive the sequence.
    flag->run(seq(delay(1), together(moveTo(0.3f, to), scaleTo(0.3f, 0.5f)), call([&board, to] {
                      playAnimation("UI/GameUI/effect_fanqi_2.csb", board, {.at = to, .z = kArrivalZ});
                  }),
                  removeSelf()));
}

}  // namespace

void playMoveEffect(NewChessBoardLayer& board, Tuple cell, MOVE_TYPE type) {
    static constexpr const char* kScenes[] = {nullptr, "UI/GameUI/effect_chizi.csb",
                                              "UI/GameUI/effect_beichi.csb", "UI/GameUI/effect_dixiao.csb"};
    // A plain move has no scene, only a null entry in the table, so it must leave before the
    // lookup. It also leaves an effect still running alone.
    if (type == MOVE_PLAIN) return;
    // One fight is shown at a time: a new one ends the effect of the last.
    board.boardNode().removeByTag(kMoveEffectTag);
    playAnimation(kScenes[type], board.boardNode(),
                  {.at = convertIndexToPixel(cell), .z = kMoveEffectZ, .tag = kMoveEffectTag});
}

// Two or three kills show only the number; from four on the music stops for a cheer. The cheer
// comes before the search for the head and is heard even if there is none.
void MulitiKillAction(NewChessBoardLayer& board, SIDE side, int kills) {
    constexpr int kFromTwo = 2, kCheered = 4;
    constexpr Vec2 kBesideHead{-40, 0};
    if (!board.table() || kills < kFromTwo) return;
    if (kills >= kCheered) {
        SoundManager::stopMusic();
        SoundManager::playSoundWithFilePath("music/huanhu.mp3");
    }
    const auto head = headOf(board, side);
    if (!head) return;
    Node* shown =
        playAnimation("UI/GameUI/MultiKill.csb", board, {.at = *head + kBesideHead, .z = kAboveHeadsZ});
    setText(find(find(shown, "s_1_1"), "TextNum"), std::to_string(kills));
}

void flipAnimation(NewChessBoardLayer& board, Tuple flag) {
    const Chess* chess = board.logic().GetChess(flag);
    // The side picks a colour below, so it must be one of the four.
    if (!chess || chess->side >= SideCount) return;
    const SIDE side = chess->side;
    const Vec2 from = convertIndexToPixel(flag), to = convertIndexToPixel(GetCenterMapIndex(flag));
    Node& node = board.boardNode();
    // The flight starts when this scene has ended, by which time the piece may have changed; side
    // and both points are therefore copied into the callback.
    playAnimation(ofSide("animation_fanqi_", side), node, {.at = from, .z = kRevealZ},
                  [=, &node] { flyFlag(node, side, from, to); });
    if (const auto head = headOf(board, side)) playAnimation("UI/GameUI/Commander.csb", board, {.at = *head});
    showFlagChess(board, flag);
}

void showFlagChess(NewChessBoardLayer& board, Tuple flag) {
    const Chess* chess = board.logic().GetChess(flag);
    if (!chess) return;
    // The model comes first, so the flag is known there even if the cell has no sprite to change.
    board.logic().ShowFlag(flag);
    ChessSprite* sprite = board.chessSprite(flag);
    if (!sprite) return;
    sprite->updateChessSprite(chessFace(CHESS_FLAG));
    if (chess->side < SideCount) sprite->updateChessBgByName(chessPlate(chess->side, false));
    sprite->removeSign();
}

// Returns how many seconds the scenes are shown, so that the caller can wait for them; 0 means
// that the side has no seat and nothing was started.
float getFlagAnimation(NewChessBoardLayer& board, SIDE loser) {
    constexpr float kSeconds = 4;
    constexpr int kTopSeat = 1;
    const auto seat = board.logic().GetSeatbySide(loser);
    if (!seat) return 0;
    const bool isMine = loser == board.logic().mySide();
    SoundManager::playSoundWithFilePath(isMine ? "music/beFlag.mp3" : "music/flag.mp3");

    // Any cell of the arm leads to its middle. For the top seat, index 0 is {10, 5}, and the
    // middle is {8, 3}.
    Vec2 at = convertIndexToPixel(GetCenterMapIndex(layoutCell(*seat, 0)));
    if (*seat == kTopSeat) at.y -= 60;  // or it would leave the screen
    const auto wave = [&](std::string_view scene, int tag) {
        Node* shown = playAnimation(scene, board.boardNode(),
                                    {.at = at, .scale = 2, .z = kFlagCaptureZ, .tag = tag, .loop = true});
        // The scenes loop and would never end by themselves.
        if (shown) shown->run(seq(delay(kSeconds), removeSelf()));
    };
    wave("UI/GameUI/kangqi_juese.csb", kFigureTag);
    wave(ofSide("kangqi_flag_", loser), kFlagTag);
    return kSeconds;
}

void ClearFlagAnimation(NewChessBoardLayer& board) {
    // Two players may be out at once, each with scenes under the same tags, so nodes are removed
    // until none is left.
    for (const int tag : {kFigureTag, kFlagTag}) {
        while (Node* shown = board.boardNode().childByTag(tag)) shown->removeFromParent();
    }
}

// The middle of an arm is its central camp, index 12: {7, 16} gives {8, 13}. Cells of the centre,
// with both coordinates from 6 to 10, belong to no arm and give the default Tuple, as do cells off
// the board.
Tuple GetCenterMapIndex(Tuple cell) {
    if (!cell.onBoard()) return {};
    if (cell.i <= 5) return {3, 8};
    if (cell.j <= 5) return {8, 3};
    if (cell.i >= 11) return {13, 8};
    return cell.j >= 11 ? Tuple{8, 13} : Tuple{};
}

}  // namespace game
