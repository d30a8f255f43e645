/*
 * Shows a seat's pieces turning over, and a single piece leaving. For the start, coverSeat hides
 * the real sprites under neutral ones grouped by line, and turnOver gives each cover an action
 * that uncovers its real sprite. For leaving, a copy carries the effect, so that the board can
 * drop the real sprite at once. ChessLogic is only read here.
 */
#include "game/board/motion/SeatAnimation.h"

#include "engine/scene/Action.h"
#include "game/board/motion/SceneEffect.h"

namespace game {
namespace {

using namespace engine;

constexpr float kLineTime = 0.075f, kTurnTime = 0.15f;
constexpr int kCoverZ = 11, kLeavingZ = 5;

// A neutral piece lies over the real one. It turns away, shows its coloured side, and gives way to the real one.
struct Cover {
    Own<ChessSprite> sprite;
    Weak<ChessSprite> real;
};
using Line = std::vector<Cover>;

std::vector<Line> coverSeat(NewChessBoardLayer& board, std::span<const Chess> pieces, bool isUpright) {
    std::vector<Line> lines;
    int last = -1;
    for (const Chess& chess : pieces) {
        ChessSprite* real = board.createChessNode(chess);
        const auto cover = ChessSprite::createWithInfoForStart(chess.type, board.colourOf(chess));
        if (!real || !cover) continue;
        cover->setPosition(real->position());
        board.boardNode().add(cover, kCoverZ);
        real->setVisible(false);
        const int line = isUpright ? chess.at.j : chess.at.i;
        // Equal coordinates must follow one another in pieces, as a change of coordinate opens a
        // new line: 11, 11, 12 gives two lines. The first piece opens one because last starts at
        // -1, and lines.back() needs that.
        if (std::exchange(last, line) != line) lines.emplace_back();
        lines.back().push_back({cover, real});
    }
    return lines;
}

Own<Action> turnOver(const Cover& cover, float wait, bool isUpright) {
    const Vec2 edge = isUpright ? Vec2{1, 0} : Vec2{0, 1};
    return seq(delay(wait), scaleTo(kTurnTime, edge.x, edge.y), callWith([](Node& node) {
                   // The cover is squeezed flat at this moment, so the change of side isn't seen.
                   if (Node* coloured = node.childByTag(ChessSprite::ColouredTag)) coloured->setVisible(true);
               }),
               scaleTo(kTurnTime, 1), call([real = cover.real] {
                   // The sprite may have left the board while the cover waited, hence the weak
                   // reference.
                   if (ChessSprite* piece = real.get()) piece->setVisible(true);
               }),
               removeSelf());
}

}  // namespace

void initChessSpriteForStart(NewChessBoardLayer& board, int seat, float delay) {
    const auto all = board.logic().chess();
    if (seat < 0 || seat >= SideCount || all.empty()) return;
    const bool isUpright = seat < 2;
    auto lines = coverSeat(board, all.subspan(std::size_t(seat) * ChessPerSeat, ChessPerSeat), isUpright);
    std::ranges::reverse(lines);
    for (const Line& line : lines) {
        // Added before the first line too: with no delay the back line starts after 0.075 s and
        // the sixth after 0.45 s, each taking 0.3 s more.
        delay += kLineTime;
        for (const Cover& cover : line) cover.sprite->run(turnOver(cover, delay, isUpright));
    }
}

void updateChessSprite(NewChessBoardLayer& board, int index) {
    ChessSprite* piece = board.chessSprite(index);
    if (!piece) return;
    if (!piece->GetBgSpriteName().empty() && !piece->GetChessSpriteName().empty()) {
        const auto leaving = make<ChessSprite>();
        leaving->updateChessBgByName(piece->GetBgSpriteName());
        leaving->updateChessSprite(piece->GetChessSpriteName());
        leaving->setPosition(piece->position());
        board.boardNode().add(leaving, kLeavingZ);
        const Vec2 middle{leaving->size().width / 2, leaving->size().height / 2};
        const auto leave = [copy = leaving.get()] { copy->removeFromParent(); };
        // playAnimation calls leave when the effect ends; on null it won't, so the copy is removed
        // here.
        if (!playAnimation("qizishan/shan.csb", *leaving, {.at = middle}, leave)) leave();
    }
    board.removeChessNode(index);
}

}  // namespace game
