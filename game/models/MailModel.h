// Asks for the mail of a new day. Who reads the mail is the mail box.
#pragma once

#include "game/shell/models/CXModelBase.h"
#include "game/shell/models/CXSingleton.h"

namespace game {

class MailModel : public CXModelBase, public CXSingleton<MailModel> {
public:
    void Update() override { ReqGetMailQueue(); }
    static void ReqGetMailQueue();
};

}  // namespace game
