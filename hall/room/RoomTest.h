// The ground that tests of the room session stand on: a hall whose player can log in, a room server that
// answers as `answers` says, and a clock that the test drives.
//
//     class SeatTest : public RoomTest { ... };
//     enterRoom();
//     session().table().RequestSitDown(0, 0);
//     steps();
//     EXPECT_EQ(takeHeard(), "15803");
//     pass(20s);
#pragma once

#include <gtest/gtest.h>

#include <filesystem>

#include "clocks/TestClock.h"
#include "hall/core/TestHall.h"
#include "hall/core/login/GameLogin.h"
#include "hall/core/servers/MixDataManagerImp.h"
#include "hall/platform/files/TestFile.h"
#include "hall/room/MainSvrProtocolManagerImp.h"
#include "host/FunctionTable.h"
#include "host/Host.h"
#include "localserver/FrameServer.h"
#include "messages/room/Units.h"
#include "messages/testing/Bytes.h"

namespace SorvGame {

// A frame server whose clients first send a text header that ends with an empty line. It takes the
// header off once per link and leaves everything behind it to FrameServer.
class GatewayStub final : public localserver::FrameServer {
public:
    using FrameServer::FrameServer;
    std::string header;  // the text ahead of the packages, of the last link

private:
    void received(int client, Bytes& bytes) override {
        static constexpr std::string_view kEnd = "\r\n\r\n";
        if (!forwarded_.contains(client)) {
            // Nothing is taken out before the end mark is there, so a header that comes in pieces
            // is found once the buffer holds all of it.
            const auto found = std::ranges::search(bytes, kEnd);
            if (found.empty()) return;
            // The end mark stays part of the stored header. Bytes behind it may already be the
            // first frame, so they go on to FrameServer in the same call.
            header.assign(bytes.begin(), found.end());
            bytes.erase(bytes.begin(), found.end());
            forwarded_.insert(client);
        }
        FrameServer::received(client, bytes);
    }
    void closed(int client) override {
        // A later link with the same number has to send its header again.
        forwarded_.erase(client);
        FrameServer::closed(client);
    }

    std::set<int> forwarded_;
};

// The fixture is itself the session's listener and writes each event it overrides into told as a
// short word. An event without an override here, such as OnViewSeat, leaves no trace there.
class RoomTest : public testing::Test, TestHall, IMainSvrProtocolManagerEvent {
protected:
    // Written as 0000012C in the notices of the tests.
    static constexpr std::int32_t kPlayer = 300;

    RoomTest() {
        auto phone = std::make_shared<host::FunctionTable>();
        phone->add("com/zankgame/SorvSDK/SorvHelper", "GetSaveFilePath",
                   [folder = std::filesystem::path(TestFile("x")).parent_path().string()] { return folder; });
        host::use(phone);
        // The hall is pointed at the stub before any test connects, at whatever port the stub has
        // got.
        GetServerSettings().roomHosts.fill("127.0.0.1");
        GetServerSettings().roomPort = server.port();

        hall().SetLoginType(LOGINTYPE_LURVI);
        // No match, so RequestSitDown waits the shorter time.
        hall().SetMatchID(-1);
        last().SetServerID(12);
        last().SetSceneRoomID(5);
        sessionEvents = session().AddEventHandler(this);
        logIn();

        // A request is noted before isSilent is looked at, so tests can see what was sent even
        // when no answer goes out.
        server.onMessage = [this](const localserver::FrameServer::Request& request) {
            const std::int16_t command = request.message.head.shMsgID;
            heard += (heard.empty() ? "" : " ") + std::to_string(command);
            lastBody.assign(request.message.body.begin(), request.message.body.end());
            lastHead = request.message.head;
            client = request.client;
            if (isSilent) return;
            // Without any answer, the client's system would hold back its next frame for a moment.
            const auto answer = answers.find(command);
            if (answer == answers.end()) return server.send(client, {{.shMsgID = 1}});
            server.reply(request, answer->second);
        };
        answers[15801] = loginReply(kPlayer, 1);
        answers[15812] = answers[15802] = Bytes(4);
    }
    // The hall belongs to the TestHall base, which is destroyed after this class's members.
    // Dropping it here ends it while the server and the clock still exist. The settings and the
    // host table are shared by all tests and are put back for the next one.
    ~RoomTest() override {
        tamboHall.reset();
        GetServerSettings() = {};
        host::use(nullptr);
    }

    CMainSvrProtocolManagerImp& session() const { return hall().part<CMainSvrProtocolManagerImp>(); }
    CMixGameRecon& last() const { return hall().part<CMixGameRecon>(); }

    // The player's number goes in twice, in the reply itself and in the detail unit, because the
    // session keeps both.
    static Bytes loginReply(std::int32_t player, std::int16_t status) {
        auto reply = std::make_unique<BexoGameSvr::CResponseLoginBXGPara>();
        reply->iPlayerID = player;
        auto& detail = addUnit(*reply, BexoGameSvr::ETLV_PLAYER_DETAIL).stPlayerDetailInfo;
        detail.construct();
        detail.iPlayerID = player;
        detail.nPlayerStatus = status;
        return messages::testing::packed(*reply);
    }

