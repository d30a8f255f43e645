/*
 * Checks CMixDataManagerImp against real files in a test folder. The helpers build XML whose
 * addresses tell which family, element and file an answer came from, and the fixture lays out an
 * app file and a phone that names the folder. Since the manager reads its files on construction, a
 * test writes them first and then creates the object, or calls one of the reading methods again.
 * The scene test also decodes the binary tree file with a small reader of its own.
 */
#include "hall/core/servers/MixDataManagerImp.h"

#include <filesystem>

#include "base/WholeFile.h"
#include "hall/core/TestHall.h"
#include "hall/platform/files/TestFile.h"
#include "hall/web/WebSettings.h"
#include "host/FunctionTable.h"
#include "host/Host.h"

namespace SorvGame {
namespace {

// The endings /login, /game and /buy show which element an answer was read from.
std::string hosts(const std::string& zank, const std::string& lurvi) {
    auto family = [](const std::string& name, const std::string& host) {
        return "<" + name + "><LoginSvrInfo host=\"" + host + "/login\"/><SvrInfo host=\"" + host +
               "/game\"/><BuySvrInfo host=\"" + host + "/buy\"/></" + name + ">";
    };
    return family("ZankConfig", zank) + family("LurviConfig", lurvi);
}

// Network type 0 has a server of its own and type 3 is marked as served by the domain. The
// "-domain" host with port 8001 differs from the server with port 443, so the two can't be
// confused.
std::string lirra(const std::string& ip) {
    return "<Lirra><LirraURL ip=\"" + ip + "-domain\" port=\"8001\"/><SvrGroup svrtype=\"0\"><SvrInfo ip=\"" +
           ip + "\" port=\"443\" isDomian=\"false\"/></SvrGroup><SvrGroup svrtype=\"3\"><SvrInfo ip=\"" + ip +
           "\" port=\"443\" isDomian=\"true\"/></SvrGroup></Lirra>";
}

std::string file(const std::string& content) {
    return "<TAMBO>" + content + "</TAMBO>";
}

// Every test starts without a saved 87.xml, with an app file whose hosts and servers are called
// "app", as an Android hall with a LURVI login. Tests for the other family switch the login type.
class MixDataManagerTest : public testing::Test, protected TestHall {
protected:
    MixDataManagerTest() {
        // A file left by an earlier test would otherwise be preferred to the app's.
        std::filesystem::remove(savedFile);
        const std::filesystem::path folder = std::filesystem::path(savedFile).parent_path();
        std::filesystem::create_directories(folder / "files/ZelSDKConfig");
        // The name belongs to SERVER_ANDROID, which is set below. The two lists differ, so "app2"
        // proves that the second one serves the LURVI family.
        base::replaceFile(folder / "files/ZelSDKConfig/tambohall_android.xml",
                          file(hosts("https://app", "https://app") + lirra("app1") + lirra("app2") +
                               "<MainSvr><SvrInfo host=\"gateway\"/></MainSvr>"));
        auto phone = std::make_shared<host::FunctionTable>();
        // Both folders are the same one, so saved and packaged files lie under a single test
        // directory.
        for (const char* name : {"GetSaveFilePath", "GetRootPath"})
            phone->add("com/zankgame/SorvSDK/SorvHelper", name, [text = folder.string()] { return text; });
        host::use(phone);
        hall().SetServerType(SERVER_ANDROID);
        hall().SetLoginType(LOGINTYPE_LURVI);
    }
    // Takes the table out again, so that it doesn't outlast the test.
    ~MixDataManagerTest() override { host::use(nullptr); }

