#include "hall/community/StuffProtocolAdapterImp.h"

#include <gmock/gmock.h>

#include "base/WholeFile.h"
#include "hall/core/servers/MixDataManagerImp.h"
#include "hall/platform/compress/Compresser.h"
#include "hall/platform/crypto/Digest.h"
#include "hall/protocol/EncodeHelper.h"
#include "localserver/testing/LocalHall.h"

namespace SorvGame {
namespace {

using testing::ElementsAre;

class StuffTest : public testing::Test, ITamboHallEventToGame {
protected:
    StuffTest() {
        hall.logIn("lurvi-ming");
        EXPECT_TRUE(hall.stepUntil([&] { return hall.isLoggedIn() && server.community.hasHeard(361); }));
        auto& frames = server.community.frames;
        frames.onMessage = [this,
                            answer = frames.onMessage](const localserver::FrameServer::Request& request) {
            constexpr std::size_t kFile = 20;  // where it begins
            client = request.client;
            const BytesView file = request.message.body.subspan(kFile);
            const int id = file[0] << 8 | file[1];
            const BytesView digest = file.subspan(id == 35 ? 18 : 14, 16);
            digests.emplace_back(digest.begin(), digest.end());
            answer(request);
        };
    }

    CStuffProtocolAdapterImp& files() const { return hall.hall().part<CStuffProtocolAdapterImp>(); }
    std::optional<std::string> saved(const std::string& name) const {
        return base::readFile(hall.folder / name);
    }
    std::string toldAfter(int downloads) {
        hall.stepUntil([&] { return ended >= downloads; });
        ended = 0;
        return std::exchange(told, {});
    }
    std::string toldOf(const Bytes& reply) {
        server.community.frames.send(client, {{.shMsgID = 10401}, reply});
        for (int i = 0; i < 50; ++i) hall.step();
        return std::exchange(told, {});
    }

    void OnResponseDownloadCfgEnd(std::uint16_t id, const std::string& name) override {
        told += std::to_string(id) + ":" + name + " ";
        ++ended;
    }
    void OnCallGameUICmd(eumCALLGAMEUICMD command, const std::string& text) override {
        told += std::to_string(command) + ":" + text + " ";
    }
    void OnGetGameOnlineNumber(int game, std::span<const SceneOnline> scenes) override {
        told += "online" + std::to_string(game) + ":" + std::to_string(scenes.size()) + " ";
    }

