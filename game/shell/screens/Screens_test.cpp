// The frame of all screens, shown by three small ones: a list of rows, a pop-up that closes on a tap beside
// it, and the message box of the client.
#include <gmock/gmock.h>
#include <malloc.h>

#include "engine/media/Sound.h"
#include "engine/ui/ListView.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextField.h"
#include "game/notices/Notices.h"
#include "game/shell/screens/AbstractLayer.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/ScreenTest.h"

#if defined(__SANITIZE_ADDRESS__)
extern "C" std::size_t __sanitizer_get_current_allocated_bytes();
#endif

namespace game {
namespace {

using namespace engine;
using testing::ElementsAre;

// --- a list of rows

constexpr Notice<> kRank{"rank"};

struct RankUILayer : UIBaseLayer {
    explicit RankUILayer(std::vector<std::string> players)
        : UIBaseLayer(
              {.type = UI_TYPE_RANK_LIST,
               .layout = "Test/Rank.csb",
               .blockAllTouch = true,
               .widgets = {{"List", &RankUILayer::list}, {"Node_top/Button_close", &RankUILayer::Hide}},
               .notices = {{kRank, &RankUILayer::Fill}}}),
          names(std::move(players)) {}

    void Start() override {
        list->setTemplate(list->item(0));
        Fill();
    }
    void Fill() {
        list->removeItems();
        for (const auto& name : names) setText(FindChildNode(list->addCopy(), "TextName"), name);
    }

    std::vector<std::string> names;
    ListView* list = nullptr;
};

// --- a pop-up that closes on a tap beside it

struct GiftUILayer : UIBaseLayer {
    GiftUILayer()
        : UIBaseLayer({.type = UI_TYPE_ITEM_GET,
                       .layout = "Test/PopUp.csb",
                       .blockAllTouch = true,
                       .bgNameForSideHide = "Sp_bg",
                       .lowRatioMoves = {{"Sp_bg", 0.5f}}}) {}
};

// --- the same as a screen that may be open several times

struct NoticeLayer : AbstractLayer {
    explicit NoticeLayer(bool modal = true, std::vector<std::string>* told = nullptr)
        : AbstractLayer({.type = UI_TYPE_ABOUT, .layout = "Test/Notice.csb"}, modal), log(told) {}
    void onCreate() override { tell("create"); }
    void onStart() override { tell("start"); }
    void onStop() override { tell("stop"); }
    void onDestroy() override { tell("destroy"); }
    void tell(const char* what) {
        if (log) log->push_back(what);
    }
    std::vector<std::string>* log;
};

struct Panel : UIBaseLayer {
    explicit Panel(eUIType type = UI_TYPE_TASK) : UIBaseLayer({.type = type, .layout = "Test/PopUp.csb"}) {}
};

struct ScreensTest : ScreenTest {
    ScreensTest() {
        sceneFile("Test/Rank.csb",
                  R"(<layout><node name="Node_top"><button name="Button_close" x="1000" y="600" w="60"
                  h="60"/></node><list name="List" x="100" y="100" w="400" h="300"><panel w="400" h="50">
                  <text name="TextName"/></panel></list></layout>)");
        sceneFile("Test/PopUp.csb", R"(<layout><image name="Sp_bg" w="600" h="400"/></layout>)");
        sceneFile("Test/Notice.csb",
                  R"(<layout><image name="Sp_bg" x="568" y="320" w="600" h="400"/></layout>)");
    }

    std::vector<std::string> log;

