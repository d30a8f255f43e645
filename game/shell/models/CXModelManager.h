// Starts all models in their order, restarts them when new configuration has come, and refreshes them once a
// day. The models themselves stand further up, and get their places before launch:
//
//     CXModelManager& models = CXModelManager::GetInstance();
//     models.Place(ModelPlace::Mail, MailBoxManager::GetInstance);
//     models.Init();                       // at launch
//     models.Destroy(), models.Init();     // after new configuration
//     models.Update();                     // every second
//     models.forgetPlayer();               // when somebody else has logged in
//
// A model is made when it is first needed. An empty place is passed over.
#pragma once

#include <array>
#include <functional>
#include <optional>

#include "game/shared/CXSingleton.h"
#include "game/shell/models/CXModelBase.h"

namespace game {

// In the order in which they start. What a model finds out there may rely on those before it.
enum class ModelPlace {
    Player,
    ReviewData,
    Login,
    LoginReward,
    Item,
    Task,
    SelectField,
    GameResult,
    Game,
    Mail,
    MyPropertyStore,
    Newbie,
    Ranks,
    Friend,
    Activity,
    Layout,
    FFNewbie,
    Time,
    Match,
    Count,
};

class CXModelManager : public CXSingleton<CXModelManager> {
public:
    using Accessor = std::function<CXModelBase&()>;
    void Place(ModelPlace place, Accessor model) { models_[std::size_t(place)] = std::move(model); }

    void Init();
    void Destroy();
    void Update();
    void forgetPlayer();

private:
    std::array<Accessor, std::size_t(ModelPlace::Count)> models_;
    std::optional<int> day_;  // of the month, at the latest refresh
};

}  // namespace game
