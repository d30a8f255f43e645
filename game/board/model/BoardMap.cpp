/*
 * Turns the two drawings into tables of moves. The constructor reads the kinds first, since a step
 * is judged by the kinds at both its ends, then walks the tracks to fill runs and joins, and sorts
 * the joins last. boardMap() builds its map on the first call and returns the same one from then
 * on.
 */
#include "game/board/model/BoardMap.h"

#include <cstdlib>
#include <string_view>

namespace game {
namespace {

// o station, = railway, C camp, H headquarters, + link
constexpr std::string_view kBoard =
    "......oHoHo......"
    "......=====......"
    "......=CoC=......"
    "......=oCo=......"
    "......=CoC=......"
    "......=====......"
    "o======+=+======o"
    "H=CoC=+.+.+=CoC=H"
    "o=oCo==+=+==oCo=o"
    "H=CoC=+.+.+=CoC=H"
    "o======+=+======o"
    "......=====......"
    "......=CoC=......"
    "......=oCo=......"
    "......=CoC=......"
    "......=====......"
    "......oHoHo......";
// A sign's place in this string is its MAP_TYPE value: 'C' stands at 3, which is MAP_CAMP. Keep
// the order in step with the enum.
constexpr std::string_view kKinds = ".o=CH+";
static_assert(kBoard.size() == CellCount);

// A track goes straight from corner to corner. A piece may run along one track; only engineers change tracks.
using Track = std::vector<Tuple>;
const Track kTracks[] = {
    {{6, 1}, {10, 1}},
    {{6, 5}, {10, 5}},
    {{6, 11}, {10, 11}},
    {{6, 15}, {10, 15}},
    {{1, 6}, {1, 10}},
    {{5, 6}, {5, 10}},
    {{11, 6}, {11, 10}},
    {{15, 6}, {15, 10}},
    {{1, 6}, {15, 6}},
    {{1, 10}, {15, 10}},
    {{6, 1}, {6, 15}},
    {{10, 1}, {10, 15}},
    {{5, 8}, {11, 8}},
    {{8, 5}, {8, 11}},
    // from arm to arm, round the centre's corners
    {{10, 1}, {10, 5}, {11, 6}, {15, 6}},
    {{10, 15}, {10, 11}, {11, 10}, {15, 10}},
    {{6, 15}, {6, 11}, {5, 10}, {1, 10}},
    {{6, 1}, {6, 5}, {5, 6}, {1, 6}},
};

int towards(int from, int to) {
    return (to > from) - (to < from);
}

// Walks from corner to corner and takes in both ends. The first corner is where the walk starts,
// so it adds nothing the second time.
BoardMap::Cells cellsOf(const Track& track) {
    BoardMap::Cells cells;
    Tuple at = track.front();
    cells.push_back(std::uint16_t(at.number()));
    for (Tuple corner : track) {
        while (at != corner) {
            at.i += towards(at.i, corner.i);
            at.j += towards(at.j, corner.j);
            cells.push_back(std::uint16_t(at.number()));
        }
    }
    return cells;
}

bool isStep(MAP_TYPE from, MAP_TYPE to, bool diagonal) {
    if (from == MAP_NONE || from == MAP_LINK || from == MAP_HEADQUARTERS) return false;
    if (to == MAP_NONE || to == MAP_LINK) return false;
    // Railway to railway is left to the tracks, which fill runs and joins.
    if (from == MAP_RAILWAY && to == MAP_RAILWAY) return false;
    // Diagonal steps need a camp at one end: {6, 1} to the camp {7, 2} is one, {7, 1} to the
    // station {8, 2} is not.
    return !diagonal || from == MAP_CAMP || (from == MAP_RAILWAY && to == MAP_CAMP);
}

// Up, down, left, right, round a corner.
int searchOrder(int from, int to) {
    Tuple a = Tuple::of(from), b = Tuple::of(to);
    if (a.i != b.i && a.j != b.j) return 4;
    return a.i == b.i ? b.j > a.j : 2 + (b.i > a.i);
}

}  // namespace

BoardMap::BoardMap() {
    for (int cell = 0; cell < CellCount; ++cell) kinds[cell] = MAP_TYPE(kKinds.find(kBoard[cell]));

    for (int from = 0; from < CellCount; ++from) {
        for (int direction = 0; direction < 9; ++direction) {
            int di = direction % 3 - 1, dj = direction / 3 - 1;
            Tuple to = {std::int8_t(Tuple::of(from).i + di), std::int8_t(Tuple::of(from).j + dj)};
            // Direction 4 is the cell itself. A neighbour off the board has the kind MAP_NONE, so
            // isStep refuses it before its number is used.
            if (!(di || dj) || !isStep(kinds[from], kind(to), di && dj)) continue;
            steps[from].push_back(std::uint16_t(to.number()));
        }
    }

    for (const Track& track : kTracks) {
        Cells cells = cellsOf(track);
        for (std::size_t k = 0; k < cells.size(); ++k) {
            int from = cells[k];
            // Both lists begin with the nearest cell: for k = 2, back holds cells[1], then
            // cells[0]. At an end of the track one of them is empty.
            Cells ahead(cells.begin() + k + 1, cells.end()), back(cells.rend() - k, cells.rend());
            for (Cells& run : {std::ref(ahead), std::ref(back)}) {
                if (run.empty()) continue;
                // Tracks overlap, so the same neighbour can turn up twice. It must be read before
                // the run is moved away.
                if (std::ranges::count(joins[from], run.front()) == 0) joins[from].push_back(run.front());
                runs[from].push_back(std::move(run));
            }
        }
    }
    for (int from = 0; from < CellCount; ++from) {
        std::ranges::sort(joins[from], {}, [from](int to) { return searchOrder(from, to); });
    }
}

const BoardMap& boardMap() {
    static const BoardMap map;
    return map;
}

}  // namespace game
