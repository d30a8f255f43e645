// A hall without a game that plays on a local server: for tests, and for `./play --login`.
//
//     LocalServer server;
//     LocalHall hall(server);
//     hall.logIn("lurvi-ming");
//     hall.stepUntil([&] { return hall.isLoggedIn(); });
//
// `told` holds what the hall has told the game so far, a word each. Time stands still until
// `hall.timers.advance(5s)`.
//
// The phone below it can be had alone, for a game that starts a hall of its own.
#pragma once

#include "hall/community/CommunityLink.h"
#include "hall/core/TestHall.h"
#include "hall/core/TestWait.h"
#include "hall/core/login/ResponseZankInfoPara.h"
#include "hall/web/HttpsClient.h"
#include "hall/web/WebSettings.h"
#include "localserver/LocalServer.h"

namespace localserver {

// Its folder, with all that a hall saves, and its way to the local web services.
class LocalPhone {
public:
    explicit LocalPhone(LocalServer& server);
    LocalPhone(const LocalPhone&) = delete;
    LocalPhone& operator=(const LocalPhone&) = delete;
    ~LocalPhone();

    std::string publicKey() const { return folder / LocalServer::kPublicKey; }

    const std::filesystem::path folder;

protected:
    SorvGame::HttpsClient web_;
};

class LocalHall : public LocalPhone, public SorvGame::TestHall, protected SorvGame::ITamboHallEventToGame {
public:
    explicit LocalHall(LocalServer& server);
    ~LocalHall() override;

    SorvGame::CGameLogin& login() const { return hall().part<SorvGame::CGameLogin>(); }
    SorvGame::CGameHallProtocolManagerImp& community() const {
        return hall().part<SorvGame::CGameHallProtocolManagerImp>();
    }

    using TestHall::logIn;
    void logIn(const Player& player, SorvGame::LOGINTYPE type);
    void logIn(std::string_view openId);
    bool isLoggedIn() const { return told.find("end ") != told.npos; }

    void step();
    template <class Done>
    bool stepUntil(Done done) {  // for some seconds at most
        return hall::waitFor(done, [this] { step(); });
    }

    std::string told;

protected:
    void settle();  // what a new hall must know

private:
    void tell(const std::string& word);
    void OnLoginStage(SorvGame::LOGIN_STAGE stage, bool ok) override;
    void OnGetPlayerInfo(int code, std::span<const SorvGame::_ResponseZankInfoPara>, int) override;
    void OnLirraSvrConnectSuccess() override { tell("connected"); }
    void OnGetStuffSuccess() override { tell("ready"); }
    void OnGameLoginEnd() override { tell("end"); }
    void OnConnectRetry(SorvGame::eumCONNTYPE, int) override { tell("retry"); }
    void OnConnectFailed(SorvGame::eumCONNTYPE) override { tell("unreachable"); }
    void OnConnDisconnect(SorvGame::eumCONNTYPE) override { tell("lost"); }

    LocalServer& server_;
    hall::Subscription hallEvents_;
};

}  // namespace localserver
