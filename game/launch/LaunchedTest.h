// For tests of the whole client: a player who has logged in stands on the home screen, and goes on by touch. The servers
// are real.
//
//     struct IntoRoomTest : LaunchedTest {};
//     TEST_F(IntoRoomTest, ...) {
//         press(UI_TYPE_HOME, "button_dantiao");
//         ASSERT_TRUE(live(5, [] { return isOpen(UI_TYPE_SELECT_FIELD); }));
//     }
#pragma once

#include "engine/assets/Files.h"
#include "engine/loop/Ticker.h"
#include "engine/ui/ListView.h"
#include "engine/ui/Ui.h"
#include "game/bridge/testing/World.h"
#include "game/launch/MainController.h"
#include "game/launch/Screens.h"
#include "game/models/Models.h"
#include "game/models/player/PlayerModel.h"
#include "game/shell/models/CXModelManager.h"
#include "game/shell/screens/ScreenTest.h"
#include "game/shell/screens/ways/Home.h"
#include "game/shell/screens/ways/Rooms.h"
#include "game/shell/screens/ways/Table.h"
#include "localserver/testing/FaultyLine.h"

namespace game {

struct LaunchedTest : ScreenTest, World {
    LaunchedTest() {
        engine::files().setWritable(phone.folder.string());  // with the servers' key
        engine::files().addSearchPath("UI");
        server.rooms.patience = server.rooms.options.thinkTime = std::chrono::seconds(1);
        signIn().lastDay = localserver::SignIn::today();  // or it would lie above the home screen
        server.community.vipGifts.of(uin()).lastDay = localserver::SignIn::today();
        launch();
    }
    ~LaunchedTest() override { engine::stage().reset(); }

    // Who plays, and what the servers know of him.
    std::uint32_t uin() const {
        return std::ranges::find(server.world.players, kPlayer, &localserver::Player::openId)->uin;
    }
    localserver::SignIn::Days& signIn() { return server.community.signIn.of(uin()); }
    localserver::Estate& estate() { return server.community.property.of(uin()); }

    // The app starts, and its player logs in.
    void launch() {
        begin(kPlayer);
        if (!stepUntil(isLoggedIn)) throw std::runtime_error("nobody has logged in");
        seconds(1);
        settle();
    }
    // The same, but the servers have told nothing of him yet.
    void begin(std::string_view player = kPlayer) {
        installModels();
        installScreens();
        CXModelManager::GetInstance().Init();
        switchMainScene(MAIN_SCENE_GAMESELECT);  // a login leads there anew
        logIn(player);
    }
    static bool isLoggedIn() {
        const auto* me = PlayerModel::GetInstance().GetMyInfo();
        return me && me->llCoin > 0;
    }
    // Until nothing is on its way that would change what the client knows of him.
    bool settle() {
        return stepUntil([] {
            return !NetManager::sharedNetManager().isOpen(
                {CS_TAMBOHALL_FETCH_MY_ITEM, CS_TAMBOHALL_QUERY_PERSONAL_INFO});
        });
    }
    // It ends without a word to anybody.
    void kill() {
        engine::stage().reset();
        releaseShared();
        frame({1136, 640});
        startClient();
    }
    void restart() {
        kill();
        launch();
    }

    static void press(eUIType type, std::string_view widget) {
        Screen* screen = UIManager::GetInstance().GetUILayer(type);
        if (!screen) throw std::runtime_error("closed: the screen with " + std::string(widget));
        tap(*screen->find(widget));
        seconds(0.6f);
    }
    const localserver::Guest& me() { return *server.rooms.find(PlayerModel::GetInstance().GetMyUin()); }

    // Time goes by for all, until something has happened.
    template <class Done>
    bool live(float time, Done done) {
        for (int frame = 0; frame < int(time * 30) && !done(); ++frame) {
            frames();
            clock += std::chrono::milliseconds(33);
            server.Update(std::chrono::milliseconds(0));
            server.rooms.advance(std::chrono::milliseconds(33));
            if (line_) line_->Update();
        }
        return done();
    }
    void wait(float time) {
        live(time, [] { return false; });
    }
    // For minutes, a frame each second. The stage takes no such steps, but its timers do.
    template <class Done>
    bool doze(int time, Done done) {
        for (; time > 0 && !done(); --time) {
            frames();
            engine::ticker().step(1);
            clock += std::chrono::seconds(1);
            server.Update(std::chrono::milliseconds(0));
            server.rooms.advance(std::chrono::seconds(1));
        }
        return done();
    }

    // From the home screen to a table of the cross-shaped board, by these buttons.
    void enter(const std::vector<const char*>& way) {
        for (const char* button : way) press(UI_TYPE_HOME, button);
        press(UI_TYPE_SELECT_FIELD, "ImageItem");
        ASSERT_TRUE(live(5, [] { return isOpen(UI_TYPE_GAME_CONTROLLER); }));
        wait(1);
    }

    // He logs in again and again, and each time these lines are away at another moment of it, for a short or a long while.
    void loseLineAtLogin(std::initializer_list<localserver::FrameServer*> lines,
                         const std::function<void()>& then) {
        for (const float from : {0.f, 0.1f, 0.3f, 0.6f, 1.f, 1.5f, 2.5f, 4.f})
            for (const float time : {1.f, 5.f}) {
                SCOPED_TRACE(std::to_string(from) + " s after the login, for " + std::to_string(time));
                kill();
                begin();
                wait(from);
                for (auto* line : lines) line->goDown();
                wait(time);
                for (auto* line : lines) line->comeBack();
                then();
            }
    }
    // From his next link to the room server on.
    localserver::FaultyLine& putLineBetween() {
        line_.emplace(server.rooms.frames.port());
        SorvGame::GetServerSettings().roomPort = line_->port();
        return *line_;
    }

    // What may become of the community server while he plays on. `lose` as often as he likes, and `find` after it.
    struct HallLoss {
        const char* how;
        std::function<void()> lose, find;
    };
    std::array<HallLoss, 2> hallLosses() {
        auto& community = server.community;
        const auto hangUp = [&community](const auto& request) { community.frames.hangUp(request.client); };
        return {{{"it falls silent", [&] { community.isSilent = true; }, [&] { community.isSilent = false; }},
                 {"it hangs up on whoever comes",
                  [&, hangUp] { community.frames.onMessage = hangUp, community.frames.hangUpAll(); },
                  [&, take = community.frames.onMessage] { community.frames.onMessage = take; }}}};
    }

    static constexpr std::string_view kPlayer = "lurvi-ming";

private:
    std::optional<localserver::FaultyLine> line_;
};

}  // namespace game
