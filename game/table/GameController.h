// The table of the cross-shaped board: what happens there from the first formation to the last game. It hears the room
// server, the models and the player, and decides; how all of it looks is told by TableView.h.
//
//     addScreen(ways::Table, [] { return openScreen<GameController>(makeGameLayer) != nullptr; });
//
// The way of a game, with the state in which the board is meanwhile:
//
//     NONE     the player changes his formation            OnBtnGameStart
//     READY    others are sought, he has a seat            onSoMessageGameBegin
//     PLAY     in turns                                    onSoMessageGameOver, for one of them
//     OVER     he is out, and may look on                  onSoMessageGameEnd
//     NONE     he sees the result, and leaves or stays     NotifyGameContinue
//
// Around it: TurnClock.h, TableBoard.h with the pieces, LostLine.h, PlayAgain.h.
//
// The functions stand in four files, by the time when they matter: GameController.cpp (always), GameControllerStart.cpp
// (before a game), GameControllerPlay.cpp, GameControllerEnd.cpp.
#pragma once

#include "game/board/messages/GameTable.h"
#include "game/models/room/TableScreen.h"
#include "game/notices/Table.h"
#include "game/playing/Playing.h"
#include "game/shell/screens/UIBaseLayer.h"
#include "game/shell/screens/ways/AtTable.h"
#include "game/table/LostLine.h"
#include "game/table/PlayAgain.h"
#include "game/table/TableBoard.h"
#include "game/table/TableTalk.h"
#include "game/table/TableView.h"
#include "game/table/TurnClock.h"
#include "game/table/zoom/ZoomHandler.h"

