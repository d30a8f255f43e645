// A mail that is only to be read.
#pragma once

#include "engine/ui/ListView.h"
#include "game/screens/mail/MailPopUp.h"

namespace game {

class PureTextMailUILayer : public MailPopUp {
public:
    explicit PureTextMailUILayer(const Mail& mail);

private:
    void Start() override;

    engine::ListView* m_content = nullptr;
};

}  // namespace game
