/*
 * Runs a hall against a clock moved by hand, and over a loopback link where a frame is needed.
 * Session is a small part that turns its ticks and received frames into pings for the sinks. Sink
 * writes what it hears into one string, so comparing that string checks the order and the number
 * of calls at once. A sink's reaction runs inside the hall's call, which lets a test change the
 * listeners or end the hall from there.
 */
#include "hall/core/TamboHall.h"

#include <filesystem>
#include <fstream>

#include "hall/core/TestHall.h"
#include "hall/core/net/LoopbackPeer.h"
#include "hall/core/net/NetManagerImp.h"
#include "hall/core/texts/TamboResManager.h"
#include "host/FunctionTable.h"
#include "host/Host.h"

namespace SorvGame {
namespace {

using namespace std::chrono_literals;

// The least a session does: one link, one timer, and word to the game of both.
class Session final : public HallPart, INetEvent {
public:
    explicit Session(CTamboHallImp& hall)
        : hall_(hall), connection_(hall.part<CNetManagerImp>().GetFreeConnection(LinkKind::Framed)) {
        heard_.push_back(hall.part<CNetManagerImp>().AddEventHandler(this));
        tick_.every(1s, [this] { tell(1); });
    }
    void connect(std::uint16_t port) {
        connection_->Initialize("127.0.0.1", port);
        connection_->NBConnectToServer();
    }
    void tell(int what) {
        hall_.tell(&ITamboHallEventToGame::OnResponsePing, what);
        ++told_;  // the session must still be there, whatever the game did
    }

private:
    void OnReceveData(ITCPConnection&, std::span<const std::uint8_t> frame) override {
        tell(static_cast<int>(frame.size()));
    }
    CTamboHallImp& hall_;
    ConnectionPtr connection_;
    Timer tick_;
    int told_ = 0;
};

struct Sink : ITamboHallEventToGame {
    explicit Sink(std::string& heard, std::string name = "") : heard(heard), name(std::move(name)) {}
    void heardFrom(CTamboHallImp& hall) { subscription = hall.AddHallEvent(this); }
    void OnResponsePing(int what) override {
        heard += name + std::to_string(what) + " ";
        if (reaction) reaction();
    }
    void OnNetworkChanged(int, int) override { heard += "network "; }
    std::string& heard;
    std::string name;
    std::function<void()> reaction;
    hall::Subscription subscription;
};

class TamboHallTest : public testing::Test, protected TestHall {
protected:
    // The base class has already made the hall here; on teardown the sink goes first, then the
    // hall.
    TamboHallTest() { sink.heardFrom(hall()); }
    Session& session() const { return hall().part<Session>(); }

