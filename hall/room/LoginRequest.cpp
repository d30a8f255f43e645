/*
 * Gathers what a login to the room server carries from the hall, its login and player parts, the
 * reconnect record and the invite data. The version arrives as a number, which clientVersion makes
 * from the text beforehand. Fixed fields are filled in every request, while ticket, inviter and
 * match travel as extra units that are added only when there is something to say.
 */
#include "hall/room/LoginRequest.h"

#include <charconv>

#include "hall/core/InviteData.h"
#include "hall/core/login/GameLogin.h"
#include "hall/core/login/ZankLoginInfo.h"
#include "hall/core/reconnect/MixGameRecon.h"
#include "hall/log/Log.h"
#include "hall/platform/text/Utf8.h"
#include "messages/room/Units.h"

namespace SorvGame {
namespace {

using namespace BexoGameSvr;

constexpr std::int32_t kOtherClients = 13;

// The server counts the zero byte at the end of these texts.
template <class Field>
std::string withZero(std::string_view text, const Field& field) {
    // One byte of the field is kept back for the zero, so the cut text and its end fit together.
    return std::string(ZKGPlatform::CutUtf8(text, std::size(field) - 1)) + '\0';
}

void describe(TClientInfo& info, CTamboHallImp& hall, std::uint32_t version) {
    const auto& login = hall.part<CGameLogin>();
    const auto& player = hall.part<CZankLoginInfoImp>();
    const auto* apn = GetApnServiceInstance();
    info.nAccountType = static_cast<std::int16_t>(login.GetAccountType());
    info.nClientType = static_cast<std::int16_t>(hall.GetClientType());
    info.nNetwork = static_cast<std::int16_t>(apn ? apn->GetApnType() : 4);
    info.iChannel = hall.GetChannelID();
    info.dwClientVersion = version;
    info.set_szOpenID(login.GetOpenID());
    info.set_szNick(withZero(player.GetNickName(), info.szNick));
    info.chAge = static_cast<std::int8_t>(player.GetAge());
    info.chGender = player.GetGender() == 1 ? 'M' : 'F';
    info.set_szHeadUrl(withZero(player.GetHeadUrl(), info.szHeadUrl));
}

// An empty or oversized key doesn't stop the login: the request just goes without this unit.
void addTicket(CRequestLoginBXGPara& request, std::string_view key) {
    if (key.empty()) return;
    if (key.size() > sizeof TMatchTickKey::szMatchTickKey)
        return hall::log(hall::LogLevel::Error, "ROOM", "the ticket key is too long and stays here");
    addUnit(request, ETLV_MATCH_TICK_KEY).stMatchTickKey.set_szMatchTickKey(key);
}

}  // namespace

std::uint32_t clientVersion(std::string_view version, std::int32_t clientType) {
    std::uint32_t number = 0;
    int position = 0;
    for (const auto part : std::views::split(version, '.')) {
        // For type 13 the third part skips a byte: "1.46.2" gives 0x012E0002, for others
        // 0x012E0200.
        if (position == 2 && clientType == kOtherClients) ++position;
        std::uint32_t value = 0;
        // A part that doesn't start with a digit leaves the value at 0 but still takes up its
        // byte.
        std::from_chars(part.data(), part.data() + part.size(), value);
        // The mask keeps the shift within 0 to 31 when there are more than four parts.
        number |= value << ((24 - 8 * position++) & 31);
    }
    return number;
}

std::unique_ptr<CRequestLoginBXGPara> makeLoginRequest(CTamboHallImp& hall, std::uint32_t version) {
    const auto& last = hall.part<CMixGameRecon>();
    auto request = std::make_unique<CRequestLoginBXGPara>();
    describe(request->stClientInfo, hall, version);
    addUnit(*request, ETLV_PLAYER_CAPABILITY).stPlayerCapability.ullClientCapability =
        static_cast<std::uint64_t>(std::int64_t{hall.GetZankGameCapability()});
    request->dwUin = hall.GetUIN();
    request->iRoomID = static_cast<std::int16_t>(last.GetSceneRoomID());
    addTicket(*request, last.getTicketKey());
    if (const std::uint32_t inviter = GetInviteData().inviterUin)
        addUnit(*request, ETLV_GROUP_INVITE_UIN).stTGroupInviteUin.dwInviteUin = inviter;
    // Unlike the inviter, where 0 means nobody, a match may have the number 0; only a negative one
    // means none.
    if (hall.GetMatchID() >= 0)
        addUnit(*request, ETLV_MATCH_ID).stTMatchID.dwMatchID = static_cast<std::uint32_t>(hall.GetMatchID());
    return request;
}

}  // namespace SorvGame
