/*
 * Reads the forwarding header at the start of each link, remembers the server it names, and from
 * then on hands the bytes to FrameServer.
 */
#include "localserver/room/Gateway.h"

#include <algorithm>
#include <regex>

namespace localserver {
namespace {

constexpr std::string_view kEnd = "\r\n\r\n";
constexpr std::size_t kLongestHeader = 259;

}  // namespace

std::int16_t Gateway::serverOf(int client) const {
    const auto server = servers_.find(client);
    return server == servers_.end() ? -1 : server->second;
}

void Gateway::received(int client, SorvGame::Bytes& bytes) {
    // Once the header is complete, the same call goes on to FrameServer with what is left in the
    // buffer, as the first package may have come along with it.
    if (servers_.contains(client) || forward(client, bytes)) FrameServer::received(client, bytes);
}

void Gateway::closed(int client) {
    servers_.erase(client);
    FrameServer::closed(client);
    // Called last, when serverOf already answers -1 for this link.
    if (onClosed) onClosed(client);
}

bool Gateway::forward(int client, SorvGame::Bytes& bytes) {
    const auto end = std::ranges::search(bytes, kEnd);
    if (end.empty()) {
        // An unfinished header waits for more bytes, but only up to this length.
        if (bytes.size() > kLongestHeader) refuse(client, "no header");
        return false;
    }
    static const std::regex kHeader(R"(kvd_l7_forward\r\nHost: gamesvrid(\d{1,5})\.[-.\w]+:\d+\r\n\r\n)");
    const std::string header(bytes.begin(), end.end());
    bytes.erase(bytes.begin(), end.end());
    std::smatch words;
    if (!std::regex_match(header, words, kHeader)) return refuse(client, "a wrong header"), false;
    servers_[client] = static_cast<std::int16_t>(std::stoi(words[1]));
    return true;
}

}  // namespace localserver
