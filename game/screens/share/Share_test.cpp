// A game is shown to friends, with the test as messaging service.
#include <gmock/gmock.h>

#include <filesystem>

#include "engine/draw/Texture.h"
#include "engine/ui/Ui.h"
#include "game/board/messages/GameManager.h"
#include "game/board/result/GameResultModel.h"
#include "game/bridge/account/LoginInfoManager.h"
#include "game/config/ConfigLoadModel.h"
#include "game/models/MatchModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/screens/share/ShareUILayer.h"
#include "game/settings/player/TableSession.h"
#include "game/shell/screens/ScreenTest.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/text/StringParser.h"
#include "sdk/Orvo.h"
#include "sdk/local/LocalSdk.h"

namespace game {
namespace {

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

// Starts each test logged in to Lurvi as player 10001. The SDK's callback stands in for the
// service: it keeps the texts that begin with "share" and drops the rest.
struct ShareTest : ScreenTest {
    ShareTest() {
        NPlsdkAdapter::Install();
        NOrvo::IOrvo::GetInstance().RegisterCallback(0, [this](int, std::string_view text) {
            if (text.starts_with("share")) shared.emplace_back(text);
        });
        ConfigLoadModel::GetInstance().Init();
        PlayerModel::GetInstance().SetMyUin(10001);
        PlayerModel::GetInstance().AddPlayerInfo(10001).strDisplayNick = "小明";
        logIn(LoginType::Lurvi);
    }
    ~ShareTest() override {
        // The callback holds this fixture, so it has to go before the fixture does.
        NOrvo::IOrvo::GetInstance().RegisterCallback(0, nullptr);
        NPlsdkAdapter::Install();
    }
    static void logIn(LoginType type) { LoginInfoManager::GetInstance().setLoginType(type); }
    static std::string picture() { return ShareUILayer::picture(); }

    void open() { screen = openScreen<ShareUILayer>(); }
    // The first frames let the capture end and the picture go out, the update brings the service's
    // answer, and the last frames let the screen react to it.
    void press(const char* button) {
        tap(*screen->find(button));
        frames(3);
        obase_target_unity_update();
        frames(2);
    }
    bool hasButtons() { return screen->find("bot")->visible(); }

