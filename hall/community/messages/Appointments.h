// How the community server makes appointments (hall/core/Appointment.h), and friends hear of them.
#pragma once

#include <memory>

#include "hall/core/Appointment.h"
#include "hall/protocol/EncodeHelper.h"

namespace SorvGame {

// Who asks.
struct DateAccount {
    std::uint32_t dwUin = 0;
    std::int32_t iGameID = 0;
    std::int32_t iAccountType = 0;
    std::int32_t iPlatID = 0;  // or the client type
    std::string openId{};

    void write(CEncodeHelper& out, std::size_t longestOpenId = 46) const;  // a longer one stays away
};

// Where an appointment leads.
struct TDateSvrInfo {
    std::uint32_t dwSvrID = 0;
    std::uint32_t dwRoomID = 0;
    std::uint32_t dwExtra = 0;
    std::uint32_t dwSceneID = 0;
};

// Command 16101: a new one, for this scene.
struct CReqGenerateDate {
    DateAccount account;
    std::uint32_t dwSceneID = 0;
    std::int32_t iParam1 = 0, iParam2 = 0, iParam3 = 0;

    void write(CEncodeHelper& out) const;
};

// As the game reads it, too.
struct CRspGenerateDate {
    std::int16_t nResultID = 0;
    std::uint32_t dwUin = 0;
    std::int32_t values[3]{};
    std::int16_t shOpenIDLen = 0;
    std::uint8_t abOpenID[46]{};
    std::int16_t nDateIDLen = 0;
    std::uint8_t abDateID[30]{};
    std::int16_t nDateStrLen = 0;
    std::uint8_t abDateStr[30]{};
    TDateSvrInfo server{};

    TDateInfo date() const;
    void markFailed() { nResultID = -1; }
    static std::unique_ptr<CRspGenerateDate> read(BytesView body);  // when it is cut, it has failed
};
static_assert(sizeof(CRspGenerateDate) == 148);

// Command 16102: where does this one lead?
struct CReqQueryDate {
    DateAccount account;
    TDateInfo date;

    void write(CEncodeHelper& out) const;
};

struct CRspQueryDate {
    std::int16_t nResultID = 0;
    std::uint32_t dwUin = 0;
    TDateSvrInfo server{};

    void markFailed() { nResultID = -1; }
    static std::unique_ptr<CRspQueryDate> read(BytesView body);  // when it is cut, it has failed
};

// Command 16105: the player invites a friend to his appointment.
struct InviteNotice {
    DateAccount account;
    TDateInfo date;
    std::int32_t iFriendUin = 0;

    void write(CEncodeHelper& out) const;
};

// Command 16103: the invitation itself. The friend hears of it as _FriendIviteData.
struct _ReqInvite {
    DateAccount account;
    TDateInfo date;
    std::string nick{};  // GBK
    std::string albumUrl{};
    std::int32_t iShowWordsType = 0;
    std::uint32_t dwSceneID = 0;
    std::uint32_t destUin = 0;

    void write(CEncodeHelper& out) const;
};

}  // namespace SorvGame
