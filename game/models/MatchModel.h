// The ranked matches: when they are open, what they bring, and the ladder of ranks that a player climbs.
//
//     auto& match = MatchModel::GetInstance();
//     match.QueryMatchInfo();                              // the answer is told as "NOTIFY_MATCH_ENTRANCE"
//     if (auto* open = match.GetCurMatchInfoByType(0)) ...
//     setPicture(badge, match.GetMatchIconIndex(rank));
//
// A rank above the ladder counts as its highest. The ladder comes with the player's own profile; until then the
// configuration tells of each rank.
#pragma once

#include <span>
#include <string>
#include <vector>

#include "engine/base/Geometry.h"
#include "game/config/CfgLoader.h"
#include "game/models/NetModel.h"
#include "messages/community/LogicSvc_PersonalInfo.h"
#include "messages/community/MatchSvr.h"

namespace game {

// How far a player has come: his rank, from 0, and the stars that he has there.
struct MatchStand {
    int rank = 0, stars = 0;
    bool operator==(const MatchStand&) const = default;
};

// A rank of the ladder.
struct TMatchRankCfg {
    static constexpr const char* kFile = "MatchRankCfg.bytes";
    std::int32_t id = 0;
    std::string name{};
    std::int32_t stars = 0, ticket = 0, picture = 0, reserved = 0;
    std::int32_t key() const { return id; }
    void read(ReadBuffer& in) {
        in.value(id).text(name, 32).value(stars).value(ticket).value(picture).value(reserved);
    }
};
using MatchRankCfgLoader = CfgLoader<TMatchRankCfg>;

class MatchModel : public NetModel<MatchModel> {
public:
    void Init() override;

    static constexpr std::int32_t kScene = 51087;
    static bool IsMatchScene(std::int32_t scene) { return scene == kScene; }
    static bool IsMatchMode();  // the room that the player has chosen is that of the matches

    // --- The matches
    void QueryMatchInfo() { request(CS_TAMBOHALL_QUERY_MATCH_INFO); }
    const MatchSvr::CRspMatchInfoPara& GetMatchInfo() const { return info_; }  // of the last good answer
    const MatchSvr::CMatchTypeInfo* GetCurMatchInfoByType(int type) const;     // null: none at the moment
    const MatchSvr::TMatchPrizeArray* GetPrize(int rank) const;                // null: it brings nothing
    static bool ShowMatchUI();                                                 // in place of an open one
    static int GetOpenLevel();                                                 // that a player needs
    static std::string FormatOpenTime(const MatchSvr::CTimeSection& section);  // "09:05-21:30"

    // --- The ranks
    void SetMatchCfgInfo(std::span<const LogicSvc_PersonalInfo::CMatchRankData> ranks);
    int GetMatchCfgNum() const { return int(ranks_.size()); }
    int GetMatchMaxRankID() const;
    int GetMatchNextToLastRankID() const;
    std::string GetMatchCfgNameByID(int id) const;
    int GetMatchCfgStarByID(int id) const;
    int GetMatchCfgTicketByID(int id) const;
    std::string GetMatchIconIndex(int id) const;
    std::string GetMatchSmallIconIndex(int id) const;

    // After a game that has brought stars, or cost some. Nobody falls below the lowest rank; the highest has no limit.
    MatchStand after(MatchStand before, int change) const;

    // Where a star stands around the badge, counted from 1; the middle when there is no such star.
    static engine::Vec2 GetStarPosition(int stars, int index);

private:
    friend NetModel;
    static std::span<const Route> routes();
    void OnQueryMatchModel(const MatchSvr::CRspMatchInfoPara& info);

    const TMatchRankCfg& rank(int id) const;
    std::string icon(std::string_view name, int id) const;

    std::vector<TMatchRankCfg> ranks_;
    MatchSvr::CRspMatchInfoPara info_;
};

}  // namespace game
