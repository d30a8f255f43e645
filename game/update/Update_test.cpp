// Updates as the player meets them, with a real server that may be slow, break off or lie.
#include <fcntl.h>
#include <gmock/gmock.h>
#include <sys/resource.h>
#include <sys/syscall.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>

#include "base/WholeFile.h"
#include "engine/media/Http.h"
#include "engine/ui/Ui.h"
#include "game/bridge/testing/World.h"
#include "game/config/ConfigLoadModel.h"
#include "game/models/LoginModel.h"
#include "game/models/Models.h"
#include "game/notices/App.h"
#include "game/shell/models/CXModelManager.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/ScreenTest.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Login.h"
#include "game/text/StringParser.h"
#include "game/update/Resources.h"
#include "game/update/Stages.h"
#include "game/update/UpdateUILayer.h"
#include "host/FunctionTable.h"

// Stands in for the system's own calls that change files. The last one that is left kills the client.
static struct {
    // Below zero nobody is killed. With 2, two calls pass and the third one kills.
    int stepsLeft = -1;
    std::function<void()> synced;
    void step() {
        if (stepsLeft >= 0 && stepsLeft-- == 0) raise(SIGKILL);
    }
} files;
#pragma GCC visibility push(default)  // the standard library is to find them, too
// Goes by way of renameat, since a call of rename would end up here again.
extern "C" int rename(const char* from, const char* to) noexcept {
    files.step();
    return renameat(AT_FDCWD, from, AT_FDCWD, to);
}
// The bare system call, because this function has taken the library's name.
extern "C" int unlinkat(int folder, const char* name, int how) noexcept {
    files.step();
    return int(syscall(SYS_unlinkat, folder, name, how));
}
// Handles a file or an empty folder, as the library's own does. It counts as one step, though it
// may try two calls.
extern "C" int remove(const char* path) noexcept {
    files.step();
    return unlink(path) == 0 ? 0 : rmdir(path);
}
// Nothing is written out here: the tests only need to know the moment at which the client asks for
// it.
extern "C" void sync() noexcept {
    files.step();
    if (files.synced) files.synced();
}
#pragma GCC visibility pop

namespace game {
namespace {

namespace fs = std::filesystem;
using namespace std::chrono_literals;
using localserver::archive;
using localserver::UpdateService;
using testing::ElementsAre;
using testing::IsEmpty;

// A client with a real update server in the same process. The constructor sets up the host and the
// writable folder before the configuration is read from there, and names the server last, so a
// test only has to offer something and open the screen. Reaching the login is counted in ends, and
// what the installer receives is kept in installed.
struct UpdateTest : ScreenTest, World {
    UpdateTest() {
        frame({1136, 640});
        auto desktop = host::desktop({.folder = folder});
        desktop->add("com/varnok/kwpt/PembaZIVO/ActivityMain", "InstallApk", [this](const std::string& path) {
            // Reads the file at once, as a later step may remove it. A file that is missing is
            // noted as an empty text, so the call itself still shows.
            installed.push_back(base::readFile(path).value_or(""));
        });
        host::use(desktop);
        host::deliver("com/varnok/zgame/dir/ZKGDir", "setWritablePath", folder.string() + "/");
        ConfigLoadModel::GetInstance().Init();
        engine::files().addSearchPathInFront(ConfigLoadModel::GetDravoResourceUsePath());
        engine::notices().observe(&ear, NOTIFY_ON_UPDATE_END, [this] { ++ends; });
        useUpdateServer(server.updates.list());
    }
    ~UpdateTest() override {
        // The hooks are static and may refer to variables of the test that has just ended.
        files = {};
        // Takes the screens down while the server and the members that their callbacks use still
        // exist.
        engine::stage().reset();
    }

