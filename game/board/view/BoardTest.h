// For tests of whatever happens on the board: a table of four with the default formations laid open, and a finger.
#pragma once

#include "engine/media/Sound.h"
#include "engine/scene/StageTest.h"
#include "game/board/view/BoardGeometry.h"
#include "game/board/view/NewChessBoardLayer.h"

namespace game {

// Stands in for the table and its zoom at once, as zoom() returns the object itself. It carries
// nothing out: calls with something to check are noted in the fields below, which a test reads
// afterwards or sets beforehand.
struct TestBoardTable : BoardTable, BoardZoom {
    void onTouch() override {}
    void MakeMovePacket(Tuple from, Tuple to) override { moves.push_back({from, to}); }
    void showSignLayer(engine::Vec2 world) override { markedAt = world; }
    void sendSignToServer(Tuple cell, std::uint8_t mark) override { marks.push_back({cell, mark}); }
    engine::Node* getHeadBgSpriteBySeat(int seat) override { return heads[seat].get(); }
    void showTips(const std::string& text) override { tip = text; }
    void FangDaPingBi() override { ++enlarged; }
    void SuoXiaoJieFang() override { ++shrunk; }
    bool tutorialRuns() const override { return tutorial; }
    BoardZoom& zoom() override { return *this; }

    // A new game's board starts small, whatever the last one was.
    void registNode(NewChessBoardLayer&) override { big = false; }
    void setZoomEnable(bool on) override { zooms = on; }
    void setCanMove(bool on) override { drags = on; }
    bool getCanMove() const override { return drags; }
    void setIsBig(bool on) override { big = on; }
    bool getIsBig() const override { return big; }

    std::vector<std::pair<Tuple, Tuple>> moves;
    std::vector<std::pair<Tuple, int>> marks;
    // Empty until showSignLayer() is called, so a test can tell that no marks were offered.
    std::optional<engine::Vec2> markedAt;
    std::array<engine::Own<engine::Node>, SideCount> heads;
    std::string tip;
    // These count calls and don't touch big, which changes only through setIsBig() and
    // registNode().
    int enlarged = 0, shrunk = 0;
    bool tutorial = false, zooms = false, drags = false, big = false;
};

// Starts each test in the middle of a game, with the turn at MySide. A test may still change logic
// before show(), which builds the board from it.
struct BoardTest : engine::StageTest {
    static constexpr SIDE MySide = 1;

    BoardTest() {
        logic.SetMySide(MySide);
        logic.SetRoomType(ROOM_SIGUO_ANQI);
        logic.LoadGameLayout();
        logic.m_gameState = GAME_STATE_PLAY;
        logic.m_bMyTurn = true;
        for (int side = 0; side < SideCount; ++side) logic.SetGameChess(side, Laid::Open);
    }

    // Puts the board on the stage, with a sprite for each piece.
    NewChessBoardLayer& show(BoardTable* on) {
        auto board = engine::make<NewChessBoardLayer>(logic, on);
        // The sprites are made before the board goes on the stage, seat by seat.
        for (int seat = 0; seat < SideCount; ++seat) board->initChessSprite(seat);
        open().add(board);
        seconds(0.6f);  // until it is out of the dark
        return *board;
    }
    // Uses the recording table; the other overload lets a test bring its own.
    NewChessBoardLayer& show() { return show(&table); }

    ChessLogic logic;
    TestBoardTable table;
    // Set up before the constructor's body runs, so it is in place before any board is shown.
    engine::SilentSound& sounds = engine::recordSound();
};

}  // namespace game
