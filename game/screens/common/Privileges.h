// What a player has from the messaging service, on his row in a list: the mark of a member, or the one for who has come by
// the service's game centre. A finger on that reads what it means.
//
//     const auto marks = engine::make<Privileges>();
//     NeedChildNode("Node_marks").add(marks);
//     marks->Show(player);                         // null: a stranger, who has none
#pragma once

#include "engine/ui/Panel.h"
#include "game/settings/player/PlayerOnlineInfo.h"

namespace game {

class Privileges : public engine::Panel {
public:
    Privileges();
    void Show(const PlayerOnlineInfo* player);

private:
    void OnClickLrvStartupIcon(engine::Widget& icon, engine::TouchPhase phase);

    engine::Node *m_imgZankVip = nullptr, *m_imgLurvi = nullptr;
    engine::Node *m_imgLurviGray = nullptr, *m_imgLurviTips = nullptr;
};

}  // namespace game
