#include "localserver/Commands.h"

namespace localserver {

void Commands::take(const Request& request) {
    const SorvGame::_tagMsgHead& head = request.message.head;
    const auto first = answers_.lower_bound({head.shMsgID, 0});
    if (first == answers_.end() || first->first.first != head.shMsgID) return;
    const auto command = answers_.find({head.shMsgID, head.service});
    try {
        if (command == answers_.end() || head.type != command->second.head.type)
            throw Refusal("a wrong head");
        command->second.answer(request);
    } catch (const Refusal& refusal) {
        frames_.refuse(request.client, std::to_string(head.shMsgID) + ": " + refusal.what());
    }
}

}  // namespace localserver
