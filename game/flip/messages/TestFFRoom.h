// For tests: a room that keeps what is sent, and a table that writes down what it is told.
#pragma once

#include <gtest/gtest.h>

#include "game/board/messages/TestHall.h"
#include "game/flip/messages/CXGameLogic.h"
#include "game/settings/player/TableSession.h"

namespace game {

// Doubles for the room, the table and the board, which write down what the game logic does to
// them. Board and table append to one string, so the order of calls across both can be compared;
// questions and sent frames are kept apart from it. Each word ends in a space, which expected
// texts must have too. Reading calls, questions or requests through TestFFRoom also empties them.
// FFGameTest connects the room to the shared CXGameLogic and feeds it frames written as hex.
struct TestFFBoard : FFGameBoard {
    std::string& calls;
    explicit TestFFBoard(std::string& calls) : calls(calls) {}

    void DoTurnChess(stBoardPos cell) override { calls += "turn " + at(cell); }
    void TurnChessFail() override { calls += "turnFail "; }
    void DoMoveChess(const stChessStep& step, const FFPath& path) override {
        calls += "move " + at(step.from) + at(step.to) + std::to_string(path.size()) + " ";
    }
    void MoveChessFail() override { calls += "moveFail "; }
    void RefreshAllOpenChess() override { calls += "refresh "; }
    void PlayGameStartTipAction() override { calls += "begin "; }
    void SetCanStartOpen(bool allowed) override { calls += allowed ? "go " : "wait "; }

    static std::string at(stBoardPos cell) {
        return std::to_string(cell.x) + "," + std::to_string(cell.y) + " ";
    }
};

struct TestFFTable : FFGameTable {
    std::string calls;
    // Holds a reference to the string above, so the board of a copied table would still write into
    // the original's calls.
    TestFFBoard theBoard{calls};

    // Set to null, it makes a table that has no board any more.
    FFGameBoard* shown = &theBoard;  // or a real one

    FFGameBoard* board() override { return shown; }
    void InitView() override { calls += "view "; }
    void InitStepDateView() override { calls += "steps "; }
    void PlayGameStartAnimation() override { calls += "colours "; }
    void HideTips() override { calls += "hideTips "; }
    void ToastOvertimeTips(bool mine, int times) override { toast("overtime", mine, times); }
    void ToastRepeatMoveTips(bool mine, int repeats, int steps) override {
        toast("repeat", mine, repeats, steps);
    }
    void ShowCustomTips(const std::string& text, int seconds) override {
        calls += "'" + text + "' " + std::to_string(seconds) + " ";
    }
    void ShowGameStateTips() override { calls += "stateTips "; }
    void PlayFlyLightAnimation() override { calls += "light "; }

private:
    void toast(const char* what, bool mine, auto... numbers) {
        // Gives "overtime mine 2 " or "repeat his 3 6 ": the fold appends however many numbers
        // come, in their order.
        calls += std::string(what) + (mine ? " mine " : " his ");
        ((calls += std::to_string(numbers) + " "), ...);
    }
};

// What is not overridden keeps the base's behaviour: whenMatched goes on at once, joinGame opens
// the table, and withdrawDraw leaves no trace.
struct TestFFRoom : FFGameRoom {
    void SendGameMsg(std::span<const std::uint8_t> frame) override { sent.push_back(hexOf(frame)); }
    void setPlaying(bool on) override { playing = on; }
    void leaveGame() override { asked += "leave "; }
    void reportWrongCount() override { ++wrongCounts; }
    FFGameTable* table() override { return shown ? &gameTable : nullptr; }
    FFGameTable* openTable() override {
        shown = true;
        return &gameTable;
    }
    void ask(const std::string& text, std::function<void()> yes) override {
        asked += "'" + text + "' ";
        // Kept so that a test can say yes by calling it. A later question replaces it, and after
        // withdrawQuestions it is empty, so that calling it would throw; the text in asked stays.
        question = std::move(yes);
    }
    void askForDraw(std::uint32_t opponent) override { asked += "draw? " + std::to_string(opponent) + " "; }
    void tellDrawRefused(std::uint32_t opponent) override {
        asked += "no draw " + std::to_string(opponent) + " ";
    }
    void withdrawQuestions() override { question = {}; }

    // Since the last time.
    std::string calls() { return std::exchange(gameTable.calls, {}); }
    std::string questions() { return std::exchange(asked, {}); }
    std::vector<std::string> requests() { return std::exchange(sent, {}); }

    TestFFTable gameTable;
    bool shown = true;
    bool playing = false;
    int wrongCounts = 0;
    std::string asked;
    std::function<void()> question;
    std::vector<std::string> sent;
};

// I sit on chair 0, and 10002 opposite.
struct FFGameTest : testing::Test {
    static constexpr std::uint32_t kMe = 10001, kOpponent = 10002;

    FFGameTest() {
        game.connect(room);
        Players::GetInstance().me = kMe;
        sit(kMe, kOpponent);
    }
    // Runs before the members are destroyed, so the room that the game was connected to still
    // exists while the shared objects are released.
    ~FFGameTest() override { releaseShared(); }

    static void sit(std::uint32_t first, std::uint32_t second) {
        TableSession::GetInstance().m_adwSeatUin = {first, second, 0, 0};
    }
    void hear(const std::string& hex) { game.OnGameMessage(bytesOf(hex)); }

    TestFFRoom room;
    // The comma makes the release come first and the instance be fetched after it. The other way
    // round, the reference could be left pointing at a released object.
    CXGameLogic& game = (releaseShared(), CXGameLogic::GetInstance());
};

}  // namespace game
