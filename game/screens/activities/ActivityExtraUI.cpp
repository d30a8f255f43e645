/*
 * Shows one picture, numbered by how far its kind lies above ACTIVITY_EXTRA. InitView requests the
 * image only if ShowImage finds none, and the notice runs ShowImage alone, so an answer never
 * leads to another request.
 */
#include "game/screens/activities/ActivityExtraUI.h"

#include "engine/assets/Files.h"
#include "game/notices/Activities.h"
#include "game/shell/screens/ways/Activities.h"

namespace game {

ActivityExtraUI::ActivityExtraUI(int kind)
    : ActivityPage(UI_TYPE_ACTIVITY_EXTRA,
                   {.layout = "UI/ActivityUI/ActivityExtraUI.csb",
                    .notices = {{NOTIFY_ON_ACTIVITY_EXTRA_IMAGE, [this] { ShowImage(); }}}}),
      m_number(kind - ACTIVITY_EXTRA) {}

void ActivityExtraUI::InitView() {
    if (!ShowImage()) activities().GetExtras().RequestExtraImage(m_number);
}

bool ActivityExtraUI::ShowImage() {
    const ActivityExtraCfg* extra = activities().GetExtras().find(m_number);
    // An entry can be known while its file isn't there yet, so both are checked.
    const bool isThere = extra && !extra->localPic.empty() && engine::files().exists(extra->localPic);
    engine::show(FindChildNode("Image_bg"), isThere);
    if (isThere) engine::setPicture(FindChildNode("Image_bg"), extra->localPic);
    return isThere;
}

}  // namespace game
