// Pictures of the game, and letters, for the player's friends. A messaging service takes them, outside of the game:
//
//     Sharing::GetInstance().shareToLurviAndZank(picture, SHARE_LURVI_FEED);
//
//     Sharing::GetInstance().awaitAnswer(Letter::Invitation);            // and then it goes out (Invites.h)
//
//     "NOTIFY_ON_SHARE_SUCCESS"    they have it, and the tasks that ask for it know
//     "NOTIFY_ON_SHARE_ERROR"      they don't; why, as the service counts
#pragma once

#include "engine/base/Ref.h"
#include "game/shared/CXSingleton.h"
#include "sdk/IOrvoSnsService.h"

namespace game {

enum ShareKind { SHARE_ZANK_FRIEND = 1, SHARE_ZANK_FEED, SHARE_LURVI_FRIEND, SHARE_LURVI_FEED };

enum class Letter { Invitation, Message, Picture };

std::string shareErrorText(int why);  // for the player

class Sharing : public engine::Ref, public CXSingleton<Sharing>, NOrvo::IOrvoSnsObserver {
public:
    Sharing();
    ~Sharing() override;

    void shareToLurviAndZank(const std::string& picture, ShareKind kind);
    // That I have passed him on the list.
    void TellHeSomeInfoFromGameEnd(std::string_view friendOpenid, std::string_view myUin);
    void awaitAnswer(Letter letter);

private:
    void OnShareNotify(const NOrvo::_tagOrvoShareResult& result) override;  // on any thread
    void Take(int result);
    void OnShared();

    bool m_bInviteSent = false;  // and not yet answered
    const engine::Weak<Sharing> self_{this};
};

}  // namespace game
