#include "game/screens/settings/SettingsLayer.h"

#include <gmock/gmock.h>

#include <thread>

#include "clocks/TestZone.h"
#include "engine/media/Device.h"
#include "engine/media/Http.h"
#include "game/bridge/account/LoginInfoManager.h"
#include "game/bridge/testing/World.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/tutorial/NewbieModel.h"
#include "game/models/web/PlayerReport.h"
#include "game/models/web/Services.h"
#include "game/notices/Login.h"
#include "game/screens/common/ToastLayer.h"
#include "game/screens/settings/CancelledLayer.h"
#include "game/screens/settings/FeedbackLayer.h"
#include "game/screens/settings/LogUploadLayer.h"
#include "game/screens/settings/PermissionSettingLayer.h"
#include "game/screens/settings/RealNameRegisterUILayer.h"
#include "game/settings/MyUserDefault.h"
#include "game/shell/screens/ScreenTest.h"
#include "game/shell/screens/ways/Home.h"
#include "game/shell/screens/ways/Players.h"
#include "game/shell/screens/ways/Settings.h"
#include "game/shell/screens/ways/Tutorials.h"
#include "game/text/StringParser.h"
#include "game/text/TextUtils.h"
#include "hall/log/Log.h"
#include "hall/logger/testing/OwnLog.h"
#include "host/FunctionTable.h"
#include "host/testing/HeardLog.h"
#include "sdk/IOrvoCommonService.h"

namespace game {
namespace {

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

constexpr std::uint32_t kMe = 3000000001;

struct Browser : NOrvo::IOrvoCommonService {
    std::vector<std::string> pages, feedback;

    void OpenUrl(std::string_view address) override { pages.emplace_back(address); }
    void OpenUrl(std::string_view address, int screen, int flag, std::string_view version) override {
        EXPECT_EQ(std::tuple(screen, flag, version), std::tuple(1, 0, "V2"));
        OpenUrl(address);
    }
    std::string GetEncodeUrl(std::string_view address, std::string_view) override {
        return std::string(address);
    }
    void OpenWebViewWithJson(std::string_view) override {}
    void Feedback(std::string_view text) override { feedback.emplace_back(text); }
    void ReportTraceId(std::string_view) override {}
    void answer(int flag) {
        tell([&](auto& observer) { observer.OnFeedbackNotify(flag, ""); });
    }
};

struct SettingsTest : ScreenTest {
    SettingsTest() {
        files().addSearchPath("UI");
        NOrvo::IOrvoEx::GetInstance().SetService(NOrvo::IOrvoCommonService::kId,
                                                 std::unique_ptr<Browser>(browser));
        PlayerModel::GetInstance().Init();
        PlayerModel::GetInstance().SetMyUin(kMe);
        PlayerModel::GetInstance().AddPlayerInfo(kMe).strNickName = "小 明";
    }
    ~SettingsTest() override {
        releaseShared();
        NOrvo::IOrvoEx::GetInstance().SetService(NOrvo::IOrvoCommonService::kId, nullptr);
        host::use(nullptr);
        useHttp(nullptr);
    }

    void press(std::string_view widget) {
        tap(*scene->find(widget));
        frames();
    }
    std::vector<std::string> opened() { return std::exchange(browser->pages, {}); }
    std::string toast() {
        const auto toasts = km::KMHelper::findAllComponents<ToastLayer>(scene);
        return toasts.empty() ? "" : textOf(toasts.back()->find("Text"));
    }

