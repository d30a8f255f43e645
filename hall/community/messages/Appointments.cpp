/*
 * Writes the requests about appointments and reads the replies that tell where one leads.
 * CRspGenerateDate::date gives the pair of keys that the query, the notice and the invitation
 * need, and each of these opens with writeKeys. The invitation names its sender twice, in plain
 * fields and again in a numbered list of parameters. The order of the calls is the order in the
 * message, so none may change places.
 */
#include "hall/community/messages/Appointments.h"

#include "hall/community/messages/Texts.h"
#include "hall/platform/text/Gbk.h"
#include "hall/platform/text/Hex.h"

namespace SorvGame {
namespace {

// The server finds its way by the first key; neither length counts the second one.
void writeKeys(CEncodeHelper& out, const TDateInfo& date) {
    // For a first key of 20 bytes this length is 32, and the inner one below is 24.
    out.EncodeInt16(date.firstKey.size() + 12);
    out.EncodeInt16(1);
    out.EncodeInt16(1);
    out.EncodeInt16(date.firstKey.size() + 4);
    out.EncodeInt16(0);
    out.EncodeString(date.firstKey);
    out.EncodeString(date.secondKey);
}

void readServer(CDecodeHelper& in, TDateSvrInfo& server) {
    for (std::uint32_t* field : {&server.dwSvrID, &server.dwRoomID, &server.dwExtra, &server.dwSceneID})
        *field = in.DecodeInt32();
}

template <std::size_t room>
std::string keyOf(const std::uint8_t (&field)[room], std::int16_t length) {
    // Goes by the length and not by a closing zero, so a key may contain zero bytes. The length
    // must lie between 0 and room.
    return std::string(field, field + length);
}

// The parameters of an invitation, numbered from 0.
class Parameters {
public:
    // Each call takes the next number, so the order of the calls decides which number a parameter
    // gets.
    Parameters& text(BytesView text) {
        out_.EncodeTLVBuffer(count_++, text);
        return *this;
    }
    Parameters& number(std::uint32_t value) {
        out_.EncodeTLVToString(count_++, value);
        return *this;
    }
    // Takes two numbers: the count of the raw bytes, then their hex digits. The bytes 12 34 become
    // 2 and then 1234. The reader needs the count first, as its limit for the digits.
    Parameters& digits(std::string_view bytes) {
        number(bytes.size());
        return text(ZKGPlatform::BufferToHexString(BytesView(bytes)));
    }

    void write(CEncodeHelper& out) const {
        out.EncodeInt16(count_);
        out.EncodeString(out_.bytes());
    }

private:
    CEncodeHelper out_;
    std::uint16_t count_ = 0;
};

}  // namespace

void DateAccount::write(CEncodeHelper& out, std::size_t longestOpenId) const {
    out.EncodeInt32(dwUin);
    out.EncodeInt32(iGameID);
    out.EncodeInt32(iAccountType);
    out.EncodeInt32(iPlatID);
    // An id that is too long is replaced by an empty string, not left out, so that the string
    // still has its place in the message.
    out.EncodeString(openId.size() <= longestOpenId ? openId : std::string());
}

void CReqGenerateDate::write(CEncodeHelper& out) const {
    account.write(out);
    out.EncodeInt32(dwSceneID);
    for (std::int32_t parameter : {iParam1, iParam2, iParam3}) out.EncodeInt32(parameter);
}

std::unique_ptr<CRspGenerateDate> CRspGenerateDate::read(BytesView body) {
    CDecodeHelper in(body);
    auto reply = std::make_unique<CRspGenerateDate>();
    reply->nResultID = in.DecodeInt16();
    reply->dwUin = in.DecodeInt32();
    for (std::int32_t& value : reply->values) value = in.DecodeInt32();
    takeText(in, reply->abOpenID, reply->shOpenIDLen);
    takeText(in, reply->abDateID, reply->nDateIDLen);
    takeText(in, reply->abDateStr, reply->nDateStrLen);
    readServer(in, reply->server);
    // An error code from the server outlives a cut reply; only a seeming success turns into -1.
    if (!in.isComplete() && reply->nResultID == 0) reply->markFailed();
    return reply;
}

TDateInfo CRspGenerateDate::date() const {
    return {keyOf(abDateID, nDateIDLen), keyOf(abDateStr, nDateStrLen)};
}

void CReqQueryDate::write(CEncodeHelper& out) const {
    writeKeys(out, date);
    account.write(out);
}

std::unique_ptr<CRspQueryDate> CRspQueryDate::read(BytesView body) {
    CDecodeHelper in(body);
    auto reply = std::make_unique<CRspQueryDate>();
    reply->nResultID = in.DecodeInt16();
    reply->dwUin = in.DecodeInt32();
    // These three numbers and the open id are read only to reach the server behind them.
    in.Skip(3 * 4);
    std::uint8_t openId[46];
    std::int16_t openIdLength = 0;
    takeText(in, openId, openIdLength);
    readServer(in, reply->server);
    if (!in.isComplete() && reply->nResultID == 0) reply->markFailed();
    return reply;
}

void InviteNotice::write(CEncodeHelper& out) const {
    constexpr std::size_t kLongestOpenId = 40;
    writeKeys(out, date);
    account.write(out, kLongestOpenId);
    out.EncodeInt32(iFriendUin);
}

void _ReqInvite::write(CEncodeHelper& out) const {
    constexpr std::int32_t kShow = 1, kFriends = 405, kNoSubTag = 0;
    constexpr std::size_t kLongestOpenId = 46, kLongestNick = 64, kLongestUrl = 256, kIdent = 22;
    // Here a long id is cut to 46 bytes, where DateAccount::write would send an empty one;
    // therefore the account's fields are written singly below.
    const std::string_view openId = std::string_view(account.openId).substr(0, kLongestOpenId);
    const std::string_view shownNick = GBK_HELPER::Cut(nick, kLongestNick);
    // A nick can be shortened and still be read, but a shortened URL would lead elsewhere, so one
    // over 256 bytes is sent as empty.
    const std::string_view url = albumUrl.size() <= kLongestUrl ? std::string_view(albumUrl) : "";

    writeKeys(out, date);
    for (std::uint32_t number : {account.dwUin, std::uint32_t(account.iGameID),
                                 std::uint32_t(account.iAccountType), std::uint32_t(account.iPlatID)})
        out.EncodeInt32(number);
    out.EncodeString(openId);
    out.EncodeInt32(destUin);
    for (std::int32_t number : {kShow, kFriends, kNoSubTag}) out.EncodeInt32(number);

    // The numbers run from 0 to 16 and must match the order in which Invitations.cpp reads them: 0
    // to 3 the account, 4 and 5 the open id, 6 to 9 the keys, 10 and 11 the lengths of nick and
    // URL, 12 to 14 the texts, 15 and 16 the words and the scene. One parameter out of place ends
    // the reading there.
    Parameters parameters;
    parameters.number(account.dwUin)
        .number(account.iGameID)
        .number(account.iAccountType)
        .number(account.iPlatID);
    parameters.number(openId.size()).text(openId);
    parameters.digits(date.firstKey).digits(date.secondKey);
    parameters.number(shownNick.size()).number(url.size()).text(shownNick).text(url).text(Bytes(kIdent));
    parameters.number(iShowWordsType).number(dwSceneID);
    parameters.write(out);
}

}  // namespace SorvGame
