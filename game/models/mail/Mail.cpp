/*
 * Turns what the mail server has stored into a `Mail` that screens can show. The outer entry gives
 * number, state, origin and date; the body packed inside it gives texts, attachments and the
 * sender, and without a readable body there is no mail. A mail's item gets an id that can be drawn
 * from its number or, failing that, from its kind.
 */
#include "game/models/mail/Mail.h"

#include <algorithm>

#include "game/log/Log.h"
#include "game/models/items/ItemModel.h"
#include "game/text/TextUtils.h"

namespace game {
namespace {

constexpr std::int32_t kFromFriend = 4;
constexpr std::uint32_t kUnread = 1;
constexpr int kFriendName = 1;  // its place among the further texts

}  // namespace

ItemCount countOf(const MailItem& item) {
    // A configured number wins over the kind. Any kind but coins and medals, also one that isn't
    // named here, ends as the gift box.
    if (ItemModel::GetItemCfg(item.item)) return {item.item, item.count};
    return {item.kind == MailItem::Coins   ? kCoinItem
            : item.kind == MailItem::Medal ? kMedalItem
                                           : kGiftBoxItem,
            item.count};
}

std::optional<Mail> readMail(const PostSvr::TMsg& entry) {
    const auto body = std::make_unique<PostSvr::JQMailMessage>();
    if (body->unpack(entry.bytes_szM_acMsgPara()) != 0) {
        warn("mail " + std::to_string(entry.iM_iMsgID) + " can't be read");
        return {};
    }
    Mail mail{.id = entry.iM_iMsgID,
              .isUnread = entry.dwM_uiMsgStat == kUnread,
              .isFromFriend = entry.iM_iMsgSubServiceType == kFromFriend,
              .date = entry.iIReserver,
              .kind = Mail::Kind(body->nMailType),
              .title = std::string(body->text_szMailTitle()),
              .content = std::string(body->text_szMailContent()),
              .friendUin = body->dwSenderUin};
    Utils::string_replace(mail.content, "\\n", "\n");
    // The count comes unsigned. Read as signed, 0xFFFFFFFB is -5, and the lower bound makes it 0.
    for (const auto& item : body->list_astAttachment())
        mail.items.push_back({MailItem::Kind(item.nAttachmentType), std::int32_t(item.dwItemID),
                              std::max(std::int32_t(item.dwCount), 0)});
    const auto texts = body->list_astExtPara();
    // The name is the second text, so a list with just one is left alone.
    if (mail.isFromFriend && texts.size() > kFriendName)
        mail.friendName = texts[kFriendName].text_szContent();
    if (mail.kind != Mail::Text && mail.kind != Mail::WithItems) mail.game.emplace(*body);
    return mail;
}

}  // namespace game
