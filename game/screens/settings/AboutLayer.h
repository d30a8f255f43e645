// Where the rules stand that the player has agreed to.
#pragma once

#include "game/bridge/WebPages.h"
#include "game/shell/screens/AbstractLayer.h"
#include "game/shell/screens/ways/Settings.h"

namespace game {

// Has no state of its own: the table in the constructor ties four buttons to pages by their keys,
// and a fifth to closing. Another page needs a button in the layout and a key that opensPage
// knows.
class AboutLayer : public AbstractLayer {
public:
    AboutLayer()
        : AbstractLayer({.type = UI_TYPE_ABOUT, .popUp = true},
                        {.layout = "MainUI/AboutLayer.csb",
                         .widgets = {{"btn_jump1", opensPage("userAgreement")},
                                     {"btn_jump2", opensPage("privacyProtection")},
                                     {"btn_jump3", opensPage("childrenProtection")},
                                     {"btn_jump4", opensPage("sharedInformation")},
                                     {"ButtonClose", &AboutLayer::onCloseClicked}}}) {}
};

}  // namespace game
