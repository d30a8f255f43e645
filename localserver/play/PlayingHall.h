// For tests: a whole hall with the bridge's ear in its room, and in place of the game's own model a stand-in that follows
// the table by what he is told there, as the game does: on a gap in the move numbers, and when he comes back, he asks for
// the position. When his clock has run down he says so, and his turn is over.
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
#include "game/bridge/HallRecords.h"
#include "game/bridge/room/RoomListener.h"
#include "hall/entry/RoomEntry.h"
#include "hall/entry/StartHall.h"
#include "localserver/testing/LocalHall.h"

namespace localserver {

// What the game hears: that something happened in the room, a frame of its own, how the way back goes, or talk.
inline std::string room(int answer) {
    return "room " + std::to_string(answer);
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

class StandIn {
public:
    void sitDown() { table().AutoSitDown(); }
    void standUp() { table().RequestStandUpActive(); }
    void getReady() {
        std::vector<std::uint8_t> layout = {10};
        layout.insert(layout.end(), game::DefaultLayout.begin(), game::DefaultLayout.end());
        send(game::SID_WATCH_SET, {1, 0, 0, 0, 0, 0, 0, 0});
        send(game::SID_SAVE_SET, {0});
        send(game::SID_GAME_LAYOUT, layout);
        table().ReadyGame();
    }
    void move(game::WndCell from, game::WndCell to) {
        send(game::SID_MOVE, {8, 0, side, 0, from.x, from.y, to.x, to.y});
    }
    void surrender() { send(game::SID_SURRENDER); }
    void talk(const std::string& text) {
        BexoGameSvr::CRequestTalkOnTableBXG message{.nTableID = 1, .nType = 1, .nTalkID = 1};
        message.set_szMsg(std::string(kChatHead, '\0') + text);
        table().TalkOnTable(0, message);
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

    void hear(const game::Answer& answer) {
        if (const auto* message = answer.get(game::SC_TAMBOHALL_GAME_MSG)) return play(dataOf(*message));
        if (const auto* message = answer.get(game::SC_TAMBOHALL_CHAT_MSG)) {
            const auto text = dataOf(*message).subspan(kChatHead);
            return told.push_back(localserver::talk({text.begin(), text.end()}));
        }
        const auto* reconnection = answer.get(game::SC_TAMBOHALL_RECONNECT_STATE);
        if (!reconnection) return told.push_back(room(answer.number));
        using enum SorvGame::eumReconnect;
        const auto state = SorvGame::eumReconnect(reconnection->iState);
        told.push_back(reconnect(state));
        if (state == eStartRecon) isPlaying = false;
        if (state == eReconSuccessInGame) askForPosition();
    }

private:
    static constexpr std::size_t kChatHead = 11;

    static SorvGame::CRoomTable& table() {
        return SorvGame::GetTamboHallInstance()->part<SorvGame::CMainSvrProtocolManagerImp>().table();
    }
    void send(game::GAME_SID id, std::vector<std::uint8_t> data = {}) {
        game::XGAME_CMD_DATA frame(id, side);
        frame.SetData(data);
        table().SendGameMessage(frame.bytes());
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
    void play(std::span<const std::uint8_t> data) {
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
        roomEvents_ = session().AddEventHandler(&room_);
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

private:
    const game::Tell tell_ = [this](const game::Answer& answer) { game.hear(answer); };
    game::RoomListener room_{tell_};
    hall::Subscription roomEvents_;
};

}  // namespace localserver
