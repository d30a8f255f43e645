// The rooms of one mode of the cross-shaped board.
//
//     openScreen(ways::Rooms, {.roomType = ROOM_SIGUO_MINGQI});
#pragma once

#include <optional>

#include "game/screens/rooms/PlayerBar.h"
#include "game/screens/rooms/RoomCards.h"
#include "game/shell/screens/UIBaseLayer.h"
#include "game/shell/screens/ways/Rooms.h"

namespace game {

class SelectFieldUILayer : public UIBaseLayer {
public:
    explicit SelectFieldUILayer(const RoomList& list);

private:
    void Start() override;
    void OnDestroy() override;

    void RefreshView();
    void CentreRooms();
    void PlayFadeInAnimation();
    void OnRoomClick(std::int32_t scene);
    void OnBtnGoBackClick();

    // Empty until Start, as the bar needs its node from the layout.
    std::optional<PlayerBar> m_bar;
    engine::ListView* m_listView = nullptr;
    // Holds a reference to *m_listView and a callback with this screen's pointer, so it mustn't
    // outlive either. RefreshView replaces it as a whole.
    std::optional<RoomCards> m_rooms;
};

}  // namespace game