    const std::string savedFile = TestFile("87.xml");
};

TEST_F(MixDataManagerTest, EachFamilyOfAccountsHasItsServers) {
    base::replaceFile(savedFile, file(hosts("https://zank", "https://lurvi") + lirra("1") + lirra("2")));
    CMixDataManagerImp servers(hall());
    EXPECT_EQ(servers.GetLoginCGIHost(), "https://lurvi/login");
    EXPECT_EQ(servers.GetGameCGIHost(), "https://lurvi/game");
    EXPECT_EQ(servers.GetBuyCGIHost(), "https://lurvi/buy");
    // Type 1 has no group in the file and is given the server of type 0.
    EXPECT_EQ(servers.QueryLirraInfo(1)->host, "2") << "no group of its own";
    EXPECT_EQ(servers.QueryLirraInfo(1)->port, 443);
    EXPECT_FALSE(servers.QueryLirraInfo(3)) << "served by the domain";
    EXPECT_EQ(servers.GetLirraDomain().host, "2-domain");
    EXPECT_EQ(servers.GetLirraDomain().port, 8001);

    // The family is chosen at each question, so a new login type takes effect without reading the
    // files again.
    hall().SetLoginType(LOGINTYPE_ZANK);
    EXPECT_EQ(servers.GetLoginCGIHost(), GetWebSettings().productionBase);
    EXPECT_EQ(servers.GetGameCGIHost(), "https://zank/game");
    EXPECT_EQ(servers.QueryLirraInfo(0)->host, "1");

    // Login and game return to the built-in base; the buy host from the file remains.
    servers.InitCgi();
    EXPECT_EQ(servers.GetGameCGIHost(), GetWebSettings().productionBase);
    EXPECT_EQ(servers.GetBuyCGIHost(), "https://zank/buy");
}

TEST_F(MixDataManagerTest, AServerThatWasTriedInVainIsLeftOutWhileThereIsAnother) {
    std::string group = "<SvrGroup svrtype=\"0\">";
    for (const char* host : {"1", "2", "3"})
        group += std::string("<SvrInfo ip=\"") + host + "\" port=\"443\"/>";
    const std::string list = "<Lirra><LirraURL ip=\"0\" port=\"1\"/>" + group + "</SvrGroup></Lirra>";
    base::replaceFile(savedFile, file(hosts("https://zank", "https://lurvi") + list + list));
    const CMixDataManagerImp servers(hall());
    // Each round begins with nothing tried, so the result doesn't rest on a single sequence of
    // picks.
    for (int login = 0; login < 20; ++login) {
        std::vector<ServerAddress> tried;
        for (int i = 0; i < 4; ++i) {
            const auto next = servers.QueryLirraInfo(0, tried);
            ASSERT_TRUE(next);
            // Three servers for four picks: the first three must be new (count 0), and the fourth
            // must repeat one (count 1), as i == 3 is true only then.
            EXPECT_EQ(std::ranges::count(tried, *next), i == 3) << "all have had their turn";
            // Even when all have been tried, the one that failed last isn't offered again at once.
            EXPECT_TRUE(tried.empty() || tried.back() != *next);
            tried.push_back(*next);
        }
    }
}

TEST_F(MixDataManagerTest, AnIncompleteFileGivesWayToTheOneOfTheApp) {
    // The cases below are variations of this complete file. Cutting 20 characters removes
    // "</TAMBO>", "</Lirra>" and the last four of "</SvrGroup>", which leaves broken XML, so hosts
    // and lists both come from the app. With one list or without hosts, only the lacking half
    // does.
    const std::string whole = file(hosts("https://saved", "https://saved") + lirra("saved") + lirra("saved"));
    const struct {
        const char* what;
        std::string content;
        std::string host, lirra;
    } cases[] = {
        {"whole", whole, "https://saved/login", "saved"},
        {"missing", "", "https://app/login", "app2"},
        {"cut", whole.substr(0, whole.size() - 20), "https://app/login", "app2"},
        {"one server list", file(hosts("https://saved", "https://saved") + lirra("saved")),
         "https://saved/login", "app2"},
        {"no hosts", file(lirra("saved") + lirra("saved")), "https://app/login", "saved"},
    };
    for (const auto& [what, content, host, lirra] : cases) {
        // The "missing" case has no content and writes nothing, so the file of the case before
        // must go.
        std::filesystem::remove(savedFile);
        if (!content.empty()) base::replaceFile(savedFile, content);
        const CMixDataManagerImp servers(hall());
        EXPECT_EQ(servers.GetLoginCGIHost(), host) << what;
        EXPECT_EQ(servers.QueryLirraInfo(0)->host, lirra) << what;
    }
}

TEST_F(MixDataManagerTest, EachKindOfHallComesWithItsServers) {
    const auto folder = std::filesystem::path(savedFile).parent_path() / "files/ZelSDKConfig";
    using Options = std::filesystem::copy_options;
    // Replaces the fixture's app file with the ones that are shipped. The path is relative, so the
    // test has to run where assets lies.
    std::filesystem::copy("assets/ZelSDKConfig", folder, Options::recursive | Options::overwrite_existing);
    const std::tuple<enmServerType, std::string, std::string> kinds[] = {
        {SERVER_TEST, "gateway-dev", "lirra-dev"},
        {SERVER_NORMAL, "gateway-test", "lirra-test"},
        {SERVER_ANDROID, "gateway", "lirra-test"},
        {SERVER_PREVIEW, "gateway-preview", "lirra-preview"},
    };
    for (const auto& [kind, gateway, lirra] : kinds) {
        // The type must be set before the manager is created, since the constructor picks the
        // packaged file by it.
        hall().SetServerType(kind);
        const CMixDataManagerImp servers(hall());
        EXPECT_EQ(servers.GetMainsvrKvdHost(), gateway + ".zozuv.example");
        EXPECT_FALSE(servers.QueryLirraInfo(1));
        EXPECT_EQ(servers.GetLirraDomain().host, lirra + ".zozuv.example");
    }
}

TEST_F(MixDataManagerTest, AccountsAreOnlyToldToHostsThatKeepThemSecret) {
    const std::pair<const char*, bool> cases[] = {
        {"https://new.test", true},
        {"http://127.0.0.1:8080", true},
        {"http://localhost", true},
        {"http://new.test", false},
        {"", false},
        {"ftp://new.test", false},
        {"http://127.0.0.1.evil.test", false},
        {"http://localhost:1@evil.test", false},
    };
    for (const auto& [host, isTaken] : cases) {
        base::replaceFile(savedFile,
                          file("<ZankConfig><LoginSvrInfo/></ZankConfig><LurviConfig><LoginSvrInfo host=\"" +
                               std::string(host) + "\"/></LurviConfig>"));
        const CMixDataManagerImp servers(hall());
        // A refused address leaves what InitCgi had set, the production base for an Android hall.
        EXPECT_EQ(servers.GetLoginCGIHost(), isTaken ? host : GetWebSettings().productionBase) << host;
    }
}

TEST_F(MixDataManagerTest, RoomServers) {
    const std::string list = TestFile("newsvrlist.ini");
    CMixDataManagerImp servers(hall());
    EXPECT_EQ(servers.GetMainsvrKvdHost(), "gateway");
    EXPECT_EQ(servers.GetMaxRetryIPTimes(), 4);
    base::replaceFile(list, "[AppInfo]\nMaxRetryIP=6\n");
    servers.ReadMainSvrList();
    EXPECT_EQ(servers.GetMaxRetryIPTimes(), 6);
    // This file lacks the key, so the 6 from before has to survive.
    base::replaceFile(list, "[AppInfo]\nServerNum=1\n");
    servers.ReadMainSvrList();
    EXPECT_EQ(servers.GetMaxRetryIPTimes(), 6);
    // The fixture removes only 87.xml; this file would change the retry count in other tests.
    std::filesystem::remove(list);
}

// A scene tree file, one scene a line: depth, id, players, limits and name. Gives the block's length.
std::size_t show(std::string_view block, int depth, std::string& lines) {
    // Copies the bytes as they lie, so the reader expects a little-endian machine like the file's
    // numbers.
    const auto number = [&](std::size_t at) {
        std::int32_t value = 0;
        std::memcpy(&value, block.substr(at, sizeof value).data(), sizeof value);
        return value;
    };
    lines += std::to_string(depth);
    // Six numbers at offsets 0 to 20, in the order id, players, lower and upper limit, recommended
    // lower and upper.
    for (std::size_t at = 0; at < 24; at += 4) lines += " " + std::to_string(number(at));
    // The name's 60 bytes are read up to the first zero, which the writer guarantees by keeping 59
    // at most.
    lines.append(" ").append(block.substr(24, 60).data()).append("\n");
    // 84 bytes of scene and 4 for the count make 88, followed by 4 per child: with two children
    // the first begins at 96.
    const std::size_t begin = 88 + 4 * number(84);
    std::size_t end = begin;
    for (std::size_t offset = 88; offset < begin; offset += 4) {
        // Offsets count from the first child, so each must point exactly to where the previous
        // child ended.
        EXPECT_EQ(begin + number(offset), end) << "a gap between two scenes";
        end += show(block.substr(end), depth + 1, lines);
    }
    return end;
}

TEST_F(MixDataManagerTest, KnowsTheScenesAfterALogin) {
    base::replaceFile(savedFile, file(hosts("https://saved", "https://saved") + R"(
        <SceneNode>
          <Scene SceneID="1" SceneName="A" LowLimit="5" UpLimit="9" RecommendLow="6" RecommendUp="">
            <Scene SceneID="11" SceneName="A1" LowLimit="5"/><Scene SceneID="12"/>
          </Scene>
          <Other SceneID="2" SceneName=")" +
                                      std::string(58, 'B') + R"(军"/>
        </SceneNode>
        <PrivateRoomInfo>
          <Room SceneID="12" nGameType="1"/><Room SceneID="13" nGameType="3" isEnable="true"/>
        </PrivateRoomInfo>
        <Android><ShopTips>tips</ShopTips><DiamondBGURL>picture</DiamondBGURL></Android>)"));
    CMixDataManagerImp servers(hall());
    // The constructor doesn't read private rooms; they come with PrepareSceneTreeData.
    EXPECT_FALSE(servers.IsPrivateSceneID(12));
    // Must come before the tree is prepared, which uses the numbers as they are then. Scene 1
    // shows 17: its own 10, and 3 and 4 from its rooms. The empty answer after it must not wipe
    // them.
    servers.OnResponseSceneOnlineInfo({{1, 10}, {11, 3}, {12, 4}, {2, 5}});
    servers.OnResponseSceneOnlineInfo({});
    servers.PrepareSceneTreeData();

    std::string lines;
    const std::string tree = base::readFile(TestFile("87_tree.sol")).value_or("");
    ASSERT_GT(tree.size(), 88u);
    EXPECT_EQ(show(tree, 0, lines), tree.size());
    // The empty RecommendUp reads -1 like a missing one, and A1 loses its LowLimit of 5 because
    // rooms have no limits. In the last name 58 letters and a character of three bytes make 61,
    // over the limit of 59, so that character is dropped whole.
    EXPECT_EQ(lines,
              "0 0 0 0 -1 0 -1 Root\n"
              "1 1 17 5 9 6 -1 A\n"
              "2 11 3 0 -1 0 -1 A1\n"
              "2 12 4 0 -1 0 -1 \n"
              "1 2 5 0 -1 0 -1 " +
                  std::string(58, 'B') + "\n");

    EXPECT_TRUE(servers.IsPrivateSceneID(13));
    EXPECT_FALSE(servers.privateRooms()[0].isEnable);
    EXPECT_TRUE(servers.privateRooms()[1].isEnable);
    EXPECT_EQ(servers.GetPrivateRoomSceneID(3), 13u);
    EXPECT_EQ(servers.GetPrivatePlayType(13), 2);
    EXPECT_EQ(servers.GetBeanShopTips() + servers.GetBeanShopPicUrl(), "tipspicture");
    EXPECT_TRUE(servers.IsMonitorReportEnabled());

    // A second file with hardly anything in it: the tree shrinks to the root's 84 + 4 bytes and
    // the private rooms go, but the shop tips stay.
    base::replaceFile(savedFile, file(R"(<MonitorReport enable="false"/><PrivateRoomInfo/>)"));
    servers.PrepareSceneTreeData();
    EXPECT_EQ(std::filesystem::file_size(TestFile("87_tree.sol")), 88u);
    EXPECT_FALSE(servers.IsPrivateSceneID(12));
    EXPECT_EQ(servers.GetBeanShopTips(), "tips");
    EXPECT_FALSE(servers.IsMonitorReportEnabled());
}

TEST_F(MixDataManagerTest, AServerHasASecondAtLeast) {
    const std::tuple<const char*, unsigned> cases[] = {{"", 0}, {"500", 1000}, {"1500", 1500}, {"-7", 1000}};
    for (const auto& [timeout, expected] : cases) {
        std::string list = lirra("1");
        // The first '>' closes the opening Lirra tag, so the attribute lands there. The second
        // list has none and must not undo the first one's value.
        list.insert(list.find('>'), " timeout=\"" + std::string(timeout) + "\"");
        base::replaceFile(savedFile, file(list + lirra("2")));
        EXPECT_EQ(CMixDataManagerImp(hall()).GetLirraTimeout(), expected) << timeout;
    }
}

}  // namespace
}  // namespace SorvGame
