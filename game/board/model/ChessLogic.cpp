/*
 * Keeps the board in two tables that must agree: chess_ holds the records of the pieces with their
 * cells, board_ the record number on each cell. place and lift change both together, and laying,
 * moving and clearing go through them. The local player's side comes first, because seats, the
 * turning of cells and the making of the pieces depend on it; then the room type, then the
 * formation, then the laying. A move from the server is turned into drawn cells before it touches
 * the pieces.
 */
#include "game/board/model/ChessLogic.h"

#include "game/board/model/BoardMap.h"
#include "game/shared/CXSingleton.h"

namespace game {
namespace {

// The pieces of a seat, in the order of its records.
constexpr auto kChessSet = [] {
    // Sorted by type, flag first. The counts may not add up to more than ChessPerSeat, or the
    // write past the array stops the build.
    std::array<CHESS_TYPE, ChessPerSeat> set{};
    int k = 0;
    for (int type = CHESS_FLAG; type < ChessTypes; ++type) {
        for (int n = 0; n < ChessPerType[type]; ++n) set[k++] = CHESS_TYPE(type);
    }
    return set;
}();

// The seats of the sides from mine on, in the server's order.
constexpr std::uint8_t kSeats[SideCount] = {0, 2, 1, 3};

constexpr int kFar = BoardSize - 1;

}  // namespace

ChessLogic& ChessLogic::Singleton() {
    return CXSingleton<ChessLogic>::GetInstance();
}

void ChessLogic::SetMySide(int side) {
    // A number out of range leaves the former side in place. Pieces already made keep their sides
    // until they are laid or made again.
    if (side >= 0 && side < SideCount) mySide_ = SIDE(side);
}

void ChessLogic::SetRoomType(GameRoomType roomType) {
    roomType_ = roomType;
    CreatChessByRoomType();
}

void ChessLogic::CreatChessByRoomType() {
    // Does nothing until both side and room type are known. As only SetRoomType calls this here, a
    // side set after it needs another call before there are pieces.
    if (mySide_ == NoSide || roomType_ == ROOM_NONE) return;
    chessCount_ = ChessCount;
    board_ = emptyBoard();
    for (int k = 0; k < ChessCount; ++k) {
        // Record 30, for example, belongs to seat 1 and takes the sixth type of the set.
        int seat = k / ChessPerSeat;
        chess_[k] = {
            .side = *GetSideBySeat(seat), .type = kChessSet[k % ChessPerSeat], .seat = std::uint8_t(seat)};
    }
}

std::optional<int> ChessLogic::GetSeatbySide(int side) const {
    if (side < 0 || side >= SideCount || mySide_ == NoSide) return std::nullopt;
    // Counts from the local side round the table: with side 1 as mine, side 0 is (0 - 1 + 4) % 4 =
    // 3 places on and sits at seat 3, on the right.
    return kSeats[(side - mySide_ + SideCount) % SideCount];
}

// Tries the sides against GetSeatbySide, so the two cannot drift apart. Empty as well while the
// local side is unknown.
std::optional<SIDE> ChessLogic::GetSideBySeat(int seat) const {
    for (int side = 0; side < SideCount; ++side) {
        if (GetSeatbySide(side) == seat) return SIDE(side);
    }
    return std::nullopt;
}

// Turns the board by quarters so that the local arm lies at the bottom; side 1 needs no turn. It
// must stay the exact inverse of GetChessPosLocalByWND: for side 0, {6, 1} becomes x 1, y 10, and
// comes back as {16 - 10, 1}.
WndCell ChessLogic::GetChessPosWNDByLocal(Tuple cell) const {
    auto wnd = [](int x, int y) { return WndCell{std::uint8_t(x), std::uint8_t(y)}; };
    switch (mySide_) {
        case 0:
            return wnd(cell.j, kFar - cell.i);
        case 1:
            return wnd(cell.i, cell.j);
        case 2:
            return wnd(kFar - cell.j, cell.i);
        case 3:
            return wnd(kFar - cell.i, kFar - cell.j);
        default:
            return {255, 255};
    }
}

// Takes any bytes. A coordinate above 16 ends up off the board even after the narrowing: 255
// becomes -1, or 17 where it is subtracted from 16.
Tuple ChessLogic::GetChessPosLocalByWND(WndCell cell) const {
    auto local = [](int i, int j) { return Tuple{std::int8_t(i), std::int8_t(j)}; };
    switch (mySide_) {
        case 0:
            return local(kFar - cell.y, cell.x);
        case 1:
            return local(cell.x, cell.y);
        case 2:
            return local(cell.y, kFar - cell.x);
        case 3:
            return local(kFar - cell.x, kFar - cell.y);
        default:
            return {};
    }
}

std::optional<int> ChessLogic::GetChessIndex(Tuple cell) const {
    if (!cell.onBoard() || board_[cell.number()] == Nobody) return std::nullopt;
    return board_[cell.number()];
}

const Chess* ChessLogic::GetChess(Tuple cell) const {
    auto index = GetChessIndex(cell);
    return index ? &chess_[*index] : nullptr;
}

Chess* ChessLogic::GetChess(Tuple cell) {
    return const_cast<Chess*>(std::as_const(*this).GetChess(cell));
}

std::optional<CHESS_TYPE> ChessLogic::GetChessType(Tuple cell) const {
    const Chess* chess = GetChess(cell);
    return chess ? std::optional(chess->type) : std::nullopt;
}

std::optional<SIDE> ChessLogic::GetChessSide(Tuple cell) const {
    const Chess* chess = GetChess(cell);
    return chess ? std::optional(chess->side) : std::nullopt;
}

bool ChessLogic::IsChessMine(Tuple cell) const {
    return GetChessSide(cell) == mySide_;
}

MAP_TYPE ChessLogic::GetMapType(Tuple cell) {
    return boardMap().kind(cell);
}

bool ChessLogic::IsSeatGameOver(int seat) const {
    if (seat < 0 || seat >= SideCount) return false;
    // Only a piece of the seat itself counts, so an enemy standing in a headquarters doesn't keep
    // the seat in the game. A seat with no pieces laid counts as over too.
    return std::ranges::none_of(Headquarters, [&](int index) {
        const Chess* chess = GetChess(layoutCell(seat, index));
        return chess && chess->seat == seat;
    });
}

std::array<CHESSMAN_EX, CellCount> ChessLogic::GetBoardContext() const {
    std::array<CHESSMAN_EX, CellCount> context;
    for (int cell = 0; cell < CellCount; ++cell) {
        const Chess* chess = GetChess(Tuple::of(cell));
        // Empty cells keep the defaults of CHESSMAN_EX. A record without a side is given as -1,
        // not 255.
        if (chess) context[cell] = {chess->type, chess->side == NoSide ? -1 : chess->side, chess->sign};
    }
    return context;
}

std::span<Chess> ChessLogic::chessOf(int seat) {
    // Before the pieces are made there is no part to cut out, so the empty span is returned. The
    // seat must be in range.
    return chess().empty() ? chess() : chess().subspan(seat * ChessPerSeat, ChessPerSeat);
}

void ChessLogic::lift(Chess& chess) {
    // A record can still name a cell on which another piece has since been placed. The cell is
    // emptied only if it holds this very record, or the newer piece would vanish.
    if (GetChess(chess.at) == &chess) board_[chess.at.number()] = Nobody;
    chess.at = {};
}

// The cell must be on the board. A piece already there is not cleared: it keeps its cell in the
// record but no longer counts as standing.
void ChessLogic::place(Chess& chess, Tuple cell) {
    lift(chess);
    board_[cell.number()] = std::uint8_t(&chess - chess_.data());
    chess.at = cell;
}

void ChessLogic::clear(Chess& chess) {
    // Must come before the reset, which wipes the cell that lift needs.
    lift(chess);
    chess = {.faceDown = chess.faceDown, .seat = chess.seat};
}

void ChessLogic::SetChessItemByseat(Tuple cell, CHESS_TYPE type, int seat) {
    if (!cell.onBoard() || seat < 0 || seat >= SideCount) return;
    std::span<Chess> pieces = chessOf(seat);
    if (type == CHESS_EMPTY) {
        // The freed piece stays visible on its cell until its record is laid again. Then place
        // lifts it from there, so freeing one cell and laying on another can move the same record.
        auto standing = std::ranges::find(pieces, cell, &Chess::at);
        if (standing == pieces.end()) return;
        standing->inUse = false;
        standing->sign = 0;
        return;
    }
    // Takes the first free record of the seat, whatever type it had. With all 25 in use nothing is
    // laid.
    auto free = std::ranges::find(pieces, false, &Chess::inUse);
    if (free == pieces.end() || !isPiece(type)) return;
    free->side = *GetSideBySeat(seat);
    free->type = type;
    free->inUse = true;
    free->faceDown = type == CHESS_UNKNOWN;
    free->seat = std::uint8_t(seat);
    place(*free, cell);
}

void ChessLogic::SetChessItem(Tuple cell, CHESS_TYPE type, int side) {
    if (const auto seat = GetSeatbySide(side)) SetChessItemByseat(cell, type, *seat);
}

bool ChessLogic::SetChessBoardPos(int index, Tuple cell) {
    if (index < 0 || index >= chessCount_ || !cell.onBoard()) return false;
    // Neither the type nor inUse is touched, so a record placed here may still be picked as free.
    place(chess_[index], cell);
    return true;
}

std::optional<int> ChessLogic::MoveChess(Tuple from, Tuple to) {
    Chess* chess = GetChess(from);
    // A move onto its own cell is refused, since clearing the target would wipe the mover.
    if (!chess || chess->type == CHESS_EMPTY || !to.onBoard() || from == to) return std::nullopt;
    auto taken = ClearChess(to);
    place(*chess, to);
    return taken;
}

std::optional<int> ChessLogic::ClearChess(Tuple cell) {
    auto index = GetChessIndex(cell);
    if (!index) return std::nullopt;
    clear(chess_[*index]);
    board_[cell.number()] = Nobody;
    return index;
}

ChessLogic::Fallen ChessLogic::ApplyMove(const MOVE_RESULT& result) {
    const Tuple from = GetChessPosLocalByWND(result.from()), to = GetChessPosLocalByWND(result.to());
    if (!GetChess(from) || !to.onBoard() || result.MoveType > MOVE_LEVELS) return {};
    // Flags are shown while the pieces still stand, so a target revealed by this very message
    // counts as a flag below.
    for (WndCell flag : result.flags()) ShowFlag(GetChessPosLocalByWND(flag));

    Fallen fallen;
    const Chess* target = GetChess(to);
    const bool mayBeFlag = target && (target->type == CHESS_FLAG ||
                                      (target->type == CHESS_UNKNOWN && GetMapType(to) == MAP_HEADQUARTERS));
    // The side is read before ClearChess, which resets it to NoSide.
    if (mayBeFlag && takesTarget(result.MoveType)) fallen.flagOf = target->side;
    if (takesTarget(result.MoveType)) fallen.target = ClearChess(to);
    if (losesMover(result.MoveType)) {
        fallen.mover = ClearChess(from);
    } else if (auto taken = MoveChess(from, to)) {
        // Reached with a piece only if the target was not cleared above; otherwise the number
        // found there stays.
        fallen.target = taken;
    }
    return fallen;
}

bool ChessLogic::fits(const MOVE_RESULT& result) const {
    const bool isFight = result.MoveType != MOVE_PLAIN;
    // A plain move needs an empty target and any other type an occupied one. Both need a piece to
    // start from.
    return GetChess(GetChessPosLocalByWND(result.from())) &&
           isFight == (GetChess(GetChessPosLocalByWND(result.to())) != nullptr);
}

void ChessLogic::ShowFlag(Tuple cell) {
    if (Chess* chess = GetChess(cell)) chess->type = CHESS_FLAG;
}

void ChessLogic::clearChessIndexByIndex(int index) {
    // A record off the board has no cell to look up, so nothing happens.
    if (index >= 0 && index < chessCount_) ClearChess(chess_[index].at);
}

void ChessLogic::ClearChessItem(int side) {
    auto seat = GetSeatbySide(side);
    if (!seat) return;
    for (Chess& chess : chessOf(*seat)) clear(chess);
}

void ChessLogic::ClearAllChess() {
    board_ = emptyBoard();
    // Unlike clear, this drops the seat too. SetChessItemByseat gives it back when the record is
    // laid.
    for (Chess& chess : chess_) chess = {.faceDown = chess.faceDown, .seat = NoSeat};
}

void ChessLogic::SetChessSign(Tuple cell, std::uint8_t sign) {
    if (Chess* chess = GetChess(cell)) chess->sign = sign;
}

void ChessLogic::LoadGameLayout() {
    // The default stands unless a chosen slot exists and its formation is complete.
    m_layout = DefaultLayout;
    m_isRearranged = false;
    if (!settings_) return;
    std::vector<Layout> layouts = settings_->layouts();
    int selected = settings_->selectedLayout();
    if (selected < 0 || selected >= int(layouts.size())) return;
    if (hasAllChess(layouts[selected])) m_layout = layouts[selected];  // no game begins without
}

void ChessLogic::SetGameChess(int side, Laid how, const Layout& layout) {
    auto seat = GetSeatbySide(side);
    if (!seat) return;
    ClearChessItem(side);
    for (int index = 0; index < int(layout.size()); ++index)
        SetChessLayout(how, layoutCell(*seat, index), *seat, layout[index]);
}

void ChessLogic::SetChessLayout(Laid how, Tuple cell, int seat, CHESS_TYPE type) {
    // Comes before the test for empty cells, so that a face-down side fills those too and gives
    // away nothing of the layout passed in.
    if (how == Laid::FaceDown) type = CHESS_UNKNOWN;
    if (type != CHESS_EMPTY && GetMapType(cell) != MAP_CAMP) SetChessItemByseat(cell, type, seat);
}

void ChessLogic::SetGameForBegin() {
    // Clears the seats this room doesn't use as well, which the loop would leave alone.
    ClearAllChess();
    for (SIDE side : sides()) SetGameChess(side, side == mySide_ ? Laid::Open : Laid::FaceDown);
}

}  // namespace game