    // A failed ASSERT only leaves this helper, not the test that called it. Both texts are empty
    // afterwards, so a test starts with its own events.
    void enterRoom() {
        session().StartConnectToMainServer();
        steps();
        ASSERT_EQ(takeTold(), "connected entered reconnect2 ");
        ASSERT_EQ(takeHeard(), "7601 15801");
    }
    // Goes to the client of the latest request, so something must have been sent before, as
    // enterRoom does. Type 2 marks a notice; tests pass 0 to send the same body as something else.
    void notice(std::int16_t command, std::string hex, std::int16_t type = 2) {
        const Bytes body = messages::testing::bytes(std::move(hex));
        server.send(client, {{.shMsgID = command, .type = type}, body});
        steps();
    }

    // What happened since this was asked last.
    std::string takeTold() { return std::exchange(told, {}); }
    std::string takeHeard() { return std::exchange(heard, {}); }

    // One round moves the hall and then the server, without waiting. A request and its answer need
    // several rounds, hence the 30. Test time stands still meanwhile, so no timeout comes from
    // this alone.
    void steps(int count = 30) {
        while (count--) {
            if (tamboHall) hall().Update();
            server.Update(std::chrono::milliseconds(0));
        }
    }
    // Clock and timers move together, one second at a time, and frames travel in between. So what
    // a timer sets off in one second has arrived before the next begins.
    void pass(std::chrono::seconds time) {
        for (; time.count() > 0; --time) {
            clock += std::chrono::seconds(1);
            timers.advance(std::chrono::seconds(1));
            steps();
        }
    }

    // Entering the room goes on only because the listener asks for the router here.
    void OnConnectMainSvrSuccess(bool) override {
        told += "connected ";
        session().RequestBookRouter(last().GetUin(), last().GetServerID());
    }
    void OnConnectMainSvrFailed(int error, const std::string&) override { tell("failed", error); }
    void OnEnterRoomSuccess(const BexoGameSvr::CResponseLoginBXGPara&, bool inGame) override {
        told += inGame ? "in game " : "entered ";
    }
    void OnEnterRoomFailed(const BexoGameSvr::CResponseLoginBXGPara& reply,
                           const std::string& text) override {
        tell("refused", static_cast<int>(reply.dwResultID));
        shown += text;
    }
    void OnSitDownResult(const BexoGameSvr::CResponseSitDownBXGPara& reply) override {
        // The result is unsigned; as an int a failed one reads as -1, which gives the text seat-1.
        tell("seat", static_cast<int>(reply.dwResultID));
    }
    void OnStandUp(std::int16_t reason) override { tell("stood", reason); }
    void OnLeaveRoom(int result, int, const std::string&) override { tell("left", result); }
    void OnStartReconnect() override { told += "reconnecting "; }
    void OnEndReconnect(int) override { told += "in vain "; }
    void OnUploadLog() override { told += "upload "; }
    void OnReConnectInfo(eumReconnect state) override {
        tell("reconnect", static_cast<int>(state));
        // As the game does when there is no way back.
        if (state == eumReconnect::eEndRecon && isComingBack) session().LeaveRoom();
        // Set behind the check above, which needs the earlier state: the session is left only if
        // eEndRecon directly follows eStartRecon.
        isComingBack = state == eumReconnect::eStartRecon;
    }
    void OnUserList(Units others) override { tell("users", static_cast<int>(others.size())); }
    void OnGameMessage(BytesView data) override {
        told += "game(" + std::string(data.begin(), data.end()) + ") ";
    }
    void OnRoomEvent(const BexoGameSvr::TGameEvent& event) override { tell("event", event.iEventID); }
    void OnTableNotifyEvent(const tagNotifyGameEventParam& notice) override {
        told += "table" + std::to_string(notice.shLeadValue) + "(";
        // The comma follows each event, even one without data, so a single empty event shows as
        // (,) and none as ().
        for (const auto& event : notice.events) (told.append(event.data.begin(), event.data.end()) += ",");
        told += ") ";
    }
    void OnTalkOnTable(const BexoGameSvr::CNotifyTableMsgsParaBXG& talk) override {
        tell("talk", talk.nMsgLength);
    }
    void OnTimerOut(std::uint32_t command, std::int32_t) override {
        tell("timeout", static_cast<int>(command));
    }

    // Each entry ends with a space, which the expected texts have to include; heard has spaces
    // only between its commands.
    void tell(const std::string& what, int number) { told += what + std::to_string(number) + " "; }

    using TestHall::account, TestHall::hall, TestHall::logIn, TestHall::tamboHall, TestHall::timers;
    clocks::TestClock clock;
    // Knows a key for the test account alone; any other number gets none.
    GatewayStub server{
        [this](std::uint32_t uin) { return uin == account.uin ? std::optional(account.key) : std::nullopt; }};
    // A command that is missing here is still heard, but gets only the message with number 1 back,
    // so its request stays open.
    std::map<std::int16_t, Bytes> answers;  // by command
    bool isSilent = false;
    bool isComingBack = false;
    std::string heard;  // commands
    _tagMsgHead lastHead;
    Bytes lastBody;
    int client = -1;
    std::string told;
    std::string shown;  // to the player, when he was refused
    hall::Subscription sessionEvents;
};

}  // namespace SorvGame
