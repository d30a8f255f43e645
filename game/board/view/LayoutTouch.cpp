#include "game/board/view/LayoutTouch.h"

#include "game/board/view/BoardGeometry.h"
#include "game/board/view/NewChessBoardLayer.h"
#include "game/sound/SoundManager.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

// Why a piece may not go to a cell of the local player's arm.
std::string_view whyNot(const Chess& piece, Tuple to) {
    const auto index = layoutIndex(0, to);
    if (index && mayStand(piece.type, *index)) return "";
    return piece.type == CHESS_FLAG ? "flagtip" : piece.type == CHESS_BOMB ? "bombtip" : "minetip";
}

// The formation as the pieces now stand.
void NotifyLayoutChanged(ChessLogic& logic) {
    for (int index = 0; index < int(logic.m_layout.size()); ++index) {
        const Chess* piece = logic.GetChess(layoutCell(0, index));
        logic.m_layout[index] = piece ? piece->type : CHESS_EMPTY;
    }
}

}  // namespace

std::string_view checkChessPosForLayout(const Chess& first, const Chess& second) {
    const std::string_view why = whyNot(second, first.at);
    return why.empty() ? whyNot(first, second.at) : why;
}

void LayoutTouch::doTouchLayout(Tuple cell) {
    board_.marks().hideMoveMark();
    ChessSprite* found = board_.chessSprite(cell);
    if (!found || found->m_index >= ChessPerSeat) return;
    if (ChessSprite* picked = picked_.get()) {
        clearChessSelectForLayout();
        if (picked != found) exchangeChessForLayout(*picked, *found);
    } else if (!found->moving()) {
        picked_ = found;
        board_.marks().startChessSelectAction(*found);
    }
}

void LayoutTouch::clearChessSelectForLayout() {
    picked_ = {};
    board_.marks().stopChessSelectAction();
}

void LayoutTouch::exchangeChessForLayout(ChessSprite& first, ChessSprite& second) {
    ChessLogic& logic = board_.logic();
    Chess &a = logic.chess()[first.m_index], &b = logic.chess()[second.m_index];
    if (const auto why = checkChessPosForLayout(a, b); !why.empty()) {
        board_.marks().showLimitMark(b.at);
        return board_.table()->showTips(textOf(why));
    }
    std::swap(a.type, b.type);
    NotifyLayoutChanged(logic);
    board_.updateChessLayout(first.m_index, second.m_index);
    SoundManager::playSound(SOUND_SELECT);
}

}  // namespace game
