/*
 * Layers a name and a shade over the stone, which is the piece itself. The node decides stone and
 * name in show, while setDimmed switches the shade alone, so neither call undoes the other.
 */
#include "game/flip/view/FFPiece.h"

namespace game {
namespace {

std::string stoneOf(const stChessNode& node, bool inCamp) {
    // A face-down stone is chosen before side or kind is looked at, so its picture gives neither
    // away.
    if (!node.bOpen) return "AtlasSiguo/chess_bg_default.png";
    const bool standsFirm = inCamp || node.nType == FF_CHESS_MINE || node.nType == FF_CHESS_FLAG;
    return "AtlasSiguo/chess_bg_" + std::to_string(node.nSide) + (standsFirm ? "_1.png" : "_0.png");
}

engine::Own<engine::Picture> cover(engine::Picture& stone) {
    auto picture = engine::make<engine::Picture>();
    picture->setAnchor({});
    stone.add(picture);
    return picture;
}

}  // namespace

// name_ is declared before shade_, so it is created and added first, and the shade comes after it.
FFPiece::FFPiece() : name_(cover(*this)), shade_(cover(*this)) {
    shade_->show("AtlasSiguo/chess_mask.png");
    setDimmed(false);
}

void FFPiece::show(const stChessNode& node, bool inCamp) {
    setVisible(node.bExist);
    Picture::show(stoneOf(node, inCamp));
    name_->setVisible(node.bOpen);
    if (node.bOpen) name_->show("AtlasSiguo/chess_" + std::to_string(node.nType) + ".png");
}

void FFPiece::setDimmed(bool dimmed) {
    shade_->setVisible(dimmed);
}

}  // namespace game
