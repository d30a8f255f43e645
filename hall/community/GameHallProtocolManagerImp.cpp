/*
 * Keeps the session with the community server: picks an address, connects, greets the server, and
 * turns what it says into events for the listeners. An attempt goes to a server from the list or,
 * when there is none to try, to the domain a second later; both end in OnConnConnected. A new link
 * is first announced to the listeners and then greeted with requests for the background, the
 * mission login and word of new mail. The list of tried servers steers the choice until a message
 * arrives and empties it. Release() says goodbye before it closes the link, since nothing can be
 * sent afterwards.
 */
#include "hall/community/GameHallProtocolManagerImp.h"

#include "hall/community/MissionLog.h"
#include "hall/community/messages/Background.h"
#include "hall/community/messages/PlayerMessages.h"
#include "hall/core/servers/MixDataManagerImp.h"
#include "hall/log/Numbers.h"
#include "hall/stats/NetWorkType.h"

namespace SorvGame {
namespace {

using namespace MissionLog;
using namespace std::chrono_literals;
using Event = IGameHallProtocolManagerEvent;

// What the server sends by itself, and the game reads.
constexpr std::int16_t kPushes[] = {
    11004,  // marquee
    19702,  // quests have changed
    11015,  // money has changed
    14710,  // an order to the client
    14716,  // reply to the answer to an invitation
    14717,  // a friend or a room
    14725,  // played for long
    12798,  // friend in the game
    14732,  // central control
};

// The player uploads his log himself.
void logNotice(const UploadLogNotice& notice) {
    hall::logNumbers("NotifyUploadLog", {{"unUin", notice.unUin},
                                         {"nAccountType", notice.nAccountType},
                                         {"nGameID", notice.nGameID},
                                         {"nStartTimestamp", notice.nStartTimestamp},
                                         {"nEndTimestamp", notice.nEndTimestamp},
                                         {"nMaxFileSize", notice.nMaxFileSize},
                                         {"nReserved", notice.nReserved}});
}

}  // namespace

CGameHallProtocolManagerImp::CGameHallProtocolManagerImp(CTamboHallImp& hall)
    : hall_(hall),
      servers_(hall.part<CMixDataManagerImp>()),
      link_(hall),
      common_(link_,
              [this](const Message& message) {
                  FireEvent(&Event::OnLirraSvrCommonProtocolResult, message.head, message.body);
              }),
      background_(link_, [this](const auto& pictures) { FireEvent(&Event::OnResponseBackground, pictures); }),
      missionLogin_(link_,
                    [this](const auto& reply) {
                        noteReply("OnRspMissionLogin", reply);
                        FireEvent(&Event::OnResponseMissionLogin, int{reply.m_shResultID});
                    }),
      missionLogout_(link_, [](const auto& reply) { noteReply("OnRspMissionLogout", reply); }),
      missionComplete_(link_,
                       [this](const auto& notice) {
                           noteMission(notice);
                           FireEvent(&Event::OnResponseMissionComplete, notice);
                       }),
      uploadLog_(link_, logNotice),
      userConfig_(hall, link_) {
    // Brings the link's events, such as OnConnConnected and OnMessage, to this object.
    heard_.push_back(link_.AddEventHandler(this));
    for (std::int16_t command : kPushes) common_.hear(command);
}

// The result tells whether an attempt on a listed server could begin. On the way by domain it is
// true at once, because that attempt is only scheduled here.
bool CGameHallProtocolManagerImp::ConnectToLirraSvr(bool useDefaultAddress) {
    // A domain attempt still waiting from an earlier call would otherwise start in the middle of
    // this one.
    domain_.stop();
    link_.Disconnect();  // a late success of the attempt before would be cut off by this one
    useDefaultAddress_ = useDefaultAddress;
    const auto server = useDefaultAddress ? std::nullopt : servers_.QueryLirraInfo(GetNetWorkType(), tried_);
    if (server) {
        // Moves the server to the end without listing it twice: with A and B tried, choosing A
        // again leaves B, A.
        std::erase(tried_, *server);
        tried_.push_back(*server);
        return link_.ConnectToServer(server->host, server->port);
    }
    RequestConnectToDomain();
    return true;
}

void CGameHallProtocolManagerImp::RequestConnectToDomain() {
    domain_.once(1s, [this] { ConnectToDomain(); });
}

void CGameHallProtocolManagerImp::ConnectToDomain() {
    link_.ConnectToServer(servers_.GetLirraDomain().host, servers_.GetLirraDomain().port);
}

void CGameHallProtocolManagerImp::Release(bool isLogout) {
    domain_.stop();
    // The goodbye to the missions and the statistics needs a link that stands, so both come before
    // Disconnect().
    if (IsBaseProtocolValid())
        noteRequest("ResMissionLogout resMissionLogout.m_uiUin", hall_.GetUIN(),
                    missionLogout_.request({.m_uiUin = hall_.GetUIN()}));
    userConfig_.Logout(isLogout && IsBaseProtocolValid());
    link_.Disconnect();
}

void CGameHallProtocolManagerImp::StartReConnecting() {
    // Must be set before the simulated disconnect: OnConnDisConnect() asks for it, and would
    // otherwise count our own hanging up as the server's.
    reconnecting_ = true;
    life_.isTriedAnew();
    DoSimulatorDisconnect();
}

void CGameHallProtocolManagerImp::OnConnConnected(bool success, int error) {
    if (success) {
        life_.linkStands();
        FireEvent(&Event::OnConnectLirraSvrSuccess);
        greet();
    } else {
        // Closed before the event, so that a listener may begin a new attempt from it without
        // having that one cut off.
        link_.Disconnect();
        FireEvent(&Event::OnConnectLirraSvrFailed, error);
    }
    // Cleared last, after success and failure alike, so listeners still see IsReConnecting() as
    // true during the event.
    reconnecting_ = false;
}

void CGameHallProtocolManagerImp::OnConnDisConnect() {
    if (!IsReConnecting()) life_.hangsUp();
    // The link is already lost, so the logout is not to be reported.
    userConfig_.Logout(false);
    link_.Disconnect();
    FireEvent(&Event::OnConnectLirraSvrDisconnect);
}

void CGameHallProtocolManagerImp::OnMessage() {
    life_.speaks();
    // A server has spoken, so the next choice from the list starts with none ruled out.
    tried_.clear();
}

bool CGameHallProtocolManagerImp::RequestBackground(std::uint32_t uin) {
    return background_.request({.unUin = uin, .shGameID = hall_.GetGameID()});
}

bool CGameHallProtocolManagerImp::RequestNotifyMsg(std::uint32_t uin) {
    // For any other player it returns false and sends nothing.
    return uin == hall_.GetUIN() && newMail_.request({.unUin = uin, .iClientType = hall_.GetClientType()});
}

void CGameHallProtocolManagerImp::greet() {
    // The success event runs before the greeting, and a listener may have closed the link in it.
    if (!IsBaseProtocolValid()) return;  // a listener has thought better of it
    const std::uint32_t uin = hall_.GetUIN();
    RequestBackground(uin);
    noteRequest("ResMissionLogin resMissionLogin.m_uiUin", uin,
                missionLogin_.request({.m_uiUin = uin, .iClientType = hall_.GetClientType()}));
    RequestNotifyMsg(uin);
}

}  // namespace SorvGame
