// The table of the cross-shaped board, as players see it. What it shows and when is told by TableView.h; what it looks
// like stands in UI/GameUI/GameLayer.csb. TableHead.h has a player's head, TableBar.h what is read along the upper edge.
//
//     addScreen(ways::Table, [] { return openScreen<GameController>(makeGameLayer) != nullptr; });
#pragma once

#include <array>

#include "game/screens/common/ReconnectTipsLayer.h"
#include "game/shell/widgets/Plan.h"
#include "game/table/TableView.h"
#include "game/table/view/RecordChessPanel.h"
#include "game/table/view/TableBar.h"
#include "game/table/view/TableHead.h"

namespace game {

class GameLayer final : public TableView {
public:
    explicit GameLayer(TableActions& actions);
    ~GameLayer() override;

    void InitUI(NewChessBoardLayer& board, const std::string& roomName) override;
    void SwitchPanelByState(bool playing) override;
    void PlayGameStartAnimation() override;
    void PlayGameEndTipAction(int result) override;
    void StopGameEndTipAction() override;

    void showStartButton(StartButton button) override;
    void Set3ButtonEnable(Button button, bool enable) override;
    void setPassButtonNumber(int left) override;
    void ShowAutoSkip(bool show) override;
    void waitForAnswer(bool waits) override;
    void lockButtons(bool lock) override;

    void InitPlayerHeadView() override;
    void ShowHeadTag(int seat, HeadTag tag) override;
    void HideHeadTag(int seat) override;
    void showOfflineMark(int seat, bool offline) override;
    void addReadyTips(int seat) override;
    void removeReadyTips() override;
    engine::Node* getHeadbgSpriteBySeat(int seat) const override;
    engine::Node* getEmojiRoot(int seat) const override;

    void showStepClock(int seat, std::optional<int> secondsLeft) override;
    void updateStepCountLabel(std::optional<int> steps) override;
    void showRoundTimer(std::optional<int> secondsLeft) override;
    void waitOtherPlayersJoin(bool waits) override;
    void showReconnectTips(std::optional<int> secondsLeft) override;

private:
    static constexpr int kSeats = 4;

    engine::Node* part(std::string_view path) const { return engine::find(root_, path); }
    engine::Node* seatPart(std::string_view what, int seat) const;
    TableHead* head(int seat);
    void showPlayer(int seat);
    void showPupil(int seat);
    void SetBtnInviteFriend(bool show);
    void showMyClock();

    Plan plan_;
    engine::Node* root_ = nullptr;  // of the scene file; none before the first game
    std::array<TableHead, kSeats> heads_;
    TableHead myClock_;  // beside the enlarged board, where it covers my head
    engine::Own<engine::Node> board_;
    bool isMyTurn_ = false, isEnlarged_ = false;
    TableBar bar_;
    std::optional<int> ping_;  // the latest; each board has a new bar
    RecordChessPanel tracker_;
    engine::Weak<ReconnectTipsLayer> reconnectTips_;
};

engine::Own<TableView> makeGameLayer(TableActions& actions);

}  // namespace game
