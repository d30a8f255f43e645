// The table of the cross-shaped board: what happens there from the first formation to the last game. It hears the room
// server, the models and the player, and decides; how all of it looks is told by TableView.h.
//
//     addScreen(ways::Table, [] { return openScreen<GameController>(makeGameLayer) != nullptr; });
//
// The way of a game, with the state in which the board is meanwhile:
//
//     NONE     the player changes his formation            OnBtnGameStart
//     READY    others are sought, he has a seat            NOTIFY_GAME_BEGIN
//     PLAY     in turns                                    NOTIFY_GAME_OVER, for one of them
//     OVER     he is out, and may look on                  NOTIFY_GAME_END
//     NONE     he sees the result, and leaves or stays     NotifyGameContinue
//
// Around it: TurnClock.h, TableBoard.h with the pieces, LostLine.h, PlayAgain.h.
//
// The functions stand in four files, by the time when they matter: GameController.cpp (always), GameControllerStart.cpp
// (before a game), GameControllerPlay.cpp, GameControllerEnd.cpp.
#pragma once

#include "game/board/messages/WithoutEffect.h"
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
                       public TableScreen,
                       public GameTableWithoutEffect,
                       private BoardTable,
                       private TableActions {
public:
    explicit GameController(MakeTableView makeView);

    // --- The models' word
    void InitPlayerHeadView() override { view_->InitPlayerHeadView(); }
    void InitGroupGameUI() override;
    void removeChessSprite(int seat) override;
    void LoseSeat() override;
    void refreshGameLayer() override;
    void showTips(const std::string& text) override;
    void NotifyChangeLayout() override { board_.changeMine(); }
    void NotifyGameContinue() override;
    void GameLeaveTransitionProcess() override;
    void WaitForGame() override;
    void forgetResult() override;

    // --- The room's word
    void hear(const GameEvent& event) override;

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

    // --- What the room tells: whatever is forgotten here doesn't compile.
    void on(const NOTIFY_ROOM_TYPE& room);
    void on(const GAME_USER_READY& ready);
    void on(const NOTIFY_GAME_BEGIN& begin);
    void on(const GAME_CONTEXT_DATA& position);
    void on(const SHOW_SIDE_CHESS& pieces) { board_.lay(pieces); }
    void on(const SIGN_CONTEXT_DATA& signs) { board_.lay(signs); }
    void on(const MOVE_RESULT& move);
    void on(const NOTIFY_TIME_OUT& pass);
    void on(const NOTIFY_LEFT_TIME& time);
    void on(const REQ_PEACE& offer);
    void on(const DENY_PEACE& refusal);
    void on(GAME_PEACE_REASON reason);
    void on(const NOTIFY_GAME_OVER& over);
    void on(const NOTIFY_GAME_END& end);
    void on(const NOTIFY_GAME_CONTINUE& wish);
    void on(const STAT_INFO& kills);
    void on(const NOTIFY_SCORE& score);
    void on(const SO_MSG_INFO& info);
    void on(const SAVED_GAME& game);
    void on(const DENY_GIVE_UP&) { view_->waitForAnswer(false); }
    void on(const GIVE_UP_STATUS&) { view_->waitForAnswer(false); }
    void on(const NOTIFY_DEADCOUNT&) { engine::notices().post(NOTIFY_ON_RECORD_CHESS, 0); }
    void on(const NOTIFY_OFFLINE_INFO& info);
    void on(const CHAT_MSG& chat);
    void on(const PLAYER_INFO& me) { TakeSide(me.side); }
    // GameManager.h and GameModel.h settle these.
    void on(const SAVE_GAME_CHUNK&) {}
    void on(const USER_ENTER&) {}
    void on(const ANSWER_GIVE_UP&) {}
    void on(const REQ_GIVE_UP&) {}
    void on(const RECONNECT_FINISH&) {}
    // Nobody sends these (GameEvents.h).
    void on(const USER_EXIT& user);
    void on(const USER_KICKED& user);
    void on(const KICKED_OUT& me);
    void on(const MASS_ROOM_INFO& room);
    void on(const GAME_PLAYER_INFO& player);

    // --- The board's questions
    void onTouch() override { OnBtnAutoPass(); }
    bool mayRearrange() override;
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
    static void closePanels();  // what he has opened above the board
    static bool isRunning();    // a game; for me it may be over
    static void SetGameState(GAME_STATE state);
    static constexpr const char* kComesBack = "enterForeground";  // what he hears until then is old
    void enterForeground();
    void NotifyConnConnect();
    void NotifyConnConnectGameFinish();
    void leaveGame();
    void OnQuitRoom();
    void askToLeave(std::string_view why);

    std::uint32_t playerOn(SIDE side) const;
    std::string nameOn(SIDE side) const;
    std::string wholeNameOn(SIDE side) const;  // however long it is
    void setOffline(SIDE side, bool offline);
    void NotifyOtherUserOffline(std::uint32_t uin);
    void NotifyOtherUserReplay(std::uint32_t uin);
    void UpdateLRVHead(int seat);
    void sendChatMessage(const std::string& text);
    void showChatPaoPao(int seat, engine::Vec2 head, const std::string& text);
    void NotifySystemSendCoin(const CoinGift& gift);
    void NotifyGetRankInfo(int place);

    // --- Before a game
    void onGameInit();  // a new board, and my formation on it
    void TakeSide(SIDE mySide);
    void NotifyChangeTableSuccess();
    void SaveRecentLayout();
    bool TakeLayout();
    void ShowMatchAnimation();
    void NotifyOfflineStopMatch();
    void playerStartAction();  // to the company that I have played with
    void LoseCompany(int seat);
    void makeRoomForFriend();
    void OnGroupMemberEnterRoom();
    void OnGroupMemberLeaveRoom();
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
    void pass();
    void awaitTurn();
    void takeOut();
    void SeatIsOut(int seat, GAME_OVER_TYPE how);
    void tellWhyOut(int seat, GAME_OVER_TYPE how);
    void doReqDraw();
    void closeQuestions();  // about the turn that has passed

    // --- After it
    void KeepResult(const NOTIFY_GAME_END& end);
    void KeepReplay();
    void CountForFormation();
    std::string whyDrawn(const NOTIFY_GAME_END& end) const;  // where that needs a box
    bool awaitsResult() const;  // the game is over, and its end is still being shown
    void resultAct();
    void ShowResult();

    std::array<std::uint32_t, SideCount> players_{};  // of this game; a stranger may sit there by now
    struct Round {
        int steps = 0;
        int passes = 0;                     // that I have used up
        bool passesByItself = false;        // my turn
        bool offersDraw = false;            // I do, and nobody has refused yet
        bool drawIsOffered = false;         // in this turn, whoever does
        bool nearsStepLimit = false;        // without a fight it will be drawn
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
    std::string lastWord_;              // on how it was drawn, where that is known
    engine::Ref drawNotice_;            // owns the word on why a game was drawn; the result waits for it
    std::vector<std::function<void()>> early_;          // what has happened in a game that is yet to be shown
    std::vector<std::pair<int, GAME_OVER_TYPE>> outs_;  // seats whose last moment is still being shown
    bool hasLongSteps_ = false;  // this room gives more time than the clock expects, and must be asked
    bool startsSoon_ = false;    // the opponents are being introduced
    bool ranOutOfTime_ = false;  // and have been removed for it
    std::optional<CoinHandsel> heldGift_;  // until the result is shown
    TableTalk talk_;
    bool isLeaving_ = false;
};

}  // namespace game
