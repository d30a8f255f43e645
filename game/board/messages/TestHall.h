// A hall and a table for tests: one keeps what is sent, the other writes down what it hears.
#pragma once

#include <gtest/gtest.h>

#include <sstream>

#include "game/board/messages/GameManager.h"

namespace game {

// "31 02 00*6 5f": bytes, and one that repeats.
inline std::vector<std::uint8_t> bytesOf(const std::string& hex) {
    std::vector<std::uint8_t> bytes;
    std::istringstream in(hex);
    for (std::string word; in >> word;) {
        auto star = word.find('*');
        // The count is decimal, the bytes themselves are hex, and the whole word repeats: 0102*2
        // is 01 02 01 02.
        int times = star == std::string::npos ? 1 : std::stoi(word.substr(star + 1));
        for (; times > 0; --times) {
            // Without a star find gives npos, and min brings the end back to the word: 6869 gives
            // 68 and 69.
            for (std::size_t k = 0; k + 1 < std::min(star, word.size() + 1); k += 2) {
                bytes.push_back(std::uint8_t(std::stoi(word.substr(k, 2), nullptr, 16)));
            }
        }
    }
    return bytes;
}

inline std::string hexOf(std::span<const std::uint8_t> bytes) {
    std::string hex;
    for (std::uint8_t byte : bytes) {
        // The high half comes first, as bytesOf reads it: the byte 42 is 2a.
        for (int half : {byte >> 4, byte & 15}) hex += "0123456789abcdef"[half];
    }
    return hex;
}

// Writes down what a table hears.
class TestTable {
public:
    void note(const GameEvent& event) {
        std::visit([this](const auto& e) { on(e); }, event);
    }
    // Takes the text away, so the next reading begins empty.
    std::string calls() { return std::exchange(calls_, {}); }
    // The last record whole, because the log has only its size.
    std::vector<std::uint8_t> savedGame;

private:
    void on(const NOTIFY_ROOM_TYPE& e) { write("roomType", e.nRoomType, next(e.nUserNewChairId), e.valid); }
    void on(const GAME_USER_READY& e) { write("ready", e.side); }
    void on(const NOTIFY_GAME_BEGIN& e) { write("begin", next(e.firstSide)); }
    void on(const GAME_CONTEXT_DATA& e) {
        // One cell is looked at closely and the empty ones are counted: in the test 288 of 17 * 17
        // = 289 show that just one piece was read.
        auto mine = e.at({16, 9});
        write("context", next(e.sideToMove), mine.type, mine.side, e.steps, e.uins[3],
              std::ranges::count(e.cells, CHESS_EMPTY, &GAME_CONTEXT_DATA::Cell::type));
    }
    void on(const SHOW_SIDE_CHESS& e) {
        write("show", e.side);
        // Each piece is a call of its own in the log; the space before its name sets it off under
        // show.
        for (auto& piece : e.pieces) write(" piece", piece.type, piece.cell.x, piece.cell.y);
    }
    // The second mark and the last, so that a shift in reading shows.
    void on(const SIGN_CONTEXT_DATA& e) { write("signs", e.at({1, 0}), e.at({16, 16})); }
    void on(const MOVE_RESULT& e) {
        // Of the path only its length and the y of its last cell; back() on an empty path would be
        // undefined, hence the 0.
        write("move", e.MoveType, next(e.cCurOrder), e.bShowFromFlag, e.bShowToFlag, e.x, e.y, e.xTo, e.yTo,
              e.iSeqID, e.path.size(), e.path.empty() ? 0 : e.path.back().y, e.FlagTo.x);
    }
    void on(const NOTIFY_TIME_OUT& e) { write("timeout", e.side, next(e.nextSide), e.passCount, e.tipCount); }
    void on(const NOTIFY_LEFT_TIME& e) { write("left", e.seconds, e.passCount, e.steps, e.side); }
    void on(const REQ_PEACE& e) { write("reqPeace", e.side); }
    void on(const DENY_PEACE& e) { write("denyPeace", e.side); }
    void on(GAME_PEACE_REASON reason) { write("reason", reason); }
    void on(const NOTIFY_GAME_OVER& e) { write("over", e.side, e.overType, next(e.nextSide)); }
    void on(const NOTIFY_GAME_END& e) {
        write("end", e.endKind, e.ScoreChange[3], e.result[0], e.lMilitaryRankScore[1], e.stStar[2],
              e.notice);
    }
    void on(const NOTIFY_GAME_CONTINUE& e) { write("continue", e.nPlayerNum); }
    void on(const STAT_INFO& e) { write("kills", e.kills.size(), e.kills.empty() ? 0 : e.kills.back()); }
    void on(const NOTIFY_SCORE& e) { write("score", e.attack, e.defence, e.overall); }
    void on(const SO_MSG_INFO& e) { write("info", e.text, e.kind); }
    void on(const SAVED_GAME& e) {
        savedGame = e.record;
        write("saved", e.record.size());
    }
    void on(const NOTIFY_DEADCOUNT&) { write("tracker"); }
    void on(const NOTIFY_OFFLINE_INFO& e) {
        write("offline", e.offline[0], e.offline[1], e.offline[2], e.offline[3]);
    }
    void on(const CHAT_MSG& e) { write("chat", e.uin, e.text); }
    void on(const PLAYER_INFO& e) { write("myInfo", e.side); }
    void on(const GAME_PLAYER_INFO& e) {
        write("player", e.uin, e.nickname, e.male, e.side, e.status, e.escapeRate, e.winRate, e.money,
              e.games);
    }
    void on(const USER_ENTER& e) { write("enter", e.uin); }
    void on(const USER_EXIT& e) { write("exit", e.uin); }
    void on(const USER_KICKED& e) { write("kicked", e.uin); }
    void on(const MASS_ROOM_INFO& e) { write("massRoom", e.roomType, e.roomSubType); }
    // Events without an on() above leave no trace. So a chunk of a saved game is silent, and only
    // the finished record is written.
    void on(const auto&) {}

