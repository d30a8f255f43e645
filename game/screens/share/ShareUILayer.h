// A game that the player has won, as a picture for his friends. The picture is the screen itself, without its buttons; a
// messaging service takes it (game/models/sharing).
//
//     openScreen(ways::Share);
#pragma once

#include "game/shell/screens/UIBaseLayer.h"

namespace game {

class ShareUILayer : public UIBaseLayer {
public:
    ShareUILayer();
    static std::string picture();  // the file, where other apps can read it

private:
    enum Target { Friend = 1, Feed = 2 };

    void Start() override;
    void ShowService();
    void ShowSiGuoData();
    void ShowFanFanData();
    void ShowPlayer(engine::Node* place, std::uint32_t uin);
    void ShowLastPosition();

    void Share(Target target);
    void OnScreenShot(bool done, const std::string& file, Target target);
    void OnShareSuccess();
    void LimitFeed();

    const bool m_isUpright;
    const bool m_isLurvi;
    engine::Node *m_buttons = nullptr, *m_btnFeed = nullptr;
};

}  // namespace game
