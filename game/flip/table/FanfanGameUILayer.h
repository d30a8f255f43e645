// The table of the flip variant, on a phone that is held upright: the board, the two players, and all that happens around
// the game. It opens by itself when a game begins.
//
//     a piece is turned over, in turns       OnNextTurn
//     the colours are known                  OnSideResolve
//     pieces move and fight                  OnNextTurn
//     the game ends                          OnGameEnd, ShowResultUI
//     another one here, or elsewhere         NotifyGameContinue, LookForAnotherTable
//
// The rules keep the game (game/flip/messages/CXGameLogic.h), and everything here is read from them. Seats are those of
// the drawn table: 0 is mine, 1 the opponent's. FFSeat.h has what is seen of a player, FFTips.h what there is to read.
#pragma once

#include <optional>

#include "game/flip/messages/CXGameLogic.h"
#include "game/flip/table/FFSeat.h"
#include "game/flip/table/FFTips.h"
#include "game/flip/view/FFChessBoardLayer.h"
#include "game/models/room/TableScreen.h"
#include "game/notices/Flip.h"
#include "game/notices/Table.h"
#include "game/screens/common/ReconnectTipsLayer.h"
#include "game/shell/screens/UIBaseLayer.h"
#include "game/table/LostLine.h"
#include "game/table/TableTalk.h"
#include "game/table/TurnClock.h"

namespace game {

class FanfanGameUILayer : public UIBaseLayer, public FFGameTable, public TableScreen {
public:
    static constexpr const char* kScreenshot =
        "VESK_FanFanEnd_ScreenShot.png";  // of the last game that was won

    FanfanGameUILayer();

    // --- The game's word
    FFGameBoard* board() override { return m_pBoardLayer.get(); }
    void InitView() override;
    void InitStepDateView() override;
    void PlayGameStartAnimation() override;
    void PlayFlyLightAnimation() override;
    void HideTips() override { m_tips->HideTips(); }
    void ToastOvertimeTips(bool mine, int times) override;
    void ToastRepeatMoveTips(bool mine, int repeats, int steps) override;
    void ShowCustomTips(const std::string& text, int seconds) override {
        m_tips->ShowCustomTips(text, seconds);
    }
    void ShowGameStateTips() override { m_tips->ShowGameStateTips(); }

    // --- The room's word
    void InitPlayerHeadView() override;
    void InitGroupGameUI() override {}       // nobody plays along
    void removeChessSprite(int) override {}  // the pieces are both players'
    void refreshGameLayer() override { InitPlayerHeadView(); }
    void showTips(const std::string& text) override;
    void NotifyGameContinue() override;
    void LookForAnotherTable() override;
    void GameLeaveTransitionProcess() override { Hide(); }
    void WaitForGame() override;
    void forgetResult() override;

private:
    void Start() override;
    void OnDestroy() override;

    // --- What the rules say now
    void Redraw();
    void ShowColours();
    void ShowTurn();
    static int seatToMove();
    const PlayerOnlineInfo* playerAt(int seat) const;  // null: nobody whom anybody knows

    // --- The game
    void OnGameStart();
    void OnNextTurn();
    void OnSideResolve();
    void OnGetStateInfo();
    void UpdateHeadTag();  // who has acted is there
    void ShowOfflineTags();
    void OnOtherUserOffline(std::uint32_t uin);

    // --- Its end, and the next one
    void OnGameEnd();
    static void ClosePanels();  // what he has opened above the board
    void KeepResult() const;
    void ShowResultUI();
    void ProcessFanFanEndScreenShot();

    // --- The clock, and the line
    void StartClock(int secondsLeft = TurnClock::kStepTime);  // of whose turn it is
    void ShowClock(int seat, std::optional<int> secondsLeft);
    void OnNetConnectContinue();
    void OnNetConnectFinish();

    // --- The player
    void sendChatMessage(const std::string& text);
    void onSoMessageChat(const TableChat& chat);
    void ShowChatPaoPao(int seat, const std::string& text);
    void OpenPlayerInfoView(int seat);
    void OnBtnMenu();

    CXGameLogic& m_game = CXGameLogic::GetInstance();
    engine::Own<FFChessBoardLayer> m_pBoardLayer;
    std::vector<FFSeat> m_seats;
    engine::Own<FFTips> m_tips;
    TurnClock m_clock;
    LostLine m_line;
    TableTalk m_talk;
    engine::Own<engine::Ref> m_picture;  // of the end, while it is taken; the result follows
    engine::Weak<ReconnectTipsLayer> m_pReconnectLayer;
};

}  // namespace game
