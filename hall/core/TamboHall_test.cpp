#include "hall/core/TamboHall.h"

#include <filesystem>
#include <fstream>

#include "hall/core/login/ZankLoginInfo.h"
#include "hall/core/modules/GameHallProtocolManager.h"
#include "hall/core/modules/GameProxy.h"
#include "hall/core/modules/MainSvrProtocolManager.h"
#include "hall/core/modules/MixGameRecon.h"
#include "hall/core/net/LoopbackPeer.h"
#include "hall/core/net/NetManager.h"
#include "hall/core/texts/TamboResManager.h"
#include "hall/core/timers/ManualTimerManager.h"
#include "host/FunctionTable.h"
#include "host/Host.h"

namespace SorvGame {
namespace {

using namespace std::chrono_literals;

// The least a community session does: one link, one timer, and word to the game when a frame comes.
class Session final : public IGameHallProtocolManager, INetEvent {
public:
    bool Initialize() override {
        network_ = FindHallModule<INetManager>();
        networkEvents_ = network_->AddEventHandler(this);
        connection_ = network_->GetFreeConnection(LinkKind::Framed);
        tick_.every(1s, [] { CallGameUICmd(GAMEUICMD_ERROR_TEXT, "tick"); });
        return true;
    }
    void Unitialize() override {
        tick_.stop();
        connection_.reset();
        networkEvents_ = {};
    }
    void Release() override { connection_->Close(); }
    void connect(std::uint16_t port) {
        connection_->Initialize("127.0.0.1", port);
        connection_->NBConnectToServer();
    }

private:
    void OnReceveData(ITCPConnection&, std::span<const std::uint8_t>) override {
        CallGameUICmd(GAMEUICMD_ERROR_TEXT, "frame");
        ++framesDone_;  // the session must still be there, whatever the game did
    }
    INetManager* network_ = nullptr;
    ConnectionPtr connection_;
    hall::Subscription networkEvents_;
    Timer tick_;
    int framesDone_ = 0;
};

class Room final : public IMainSvrProtocolManager {
    void Release() override {}
    void StopSayHelloTimerTruely() override {}
    void SetGameVersionString(const std::string&) override {}
    std::uint32_t GetGameVersion() const override { return 1; }
    std::uint32_t GetPlayerID() const override { return 300; }
    const BexoGameSvr::TPlayerDetailInfoBXG& getPlayerDetailInfo() const override { std::abort(); }
    std::int32_t GetRoomCharge() const override { return 5; }
};

class Proxy final : public IGameProxy {
    void SetIGamePtr(ITamboGame*) override {}
    ITamboGameSite* GetGameSite() override { return nullptr; }
};

class Recon final : public IMixGameRecon {
    void SetGameID(std::int16_t) override {}
    std::uint16_t GetServerID() const override { return 7; }
    std::uint32_t GetSceneID() const override { return 87; }
    std::uint16_t GetSceneRoomID() const override { return 9; }
};

struct Sink : ITamboHallEventToGame {
    explicit Sink(std::string& heard, std::string name = "") : heard(heard), name(std::move(name)) {}
    void OnCallGameUICmd(eumCALLGAMEUICMD, std::string_view text) override {
        heard += name + std::string(text) + " ";
        if (reaction) reaction();
    }
    void OnNetworkChanged(int, int) override { heard += "network "; }
    void heardFrom(CTamboHallImp& hall) { subscription = hall.AddHallEvent(this); }
    std::string& heard;
    std::string name;
    std::function<void()> reaction;
    hall::Subscription subscription;
};

class TamboHallTest : public testing::Test {
protected:
    TamboHallTest() {
        auto phone = std::make_shared<host::FunctionTable>();
        phone->add("com/zankgame/SorvSDK/SorvHelper", "GetRootPath", [this] { return root.string(); });
        host::use(phone);
        AddCreator<Session>();
        AddCreator<Room>();
        AddCreator<Proxy>();
        AddCreator<Recon>();
        for (auto id : {eumMODULEID::MixDataManager, eumMODULEID::GameMessageDispatcher,
                        eumMODULEID::HallUserDetailInfoManager})
            AddCreator(id, [] { return std::make_unique<ITamboObject>(); });
    }
    ~TamboHallTest() override {
        ReleaseTamboHall();
        ForgetHallModules();
        host::use(nullptr);
        std::filesystem::remove_all(root);
    }

    CTamboHallImp& start() {
        auto& hall = GetTamboHallInstance();
        EXPECT_TRUE(hall.Initialize(87, &timers));
        sink.heardFrom(hall);
        return hall;
    }

