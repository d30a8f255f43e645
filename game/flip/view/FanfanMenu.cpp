#include "game/flip/view/FanfanMenu.h"

#include "game/playing/Playing.h"
#include "game/shell/screens/ways/AtTable.h"
#include "game/text/StringParser.h"
#include "game/text/TextUtils.h"

namespace game {
namespace {

constexpr std::size_t kOpening = 20;  // steps in which nobody gives up

CXGameLogic& game() {
    return CXGameLogic::GetInstance();
}

bool isMyTurn() {
    return game().isPlaying() && game().IsMyTurn();
}

}  // namespace

FanfanMenu::FanfanMenu()
    : UIBaseLayer(
          {.type = UI_TYPE_FANFAN_MENU, .popUp = true, .showMask = false, .bgNameForSideHide = "Sp_Menu"},
          {.layout = "UI/FanfanGameUI/FanfanMenu.csb",
           .widgets = {{"BtnForPeace", &FanfanMenu::OnBtnForPeace},
                       {"BtnGiveUp", &FanfanMenu::OnBtnGiveUp},
                       {"BtnQuit", &FanfanMenu::OnBtnGoBack}}}) {}

void FanfanMenu::OnBtnForPeace() {
    askFor(FF_ACTION_OFFER_DRAW, "confirm_request_draw_tips", "can_not_request_peace");
}

void FanfanMenu::OnBtnGiveUp() {
    askFor(FF_ACTION_SURRENDER, "FFReqSurrender", "can_not_surrender");
}

// Only a game has its price, also one that he comes back to and whose position isn't known yet.
void FanfanMenu::OnBtnGoBack() {
    Hide();
    if (!isPlayed(Play::Game)) return game().room().leaveGame();
    game().room().ask(textOf("confirm_request_exit_tips"), [] { game().room().leaveGame(); });
}

// By the time of the answer, the turn may have passed.
void FanfanMenu::askFor(eFFAction action, const char* question, const char* tooEarly) {
    FFGameTable* table = game().room().table();
    if (!table) return;
    if (game().m_GameRule.m_vecChessStep.size() <= kOpening) {
        std::string tips = textOf(tooEarly);
        Utils::string_replace(tips, "{0}", std::to_string(kOpening));
        table->ShowCustomTips(tips, 2);
    } else if (!isMyTurn()) {
        table->ShowCustomTips(textOf("notselfturn"), 2);
    } else {
        game().room().ask(textOf(question), [action] {
            if (isMyTurn()) game().RequestGameAction(action, 1);
        });
    }
    Hide();
}

}  // namespace game
