// How a game ended, and what it brought.
#pragma once

#include "game/screens/mail/MailPopUp.h"

namespace game {

class GameRecordMailUILayer : public MailPopUp {
public:
    explicit GameRecordMailUILayer(const Mail& mail);

private:
    void Start() override;
    void ShowRewards();
    void OnBtnOkClick();
};

}  // namespace game