    const std::filesystem::path root =
        std::filesystem::temp_directory_path() / ("zozuv-hall-test-" + std::to_string(getpid()));
    ManualTimerManager timers;
    std::string heard;
    Sink sink{heard};
};

TEST_F(TamboHallTest, LivesTwiceAndLeavesNoTimerBehind) {
    for (int life = 0; life < 2; ++life) {
        auto& hall = start();
        hall.Update();
        timers.advance(1s);
        EXPECT_EQ(heard, "tick ");
        heard.clear();
        EXPECT_EQ(hall.GetPlayerID(), 300u);
        ReleaseTamboHall();
        EXPECT_TRUE(timers.isIdle());
        timers.advance(10s);
        EXPECT_EQ(heard, "");
    }
}

TEST_F(TamboHallTest, LateWordsMakeNoNewHall) {
    start();
    ReleaseTamboHall();
    CallGameUICmd(GAMEUICMD_ERROR_TEXT, "late");
    EXPECT_EQ(FindTamboHall(), nullptr);
    EXPECT_EQ(heard, "");
}

TEST_F(TamboHallTest, WithoutModulesAnswersAreNeutral) {
    ForgetHallModules();
    auto& hall = GetTamboHallInstance();
    EXPECT_FALSE(hall.Initialize(87, &timers)) << "most modules are missing";
    EXPECT_EQ(hall.GetPlayerID(), 0xFFFFFFFF);
    EXPECT_EQ(hall.GetServerID(), 0xFFFF);
    EXPECT_EQ(hall.getPlayerDetailInfo(), nullptr);
    EXPECT_EQ(hall.GetGameSite(), nullptr);
    hall.Update();
    hall.Exit();
}

TEST_F(TamboHallTest, SinksMayLeaveAndComeBackWhileTheyAreCalled) {
    auto& hall = start();
    Sink first{heard, "1"}, second{heard, "2"}, third{heard, "3"};
    sink.subscription = {};
    first.heardFrom(hall);
    second.heardFrom(hall);
    first.reaction = [&] {
        first.subscription = {};
        first.heardFrom(hall);
        third.heardFrom(hall);
    };
    CallGameUICmd(GAMEUICMD_ERROR_TEXT, "x");
    EXPECT_EQ(heard, "1x 2x ");
    heard.clear();
    first.reaction = [&] { third.subscription = {}; };
    CallGameUICmd(GAMEUICMD_ERROR_TEXT, "y");
    EXPECT_EQ(heard, "2y 1y ");
}

TEST_F(TamboHallTest, TheGameMayEndTheHallInsideAnyCall) {
    LoopbackPeer server;
    start();
    static_cast<Session*>(FindHallModule<IGameHallProtocolManager>())->connect(server.port());
    sink.reaction = [] { ReleaseTamboHall(); };
    while (!server.accept()) FindTamboHall()->Update();
    const std::uint8_t frame[] = {0, 4, 'h', 'i'};
    server.write(frame);
    while (FindTamboHall()) FindTamboHall()->Update();
    EXPECT_EQ(heard, "frame ");

    start();
    timers.advance(5s);
    EXPECT_EQ(heard, "frame tick ");
    EXPECT_TRUE(timers.isIdle());
}

class Counter : public HallPart {
public:
    explicit Counter(CTamboHallImp& hall) : hall(hall) { ++living; }
    ~Counter() override { --living; }
    void endLogin() override { moments += "login "; }
    void exit() override { moments += "exit "; }
    void end() override { moments += hall.GetServerID() == 7 ? "end " : "late "; }
    void networkChanged(int, int) override { moments += "network "; }

    CTamboHallImp& hall;
    static inline int living = 0;
    static inline std::string moments;
};

TEST_F(TamboHallTest, PartsHearOfTheMomentsTheyShare) {
    auto changeNetwork = [](int code) {
        host::deliver("com/zankgame/SorvSDK/ApnHelper", "ChangeNetworkInfo", code);
    };
    changeNetwork(0);
    auto& hall = start();
    EXPECT_EQ(&hall.part<Counter>(), &hall.part<Counter>());
    hall.CancelLoginProcess();
    hall.Exit();
    EXPECT_EQ(std::exchange(Counter::moments, ""), "login login exit ");
    changeNetwork(8);
    hall.Update();
    EXPECT_EQ(std::exchange(Counter::moments, ""), "network ");
    EXPECT_EQ(heard, "network ");
    ReleaseTamboHall();
    EXPECT_EQ(std::exchange(Counter::moments, ""), "login end ");
    EXPECT_EQ(Counter::living, 0);
}

TEST_F(TamboHallTest, TextsShowValuesAsTheyAre) {
    const auto folder = root / "files/ZelSDKConfig";
    std::filesystem::create_directories(folder);
    std::ofstream(folder / "string.xml")
        << R"(<TAMBO><String><T id="5" str="$@1s$: $@2d$"/></String></TAMBO>)";
    start();
    EXPECT_EQ(GetTamboHallStringByFormat(5, {"$@3n$", 12}), "$@3n$: 12");
    EXPECT_EQ(GetTamboHallStringByFormat(6, {}), "");
}

}  // namespace
}  // namespace SorvGame
