// Asks for the mail of a new day. Who reads the mail is the mail box.
#pragma once

#include "game/shared/CXSingleton.h"
#include "game/shell/models/CXModelBase.h"

namespace game {

class MailModel : public CXModelBase, public CXSingleton<MailModel> {
public:
    void Update() override { ReqGetMailQueue(); }
    static void ReqGetMailQueue();
};

}  // namespace game
