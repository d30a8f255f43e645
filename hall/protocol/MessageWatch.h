// Who watches the messages of all links: the request monitor (hall/monitor), and the trail for the report of a crash
// (hall/logger/records).
#pragma once

#include "hall/protocol/Message.h"
#include "hall/protocol/MonitorItem.h"

namespace SorvGame {

MonitorItem monitored(const Message& request);  // an empty one for most

// `size` is that of the package in which it has left, to a server's port.
void noteSent(BytesView message, const MonitorItem& item, std::size_t size, std::uint16_t port);
void noteUnsent(std::int16_t command);
void noteReceived(BytesView bytes, const Message& message);

}  // namespace SorvGame
