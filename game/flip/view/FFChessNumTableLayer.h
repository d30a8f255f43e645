// Which pieces of a colour have shown themselves, and which of them are gone: a column for each kind, from the marshal to
// the flag, with a place for each of its pieces.
//
//     auto table = make<FFChessNumTableLayer>(FF_SIDE_RED);
//     table->InitView(rule.m_ucOpenCount, rule.m_ucDeadCount);     // after each turn
#pragma once

#include "engine/scene/Picture.h"
#include "game/flip/board/CXGameRule.h"

namespace game {

class FFChessNumTableLayer : public engine::Picture {
public:
    explicit FFChessNumTableLayer(eChessSide side);

    void InitView(const CXGameRule::Counts& open, const CXGameRule::Counts& dead);

    const eChessSide m_nSide;
};

}  // namespace game
