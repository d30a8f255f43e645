// What the parts of the room session share: the hall, the link to the server, who listens, and who the player is there.
#pragma once

#include "hall/core/reconnect/MixGameRecon.h"
#include "hall/protocol/BaseProtocolHandlerImp.h"
#include "hall/room/MainSvrProtocolManagerEvent.h"

namespace SorvGame {

struct Room final : JBX::IEventProducerImpl<IMainSvrProtocolManagerEvent> {
    explicit Room(CTamboHallImp& hall)
        : hall(hall), last(hall.part<CMixGameRecon>()), link(hall, LinkKind::Watched) {}

    template <class Handler, class... Arguments>
    void tell(Handler handler, const Arguments&... arguments) const {
        FireEvent(handler, arguments...);
    }
    bool isIn() const { return m_iPlayerID != -1; }

    CTamboHallImp& hall;
    CMixGameRecon& last;  // where he goes, or was
    CBaseProtocolHandlerImp link;
    std::int32_t m_iPlayerID = -1;  // the server's number of the player, while he is logged in to it
    BexoGameSvr::TPlayerDetailInfoBXG myself{};
};

}  // namespace SorvGame
