#include "app/studio/Studio.h"

#include "app/Phone.h"
#include "app/Servers.h"
#include "engine/assets/Files.h"
#include "engine/loop/Random.h"
#include "engine/scene/Stage.h"
#include "game/launch/MainController.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/room/GameModel.h"
#include "game/models/room/SelectFieldModel.h"
#include "game/settings/MyUserDefault.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/Home.h"

namespace app {
namespace {

using namespace std::chrono_literals;
using engine::stage;
using game::From;
using game::PlayerModel;
using Clock = std::chrono::steady_clock;

constexpr auto kFrame = 33ms;

bool isHome() {
    const auto* me = PlayerModel::GetInstance().GetMyInfo();
    return game::UIManager::GetInstance().GetUILayer(game::UI_TYPE_HOME) && me && me->llCoin > 0;
}

}  // namespace

Studio::Studio() {
    engine::dice().seed(1);  // the same every time
    startDesktop(stage().frame(), engine::files().writable());
    const std::string servers = engine::files().writable() + "servers/";
    servers_.install(servers);
    if (!useServers(servers + localserver::LocalServer::kSettings)) throw std::runtime_error("no servers");
    client_.applicationDidFinishLaunching();
    play(5);  // the splash
}

Studio::~Studio() {
    stage().reset();
}

void Studio::logIn() {
    game::MyUserDefault::sharedUserDefault().setIsAgreeLoginPrivacy(true);
    enter(From::Login);
    play(1);
    game::tap("Button_zank");
    const auto end = Clock::now() + 10s;
    while (!isHome() && Clock::now() < end) play(stage().interval());
    if (!isHome()) throw std::runtime_error("the player doesn't get in");
    play(6);  // until all has come that the home screen asks for
    clock_.emplace(clocks::milliseconds());
}

void Studio::clear() {
    if (clock_ && clocks::local().tm_hour == 23) beginDay();
    enter(From::EmptyScene);
    stage().step(stage().interval());
    game::UIManager::ClearTextureMemory();  // so that a screen loads its own as when the player opens it
    leaveTable();                           // a lesson has left its own by now, which no server knows
    if (clock_) renewPlayer(), play(0.6f);  // what greets him of a morning opens and goes here
}

void Studio::enter(From from) {
    if (from == From::Login) return game::switchMainScene(game::MAIN_SCENE_LOGIN);
    if (from == From::Home) return game::switchMainScene(game::MAIN_SCENE_GAMESELECT);
    game::UIManager::GetInstance().ClearAllUILayer();
    const auto scene = engine::make<engine::Scene>();
    stage().run(scene);
    game::UIManager::GetInstance().EnterScene(*scene);
}

// At which the last state may have left him. The room's answer empties all seats, so none may come later.
void Studio::leaveTable() {
    constexpr float kPatience = 2;
    game::TableSession& table = game::TableSession::GetInstance();
    if (table.GetMyServerSeat() >= 0) game::GameModel::GetInstance().requestExitGame(true);
    for (float waited = 0; table.GetMyServerSeat() >= 0 && waited < kPatience; waited += stage().interval())
        play(stage().interval());
    table.m_adwSeatUin = {};
    game::SelectFieldModel::GetInstance().SetFanfanMode(false);
}

// Midnight brings questions and the daily sign-in, and would do so in the middle of a state.
void Studio::beginDay() {
    clock_->set(clocks::milliseconds() + std::chrono::milliseconds(1h).count());
    enter(From::Home);  // where it is noticed
    play(8);
}

// He owns again what everybody gets, and the client hears of it as after a login.
void Studio::renewPlayer() {
    servers_.database.forget(PlayerModel::GetInstance().GetMyUin());
    game::NetManager::sharedNetManager().DispatchMessage({game::SC_TAMBOHALL_LOGIN_END});
}

void Studio::play(float seconds) {
    for (float played = 0; played < seconds; played += stage().interval()) {
        stage().step(stage().interval());
        servers_.Update(patience);
        servers_.rooms.advance(kFrame);
        if (clock_) *clock_ += kFrame;
    }
}

}  // namespace app
