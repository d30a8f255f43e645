#include "game/shell/models/CXModelManager.h"

#include "clocks/Clocks.h"
#include "engine/loop/Random.h"
#include "game/config/ConfigLoadModel.h"
#include "game/log/Log.h"

namespace game {
namespace {

using enum ModelPlace;

// These two keep their subscriptions over a restart, and with them the ids that other models ask for as well.
constexpr bool restarts(ModelPlace place) {
    return place != GameResult && place != Match;
}

constexpr ModelPlace kRefreshed[] = {Player, ReviewData,  Login,  LoginReward, Item,
                                     Task,   SelectField, Game,   Mail,        MyPropertyStore,
                                     Newbie, Activity,    Friend, Layout,      FFNewbie};

}  // namespace

void CXModelManager::Init() {
    note("CXModeManager Init(), Start");
    ConfigLoadModel::GetInstance().Init();
    for (const Accessor& model : models_)
        if (model) model().Init();
    note("CXModeManager Init(), End");
}

void CXModelManager::Destroy() {
    for (std::size_t i = 0; i < models_.size(); ++i)
        if (models_[i] && restarts(ModelPlace(i))) models_[i]().Destroy();
}

void CXModelManager::forgetPlayer() {
    for (const Accessor& model : models_)
        if (model) model().forgetPlayer();
}

void CXModelManager::Update() {
    const std::tm now = clocks::local();
    if (!day_) day_ = now.tm_mday;
    if (*day_ == now.tm_mday) return;

    // Not all clients at once, for the servers' sake.
    const int sinceMidnight = now.tm_sec + 60 * now.tm_min + 3600 * now.tm_hour;
    if (sinceMidnight < engine::dice().between(3, 7)) return;
    day_ = now.tm_mday;
    for (const ModelPlace place : kRefreshed)
        if (const Accessor& model = models_[std::size_t(place)]) model().Update();
}

}  // namespace game
