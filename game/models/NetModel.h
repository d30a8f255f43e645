// A model that asks over the network. It names the answers that it takes, each with the function that gets the record:
//
//     class TimeModel : public NetModel<TimeModel> {
//         void OnRspServerTime(const AppStatusSvr::CRspGetServerTime& time);
//         friend NetModel;
//         static std::span<const Route> routes();
//     };
//
//     std::span<const TimeModel::Route> TimeModel::routes() {
//         static constexpr Route kRoutes[] = {route<SC_TAMBOHALL_SERVER_TIME, &TimeModel::OnRspServerTime>};
//         return kRoutes;
//     }
//
// Who overrides `Init` calls this one first. Each answer has one such model; others may follow it (Models.cpp).
#pragma once

#include "game/bridge/NetManager.h"
#include "game/shared/CXSingleton.h"
#include "game/shell/models/CXModelBase.h"

namespace game {

template <class Model>
class NetModel : public engine::Ref, public CXModelBase, public CXSingleton<Model> {
public:
    ~NetModel() override { NetModel::Destroy(); }

    void Init() override {
        for (const Route& route : Model::routes())
            NetManager::sharedNetManager().SubscribeMessage(route.number, this);
    }
    void Destroy() override { NetManager::sharedNetManager().UnSubscribeAllMessage(this); }

    void OnCommandDataRecv(const Answer& answer) override {
        deliver(answer, static_cast<Model&>(*this), Model::routes());
    }

protected:
    using Route = game::Route<Model>;

    static void request(const Request& request) { NetManager::sharedNetManager().OnSendMessage(request); }
    template <class Command>
    static void request(TamboHallRequestID<Command> id, const std::type_identity_t<Command>& command) {
        request({id, command});
    }
};

}  // namespace game
