/*
 * Takes in statistics reports from players who have proven their login, and keeps them for whoever
 * looks at reports and sizes. A request passes the checks on proof and head, then take() reads its
 * body field by field, and the first thing out of place ends the reading with a Refusal.
 */
#include "localserver/support/StatisticsServer.h"

#include <algorithm>

#include "hall/protocol/DecodeHelper.h"

namespace localserver {
namespace {

using namespace SorvGame;

void require(bool condition, const char* otherwise) {
    if (!condition) throw Refusal(otherwise);
}

// Read as unsigned, so -1 becomes 4294967295 and is refused like any count that is too large.
std::uint32_t readCount(CDecodeHelper& in, std::uint32_t most) {
    const std::uint32_t count = in.DecodeInt32();
    require(count <= most, "more than a report can hold");
    return count;
}

}  // namespace

// logins is held by reference in both callbacks and has to outlive this server.
StatisticsServer::StatisticsServer(const Logins& logins)
    : frames([&logins](std::uint32_t uin) { return logins.keyOf(uin); }) {
    commands_.on<RawBody>({.shMsgID = 1001, .service = 6}, [this, &logins](const RawBody& body,
                                                                           const auto& request) {
        require(logins.isProven(request.package), "no proof");
        require(request.message.head.firstWord == -1 && request.message.head.secondWord == 1, "a wrong head");
        take(body.bytes, request);
    });
    frames.onMessage = [this](const auto& request) { commands_.take(request); };
}

void StatisticsServer::take(BytesView body, const FrameServer::Request& request) {
    constexpr std::size_t kText = 129;
    CDecodeHelper in(body);
    const std::uint32_t uin = in.DecodeInt32();
    require(uin == request.package.uin, "names another player");
    in.Skip(4);  // the time on his device
    const std::uint32_t count = readCount(in, 6);
    for (std::uint32_t i = 0; i < count; ++i) {
        Report report{.uin = uin, .kind = in.DecodeInt32()};
        require(std::ranges::count(kWanted, report.kind) > 0, "a report that nobody wants");
        require(in.DecodeInt32() == report.kind, "a report of two kinds");
        in.Skip(4 + 4);  // its times
        for (std::uint32_t left = readCount(in, 30); left > 0; --left)
            report.integers.push_back(in.DecodeInt32());
        for (std::uint32_t left = readCount(in, 10); left > 0; --left) {
            const BytesView text = in.DecodeBuffer(kText);
            // The text fills a fixed field of 129 bytes. With a zero in the last one, the string
            // made from it ends within the field, after 128 characters at most.
            require(text.size() == kText && text.back() == 0, "a text without an end");
            report.strings.emplace_back(reinterpret_cast<const char*>(text.data()));
        }
        in.Skip(readCount(in, 511));
        require(in.DecodeInt32() == 0, "a report without an end");
        reports.push_back(std::move(report));
    }
    require(in.isComplete() && in.rest().empty(), "a body of another length");
    // One entry for each body read to its end, even if it held no report.
    sizes.push_back(count);
}

}  // namespace localserver
