/*
 * Finds where a piece may go and by which cells, from the tables of BoardMap and the pieces now on
 * the board. reach gives the cells by the rules of movement alone; GetTargets takes away those
 * held by friends, and FindWay asks it about one cell. GetWay relies on reach too, so it must run
 * before ApplyMove takes the mover off its cell.
 */
#include "game/board/model/BoardMap.h"
#include "game/board/model/ChessLogic.h"

namespace game {
namespace {

// An engineer's search through the empty cells of the railway, nearest first. Among ways of the same length the
// order of BoardMap::joins decides.
struct Search {
    template <class IsEmpty>
    Search(int from, IsEmpty isEmpty) {
        std::array<std::uint16_t, CellCount> queue;
        int size = 0;
        reachedFrom.fill(Never);
        // The start points to itself, which keeps the search from entering it again.
        reachedFrom[from] = std::int16_t(from);
        queue[size++] = std::uint16_t(from);
        for (int next = 0; next < size; ++next) {
            for (std::uint16_t cell : boardMap().joins[queue[next]]) {
                if (reachedFrom[cell] != Never) continue;
                reachedFrom[cell] = std::int16_t(queue[next]);
                // An occupied cell is marked as reached but not searched further: it can be a
                // target, never a passage. As a cell is queued at most once, the queue cannot
                // overflow.
                if (isEmpty(cell)) queue[size++] = cell;
            }
        }
    }

    static constexpr std::int16_t Never = -1;
    std::array<std::int16_t, CellCount> reachedFrom;
};

// The way along one track, without the first cell; empty when something stands in between.
template <class IsEmpty>
std::vector<int> straightWay(int from, int to, IsEmpty isEmpty) {
    for (const BoardMap::Cells& run : boardMap().runs[from]) {
        auto end = std::ranges::find(run, to);
        // The last cell itself may be occupied; only those before it must be empty.
        if (end != run.end() && std::all_of(run.begin(), end, isEmpty)) return {run.begin(), end + 1};
    }
    return {};
}

// The target must have been reached by the search, or the walk back would use Never as an index.
// GetWay makes sure of it through reach.
template <class IsEmpty>
std::vector<int> engineersWay(int from, int to, IsEmpty isEmpty) {
    Search search(from, isEmpty);
    std::vector<int> way;
    for (int cell = to; cell != from; cell = search.reachedFrom[cell]) way.push_back(cell);
    std::ranges::reverse(way);
    return way;
}

}  // namespace

CellSet ChessLogic::reach(Tuple from) const {
    CellSet cells;
    const Chess* chess = GetChess(from);
    const BoardMap& map = boardMap();
    if (!chess || !canMove(chess->type) || map.kind(from) == MAP_HEADQUARTERS) return cells;

    auto isEmpty = [this](int cell) { return board_[cell] == Nobody; };
    for (int cell : map.steps[from.number()]) {
        // An occupied camp is closed to everyone. Other occupied cells stay in, whoever holds
        // them.
        if (map.kinds[cell] != MAP_CAMP || isEmpty(cell)) cells.set(cell);
    }
    if (map.kind(from) != MAP_RAILWAY) return cells;

    if (chess->type == CHESS_ENGINEER) {
        Search search(from.number(), isEmpty);
        for (int cell = 0; cell < CellCount; ++cell) {
            bool reached = search.reachedFrom[cell] != Search::Never && cell != from.number();
            if (reached && map.kinds[cell] == MAP_RAILWAY) cells.set(cell);
        }
        return cells;
    }
    for (const BoardMap::Cells& run : map.runs[from.number()]) {
        for (int cell : run) {
            // Links are passed but are no targets. From {6, 8} to the right with a piece on {8,
            // 8}, the link {7, 8} is skipped, {8, 8} is set and the run ends there.
            if (map.kinds[cell] == MAP_RAILWAY) cells.set(cell);
            if (!isEmpty(cell)) break;
        }
    }
    return cells;
}

CellSet ChessLogic::GetTargets(Tuple from) const {
    CellSet targets = reach(from);
    if (targets.none()) return targets;
    // A target was found, so there is a piece on the cell and the pointer is not null.
    SIDE side = GetChess(from)->side;
    for (const Chess& chess : standing()) {
        if (areFriends(side, chess.side)) targets.reset(chess.at.number());
    }
    return targets;
}

bool ChessLogic::FindWay(Tuple from, Tuple to) const {
    return to.onBoard() && GetTargets(from)[to.number()];
}

bool ChessLogic::GetWay(MOVE_RESULT& result) const {
    Tuple from = GetChessPosLocalByWND(result.from());
    Tuple to = GetChessPosLocalByWND(result.to());
    if (!to.onBoard() || !reach(from)[to.number()]) return false;

    int start = from.number(), end = to.number();
    auto isEmpty = [this](int cell) { return board_[cell] == Nobody; };
    std::vector<int> way = {end};
    // A single step comes first, then one track, and the engineer's search only when both fail.
    // From {8, 11} to {8, 8} the way is {8, 10}, the link {8, 9} and {8, 8}, so the path has four
    // cells with the start.
    if (std::ranges::count(boardMap().steps[start], end) == 0) way = straightWay(start, end, isEmpty);
    if (way.empty()) way = engineersWay(start, end, isEmpty);

    result.path = {result.from()};
    for (int cell : way) result.path.push_back(GetChessPosWNDByLocal(Tuple::of(cell)));
    return true;
}

}  // namespace game
