#include "hall/core/servers/MixDataManagerImp.h"

#include <filesystem>

#include "hall/core/TestHall.h"
#include "hall/platform/files/TestFile.h"
#include "hall/platform/files/WholeFile.h"
#include "hall/web/WebSettings.h"
#include "host/FunctionTable.h"
#include "host/Host.h"

namespace SorvGame {
namespace {

std::string hosts(const std::string& zank, const std::string& lurvi) {
    auto family = [](const std::string& name, const std::string& host) {
        return "<" + name + "><LoginSvrInfo host=\"" + host + "/login\"/><SvrInfo host=\"" + host +
               "/game\"/></" + name + ">";
    };
    return family("ZankConfig", zank) + family("LurviConfig", lurvi);
}

std::string lirra(const std::string& ip) {
    return "<Lirra><LirraURL ip=\"" + ip + "-domain\" port=\"8001\"/><SvrGroup svrtype=\"0\"><SvrInfo ip=\"" +
           ip + "\" port=\"443\" isDomian=\"false\"/></SvrGroup><SvrGroup svrtype=\"3\"><SvrInfo ip=\"" + ip +
           "\" port=\"443\" isDomian=\"true\"/></SvrGroup></Lirra>";
}

std::string file(const std::string& content) {
    return "<TAMBO>" + content + "</TAMBO>";
}

class MixDataManagerTest : public testing::Test, protected TestHall {
protected:
    MixDataManagerTest() {
        std::filesystem::remove(savedFile);
        const std::filesystem::path folder = std::filesystem::path(savedFile).parent_path();
        std::filesystem::create_directories(folder / "files/ZelSDKConfig");
        ReplaceFile(folder / "files/ZelSDKConfig/tambohall_android.xml",
                    file(hosts("https://app", "https://app") + lirra("app1") + lirra("app2") +
                         "<MainSvr><SvrInfo host=\"gateway\"/></MainSvr>"));
        auto phone = std::make_shared<host::FunctionTable>();
        for (const char* name : {"GetSaveFilePath", "GetRootPath"})
            phone->add("com/zankgame/SorvSDK/SorvHelper", name, [text = folder.string()] { return text; });
        host::use(phone);
        hall().SetServerType(SERVER_ANDROID);
        hall().SetLoginType(LOGINTYPE_LURVI);
    }
    ~MixDataManagerTest() override { host::use(nullptr); }

    const std::string savedFile = TestFile("87.xml");
};

TEST_F(MixDataManagerTest, EachFamilyOfAccountsHasItsServers) {
    ReplaceFile(savedFile, file(hosts("https://zank", "https://lurvi") + lirra("1") + lirra("2")));
    const CMixDataManagerImp servers(hall());
    EXPECT_EQ(servers.GetLoginCGIHost(), "https://lurvi/login");
    EXPECT_EQ(servers.GetGameCGIHost(), "https://lurvi/game");
    EXPECT_EQ(servers.QueryLirraInfo(1)->host, "2") << "no group of its own";
    EXPECT_EQ(servers.QueryLirraInfo(1)->port, 443);
    EXPECT_FALSE(servers.QueryLirraInfo(3)) << "served by the domain";
    EXPECT_EQ(servers.GetLirraDomain().host, "2-domain");
    EXPECT_EQ(servers.GetLirraDomain().port, 8001);

    hall().SetLoginType(LOGINTYPE_ZANK);
    EXPECT_EQ(servers.GetLoginCGIHost(), GetWebSettings().productionBase);
    EXPECT_EQ(servers.GetGameCGIHost(), "https://zank/game");
    EXPECT_EQ(servers.QueryLirraInfo(0)->host, "1");
}

TEST_F(MixDataManagerTest, AnIncompleteFileGivesWayToTheOneOfTheApp) {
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
        std::filesystem::remove(savedFile);
        if (!content.empty()) ReplaceFile(savedFile, content);
        const CMixDataManagerImp servers(hall());
        EXPECT_EQ(servers.GetLoginCGIHost(), host) << what;
        EXPECT_EQ(servers.QueryLirraInfo(0)->host, lirra) << what;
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
        ReplaceFile(savedFile,
                    file("<ZankConfig><LoginSvrInfo/></ZankConfig><LurviConfig><LoginSvrInfo host=\"" +
                         std::string(host) + "\"/></LurviConfig>"));
        const CMixDataManagerImp servers(hall());
        EXPECT_EQ(servers.GetLoginCGIHost(), isTaken ? host : GetWebSettings().productionBase) << host;
    }
}

TEST_F(MixDataManagerTest, RoomServers) {
    const std::string list = TestFile("newsvrlist.ini");
    CMixDataManagerImp servers(hall());
    EXPECT_EQ(servers.GetMainsvrKvdHost(), "gateway");
    EXPECT_EQ(servers.GetMaxRetryIPTimes(), 4);
    ReplaceFile(list, "[AppInfo]\nMaxRetryIP=6\n");
    servers.ReadMainSvrList();
    EXPECT_EQ(servers.GetMaxRetryIPTimes(), 6);
    ReplaceFile(list, "[AppInfo]\nServerNum=1\n");
    servers.ReadMainSvrList();
    EXPECT_EQ(servers.GetMaxRetryIPTimes(), 6);
    std::filesystem::remove(list);
}

TEST_F(MixDataManagerTest, KnowsThePrivateRoomsAfterALogin) {
    const auto rooms = [](int scene) {
        return file("<SceneNode/><PrivateRoomInfo><Room SceneID=\"" + std::to_string(scene) +
                    "\" nGameType=\"1\"/></PrivateRoomInfo>");
    };
    ReplaceFile(savedFile, rooms(12));
    CMixDataManagerImp servers(hall());
    EXPECT_FALSE(servers.IsPrivateSceneID(12));
    servers.PrepareSceneTreeData();
    EXPECT_TRUE(servers.IsPrivateSceneID(12));
    ReplaceFile(savedFile, rooms(11));
    servers.PrepareSceneTreeData();
    EXPECT_FALSE(servers.IsPrivateSceneID(12));
    EXPECT_TRUE(servers.IsPrivateSceneID(11));
}

}  // namespace
}  // namespace SorvGame
