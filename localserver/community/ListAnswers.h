// Lists of players: the best ones among friends and in the world. Here everybody is everybody's friend, and has the score
// that his user id gives him.
#pragma once

#include "localserver/Commands.h"
#include "localserver/World.h"

namespace localserver {

class ListAnswers {
public:
    ListAnswers(const World& world, Commands& commands);

private:
    SorvGame::Bytes friendRanks(SorvGame::BytesView question) const;
    SorvGame::Bytes worldRanks(SorvGame::BytesView question) const;
    std::vector<const Player*> ranked() const;

    const World& world_;
};

}  // namespace localserver
