/*
 * Answers a client that asks whether its copy of one file is still current. The question is
 * checked field by field, then the digest it carries is compared with that of the file in content,
 * and the file itself goes back only when they differ.
 */
#include "localserver/community/FileAnswers.h"

#include <algorithm>

#include "hall/platform/compress/Compresser.h"
#include "hall/platform/crypto/Digest.h"
#include "hall/protocol/DecodeHelper.h"
#include "hall/protocol/EncodeHelper.h"

namespace localserver {
namespace {

using namespace SorvGame;

constexpr std::uint16_t kOnlineNumbers = 35, kRoomServers = 400;

void require(bool condition, const char* otherwise) {
    if (!condition) throw Refusal(otherwise);
}

}  // namespace

FileAnswers::FileAnswers(Commands& commands) {
    commands.on<RawBody>({.shMsgID = 10401, .service = 104},
                         [this](const RawBody& question) { return answer(question.bytes); });
}

Bytes FileAnswers::answer(BytesView question) const {
    CDecodeHelper in(question);
    require(in.DecodeInt16() == 0, "transparent bytes");
    in.Skip(4 + 4);  // user and time
    require(in.DecodeInt16() == 1, "more than one file");
    require(in.DecodeInt32() == 10001, "another tag");
    // Counts the bytes from the id to the end of the digest: 30 with one sub id, 34 with two. The
    // device that follows for kRoomServers is not included.
    const std::size_t length = in.DecodeInt32();
    const std::size_t behind = in.rest().size();
    const std::uint16_t id = in.DecodeInt16();
    require(in.DecodeInt16() == 2, "another stamp");
    // The comparison yields 1 for kOnlineNumbers and 0 for every other id.
    require(in.DecodeInt32() == (id == kOnlineNumbers), "another flag");
    const int subIds = in.DecodeInt16();
    require(subIds == (id == kOnlineNumbers ? 2 : 1), "another number of sub ids");
    require(in.DecodeInt32() == 87, "another game");
    if (subIds == 2) require(in.DecodeInt32() == 64, "another device");
    const BytesView digest = in.DecodeBuffer(16);
    require(behind - in.rest().size() == length, "another length");
    if (id == kRoomServers) require(in.DecodeInt16() == 64, "another device");
    require(in.isComplete() && in.rest().empty(), "a body of another length");

    const auto file = content.find(id);
    // An unknown id is treated like an unchanged file: the flag is 0 and no content follows.
    const bool isNew = file != content.end() && !std::ranges::equal(digest, Md5HashBuffer(file->second));
    const BytesView plain = isNew ? BytesView(file->second) : BytesView();
    const Bytes packed = isPacked ? CCompresser::Compress(plain) : Bytes(plain.begin(), plain.end());

    CEncodeHelper out;
    out.EncodeInt16(0);
    out.EncodeInt16(0);
    out.EncodeInt32(0);
    out.EncodeInt16(1);
    out.EncodeInt32(10001);
    out.EncodeInt32(0);
    out.EncodeInt16(id);
    out.EncodeInt16(2);
    out.EncodeInt32(0);
    out.EncodeInt16(1);
    out.EncodeInt32(87);
    // Taken from the plain bytes, not the packed ones, just as the digest in the question is
    // compared.
    out.EncodeBuffer(Md5HashBuffer(plain));
    out.EncodeInt16(isNew);
    out.EncodeInt16(isPacked);
    // The size as sent comes first, then the unpacked one; without packing they are equal.
    out.EncodeInt32(packed.size());
    out.EncodeInt32(plain.size());
    if (isNew) out.EncodeBuffer(packed);
    out.EncodeInt16(1);  // the client's network operator
    return out.bytes();
}

}  // namespace localserver
