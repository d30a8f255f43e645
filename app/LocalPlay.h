// The servers of localserver/ inside the program, for whoever plays without the real ones.
//
//     LocalPlay servers;      // before launch, and after the window has opened
//
// One player has an account there with either messaging service: the one of config/sdk.plist.
#pragma once

#include "engine/base/Ref.h"
#include "game/bridge/community/testing/CommunityAnswers.h"

namespace app {

class LocalPlay : public engine::Ref {
public:
    LocalPlay();
    ~LocalPlay() override;

private:
    localserver::LocalServer server_;
    game::CommunityAnswers answers_{server_};
};

}  // namespace app
