// Scene files come with updates, too, and may lack what the code looks for: here all of them lack everything.
#include <filesystem>
#include <fstream>

#include "game/launch/LaunchedTest.h"
#include "game/models/items/ItemInfoCfg.h"
#include "game/shell/screens/ways/Activities.h"
#include "game/shell/screens/ways/AroundGame.h"
#include "game/shell/screens/ways/AtTable.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Formations.h"
#include "game/shell/screens/ways/Home.h"
#include "game/shell/screens/ways/Items.h"
#include "game/shell/screens/ways/Login.h"
#include "game/shell/screens/ways/Mail.h"
#include "game/shell/screens/ways/Players.h"
#include "game/shell/screens/ways/Rooms.h"
#include "game/shell/screens/ways/Settings.h"
#include "game/shell/screens/ways/Store.h"
#include "game/shell/screens/ways/Table.h"
#include "game/shell/screens/ways/Tutorials.h"
#include "game/shell/screens/ways/Vip.h"

namespace game {
namespace {

namespace fs = std::filesystem;

struct BareScenesTest : LaunchedTest {
    BareScenesTest() {
        // Builds a second tree beside the real assets: for each .csb file one of the same relative
        // path that holds a layout with a size and no children. Other files are passed over, so
        // pictures and the like still come from where they were.
        const fs::path bare = phone.folder / "bare";
        for (const auto& entry : fs::recursive_directory_iterator("assets")) {
            if (entry.path().extension() != ".csb") continue;
            const fs::path file = bare / fs::relative(entry.path(), "assets");
            // An output stream creates the file but not the folders above it.
            fs::create_directories(file.parent_path());
            // The stream is a temporary and closes at the end of the statement, so the file is
            // complete before a screen loads it.
            std::ofstream(file) << R"(<layout w="600" h="400"/>)";
        }
        // The three folders match the ways in which a scene can be named. The bare copy of
        // UI/MainUI/X.csb is found as X.csb through the first, as MainUI/X.csb through the second
        // and under its full path through the third. In front of the real folders, they win over
        // them.
        engine::files().addSearchPathInFront(bare.string() + "/UI/MainUI/");
        engine::files().addSearchPathInFront(bare.string() + "/UI/");
        engine::files().addSearchPathInFront(bare.string() + "/");
    }
};

TEST_F(BareScenesTest, EveryScreenGoesOnWithoutItsWidgets) {
    // A name for the failure message, and how to open the screen with arguments that it can work
    // with. The function returns whether it opened.
    const std::pair<const char*, std::function<bool()>> screens[] = {
        {"sign-in", [] { return openScreen(ways::SignIn); }},
        {"tasks", [] { return openScreen(ways::Tasks); }},
        {"activities", [] { return openScreen(ways::Activity, Activities::All); }},
        {"chat", [] { return openScreen(ways::Chat); }},
        {"losses", [] { return openScreen(ways::PieceTracker, 1); }},
        {"peace", [] { return openScreen(ways::Peace, {}); }},
        {"coins lack", [] { return openScreen(ways::CoinsLack); }},
        {"coin gift", [] { return openScreen(ways::CoinGift, {500, 1}); }},
        {"emoji", [] { return openScreen(ways::EmojiShop); }},
        {"formations", [] { return openScreen(ways::Formations); }},
        {"formation", [] { return openScreen(ways::FormationChoice); }},
        {"items", [] { return openScreen(ways::ItemsReceived, ReceivedItems({{kCoinItem, 5}})); }},
        {"mail", [] { return openScreen(ways::Mail); }},
        {"notice", [] { return openScreen(ways::Notice, 0); }},
        {"profile", [] { return openScreen(ways::PlayerInfo, PlayerModel::GetInstance().GetMyUin()); }},
        {"friends", [] { return openScreen(ways::Friends); }},
        {"new friend", [] { return openScreen(ways::AddFriend); }},
        {"invite", [] { return openScreen(ways::InviteFriends); }},
        {"replays", [] { return openScreen(ways::Replays); }},
        {"match", [] { return openScreen(ways::Match); }},
        {"rules", [] { return openScreen(ways::Rules); }},
        {"settings", [] { return openScreen(ways::Settings); }},
        {"real name", [] { return openScreen(ways::RealName); }},
        {"store", [] { return openScreen(ways::Store, STORE_TAB_ITEM); }},
        {"bag", [] { return openScreen(ways::Store, STORE_TAB_BAG); }},
        {"recharge", [] { return openScreen(ways::Recharge, RECHARGE_TAB_DIAMOND); }},
        {"vip gift", [] { return openScreen(ways::VipGift, {2, 30, 10}); }},
        {"vip levels", [] { return openScreen(ways::VipLevels); }},
        {"vip letter", [] { return openScreen(ways::VipInvitation); }},
        {"rooms", [] { return openScreen(ways::Rooms, {1}); }},
        {"flip rooms", [] { return openScreen(ways::FlipRooms, {}); }},
        {"flip table", [] { return openScreen(ways::FlipTable); }},
        {"table", [] { return openScreen(ways::Table); }},
        {"result", [] { return openScreen(ways::GameResult); }},
    };
    for (const auto& [name, opens] : screens) {
        SCOPED_TRACE(name);
        // Back to a new home screen before each row, so that no screen stands on what the row
        // before has left open. Home is bare as well, and is checked each time.
        switchMainScene(MAIN_SCENE_GAMESELECT);
        wait(0.3f);
        EXPECT_TRUE(isOpen(UI_TYPE_HOME));
        // Expected, not asserted: a screen that fails is named by the trace, and the rows after it
        // still run.
        EXPECT_TRUE(opens());
        // A second of running on, since a screen may look for its widgets in later frames too, not
        // only while it opens.
        wait(1);
    }
    // The login comes last and outside the table, because it is a main scene of its own, where the
    // rows start from home.
    switchMainScene(MAIN_SCENE_LOGIN);
    wait(1);
    EXPECT_TRUE(isOpen(UI_TYPE_LOGIN_CHOOSE));
}

}  // namespace
}  // namespace game
