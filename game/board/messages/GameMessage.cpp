#include "game/board/messages/GameMessage.h"

#include "engine/base/Single.h"
#include "engine/loop/Notices.h"
#include "game/board/messages/GameManager.h"
#include "hall/log/Log.h"

namespace game {
namespace {

// The notice tells the length of what it carries; one that cannot be makes it worthless.
std::span<const std::uint8_t> carried(const engine::Value& notice) {
    auto data = notice["data"].bytes();
    auto length = notice["length"].integer();
    if (length >= 0 && length <= std::int64_t(data.size())) return data.first(std::size_t(length));
    hall::log(hall::LogLevel::Warning, "Zozuv", "notice with a wrong length: " + std::to_string(length));
    return {};
}

void deliverGameMsg(GameManager& manager, const engine::Value& notice) {
    manager.HandleUserGameMsg(carried(notice));
}
void deliverOtherMsg(GameManager& manager, const engine::Value& notice) {
    manager.OnOtherMsg(carried(notice));
}
void deliverChatMsg(GameManager& manager, const engine::Value& notice) {
    manager.HandleUserChatMsg(std::uint32_t(notice["Uin"].integer()), notice["data"].bytes());
}
void deliverParsedOtherMsg(GameManager& manager, const engine::Value& notice) {
    manager.OnParsedOtherMsg(notice);
}

constexpr std::pair<std::string_view, void (*)(GameManager&, const engine::Value&)> kNotices[] = {
    {"NOTIFY_ONGAMEMSG", deliverGameMsg},
    {"NOTIFY_ONOTHERMSG", deliverOtherMsg},
    {"NOTIFY_ONCHATMSG", deliverChatMsg},
    {"NOTIFY_ONPARSEDOTHERMSG", deliverParsedOtherMsg},
};

}  // namespace

GameMessage& GameMessage::sharedGameMessage() {
    return engine::single<GameMessage>();
}

GameMessage::GameMessage() {
    for (auto [name, deliver] : kNotices) {
        engine::notices().observe(this, name, [this, deliver = deliver](const engine::Value& notice) {
            if (manager_ && neighbours_ && !neighbours_->isFlipVariant()) deliver(*manager_, notice);
        });
    }
}

GameMessage::~GameMessage() {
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
