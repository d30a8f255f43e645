// A mail as the player reads it, made of what the server keeps.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "game/shell/screens/Items.h"
#include "messages/community/GameRecordMail.h"

namespace game {

// What lies in a mail, or has come out of one.
struct MailItem {
    enum Kind : std::int16_t { Coins = 1, Gift = 2, Item = 3, Medal = 4 };  // others come with newer servers
    Kind kind = Coins;
    std::int32_t item = 0;
    std::int32_t count = 0;
};

ItemCount countOf(const MailItem& item);  // without a number that is known here, what its kind is

struct Mail {
    enum Kind : std::int16_t {
        Text = 1,
        WithItems = 2,
        GameRecord = 3
    };  // any other reads like a game's record

    std::int32_t id = 0;
    bool isUnread = false;
    bool isFromFriend = false;
    std::int64_t date = 0;  // seconds since 1970
    Kind kind = Text;
    std::string title{}, content{};
    std::vector<MailItem> items{};
    std::uint32_t friendUin = 0;
    std::string friendName{};
    std::optional<GameRecordMail> game{};
};

std::optional<Mail> readMail(const PostSvr::TMsg& entry);  // none when it can't be read

}  // namespace game
