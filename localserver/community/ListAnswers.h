// Lists of players: the best ones among friends and in the world. Here everybody is everybody's friend.
#pragma once

#include "localserver/Commands.h"
#include "localserver/World.h"
#include "localserver/community/PlayerAnswers.h"

namespace localserver {

class ListAnswers {
public:
    ListAnswers(const World& world, Commands& commands, PlayerAnswers& players);

private:
    SorvGame::Bytes friendRanks(SorvGame::BytesView question) const;
    SorvGame::Bytes worldRanks(SorvGame::BytesView question) const;
    struct Ranked {
        const Player* player;
        std::int32_t value;
    };
    std::vector<Ranked> ranked(std::int32_t list, std::uint32_t asker) const;

    const World& world_;
    PlayerAnswers& players_;
};

}  // namespace localserver
