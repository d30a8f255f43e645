// The player's mailbox, as the server keeps it, and the way to what lies in the mails.
//
//     auto& box = MailBoxManager::GetInstance();
//     box.sendRequestToMail();                          // "NOTIFY_MAILQUEUEARRIVED" once all of it has come
//     for (const Mail& mail : box.GetMails()) ...
//     if (mail.isUnread) box.sendRequestGoods(mail.id); // "NOTIFY_MAILJIEGUOARRIVED"
//     box.sendRequestAllMailsGoods(MailTab::Friends);   // "NOTIFY_ALLMAILSGOODS"
//
// What comes of a claim he is told here, wherever he is by then; `GetClaim` knows the latest.
// "NOTIFY_HAVEMAIL_UNREAD" tells that `HaveUnread` may have changed.
#pragma once

#include <array>

#include "game/models/NetModel.h"
#include "game/models/mail/Mail.h"
#include "game/shell/screens/EmptyList.h"

namespace MailMsgPara {
struct CRspRecevieAllMail;
struct CRspRecevieOneMail;
}  // namespace MailMsgPara

namespace game {

enum class MailTab : std::int32_t { System = 1, Friends = 2 };

// What the server has said to the latest wish for what lies in one mail, or in all of a tab.
struct MailClaim {
    std::int32_t result = 100;      // 0: the items are the player's; 100: he has asked for none yet
    std::vector<MailItem> items{};  // one that couldn't be delivered counts 0
};

class MailBoxManager : public NetModel<MailBoxManager> {
public:
    void Init() override;
    void Update() override { sendRequestToMail(); }
    void forgetPlayer() override;

    void sendRequestToMail();
    ListNews GetListNews() const;
    const std::vector<Mail>& GetMails() const { return mails_; }
    const Mail* GetMail(std::int32_t id) const;
    int GetUnreadCount(MailTab tab) const;
    bool HaveUnread() const { return hasNews_ || haveUnread_; }

    // Marks a mail as read, too. `paid`: the server needs the player's payment account for what is in it.
    void sendRequestGoods(std::int32_t id, bool paid = false);
    void sendRequestAllMailsGoods(MailTab tab);
    bool IsClaimingAll() const;
    const MailClaim& GetClaim() const { return claim_; }

    // Who is online, each at a place of 0 to 199. Who has none is told to be at 0.
    void clearUinToIndexInfo() { online_ = {}; }
    void setPlayerOnlineUinToIndex(std::uint32_t uin, int index);
    int getPlayerOnlineIndexByUin(std::uint32_t uin) const;

private:
    friend NetModel;
    static std::span<const Route> routes();
    void obtainMailData(const PostSvr::CRspFetchMsg& page);
    void takeBox();
    void obtainMail(const MailMsgPara::CRspRecevieOneMail& reply);
    void obtainAllMail(const MailMsgPara::CRspRecevieAllMail& reply, const Answer& answer);
    void dropClaimed(MailTab tab);
    void OnNoGoods(const Unanswered& claim);
    void notifyMailRemind(const PostSvr::CNtfMoneyChangeMsg&);
    void checkMailsState();
    void settle(std::int32_t id);
    void TellOfClaim() const;

    std::vector<Mail> mails_, arriving_;
    MailClaim claim_;
    std::array<std::uint32_t, 200> online_{};
    bool isKnown_ = false;  // the box has come
    bool haveUnread_ = false;
    bool hasNews_ = false;  // something has come since the latest look into the box
};

}  // namespace game