    std::string heard;
    Sink sink{heard};
};

TEST_F(TamboHallTest, ThereIsOneUntilItsOwnerGoes) {
    EXPECT_EQ(GetTamboHallInstance(), &hall());
    EXPECT_THROW(MakeTamboHall(87, timers), std::logic_error);
    session();
    timers.advance(1s);
    EXPECT_EQ(heard, "1 ");
    tamboHall.reset();
    EXPECT_EQ(GetTamboHallInstance(), nullptr);
    EXPECT_TRUE(timers.isIdle());

    tamboHall = MakeTamboHall(87, timers);
    session();
    // The new hall starts without this sink, and session() makes another Session, whose tick finds
    // no listener.
    timers.advance(1s);
    EXPECT_EQ(heard, "1 ") << "nobody listens to the next one";
}

TEST_F(TamboHallTest, SinksMayLeaveAndComeBackWhileTheyAreCalled) {
    Sink first{heard, "a"}, second{heard, "b"}, third{heard, "c"};
    sink.subscription = {};
    first.heardFrom(hall());
    second.heardFrom(hall());
    first.reaction = [&] {
        first.subscription = {};
        // The list goes from a, b to b, a, c. Whoever joins during a round waits for the next, so
        // a is not called twice and c not at all.
        first.heardFrom(hall());
        third.heardFrom(hall());
    };
    session().tell(1);
    EXPECT_EQ(heard, "a1 b1 ");
    heard.clear();
    // This round runs b, then a, which removes c before its turn.
    first.reaction = [&] { third.subscription = {}; };
    session().tell(2);
    EXPECT_EQ(heard, "b2 a2 ");
}

TEST_F(TamboHallTest, TheGameMayEndTheHallInsideAnyCall) {
    LoopbackPeer server;
    session().connect(server.port());
    sink.reaction = [this] { tamboHall.reset(); };
    while (!server.accept()) hall().Update();
    // The length 0, 4 counts its own two bytes and the two letters, and Session gets the whole
    // frame, hence the 4 below.
    const std::uint8_t frame[] = {0, 4, 'h', 'i'};
    server.write(frame);
    while (tamboHall) hall().Update();
    EXPECT_EQ(heard, "4 ");

    tamboHall = MakeTamboHall(87, timers);
    sink.heardFrom(hall());
    session();
    // Five seconds have room for five ticks, but the first one ends the hall through the reaction
    // that is still set, so a single 1 is added.
    timers.advance(5s);
    EXPECT_EQ(heard, "4 1 ");
    EXPECT_TRUE(timers.isIdle());
}

struct Moments : HallPart {
    explicit Moments(CTamboHallImp& hall) { hall.part<Session>(); }
    ~Moments() override { told += "gone "; }
    void endLogin() override { told += "login "; }
    void exit() override { told += "exit "; }
    // Does not call endLogin as the base class does, so the end adds no "login".
    void end() override { told += "end "; }
    void networkChanged(int, int) override { told += "network "; }
    // Static, so that it can be read after the part is destroyed.
    static inline std::string told;
};

TEST_F(TamboHallTest, PartsHearOfTheMomentsTheyShare) {
    auto changeNetwork = [](int code) {
        host::deliver("com/zankgame/SorvSDK/ApnHelper", "ChangeNetworkInfo", code);
    };
    changeNetwork(0);
    hall().Update();
    heard.clear();
    EXPECT_EQ(&hall().part<Moments>(), &hall().part<Moments>());
    hall().CancelLoginProcess();
    hall().Exit();
    // The first "login" is from CancelLoginProcess; Exit adds "login" and "exit".
    EXPECT_EQ(std::exchange(Moments::told, ""), "login login exit ");
    changeNetwork(8);
    hall().Update();
    EXPECT_EQ(std::exchange(Moments::told, ""), "network ");
    EXPECT_EQ(heard, "network ");
    tamboHall.reset();
    // No Update follows the reset: the part is expected to be gone as soon as it returns.
    EXPECT_EQ(std::exchange(Moments::told, ""), "end gone ");
}

TEST_F(TamboHallTest, TextsShowValuesAsTheyAre) {
    const auto root =
        std::filesystem::temp_directory_path() / ("zozuv-hall-test-" + std::to_string(getpid()));
    auto phone = std::make_shared<host::FunctionTable>();
    phone->add("com/zankgame/SorvSDK/SorvHelper", "GetRootPath", [&] { return root.string(); });
    host::use(phone);
    std::filesystem::create_directories(root / "files/ZelSDKConfig");
    std::ofstream(root / "files/ZelSDKConfig/string.xml")
        << R"(<TAMBO><String><T id="5" str="$@1s$: $@2d$"/></String></TAMBO>)";
    const auto& texts = hall().part<CTamboResManagerImp>();
    // The first value looks like a placeholder itself, and must come out unreplaced.
    EXPECT_EQ(texts.GetTamboHallStringByFormat(5, {"$@3n$", 12}), "$@3n$: 12");
    EXPECT_EQ(texts.GetTamboHallStringByFormat(6), "");
    // The table's function refers to the local root, so the host must let go of it before the test
    // returns.
    host::use(nullptr);
    std::filesystem::remove_all(root);
}

}  // namespace
}  // namespace SorvGame
