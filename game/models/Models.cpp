/*
 * Wires the game together at launch. It assigns the models to their places in the model manager,
 * starts two managers that stand outside it, gives the board its settings, and connects the
 * network to the watch over its answers. It keeps no state of its own and only joins objects that
 * live elsewhere. The tests call it before CXModelManager's Init, so that the places are filled by
 * then.
 */
#include "game/models/Models.h"

#include "engine/base/Single.h"
#include "game/board/model/ChessLogic.h"
#include "game/models/CenterControlManager.h"
#include "game/models/LayoutModel.h"
#include "game/models/LoginModel.h"
#include "game/models/MatchModel.h"
#include "game/models/NetStatusWatchModel.h"
#include "game/models/TimeModel.h"
#include "game/models/activities/ActivityModel.h"
#include "game/models/broadcasts/BroadcastManager.h"
#include "game/models/friends/FriendModel.h"
#include "game/models/items/ItemModel.h"
#include "game/models/items/MyPropertyStoreManager.h"
#include "game/models/mail/MailBoxManager.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/ranks/RankListManager.h"
#include "game/models/rewards/LoginRewardModel.h"
#include "game/models/room/GameModel.h"
#include "game/models/room/SelectFieldModel.h"
#include "game/models/tasks/TaskModel.h"
#include "game/models/tutorial/FFNewbieModel.h"
#include "game/models/tutorial/NewbieModel.h"
#include "game/settings/player/UserSettingInfo.h"
#include "game/shell/models/CXModelManager.h"

namespace game {
namespace {

// Lets the board read formations and the chosen one through the ChessSettings interface, without
// knowing the models behind it. Nothing is stored here: each call asks the models anew, so a
// change is seen at the next call. The list of formations is a fresh copy that the caller may
// keep.
struct BoardSettings : ChessSettings {
    std::vector<Layout> layouts() const override {
        std::vector<Layout> cells;
        for (const ServerLayout& layout : LayoutModel::GetInstance().GetWantedLayouts())
            cells.push_back(layout.cells);
        return cells;
    }
    int selectedLayout() const override { return UserSettingInfo::getInstance().m_nSelectLayout; }
};

}  // namespace

// Each place gets the function that finds a model, not the model itself. A new model needs a line
// here as well as a place of its own.
void installModels() {
    auto& models = CXModelManager::GetInstance();
    models.Place(ModelPlace::Player, PlayerModel::GetInstance);
    models.Place(ModelPlace::Login, LoginModel::GetInstance);
    models.Place(ModelPlace::LoginReward, LoginRewardModel::GetInstance);
    models.Place(ModelPlace::Item, ItemModel::GetInstance);
    models.Place(ModelPlace::Task, TaskModel::GetInstance);
    models.Place(ModelPlace::SelectField, SelectFieldModel::GetInstance);
    models.Place(ModelPlace::Game, GameModel::GetInstance);
    models.Place(ModelPlace::Mail, MailBoxManager::GetInstance);
    models.Place(ModelPlace::MyPropertyStore, MyPropertyStoreManager::GetInstance);
    models.Place(ModelPlace::Newbie, NewbieModel::GetInstance);
    models.Place(ModelPlace::Ranks, RankListManager::GetInstance);
    models.Place(ModelPlace::Friend, FriendModel::GetInstance);
    models.Place(ModelPlace::Activity, ActivityModel::GetInstance);
    models.Place(ModelPlace::Layout, LayoutModel::GetInstance);
    models.Place(ModelPlace::FFNewbie, FFNewbieModel::GetInstance);
    models.Place(ModelPlace::Time, TimeModel::GetInstance);
    models.Place(ModelPlace::Match, MatchModel::GetInstance);
    CenterControlManager::GetInstance().Init();  // configuration is nothing to it, nor to the next
    BroadcastManager::GetInstance().Init();

    // The board is given an address, so the settings must be an object that outlives this
    // function; a local one would not do.
    ChessLogic::Singleton().UseSettings(&engine::single<BoardSettings>());

    auto& net = NetManager::sharedNetManager();
    auto& watch = NetStatusWatchModel::GetInstance();
    // A request is noted with the answer it expects and the seconds allowed, and each answer that
    // comes is reported to the same watch. Both sides have to be connected, or the watch would
    // wait for answers that it never hears of.
    net.SetWatch({.sent = [&watch](auto request, auto answer,
                                   int seconds) { watch.AddWatchInfo(request, answer, seconds); },
                  .came = [&watch](auto answer) { watch.OnRecvNetCmd(answer); }});
}

}  // namespace game
