#include "hall/community/messages/Invitations.h"

#include <algorithm>
#include <cstdlib>
#include <optional>
#include <string>

#include "hall/log/Log.h"
#include "hall/platform/text/Hex.h"

namespace SorvGame {
namespace {

constexpr std::int32_t kFriends = 405;

// From the place of the call, so that a flood of one complaint silences no other.
void warn(const std::string& why, std::source_location where = std::source_location::current()) {
    hall::log(hall::LogLevel::Warning, "Invitations", why, where);
}

bool isNext(CDecodeHelper& in, std::int16_t expected) {
    const std::int16_t id = in.DecodeInt16();
    if (id == expected && in.isComplete()) return true;
    // A marquee, which comes under the same command, has no such list.
    if (expected > 0)
        warn("parameter " + std::to_string(id) + " where " + std::to_string(expected) + " should be");
    return false;
}

std::optional<std::string> readValue(CDecodeHelper& in, std::int16_t id, std::int16_t longest) {
    if (!isNext(in, id)) return std::nullopt;
    const std::int16_t length = in.DecodeInt16();
    if (length < 0 || length > longest) {
        warn("parameter " + std::to_string(id) + " is too long: " + std::to_string(length));
        return std::nullopt;
    }
    const BytesView value = in.DecodeBuffer(length);
    return in.isComplete() ? std::optional(std::string(value.begin(), value.end())) : std::nullopt;
}

// An invitation is a list of parameters, numbered from 0. The first one that is not as expected ends it.
class Parameters {
public:
    explicit Parameters(BytesView bytes) : in_(bytes) {}

    template <class Number>
    void number(Number& out) {
        constexpr std::int16_t kLongest = 64;
        const auto digits = failed_ ? std::nullopt : readValue(in_, read_, kLongest);
        failed_ = !digits;
        if (failed_) return;
        ++read_;
        out = static_cast<Number>(std::strtoll(digits->c_str(), nullptr, 10));
    }

    template <std::size_t room>
    void text(char (&out)[room]) {
        if (!next()) return;
        const std::string text = in_.DecodeString_Ex(room - 1);
        if (!in_.isComplete()) return fail();
        std::ranges::copy(text, out);
    }

    // Comes as digits. `length` holds how many bytes there may be, and then how many there are.
    template <std::size_t room>
    void bytes(std::uint8_t (&out)[room], std::int16_t& length) {
        const std::int16_t most = std::exchange(length, 0);
        if (!next()) return;
        const Bytes bytes = ZKGPlatform::HexStringToBuffer(in_.DecodeString_Ex(255));
        if (!in_.isComplete() || std::cmp_greater(most, room)) return fail();
        if (std::cmp_greater(bytes.size(), most)) return;
        std::ranges::copy(bytes, out);
        length = bytes.size();
    }

    int read() const { return read_; }
    bool isComplete() const { return !failed_; }

private:
    bool next() {
        failed_ = failed_ || !isNext(in_, read_);
        if (!failed_) ++read_;
        return !failed_;
    }
    void fail() {
        failed_ = true;
        --read_;
    }

    CDecodeHelper in_;
    std::int16_t read_ = 0;
    bool failed_ = false;
};

// What could not be read is zero.
void read(Parameters& in, _FriendIviteData& invitation) {
    in.number(invitation.srcUin);
    in.number(invitation.iGameID);
    in.number(invitation.iAccountType);
    in.number(invitation.iClientType);
    in.number(invitation.shOpenIDLen);
    in.text(invitation.szOpenID);
    in.number(invitation.nDateIDLen);
    in.bytes(invitation.szDateID, invitation.nDateIDLen);
    in.number(invitation.nDateStrLen);
    in.bytes(invitation.szDateStr, invitation.nDateStrLen);
    in.number(invitation.shNickLen);
    in.number(invitation.shAlbumURLLen);
    in.text(invitation.szNick);
    in.text(invitation.szAlbumURL);
    in.text(invitation.szIdent);
    in.number(invitation.iShowWordsType);
    in.number(invitation.dwSceneID);
}

}  // namespace

bool DecodeMsgParaJumpID(CDecodeHelper& in, std::int16_t id) {
    constexpr std::int16_t kLongest = 1024;
    return readValue(in, id, kLongest).has_value();
}

// The push is a PostSvr::CNotifyMsgPara, but not every server sends the field that closes it.
std::unique_ptr<Invitations> Invitations::read(BytesView body) {
    auto invitations = std::make_unique<Invitations>();
    CDecodeHelper in(body);
    in.Skip(4);
    for (std::uint16_t left = in.DecodeInt16(); left > 0; --left) {
        in.Skip(6 * 4);
        const std::int32_t serviceTag = in.DecodeInt32();
        const std::int32_t subServiceType = in.DecodeInt32();
        in.Skip(4 * 4 + 2);
        const BytesView bytes = in.DecodeBuffer(static_cast<std::uint32_t>(in.DecodeInt32()));
        if (!in.isComplete()) break;
        if (serviceTag != kFriends && subServiceType != 0) {
            warn("message refused: service " + std::to_string(serviceTag) + ", " +
                 std::to_string(subServiceType));
            break;
        }

        Parameters parameters(bytes);
        _FriendIviteData invitation;
        SorvGame::read(parameters, invitation);
        // Marquees come under the same command, and have no such list.
        if (parameters.read() > 0) invitations->push_back(invitation);
        if (!parameters.isComplete()) break;
        in.Skip(4);
    }
    return invitations;
}

}  // namespace SorvGame