    // Whether a tap there came through all screens.
    bool passes(Vec2 at) {
        bool heard = false;
        auto below = make<TouchListener>();
        below->began = [&](const Touch&) { return heard = true; };
        scene->listen(below);
        tap(at);
        scene->stopListening(below.get());
        return heard;
    }
};

TEST_F(ScreensTest, OnlyAModalOneTakesTheKeyboardAway) {
    const auto field = make<TextField>();
    scene->add(field);
    field->open();
    openScreen<Panel>();
    EXPECT_TRUE(field->editing());
    openScreen<GiftUILayer>();
    EXPECT_FALSE(field->editing());
}

TEST_F(ScreensTest, OpenAndCloseByType) {
    auto* rank = openScreen<RankUILayer>(std::vector<std::string>{"张三", "李四"});
    ASSERT_TRUE(rank);
    EXPECT_EQ(UIManager::GetInstance().GetUILayer(UI_TYPE_RANK_LIST), rank);
    EXPECT_EQ(textOf(find(rank->list->item(1), "TextName")), "李四");

    auto second = createScreen<RankUILayer>(std::vector<std::string>{});
    EXPECT_FALSE(second->Show());
    second->Hide();
    EXPECT_EQ(UIManager::GetInstance().GetUILayer(UI_TYPE_RANK_LIST), rank);
    EXPECT_EQ(rank->parent(), scene);

    rank->names.push_back("王五");
    notices().post(kRank);
    EXPECT_EQ(rank->list->count(), 3);

    tap(*rank->find("Button_close"));
    EXPECT_FALSE(isOpen(UI_TYPE_RANK_LIST));
    notices().post(kRank);  // to nobody
    frames();
    EXPECT_TRUE(scene->children().empty());
}

TEST_F(ScreensTest, WithoutTheirSceneFileTheyDontOpen) {
    sceneFile("Test/PopUp.csb", "");
    sceneFile("Test/Notice.csb", "");
    EXPECT_FALSE(openScreen<GiftUILayer>());
    EXPECT_FALSE(isOpen(UI_TYPE_ITEM_GET));
    EXPECT_FALSE(createScreen<NoticeLayer>());
    frames();
    EXPECT_TRUE(scene->children().empty());
}

TEST_F(ScreensTest, CloseTogetherEvenIfOneWontGo) {
    struct Stubborn : Panel {
        void Hide() override {}
    };
    openScreen<Stubborn>();
    openScreen<GiftUILayer>();
    openScreen<NoticeLayer>(true, &log);
    UIManager::GetInstance().ClearAllUILayer();
    EXPECT_FALSE(isOpen(UI_TYPE_TASK) || isOpen(UI_TYPE_ITEM_GET) || isOpen(UI_TYPE_ABOUT));
    EXPECT_THAT(log, ElementsAre("create", "start", "stop"));
}

TEST_F(ScreensTest, OneThatWentWithItsSceneCountsAsClosed) {
    openScreen<GiftUILayer>();
    frame({1136, 640});
    EXPECT_FALSE(isOpen(UI_TYPE_ITEM_GET));
    EXPECT_TRUE(openScreen<GiftUILayer>());
}

TEST_F(ScreensTest, SeveralOfASecondKind) {
    auto first = createScreen<NoticeLayer>(true, &log);
    EXPECT_TRUE(first->Show());
    EXPECT_FALSE(first->Show());
    EXPECT_TRUE(openScreen<NoticeLayer>());
    EXPECT_EQ(UIManager::GetInstance().GetUILayer(UI_TYPE_ABOUT), first.get());

    first->Hide();
    first->Hide();
    first = nullptr;
    frames();
    EXPECT_THAT(log, ElementsAre("create", "start", "stop", "destroy"));

    log.clear();
    createScreen<NoticeLayer>(true, &log);
    frames();
    EXPECT_THAT(log, ElementsAre("create", "destroy")) << "never shown";
}

TEST_F(ScreensTest, TouchesOnFramesOfAllShapes) {
    for (const Size pixels : {Size{1136, 640}, Size{1920, 1080}, Size{1024, 768}}) {
        SCOPED_TRACE(pixels.width);
        const auto beside = Vec2{100, 320};

        frame(pixels);
        Vec2 panel = middle(*openScreen<Panel>()->find("Sp_bg"));
        EXPECT_FALSE(passes(panel));
        EXPECT_FALSE(passes(panel + Vec2{299, 199}));
        EXPECT_TRUE(passes(panel + Vec2{301, 0}));
        EXPECT_TRUE(passes(beside));

        frame(pixels);
        panel = middle(*openScreen<GiftUILayer>()->find("Sp_bg"));
        EXPECT_NEAR(panel.y, stage().size().height / 2, 1);
        EXPECT_FALSE(passes(panel));
        EXPECT_TRUE(isOpen(UI_TYPE_ITEM_GET));
        EXPECT_FALSE(passes(beside)) << "it blocks all touches";
        EXPECT_FALSE(isOpen(UI_TYPE_ITEM_GET)) << "closed by the tap";

        frame(pixels);
        openScreen<NoticeLayer>(false);
        EXPECT_FALSE(passes({568, 320}));
        EXPECT_TRUE(passes(beside));
        EXPECT_TRUE(isOpen(UI_TYPE_ABOUT));
        openScreen<NoticeLayer>(true);
        EXPECT_FALSE(passes({568, 320}));
        EXPECT_FALSE(passes(beside)) << "modal";
        EXPECT_TRUE(passes(beside)) << "closed, and the one below keeps nothing";
    }
}

TEST_F(ScreensTest, BackAsksOnceWhetherToQuit) {
    openScreen<GiftUILayer>();
    openScreen<Panel>();
    openScreen<NoticeLayer>();
    {
        const Playing tutorial(Play::Tutorial);
        stage().releaseKey(kBackKey);
        EXPECT_FALSE(isOpen(UI_TYPE_MESSAGE_BOX));
    }
    stage().releaseKey(kBackKey + 1);
    EXPECT_FALSE(isOpen(UI_TYPE_MESSAGE_BOX));
    openScreen<Panel>(UI_TYPE_HOME);
    stage().releaseKey(kBackKey);
    frames();
    EXPECT_EQ(
        std::ranges::count_if(scene->children(), [](auto& child) { return cast<MessageBoxUILayer>(child); }),
        1);

    auto* box = UIManager::GetInstance().GetUILayer(UI_TYPE_MESSAGE_BOX);
    tap(*box->find("Button_cancel"));
    EXPECT_FALSE(isOpen(UI_TYPE_MESSAGE_BOX));
    EXPECT_FALSE(stage().ended());

    Ref ear;
    bool told = false;
    notices().observe(&ear, NOTIFY_ON_QUIT, [&] { told = true; });
    stage().releaseKey(kBackKey);
    tap(*UIManager::GetInstance().GetUILayer(UI_TYPE_MESSAGE_BOX)->find("Button_ok"));
    EXPECT_TRUE(stage().ended() && told);
}

TEST_F(ScreensTest, MessageBoxes) {
    const auto tell = [&](std::string name) {
        return [this, name](int button) { log.push_back(name + std::to_string(button)); };
    };
    const auto box = [] {
        return UIManager::GetInstance().GetUILayer<MessageBoxUILayer>(UI_TYPE_MESSAGE_BOX);
    };

    openScreen<Panel>();  // hears the back key too, and must not ask whether to quit
    MessageBoxUILayer::ShowMessage("一", true, tell("first"));
    const float ok = box()->find("Button_ok")->position().x,
                cancel = box()->find("Button_cancel")->position().x;
    MessageBoxUILayer::ShowMessage("二", false, [&](int button) {
        tell("second")(button);
        box()->SetTips("三");
        box()->SetCloseOnOk(false);
        box()->SetCallback([&](int again) {
            tell("third")(again);
            MessageBoxUILayer::ShowMessage("四");
        });
    });
    EXPECT_FALSE(box()->find("Button_cancel"));
    EXPECT_EQ(box()->find("Button_ok")->position().x, (ok + cancel) / 2);

    stage().releaseKey(kBackKey);
    frames();
    ASSERT_TRUE(box());
    EXPECT_EQ(textOf(box()->find("Text_tips")), "三");
    tap(*box()->find("Button_ok"));
    ASSERT_TRUE(box()) << "the one that the callback has opened";
    EXPECT_EQ(textOf(box()->find("Text_tips")), "四");
    EXPECT_THAT(log, ElementsAre("second1", "third1"));

    const Playing tutorial(Play::Tutorial);
    MessageBoxUILayer::ShowMessage("五");
    EXPECT_FALSE(box());
}

TEST_F(ScreensTest, FramesOfAllShapes) {
    struct {
        Size pixels;
        bool low, pad;
        float height, offset;
    } const cases[] = {
        {{1136, 640}, true, false, 640, 0},   {{2272, 1280}, true, false, 640, 0},
        {{1920, 1080}, false, false, 640, 0}, {{2000, 1000}, false, false, 640, 0},
        {{1280, 800}, true, false, 710, 70},  {{1024, 768}, true, true, 852, 212},
    };
    for (const auto& at : cases) {
        SCOPED_TRACE(at.pixels.width);
        frame(at.pixels);
        EXPECT_EQ(UIManager::IsLowScreenRatio(), at.low);
        EXPECT_EQ(UIManager::IsPad(), at.pad);
        EXPECT_NEAR(stage().size().height, at.height, 0.01f);
        EXPECT_EQ(stage().size().width, 1136);
        EXPECT_NEAR(UIManager::GetScreenOffsetY(), at.offset, 0.01f);
    }
    auto node = make<Node>();
    UIManager::MoveOffsetForLowScreenRatio(node.get(), 0.5f);
    UIManager::ScaleBgForLowScreenRatio(node.get(), 1, UIManager::kUpward);
    EXPECT_EQ(node->position(), (Vec2{0, 106}));
    EXPECT_EQ(node->scale(), (Vec2{1, 1.33125f}));
}

TEST_F(ScreensTest, MoneyTexts) {
    const std::pair<std::int64_t, const char*> cases[] = {
        {-5, "-5"}, {100000, "100000"}, {100001, "10万"}, {987654321, "98765万"}};
    for (const auto& [amount, text] : cases) EXPECT_EQ(UIManager::FormatMoneyText(amount), text);
}

std::size_t memoryInUse() {
#if defined(__SANITIZE_ADDRESS__)
    return __sanitizer_get_current_allocated_bytes();
#else
    return mallinfo2().uordblks;
#endif
}

TEST_F(ScreensTest, LeaveNothingBehind) {
#if defined(__SANITIZE_ADDRESS__)
    constexpr int kTimes = 500;
#else
    constexpr int kTimes = 10000;
#endif
    const auto openAndClose = [&](int times) {
        for (int i = 0; i < times; ++i) {
            openScreen<RankUILayer>(std::vector<std::string>{"张三", "李四"})->Hide();
            openScreen<NoticeLayer>()->Hide();
            frames();
        }
    };
    openAndClose(50);
    const std::size_t before = memoryInUse();
    openAndClose(kTimes);
    EXPECT_LT(memoryInUse(), before + 4096);
}

}  // namespace
}  // namespace game
