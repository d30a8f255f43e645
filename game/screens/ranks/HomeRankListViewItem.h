// A row of a rank list: the place, who has it, and what he has reached. A press reads his profile.
#pragma once

#include "engine/ui/Panel.h"
#include "game/models/ranks/RankListManager.h"
#include "game/screens/common/PlayerCard.h"
#include "game/screens/common/Privileges.h"

namespace game {

// What is counted.
enum class RankKind { WeekRecord, Record, WeekWealth, Wealth, Military, Match };
std::string rankValue(RankKind kind, std::int64_t value);  // "12", "25万", "少校"

class HomeRankListViewItem : public engine::Panel {
public:
    HomeRankListViewItem();
    void SetData(const RankedPlayer& player, RankKind kind);

private:
    void ShowPlace(std::int32_t place);
    void ShowPlayer();

    std::uint32_t m_uin = 0;
    PlayerCard m_player;
    engine::Node* m_txtLevel = nullptr;
    const engine::Own<Privileges> m_privileges = engine::make<Privileges>();
};

}  // namespace game
