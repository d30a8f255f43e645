// A model that asks over the network. It names the answers that it takes, each with the function that gets the record:
//
//     class TimeModel : public NetModel<TimeModel> {
//         void OnRspServerTime(const AppStatusSvr::CRspGetServerTime& time);
//         friend NetModel;
//         static std::span<const Route> routes();
//     };
//
//     std::span<const TimeModel::Route> TimeModel::routes() {
//         static constexpr Route kRoutes[] = {
//             {SC_TAMBOHALL_SERVER_TIME, deliver<&TimeModel::OnRspServerTime>},
//         };
//         return kRoutes;
//     }
//
// Who overrides `Init` calls this one first.
#pragma once

#include "game/bridge/Deliver.h"
#include "game/bridge/NetManager.h"
#include "game/shell/models/CXModelBase.h"
#include "game/shared/CXSingleton.h"

namespace game {

template <class Model>
class NetModel : public engine::Ref, public CXModelBase, public CXSingleton<Model> {
public:
    ~NetModel() override { NetModel::Destroy(); }

    void Init() override {
        for (const Route& route : Model::routes())
            NetManager::sharedNetManager().SubscribeMessage(route.id, this);
    }
    void Destroy() override { NetManager::sharedNetManager().UnSubscribeAllMessage(this); }

    void OnCommandDataRecv(int id, std::span<const std::uint8_t> record) override {
        for (const Route& route : Model::routes())
            if (route.id == id) route.take(static_cast<Model&>(*this), record);
    }

protected:
    struct Route {
        TamboHallCallbackID id;
        bool (*take)(Model& model, std::span<const std::uint8_t> record);
    };

    template <class... Command>
    static void request(TamboHallRequestID id, const Command&... command) {
        NetManager::sharedNetManager().OnSendMessage(id, command...);
    }
};

}  // namespace game
