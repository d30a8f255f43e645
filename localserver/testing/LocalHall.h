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
#include "host/FunctionTable.h"
#include "localserver/LocalServer.h"

namespace localserver {

// Its folder, with all that a hall saves, and its way to the local web services.
class LocalPhone {
public:
    explicit LocalPhone(LocalServer& server) {
        using namespace SorvGame;
        server.install(folder);
        host::use(phone());
        GetWebSettings().productionBase = GetWebSettings().testBase = server.web.address();
        GetWebSettings().trustedCertificates = folder / LocalServer::kCertificate;
        SetClientHttpsRequestHook([this](auto request, auto answer) { web_.send(request, answer); });
    }
    LocalPhone(const LocalPhone&) = delete;
    LocalPhone& operator=(const LocalPhone&) = delete;
    ~LocalPhone() {
        SorvGame::SetClientHttpsRequestHook(nullptr);
        SorvGame::GetWebSettings() = {};
        host::use(nullptr);
        std::filesystem::remove_all(folder);
    }

    std::string publicKey() const { return folder / LocalServer::kPublicKey; }

    const std::filesystem::path folder = makeFolder();

protected:
    SorvGame::HttpsClient web_;

private:
    static std::filesystem::path makeFolder() {
        std::string path = (std::filesystem::temp_directory_path() / "zozuv-hall-XXXXXX").string();
        if (!::mkdtemp(path.data())) throw std::system_error(errno, std::generic_category(), path);
        return path;
    }

    std::shared_ptr<host::FunctionTable> phone() const {
        constexpr std::string_view kHelper = "com/zankgame/SorvSDK/SorvHelper";
        auto phone = std::make_shared<host::FunctionTable>();
        for (const char* name : {"GetSaveFilePath", "GetRootPath"})
            phone->add(kHelper, name, [path = folder.string()] { return path; });
        phone->add(kHelper, "GetAPNType", [] { return std::int32_t(8); });
        return phone;
    }
};

class LocalHall : public LocalPhone, public SorvGame::TestHall, protected SorvGame::ITamboHallEventToGame {
public:
    explicit LocalHall(LocalServer& server) : LocalPhone(server), server_(server) {
        account.uin = 0;
        account.signature.clear();
        account.key = {};
        hall().SetServerType(SorvGame::SERVER_ANDROID);
        hall().part<SorvGame::CCommunityLink>();
        settle();
    }

    SorvGame::CGameLogin& login() const { return hall().part<SorvGame::CGameLogin>(); }
    SorvGame::CGameHallProtocolManagerImp& community() const {
        return hall().part<SorvGame::CGameHallProtocolManagerImp>();
    }

    using TestHall::logIn;
    void logIn(const Player& player, SorvGame::LOGINTYPE type) {
        login().SetLoginInfo(player.openId, player.token, type);
        login().GameLoginBegin();
    }
    void logIn(std::string_view openId) {
        const auto player = std::ranges::find(server_.world.players, openId, &Player::openId);
        if (player == server_.world.players.end()) throw std::runtime_error("no such account");
        logIn(*player, player->family == Family::Zank ? SorvGame::LOGINTYPE_ZANK : SorvGame::LOGINTYPE_LURVI);
    }
    bool isLoggedIn() const { return told.find("end ") != told.npos; }

    void step() {
        web_.step();
        hall().Update();
        server_.Update(std::chrono::milliseconds(0));
    }
    template <class Done>
    bool stepUntil(Done done) {  // for some seconds at most
        return hall::waitFor(done, [this] { step(); });
    }

    std::string told;

protected:
    // What a new hall must know.
    void settle() {
        hall().SetPublicKeyPath(publicKey());
        hall().SetZankSelfInfo(&account);
        hallEvents_ = hall().AddHallEvent(this);
    }

private:
    void tell(const std::string& word) { told += word + " "; }
    void OnLoginStage(SorvGame::LOGIN_STAGE stage, bool ok) override {
        tell("stage" + std::to_string(stage) + (ok ? "" : "-failed"));
    }
    void OnGetPlayerInfo(int code, std::span<const SorvGame::_ResponseZankInfoPara>, int) override {
        tell("profile" + std::to_string(code));
    }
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
