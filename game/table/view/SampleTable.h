// A table to look at, for pictures, tests and measures: people sit there and pieces lie on the board, but nobody plays.
//
//     SampleTable& table = showTable(ROOM_SIGUO_ANQI, GAME_STATE_PLAY);
//     table.view->showStepClock(0, 20);
#pragma once

#include "game/models/player/PlayerModel.h"
#include "game/settings/player/TableSession.h"
#include "game/table/view/GameLayer.h"

namespace game {

// Writes down a word for each action instead of acting, so that a test can compare a whole series
// of taps, order included, with one string. Opening the tracker's options leaves no word.
struct TouchedActions : TableActions {
    void OnBtnGameStart() override { touched += "start "; }
    void OnBtnChessLayout() override { touched += "layout "; }
    void OnBtnGroupPlayerReady() override { touched += "ready "; }
    void OnBtnInviteFriendClick() override { touched += "invite "; }
    void OnBtnSkip() override { touched += "pass "; }
    void OnBtnGiveUp() override { touched += "surrender "; }
    void OnBtnForPeace() override { touched += "draw "; }
    void OnBtnAutoPass() override { touched += "back "; }
    void OnBtnOpenRecordChessOpt(int) override {}
    void OnBtnQuit() override { touched += "quit "; }
    void OnBtnChat() override { touched += "chat "; }
    void OpenPlayerInfoView(int seat) override { touched += std::to_string(seat) + " "; }

    std::string touched;
};

class SampleTable : public engine::Layer {
public:
    // The order counts: the logic knows side, room and pieces before the board is made from it,
    // and the board has its sprites before the view gets it.
    SampleTable(GameRoomType room, GAME_STATE state) {
        ChessLogic& logic = ChessLogic::Singleton();
        logic.SetMySide(0);
        logic.SetRoomType(room);
        logic.LoadGameLayout();
        logic.m_gameState = state;
        TableSession& session = TableSession::GetInstance();
        session.m_nGameRoomType = room;
        // The session is shared, so people from an earlier table would otherwise still sit here.
        session.m_adwSeatUin = {};
        add(view);
        if (state == GAME_STATE_PLAY) {
            sitDown();
            logic.SetGameForBegin();
        } else {
            logic.SetGameChess(0, Laid::Open);
        }
        board = engine::make<NewChessBoardLayer>(logic);
        for (int seat = 0; seat < SideCount; ++seat) board->initChessSprite(seat);
        view->InitUI(*board, "四国暗棋·新手场");
        view->SwitchPanelByState(state == GAME_STATE_PLAY);
    }

    // Must stay above view, which is built with a reference to it.
    TouchedActions actions;
    engine::Own<GameLayer> view = engine::make<GameLayer>(actions);
    engine::Own<NewChessBoardLayer> board;

private:
    // Fills the seats that the room has, except my own. Side 2, for example, gets the number 10102
    // and the third row of kPeople.
    static void sitDown() {
        constexpr struct {
            const char* nick;
            int score, vip;
        } kPeople[] = {{}, {"小红帽", 900, 3}, {"千里走单骑...", 20000, 12}, {"", 0, 0}};
        PlayerModel& players = PlayerModel::GetInstance();
        for (const SIDE side : ChessLogic::Singleton().sides()) {
            if (side == 0) continue;
            const std::uint32_t uin = 10100 + side;
            TableSession::GetInstance().m_adwSeatUin[side] = uin;
            PlayerOnlineInfo& player = players.AddPlayerInfo(uin);
            player.strDisplayNick = kPeople[side].nick;
            player.iJQMilitaryRankScore = kPeople[side].score;
            player.iVipLevel = kPeople[side].vip;
            // PlayerModel outlives the table, and an earlier picture may have given this player a
            // head frame.
            player.iAvatarCount = 0;
        }
    }
};

}  // namespace game
