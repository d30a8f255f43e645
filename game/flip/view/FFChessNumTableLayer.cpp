/*
 * Draws one side's tally of pieces as small lights on a background picture. The constructor fixes
 * the side and picks the background for it; InitView then throws the old lights away and builds
 * the grid again from the two count tables, so no light outlives the counts it was made from.
 */
#include "game/flip/view/FFChessNumTableLayer.h"

namespace game {
namespace {

constexpr eChessType kColumns[] = {FF_CHESS_MARSHAL,  FF_CHESS_GENERAL,   FF_CHESS_DIVISION, FF_CHESS_BRIGADE,
                                   FF_CHESS_REGIMENT, FF_CHESS_BATTALION, FF_CHESS_COMPANY,  FF_CHESS_PLATOON,
                                   FF_CHESS_ENGINEER, FF_CHESS_BOMB,      FF_CHESS_MINE,     FF_CHESS_FLAG};

}  // namespace

FFChessNumTableLayer::FFChessNumTableLayer(eChessSide side) : m_nSide(side) {
    show(side == FF_SIDE_BLUE ? "Texture/sp_word_jilu_blue.png" : "Texture/sp_word_jilu_red.png");
}

// Those on the board stand at the bottom of their column, those that are gone at its top.
void FFChessNumTableLayer::InitView(const CXGameRule::Counts& open, const CXGameRule::Counts& dead) {
    constexpr float kFirstColumn = 14, kColumn = 26, kFirstPlace = 32, kPlace = 16;
    const auto mark = [this](int column, int place, const char* picture) {
        const auto light = engine::make<Picture>();
        light->show(picture);
        light->setPosition({kFirstColumn + kColumn * float(column), kFirstPlace + kPlace * float(place)});
        add(light);
    };
    removeAllChildren();
    for (int column = 0; column < FFChessTypes; ++column) {
        const eChessType type = kColumns[column];
        for (int place = 0; place < open[m_nSide][type]; ++place)
            mark(column, place,
                 m_nSide == FF_SIDE_BLUE ? "AtlasSiguo/sp_jilu_light_blue.png"
                                         : "AtlasSiguo/sp_jilu_light_red.png");
        // The gone are counted down from the last place: of 3 pieces with 2 gone, k = 1 and 2 mark
        // places 2 and 1, and one open piece takes place 0. The groups stay apart while open and
        // dead together don't exceed m_ucChessCount.
        for (int k = 1; k <= dead[m_nSide][type]; ++k)
            mark(column, CXGameRule::m_ucChessCount[type] - k, "AtlasSiguo/sp_jilu_light_dead.png");
    }
}

}  // namespace game
