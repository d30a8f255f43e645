#include "game/screens/settings/RealNameRegisterUILayer.h"

#include "engine/ui/WebView.h"
#include "game/bridge/WebPages.h"
#include "game/models/player/PlayerModel.h"
#include "game/shell/screens/ways/Settings.h"
#include "hall/core/login/GameLogin.h"

namespace game {

RealNameRegisterUILayer::RealNameRegisterUILayer()
    : UIBaseLayer({.type = UI_TYPE_REAL_NAME_REGISTER, .popUp = true},
                  {.layout = "UI/VipUI/RealNameRegisterLayer.csb",
                   .widgets = {{"Button_quit", &RealNameRegisterUILayer::Hide}}}) {}

void RealNameRegisterUILayer::Start() {
    const PlayerOnlineInfo* me = PlayerModel::GetInstance().GetMyInfo();
    auto* hall = SorvGame::GetTamboHallInstance();
    auto* view = FindChildNode<engine::WebView>("Node_webview");
    if (!me || !hall || !view) return;
    const auto& login = hall->part<SorvGame::CGameLogin>();
    view->open(pageAddress("realName", {{"accounttype", std::to_string(me->iAccountType)},
                                        {"clienttype", std::to_string(me->iClientType)},
                                        {"gameid", std::to_string(hall->GetGameID())},
                                        {"accesstoken", login.GetAccessToken()},
                                        {"openid", login.GetOpenID()},
                                        {"uin", std::to_string(me->dwUin)}}));
}

bool RealNameRegisterUILayer::OnKeyReleased(int) {
    Hide();
    return true;
}

}  // namespace game
