#include "localserver/Commands.h"

namespace localserver {

void Commands::take(const Request& request) {
    const SorvGame::_tagMsgHead& head = request.message.head;
    const auto command = answers_.find(head.shMsgID);
    if (command == answers_.end()) return;
    const SorvGame::_tagMsgHead& expected = command->second.head;
    try {
        if (head.type != expected.type || head.service != expected.service) throw Refusal("a wrong head");
        command->second.answer(request);
    } catch (const Refusal& refusal) {
        frames_.refuse(request.client, std::to_string(head.shMsgID) + ": " + refusal.what());
    }
}

}  // namespace localserver