    ShareUILayer* screen = nullptr;
    std::vector<std::string> shared;
};

// For each service and button, checks the label, the recorded target and the text that the service
// gets. The Lurvi texts don't name the file, so there only its existence shows that a picture was
// taken.
TEST_F(ShareTest, EachButtonHasItsReaders) {
    const std::string file = picture();
    const struct {
        LoginType login;
        const char *button, *label;
        std::string told;
        int target;
    } kCases[] = {
        {LoginType::Zank, "btn_haoyou", "sp_zankfri", "share 2 2 " + file, 1},
        {LoginType::Zank, "btn_pengyouquan", "sp_pelmo", "share 2 3 " + file, 2},
        {LoginType::Lurvi, "btn_haoyou", "sp_lrvfri", "share 1 0 MSG_INVITE", 1},
        {LoginType::Lurvi, "btn_pengyouquan", "sp_pengyouquan", "share 1 1 MSG_INVITE", 2},
    };
    // A success would mark the game as shared to the feed, and the disabled button would spoil the
    // later feed case.
    localSdk().shareWorks = false;
    for (const auto& reader : kCases) {
        SCOPED_TRACE(reader.label);
        shared.clear();
        // Removed each time, so that the file found below is this case's own.
        files().remove(file);
        logIn(reader.login);
        open();
        // Sharing a picture has to clear this, or the answer could be taken for the letter's.
        GameResultModel::GetInstance().lastGame.m_nSendToFriend = 1;  // a letter without an answer
        EXPECT_TRUE(screen->find(reader.label)->visible());
        // A bare tap instead of press(), which would run the frames and bring the buttons back
        // before they are looked at.
        tap(*screen->find(reader.button));
        EXPECT_FALSE(hasButtons()) << "they are not for the picture";
        EXPECT_EQ(GameResultModel::GetInstance().lastGame.m_nShareTarget, reader.target);
        EXPECT_EQ(GameResultModel::GetInstance().lastGame.m_nSendToFriend, 0);
        frames(4);
        EXPECT_TRUE(hasButtons());
        EXPECT_TRUE(files().exists(file));
        ASSERT_EQ(shared.size(), 1);
        EXPECT_EQ(shared[0], reader.told);
    }
}

// The feed button survives a failed share and a share to a friend; only a successful feed share
// disables it. Opening the screen again doesn't help, since the mark stays with the last game
// until Init() clears it.
TEST_F(ShareTest, TheFeedReadsOfAGameOnce) {
    const auto isOffered = [this] { return cast<Widget>(screen->find("btn_pengyouquan"))->enabled(); };
    open();
    localSdk().shareWorks = false;
    press("btn_pengyouquan");
    EXPECT_TRUE(isOffered());
    localSdk().shareWorks = true;
    EXPECT_EQ(tip(), "");
    press("btn_haoyou");
    EXPECT_EQ(tip(), game::textOf("ShareSuccessTips"));
    EXPECT_TRUE(isOffered());
    press("btn_pengyouquan");
    EXPECT_FALSE(isOffered());
    open();
    EXPECT_FALSE(isOffered());
    GameResultModel::GetInstance().Init();
    open();
    EXPECT_TRUE(isOffered());
}

TEST_F(ShareTest, WithoutAnAccountAnAppOrAPictureNothingIsShared) {
    logIn(LoginType::Guest);
    open();
    // The nick set by the fixture is not shown to a guest; the name comes from the uin.
    EXPECT_EQ(textOf(screen->find("txt_name")), "V10001");
    press("btn_haoyou");
    EXPECT_TRUE(isOpen(UI_TYPE_MESSAGE_BOX));
    UIManager::GetInstance().Close(UI_TYPE_MESSAGE_BOX);

    logIn(LoginType::Zank);
    // Zank is the chosen login but its app is gone, which is the other reason for a message.
    localSdk().installed.clear();
    open();
    press("btn_pengyouquan");
    EXPECT_TRUE(isOpen(UI_TYPE_MESSAGE_BOX));
    UIManager::GetInstance().Close(UI_TYPE_MESSAGE_BOX);

    logIn(LoginType::Lurvi);
    files().remove(picture());
    // A folder of the same name keeps the file from being written, so the capture fails. The
    // player gets no message for that, only his buttons back.
    files().makeFolder(picture());  // in its way
    open();
    press("btn_haoyou");
    EXPECT_TRUE(hasButtons());
    EXPECT_FALSE(isOpen(UI_TYPE_MESSAGE_BOX));
    EXPECT_THAT(shared, IsEmpty());
    // The folder would block the pictures of later tests.
    std::filesystem::remove(picture());
}

// The tap only asks for the capture. All layers are closed before a frame has run, so the request
// must end with its screen.
TEST_F(ShareTest, ALogoutMeanwhileEndsIt) {
    open();
    tap(*screen->find("btn_haoyou"));
    UIManager::GetInstance().ClearAllUILayer();
    frames(5);
    EXPECT_THAT(shared, IsEmpty());
}

// The names missed so far are taken away first, so the last check speaks only of the two layouts
// opened here. An attack of 61 is expected to light the second star but not the third.
TEST_F(ShareTest, TheCardTellsOfTheGame) {
    GameData& game = GameManager::GetInstance().gameData();
    game.kills = 12;
    game.reportRecord[CHESS_MARSHAL] = 1;
    game.reportScore = {.attack = 61};
    takeMissingNames();
    open();
    EXPECT_EQ(textOf(screen->find("txt_KillTotal")), "12");
    EXPECT_EQ(textOf(screen->find("Kill_5/txtKillCount")), "1");
    EXPECT_TRUE(screen->find("Attack/img_star2")->visible());
    EXPECT_FALSE(screen->find("Attack/img_star3")->visible());
    EXPECT_FALSE(screen->findIfAny("DuanWei"));
    // The match scene brings the layout with the badge, which the plain one lacks.
    TableSession::GetInstance().setCurGameSceneID(MatchModel::kScene);
    open();
    EXPECT_TRUE(screen->find("DuanWei")->visible());
    EXPECT_THAT(takeMissingNames(), IsEmpty());
}

TEST_F(ShareTest, ThePictureOfAnUprightGameStandsUpright) {
    // Has to be in place before open(), since the layout and m_isUpright are settled in the
    // constructor.
    const Playing flipVariant(Play::FlipVariant);
    TableSession& session = TableSession::GetInstance();
    session.m_adwSeatUin = session.m_adwSeatUinKept = {20001, 10001};
    // The opposite order to the seats, so the heads show which list the card follows: the last
    // game's, with 10001 first.
    GameResultModel::GetInstance().lastGame.players = {10001, 20001};
    PlayerModel::GetInstance().AddPlayerInfo(20001).strDisplayNick = "子龙";
    open();
    EXPECT_EQ(textOf(screen->find("head_0/txt_name")), "小明");
    EXPECT_EQ(textOf(screen->find("head_1/txt_name")), "子龙");
    press("btn_haoyou");
    EXPECT_EQ(shared.size(), 1);
    // Without this the size could come from a cached picture instead of the file just written.
    sheets().forget(picture());
    EXPECT_EQ(sheets().file(picture())->size(), Size(640, 1136));
    EXPECT_FALSE(screen->find("sp_logo")->visible());
}

}  // namespace
}  // namespace game
