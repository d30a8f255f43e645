/*
 * Builds a replay in one byte buffer: a head of fixed size, then ten bytes for each step. The
 * constructor writes a head without players, seat() fills in one seat, and add() turns notices
 * into steps at the end while the count in the head grows with them. frames() only reads the
 * buffer and cuts it into chunks to send.
 */
#include "game/board/referee/GameRecord.h"

#include <algorithm>
#include <cstring>

namespace game {
namespace {

constexpr std::uint16_t kHeadSize = 556;
constexpr std::size_t kCountOffset = 10;
constexpr std::size_t kSeatsOffset = 12, kSeatSize = 128;
constexpr std::size_t kSideOffset = 4, kNickOffset = 7, kLayoutOffset = 71, kUinOffset = 104;
constexpr std::size_t kMaxNick = 63;

constexpr std::size_t kStepSize = 10;
constexpr std::size_t kMaxSteps = 600;  // more cannot be replayed
constexpr std::uint8_t kEvent = 0xF5;
enum EventKind : std::uint8_t { TimedOut = 2, IsOut = 3, GameIsOver = 5 };

}  // namespace

GameRecord::GameRecord(GameRoomType room) : bytes_(kHeadSize) {
    const std::uint16_t numbers[] = {kHeadSize, kHeadSize, 1, 1};
    std::memcpy(bytes_.data(), numbers, sizeof numbers);
    bytes_[8] = 0xFF;
    bytes_[9] = isForTwo(room) ? ROOM_DANTIAO_ANQI : ROOM_SIGUO_ANQI;
    for (std::size_t seat = 0; seat < SideCount; ++seat)
        bytes_[kSeatsOffset + seat * kSeatSize + kSideOffset] = 0xFF;
}

void GameRecord::seat(SIDE side, const Player& player, const Layout& layout) {
    std::uint8_t* seat = &bytes_[kSeatsOffset + side * kSeatSize];
    seat[kSideOffset] = side;
    // The nick's field runs from 7 to 71, so cutting at 63 bytes leaves a zero from the zeroed
    // head behind even the longest name.
    std::ranges::copy(player.nick.substr(0, kMaxNick), seat + kNickOffset);
    std::ranges::copy(layout, seat + kLayoutOffset);
    std::memcpy(seat + kUinOffset, &player.uin, sizeof player.uin);
}

void GameRecord::add(const Notice& notice) {
    if (auto* move = std::get_if<MOVE_RESULT>(&notice)) {
        // A step is the first ten data bytes of the move's frame, which leaves out the path. The
        // frame needs a name because the span points into it.
        Frame frame = frameOf(*move);
        addStep(std::span(frame).subspan(XGAME_CMD_DATA::HeadSize, kStepSize));
    }
    if (auto* timeOut = std::get_if<NOTIFY_TIME_OUT>(&notice)) addEvent(TimedOut, timeOut->side, 0);
    if (auto* over = std::get_if<NOTIFY_GAME_OVER>(&notice))
        addEvent(IsOut, over->side, std::uint8_t(over->overType));
    if (std::holds_alternative<NOTIFY_GAME_END>(notice)) addEvent(GameIsOver, 0, 0);
}

void GameRecord::addEvent(std::uint8_t kind, SIDE side, std::uint8_t reason) {
    addStep(std::array<std::uint8_t, kStepSize>{kEvent, kind, side, reason});
}

void GameRecord::addStep(std::span<const std::uint8_t> step) {
    std::uint16_t count = 0;
    std::memcpy(&count, &bytes_[kCountOffset], sizeof count);
    // Count and bytes stop growing together, so at most 556 + 600 * 10 = 6556 bytes are kept.
    if (count == kMaxSteps) return;
    bytes_.insert(bytes_.end(), step.begin(), step.end());
    ++count;
    std::memcpy(&bytes_[kCountOffset], &count, sizeof count);
}

std::vector<Frame> GameRecord::frames() const {
    std::vector<Frame> frames;
    for (std::size_t start = 0; start < bytes_.size(); start += XGAME_CMD_DATA::MaxData) {
        auto chunk = std::span(bytes_).subspan(start);
        // With <= a buffer that fills its final chunk exactly still marks that chunk as the last.
        bool isLast = chunk.size() <= XGAME_CMD_DATA::MaxData;
        frames.push_back(
            frameOf(SAVE_GAME_CHUNK{isLast ? chunk : chunk.first(XGAME_CMD_DATA::MaxData), isLast}));
    }
    return frames;
}

}  // namespace game
