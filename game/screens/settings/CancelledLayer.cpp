/*
 * Logs out a player who confirms and sends him to the page accountEnd. The address is put together
 * from the hall's login data first; then the logout is posted and the screen closed, and the page
 * is opened last.
 */
#include "game/screens/settings/CancelledLayer.h"

#include "game/bridge/WebPages.h"
#include "game/log/Log.h"
#include "game/notices/Login.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/Settings.h"
#include "hall/core/login/GameLogin.h"
#include "sdk/IOrvoCommonService.h"

namespace game {
namespace {

// Empty without a hall. The logout still goes ahead then, but no page is opened.
std::string endOfAccount() {
    auto* hall = SorvGame::GetTamboHallInstance();
    if (!hall) return {};
    const auto& login = hall->part<SorvGame::CGameLogin>();
    return pageAddress("accountEnd", {{"openid", login.GetOpenID()},
                                      {"accesstoken", login.GetAccessToken()},
                                      {"uin", std::to_string(hall->GetUIN())},
                                      {"accounttype", std::to_string(login.GetAccountType())},
                                      {"clienttype", std::to_string(hall->GetClientType())},
                                      {"gameid", std::to_string(hall->GetGameID())},
                                      {"appid", hall->GetOpenAppid()},
                                      {"webskey", login.GetBase64WebSKey()}});
}

}  // namespace

CancelledLayer::CancelledLayer()
    : AbstractLayer({.type = UI_TYPE_CANCELLED, .popUp = true},
                    {.layout = "MainUI/CancelledLayer.csb",
                     .widgets = {{"btn_confirm", &CancelledLayer::onConfirmClick},
                                 {"btn_cancel", &CancelledLayer::onCloseClicked}}}) {}

// The logout forgets the account, and closes this screen.
void CancelledLayer::onConfirmClick() {
    // Has to come before the logout, since the address is made of the open id and the tokens of
    // the account that is still logged in.
    const std::string page = endOfAccount();
    engine::notices().post(REQUEST_LOGOUT_DIRECT);
    UIManager::GetInstance().Close(UI_TYPE_CANCELLED);
    if (page.empty()) return;
    // Names the page without its address, which carries the access token.
    note("opens the page accountEnd");
    if (auto* service = NOrvo::FindService<NOrvo::IOrvoCommonService>()) service->OpenUrl(page, 1, 0, "V2");
}

}  // namespace game