    // In the log -1 stands for no side to move.
    static int next(std::optional<SIDE> side) { return side ? *side : -1; }
    void write(std::string_view call, const auto&... values) {
        std::ostringstream out;
        out << (calls_.empty() ? "" : "; ") << call;
        ((out << ' ' << readable(values)), ...);
        calls_ += out.str();
    }
    template <class T>
    static decltype(auto) readable(const T& value) {
        // A one-byte number such as a side would otherwise go out as a character.
        if constexpr (sizeof value == 1) {
            return int(value);
        } else {
            // The brackets make the result a reference, so texts are not copied.
            return (value);
        }
    }

    std::string calls_;
};

struct TestHall : GameMessage {
    void SendGameMsg(std::span<const std::uint8_t> frame) override { sent.push_back(hexOf(frame)); }
    // In the same list as the frames, so that a test sees the order of both.
    void requestReady() override { sent.push_back("ready"); }
    void heard(const GameEvent& event) override {
        events.push_back(event);
        gameTable.note(event);
    }
    DEAD_COUNTS deadCounts() const override { return tracker; }

    std::vector<std::string> sent;
    std::vector<GameEvent> events;
    DEAD_COUNTS tracker;
    TestTable gameTable;
};

struct GameTest : testing::Test {
    GameTest() {
        // Without this the frames would go to the shared GameMessage and the tests would hear
        // nothing.
        game.connect(hall);
        // The tests count on what these lines leave: the player has side 1 and a piece on {8, 12},
        // while {8, 8} is empty.
        board.SetMySide(1);
        board.SetRoomType(ROOM_SIGUO_ANQI);
        board.LoadGameLayout();
        board.SetGameChess(1, Laid::Open);
    }

    TestHall hall;
    ChessLogic board;
    // Declared last, so that it is destroyed first: it keeps a pointer to hall and a reference to
    // board.
    GameManager game{board};
};

}  // namespace game
