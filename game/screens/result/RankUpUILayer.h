// The player has passed a friend in the ranking of his mode: who stands where now, and a message for the friend if he likes.
// Nothing opens when there is nobody behind him, or somebody whom the client doesn't know.
#pragma once

#include "game/models/ranks/RankListManager.h"
#include "game/shell/screens/UIBaseLayer.h"

namespace game {

class RankUpUILayer : public UIBaseLayer {
public:
    RankUpUILayer();
    bool init() override;

private:
    void Start() override;
    void ShowRow(const std::string& number, const RankedPlayer& player);
    void OnBtnTellClick();
    void SendMsgFriendConfirm(int button);
    void SendMsgFriend(int button);
    void OnShareSuccess();
    void OnShareError(int why);

    RankedPlayer m_me, m_friend;  // other lists may come while this is open
    engine::Node* m_btnTell = nullptr;
};

}  // namespace game
