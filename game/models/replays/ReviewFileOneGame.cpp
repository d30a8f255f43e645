/*
 * Builds, checks and reads the file of one finished game. gameFile puts a head of ours before the
 * sent bytes and gives the file out only if readGame accepts it, so writing and reading obey one
 * set of limits. readGame takes seats through readSeat and steps through readStep. recordOf goes
 * the other way, from a stored file back to the record in the list, and has resultOf work out the
 * result from the steps.
 */
#include "game/models/replays/ReviewFileOneGame.h"

#include <algorithm>

#include "game/board/messages/MoveRecord.h"
#include "game/models/replays/FixedFields.h"

namespace game {
namespace {

// The file: our head with the player's side at its end, the server's head, the steps.
constexpr std::int32_t kVersion = 1;
// Our own fields end at 70, as the scene name takes 30 bytes from 40 on. The 16 sent bytes copied
// there fill 70 to 85, so the last of them is the player's side. 86 and 87 stay zero, and the rest
// of the server's head runs from 88 to 639.
constexpr std::size_t kHead = 640, kSaveHead = 70, kMySide = 85, kServerHead = 88;
constexpr std::size_t kCount = 98, kSeats = 100, kSeat = 128;
constexpr std::uint8_t kEvent = 0xF5;

// What was sent: the same without our head, and with a longer one of the server's.
constexpr std::size_t kSentServerHead = 16, kSentSteps = 572;

// None: the formation has what is no piece.
std::optional<ReviewFileOneGame::Seat> readSeat(const FieldReader& block) {
    ReviewFileOneGame::Seat seat;
    block.text(7, 64, seat.name);
    block.number(71, seat.layout);
    block.number(104, seat.uin);
    const bool isOpen = std::ranges::all_of(seat.layout, [](CHESS_TYPE type) {
        return type == CHESS_EMPTY || (isPiece(type) && type != CHESS_UNKNOWN);
    });
    return isOpen ? std::optional(seat) : std::nullopt;
}

ReviewFileOneGame::Step readStep(std::string_view block) {
    std::array<std::uint8_t, kMoveRecordSize> bytes;
    FieldReader{block}.number(0, bytes);
    if (bytes[0] == kEvent) return GAME_STATUS_x{bytes[1], bytes[2], bytes[3]};

    // A flag that shows is told by its cell. There is none at (0, 0).
    MOVE_RESULT move = readMoveRecord(bytes);
    move.bShowFromFlag = move.FlagFrom != WndCell{};
    move.bShowToFlag = move.FlagTo != WndCell{};
    return move;
}

// A party has lost when nobody of it is left.
std::int32_t resultOf(const ReviewFileOneGame& game, bool isForTwo) {
    constexpr std::int32_t kDrawn = 0, kWon = 1, kLost = 2;
    std::array<bool, SideCount> isOut{};
    for (const ReviewFileOneGame::Step& step : game.steps)
        if (const auto* status = std::get_if<GAME_STATUS_x>(&step);
            status && status->kind == status->IsOut && status->side < SideCount)
            isOut[status->side] = true;
    bool weStand = false, theyStand = false;
    for (SIDE side = 0; side < SideCount; ++side) {
        if (!game.seats[side] || isOut[side]) continue;
        // With more than two players, sides of equal parity are one party: for side 1 that is 1
        // and 3, against 0 and 2. With two, whoever is not the player is against him, even on a
        // side of his parity.
        const bool isOurs = side == game.mySide || (!isForTwo && side % 2 == game.mySide % 2);
        (isOurs ? weStand : theyStand) = true;
    }
    // Both parties standing, or neither, counts as drawn. One who has merely left still stands,
    // since nothing but IsOut takes him off.
    return weStand == theyStand ? kDrawn : weStand ? kWon : kLost;
}

}  // namespace

std::string gameFile(const ReviewFileSummaryRecord& record, std::span<const std::uint8_t> sent) {
    if (sent.size() < kSentSteps) return {};
    const std::string_view block(reinterpret_cast<const char*>(sent.data()), sent.size());
    std::string file(kHead, '\0');
    const FieldWriter head{file};
    head.number(0, kVersion);
    head.text(4, 32, record.name());
    head.number(36, record.roomType);
    head.text(40, 30, record.sceneName);
    block.copy(file.data() + kSaveHead, kSentServerHead);
    block.copy(file.data() + kServerHead, kHead - kServerHead, kSentServerHead);

    // The count lies in the part just copied: 98 in the file is 26 in what was sent. substr drops
    // what follows the steps. Where too few were sent the file comes out short, and readGame turns
    // it down.
    std::uint16_t count = 0;
    FieldReader{file}.number(kCount, count);
    file += block.substr(kSentSteps, count * kMoveRecordSize);
    return readGame(file) ? file : std::string();
}

std::optional<ReviewFileOneGame> readGame(std::string_view file) {
    if (file.size() < kHead) return std::nullopt;
    const FieldReader head{file};
    ReviewFileOneGame game;
    std::uint16_t count = 0;
    head.number(kMySide, game.mySide);
    head.number(kCount, count);
    if (game.mySide >= SideCount || count > ReviewFileOneGame::kMostSteps ||
        file.size() < kHead + count * kMoveRecordSize)
        return std::nullopt;

    for (std::size_t i = 0; i < game.seats.size(); ++i) {
        const FieldReader block{file.substr(kSeats + i * kSeat, kSeat)};
        std::int8_t side = 0;
        std::uint32_t uin = 0;
        block.number(4, side);
        block.number(104, uin);
        if (side < 0 || uin == 0) continue;  // nobody sat there
        game.seats[i] = readSeat(block);
        if (side >= SideCount || !game.seats[i]) return std::nullopt;
    }
    for (std::size_t i = 0; i < count; ++i)
        game.steps.push_back(readStep(file.substr(kHead + i * kMoveRecordSize, kMoveRecordSize)));
    return game;
}

std::optional<ReviewFileSummaryRecord> recordOf(std::string_view file) {
    const auto game = readGame(file);
    if (!game) return std::nullopt;
    ReviewFileSummaryRecord record;
    std::string name;
    const FieldReader head{file};
    head.text(4, 32, name);
    head.number(36, record.roomType);
    head.text(40, 30, record.sceneName);
    const char* end = ::strptime(name.c_str(), "%Y%m%d%H%M%S", &record.time);
    // The time must give back the very name it was read from, because the game's file is found by
    // that name. "2024010112000" parses with one digit for the seconds but would be written with
    // two, so it is refused.
    if (!end || *end || record.name() != name) return std::nullopt;
    record.players =
        std::int32_t(std::ranges::count_if(game->seats, [](const auto& seat) { return seat.has_value(); }));
    record.result = resultOf(*game, record.players <= 2);
    return record;
}

}  // namespace game
