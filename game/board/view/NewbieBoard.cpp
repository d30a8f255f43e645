/*
 * Works the board for the tutorial: it scales the board node, shows a panel of hints, lays the
 * mask under or over the pieces, and passes cells to the layout and play handlers as if they had
 * been tapped. The exchange in the formation needs SelectChessForNewBie first and LayoutForNewBie
 * second. Each looks at whether a piece is picked, so a call out of turn does nothing.
 */
#include "game/board/view/NewbieBoard.h"

#include "engine/scene/Action.h"
#include "engine/ui/Layouts.h"
#include "engine/ui/Ui.h"

namespace game {
namespace {

using namespace engine;

constexpr Size kScreen{1136, 640};
constexpr Vec2 kMiddle{kScreen.width / 2, kScreen.height / 2};
constexpr float kMargins = 150;  // left and right of the enlarged board, together
constexpr const char* kTipsFile = "UI/GameUI/animation_PanelNewbie.csb";
constexpr int kTipsZ = 100, kUnderZ = -1, kOverZ = 99999;
constexpr int kPicked = 6, kExchanged = 11;  // of different kinds, so that he sees the exchange

}  // namespace

void NewbieBoard::ScaleBoardBig() {
    Node& board = board_.boardNode();
    if (board.size().width <= 0) return;
    // Of the 1136 units of the screen 986 are left for the board: one 710 wide grows about 1.39
    // times. A width of zero was turned away above, as it can't be divided by.
    const float scale = (kScreen.width - kMargins) / board.size().width;
    // Lifting the middle by this much keeps what lay at the screen's lower edge in place: at scale
    // 1.4 it rises by 128 to 448, and the edge is 1.4 * 320 = 448 below it.
    const Vec2 ownArmInView{kMiddle.x, kMiddle.y + (scale - 1) * kMiddle.y};
    board.run(together(scaleTo(0.3f, scale), moveTo(0.3f, ownArmInView)));
}

void NewbieBoard::ScaleBoardSmall() {
    board_.boardNode().run(together(scaleTo(0.4f, 1), moveTo(0.4f, kMiddle)));
}

void NewbieBoard::ShowNewbieTips(bool show) {
    Node& board = board_.boardNode();
    Node* panel = board.findIfAny("PanelNewbie");
    if (!panel && show) {
        const Own<Node> loaded = loadLayout(kTipsFile);
        if (!loaded) return;
        loaded->setName("PanelNewbie");
        loaded->setPosition({355, 242});
        board.add(loaded, kTipsZ);
        panel = loaded.get();
    }
    engine::show(panel, show);
    if (show) playFrom(panel, kTipsFile, 0);
}

void NewbieBoard::ShowNewbieMask(Mask mode) {
    Node* mask = board_.boardNode().findIfAny("NewbieMask");
    if (!mask) return;
    mask->setVisible(mode != Mask::Hidden);
    // Over is 99999, one less than SwitchChessZOrder gives a raised piece, which so stays above
    // the darkness.
    mask->setZ(mode == Mask::Over ? kOverZ : kUnderZ);
}

void NewbieBoard::SelectChessForNewBie() {
    const ChessSprite* piece = board_.chessSprite(kPicked);
    if (piece && !board_.layout().isPicking())
        board_.layout().doTouchLayout(board_.logic().chess()[kPicked].at);
}

void NewbieBoard::LayoutForNewBie() {
    const ChessSprite* piece = board_.chessSprite(kExchanged);
    if (piece && board_.layout().isPicking())
        board_.layout().doTouchLayout(board_.logic().chess()[kExchanged].at);
}

void NewbieBoard::SelectChessForNewBie2(Tuple cell) {
    board_.play().curSelectPos = cell;
    board_.play().offerMarks(cell);
}

void NewbieBoard::SelectChessForNewBie3(Tuple cell) {
    // Unlike choose(), select() doesn't turn away mines or pieces in a flag zone, so the caller
    // has to name one that can move.
    board_.play().select(cell);
}

}  // namespace game
