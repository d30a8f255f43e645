/*
 * A table of named departures from the servers' usual conduct, and the look-up that puts one of
 * them into effect. `otherwise` runs the function of the row once; it sets an option, installs a
 * hook, answers a room command itself, or registers a rewrite through `amend`. Nothing here undoes
 * a row, so it stays in force until something else writes the same slot. Rows that share a hook or
 * a rewritten command replace each other: both rows built on `holdBack` set `onReply`, so of these
 * two the later one adopted wins.
 */
#include "localserver/Otherwise.h"

#include <numeric>

#include "hall/platform/text/Gbk.h"
#include "messages/community/AppStatusSvr.h"
#include "messages/community/LogicSvc_PersonalInfo.h"
#include "messages/community/MailMsgPara.h"
#include "messages/community/Murnel.h"
#include "messages/community/ZIVOLoginReward.h"

namespace localserver {
namespace {

// An answer to the one command leaves after the next to the other; or to any other, if none is named.
void holdBack(LocalServer& server, std::int16_t late, std::optional<std::int16_t> until) {
    // With 16033 and no `until`, the first 16033 is kept back; if a 14721 follows, the 14721 goes
    // out and then the 16033. A second 16033 does the same, so the two arrive in reverse order.
    // The slot is behind a shared pointer because the hook may be copied and its copies must see
    // one slot.
    server.community.frames.onReply = [late, until, held = std::make_shared<std::function<void()>>()](
                                          std::int16_t command, std::function<void()> send) {
        // Only one answer can wait. A further `late` answer that finds the slot taken is sent at
        // once, and releases the first only if `until` allows it.
        if (command == late && !*held) return void(*held = std::move(send));
        send();
        if (!*held || (until && command != *until)) return;
        // The slot is emptied before the call, so an answer produced during it finds the slot
        // free, and the next `late` one is held again.
        std::exchange(*held, nullptr)();
    };
}

// The outer lambdas capture nothing, which lets them become the plain function pointers a `Manner`
// holds. What a hook needs later has to be captured by the inner lambda.
constexpr Manner kManners[] = {
    // --- Rooms and tables
    {"a step may take 30 s",
     [](LocalServer& server) { server.rooms.options.stepTime = std::chrono::seconds(30); }},
    {"flip rooms with rules of their own",
     [](LocalServer& server) {
         // The whole setting is replaced, not merged: a field left out here falls back to its
         // default, whatever the option held before.
         server.rooms.options.flipSetting = {.nForbidBombOnFlag = 1,
                                             .nLowestClearsMine = 1,
                                             .nLowestTakesFlag = 1,
                                             .nMaxNoCaptureSteps = 200,
                                             .nMaxSteps = 1000,
                                             .nMaxTimeouts = 3,
                                             .nMaxRepeatMoves = 4};
     }},
    {"the room has lost his friend, and refuses to have them ready",
     [](LocalServer& server) {
         using namespace BexoGameSvr;
         // The handler looks at nothing in the request, so its answer doesn't depend on who asks
         // or at which table.
         server.rooms.commands.on<CReqGroupPlayerReadyPara>(
             {.shMsgID = 15854, .service = 2}, [](const auto&) {
                 auto refusal = std::make_unique<CRspGroupPlayerReadyPara>();
                 refusal->iResultID = 13005;
                 return refusal;
             });
     }},
    {"the position only when it is asked for",
     [](LocalServer& server) { server.rooms.position = RoomServer::Position::WhenAsked; }},
    {"the position before who sits there",
     [](LocalServer& server) { server.rooms.position = RoomServer::Position::First; }},
    {"no seat for long",
     [](LocalServer& server) {
         constexpr std::int16_t kAnyReason = 3;
         // The hook lives in the same `rooms` it refers to, so the reference is good for as long
         // as that object stays where it is.
         server.rooms.onSeated = [&rooms = server.rooms](const Guest& guest) {
             rooms.standUp(guest.uin, kAnyReason);
         };
     }},
    {"coins with the seat",
     [](LocalServer& server) {
         server.rooms.onSeated = [&rooms = server.rooms](const Guest& guest) {
             BexoGameSvr::CNotifyCallPlayerBXGPara call{.nNotifyMsgType = 3};
             // Two layers: the inner record is packed first, and its bytes become a field of the
             // outer one, which is packed in turn.
             call.set_szNotifyMsg(*gemlo_pdx::packRequest(
                 BexoGameSvr::CNotifyPresentBeanPara{.iRecvTime = 1, .iBeanNum = 600, .iMaxRecvTime = 3}));
             rooms.tell(guest.uin, 15818, *gemlo_pdx::packRequest(call));
         };
     }},
    {"nobody gets ready, and words say why",
     [](LocalServer& server) {
         using namespace BexoGameSvr;
         server.rooms.commands.on<CRequestReadyBXGPara>({.shMsgID = 15810, .service = 2}, [](const auto&) {
             auto refusal = std::make_unique<CResponseReadyBXGPara>();
             refusal->dwResultID = 10611;
             // The literal is UTF-8, so it is converted before it goes into the record.
             refusal->set_szResultStr(GBK_HELPER::UTF_8ToGB2312("本桌正在维护"));
             return refusal;
         });
     }},

    // --- People
    {"he has 150 friends, whose pictures can't be had",
     [](LocalServer& server) {
         constexpr std::uint32_t kFirst = 50001;
         FrameServer& frames = server.community.frames;
         amend<Murnel::CRspGetGameFriendPara>(frames, 12799, [](Murnel::CRspGetGameFriendPara& lists) {
             std::vector<std::uint32_t> uins(150);
             // Gives 50001 to 50150. The rewrite of 14721 below knows these players by the same
             // range, so the two have to be changed together.
             std::iota(uins.begin(), uins.end(), kFirst);
             lists.stGameUinList.set_UinList(uins);
         });
         amend<AppStatusSvr::CRspQueryPlayerBaseInfo>(
             frames, 14721, [&server](AppStatusSvr::CRspQueryPlayerBaseInfo& list) {
                 // Only the first `iCount` entries of the list are filled, so the loop stops
                 // there.
                 for (auto& player : std::span(list.astPlayerInfoList).first(std::size_t(list.iCount))) {
                     if (player.dwUin < kFirst || player.dwUin > 60000) continue;
                     player.iState = 1;
                     player.set_szNickName("棋友" + std::to_string(player.dwUin));
                     // The address is asked for at each answer, not when the row is adopted.
                     player.set_szAlbumUrl(server.web.address() + "/nobody/" + std::to_string(player.dwUin));
                     player.set_Value(std::vector<std::int32_t>{7, 0, 500});
                 }
             });
     }},
    {"a profile is refused as a whole",
     [](LocalServer& server) {
         amend<LogicSvc_PersonalInfo::CRspQueryInfoByBitflag>(server.community.frames, 16033,
                                                              [](auto& answer) { answer.iRet = 1; });
     }},
    {"whatever he wants of friends is refused",
     [](LocalServer& server) {
         FrameServer& frames = server.community.frames;
         constexpr int kWhy = 24, kInvitation = 1471503;
         // These rewrites change an answer that is already built. What the server did while making
         // it stays done, though the player reads a refusal.
         amend<Murnel::CRspOperGameFriendPara>(frames, 12798, [](auto& answer) { answer.iResult = kWhy; });
         amend<MailMsgPara::CRspPresentGiftToFriend>(frames, 24001,
                                                     [](auto& answer) { answer.iM_iResultID = kWhy; });
         amend<AppStatusSvr::CRspGroupInvite>(frames, 14715,
                                              [](auto& answer) { answer.iResultID = kInvitation; });
         amend<AppStatusSvr::CRspOperGroupInvite>(frames, 14716,
                                                  [](auto& answer) { answer.iResultID = kInvitation; });
     }},

    // --- Money and goods
    {"the purse is told one answer late", [](LocalServer& server) { holdBack(server, 16033, {}); }},

    // --- Login
    {"VIP players hear of their gifts as they enter a room",
     [](LocalServer& server) { holdBack(server, 16088, 6100); }},
    {"who has signed in is told what it has brought",
     [](LocalServer& server) {
         using ZIVOLoginReward::CRspLoginReward;
         amend<CRspLoginReward>(server.community.frames, 16084, [](CRspLoginReward& days) {
             // Fills in a prize only where the flag is 1 and the list is empty; prizes the server
             // has named itself are left alone.
             if (days.iAwardFalg == 1 && days.nPrizeCount == 0)
                 days.add_astPrizeList() = {.iID = 2004000003, .iPara = 800, .iSrcType = 1};
         });
     }},
};

}  // namespace

std::span<const Manner> manners() {
    return kManners;
}

// The name must match a row exactly. An unknown one throws before the server has been touched.
void otherwise(LocalServer& server, std::string_view name) {
    const auto manner = std::ranges::find(kManners, name, &Manner::name);
    if (manner == std::end(kManners)) throw std::invalid_argument("no such manner: " + std::string(name));
    manner->adopt(server);
}

}  // namespace localserver
