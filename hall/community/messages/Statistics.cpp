/*
 * Writes the bodies of the statistics messages. The report and the hello share a head that says
 * who sends and which configuration he has, and differ in where their zero stands. The third
 * message writes its own head, in another order, and builds its fields while writing.
 */
#include "hall/community/messages/Statistics.h"

#include "hall/platform/device/SystemAPI.h"

namespace SorvGame {
namespace {

void writeHead(CEncodeHelper& out, const StatisticsSender& sender, const Md5Digest& configuration) {
    out.EncodeInt32(sender.uin);
    out.EncodeInt32(sender.accountType);
    out.EncodeInt16(sender.gameId);
    out.EncodeInt16(sender.clientType);
    // Asked of the system at the time of writing, not kept in the sender.
    out.EncodeInt32(GetSystemFactoryInstance()->GetSystemAPI()->GetGameVersion());
    out.EncodeBuffer(configuration);
}

}  // namespace

void StatisticsReport::write(CEncodeHelper& out) const {
    writeHead(out, sender, configuration);
    // The fields come before the zero here and behind it in the hello, so the two bodies cannot
    // share this part.
    out.EncodeString(fields.bytes());
    out.EncodeInt32(0);
}

void StatisticsHello::write(CEncodeHelper& out) const {
    writeHead(out, sender, configuration);
    out.EncodeInt32(0);
    out.EncodeString(fields.bytes());
}

void KeshuReport::write(CEncodeHelper& out) const {
    constexpr std::uint32_t kWeights[] = {1, 1, 1000};  // by the kind of service
    // Guards the index into the table: snsType 2 gives 1000, while 3 or -1 gives 0.
    const bool isKnown = snsType >= 0 && snsType < std::ssize(kWeights);
    // addAlways keeps numbers that are 0 in the list; the openId goes through add and is left out
    // when empty.
    StatisticsFields fields;
    fields.addAlways(1, 1)
        .addAlways(21, snsType)
        .addAlways(22, subType)
        .add(2, openId)
        .addAlways(23, 1)
        .addAlways(24, isKnown ? kWeights[snsType] : 0);

    out.EncodeInt32(sender.uin);
    out.EncodeInt32(sender.accountType);
    // Client type before game id, the reverse of writeHead.
    out.EncodeInt16(sender.clientType);
    out.EncodeInt16(sender.gameId);
    out.EncodeString(openId);
    out.EncodeInt32(1);
    out.EncodeInt32(5);
    // The size goes out as 32 bits of its own, followed by the bare fields.
    out.EncodeInt32(fields.bytes().size());
    out.EncodeBuffer(fields.bytes());
}

}  // namespace SorvGame
