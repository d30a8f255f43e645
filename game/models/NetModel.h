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
//
// A question whose answer never comes ends all the same, and once: in time, when the line is lost, or in the next frame when
// it couldn't leave. If it was the player who has done something, he reads so ("NetTimeOut"); what the client asks by itself
// ends without a word. The table of requests knows which is which (community/Requests.h).
//
// Where there is more to tell or to do, the route's third name hears of the end instead, of both kinds of questions. It may
// look why, and at what was asked, and may still say the usual with `tellPlayer`:
//
//     route<SC_TAMBOHALL_OPERATE_MAIL, &MailBoxManager::obtainMail, &MailBoxManager::OnNoGoods>
//
//     void MailBoxManager::OnNoGoods(const Unanswered& claim) {           // or without an argument
//         if (claim.end != End::NotSent) sendRequestToMail();             // it may have been carried out
//     }
//
// What the client must know in any case is asked again until there is an answer:
//
//     route<SC_TAMBOHALL_OPEN_INFO, &PlayerModel::OnReqOpenInfo, &PlayerModel::askAgain>
//
// So a model keeps no flag or timer for what it waits for. It asks, as those who show it do:
//
//     bool MailBoxManager::IsClaimingAll() const { return isOpen({CS_TAMBOHALL_RECEVIE_ALL_MAIL}); }
//     isOpen(CS_TAMBOHALL_OPERATE_MAIL, [id](const auto& claim) { return claim.iMsgID == id; })
//
//     .notices = {{NOTIFY_ON_QUESTION, &MailUILayer::ShowButtons}}        // one has been asked, or has its end
//
// `request` is false when nothing has left. What may be done only once is held back while one like it is open, whose end
// is told as ever (community/Requests.cpp says what).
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
    bool OnNoAnswer(const Unanswered& question) override {
        return deliver(question, static_cast<Model&>(*this), Model::routes());
    }

protected:
    using Route = game::Route<Model>;

    static bool request(const Request& request) {
        return NetManager::sharedNetManager().OnSendMessage(request);
    }
    template <class Command>
    static bool request(TamboHallRequestID<Command> id, const std::type_identity_t<Command>& command) {
        return request({id, command});
    }

    static void tellPlayer(const Unanswered& question) { NetManager::tellPlayer(question); }
    void askAgain(const Unanswered& question) { NetManager::sharedNetManager().askAgain(question); }

    static bool isOpen(std::initializer_list<std::int32_t> requests) {  // one of these
        return NetManager::sharedNetManager().isOpen(requests);
    }
    template <class Command, std::predicate<const Command&> Test>
    static bool isOpen(TamboHallRequestID<Command> id, Test test) {
        return NetManager::sharedNetManager().isOpen(id, test);
    }
};

}  // namespace game
