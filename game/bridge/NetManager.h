// The game's one way to the hall, and so to the servers of players and rooms. Models and screens ask here, with a number and
// perhaps a record, and the model that has subscribed to the answer gets it. Pages and files of the web come another way
// (engine/media/Http.h).
//
//     auto& net = NetManager::sharedNetManager();
//     net.OnSendMessage(CS_TAMBOHALL_SERVER_TIME);
//     net.OnSendMessage(CS_TAMBOHALL_ENTER_GAME, {.dwSceneID = scene});
//
// How a model subscribes is told by NetModel.h. An answer goes to its subscriber, and then to what the gateway itself does
// with it.
//
// What the community server answers is a question. Each has exactly one end, which its subscriber hears: the answer, with a
// refusal in it perhaps, or `Unanswered`, when none has come within 15 seconds, the line is lost or nothing could leave. Where
// the subscriber makes nothing of the latter, the player is told, if it was he who has done something. Only a logout ends
// them all without a word: the models forget the player then.
// Nobody needs a flag or timer of his own to know what is under way:
//
//     if (net.isOpen({CS_TAMBOHALL_GOODS_PAY, CS_TAMBOHALL_BUY_CARD})) ...        // one of these
//     net.isOpen(CS_TAMBOHALL_OPERATE_MAIL, [id](auto& claim) { return claim.iMsgID == id; })
//
// "NOTIFY_ON_QUESTION" tells that this may have changed. Logins, rooms and tables know no questions: what becomes of a request
// there is told by other numbers.
//
// Where things are:
//   TamboHallIds.def all numbers, with their records
//   HallRecords.h    records of login, rooms and tables
//   Parcel.h         how a record travels with its number
//   community/       requests to the community server and its answers
//   hall/            between the hall and these numbers
//   account/         from an account of a messaging service to a login
//   room/            what happens at my table, and who is there
//   ZelSDK.h         the hall for a host that brings a game of its own
//   WebPages.h       the web pages that the client opens
//   UserReport.h     what the makers learn of how the game runs
//
// Everything happens on the main thread. An answer may arrive before the request returns, and who gets it may ask again
// at once.
#pragma once

#include <concepts>
#include <functional>
#include <map>
#include <memory>

#include "engine/base/Ref.h"
#include "game/bridge/Parcel.h"
#include "game/bridge/WithoutEffect.h"
#include "game/bridge/community/Repeats.h"
#include "game/config/Build.h"
#include "game/shared/CXSingleton.h"

namespace game {

class CXModelBase;
class HallBridge;
enum class Effect;

class NetManager : public engine::Ref, public CXSingleton<NetManager>, public NetManagerWithoutEffect {
public:
    static NetManager& sharedNetManager() { return GetInstance(); }
    static void Finalize() { Release(); }  // and the hall ends

    NetManager();
    ~NetManager() override;

    void Initialize(std::int32_t gameId = Utils::getGameId());  // starts the hall; before that nothing leaves

    // --- Requests. False when it has not left: it can't, or it must wait until one like it has ended.
    bool OnSendMessage(const Request& request);
    template <class Command>
    bool OnSendMessage(TamboHallRequestID<Command> id, const std::type_identity_t<Command>& command) {
        return OnSendMessage({id, command});
    }
    void OnZelSDKInit(std::int32_t gameId);
    void ReSetZelSDK() { OnSendMessage(CS_TAMBOHALL_RESET); }
    void DeblockRoom() { OnSendMessage(CS_TAMBOHALL_DEBLOCK_ROOM); }
    void ReqEnterFriendInviteRoom(const TCMD_ENTER_FRIEND_INVITE_ROOM& room);

    // --- How long an answer takes
    int secondsUntilLate() const;  // of the room: then it is later than usual on this line

    // --- Questions without an answer
    static void tellPlayer(const Unanswered& question);  // that nothing has come of what he has done
    // Until there is an answer, and as soon as the line is back.
    void askAgain(const Unanswered& question) { repeats_.add(question); }

    // --- Open questions
    bool isOpen(std::initializer_list<std::int32_t> requests) const;
    bool isOpen(Effect effect) const;  // one with this effect on what the player owns (community/Requests.h)
    template <class Command, std::predicate<const Command&> Test>
    bool isOpen(TamboHallRequestID<Command> id, Test test) const {
        return hasQuestion([&](const Request& open) {
            const Command* command = open.get(id);
            return command && test(*command);
        });
    }

    // --- Answers. Each has one subscriber: the first stays, and later ones are told false.
    bool SubscribeMessage(std::int32_t answer, CXModelBase* model);
    bool UnSubscribeMessage(std::int32_t answer);  // whoever has it; false: nobody
    void UnSubscribeAllMessage(CXModelBase* model);
    bool DispatchMessage(const Answer& answer);  // to its subscriber alone; false: there is none

    // Whoever watches the network hears of each move that leaves, with the answer that must come within some seconds, and of
    // all answers.
    struct Watch {
        std::function<void(int request, int answer, int seconds)> sent{};
        std::function<void(int answer)> came{};
    };
    void SetWatch(Watch watch) { watch_ = std::move(watch); }

    // --- The app leaves the foreground and comes back
    void enterBackground();
    void enterForeground();
    bool isJustBack() const;  // so that the lines may not have been looked after yet

    int GetNetworkType() const { return networkType_; }  // TCMD_NETWORK_CHANGED tells how they are counted

    static bool parserUpdateInfo();  // what is new, from the file that came with it (GameInfoXMLParser.h)

private:
    void OnZelSDKMessageCallBack(const Answer& answer);
    void OnNoAnswer(const Unanswered& question);
    bool hasQuestion(const std::function<bool(const Request&)>& test) const;
    void UpdateZelsdk();

    // --- what it does itself with an answer, after the model that has subscribed
    void OnGetCGIInfo();
    void OnNetworkChanged(const TCMD_NETWORK_CHANGED& change);
    void OnNotifyPing(const TCMD_PING& ping);
    void OnServerDisconnected();
    void OnServerConnected();
    void OnGetOnLineNum(const TCMD_ONLINE_NUMBER& numbers);
    void OnQueryOnlinePlayerNum(const Pellor::CRspGetSceneOnlinePara& numbers);
    void OnNotifyClientCommand(const AppStatus::CNotifyClientExeCommond& command);
    static const Route<NetManager> kHandlers[];

    std::unique_ptr<HallBridge> hall_;
    Repeats repeats_{[this](const Request& question) { OnSendMessage(question); }};
    std::map<std::int32_t, CXModelBase*> subscribers_;
    Watch watch_;
    int networkType_ = 5;
    int disconnects_ = 0;  // since the last connection
    std::int64_t leftAt_ = 0, backAt_ = 0;
};

}  // namespace game
