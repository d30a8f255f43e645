// From the home screen into a room as a player goes: by touch, and with real servers.
#include <gmock/gmock.h>

#include "engine/assets/Files.h"
#include "engine/ui/ListView.h"
#include "engine/ui/Ui.h"
#include "game/bridge/testing/World.h"
#include "game/launch/MainController.h"
#include "game/launch/Screens.h"
#include "game/models/Models.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/room/SelectFieldModel.h"
#include "game/shell/models/CXModelManager.h"
#include "game/shell/screens/ScreenTest.h"

namespace game {
namespace {

struct IntoRoomTest : ScreenTest, World {
    IntoRoomTest() {
        engine::files().setWritable(phone.folder.string());  // with the servers' key
        installModels();
        installScreens();
        CXModelManager::GetInstance().Init();
        engine::notices().observe(&ear, NOTIFY_ON_ENTER_ROOM_SUCCESS, [this] { isIn = true; });
        logIn("lurvi-ming");
        if (!stepUntil([] { return PlayerModel::GetInstance().GetMyInfo() != nullptr; }))
            throw std::runtime_error("nobody has logged in");
        switchMainScene(MAIN_SCENE_GAMESELECT);
        seconds(1);
    }
    ~IntoRoomTest() override { engine::files().setWritable(home); }

    static void press(eUIType type, std::string_view widget) {
        tap(*UIManager::GetInstance().GetUILayer(type)->find(widget));
        seconds(0.6f);
    }

    std::string home = engine::files().writable();
    engine::Ref ear;
    bool isIn = false;
};

TEST_F(IntoRoomTest, OfEachMode) {
    const struct {
        std::vector<const char*> way;  // on the home screen
        GameRoomType type;
        std::int32_t scene;
    } cases[] = {
        {{"button_dantiao"}, ROOM_DANTIAO_ANQI, 10087},
        {{"button_siguo", "button_anqi"}, ROOM_SIGUO_ANQI, 11087},
        {{"button_siguo", "button_mingqi"}, ROOM_SIGUO_MINGQI, 21087},
    };
    for (const auto& [way, type, scene] : cases) {
        SCOPED_TRACE(way.back());
        for (const char* button : way) press(UI_TYPE_HOME, button);
        ASSERT_TRUE(isOpen(UI_TYPE_SELECT_FIELD));
        press(UI_TYPE_SELECT_FIELD, "btn_GoBack");
        ASSERT_FALSE(isOpen(UI_TYPE_SELECT_FIELD));

        for (const char* button : way) press(UI_TYPE_HOME, button);
        press(UI_TYPE_SELECT_FIELD, "ImageItem");
        EXPECT_TRUE(stepUntil([this] { return isIn; }));
        EXPECT_FALSE(isOpen(UI_TYPE_SELECT_FIELD));
        EXPECT_EQ(SelectFieldModel::GetInstance().m_eGameRoomType, type);
        const auto* me = server.rooms.find(PlayerModel::GetInstance().GetMyUin());
        ASSERT_TRUE(me && me->room);
        EXPECT_EQ(me->room->scene, scene);

        isIn = false;
        SelectFieldModel::GetInstance().ReqExitGame();
        EXPECT_TRUE(stepUntil([me] { return !me->room; }));
        switchMainScene(MAIN_SCENE_GAMESELECT);
        seconds(1);
    }
}

}  // namespace
}  // namespace game
