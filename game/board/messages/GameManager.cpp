/*
 * Turns what the room server and the hall send into GameEvents and passes them on in one order.
 * Game frames, chat and hall records each have their own entry, and what can be read ends in
 * HandleGameEvent: first the side to move is set, then client_ hears the event, and last a chunk
 * of a saved game is added to the record being gathered. When its last chunk is in, the whole
 * record goes through HandleGameEvent again as a SAVED_GAME.
 */
#include "game/board/messages/GameManager.h"

#include "engine/base/Single.h"
#include "game/log/Log.h"
#include "game/shared/CXSingleton.h"

namespace game {
namespace {

constexpr std::size_t kMaxMoveFrame = 1300;
// Counts the head of 16 bytes too, so 8176 are left for the chunks.
constexpr std::size_t kMaxSavedGame = 8192;
constexpr std::size_t kMaxChat = 1013;

// Checks no bounds: the caller must have made sure that offset + sizeof(Number) bytes are there.
// It copies, since the offset need not be aligned.
template <class Number>
Number numberAt(std::span<const std::uint8_t> bytes, std::size_t offset) {
    Number number;
    std::memcpy(&number, bytes.data() + offset, sizeof number);
    return number;
}

std::string textOf(std::span<const std::uint8_t> bytes) {
    return {bytes.begin(), std::ranges::find(bytes, 0)};
}

// What the hall tells of the people at the table.
enum OtherMsg : std::uint8_t {
    SC_PLAYER_INFO = 1,
    SC_USER_EXIT = 3,
    SC_BE_KICKED = 9,
    SC_UPDATE_SCORE = 17,
    SC_ROOM_TYPE = 26,
};

using Event = std::optional<GameEvent>;

struct OtherCommand {
    OtherMsg id;
    std::size_t size;  // the least that the record must have
    Event (*read)(std::span<const std::uint8_t> record);
};
// Each size reaches just past the last byte its reader touches, as 21 for record[20] or 24 for
// four bytes at 20; a smaller one would let the reader run over the end. For a side out of range a
// reader gives none, and no event follows.
constexpr OtherCommand kOtherCommands[] = {
    {SC_PLAYER_INFO, 21,
     [](auto record) { return record[20] < SideCount ? Event(PLAYER_INFO{record[20]}) : std::nullopt; }},
    {SC_USER_EXIT, 8, [](auto record) -> Event { return USER_EXIT{numberAt<std::uint32_t>(record, 4)}; }},
    {SC_BE_KICKED, 8, [](auto record) -> Event { return USER_KICKED{numberAt<std::uint32_t>(record, 4)}; }},
    {SC_UPDATE_SCORE, 16 + 92,
     [](auto record) -> Event {
         auto info = record.subspan(16);
         if (info[60] >= SideCount) return std::nullopt;
         // The three parts of games are added unsigned, as signed overflow would be undefined.
         return GAME_PLAYER_INFO{
             .uin = numberAt<std::uint32_t>(info, 0),
             .nickname = textOf(info.subspan(6, 41)),
             .male = info[47] == 'M',
             .side = info[60],
             .status = info[61],
             .escapeRate = info[67],
             .winRate = info[68],
             .money = numberAt<std::int32_t>(info, 72),
             .games = std::int32_t(numberAt<std::uint32_t>(info, 80) + numberAt<std::uint32_t>(info, 84) +
                                   numberAt<std::uint32_t>(info, 88)),
         };
     }},
    {SC_ROOM_TYPE, 24,
     [](auto record) -> Event {
         if (numberAt<std::uint32_t>(record, 8) < 8) return std::nullopt;
         return MASS_ROOM_INFO{GameRoomType(numberAt<std::int32_t>(record, 16)),
                               numberAt<std::int32_t>(record, 20)};
     }},
};

// Whose turn it is after an event; none when it says nothing of that.
struct Turn {
    using Side = std::optional<SIDE>;
    Side operator()(const NOTIFY_GAME_BEGIN& e) const { return e.firstSide; }
    Side operator()(const GAME_CONTEXT_DATA& e) const { return e.sideToMove; }
    Side operator()(const MOVE_RESULT& e) const { return e.cCurOrder; }
    Side operator()(const NOTIFY_TIME_OUT& e) const { return e.nextSide; }
    Side operator()(const NOTIFY_GAME_OVER& e) const { return e.nextSide; }
    Side operator()(const auto&) const { return {}; }
};

}  // namespace

GameManager& GameManager::GetInstance() {
    return CXSingleton<GameManager>::GetInstance();
}

// Until connect() names another, client_ points to the shared GameMessage, so it is never null.
GameManager::GameManager(ChessLogic& board) : client_(&engine::single<GameMessage>()), board_(board) {}

void GameManager::HandleUserGameMsg(std::span<const std::uint8_t> frame) {
    bool isMove = !frame.empty() && frame[0] == SID_MOVE_RESULT;
    // Dropped without asking for the position; 1300 bytes still pass.
    if (isMove && frame.size() > kMaxMoveFrame) return;

    const auto event = readGameMsg(frame);
    if (!event) return isMove ? ReqReplayInfo() : void();  // without it, the board is a move behind
    HandleGameEvent(*event);
}

void GameManager::HandleGameEvent(const GameEvent& event) {
    // Set before anybody hears, so that a listener already finds the new side; an event that names
    // none leaves it as it was.
    gameData_.sideToMove = std::visit(Turn(), event).value_or(gameData_.sideToMove);
    if (std::holds_alternative<NOTIFY_GAME_BEGIN>(event)) forgetSavedGame();
    client_->heard(event);
    if (const auto* chunk = std::get_if<SAVE_GAME_CHUNK>(&event)) addToSavedGame(*chunk);
}

void GameManager::HandleUserChatMsg(std::uint32_t uin, std::span<const std::uint8_t> text) {
    HandleGameEvent(CHAT_MSG{uin, textOf(text.first(std::min(text.size(), kMaxChat)))});
}

void GameManager::OnOtherMsg(std::span<const std::uint8_t> record) {
    if (record.empty()) return;
    const auto command = std::ranges::find(kOtherCommands, record[0], &OtherCommand::id);
    if (command == std::end(kOtherCommands)) return;
    if (record.size() < command->size)
        return warn("other message " + std::to_string(record[0]) + " is too short");
    if (const auto event = command->read(record)) HandleGameEvent(*event);
}

// The record that the replays keep: a head of our own, then what the server sends, chunk after chunk.
void GameManager::addToSavedGame(const SAVE_GAME_CHUNK& chunk) {
    // Even a lost first chunk writes the head, so empty means that no record is begun. The head is
    // 12 letters, two zeros, 1 and the side.
    if (savedGame_.empty()) {
        constexpr std::string_view kName = "ZankGame JQS";
        savedGame_.assign(14, 0);
        std::ranges::copy(kName, savedGame_.begin());
        savedGame_.insert(savedGame_.end(), {1, board_.mySide()});
    }
    // Once lost, nothing more is added, or the record would have a hole. 16 + 1200 + 7000 = 8216
    // is too much.
    if (!chunk.data || savedGame_.size() + chunk.data->size() > kMaxSavedGame) savedGameLost_ = true;
    if (!savedGameLost_) savedGame_.insert(savedGame_.end(), chunk.data->begin(), chunk.data->end());
    if (!chunk.last) return;

    // Both members are reset before the event goes out, so the next chunk begins a new record.
    auto record = std::exchange(savedGame_, {});
    if (std::exchange(savedGameLost_, false)) return warn("saved game lost");
    HandleGameEvent(SAVED_GAME{std::move(record)});
}

void GameManager::forgetSavedGame() {
    savedGame_.clear();
    savedGameLost_ = false;
}

}  // namespace game