    static constexpr const char* kNew = "1.47.0.0";
    static std::string configuration(std::string_view version = kNew) {
        return archive(version, {{"a", "b"}});
    }
    // The text "tried" gives away which set is in use, and is empty when none is. The 100,000
    // spaces make the archive long enough to be cut, slowed down or refused for its size.
    static std::string resources(std::string_view version = kNew) {
        return archive(
            version, {{"strings.xml", "<s><string name=\"tried\">" + std::string(version) + "</string></s>"},
                      {"UI/New/New.csb", std::string(100'000, ' ')}});
    }

    // An update that ends at once may have closed the screen already, so having reached the login
    // counts as well.
    void open() { ASSERT_TRUE(openScreen<UpdateUILayer>() || ends); }
    // From opening the screen to the login.
    bool run() {
        // Compared with the count from before, so that a test can run several starts one after
        // another.
        const int before = ends;
        open();
        return stepUntil([&] { return ends > before; });
    }
    static engine::Node* widget(std::string_view name) { return engine::find(engine::stage().scene(), name); }
    bool isOffered() {
        return stepUntil([] { return widget("btn_confirm") != nullptr; });
    }
    // Lets real time pass while the client goes on stepping; for tests that expect something to
    // happen midway, or not to happen at all.
    void wait() {
        stepUntil([end = std::chrono::steady_clock::now() + 300ms] {
            return std::chrono::steady_clock::now() > end;
        });
    }
    bool isAsked() {
        return stepUntil([] { return isOpen(UI_TYPE_MESSAGE_BOX); });
    }
    void answer() {
        seconds(0.5f);
        tap(*UIManager::GetInstance().GetUILayer(UI_TYPE_MESSAGE_BOX)->find("Button_ok"));
        frames();
    }
    // The name is compared by its ending only, since something else stands before it. A missing
    // folder gives 0, too: the error code leaves the iterator at its end.
    static std::uintmax_t partSize() {  // of the resources
        std::error_code none;
        for (const auto& entry : fs::directory_iterator(ConfigLoadModel::GetDravoDownLoadPath(), none))
            if (entry.path().string().ends_with(kResources.file)) return entry.file_size();
        return 0;
    }
    // Imitates a full disk with the limit on the size of a file. It holds for the whole process,
    // so happens should do no other large writes.
    static bool withRoomFor(rlim_t bytes, const std::function<bool()>& happens) {  // in each file
        // Writing beyond the limit raises this signal, which would end the process; ignored, it
        // leaves the write to fail with an error.
        std::signal(SIGXFSZ, SIG_IGN);
        rlimit before{};
        ::getrlimit(RLIMIT_FSIZE, &before);
        // The hard limit stays as it was, since an ordinary process could not raise it again
        // afterwards.
        const rlimit small{bytes, before.rlim_max};
        ::setrlimit(RLIMIT_FSIZE, &small);
        const bool done = happens();
        ::setrlimit(RLIMIT_FSIZE, &before);
        return done;
    }
    static void useNetwork(std::int32_t type) {
        host::deliver("com/zankgame/SorvSDK/ApnHelper", "ChangeNetworkInfo", type);
        frames(2);
    }

    // Initialized after the base classes and before the constructor's body, which already needs
    // it.
    const fs::path folder = engine::files().writable();
    std::vector<std::string> installed;  // what the system's installer was given
    int ends = 0;
    engine::Ref ear;
};

TEST_F(UpdateTest, WithoutAServerNobodyWaits) {
    // An empty address puts VersionUpdate into Ended within its constructor, so no request is sent
    // and one opening is enough.
    useUpdateServer("");
    open();
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(isOpen(UI_TYPE_UPDATE));
}

// The model notes how many downloads had begun when it was initialized. A 1 means that the
// configuration had been fetched and the resources had not been asked for.
TEST_F(UpdateTest, ConfigurationAndResourcesAreThereBeforeTheLogin) {
    struct Model : CXModelBase {
        explicit Model(const std::vector<std::size_t>& downloads) : downloads(downloads) {}
        void Init() override { begunAfter = downloads.size(); }
        // A reference, so that Init sees the count of that moment and not the one at construction.
        const std::vector<std::size_t>& downloads;
        std::size_t begunAfter = 0;
    } model(server.updates.begins);
    CXModelManager::GetInstance().Place(ModelPlace::Mail, [&]() -> CXModelBase& { return model; });

    server.updates.offer("configuration", {kNew, configuration()});
    server.updates.offer("resources", {kNew, resources()});
    ASSERT_TRUE(run());
    EXPECT_EQ(model.begunAfter, 1u) << "with the new configuration, and before the resources";
    EXPECT_EQ(ConfigLoadModel::GetInstance().GetVersionString(), kNew);
    EXPECT_EQ(textOf("tried"), kNew);
    EXPECT_EQ(server.updates.begins.size(), 2u);

    ASSERT_TRUE(run());
    // Both versions are now the current ones, and findNext only takes a release that is greater.
    EXPECT_EQ(server.updates.begins.size(), 2u) << "nothing is loaded twice";
    // The model is a local variable and must be out of the manager before it goes.
    CXModelManager::GetInstance().Place(ModelPlace::Mail, {});
}

// Goes through releases that are too old, damaged, mislabelled or badly served. In each case the
// login has to come exactly once, and neither the version, the configuration file nor the texts
// may have changed.
TEST_F(UpdateTest, EveryEndLeadsToTheLoginAndDamagesNothing) {
    using Fault = UpdateService::Fault;
    const struct {
        const char* what;
        std::string offered, file;
        Fault fault{};
    } cases[] = {
        {"configuration", "1.45.9.9", configuration("1.45.9.9")},
        {"configuration", kNew, configuration("1.48.0.0")},  // it would be loaded at each start
        {"configuration", kNew, configuration().substr(0, 20)},
        {"configuration", "1.47", configuration()},
        {"configuration", kNew, configuration(), {.silent = true}},
        {"configuration", kNew, configuration(), {.lies = true}},
        {"configuration", kNew, configuration(), {.gone = true}},
        {"resources", "1.5.0.0", resources("1.5.0.0")},
        {"resources", kNew, resources("1.48.0.0")},
        {"resources", kNew, resources(), {.lies = true}},
        {"resources", kNew, archive(kNew, {{"../config.dat", "x"}})},
        {"resources", kNew, archive(kNew, {{"/tmp/zozuv-stray", "x"}})},
        {"resources", "1.47.0.300", resources()},
    };
    const std::string before = ConfigLoadModel::GetInstance().GetVersionString();
    for (const auto& [what, offered, file, fault] : cases) {
        SCOPED_TRACE(std::string(what) + " " + offered);
        // Replaces the configuration of the row before with one that is too old to be taken, so
        // that a row about resources tests nothing else.
        server.updates.offer("configuration", {"1.0.0.0", "-"});
        server.updates.offer(what, {offered, file});
        server.updates.fault = fault;
        // The limit of 6 seconds lies above the 5 that the check for the list may take, so a
        // silent server has time to be given up.
        const auto begin = std::chrono::steady_clock::now();
        open();
        while (!ends && std::chrono::steady_clock::now() < begin + 6s) stepUntil([this] { return ends > 0; });
        // Taken back to 0, or the loop of the next row would end before it had begun.
        EXPECT_EQ(std::exchange(ends, 0), 1);
        EXPECT_FALSE(isOpen(UI_TYPE_UPDATE));
        EXPECT_EQ(ConfigLoadModel::GetInstance().GetVersionString(), before);
        EXPECT_FALSE(fs::exists(ConfigLoadModel::GetConfigFileName()));
        EXPECT_EQ(textOf("tried"), "");
        EXPECT_FALSE(GetDravoVersion());
    }
}

TEST_F(UpdateTest, ABadConfigurationDoesntStopTheResources) {
    // Not an archive at all. The failure of one stage moves on to the next instead of ending the
    // update.
    server.updates.offer("configuration", {kNew, "damaged"});
    server.updates.offer("resources", {kNew, resources()});
    ASSERT_TRUE(run());
    EXPECT_EQ(textOf("tried"), kNew);
}

TEST_F(UpdateTest, ANewProgramIsOffered) {
    // 3 << 19 is 1,572,864 bytes, one and a half times 1 << 20, hence the "1.5MB" below.
    server.updates.offer("application", {kNew, std::string(3 << 19, 'z')});
    open();
    ASSERT_TRUE(isOffered());
    EXPECT_EQ(engine::textOf(widget("txt_version")), kNew);
    EXPECT_EQ(engine::textOf(widget("tip")->find("txt_packagesize")), "1.5MB");
    EXPECT_EQ(engine::textOf(widget("txt_huanjing")), "WIFI");
    EXPECT_EQ(engine::textOf(widget("Txt_UpdateContent")), "");
    engine::recordHttp().answer("notice.json", 200, R"({"version": 1, "content": "新版本上线"})");
    LoginModel::GetInstance().ReqNoticeInfo();
    frames(2);
    EXPECT_EQ(engine::textOf(widget("Txt_UpdateContent")), "新版本上线") << "it comes late";

    tap(*widget("btn_confirm"));
    ASSERT_TRUE(stepUntil([this] { return !installed.empty(); }));
    EXPECT_THAT(installed, ElementsAre(std::string(3 << 19, 'z')));
    ASSERT_TRUE(isOffered()) << "should he have told the installer no";
    // Only one transfer so far: handing the file to the installer brings the offer back without
    // loading anything.
    EXPECT_EQ(server.updates.begins.size(), 1u);
    // The second acceptance makes a new Download over the same file, which has been kept.
    tap(*widget("btn_confirm"));
    ASSERT_TRUE(stepUntil([this] { return installed.size() == 2; }));
    ASSERT_TRUE(isOffered()) << "the file is there, and proven within a frame";

    tap(*widget("btn_close"));
    frames(2);
    EXPECT_EQ(ends, 1);
}

// Both ways to fail have to show their own reason and then bring the offer back, without a login
// and without anything for the installer. Closing the offer quits the program instead.
TEST_F(UpdateTest, AForcedProgramNeverGivesWay) {
    server.updates.offer("application", {kNew, "program", true});
    for (const auto& [fault, why] : {std::pair(UpdateService::Fault{.lies = true}, "VS_FailForged"),
                                     {{.gone = true}, "VS_FailRefused"}}) {
        server.updates.fault = fault;
        open();
        ASSERT_TRUE(isOffered());
        tap(*widget("btn_confirm"));
        ASSERT_TRUE(isAsked());
        EXPECT_EQ(engine::textOf(widget("Text_tips")), textOf(why));
        answer();
        EXPECT_TRUE(isOffered());
        EXPECT_THAT(installed, IsEmpty());
        // The next round needs a new VersionUpdate, which is made with the screen.
        UIManager::GetInstance().Close(UI_TYPE_UPDATE);
        frames();
    }
    open();
    ASSERT_TRUE(isOffered());
    int quits = 0;
    engine::notices().observe(&ear, NOTIFY_ON_QUIT, [&] { ++quits; });
    // decline() refuses for a forced release, so the state doesn't become Ended and no login
    // follows.
    tap(*widget("btn_close"));
    EXPECT_EQ(quits, 1);
    EXPECT_EQ(ends, 0);
}

TEST_F(UpdateTest, ABrokenDownloadGoesOnWhereItWas) {
    server.updates.offer("resources", {kNew, resources()});
    server.updates.fault.cutAfter = 40'000;
    ASSERT_TRUE(run());
    // Each connection breaks after 40,000 bytes, and the archive needs a third one. No box is
    // answered here: the download goes on by itself as long as it gets further.
    EXPECT_THAT(server.updates.begins, ElementsAre(0, 40'000, 80'000));
    EXPECT_EQ(textOf("tried"), kNew);
}

// Takes each stage through a lost line: the download is stopped midway, two tries without a
// network fail, and with the network back it has to continue from a place above 0.
TEST_F(UpdateTest, AfterALostNetworkTheSameStageGoesOn) {
    const std::string file(100'000, 'z');
    const std::pair<const char*, UpdateService::Offer> offers[] = {
        {"application", {kNew, file}},
        {"configuration", {kNew, archive(kNew, {{"a", file}})}},
        {"resources", {kNew, resources()}},
    };
    for (const auto& [what, offer] : offers) {
        SCOPED_TRACE(what);
        // Puts the offered program of the first round out of the way, which would otherwise stop
        // the later rounds at its offer.
        server.updates.offer("application", {"1.0.0.0", "-"});
        server.updates.offer(what, offer);
        // About 100,000 bytes take some two seconds at this rate, so the 300 ms of wait() end well
        // within the download.
        server.updates.fault.bytesPerSecond = 50'000;
        server.updates.begins.clear();
        open();
        // Compares pointers, not texts; that is enough, as what is the very pointer that stands in
        // offers.
        if (what == offers[0].first) {
            ASSERT_TRUE(isOffered());
            tap(*widget("btn_confirm"));
        }
        ASSERT_TRUE(stepUntil([this] { return !server.updates.begins.empty(); }));
        wait();
        server.web.goDown();
        useNetwork(0);
        ASSERT_TRUE(isAsked());
        // Without a network the box has to come back after each try, however often. It is still
        // away after 2.8 seconds, with the loading sign shown meanwhile, and there again by 3.2.
        for (int i = 0; i < 2; ++i) {
            answer();
            seconds(2.8f);
            EXPECT_FALSE(isOpen(UI_TYPE_MESSAGE_BOX));
            EXPECT_TRUE(widget("sp_loading")->visible());
            seconds(0.4f);
            ASSERT_TRUE(isOpen(UI_TYPE_MESSAGE_BOX));
        }
        // The server has to be back before the answer, because that is what starts the next try.
        server.web.comeBack();
        server.updates.fault = {};
        useNetwork(8);
        answer();
        // A program ends with the installer and the other two with the login. The exchange also
        // clears the count for the next round.
        ASSERT_TRUE(stepUntil([this] { return std::exchange(ends, 0) == 1 || !installed.empty(); }));
        EXPECT_GT(server.updates.begins.back(), 0u);
        // After the installer the offer still stands, and the next round opens the screen anew.
        UIManager::GetInstance().Close(UI_TYPE_UPDATE);
        installed.clear();
    }
    EXPECT_EQ(ConfigLoadModel::GetInstance().GetVersionString(), kNew);
    EXPECT_EQ(textOf("tried"), kNew);
}

// With a network, but without an answer at a second try.
TEST_F(UpdateTest, AServerThatIsDownKeepsNobodyFromPlaying) {
    server.updates.offer("configuration", {kNew, configuration()});
    // Every connection breaks before its first byte, so both tries stop at the same place, 0. The
    // first one asks the player, the second one lets him in.
    server.updates.fault.cutAfter = 0;
    open();
    ASSERT_TRUE(isAsked());
    answer();
    ASSERT_TRUE(stepUntil([this] { return ends == 1; }));
}

TEST_F(UpdateTest, WhatHardlyMovesLetsHimIn) {
    server.updates.offer("resources", {kNew, resources()});
    // At 100 bytes a second the archive would take over a quarter of an hour.
    server.updates.fault.bytesPerSecond = 100;
    open();
    ASSERT_TRUE(stepUntil([this] {
        // The test's clock is pushed ahead at each look, so the limit for slow downloads is
        // reached without waiting for it in earnest.
        clock += 10ms;
        return ends == 1;
    }));
    server.updates.fault = {};
    ASSERT_TRUE(run());
    // Giving up on a slow download leaves its part on the disk.
    EXPECT_GT(server.updates.begins.back(), 0u) << "it goes on from there";
    EXPECT_EQ(textOf("tried"), kNew);
}

TEST_F(UpdateTest, AStartWithoutALineThrowsNothingAway) {
    server.updates.offer("resources", {kNew, resources()});
    server.updates.fault.bytesPerSecond = 50'000;
    open();
    ASSERT_TRUE(stepUntil([] { return partSize() > 0; }));
    // Closes the screen with a part of the file loaded, as if the program had been ended.
    UIManager::GetInstance().ClearAllUILayer();
    server.updates.fault = {};
    server.web.goDown();
    // Without the list the update ends before findNext, the place where leftover files are
    // removed, so the part survives this start.
    ASSERT_TRUE(run());
    server.web.comeBack();
    ASSERT_TRUE(run());
    EXPECT_GT(server.updates.begins.back(), 0u) << "it goes on from there";
    EXPECT_EQ(textOf("tried"), kNew);
}

TEST_F(UpdateTest, WhatDoesntFitIsNotBegun) {
    // The sizes are set around the room that is really there: a little less, a little more, and
    // the largest number there is, which must not pass because a sum runs over.
    const std::uint64_t room = fs::space(folder).available;
    constexpr std::uint64_t kNearly = 100 << 20;  // others write there, too
    for (const auto& [size, fits] :
         {std::pair(room - kNearly, true), {room + kNearly, false}, {~0ull, false}}) {
        // Laid down anew in each round, since a download that is refused leaves no file behind.
        base::replaceFile(folder / "0000000000000000-part", "begun");
        const Download download({.size = size, .url = "https://127.0.0.1:1/"}, folder, "part");
        EXPECT_EQ(download.state(), fits ? Download::Loading : Download::Failed) << size;
        EXPECT_EQ(fs::exists(download.file()), fits) << "it only takes room";
        if (!fits) EXPECT_EQ(download.error(), kNoRoom);
    }
}

// The limit of 50,000 lies below the size of the archive, so writing fails partway. The first
// start shows why and holds back the login until it is read; the next one fails in the same way
// but says nothing.
TEST_F(UpdateTest, WhereRoomLacksHeReadsSoOnceAStart) {
    server.updates.offer("resources", {kNew, resources()});
    EXPECT_TRUE(withRoomFor(50'000, [&] { return open(), isAsked(); }));
    EXPECT_EQ(engine::textOf(widget("Text_tips")), textOf("VS_FailNoRoom"));
    EXPECT_EQ(partSize(), 0u) << "it only takes room";
    seconds(1);
    EXPECT_EQ(ends, 0) << "the login would take it away";
    answer();
    // Reading it also sets knowsOfRoom, which outlives the screen and keeps the second start
    // quiet.
    EXPECT_EQ(ends, 1);
    EXPECT_TRUE(withRoomFor(50'000, [&] { return run(); })) << "after a logout";
    EXPECT_FALSE(isOpen(UI_TYPE_MESSAGE_BOX));
}

// Another box is asked for while the failure is shown. The first answer must go to the failure and
// lead to the login, and only the second one to the other question.
TEST_F(UpdateTest, AQuestionOfOthersWaitsUntilHeHasReadWhy) {
    server.updates.offer("resources", {kNew, resources()});
    EXPECT_TRUE(withRoomFor(50'000, [&] { return open(), isAsked(); }));
    bool isAnswered = false;
    MessageBoxUILayer::ShowMessage(
        {.text = "another account?", .answer = {&ear, [&](int) { isAnswered = true; }}});
    answer();
    EXPECT_EQ(ends, 1);
    answer();
    EXPECT_TRUE(isAnswered);
}

// Why he was logged out, say. Where that box leads to another login, the update begins anew.
TEST_F(UpdateTest, WhatHeReadsAlreadyComesFirst) {
    // A box that is up before the update begins, and that the failure has to wait behind.
    const auto tell = [](const char* text) {
        MessageBoxUILayer::ShowMessage({.text = text, .forced = true});
    };
    const auto text = [] { return engine::textOf(widget("Text_tips")); };
    server.updates.offer("resources", {kNew, resources()});
    // The order matters. In the first round the screen is closed before the failure is read, so it
    // doesn't count as known and can still be shown in the second.
    for (const bool leadsOn : {true, false}) {
        SCOPED_TRACE(leadsOn);
        tell("logged out");
        // The wait gives the download time to fail behind the box; the true is only there for the
        // signature.
        withRoomFor(50'000, [this] { return open(), wait(), true; });
        EXPECT_EQ(text(), "logged out");
        if (leadsOn) UIManager::GetInstance().Close(UI_TYPE_UPDATE);
        answer();
        if (leadsOn) continue;
        frames();
        EXPECT_EQ(text(), textOf("VS_FailNoRoom"));
        answer();
        EXPECT_EQ(ends, 1);
    }

    tell("logged out");
    // Now the same with a lost connection, whose box has to wait its turn as well. Its answer
    // starts a second try, which breaks off at the same place and so leads to the login.
    server.updates.fault.cutAfter = 0;
    open();
    wait();
    EXPECT_EQ(text(), "logged out");
    answer();
    frames();
    EXPECT_EQ(text(), textOf("NetWorkDisconnect"));
    answer();
    ASSERT_TRUE(stepUntil([this] { return ends == 2; }));

    tell("logged out");
    server.updates.fault = {};
    // An update that succeeds has nothing to tell, so the login comes while the older box is still
    // open.
    EXPECT_TRUE(run()) << "nothing waits for that";
    EXPECT_EQ(textOf("tried"), kNew);
    EXPECT_EQ(text(), "logged out");
}

TEST_F(UpdateTest, TheArchiveGivesItsRoomToWhatIsInIt) {
    server.updates.offer("resources", {kNew, resources()});
    int unpacked = 0;
    // Looks at the disk at the moment of sync(). The archive must have left the folder by then,
    // and no descriptor may hold it either, because a deleted file keeps its room for as long as
    // it is open.
    files.synced = [&] {
        ++unpacked;
        EXPECT_EQ(partSize(), 0u);
        // The descriptor that lists the folder may be among the entries, and one may vanish
        // meanwhile; the error code turns that into an empty path.
        std::error_code gone;
        for (const auto& open : fs::directory_iterator("/proc/self/fd"))
            EXPECT_EQ(fs::read_symlink(open, gone).string().find(kResources.file), std::string::npos);
    };
    EXPECT_TRUE(run());
    EXPECT_EQ(unpacked, 1);
    EXPECT_EQ(textOf("tried"), kNew);
}

TEST_F(UpdateTest, ClosedInTheMiddleOfADownload) {
    server.updates.offer("resources", {kNew, resources()});
    server.updates.fault.bytesPerSecond = 50'000;
    open();
    ASSERT_TRUE(stepUntil([this] { return !server.updates.begins.empty(); }));
    UIManager::GetInstance().ClearAllUILayer();
    // Time for a late reply to arrive, which must neither reach the closed screen nor cause a
    // login.
    wait();
    EXPECT_EQ(ends, 0);
}

// The values lie on both sides of each edge: 0x15100000 is the first that counts and 0x151FFFFF
// the last.
TEST(UpdateErrors, OfTheNetworkFillARange) {
    for (const auto& [error, isNetwork] :
         {std::pair(0x150FFFFFu, false), {0x15100000u, true}, {0x151FFFFFu, true}, {0x15200000u, false}})
        EXPECT_EQ(isOfNetwork(error), isNetwork) << error;
}

// The unit changes at 1024 and not at 1000: 1023 bytes stay bytes, and 1000 << 20 stays at
// 1000.0MB.
TEST(UpdateSizes, AreShort) {
    const std::pair<std::uint64_t, const char*> sizes[] = {
        {0, "0.0B"}, {1023, "1023.0B"}, {1024, "1.0KB"}, {1 << 20, "1.0MB"}, {1000 << 20, "1000.0MB"}};
    for (const auto& [bytes, text] : sizes) EXPECT_EQ(UpdateUILayer::GetSize(bytes), text);
}

// --- resources

struct ResourcesTest : UpdateTest {
    ResourcesTest() {
        EXPECT_TRUE(arrive(kNew));
        EXPECT_TRUE(CopyDravoFilePath());
    }
    static bool arrive(const std::string& version) {
        const std::string bytes = resources(version);
        return arriveResources(readResources(bytes, *readVersion(version)).value());
    }
    static std::string used() { return ConfigLoadModel::GetDravoResourceUsePath(); }
    static std::string version() { return GetDravoVersion() ? GetDravoVersion()->text() : ""; }
    static std::string text() { return base::readFile(used() + "strings.xml").value_or(""); }
    // Asks the version file, the texts and the large file, so that a mixture of two sets is
    // noticed. The large file is equally long in all versions and only proves that nothing of it
    // is missing.
    static bool isWhole(const std::string& version) {
        return ResourcesTest::version() == version && text().find(version) != std::string::npos &&
               fs::file_size(used() + "UI/New/New.csb") == 100'000;
    }
    // With "" the set in use; ".new" and ".old" are the names that exist only while one set takes
    // the place of another.
    fs::path set(const char* ending) const { return folder / (std::string("Resources") + ending); }
};

// Kills the client at its first change of a file, then at its second, and so on until it gets
// through the whole exchange. After each kill, settling has to leave one complete set, old or new,
// without any remains.
TEST_F(ResourcesTest, AKillAtAnyStepLeavesOneWholeSet) {
    const std::string newer = "1.48.0.0";
    const auto isKilledAt = [](int step, const std::function<void()>& happens) {
        // The child dies in place of the test. Only the disk keeps what it has done; its memory,
        // with the steps counted down, is gone.
        const pid_t client = fork();
        if (client == 0) {
            files.stepsLeft = step;
            happens();
            // Leaves without destructors and without the test's own reports, which belong to the
            // parent.
            _exit(0);
        }
        int end = 0;
        waitpid(client, &end, 0);
        return WIFSIGNALED(end);
    };
    int step = 0;
    for (bool isKilled = true; isKilled; ++step) {
        SCOPED_TRACE(step);
        // Goes back to the older set, whatever the round before has left in place.
        ASSERT_TRUE(arrive(kNew) && CopyDravoFilePath());
        isKilled = isKilledAt(step, [&] { arrive(newer) && CopyDravoFilePath(); });
        // Settling is killed as well, at 0, 1, 2 and so on. Each try starts from what the last one
        // left, until one runs to its end.
        for (int start = 0; isKilledAt(start, settleResources);) ++start;
        // After a kill either version will do if it is whole; without one it has to be the newer.
        EXPECT_TRUE(isWhole(isKilled ? version() : newer)) << version() << text();
        EXPECT_FALSE(fs::exists(set(".old")) || fs::exists(set(".new")));
    }
    EXPECT_GT(step, 5);
}

// Each round lays down one kind of remains over the same set. Settling has to clear them and keep
// kNew, even where the remains claim the newer 1.48.0.0.
TEST_F(ResourcesTest, WhatEarlierVersionsHaveLeftGoes) {
    const fs::path waiting = folder / "Log/Resources", number = folder / "Log/korvu_version.dat";
    const std::pair<const char*, std::function<void()>> leftovers[] = {
        {"it couldn't be copied",
         [&] {
             fs::create_directories(waiting);
             fs::copy(set(""), waiting, fs::copy_options::recursive);
             EXPECT_TRUE(WriteDravoVersionFile(number, *readVersion("1.48.0.0")));
         }},
        {"half of it is copied", [&] { fs::create_directories(set(".new") / "UI"); }},
        {"between the sets", [&] { fs::rename(set(""), set(".old")); }},
    };
    for (const auto& [when, happens] : leftovers) {
        SCOPED_TRACE(when);
        happens();
        settleResources();
        EXPECT_TRUE(isWhole(kNew)) << version() << text();
        for (const fs::path& left : {waiting, number, set(".old"), set(".new")})
            EXPECT_FALSE(fs::exists(left)) << left;
    }
}

// The large file of 100,000 bytes doesn't fit under the limit, so unpacking fails and must take
// its half-made set away again.
TEST_F(ResourcesTest, AFullDiskKeepsTheOldSet) {
    const std::string newer = "1.48.0.0";
    EXPECT_FALSE(withRoomFor(50'000, [&] { return arrive(newer); }));
    EXPECT_TRUE(isWhole(kNew));
    EXPECT_FALSE(fs::exists(set(".new")));
    ASSERT_TRUE(arrive(newer));
    // With a limit of 0 no file can grow, so this passes only if the set is moved and not copied.
    EXPECT_TRUE(withRoomFor(0, CopyDravoFilePath)) << "it only takes a name";
    EXPECT_TRUE(isWhole(newer));
}

TEST_F(ResourcesTest, GiveWayToANewerProgram) {
    const fs::path file = folder / "korvu_version.dat";
    settleResources();
    EXPECT_TRUE(isWhole(kNew));
    ASSERT_TRUE(WriteDravoVersionFile(file, packagedVersion()));
    settleResources();
    EXPECT_EQ(version(), packagedVersion().text());
    EXPECT_NE(text(), "");

    ASSERT_TRUE(WriteDravoVersionFile(file, *readVersion("1.5.0.0")));
    settleResources();
    EXPECT_EQ(text(), "");
}

TEST_F(ResourcesTest, TheVersionFile) {
    const fs::path file = folder / "version";
    ASSERT_TRUE(WriteDravoVersionFile(file, *readVersion("1.46.2.0")));
    const std::string whole = base::readFile(file).value();
    // The last four bytes are the packed version 0x012E0200 with its lowest byte first. The length
    // is given because the text would otherwise end at the zero byte.
    EXPECT_EQ(whole, std::string("\x21\x73\x43\x67\x00\x02\x2E\x01", 8));
    // One byte too few, one too many, a wrong first byte, and a highest byte of 0xFF, which makes
    // the packed version negative.
    for (const std::string& damaged :
         {whole.substr(1), whole + "x", "x" + whole.substr(1), whole.substr(0, 7) + "\xFF"}) {
        base::replaceFile(file, damaged);
        EXPECT_FALSE(ReadDravoVersionFile(file));
    }
    EXPECT_FALSE(WriteDravoVersionFile(file, *readVersion("1.2.3.300")));
    // The folder is not created on the way; writing simply fails.
    EXPECT_FALSE(WriteDravoVersionFile(folder / "missing/version", *readVersion("1.2.3.4")));
}

}  // namespace
}  // namespace game
