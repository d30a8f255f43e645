// The rooms of one mode, each as a card: what is at stake there, and how many play. A touch leads into the room, unless
// it is locked or the player has too few coins.
//
//     openScreen(ways::Rooms, {.roomType = ROOM_SIGUO_MINGQI});
#pragma once

#include <optional>

#include "engine/ui/ListView.h"
#include "game/screens/rooms/PlayerBar.h"
#include "game/shell/screens/UIBaseLayer.h"
#include "game/shell/screens/Ways.h"

namespace game {

struct TPVPMatchCfg;

class SelectFieldUILayer : public UIBaseLayer {
public:
    explicit SelectFieldUILayer(const RoomList& list);

private:
    void Start() override;
    void OnDestroy() override;

    // --- The cards
    void RefreshView();
    void ShowRoom(engine::Node& card, const TPVPMatchCfg& room);
    void CentreRooms();
    void OnGetOnlinePlayer();
    void PlayFadeInAnimation();

    // --- What the player does
    void OnRoomClick(std::int32_t scene);
    bool CoinNumJudge(int least);
    void OnBtnGoBackClick();

    std::optional<PlayerBar> m_bar;
    engine::ListView* m_listView = nullptr;
    std::vector<std::int32_t> m_scenes;  // of the cards, in their order
};

}  // namespace game