    localserver::LocalServer server;
    localserver::LocalHall hall{server};
    int client = -1;
    std::vector<Bytes> digests;  // that the server was told
    int ended = 0;
    std::string told;
    hall::Subscription hallEvents = hall.hall().AddHallEvent(this);
};

struct File {
    std::string content;
    int dataType = 1, isPacked = 0;
    std::uint32_t packedLength = 0;
    std::optional<std::uint32_t> length = {};  // that of the content
};

Bytes replyWith(std::uint16_t id, const File& file) {
    CEncodeHelper out;
    out.EncodeInt16(2);
    out.EncodeInt16(0xFFFF);  // transparent
    out.EncodeInt16(0);
    out.EncodeInt32(1);
    out.EncodeInt16(1);
    out.EncodeBuffer(Bytes(8));
    out.EncodeInt16(id);
    out.EncodeBuffer(Bytes(2 + 4));
    out.EncodeInt16(0);
    out.EncodeBuffer(Bytes(16));
    out.EncodeInt16(file.dataType);
    out.EncodeInt16(file.isPacked);
    out.EncodeInt32(file.packedLength);
    out.EncodeInt32(file.length.value_or(file.content.size()));
    out.EncodeBuffer(file.content);
    out.EncodeInt16(7);
    return out.bytes();
}

TEST_F(StuffTest, FetchesWhatTheHallReads) {
    std::filesystem::remove(hall.folder / "87.xml");
    const std::map<std::uint16_t, std::string> names = {{502, "87.xml"},
                                                        {400, "newsvrlist.ini"},
                                                        {509, "mission.xml"},
                                                        {138, "shop_config.xml"},
                                                        {609, "VersionUpgrade.xml"}};
    for (const auto& [id, name] : names) server.community.files.content[id] = name + std::string(id, '\0');
    files().RequestStuffInfo();
    EXPECT_EQ(toldAfter(6),
              "502:87.xml 400:svrlist.ini 35:online.xml 509:mission.xml 138:shop_config.xml "
              "609:VersionUpgrade.xml ");
    EXPECT_THAT(digests, ElementsAre(Bytes(16), Bytes(16), Bytes(16), Bytes(16), Bytes(16), Bytes(16)));
    for (const auto& [id, name] : names) EXPECT_EQ(saved(name), server.community.files.content[id]) << name;
    EXPECT_EQ(saved("svrlist.ini"), std::nullopt);

    digests.clear();
    server.community.files.isPacked = false;
    server.community.files.content[138] = "new";
    files().RequestStuffInfo();
    toldAfter(6);
    const auto digestOf = [&](std::uint16_t id) {
        const auto digest = Md5HashBuffer(names.at(id) + std::string(id, '\0'));
        return Bytes(digest.begin(), digest.end());
    };
    EXPECT_THAT(digests, ElementsAre(digestOf(502), digestOf(400), Bytes(16), digestOf(509), digestOf(138),
                                     digestOf(609)));
    EXPECT_EQ(saved("shop_config.xml"), "new");
}

TEST_F(StuffTest, TellsWhoMustUpdate) {
    const auto upgrade = [](const std::string& rest) {
        return "<Upgrade><Android>" + rest + "<UpdateURL>https://new.test</UpdateURL></Android></Upgrade>";
    };
    server.community.files.content[609] =
        upgrade(R"(<Version MiniVersion="9.0" CurrVersion="9.1"/><MustUpdateDesc Value="old"/>)");
    files().DownloadCfgIni(609, "VersionUpgrade.xml");
    EXPECT_EQ(toldAfter(1), "10:old 609:VersionUpgrade.xml ");
    EXPECT_EQ(hall.hall().part<CMixDataManagerImp>().GetUpdateURL(), "https://new.test");
    EXPECT_EQ(toldOf(replyWith(609, {upgrade(R"(<Version MiniVersion="0" CurrVersion="0"/>)")})),
              "609:VersionUpgrade.xml ");
}

TEST_F(StuffTest, ADamagedReplyLeavesTheOldFile) {
    files().DownloadCfgIni(700, "events.ini");
    toldAfter(1);
    EXPECT_EQ(toldOf(replyWith(700, {"old"})), "700:events.ini ");
    EXPECT_EQ(toldOf(replyWith(700, {.content = "", .dataType = 0})), "700:events.ini ")
        << "the latest one already";
    constexpr std::size_t kCount = 11;
    Bytes second = replyWith(700, {"old"});
    second[kCount] = 2;
    EXPECT_EQ(toldOf(second), "700:events.ini ") << "the other one isn't there";

    const Bytes packed = CCompresser::Compress(BytesView("packed"));
    const std::string zlib(packed.begin(), packed.end());
    const std::uint32_t size = zlib.size();
    const std::pair<const char*, File> damaged[] = {
        {"longer than the message", {.content = "cut", .length = 1000}},
        {"longer than memory", {.content = "cut", .length = 0xFFFFFFFF}},
        {"no zlib", {.content = "no zlib", .isPacked = 1, .packedLength = 7, .length = 100}},
        {"more than announced", {.content = zlib, .isPacked = 1, .packedLength = size, .length = 3}},
        {"4 GiB in a few bytes",
         {.content = zlib, .isPacked = 1, .packedLength = size, .length = 0xFFFFFFFF}},
    };
    for (const auto& [what, file] : damaged) {
        EXPECT_EQ(toldOf(replyWith(700, file)), "") << what;
        EXPECT_EQ(saved("events.ini"), "old") << what;
    }
    EXPECT_EQ(toldOf(replyWith(700, {zlib, 1, 1, size, 6})), "700:events.ini ");
    EXPECT_EQ(saved("events.ini"), "packed");

    std::filesystem::remove(hall.folder / "events.ini");
    std::filesystem::create_directories(hall.folder / "events.ini/in the way");
    EXPECT_EQ(toldOf(replyWith(700, {"new"})), "") << "it cannot be saved";
}

TEST_F(StuffTest, AFileKeepsItsFirstNameAndItsFolder) {
    for (const char* name : {"", "..", "../events.ini", "/tmp/events.ini"})
        EXPECT_EQ(files().DownloadCfgIni(700, name), -1);
    EXPECT_EQ(files().DownloadCfgIni(700, std::string(255, 'x')), -1);
    EXPECT_EQ(files().DownloadCfgIni(700, "first"), 0);
    EXPECT_EQ(files().DownloadCfgIni(700, "second"), 0);
    EXPECT_EQ(toldAfter(2), "700:first 700:first ");
    EXPECT_EQ(toldOf(replyWith(701, {"never asked for"})), "");

    hall.hall().Exit();
    EXPECT_EQ(files().DownloadCfgIni(700, "first"), -1);
}

TEST(LoginTest, WaitsForTheConfigurationThatTheGameAsksFor) {
    localserver::LocalServer server;
    localserver::LocalHall hall(server);
    const auto steps = [&] {
        for (int i = 0; i < 100; ++i) hall.step();
    };
    hall.logIn("lurvi-ming");
    EXPECT_TRUE(hall.stepUntil([&] { return server.community.hasHeard(361); }));
    steps();
    auto& link = hall.hall().part<CCommunityLink>();
    link.Reset();
    hall.told.clear();
    link.RequestAppDirInfo();
    EXPECT_EQ(hall.told, "");
    steps();
    EXPECT_EQ(hall.told, "ready end ");

    server.community.isSilent = true;
    hall.told.clear();
    link.RequestAppDirInfo();
    hall.timers.advance(std::chrono::seconds(9));
    EXPECT_EQ(hall.told, "");
    hall.timers.advance(std::chrono::seconds(1));
    EXPECT_EQ(hall.told, "ready ") << "with what is there";
}

TEST_F(StuffTest, TellsHowManyPlay) {
    files().RequestGameOnlineNumber();
    toldAfter(1);
    CEncodeHelper scenes;
    scenes.EncodeInt16(300);
    for (int i = 0; i < 300; ++i) {
        scenes.EncodeInt32(11087);
        scenes.EncodeInt32(i);
    }
    const std::string content(scenes.bytes().begin(), scenes.bytes().end());
    EXPECT_EQ(toldOf(replyWith(35, {content})), "online87:128 35:online.xml ");
    EXPECT_EQ(toldOf(replyWith(35, {std::string(2, '\0')})), "35:online.xml ");

    digests.clear();
    ended = 0;
    hall.timers.advance(std::chrono::seconds(60));
    toldAfter(1);
    EXPECT_EQ(digests.size(), 1u) << "asks again";
}

}  // namespace
}  // namespace SorvGame
