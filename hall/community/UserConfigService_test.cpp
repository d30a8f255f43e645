#include "hall/community/UserConfigService.h"

#include <gmock/gmock.h>

#include "base/WholeFile.h"
#include "hall/platform/device/DeviceInfo.h"
#include "hall/protocol/DecodeHelper.h"
#include "localserver/testing/LocalHall.h"
#include "messages/testing/Bytes.h"

namespace SorvGame {
namespace {

using namespace std::chrono_literals;
using messages::testing::bytes;
using testing::ElementsAre;

constexpr std::int16_t kLogin = 14700, kLogout = 14701, kHello = 14702, kConfig = 14703;

class UserConfigServiceTest : public testing::Test {
protected:
    UserConfigServiceTest() {
        CDeviceInfo::GetInstance()->SetGameVersionString("1.46.2.0");
        auto& frames = server.community.frames;
        frames.onMessage = [this, take = frames.onMessage](const localserver::FrameServer::Request& request) {
            const auto& message = request.message;
            client = request.client;
            if (message.head.service != 147) return take(request);
            EXPECT_EQ(message.head.type, 2);
            heard.push_back(message.head.shMsgID);
            body.assign(message.body.begin(), message.body.end());
            bodies[message.head.shMsgID] = body;
        };
    }

    void logIn() {
        hall->logIn("lurvi-ming");
        ASSERT_TRUE(hall->stepUntil([&] { return heard.size() == 2; }));
    }
    void steps() {
        for (int i = 0; i < 30; ++i) hall->step();
    }
    void pass(std::chrono::seconds time) {
        constexpr std::chrono::seconds kStep{10};  // or answers would stay away for long
        for (; time > kStep; time -= kStep) {
            hall->timers.advance(kStep);
            steps();
        }
        hall->timers.advance(time);
        steps();
    }
    std::vector<std::int16_t> takeHeard() { return std::exchange(heard, {}); }

    void configure(const std::string& text, std::uint8_t digest) {
        CEncodeHelper out;
        out.EncodeBuffer(Bytes(16, digest));
        out.EncodeString(text);
        server.community.frames.send(client, {{.shMsgID = kConfig, .type = 2}, out.bytes()});
        steps();
    }
    static std::string config(const std::string& interval) {
        return "<TAMBO><Log><Level>Info</Level><HelloInterval>" + interval + "</HelloInterval></Log></TAMBO>";
    }
    // What the server hears that the client has, with a hello.
    int digestInHello() {
        body.clear();
        pass(120s);
        return body.size() > 16 ? body[16] : -1;
    }

    localserver::LocalServer server;
    std::optional<localserver::LocalHall> hall{server};
    int client = -1;
    std::vector<std::int16_t> heard;
    std::map<std::int16_t, Bytes> bodies;
    Bytes body;  // the last one
};

// The fields of a message, by type, in their order.
std::string fieldsOf(BytesView list) {
    std::string fields;
    CDecodeHelper in(list);
    while (!in.rest().empty()) {
        fields += std::to_string(in.DecodeInt16()) + "=";
        const BytesView value = in.DecodeBuffer(in.DecodeInt16());
        const bool isNumber = value.size() == 4 && value[0] == 0;
        fields +=
            isNumber ? std::to_string(value[2] << 8 | value[3]) : std::string(value.begin(), value.end());
        fields += " ";
    }
    EXPECT_TRUE(in.isComplete());
    return fields;
}

TEST_F(UserConfigServiceTest, ReportsThePlayerAndHisDevice) {
    hall->hall().SetChannelID(0);
    hall->hall().setPlayerLvl(7);
    hall->hall().setFriendCount(3);
    logIn();
    EXPECT_THAT(takeHeard(), ElementsAre(kLogin, kHello));

    const std::string head = "00002711 00000001 0057 0040 00000000" + std::string(32, '0');
    const std::size_t headSize = 32;
    const Bytes& login = bodies[kLogin];
    ASSERT_GT(login.size(), headSize + 6);
    EXPECT_EQ(Bytes(login.begin(), login.begin() + headSize), bytes(head));
    EXPECT_EQ(login[32] << 8 | login[33], login.size() - headSize - 6);
    EXPECT_EQ(Bytes(login.end() - 4, login.end()), bytes("00000000"));
    EXPECT_EQ(fieldsOf(BytesView(login).subspan(34, login.size() - 38)),
              "1=1 2=lurvi-ming 4=1.46.2.0 7=Unknown 8=Wifi 11=1 12=0 18=00000000000001 3=3 19=7 "
              "25=lurvi-token-ming ");
    EXPECT_EQ(bodies[kHello], bytes(head + "00000000 000E 0002 000A 6C757276692D6D696E67"));

    hall->hall().Exit();
    steps();
    EXPECT_THAT(takeHeard(), ElementsAre(kLogout));
    EXPECT_EQ(bodies[kLogout],
              bytes(head + "001E 0002 000A 6C757276692D6D696E67 0013 0004 00000007 0003 0004 00000003 "
                           "00000000"));
    pass(600s);
    EXPECT_TRUE(heard.empty()) << "nobody is there";
}

TEST_F(UserConfigServiceTest, SaysHelloAsOftenAsItIsTold) {
    logIn();
    takeHeard();
    pass(119s);
    EXPECT_TRUE(heard.empty());
    pass(1s);
    EXPECT_THAT(takeHeard(), ElementsAre(kHello));

    configure(config("60000"), 1);
    EXPECT_THAT(takeHeard(), ElementsAre(kHello)) << "at once, and from now on each minute";
    pass(60s);
    EXPECT_THAT(takeHeard(), ElementsAre(kHello));
    configure(config("60000"), 2);
    configure(config("999"), 3);
    configure(config("-1"), 4);
    EXPECT_TRUE(heard.empty()) << "nothing new, or nothing that can be";
    pass(60s);
    EXPECT_THAT(takeHeard(), ElementsAre(kHello));

    configure(config("0"), 5);
    pass(600s);
    EXPECT_TRUE(heard.empty());
    configure(config("60000"), 6);
    EXPECT_THAT(takeHeard(), ElementsAre(kHello));
    hall->tamboHall.reset();
    EXPECT_TRUE(hall->timers.isIdle());
}

TEST_F(UserConfigServiceTest, OnlyATextThatItTakesCounts) {
    logIn();
    EXPECT_EQ(digestInHello(), 0);
    configure(config("120000"), 7);
    EXPECT_EQ(digestInHello(), 7);
    const auto text = [&] { return base::readFile(hall->folder / "UserConfig.xml"); };
    EXPECT_EQ(text(), config("120000"));

    for (const char* refused :
         {"", "no xml", "<TAMBO><Log><HelloInterval>5000</HelloInterval></Log></TAMBO>"}) {
        configure(refused, 9);
        EXPECT_EQ(digestInHello(), 7) << refused;
        EXPECT_EQ(text(), config("120000")) << refused;
    }

    hall->hall().Exit();
    steps();
    CBaseProtocolHandlerImp link(hall->hall());
    EXPECT_EQ(CUserConfigService(hall->hall(), link).config().logLevel, "Info") << "after a restart";
    base::replaceFile(hall->folder / "UserConfig.xml", "damaged");
    EXPECT_EQ(CUserConfigService(hall->hall(), link).config().logLevel, "Off");
}

}  // namespace
}  // namespace SorvGame
