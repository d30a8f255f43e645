// A hall and a table for tests: one keeps what is sent, the other writes down each call that it gets.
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
        int times = star == std::string::npos ? 1 : std::stoi(word.substr(star + 1));
        for (; times > 0; --times) {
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
        for (int half : {byte >> 4, byte & 15}) hex += "0123456789abcdef"[half];
    }
    return hex;
}

class TestTable : public GameTable {
public:
    std::string calls() { return std::exchange(calls_, {}); }
    std::vector<std::uint8_t> savedGame;

    void onSoMessageRoomType(const NOTIFY_ROOM_TYPE& e) override {
        write("roomType", e.nRoomType, next(e.nUserNewChairId), e.valid);
    }
    void onSoMessageGameReady(SIDE side) override { write("ready", side); }
    void onSoMessageGameBegin(const NOTIFY_GAME_BEGIN& e) override { write("begin", next(e.firstSide)); }
    void onSoMessageGameContext(const GAME_CONTEXT_DATA& e) override {
        auto mine = e.at({16, 9});
        write("context", next(e.sideToMove), mine.type, mine.side, e.steps, e.uins[3],
              std::ranges::count(e.cells, CHESS_EMPTY, &GAME_CONTEXT_DATA::Cell::type));
    }
    void onSoMessageShowLookonChess(const SHOW_SIDE_CHESS& e) override {
        write("show", e.side);
        for (auto& piece : e.pieces) write(" piece", piece.type, piece.cell.x, piece.cell.y);
    }
    void onSoMessageSignContext(const SIGN_CONTEXT_DATA& e) override {
        write("signs", e.at({1, 0}), e.at({16, 16}));
    }
    void onSoMessageMoveResult(const MOVE_RESULT& e) override {
        write("move", e.MoveType, next(e.cCurOrder), e.bShowFromFlag, e.bShowToFlag, e.x, e.y, e.xTo, e.yTo,
              e.iSeqID, e.path.size(), e.path.empty() ? 0 : e.path.back().y, e.FlagTo.x);
    }
    void onSoMessagePLayerTimeout(const NOTIFY_TIME_OUT& e) override {
        write("timeout", e.side, next(e.nextSide), e.passCount, e.tipCount);
    }
    void onSoMessageUserLeftTime(const NOTIFY_LEFT_TIME& e) override {
        write("left", e.seconds, e.passCount, e.steps, e.side);
    }
    void onSoMessageReqPeace(SIDE side) override { write("reqPeace", side); }
    void onSoMessageDenyPeace(SIDE side) override { write("denyPeace", side); }
    void onSoMessagePeaceReason(GAME_PEACE_REASON reason) override { write("reason", reason); }
    void onSoMessageGameOver(const NOTIFY_GAME_OVER& e) override {
        write("over", e.side, e.overType, next(e.nextSide));
    }
    void onSoMessageGameEnd(const NOTIFY_GAME_END& e) override {
        write("end", e.endKind, e.ScoreChange[3], e.result[0], e.lMilitaryRankScore[1], e.stStar[2],
              e.notice);
    }
    void onSoMessageGameContinue(const NOTIFY_GAME_CONTINUE& e) override { write("continue", e.nPlayerNum); }
    void onSoMessageStatInfo(const STAT_INFO& e) override {
        write("kills", e.kills.size(), e.kills.empty() ? 0 : e.kills.back());
    }
    void onSoMessageBattleScore(const NOTIFY_SCORE& e) override {
        write("score", e.attack, e.defence, e.overall);
    }
    void onSoMessageInfo(const SO_MSG_INFO& e) override { write("info", e.text, e.kind); }
    void onSoMessageReqSaveGame(std::span<const std::uint8_t> record) override {
        savedGame.assign(record.begin(), record.end());
        write("saved", record.size());
    }
    void CheckRecordChess() override { write("tracker"); }
    void onSoUpdateOfflineStatus(const NOTIFY_OFFLINE_INFO& e) override {
        write("offline", e.offline[0], e.offline[1], e.offline[2], e.offline[3]);
    }
    void onSoMessageChat(std::uint32_t uin, const std::string& text) override { write("chat", uin, text); }
    void NotifyOtherMyInfo(SIDE mySide) override { write("myInfo", mySide); }
    void NotifyOtherUpdateScore(const GAME_PLAYER_INFO& e) override {
        write("player", e.uin, e.nickname, e.male, e.side, e.status, e.escapeRate, e.winRate, e.money,
              e.games);
    }
    void NotifyOtherUserExit(std::uint32_t uin) override { write("exit", uin); }
    void NotifyOtherBeKicked(std::uint32_t uin) override { write("kicked", uin); }
    void NotifyOtherRoomType(std::int32_t type, std::int32_t sub) override { write("massRoom", type, sub); }
    void NotifyParsedOtherMyInfo(std::uint32_t uin, SIDE mySide) override {
        write("parsedMyInfo", uin, mySide);
    }
    void NotifyParsedOtherUserEnter(std::uint32_t uin) override { write("enter", uin); }
    void NotifyParsedBeSOKicked(bool isMe, int reason) override { write("removed", isMe, reason); }

private:
    static int next(std::optional<SIDE> side) { return side ? *side : -1; }
    void write(std::string_view call, const auto&... values) {
        std::ostringstream out;
        out << (calls_.empty() ? "" : "; ") << call;
        ((out << ' ' << readable(values)), ...);
        calls_ += out.str();
    }
    template <class T>
    static decltype(auto) readable(const T& value) {
        if constexpr (sizeof value == 1) {
            return int(value);
        } else {
            return (value);
        }
    }

    std::string calls_;
};

struct TestHall : GameMessage {
    void SendGameMsg(std::span<const std::uint8_t> frame) override { sent.push_back(hexOf(frame)); }
    void requestReady() override { sent.push_back("ready"); }
    void heard(const GameEvent& event) override { events.push_back(event); }
    GameTable* table() override { return shown ? &gameTable : nullptr; }
    SIDE serverSeat() const override { return seat; }
    DEAD_COUNTS deadCounts() const override { return tracker; }

    std::vector<std::string> sent;
    std::vector<GameEvent> events;
    bool shown = true;
    SIDE seat = 3;
    DEAD_COUNTS tracker;
    TestTable gameTable;
};

struct GameTest : testing::Test {
    GameTest() {
        game.connect(hall);
        board.SetMySide(1);
        board.SetRoomType(ROOM_SIGUO_ANQI);
        board.LoadGameLayout();
        board.SetGameChess(1, Laid::Open);
    }

    TestHall hall;
    ChessLogic board;
    GameManager game{board};
};

}  // namespace game