    const host::HeardLog log;
    Browser* browser = new Browser;  // the services own it
};

TEST_F(SettingsTest, OptionsAreStoredAtOnce) {
    const auto options = [] {
        MyUserDefault::purgeSharedUserDefault();  // as after a restart
        const auto& stored = MyUserDefault::sharedUserDefault();
        return std::array{stored.getBgmusicEnable(), stored.getGamesoundEnable(), stored.getVibrateEnable(),
                          stored.getChessBoardZoomEnable(), stored.getAnticlockEnable()};
    };
    auto before = options();
    openScreen<SettingsLayer>();
    for (const char* option : {"Music", "Effect", "Vibrate", "Zoom", "Order"})
        press(std::string(option) + "/Toggle");
    for (int i = 0; i < 4; ++i) before[i] = !before[i];
    EXPECT_EQ(options(), before) << "all but the order";
    UIManager::GetInstance().Close(UI_TYPE_SETTINGS);
    openScreen<SettingsLayer>();
    EXPECT_EQ(isSelected(scene->find("Music/Toggle")), before[0]);
    EXPECT_FALSE(isSelected(scene->find("Order/Toggle")));

    engine::setEnabled(scene->find("Order/Toggle"), true);  // as where tables may go round either way
    press("Order/Toggle");
    EXPECT_FALSE(options().back());
}

TEST_F(SettingsTest, EachPageOpensOnce) {
    const std::pair<const char*, const char*> pages[] = {
        {"ChildrenPrivacy", "/public/jq/gamelicense202202.html?para=3"},
        {"Privacy", "/rule/preview/privacy"},
        {"UserAgreement", "/cp/a20170209notice/"},
        {"ThirdInfo", "/rule/preview/sharing"},
        {"GuangGao", "/atlas/tool/apppublicity"},
        {"BeiAnHao", "filing.example/"},
        {"BBS", "/cgi-bin/h5/static/circle/index.html?jsapi=1&appid=lrv1000087&auth_type=2&ssid=12"},
    };
    LoginInfoManager::GetInstance().setLoginType(LoginType::Lurvi);
    openScreen<SettingsLayer>();
    for (const auto& [button, address] : pages) {
        press(button);
        tapAgain(middle(*scene->find(button)));
        EXPECT_THAT(opened(), ElementsAre(testing::EndsWith(address)));
    }
    press("About");
    for (const char* button : {"btn_jump1", "btn_jump2", "btn_jump3", "btn_jump4"}) press(button);
    EXPECT_THAT(opened(), testing::SizeIs(4));

    NOrvo::IOrvoEx::GetInstance().SetService(NOrvo::IOrvoCommonService::kId, nullptr);
    press("btn_jump1");
}

TEST_F(SettingsTest, WithoutAGroupItsButtonLeavesNoGap) {
    LoginInfoManager::GetInstance().setLoginType(LoginType::Zank);
    openScreen<SettingsLayer>();
    EXPECT_FALSE(scene->find("BBS")->visible());
    EXPECT_EQ(scene->find("Feedback")->position(), scene->find("BBS")->position());
    EXPECT_EQ(textOf(scene->find("UserName")), "小 明");
}

TEST_F(SettingsTest, LogsOutOnlyAfterAYes) {
    int logouts = 0;
    Ref ear;
    notices().observe(&ear, REQUEST_LOGOUT_DIRECT, [&] { ++logouts; });
    openScreen<SettingsLayer>();
    press("ButtonLogout");
    press("Button_cancel");
    EXPECT_EQ(logouts, 0);
    press("ButtonLogout");
    press("Button_ok");
    EXPECT_EQ(logouts, 1);
}

TEST_F(SettingsTest, FeedbackStaysUntilItHasArrived) {
    openScreen<FeedbackLayer>();
    press("ButtonSend");
    EXPECT_EQ(toast(), "请先写下您的意见。");
    press("TextContent");
    keyboard().type("太好玩");
    EXPECT_EQ(textOf(scene->find("TextLeft")), "197");
    keyboard().type(std::string(300, ' '));
    EXPECT_EQ(textOf(scene->find("TextLeft")), "0");
    for (int i = 0; i < 3; ++i) keyboard().erase();
    tap({20, 600});  // beside it
    EXPECT_FALSE(keyboard().isOpen());
    press("ButtonSend");
    press("ButtonSend");
    EXPECT_THAT(browser->feedback, ElementsAre("太好玩" + std::string(194, ' '))) << "once";

    const auto answer = [this](int flag) {
        std::thread([&] { browser->answer(flag); }).join();
        frames();
    };
    answer(1);
    EXPECT_TRUE(isOpen(UI_TYPE_FEEDBACK));
    EXPECT_EQ(toast(), "反馈没有发出去，请稍后再试。");
    press("ButtonSend");
    EXPECT_EQ(browser->feedback.size(), 2u) << "the first hasn't arrived";
    seconds(14);
    press("ButtonSend");
    EXPECT_EQ(browser->feedback.size(), 2u);
    seconds(2);
    EXPECT_EQ(toast(), "反馈没有发出去，请稍后再试。") << "nothing has come";
    press("ButtonSend");
    EXPECT_EQ(browser->feedback.size(), 3u);
    answer(0);
    EXPECT_FALSE(isOpen(UI_TYPE_FEEDBACK));
    EXPECT_EQ(toast(), "已收到您的反馈，谢谢！");
    EXPECT_FALSE(keyboard().isOpen());
    answer(0);  // for nobody

    openScreen<FeedbackLayer>();
    setText(scene->find("TextContent"), " ");
    press("ButtonSend");
    EXPECT_EQ(browser->feedback.back(), " ");
    browser->answer(0);
    scene = &StageTest::open();  // before the main thread hears of it
    frames();
}

TEST_F(SettingsTest, NobodyButTheReceiverReadsTheAccount) {
    auto& accounts = LoginInfoManager::GetInstance();
    openScreen<PermissionSettingLayer>();
    accounts.useAccount(LoginType::Zank, "x\"yz", kMe);
    press("Btn_Ads");
    EXPECT_THAT(opened(), IsEmpty()) << "this phone can't encrypt";

    auto phone = std::make_shared<host::FunctionTable>();
    std::string secrets[2], salt;
    phone->add("com/varnok/kwpt/PembaZIVO/ActivityMain", "encryptUserData",
               [&](std::string text, std::string label, std::string key) {
                   EXPECT_EQ(label.size(), 16u);
                   EXPECT_EQ(key.size(), 8u);
                   secrets[0] = label, secrets[1] = key;
                   return "+" + text + (salt += "s");
               });
    host::use(phone);
    press("Btn_Ads");
    accounts.useAccount(LoginType::Lurvi, "abc", kMe);
    press("Btn_Ads");
    tapAgain(middle(*scene->find("Btn_Ads")));
    const auto info = [](std::string_view json) { return "&info=" + Utils::URLEncode(json); };
    EXPECT_THAT(opened(), ElementsAre(HasSubstr(info(R"(+{"zankappid":"1000087","zankopenid":"x\"yz"})")),
                                      HasSubstr(info(R"(+{"lrvappid":"lrv1000087","lrvopenid":"abc"})"))));
    press("Btn_userInfo_check");
    EXPECT_THAT(opened(),
                ElementsAre(HasSubstr("&login_type=plsdk&system_id=1&plat_id=2&role_id=3000000001")));
    for (const std::string& secret : {std::string("openid"), secrets[0], secrets[1]})
        EXPECT_THAT(log.text(), testing::Not(HasSubstr(secret)));

    press("Btn_userInfo");
    EXPECT_FALSE(isOpen(UI_TYPE_PERMISSION_SETTING));
    EXPECT_TRUE(isOpen(UI_TYPE_USER_INFO_MANAGER));
}

TEST_F(SettingsTest, ReportsNameBothPlayers) {
    auto& players = PlayerModel::GetInstance();
    players.AddPlayerInfo(kMe).iAccountType = 1;
    PlayerOnlineInfo& other = players.AddPlayerInfo(4000000002);
    other.strNickName = "老&李";
    other.iAccountType = 2;
    EXPECT_TRUE(ReportWithURL(4000000002, 3));
    EXPECT_THAT(
        opened(),
        ElementsAre(testing::EndsWith(
            "/static/h5/index.htm?role_id=3000000001&role_name=%E5%B0%8F%20%E6%98%8E&world_id=1&area=1"
            "&plat_id=1&t_plat_id=1&t_area=2&t_role_id=4000000002&t_role_name=%E8%80%81%26%E6%9D%8E"
            "&t_world_id=1&t_user_id=4000000002&rscene=3")));
    players.AddPlayerInfo(kMe).iAccountType = other.iAccountType = 3;
    ReportWithURL(4000000002, 2);
    EXPECT_THAT(opened(), ElementsAre(testing::Not(HasSubstr("area="))));
    EXPECT_FALSE(ReportWithURL(5, 2));
    EXPECT_THAT(opened(), IsEmpty());
}

// --- log files

// The test answers when it wants to.
struct HeldHttp : Http {
    void start(Id id, HttpRequest request) override { held.emplace_back(id, std::move(request)); }
    void answer(std::size_t which, int code) { finish(held[which].first, {held[which].second, code}); }
    std::vector<std::pair<Id, HttpRequest>> held;
};

struct LogUploadTest : SettingsTest {
    LogUploadTest() {
        files().makeFolder(folder);
        useHttp(std::unique_ptr<Http>(web));
    }

