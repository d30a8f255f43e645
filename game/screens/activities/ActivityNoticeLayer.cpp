/*
 * Shows the header and content held by LoginModel. Start draws what is there and asks for the
 * notice if its version isn't positive; the answer's notice runs InitView, which never asks, so
 * the two can't chase each other.
 */
#include "game/screens/activities/ActivityNoticeLayer.h"

#include "engine/ui/ListView.h"
#include "game/models/LoginModel.h"
#include "game/notices/Mail.h"
#include "game/shell/screens/ways/Activities.h"

namespace game {

ActivityNoticeLayer::ActivityNoticeLayer()
    : ActivityPage(UI_TYPE_ACTIVITY_NOTICE,
                   {.layout = "UI/ActivityUI/ActivityNoticeLayer.csb",
                    .notices = {{NOTIFY_ON_GET_NOTICE_DATA, &ActivityNoticeLayer::InitView}}}) {}

void ActivityNoticeLayer::Start() {
    InitView();
    if (LoginModel::GetInstance().GetNotice().version <= 0) LoginModel::GetInstance().ReqNoticeInfo();
}

void ActivityNoticeLayer::InitView() {
    const LoginNotice& notice = LoginModel::GetInstance().GetNotice();
    engine::setText(FindChildNode("TextHeader"), notice.header);
    engine::setText(FindChildNode("TextContent"), notice.content);
    // This comes after the new texts are set, and is left out if there is no such list.
    if (auto* list = FindChildNode<engine::ListView>("List_content")) list->refresh();
}

}  // namespace game
