#include "game/board/messages/GameManager.h"

#include "engine/base/Single.h"
#include "game/shared/CXSingleton.h"
#include "hall/log/Log.h"

namespace game {
namespace {

constexpr std::size_t kMaxMoveFrame = 1300;
constexpr std::size_t kMaxSavedGame = 8192;
constexpr std::size_t kMaxChat = 1013;

void log(const std::string& text) {
    hall::log(hall::LogLevel::Warning, "Zozuv", text);
}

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
    SC_USER_ENTER = 2,
    SC_USER_EXIT = 3,
    SC_BE_KICKED = 9,
    SC_UPDATE_SCORE = 17,
    SC_ROOM_TYPE = 26,
};

struct OtherCommand {
    OtherMsg id;
    std::size_t size;  // the least that the record must have
    void (*read)(GameTable&, std::span<const std::uint8_t> record);
};
constexpr OtherCommand kOtherCommands[] = {
    {SC_PLAYER_INFO, 21,
     [](GameTable& table, auto record) {
         if (record[20] < SideCount) table.NotifyOtherMyInfo(record[20]);
     }},
    {SC_USER_EXIT, 8,
     [](GameTable& table, auto record) { table.NotifyOtherUserExit(numberAt<std::uint32_t>(record, 4)); }},
    {SC_BE_KICKED, 8,
     [](GameTable& table, auto record) { table.NotifyOtherBeKicked(numberAt<std::uint32_t>(record, 4)); }},
    {SC_UPDATE_SCORE, 16 + 92,
     [](GameTable& table, auto record) {
         auto info = record.subspan(16);
         if (info[60] >= SideCount) return;
         table.NotifyOtherUpdateScore({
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
         });
     }},
    {SC_ROOM_TYPE, 24,
     [](GameTable& table, auto record) {
         if (numberAt<std::uint32_t>(record, 8) < 8) return;
         table.NotifyOtherRoomType(numberAt<std::int32_t>(record, 16), numberAt<std::int32_t>(record, 20));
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

// What the table hears of each kind of message. The game's end and the wish to play on come to it from the result
// screens' model (GameResultModel.h), and what partners say about surrender is the room's model's business.
struct GameManager::Delivery {
    GameManager& manager;
    GameTable* table;

    template <class... Argument>
    void tell(void (GameTable::*operation)(Argument...), const auto&... values) const {
        if (table) (table->*operation)(values...);
    }

    void operator()(const NOTIFY_ROOM_TYPE& e) const { tell(&GameTable::onSoMessageRoomType, e); }
    void operator()(const GAME_USER_READY& e) const { tell(&GameTable::onSoMessageGameReady, e.side); }
    void operator()(const NOTIFY_GAME_BEGIN& e) const {
        manager.forgetSavedGame();
        tell(&GameTable::onSoMessageGameBegin, e);
    }
    void operator()(const GAME_CONTEXT_DATA& e) const { tell(&GameTable::onSoMessageGameContext, e); }
    void operator()(const SHOW_SIDE_CHESS& e) const { tell(&GameTable::onSoMessageShowLookonChess, e); }
    void operator()(const SIGN_CONTEXT_DATA& e) const { tell(&GameTable::onSoMessageSignContext, e); }
    void operator()(const MOVE_RESULT& e) const { tell(&GameTable::onSoMessageMoveResult, e); }
    void operator()(const NOTIFY_TIME_OUT& e) const { tell(&GameTable::onSoMessagePLayerTimeout, e); }
    void operator()(const NOTIFY_LEFT_TIME& e) const { tell(&GameTable::onSoMessageUserLeftTime, e); }
    void operator()(const REQ_PEACE& e) const { tell(&GameTable::onSoMessageReqPeace, e.side); }
    void operator()(const DENY_PEACE& e) const { tell(&GameTable::onSoMessageDenyPeace, e.side); }
    void operator()(GAME_PEACE_REASON e) const { tell(&GameTable::onSoMessagePeaceReason, e); }
    void operator()(const NOTIFY_GAME_OVER& e) const { tell(&GameTable::onSoMessageGameOver, e); }
    void operator()(const STAT_INFO& e) const { tell(&GameTable::onSoMessageStatInfo, e); }
    void operator()(const NOTIFY_SCORE& e) const { tell(&GameTable::onSoMessageBattleScore, e); }
    void operator()(const SO_MSG_INFO& e) const { tell(&GameTable::onSoMessageInfo, e); }
    void operator()(const NOTIFY_OFFLINE_INFO& e) const { tell(&GameTable::onSoUpdateOfflineStatus, e); }
    void operator()(const SAVE_GAME_CHUNK& e) const { manager.addToSavedGame(e); }
    void operator()(const NOTIFY_DEADCOUNT&) const { tell(&GameTable::CheckRecordChess); }
    void operator()(const auto&) const {}
};

GameManager& GameManager::GetInstance() {
    return CXSingleton<GameManager>::GetInstance();
}

GameManager::GameManager(ChessLogic& board) : client_(&engine::single<GameMessage>()), board_(board) {}

void GameManager::HandleUserGameMsg(std::span<const std::uint8_t> frame) {
    bool isMove = !frame.empty() && frame[0] == SID_MOVE_RESULT;
    if (isMove && frame.size() > kMaxMoveFrame) return;

    const auto event = readGameMsg(frame);
    if (!event) return isMove ? ReqReplayInfo() : void();  // without it, the board is a move behind
    HandleGameEvent(*event);
}

void GameManager::HandleGameEvent(const GameEvent& event) {
    gameData_.sideToMove = std::visit(Turn(), event).value_or(gameData_.sideToMove);
    client_->heard(event);
    std::visit(Delivery{*this, client_->table()}, event);
}

void GameManager::HandleUserChatMsg(std::uint32_t uin, std::span<const std::uint8_t> text) {
    GameTable* table = client_->table();
    if (table) table->onSoMessageChat(uin, textOf(text.first(std::min(text.size(), kMaxChat))));
}

void GameManager::OnOtherMsg(std::span<const std::uint8_t> record) {
    GameTable* table = client_->table();
    if (!table || record.empty()) return;
    auto command = std::ranges::find(kOtherCommands, record[0], &OtherCommand::id);
    if (command == std::end(kOtherCommands)) return;
    if (record.size() < command->size)
        return log("other message " + std::to_string(record[0]) + " is too short");
    command->read(*table, record);
}

void GameManager::OnParsedOtherMsg(const ParsedOtherMsg& message) {
    GameTable* table = client_->table();
    if (!table) return;
    switch (message.cCmdID) {
        case SC_PLAYER_INFO:
            if (message.chair >= 0 && message.chair < SideCount)
                table->NotifyParsedOtherMyInfo(message.uin, SIDE(message.chair));
            break;
        case SC_USER_ENTER:
            table->NotifyParsedOtherUserEnter(message.uin);
            break;
        case SC_BE_KICKED:
            table->NotifyParsedBeSOKicked(message.isMe, message.reason);
            break;
    }
}

void GameManager::ProcessMyInfo(SIDE mySide) {
    if (client_->table()) GameTable::onSoMessageMyInfo(mySide);
}
void GameManager::ProcessClientUserEnter(const GAME_PLAYER_INFO& player) {
    if (client_->table()) GameTable::onSoMessageUserEnter(player);
}
void GameManager::ProcessClientUserExit(std::uint32_t uin) {
    if (client_->table()) GameTable::onSoMessageUserExit(uin);
}

// The record that the replays keep: a head of our own, then what the server sends, chunk after chunk.
void GameManager::addToSavedGame(const SAVE_GAME_CHUNK& chunk) {
    if (savedGame_.empty()) {
        constexpr std::string_view kName = "ZankGame JQS";
        savedGame_.assign(14, 0);
        std::ranges::copy(kName, savedGame_.begin());
        savedGame_.insert(savedGame_.end(), {1, board_.mySide()});
    }
    if (!chunk.data || savedGame_.size() + chunk.data->size() > kMaxSavedGame) savedGameLost_ = true;
    if (!savedGameLost_) savedGame_.insert(savedGame_.end(), chunk.data->begin(), chunk.data->end());
    if (!chunk.last) return;

    auto record = std::exchange(savedGame_, {});
    bool whole = !std::exchange(savedGameLost_, false);
    GameTable* table = client_->table();
    if (!whole) log("saved game lost");
    if (whole && table) table->onSoMessageReqSaveGame(record);
}

void GameManager::forgetSavedGame() {
    savedGame_.clear();
    savedGameLost_ = false;
}

}  // namespace game
