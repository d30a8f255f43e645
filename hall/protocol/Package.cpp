#include "hall/protocol/Package.h"

#include "hall/protocol/DecodeHelper.h"
#include "hall/protocol/EncodeHelper.h"

namespace SorvGame {
namespace {

constexpr std::size_t kHeadWithoutSignature = 16;
constexpr std::uint8_t kEncrypted = 0x01;
constexpr std::uint8_t kAlways = 0x10;
constexpr std::uint8_t kOthers = 0xEA;

}  // namespace

Bytes writePackage(const Package& package) {
    const _tagPackageHead& head = package.head;
    const std::size_t length = kHeadWithoutSignature + head.signature.size() + package.body.size();
    CEncodeHelper out;
    out.EncodeInt16(length);
    out.EncodeInt16(0);
    out.EncodeInt32(head.headField);
    out.EncodeInt16(head.sdialogID);
    out.EncodeInt32(head.uin);
    out.EncodeChar(kAlways | (head.isEncrypted ? kEncrypted : 0) | (head.otherFlags & kOthers));
    out.EncodeStringWithCharHead(head.signature);
    out.EncodeBuffer(package.body);
    return out.isSpoilt() || length > UINT16_MAX ? Bytes() : out.bytes();
}

std::optional<Package> readPackage(BytesView frame) {
    CDecodeHelper in(frame);
    Package package;
    in.Skip(4);  // the length of the frame and two unused bytes
    package.head.headField = in.DecodeInt32();
    package.head.sdialogID = in.DecodeInt16();
    package.head.uin = in.DecodeInt32();
    const std::uint8_t flags = in.DecodeChar();
    package.head.isEncrypted = flags & kEncrypted;
    package.head.otherFlags = flags & kOthers;
    package.head.signature = in.DecodeBuffer(in.DecodeChar());
    package.body = in.rest();
    if (!in.isComplete()) return std::nullopt;
    return package;
}

}  // namespace SorvGame
