// The players' mailboxes. In his, everybody finds the letters of World.json, and more may come:
//
//     server.community.mail.send(uin, {.from = 20001, .items = {{Letter::Item::Coins, 2004000003, 200}}});
//     server.community.mail.refusal = 7;        // nobody gets anything out of his mails
#pragma once

#include "localserver/Commands.h"
#include "localserver/World.h"
#include "localserver/database/Kept.h"
#include "messages/community/PostSvr.h"

namespace MailMsgPara {
struct CReqRecevieAllMail;
struct CReqRecevieOneMail;
struct CRspRecevieAllMail;
struct CRspRecevieOneMail;
}  // namespace MailMsgPara

namespace localserver {

class Mailboxes {
public:
    using Tell = std::function<void(std::uint32_t uin, std::int16_t command, const SorvGame::Bytes& body)>;
    using Give = std::function<void(std::uint32_t uin, const Letter::Item& item)>;

    Mailboxes(Database& database, const World& world, Commands& commands, FrameServer& frames, Tell tell,
              Give give);

    void send(std::uint32_t uin, const Letter& letter);
    std::int32_t refusal = 0;
    std::size_t pageSize = 5;  // letters in each part of an answer

private:
    struct Entry {
        std::int32_t id;
        Letter letter;
        std::int64_t date;
        KEPT(id, letter, date)
    };
    struct Box {
        std::vector<Entry> letters{};  // the latest first
        std::int32_t lastId = 5000;    // of the letters that he has ever got
        KEPT(letters, lastId)
    };
    using Items = std::vector<Letter::Item>;

    Box& boxOf(std::uint32_t uin);
    void fetch(const FrameServer::Request& request);
    MailMsgPara::CRspRecevieOneMail open(const MailMsgPara::CReqRecevieOneMail& claim);
    std::unique_ptr<MailMsgPara::CRspRecevieAllMail> openAll(const MailMsgPara::CReqRecevieAllMail& claim);
    Items take(std::uint32_t uin, Entry& entry);

    const World& world_;
    FrameServer& frames_;
    Tell tell_;
    Give give_;
    Kept<Box> boxes_;
};

}  // namespace localserver
