// For tests: a whole hall, and in place of the game's own model a stand-in that follows the table by the room
// server's frames, as the game does: on a gap in the move numbers, and when he comes back, he asks for the position.
// When his clock has run down he says so, and his turn is over.
//
//     LocalServer server;
//     PlayingHall hall(server);
//     hall.entry().EnterRoom({7, 3, 10087});      // server, room, scene
//     hall.game.sitDown();
//     hall.game.getReady();
//     hall.game.move({11, 8}, {8, 8});
//     hall.game.told == std::vector{frame(game::SID_GAME_BEGIN)}     // what the game has heard so far
#pragma once

#include "clocks/TestClock.h"
#include "game/board/messages/GameEvents.h"
#include "game/board/model/ChessLogic.h"
#include "hall/entry/RoomEntry.h"
#include "hall/entry/StartHall.h"
#include "hall/protocol/GameProxyImp.h"
#include "hall/protocol/OtherMsgBlock.h"
#include "localserver/testing/LocalHall.h"

namespace localserver {

// What the game hears: that something happened in the room, a frame of its own, how the way back goes, or talk.
inline std::string room(int message) {
    return "room " + std::to_string(message);
}
inline std::string frame(int id) {
    return "frame " + std::to_string(id);
}
inline std::string reconnect(SorvGame::eumReconnect state) {
    return "reconnect " + std::to_string(int(state));
}
inline std::string talk(const std::string& text) {
    return "talk " + text;
}

// What a player sees, as one number: whose piece stands on each cell, what his own ones are, and whose turn it is.
template <class CellAt>
std::uint64_t sightOf(game::SIDE player, std::optional<game::SIDE> turn, CellAt cellAt) {
    std::uint64_t sum = 1469598103934665603u;
    const auto add = [&sum](int value) { sum = (sum ^ std::uint64_t(value)) * 1099511628211u; };
    add(turn.value_or(game::NoSide));
    for (int cell = 0; cell < game::CellCount; ++cell) {
        const auto [type, side] =
            cellAt(game::WndCell{std::uint8_t(cell % game::BoardSize), std::uint8_t(cell / game::BoardSize)});
        add(side);
        if (side == player) add(type);
    }
    return sum;
}

class StandIn final : public SorvGame::ITamboGame {
public:
    using Frame = std::span<const std::uint8_t>;

    void sitDown() { ask(189, 2); }
    void standUp() { ask(29, 1); }
    void getReady() {
        std::vector<std::uint8_t> layout = {10};
        layout.insert(layout.end(), game::DefaultLayout.begin(), game::DefaultLayout.end());
        send(game::SID_WATCH_SET, {1, 0, 0, 0, 0, 0, 0, 0});
        send(game::SID_SAVE_SET, {0});
        send(game::SID_GAME_LAYOUT, layout);
        ask(1, 1);
    }
    void move(game::WndCell from, game::WndCell to) {
        send(game::SID_MOVE, {8, 0, side, 0, from.x, from.y, to.x, to.y});
    }
    void surrender() { send(game::SID_SURRENDER); }
    void talk(const std::string& text) {
        std::vector<std::uint8_t> message(14 + 11);
        message[4] = 1;                // table
        message[8] = message[10] = 1;  // type and talk id
        message[12] = static_cast<std::uint8_t>(11 + text.size());
        message.insert(message.end(), text.begin(), text.end());
        site().SendChatMsg(message);
    }

    std::uint64_t sight() const {
        return sightOf(side, turn, [this](game::WndCell cell) {
            const auto* chess = board.GetChess(board.GetChessPosLocalByWND(cell));
            return chess ? std::pair(chess->type, chess->side) : std::pair(game::CHESS_EMPTY, game::NoSide);
        });
    }

    void advance(std::chrono::milliseconds elapsed) {
        if (!isMyTurn() || timeLeft_ <= std::chrono::milliseconds(0)) return;
        timeLeft_ -= elapsed;
        if (timeLeft_ <= std::chrono::milliseconds(0)) send(game::SID_TIMEOUT);
    }
    bool isMyTurn() const { return isPlaying && turn == side; }

