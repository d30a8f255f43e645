// The rooms of the flip variant. From here on the phone is held upright: who comes from the lobby is asked to turn it.
//
//     openScreen(ways::FlipRooms, {.roomType = ROOM_FANFAN});
//
// A touch on a room leads into it, and on to the search for an opponent.
#pragma once

#include <optional>

#include "engine/ui/ListView.h"
#include "game/screens/common/Purses.h"
#include "game/screens/rooms/RoomCards.h"
#include "game/shell/screens/UIBaseLayer.h"
#include "game/shell/screens/ways/Rooms.h"

namespace game {

class FanfanSelectFieldUILayer : public UIBaseLayer {
public:
    explicit FanfanSelectFieldUILayer(const RoomList&);

    void StartSwitchAnimation();  // asks him to turn the phone; not again once he has seen it

private:
    void Start() override;
    void OnDestroy() override;

    // --- How the phone is held
    void OnDidAccelerate(engine::Vec2 tilt);
    void StopSwitchAnimation();

    // --- Into a room
    void OnRoomClick(std::int32_t scene);
    void OnEnterRoomSuccess();
    void SearchOpponent();

    void OnBtnGoBackClick();

    const bool m_bFromLobby;
    bool m_bSwitchAnimEnabled = true;
    engine::Node* m_pSwitchAnimNode = nullptr;
    std::optional<Purses> m_purses;
    engine::ListView* m_listView = nullptr;
    std::optional<RoomCards> m_rooms;
    engine::Own<engine::Reel> m_timeline;
};

}  // namespace game
