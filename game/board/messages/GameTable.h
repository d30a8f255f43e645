// The game table as the messages see it: what the room server tells the players arrives here, one call a message,
// checked and ready to use. The table's screen implements it.
#pragma once

#include <string>

#include "game/board/messages/GameEvents.h"
#include "game/board/messages/WithoutEffect.h"

namespace game {

// A player as the room server describes him when his score changes.
struct GAME_PLAYER_INFO {
    std::uint32_t uin = 0;
    std::string nickname;
    bool male = false;
    SIDE side = 0;
    std::uint8_t status = 0;
    std::uint8_t escapeRate = 0;
    std::uint8_t winRate = 0;
    std::int32_t money = 0;
    std::int32_t games = 0;
};

class GameTable : public GameTableWithoutEffect {
public:
    virtual ~GameTable() = default;

    // The game
    virtual void onSoMessageRoomType(const NOTIFY_ROOM_TYPE&) = 0;
    virtual void onSoMessageGameReady(SIDE side) = 0;
    virtual void onSoMessageGameBegin(const NOTIFY_GAME_BEGIN&) = 0;
    virtual void onSoMessageGameContext(const GAME_CONTEXT_DATA&) = 0;
    virtual void onSoMessageShowLookonChess(const SHOW_SIDE_CHESS&) = 0;
    virtual void onSoMessageSignContext(const SIGN_CONTEXT_DATA&) = 0;
    virtual void onSoMessageMoveResult(const MOVE_RESULT&) = 0;
    virtual void onSoMessagePLayerTimeout(const NOTIFY_TIME_OUT&) = 0;
    virtual void onSoMessageUserLeftTime(const NOTIFY_LEFT_TIME&) = 0;
    virtual void onSoMessageReqPeace(SIDE side) = 0;
    virtual void onSoMessageDenyPeace(SIDE side) = 0;
    virtual void onSoMessagePeaceReason(GAME_PEACE_REASON reason) = 0;
    virtual void onSoMessageGameOver(const NOTIFY_GAME_OVER&) = 0;
    virtual void onSoMessageGameEnd(const NOTIFY_GAME_END&) = 0;
    virtual void onSoMessageGameContinue(const NOTIFY_GAME_CONTINUE&) = 0;

    // About the game
    virtual void onSoMessageStatInfo(const STAT_INFO&) = 0;
    virtual void onSoMessageBattleScore(const NOTIFY_SCORE&) = 0;
    virtual void onSoMessageInfo(const SO_MSG_INFO&) = 0;
    virtual void onSoMessageReqSaveGame(std::span<const std::uint8_t> record) = 0;
    virtual void CheckRecordChess() = 0;  // the piece tracker's counts are new

    // The people
    virtual void onSoUpdateOfflineStatus(const NOTIFY_OFFLINE_INFO&) = 0;
    virtual void onSoMessageChat(std::uint32_t uin, const std::string& text) = 0;
    virtual void NotifyOtherMyInfo(SIDE mySide) = 0;
    virtual void NotifyOtherUpdateScore(const GAME_PLAYER_INFO&) = 0;
    virtual void NotifyOtherUserExit(std::uint32_t uin) = 0;
    virtual void NotifyOtherBeKicked(std::uint32_t uin) = 0;
    virtual void NotifyOtherRoomType(std::int32_t roomType, std::int32_t roomSubType) = 0;
    virtual void NotifyParsedOtherMyInfo(std::uint32_t uin, SIDE mySide) = 0;
    virtual void NotifyParsedOtherUserEnter(std::uint32_t uin) = 0;
    virtual void NotifyParsedBeSOKicked(bool isMe, int reason) = 0;
};

}  // namespace game
