/*
 * Joins the room's notices to the table's manager. The constructor subscribes to four kinds, each
 * handed to one GameManager method; SendGameMsg is the way back, through neighbours_ to the
 * server. The destructor ends the subscriptions.
 */
#include "game/board/messages/GameMessage.h"

#include "engine/base/Single.h"
#include "game/board/messages/GameManager.h"
#include "game/notices/Notices.h"
#include "hall/log/Log.h"

namespace game {

GameMessage& GameMessage::sharedGameMessage() {
    return engine::single<GameMessage>();
}

GameMessage::GameMessage() {
    const auto pass = [this](const auto& notice, auto deliver) {
        engine::notices().observe(this, notice, [this, deliver](const auto& carried) {
            // A notice that comes while manager_ or neighbours_ is unset, or in the flip variant,
            // is dropped and not kept for later.
            if (manager_ && neighbours_ && !neighbours_->isFlipVariant()) deliver(*manager_, carried);
        });
    };
    pass(NOTIFY_ONGAMEMSG, [](GameManager& game, auto frame) { game.HandleUserGameMsg(frame); });
    pass(NOTIFY_ONOTHERMSG, [](GameManager& game, auto record) { game.OnOtherMsg(record); });
    pass(NOTIFY_ONCHATMSG,
         [](GameManager& game, const TableChat& chat) { game.HandleUserChatMsg(chat.uin, chat.text); });
    pass(NOTIFY_ONPARSEDOTHERMSG,
         [](GameManager& game, const ParsedOtherMsg& message) { game.OnParsedOtherMsg(message); });
}

GameMessage::~GameMessage() {
    // The observers hold this, so none may outlive it.
    engine::notices().removeAll(this);
}

bool GameMessage::SendGameMsg(std::span<const std::uint8_t> frame) {
    if (frame.size() > MaxFrame) {
        hall::log(hall::LogLevel::Error, "Zozuv",
                  "game frame not sent, too long: " + std::to_string(frame.size()));
        return false;
    }
    if (!neighbours_) return false;
    neighbours_->SendGameMsg(frame);
    return true;
}

}  // namespace game
