// A hall without a game that plays on a local server: for tests, and for `./play --login`.
//
//     LocalServer server;
//     LocalHall hall(server);
//     hall.logIn("lurvi-ming");
//     hall.stepUntil([&] { return hall.isLoggedIn(); });
//
// `told` holds what the hall has told the game so far, a word each. Time stands still until
// `hall.timers.advance(5s)`.
#pragma once

#include "hall/community/CommunityLink.h"
#include "hall/core/login/ResponseZankInfoPara.h"
#include "hall/core/modules/MainSvrProtocolManager.h"
#include "hall/core/reconnect/MixGameRecon.h"
#include "hall/core/servers/MixDataManagerImp.h"
#include "hall/protocol/GameProxyImp.h"
#include "hall/protocol/TestHall.h"
#include "hall/web/HttpsClient.h"
#include "hall/web/WebSettings.h"
#include "host/FunctionTable.h"
#include "localserver/LocalServer.h"
#include "messages/room/BexoGameSvr.h"

namespace localserver {

class LocalHall : public SorvGame::TestHall, protected SorvGame::ITamboHallEventToGame {
public:
    explicit LocalHall(LocalServer& server) : server_(server) {
        using namespace SorvGame;
        server.install(folder);
        host::use(phone());
        GetWebSettings().productionBase = GetWebSettings().testBase = server.web.address();
        GetWebSettings().trustedCertificates = folder / LocalServer::kCertificate;
        SetClientHttpsRequestHook([this](auto request, auto answer) { web_.send(request, answer); });
        account.uin = 0;
        account.signature.clear();
        account.key = {};

        AddCreator<CMixDataManagerImp>();
        AddCreator<CMixGameRecon>();
        AddCreator<CGameHallProtocolManagerImp>();
        AddCreator<CGameProxyImp>();
        addStandIn<NoRoomSession>(eumMODULEID::MainSvrProtocolManager);
        addStandIn<ITamboObject>(eumMODULEID::GameMessageDispatcher);
        addStandIn<ITamboObject>(eumMODULEID::HallUserDetailInfoManager);
        hall().SetServerType(SERVER_ANDROID);
        if (!hall().Initialize(87, &timers)) throw std::runtime_error("the hall does not start");
        hall().SetPublicKeyPath((folder / LocalServer::kPublicKey).string());
        hallEvents = hall().AddHallEvent(this);
    }
    ~LocalHall() override {
        SorvGame::ReleaseTamboHall();
        SorvGame::SetClientHttpsRequestHook(nullptr);
        SorvGame::GetWebSettings() = {};
        host::use(nullptr);
        std::filesystem::remove_all(folder);
    }

    static SorvGame::CTamboHallImp& hall() { return SorvGame::GetTamboHallInstance(); }
    static SorvGame::CGameLogin& login() { return hall().part<SorvGame::CGameLogin>(); }
    static SorvGame::CGameHallProtocolManagerImp& community() {
        return *SorvGame::FindHallModule<SorvGame::CGameHallProtocolManagerImp>();
    }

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
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(5);
        while (std::chrono::steady_clock::now() < end) {
            if (done()) return true;
            step();
        }
        return false;
    }

    const std::filesystem::path folder = makeFolder();  // the phone's, with all that the hall saves
    std::string told;

protected:
    hall::Subscription hallEvents;

private:
    struct NoRoomSession final : SorvGame::IMainSvrProtocolManager {
        void Release() override {}
        void StopSayHelloTimerTruely() override {}
        void SetGameVersionString(const std::string&) override {}
        std::uint32_t GetGameVersion() const override { return 0; }
        std::uint32_t GetPlayerID() const override { return 0xFFFFFFFF; }
        const BexoGameSvr::TPlayerDetailInfoBXG& getPlayerDetailInfo() const override { return nobody; }
        std::int32_t GetRoomCharge() const override { return 0; }
        BexoGameSvr::TPlayerDetailInfoBXG nobody;
    };

    template <class Module>
    static void addStandIn(SorvGame::eumMODULEID id) {
        if (!SorvGame::HasCreator(id)) SorvGame::AddCreator(id, [] { return std::make_unique<Module>(); });
    }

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
    SorvGame::HttpsClient web_;
};

}  // namespace localserver
