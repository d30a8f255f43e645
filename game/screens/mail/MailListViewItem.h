// A mail in its list. A finger opens it; out of a friend's mail the gift comes at once.
#pragma once

#include "engine/ui/Panel.h"
#include "engine/ui/Text.h"
#include "game/models/mail/Mail.h"
#include "game/screens/common/PlayerCard.h"

namespace game {

class MailListViewItem : public engine::Panel {
public:
    MailListViewItem();
    void SetData(const Mail& mail);

private:
    void ShowSystemMail(const Mail& mail);
    void ShowFriendMail(const Mail& mail);
    void ShowGift(const Mail& mail);
    void UpdateFriendHeadSprite(std::uint32_t uin);
    void OnMailItemClick();

    std::int32_t m_id = 0;
    std::uint32_t m_friend = 0;  // 0: the mail is from the system
    PlayerCard m_sender;
    engine::Node *m_imgEnvelope = nullptr, *m_spHead = nullptr, *m_txtDate = nullptr;
    engine::Node *m_gift = nullptr, *m_imgGift = nullptr, *m_txtGiftNum = nullptr;
    engine::Text *m_txtTitle = nullptr, *m_txtContent = nullptr;
};

}  // namespace game