    void write(const std::string& name, const std::string& text = "text") {
        files().write(folder + name, text);
    }
    void open() {
        ASSERT_TRUE(openScreen<LogUploadLayer>());
        list = scene->find<ListView>("ScrollView");
    }
    void tick(int row) {
        tap(*list->item(row));
        frames();
    }
    const ZKGLoggerSystem::OwnLog ownLog{files().writable()};
    const std::string folder = ZKGLoggerSystem::LogFiles::folder();
    HeldHttp* web = new HeldHttp;  // the engine owns it
    ListView* list = nullptr;
};

TEST_F(LogUploadTest, ListsTheLatestLogs) {
    for (int i = 10; i < 50; ++i) write(std::to_string(i) + ".log");
    write("90.log.bak");
    write("91.dat");
    write("92orvo.log");
    files().makeFolder(folder + "93.log/");
    open();
    EXPECT_EQ(list->count(), 28);
    EXPECT_EQ(textOf(list->item(0)->find("Name")), "90.log.bak");
}

TEST_F(LogUploadTest, TheTimesAreThoseOfThePlayersClock) {
    const clocks::TestZone china("CST-8");
    for (const char* name : {"2026-12-31_193040.log", "2026-12-31_19_Lastest.log", "2026-12-31.log"})
        write(name);
    open();
    const char* titles[] = {"2027-01-01 03:00:00", "2027-01-01 03:30:40", "2026-12-31.log"};
    for (int row = 0; row < 3; ++row) EXPECT_EQ(textOf(list->item(row)->find("Name")), titles[row]);
}

TEST_F(LogUploadTest, OnlyAnswersToTheOwnRunMoveItOn) {
    for (const char* name : {"a.log", "b.log", "c.log"}) write(name);
    open();
    press("BtnUpload");
    EXPECT_EQ(tip(), textOf("NoFileUpLoad"));
    tick(0);
    tick(2);
    press("BtnUpload");
    web->answer(0, 500);
    seconds(14.5f);
    EXPECT_FALSE(cast<Widget>(scene->find("BtnUpload"))->enabled());
    seconds(1);
    EXPECT_EQ(tip(), textOf("UpLoadTimeOut"));

    press("BtnUpload");
    seconds(15.5f);
    press("BtnUpload");
    web->answer(1, 200);  // late
    frames();
    EXPECT_EQ(web->held.size(), 3u);
    web->answer(2, 200);
    frames();
    tick(1);  // it is past him
    ASSERT_EQ(web->held.size(), 4u);
    EXPECT_NE(tip(), textOf("UpLoadSuccess"));
    web->answer(3, 200);
    frames();
    EXPECT_EQ(tip(), textOf("UpLoadSuccess"));
    EXPECT_EQ(web->held.size(), 4u);
}

TEST_F(LogUploadTest, ThePlayerWaitsALogoutDoesNot) {
    write("a.log");
    write("b.log");
    open();
    tick(0);
    tick(1);
    press("BtnUpload");
    press("ButtonClose");
    EXPECT_EQ(tip(), textOf("UpLoadWait"));
    EXPECT_TRUE(isOpen(UI_TYPE_LOG_UPLOAD));
    seconds(15.5f);
    press("BtnUpload");
    EXPECT_EQ(web->held.size(), 1u) << "he wants to leave";
    press("ButtonClose");
    EXPECT_FALSE(isOpen(UI_TYPE_LOG_UPLOAD));

    open();
    tick(0);
    tick(1);
    press("BtnUpload");
    UIManager::GetInstance().ClearAllUILayer();
    scene = &StageTest::open();
    std::thread([] { hall::log(hall::LogLevel::Info, "Zozuv", "from another thread"); }).join();
    web->answer(1, 200);
    seconds(16);
    EXPECT_EQ(web->held.size(), 2u);
}

// --- at the local servers

template <class Test>
struct Online : Test, World {
    Online() {
        this->frame({1136, 640});  // the world is a new one
        comeIn();
    }
    void comeIn() {
        logIn("lurvi-ming");
        if (!stepUntil([] { return hall().part<SorvGame::CCommunityLink>().isInUse(); }))
            throw std::runtime_error("not logged in");
        PlayerModel::GetInstance().Init();
        PlayerModel::GetInstance().SetMyUin(me);
        PlayerModel::GetInstance().AddPlayerInfo(me);
    }
    const std::uint32_t me = 10001;
};
using OnlineSettingsTest = Online<SettingsTest>;

TEST_F(OnlineSettingsTest, AChangedChoiceIsSentOnce) {
    for (const int changes : {2, 1, 0}) {
        openScreen<SettingsLayer>();
        for (int i = 0; i < changes; ++i) press("OpenInfo/Toggle");
        press("ButtonClose");
    }
    PlayerModel::GetInstance().AddPlayerInfo(me).iOpenInfo = 0;
    PlayerModel::GetInstance().ReqOpenInfo();
    EXPECT_TRUE(stepUntil([] { return PlayerModel::GetInstance().GetMyInfo()->iOpenInfo == 1; }));
    EXPECT_EQ(std::ranges::count(server.community.heard, 9915), 1);
}

TEST_F(OnlineSettingsTest, WhoOnlyLooksHidesNothing) {
    PlayerModel& players = PlayerModel::GetInstance();
    players.ReqSetOpenInfo(1);
    players.ReqOpenInfo();  // on its way, as after a login on a slow line
    auto* screen = openScreen<SettingsLayer>();
    const auto* open = engine::cast<engine::CheckBox>(screen->find("OpenInfo/Toggle"));
    EXPECT_FALSE(open->selected());
    ASSERT_TRUE(stepUntil([&] { return players.GetMyInfo()->iOpenInfo == 1; }));
    frames();
    EXPECT_TRUE(open->selected()) << "it shows what the server knows";
    press("ButtonClose");
    EXPECT_EQ(std::ranges::count(server.community.heard, 9915), 1);
}

TEST_F(OnlineSettingsTest, BothTutorialsCanBeSeenAgain) {
    std::string begun;
    addScreen(ways::Tutorial, [&] { return begun = "four players", true; });
    addScreen(ways::FlipTutorial, [&] { return begun = "flip variant", true; });
    NewbieModel::GetInstance().Init();
    for (const auto& [button, tutorial] :
         {std::pair("RuleSiguo", "four players"), {"Rule", "flip variant"}}) {
        for (const eUIType below : {UI_TYPE_HOME, UI_TYPE_PLAYER_INFO})
            openScreen<UIBaseLayer>(Screen::Manner{.type = below});
        openScreen<SettingsLayer>();
        press(button);
        EXPECT_FALSE(isOpen(UI_TYPE_SETTINGS) || isOpen(UI_TYPE_PLAYER_INFO));
        EXPECT_TRUE(stepUntil([&] { return begun == tutorial; })) << tutorial;
    }
}

TEST_F(OnlineSettingsTest, TheAccountThatEndsIsTheOneThatWasLoggedIn) {
    const auto endIt = [&] {
        openScreen<CancelledLayer>();
        press("btn_confirm");
        EXPECT_FALSE(isOpen(UI_TYPE_CANCELLED));
        const std::string page = opened().at(0);
        return page.substr(page.find("/m/"));
    };
    Ref ear;
    notices().observe(&ear, REQUEST_LOGOUT_DIRECT, AccountLogin::Logout);

    const localserver::Login login = *server.logins.find(me);
    auto& account = hall().part<SorvGame::CGameLogin>();
    std::string longToken;
    while (longToken.size() < 2000) longToken += "a+/=&%é ";
    account.SetLoginInfo("lurvi-ming", longToken, SorvGame::LOGINTYPE_LURVI);
    EXPECT_THAT(endIt(), HasSubstr("&accesstoken=" + Utils::URLEncode(longToken) + "&uin="));

    comeIn();
    const std::string webKey = account.GetBase64WebSKey(), page = endIt();
    EXPECT_EQ(server.support.answer({.path = page}).status, 200) << server.refusals.back();
    EXPECT_TRUE(server.logins.hasEnded(me));
    EXPECT_EQ(server.support.answer({.path = page}).status, 403);
    for (const std::string& secret : {login.player.token, login.webKey, webKey, longToken.substr(0, 16)})
        EXPECT_THAT(log.text(), testing::Not(HasSubstr(secret)));
}

TEST_F(OnlineSettingsTest, RealNamesAreGivenToTheMakers) {
    RecordedDevice& device = recordDevice();
    openScreen<RealNameRegisterUILayer>();
    EXPECT_THAT(device.page,
                testing::EndsWith("/webstatic/zozuv/realname/index.html?accounttype=1&clienttype=64&gameid=87"
                                  "&accesstoken=lurvi%2Dtoken%2Dming&openid=lurvi%2Dming&uin=10001"));
    stage().releaseKey(kBackKey);
    EXPECT_FALSE(isOpen(UI_TYPE_REAL_NAME_REGISTER));
    EXPECT_EQ(device.page, "");
}

using OnlineUploadTest = Online<LogUploadTest>;

TEST_F(OnlineUploadTest, TheReceiverGetsWhatWasTicked) {
    useHttp(makeWeb({}, (phone.folder / localserver::LocalServer::kCertificate).string()));
    useServiceHost(server.web.address());
    write("a.log", "first\n");
    write("b.log", "second\n");
    write("c.log", std::string("third\0 and more", 15));
    open();
    tick(0);
    tick(2);
    press("BtnUpload");
    EXPECT_TRUE(stepUntil([&] { return tip() == textOf("UpLoadSuccess"); })) << tip();
    EXPECT_THAT(server.refusals, IsEmpty());
    ASSERT_EQ(server.support.logs.size(), 2u);
    EXPECT_EQ(server.support.logs[0].content, "third");
    EXPECT_EQ(server.support.logs[1].content, "first\n");
    useServiceHost({});
}

TEST_F(OnlineUploadTest, WhatHasJustHappenedGoesAlong) {
    open();
    ASSERT_EQ(list->count(), 1) << "the log of this hour";
    hall::log(hall::LogLevel::Info, "Zozuv", "that was it");
    tick(0);
    press("BtnUpload");
    ASSERT_EQ(web->held.size(), 1u);
    EXPECT_THAT(web->held[0].second.body, HasSubstr("that was it"));
}

}  // namespace
}  // namespace game
