/*
 * Builds a panel with a button for each mark and one to clear, and places it by the piece. A
 * button reports its mark, then hides the panel; the closing callback runs on destruction.
 */
#include "game/table/MarkChessUILayer.h"

#include "engine/scene/Stage.h"
#include "game/shell/screens/ways/AtTable.h"

namespace game {
namespace {

constexpr int kMarks = 19;
constexpr float kEdge = 100;    // from the stage's, when the panel would leave it
constexpr float kBeside = 180;  // from the piece

}  // namespace

MarkChessUILayer::MarkChessUILayer(engine::Vec2 piece, Answer answer)
    : UIBaseLayer({.type = UI_TYPE_MARK_CHESS, .showMask = false, .bgNameForSideHide = "Sg_bg"}, buttons()),
      piece_(piece),
      answer_(std::move(answer)) {}

Plan MarkChessUILayer::buttons() {
    Plan plan{.layout = "UI/GameUI/MarkChessLayer.csb", .widgets = {{"Button_clear", [this] { choose(0); }}}};
    for (std::uint8_t mark = 1; mark <= kMarks; ++mark)
        plan.widgets.push_back({"Button_" + std::to_string(mark), [this, mark] { choose(mark); }});
    return plan;
}

void MarkChessUILayer::AdjustPos() {
    const engine::Node* panel = FindChildNode("Sg_bg");
    if (!panel) return;
    const engine::Size stage = engine::stage().size(), size = panel->size();
    // Called only for a panel that would cross an edge when centred on the piece. With length 300
    // on a stage of 1000, a piece at 900 puts the centre at 750, one at 100 puts it at 250.
    const auto kept = [](float at, float length, float most) {
        return at + length / 2 > most ? most - length / 2 - kEdge : length / 2 + kEdge;
    };
    const auto leaves = [](float at, float length, float most) {
        return at + length / 2 > most || at < length / 2;
    };
    const float share = piece_.x / stage.width;
    // Right of the piece below 0.4 of the width and from 0.5 up to 0.6, left of it elsewhere.
    const bool isRight = share < 0.4f || (share >= 0.5f && share < 0.6f);
    m_pRootNode->setPosition(
        {leaves(piece_.x, size.width, stage.width) ? kept(piece_.x, size.width, stage.width)
                                                   : piece_.x + (isRight ? kBeside : -kBeside),
         leaves(piece_.y, size.height, stage.height) ? kept(piece_.y, size.height, stage.height) : piece_.y});
}

void MarkChessUILayer::choose(std::uint8_t mark) {
    answer_.chosen(mark);
    Hide();
}

}  // namespace game
