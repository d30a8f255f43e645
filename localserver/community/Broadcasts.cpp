/*
 * Sends the world's broadcasts to everybody in turn, by a countdown that advance lowers with the
 * time it is given. tell packs one broadcast and hands it to the callback from the constructor,
 * and can also be called directly without touching the countdown.
 */
#include "localserver/community/Broadcasts.h"

#include "messages/community/BrocastMsg.h"
#include "messages/community/PostSvr.h"
#include "messages/runtime/Exchange.h"

namespace localserver {

using namespace std::chrono_literals;

void Broadcasts::advance(std::chrono::milliseconds elapsed) {
    pause_ -= elapsed;
    // An empty list returns here, which also keeps the remainder below from dividing by zero.
    if (pause_ > 0ms || world_.broadcasts.empty()) return;
    pause_ = 90s;
    // Starts again after the last: with three broadcasts the order is 0, 1, 2, 0.
    tell(world_.broadcasts[next_++ % world_.broadcasts.size()]);
}

void Broadcasts::tell(const Broadcast& broadcast) const {
    constexpr std::int16_t kFromPlayers = 1002, kSpeed = 3, kCommand = 11004;
    BrocastMsg::BrocastMessage message{.nBroType = kFromPlayers,
                                       .nSpeed = kSpeed,
                                       .nTimes = broadcast.times,
                                       .nNumOfMinutes = broadcast.minutes};
    message.set_szContent(broadcast.text);
    for (const std::string& parameter : broadcast.parameters)
        message.add_astBroPara().set_szContent(parameter);
    // The packed broadcast travels as the parameter bytes of a notification, so it is packed
    // twice.
    const auto page = std::make_unique<PostSvr::CNotifyMsgPara>();
    page->add_astM_astMsg().set_szM_acMsgPara(gemlo_pdx::packRequest(message).value());
    tellAll_(kCommand, gemlo_pdx::packRequest(*page).value());
}

}  // namespace localserver
