/*
 * Draws the piece tracker from what GameModel has counted. Each call of show() reads the counts
 * afresh and rebuilds the dots of both opponents, so nothing is remembered here but two nodes of
 * the table's tree. They aren't owned, and the panel must not be used after that tree is gone.
 */
#include "game/table/view/RecordChessPanel.h"

#include "engine/scene/Picture.h"
#include "engine/ui/Ui.h"
#include "game/table/RecordChessUILayer.h"

namespace game {
namespace {

// By side.
constexpr struct {
    const char *dot, *opener;
} kColours[] = {{"AtlasSiguo/lanse.png", "AtlasSiguo/biaoji4.png"},
                {"AtlasSiguo/lvse.png", "AtlasSiguo/biaoji1.png"},
                {"AtlasSiguo/hong.png", "AtlasSiguo/biaoji3.png"},
                {"AtlasSiguo/huangse.png", "AtlasSiguo/biaoji2.png"}};
constexpr const char* kGreyDot = "AtlasSiguo/lianghui.png";

// Three dots stand at 154, 174 and 194 for seat 2, and at 56, 36 and 16 for seat 3.
constexpr struct Opponent {
    int seat;
    const char* opener;
    float first, step;  // height of his dots
} kOpponents[] = {{2, "Button_1", 154, 20}, {3, "Button_2", 56, -20}};
constexpr int kMostDots = 3;

const auto& colourOf(int seat) {
    return kColours[ChessLogic::Singleton().GetSideBySeat(seat).value_or(2)];
}

void addDots(engine::Node& dots, const Opponent& opponent) {
    const engine::Vec2 stretch = dots.scale();
    for (const TrackedKind& kind : kTrackedKinds) {
        const int count = GameModel::GetInstance().GetRecordChess(opponent.seat, kind.code);
        const char* picture = kind.code < 4 ? kGreyDot : colourOf(opponent.seat).dot;
        // A count above kMostDots draws no dot at all, rather than the first three.
        for (int dot = 0; dot < count && count <= kMostDots; ++dot) {
            const auto shown = engine::Picture::create(picture);
            if (!shown) return;
            shown->setPosition({kind.x, opponent.first + opponent.step * float(dot)});
            // Undoes the stretch of the parent: under a scale of 2 by 1 a dot gets 0.5 by 1.
            shown->setScale({stretch.y / stretch.x, 1});  // they stay round
            dots.add(shown);
        }
    }
}

}  // namespace

// dots_ is sought below panel_, so panel_ has to stay declared first.
RecordChessPanel::RecordChessPanel(engine::Node* table)
    : panel_(engine::find(table, "PanelRecordChess")), dots_(engine::find(panel_, "Image_7")) {}

void RecordChessPanel::show(int chosen) {
    const bool isKept =
        GameModel::GetInstance().m_bRecordChessOn && !isForTwo(TableSession::GetInstance().m_nGameRoomType);
    engine::show(panel_, isKept);
    if (!isKept || !dots_) return;

    // Without this the dots would pile up with each call.
    dots_->removeAllChildren();
    for (const auto& opponent : kOpponents) {
        engine::setPicture(engine::find(panel_, opponent.opener), colourOf(opponent.seat).opener);
        addDots(*dots_, opponent);
    }
    engine::Node* frame = engine::find(panel_, "ImageSelect");
    const auto kind = std::ranges::find(kTrackedKinds, chosen, &TrackedKind::code);
    engine::show(frame, kind != std::end(kTrackedKinds));
    if (frame && kind != std::end(kTrackedKinds)) frame->setPosition({kind->x, frame->position().y});
}

}  // namespace game
