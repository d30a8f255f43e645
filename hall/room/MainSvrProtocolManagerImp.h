// The session with the room server: it brings the player into his room, keeps him there when the link breaks,
// and brings him out again.
//
//     auto& session = hall.part<CMainSvrProtocolManagerImp>();
//     heard_ = session.AddEventHandler(this);
//     session.StartConnectToMainServer();
//     ... OnConnectMainSvrSuccess:  session.RequestBookRouter(uin, serverId);     // and log in
//     ... OnEnterRoomSuccess:       session.table().RequestSitDown(0, 0);
//     session.LeaveRoom();                                                        // OnLeaveRoom
//
// Where to go stands in the reconnect record (hall/core/reconnect). MainSvrProtocolManagerEvent.h has what
// the session tells, RoomTable.h what the player does at his table.
//
// When the link breaks, or the server falls silent, the session comes back by itself: it connects anew, logs
// in, and where a game is running fetches the position for the game. `OnConnectMainSvrSuccess` comes again on
// the way. A link that is lost on the first way in is replaced, too.
#pragma once

#include "hall/core/texts/TamboResManager.h"
#include "hall/protocol/CommonProtocolHandler.h"
#include "hall/room/Heartbeat.h"
#include "hall/room/RoomTable.h"
#include "hall/room/handlers/BookRouter.h"
#include "hall/room/handlers/WrapperMsgProtocolHandler.h"

namespace SorvGame {

class CMixDataManagerImp;

class CMainSvrProtocolManagerImp final : public HallPart,
                                         public JBX::IEventProducer<IMainSvrProtocolManagerEvent>,
                                         IBaseProtocolHandlerEvent {
public:
    explicit CMainSvrProtocolManagerImp(CTamboHallImp& hall);

    void exit() override { CancelEnterRoom(false); }  // who logs out does not come back to his room
    void end() override { room_.link.Unitialize(); }
    hall::Subscription AddEventHandler(IMainSvrProtocolManagerEvent* handler) override {
        return room_.AddEventHandler(handler);
    }

    void StartConnectToMainServer();
    void RequestBookRouter(std::uint32_t uin, std::uint16_t serverId);  // once the link stands
    void LeaveRoom();
    void CancelEnterRoom(bool leave);
    void ProcessEnterRoomFailed();  // an answer to the login that comes now is too late

    CRoomTable& table() { return table_; }
    CCommonProtocolHandler& common() { return common_; }
    // By its number, for who wants to know of an answer; null when there is none.
    IProtocolHandler* GetMainServerProtocolHandler(eumMAINSVRPROTOCOL id);

    // The way back into a room that the player has not left. Nothing happens while one is under way, or the
    // link is up.
    void StartReConnecting();
    // The player asks for it, perhaps on a link that only seems to stand. In no room, he enters the last one.
    void ReConnectMainsvr();
    bool IsReConnecting() const { return status_ == Status::Reconnecting; }
    bool CheckNeedReConnect() const { return loggedIn_; }  // there is a room to come back to
    // The server has hung up on his way in, and said no word since. One that can't be reached hasn't.
    bool isRefused() const { return isRefused_; }
    std::chrono::milliseconds lateTime() const { return heartbeat_.lateTime(); }  // of answers on this line

    void Release();  // without a word; `StartReConnecting` goes on
    bool IsBaseProtocolValid() const { return room_.link.IsBaseProtocolValid(); }  // connected
    void DoSimulatorDisconnect() { room_.link.DoSimulatorDisconnect(); }  // as if the server had hung up
    void StopMainSvrTimers() { table_.stopWaiting(); }
    void StopSayHelloTimerTruely() { heartbeat_.StopSayHelloTimerTruely(); }

    void SetGameVersionString(const std::string& version) { m_strGameVersion = version; }
    std::uint32_t GetGameVersion() const;
    std::uint32_t GetPlayerID() const { return room_.m_iPlayerID; }
    const BexoGameSvr::TPlayerDetailInfoBXG& getPlayerDetailInfo() const { return room_.myself; }
    std::int32_t GetRoomCharge() const { return roomCharge_; }

    // What the player may read when he could not enter a room: the hall's own text for the result, or the server's word
    // (GBK) on it. Empty where there is neither.
    std::string refusalText(int result, std::string_view serverText = {}) const;

private:
    enum class Status { Idle, Connecting, Entering, In, Reconnecting };
    enum class Failure { Silence, NoWay, Refusal };
    using LoginReply = BexoGameSvr::CResponseLoginBXGPara;

    void OnConnConnected(bool success, int error) override;
    void OnConnDisConnect() override;
    void OnTimerOut(std::uint32_t command, std::int32_t context) override;

    void stopTimers();
    void beginSeries(Status status);
    void ConnectToMainServer(std::chrono::milliseconds pause = {});
    void attempt();
    void attemptFailed(Failure failure);
    std::chrono::milliseconds sinceBeginning() const;
    std::chrono::milliseconds connectTime() const;
    std::chrono::milliseconds loginTime() const;
    std::chrono::milliseconds pause() const;
    void OnConnMainSvrFailed(int error);
    void loseRoom();
    void comeBack(std::chrono::milliseconds pause = {});
    void retryEntry(std::chrono::milliseconds pause = {});

    void StartEnterRoom();
    void OnLoginRsp(const LoginReply& reply);
    void takeInvitation(const LoginReply& reply) const;
    void OnEnterRoomFailed(const LoginReply& reply);
    void ShowLocalErrMsg(int result, const std::string& text) const;
    void forgetRoom();
    void OnLogoutRsp(const BexoGameSvr::CResponseLogoutBXGPara* reply);
    void OnSayHelloReponseTimeOut();

    CMixDataManagerImp& servers_;
    const CTamboResManagerImp& texts_;
    Room room_;
    CWrapperMsgProtocolHandler wrapper_{room_};
    CBookRouterProtocolHandler bookRouter_;
    CCommonProtocolHandler common_;
    RoomRequests::CLoginMainSvrProtocolHandlerImp login_;
    RoomRequests::CLogoutMainsvrProtocolHandlerImp logout_;
    CRoomTable table_{room_};
    Heartbeat heartbeat_;
    Timer connecting_, entering_, leaving_;

    Status status_ = Status::Idle;
    bool loggedIn_ = false;  // and not left since, whether the link stands or not
    bool isRefused_ = false;
    int attempts_ = 0;
    int shortStays_ = 0;  // in the room, the latest ones
    std::uint64_t m_dwEnterRoomStartTime = 0;
    std::uint64_t loginSentAt_ = 0;
    std::int32_t roomCharge_ = 0;
    std::string m_strGameVersion;
};

}  // namespace SorvGame