namespace game {

class GameController : public UIBaseLayer,
                       public GameTable,
                       public TableScreen,
                       private BoardTable,
                       private TableActions {
public:
    explicit GameController(MakeTableView makeView);

    // --- The models' word
    void InitPlayerHeadView() override { view_->InitPlayerHeadView(); }
    void InitGroupGameUI() override;
    void removeChessSprite(int seat) override;
    void refreshGameLayer() override;
    void showTips(const std::string& text) override;
    void NotifyChangeLayout() override { board_.changeMine(); }
    void NotifyGameContinue() override;
    void GameLeaveTransitionProcess() override;

    // --- The server's word on the game
    void onSoMessageRoomType(const NOTIFY_ROOM_TYPE& room) override;
    void onSoMessageGameReady(SIDE side) override;
    void onSoMessageGameBegin(const NOTIFY_GAME_BEGIN& begin) override;
    void onSoMessageGameContext(const GAME_CONTEXT_DATA& position) override;
    void onSoMessageShowLookonChess(const SHOW_SIDE_CHESS& pieces) override { board_.lay(pieces); }
    void onSoMessageSignContext(const SIGN_CONTEXT_DATA& signs) override { board_.lay(signs); }
    void onSoMessageMoveResult(const MOVE_RESULT& move) override;
    void onSoMessagePLayerTimeout(const NOTIFY_TIME_OUT& pass) override;
    void onSoMessageUserLeftTime(const NOTIFY_LEFT_TIME& time) override;
    void onSoMessageReqPeace(SIDE side) override;
    void onSoMessageDenyPeace(SIDE side) override;
    void onSoMessagePeaceReason(GAME_PEACE_REASON reason) override;
    void onSoMessageGameOver(const NOTIFY_GAME_OVER& over) override;
    void onSoMessageGameEnd(const NOTIFY_GAME_END& end) override;
    void onSoMessageGameContinue(const NOTIFY_GAME_CONTINUE& wish) override;
    void onSoMessageStatInfo(const STAT_INFO& kills) override;
    void onSoMessageBattleScore(const NOTIFY_SCORE& score) override;
    void onSoMessageInfo(const SO_MSG_INFO& info) override;
    void onSoMessageReqSaveGame(std::span<const std::uint8_t> record) override;
    void CheckRecordChess() override { engine::notices().post(NOTIFY_ON_RECORD_CHESS, 0); }

    // --- and on the people
    void onSoUpdateOfflineStatus(const NOTIFY_OFFLINE_INFO& info) override;
    void onSoMessageChat(std::uint32_t uin, const std::string& text) override;
    void NotifyOtherMyInfo(SIDE mySide) override { TakeSide(mySide); }
    void NotifyOtherUpdateScore(const GAME_PLAYER_INFO&) override {}  // his profile tells it as well
    void NotifyOtherUserExit(std::uint32_t uin) override;
    void NotifyOtherBeKicked(std::uint32_t uin) override;
    void NotifyOtherRoomType(std::int32_t roomType, std::int32_t roomSubType) override;
    void NotifyParsedOtherMyInfo(std::uint32_t, SIDE mySide) override { TakeSide(mySide); }
    void NotifyParsedOtherUserEnter(std::uint32_t) override {}  // GameModel.h has asked for his profile
    void NotifyParsedBeSOKicked(bool isMe, int reason) override;

    TableView& getGameLayer() const { return *view_; }

    // --- The tutorial's word, which has no server
    NewChessBoardLayer& getChessBoard() const { return board_.layer(); }
    void SimulateWin(const NOTIFY_GAME_END& end);

private:
    static constexpr int kFriendSeat = 1;  // opposite

    // --- The player's fingers
    void OnBtnGameStart() override;
    void OnBtnChessLayout() override;
    void OnBtnGroupPlayerReady() override;
    void OnBtnInviteFriendClick() override;
    void OnBtnSkip() override;
    void OnBtnGiveUp() override;
    void OnBtnForPeace() override;
    void OnBtnAutoPass() override { ShowAutoSkip(false); }
    void OnBtnOpenRecordChessOpt(int seat) override { openScreen(ways::PieceTracker, seat); }
    void OnBtnQuit() override;
    void OnBtnChat() override { openScreen(ways::Chat); }
    void OpenPlayerInfoView(int seat) override;

    // --- The board's questions
    void MakeMovePacket(Tuple from, Tuple to) override;
    void showSignLayer(engine::Vec2 world) override;
    void sendSignToServer(Tuple cell, std::uint8_t mark) override;
    void updateChess(int piece, std::uint8_t mark);  // by the number of its record
    engine::Node* getHeadBgSpriteBySeat(int seat) override { return view_->getHeadbgSpriteBySeat(seat); }
    void FangDaPingBi() override { view_->lockButtons(true); }
    void SuoXiaoJieFang() override { view_->lockButtons(false); }
    bool tutorialRuns() const override { return isPlayed(Play::Tutorial); }
    BoardZoom& zoom() override { return zoom_; }

    // --- Always
    void Start() override;
    void OnDestroy() override;
    void SetGameState(GAME_STATE state);
    bool isRunning() const;  // a game; for me it may be over
    void enterForeground();
    void NotifyConnConnect();
    void NotifyConnConnectGameFinish();
    void OnQuitRoom();
    void askToLeave(std::string_view why);

    std::string nameOn(SIDE side) const;
    void setOffline(SIDE side, bool offline);
    void NotifyOtherUserOffline(std::uint32_t uin);
    void NotifyOtherUserReplay(std::uint32_t uin);
    void sendChatMessage(const std::string& text);
    void showChatPaoPao(int seat, engine::Vec2 head, const std::string& text);
    void NotifySystemSendCoin(const CoinGift& gift);

    // --- Before a game
    void onGameInit();  // a new board, and my formation on it
    void TakeSide(SIDE mySide);
    void NotifyChangeTableSuccess();
    void SaveRecentLayout();
    void ShowMatchAnimation();
    void NotifyOfflineStopMatch();
    void playerStartAction();  // to the company that I have played with
    void LoseCompany(int seat);
    void OnGroupMemberEnterRoom();
    void OnGroupMemberLeaveRoom();
    void OnGroupMemberReady();
    void OnGroupShowMatching();

    // --- The game
    void StartGame();
    void SwitchTurn();
    void SwitchTurnAfter(float seconds);
    void InitDrawBtnStatus();
    void setSteps(int steps);
    void setPasses(int passes);
    void ShowAutoSkip(bool on);
    void SendPlayerTimeoutMessage();
    void SeatIsOut(int seat, GAME_OVER_TYPE how);
    void doReqDraw();
    void closeQuestions();  // about the turn that has passed

    // --- After it
    void KeepResult(const NOTIFY_GAME_END& end);
    void KeepReplay();
    void CountForFormation();
    std::string whyDrawn(const NOTIFY_GAME_END& end) const;  // where that needs a word
    void resultAct();
    void ShowResult();

    struct Round {
        int steps = 0;
        int passes = 0;                     // that I have used up
        bool passesByItself = false;        // my turn
        bool offersDraw = false;            // I do, and nobody has refused yet
        std::array<bool, SideCount> out{};  // by seat
        GAME_OVER_TYPE lastOver{};
    };

    Playing playing_{Play::Table};
    engine::Own<TableView> view_;
    ZoomHandler zoom_;
    TableBoard board_{*this};
    TurnClock clock_;
    LostLine line_;
    PlayAgain again_;
    Round round_;
    std::vector<std::uint8_t> replay_;  // of this game, until its result is known
    engine::Ref turnQuestions_;         // owns what I am asked in my turn
    engine::Ref leaveQuestion_;         // and whether I want to leave, which tells what that costs now
    engine::Ref drawNotice_;            // owns the word on why a game was drawn; the result waits for it
    std::vector<std::function<void()>> early_;  // what has happened in a game that is yet to be shown
    bool startsSoon_ = false;                   // the opponents are being introduced
    bool holdsGifts_ = false;                   // until the result is shown
    bool ranOutOfTime_ = false;                 // and have been removed for it
    std::optional<CoinHandsel> heldGift_;
    TableTalk talk_;
    bool isLeaving_ = false;
};

}  // namespace game
