// Reads the messages of the table and calls the matching operation of the GameTable; builds the requests that the
// table sends. Without a table on the screen a message is read and forgotten.
//
//     GameManager& game = GameManager::GetInstance();
//     game.MakeMovePacket({8, 11}, {8, 10});     // cells of the drawn board
//     game.gameData().sideToMove;
#pragma once

#include "game/board/messages/GameData.h"
#include "game/board/messages/GameMessage.h"
#include "game/board/model/ChessLogic.h"
#include "game/notices/Notices.h"

namespace game {

class GameManager {
public:
    static GameManager& GetInstance();

    GameManager() : GameManager(GameMessage::sharedGameMessage(), ChessLogic::Singleton()) {}
    GameManager(GameMessage& relay, ChessLogic& board);
    ~GameManager();
    GameManager(const GameManager&) = delete;
    GameManager& operator=(const GameManager&) = delete;

    GameData& gameData() { return gameData_; }
    void forgetSavedGame();  // when the table closes: a half received record belongs to no later game

    // From the relay
    void HandleUserGameMsg(std::span<const std::uint8_t> frame);
    void HandleUserChatMsg(std::uint32_t uin, std::span<const std::uint8_t> text);
    void OnOtherMsg(std::span<const std::uint8_t> record);
    void OnParsedOtherMsg(const ParsedOtherMsg& message);

    // To the room server
    void SendGameLayout();  // the formation, when it is complete, and then that the player is ready
    void MakeMovePacket(Tuple from, Tuple to);
    void MakeSignReqMsg(Tuple cell, std::int8_t mark);
    void ProcessGamePass();
    void ProcessGameCeasefire();
    void ReqPeaceAnsw(bool accept);
    void SendPlayerTimeoutMessage();  // only when it is the player's turn
    void ReportContinueGame();
    void ReqCurrentUserLeftTime();
    void ReqReplayInfo();  // the whole position
    void ReqReportDeadCount();

private:
    struct Delivery;

    void send(GAME_SID id, SIDE side, std::span<const std::uint8_t> data = {});
    SIDE seat() const;
    void addToSavedGame(const SAVE_GAME_CHUNK& chunk);

    GameMessage& relay_;
    ChessLogic& board_;
    GameData gameData_;

    std::vector<std::uint8_t> savedGame_;
    bool savedGameLost_ = false;  // until its last chunk has passed
};

}  // namespace game
