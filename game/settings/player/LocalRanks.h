// Players of rank lists whose names and head pictures this device keeps, up to 1000 of them. Both stand with the player
// himself (Players.h).
//
//     if (ranks.isNeedSetHeadToLocal(path)) ranks.setLocalRankInfo(uin, path);
#pragma once

#include <set>
#include <string>

#include "game/settings/player/Players.h"

namespace game {

class LocalRanks : public CXSingleton<LocalRanks> {
public:
    void setLocalRankInfo(std::uint32_t uin, const std::string& headFile);
    void setLocalRankInfoNick(std::uint32_t uin, const std::string& nick);

    bool isHaveLocalUIN(std::uint32_t uin) const { return kept_.contains(uin); }
    std::string getLocalRankInfoNickStr(std::uint32_t uin) const { return find(uin).strNickName; }
    std::string getLocalRankInfoHeadFileStr(std::uint32_t uin) const { return find(uin).strFacePath; }
    bool isNeedSetHeadToLocal(const std::string& headFile) const;  // false: one of them has it
    bool isNeedSetNickToLocal(const std::string& nick) const;

    void resetALLLocalRankInfo();  // and deletes their pictures

private:
    const PlayerOnlineInfo& find(std::uint32_t uin) const;  // an empty one of whoever isn't kept
    PlayerOnlineInfo* keep(std::uint32_t uin);
    bool has(std::string PlayerOnlineInfo::*field, const std::string& value) const;

    std::set<std::uint32_t> kept_;
};

}  // namespace game
