// What the local community server answers about its players once they are logged in: money, level, items,
// tasks, mail.
//
//     localserver::LocalServer server;
//     CommunityAnswers answers(server);
//     answers.purse.coins = 8800;               // any time
#pragma once

#include <ctime>

#include "localserver/LocalServer.h"
#include "messages/community/AppStatusSvr.h"
#include "messages/community/CPdxTLVUtil.h"
#include "messages/community/DBAssistSvr.h"
#include "messages/community/LogicSvc_LayoutOperation.h"
#include "messages/community/LogicSvc_PersonalInfo.h"
#include "messages/community/Murnel.h"
#include "messages/community/Pellor.h"
#include "messages/community/PostSvr.h"
#include "messages/community/ZIVOLoginReward.h"
#include "messages/community/ZIVOVip.h"

namespace game {

class CommunityAnswers {
public:
    struct Purse {
        std::int64_t coins = 12800;
        std::int32_t diamonds = 60;
        std::int32_t level = 7;
        std::int64_t experience = 320;
        std::int32_t games = 42;
        std::int32_t won = 25;
    };

    explicit CommunityAnswers(localserver::LocalServer& server) : world_(server.world) {
        auto& commands = server.community.commands;
        commands.on<AppStatusSvr::CReqGetServerTime>({.shMsgID = 14705, .service = 147}, [](const auto&) {
            return AppStatusSvr::CRspGetServerTime{.llUTCTime = std::time(nullptr), .iZone = 8};
        });
        commands.on<AppStatusSvr::CReqFetchPlayerGameStatus>(
            {.shMsgID = 14712, .service = 147},
            [](const auto&) { return AppStatusSvr::CRspFetchPlayerGameStatus{}; });
        commands.on<LogicSvc_PersonalInfo::CReqQueryInfoByBitflag>(
            {.shMsgID = 16033, .service = 160}, [this](const auto& query) { return profile(query); });
        commands.on<DBAssistSvr::CReqGetItemInfo>({.shMsgID = 15903, .service = 160}, [](const auto& query) {
            auto items = std::make_unique<DBAssistSvr::CRspGetItemInfo>();
            items->dwUin = query.dwUin;
            items->dwServerTime = static_cast<std::uint32_t>(std::time(nullptr));
            return items;
        });
        commands.on<Murnel::CReqGetQuestInfoPara>({.shMsgID = 19700, .service = 197}, [](const auto&) {
            auto quests = std::make_unique<Murnel::CRspGetQuestInfoPara>();
            quests->iResult = 0;
            return quests;
        });
        commands.on<Murnel::CReqGetGameFriendPara>({.shMsgID = 12799, .service = 160}, [](const auto&) {
            return Murnel::CRspGetGameFriendPara{.iResult = 0};
        });
        commands.on<PostSvr::CReqFetchMsg>({.shMsgID = 11001, .service = 110}, [](const auto& query) {
            auto mail = std::make_unique<PostSvr::CRspFetchMsg>();
            mail->iM_iResultID = 0;
            mail->dwM_unUin = query.dwM_unUin;
            return mail;
        });
        commands.on<ZIVOLoginReward::CReqLoginReward>({.shMsgID = 16084, .service = 160}, [](const auto&) {
            return ZIVOLoginReward::CRspLoginReward{.iAwardFalg = 1};
        });
        commands.on<ZIVOVip::CReqVipEventPara>({.shMsgID = 16088, .service = 160}, [](const auto& event) {
            return ZIVOVip::CRspVipEventPara{.iCmdID = event.iCmdID};
        });
        commands.on<LogicSvc_LayoutOperation::CReqChessboardLayout>(
            {.shMsgID = 16096, .service = 160}, [](const auto& request) {
                LogicSvc_LayoutOperation::CRspChessboardLayout reply;
                reply.dwUin = request.dwUin;
                reply.nCmdID = request.nCmdID;
                reply.stRspData.construct(request.nCmdID);
                return reply;
            });
        commands.on<Pellor::CReqGetSceneOnlinePara>({.shMsgID = 19603, .service = 196},
                                                    [this](const auto& query) { return online(query); });
        commands.on<Pellor::CReqUpdatePlayerOnlineStatus>({.shMsgID = 19604, .service = 160},
                                                          [](const auto&) {});
    }

    Purse purse;  // of whoever is asked for

private:
    auto online(const Pellor::CReqGetSceneOnlinePara& query) const {
        Pellor::CRspGetSceneOnlinePara reply{.iResult = 0, .nNum = query.nNum};
        for (int i = 0; i < query.nNum; ++i) {
            const auto* room = world_.findRoom(static_cast<std::uint32_t>(query.OnlineTypeID[i]));
            reply.OnlineType[i] = query.OnlineType[i];
            reply.OnlineTypeID[i] = query.OnlineTypeID[i];
            reply.PlayerNum[i] = room ? room->online : 0;
        }
        return reply;
    }

    std::unique_ptr<LogicSvc_PersonalInfo::CRspQueryInfoByBitflag> profile(
        const LogicSvc_PersonalInfo::CReqQueryInfoByBitflag& query) const {
        using namespace LogicSvc_PersonalInfo;
        auto reply = std::make_unique<CRspQueryInfoByBitflag>();
        reply->dwUin = query.dwUin;
        const auto player = std::ranges::find(world_.players, query.dwUin, &localserver::Player::uin);
        if (player == world_.players.end()) {
            reply->iRet = 1;
            return reply;
        }

        CPdxTLVUtil list;
        list.initTLVEncodeBuffer(reply->szTLVBuf);
        const auto add = [&](QueryInfoBitflag flag, const auto& section) {
            if (!(query.llQueryFlag & flag)) return;
            const auto bytes = gemlo_pdx::packRequest(section).value();
            if (list.Push(tagOf(flag), gemlo_pdx::BytesView(bytes)) == 0) reply->llRspQueryFlag |= flag;
        };
        add(BIT_FLAG_QUERY_ECSYS, TLVRSPQueryEcSys{.iResult = 0, .llBeanAmt = purse.coins});
        add(BIT_FLAG_QUERY_DIAMOND, TLVRSPQueryDiamond{.iResult = 0, .iDiamond = purse.diamonds});
        TLVRSPQueryFaceNick face{.iResult = 0};
        face.nNickLen =
            static_cast<std::int16_t>(player->nick.copy(reinterpret_cast<char*>(face.szNick), 64));
        face.nFaceUrlLen =
            static_cast<std::int16_t>(player->picture.copy(reinterpret_cast<char*>(face.szFaceUrl), 4096));
        add(BIT_FLAG_QUERY_FACE_NICK, face);
        add(BIT_FLAG_QUERY_AVATAR, TLVRSPQueryAvatarInfo{.iResult = 0, .dwUin = player->uin});
        add(BIT_FLAG_QUERY_PLAYER_INFO, TLVRSPQueryPlayInfo{.iResult = 0,
                                                            .dwUin = player->uin,
                                                            .iPlayerLvl = purse.level,
                                                            .llExp = purse.experience,
                                                            .iTotalGame = purse.games,
                                                            .iWinGame = purse.won,
                                                            .iLostGame = purse.games - purse.won});
        add(BIT_FLAG_QUERY_RANK_INFO, TLVRSPQueryRankInfo{.iResult = 0, .dwUin = player->uin});
        reply->nTLVBufLen = static_cast<std::int16_t>(list.GetBuffLen());
        return reply;
    }

    const localserver::World& world_;
};

}  // namespace game
