#include "hall/community/handlers/LirraSvrCommonProtocolHandlerImp.h"

namespace SorvGame {
namespace {

constexpr std::int16_t kPushes[] = {
    11004,  // marquee
    19702,  // quests have changed
    11015,  // money has changed
    14710,  // an order to the client
    14716,  // reply to the answer to an invitation
    14717,  // a friend or a room
    14725,  // played for long
    12798,  // friend in the game
    14732,  // central control
};

}  // namespace

CLirraSvrCommonProtocolHandlerImp::CLirraSvrCommonProtocolHandlerImp() {
    for (std::int16_t command : kPushes) RegisterLirraSvrCommonProtocol(command);
}

bool CLirraSvrCommonProtocolHandlerImp::RegisterLirraSvrCommonProtocol(std::int16_t command) {
    return receive(command, [this](const Message& message) {
        FireEvent(&ILirraSvrCommonProtocolHandlerEvent::OnLirraSvrCommonProtocolResult, message.head,
                  message.body);
    });
}

}  // namespace SorvGame
