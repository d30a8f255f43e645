// Between the room server and the table. What comes is read once, and the event goes to all who follow the game
// (GameMessage.h). What the table asks for is built here.
//
//     GameManager& game = GameManager::GetInstance();
//     game.HandleUserGameMsg(frame);             // from the model that hears the room
//     game.gameData().sideToMove;
//     game.MakeMovePacket({8, 11}, {8, 10});     // cells of the drawn board
//     game.HandleGameEvent(PLAYER_INFO{2});      // what no frame tells: of the people, and in the tutorial
//
// The flip variant has messages of its own, which never come here.
#pragma once

#include "game/board/messages/GameData.h"
#include "game/board/messages/GameMessage.h"
#include "game/board/model/ChessLogic.h"

namespace game {

class GameManager : public GameManagerWithoutEffect {
public:
    static GameManager& GetInstance();

    explicit GameManager(ChessLogic& board = ChessLogic::Singleton());
    GameManager(const GameManager&) = delete;
    GameManager& operator=(const GameManager&) = delete;
    void connect(GameMessage& client) { client_ = &client; }

    GameData& gameData() { return gameData_; }
    void forgetSavedGame();  // when the table closes: a half received record belongs to no later game

    // From the room
    void HandleUserGameMsg(std::span<const std::uint8_t> frame);
    void HandleGameEvent(const GameEvent& event);
    void HandleUserChatMsg(std::uint32_t uin, std::span<const std::uint8_t> text);
    void OnOtherMsg(std::span<const std::uint8_t> record);  // nobody calls it today: see GameEvents.h

    // To the room server
    void SendGameLayout();  // the formation, when it is complete, and then that the player is ready
    bool SendWatchSetToServer();
    bool SendSaveSetToServer();
    void MakeMovePacket(Tuple from, Tuple to);
    void MakeSignReqMsg(Tuple cell, std::int8_t mark);
    void ProcessGamePass();
    void ProcessGameCeasefire();
    void ProcessGameSurrender();
    void ReqPeaceAnsw(bool accept);
    void SendPlayerTimeoutMessage();  // only when it is the player's turn
    void ReportContinueGame();
    void ReqCurrentUserLeftTime();
    void ReqReplayInfo();  // the whole position
    void ReqReportDeadCount();

private:
    bool send(GAME_SID id, std::span<const std::uint8_t> data = {});
    void addToSavedGame(const SAVE_GAME_CHUNK& chunk);

    GameMessage* client_;
    ChessLogic& board_;
    GameData gameData_;

    std::vector<std::uint8_t> savedGame_;
    bool savedGameLost_ = false;  // until its last chunk has passed
};

}  // namespace game