    std::vector<std::string> told;
    bool hasHeard(const std::string& word) const { return std::ranges::count(told, word) > 0; }
    game::SIDE side = game::NoSide;
    game::ChessLogic board;
    bool isPlaying = false;  // the board shows a running game, and he waits for nothing
    std::optional<game::SIDE> turn;
    int questions = 0;  // for the whole position
    std::function<void(const game::GameEvent&)> onEvent;

private:
    static SorvGame::ITamboGameSite& site() {
        return SorvGame::GetTamboHallInstance()->part<SorvGame::CGameProxyImp>().GetGameSite();
    }
    static void ask(std::int32_t type, std::size_t size) { site().SendOtherMsg(type, SorvGame::Bytes(size)); }
    void send(game::GAME_SID id, std::vector<std::uint8_t> data = {}) {
        game::XGAME_CMD_DATA frame(id, side);
        frame.SetData(data);
        site().SendGameMsg(frame.bytes());
    }
    void begin(std::optional<game::SIDE> next) {
        turn = next;
        timeLeft_ = std::chrono::seconds(20);
    }
    void askForPosition() {
        isPlaying = false;
        ++questions;
        send(game::SID_REQ_REPLAY);
    }
    void OnGameMsg(SorvGame::BytesView data) override {
        const auto event = game::readGameMsg(data);
        if (!event) return told.push_back("nonsense");
        told.push_back(frame(data[0]));
        std::visit([this](const auto& e) { hear(e); }, *event);
        if (onEvent) onEvent(*event);
    }
    void hear(const game::NOTIFY_ROOM_TYPE& e) {
        if (!e.nUserNewChairId || side == *e.nUserNewChairId) return;
        side = *e.nUserNewChairId;
        board.SetMySide(side);
        board.SetRoomType(e.nRoomType);
    }
    void hear(const game::NOTIFY_GAME_BEGIN& e) {
        board.LoadGameLayout();
        board.SetGameForBegin();
        lastMove_.reset();
        begin(e.firstSide);
        isPlaying = true;
    }
    void hear(const game::MOVE_RESULT& e) {
        if (!isPlaying) return;  // the position that he waits for has it
        if (lastMove_ && e.iSeqID != *lastMove_ + 1) return askForPosition();
        lastMove_ = e.iSeqID;
        begin(e.cCurOrder);
        board.ApplyMove(e);
    }
    void hear(const game::NOTIFY_TIME_OUT& e) { begin(e.nextSide); }
    void hear(const game::NOTIFY_LEFT_TIME& e) { timeLeft_ = std::chrono::seconds(e.seconds); }
    void hear(const game::NOTIFY_GAME_OVER& e) {
        board.ClearChessItem(e.side);
        begin(e.nextSide);
    }
    void hear(const game::NOTIFY_GAME_END&) { isPlaying = false; }
    void hear(const game::GAME_CONTEXT_DATA& e) {
        board.ClearAllChess();
        for (int cell = 0; cell < game::CellCount; ++cell) {
            const auto& [type, owner] = e.cells[cell];
            const game::WndCell at = {std::uint8_t(cell % game::BoardSize),
                                      std::uint8_t(cell / game::BoardSize)};
            if (type != game::CHESS_EMPTY) board.SetChessItem(board.GetChessPosLocalByWND(at), type, owner);
        }
        lastMove_.reset();
        turn = e.sideToMove;  // of which the server has told what time is left
        isPlaying = true;
    }
    void hear(const auto&) {}

    void OnChatMsg(SorvGame::BytesView block) override {
        constexpr std::size_t kHead = 11;
        const auto message = SorvGame::readPayload<BexoGameSvr::CNotifyTableMsgsParaBXG>(block);
        const auto text = message.bytes_szMsg().subspan(kHead);
        told.push_back(localserver::talk({text.begin(), text.end()}));
    }
    void OnOtherMsg(std::int32_t id, SorvGame::BytesView block) override {
        if (id != SorvGame::TC_RECONNECT_MAINSVR) return told.push_back(room(id));
        using enum SorvGame::eumReconnect;
        const auto state = SorvGame::readPayload<SorvGame::eumReconnect>(block);
        told.push_back(reconnect(state));
        if (state == eStartRecon) isPlaying = false;
        if (state == eReconSuccessInGame) askForPosition();
    }
    void OnLirraMsg(std::int32_t, SorvGame::BytesView) override {}

    std::optional<int> lastMove_;  // none: the next one counts, whatever its number
    std::chrono::milliseconds timeLeft_{};
};

class PlayingHall : public LocalHall {
public:
    explicit PlayingHall(LocalServer& server, std::uint16_t roomPort = 0) : LocalHall(server) {
        using namespace SorvGame;
        tamboHall.reset();  // the one without a game
        tamboHall = StartTamboHall(87, SERVER_ANDROID, timers);
        settle();
        hall().part<CGameProxyImp>().SetIGamePtr(&game);
        hall().SetMatchID(-1);
        GetServerSettings().roomHosts.fill("127.0.0.1");
        GetServerSettings().roomPort = roomPort ? roomPort : server.rooms.frames.port();
    }
    ~PlayingHall() override {
        tamboHall.reset();
        SorvGame::GetServerSettings() = {};
    }

    SorvGame::CRoomEntry& entry() const { return hall().part<SorvGame::CRoomEntry>(); }
    SorvGame::CMainSvrProtocolManagerImp& session() const {
        return hall().part<SorvGame::CMainSvrProtocolManagerImp>();
    }

    // One step of the hall alone, after that much time.
    void stepHall(std::chrono::milliseconds elapsed = {}) {
        clock += elapsed;
        timers.advance(elapsed);
        game.advance(elapsed);
        hall().Update();
    }

    StandIn game;
    clocks::TestClock clock;
};

}  // namespace localserver
