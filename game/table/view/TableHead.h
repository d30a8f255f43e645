// A player at the table: his face, name and rank, his clock while it is his turn, and what has become of him. His arm of
// the board shows it as well.
//
//     TableHead head(find(table, "PanelHeadLeft"), find(&board, "ArmLeft"));
//     head.showPlayer(*player, "上尉", 2);
//     head.showClock(20);
#pragma once

#include <optional>
#include <string_view>

#include "engine/scene/Reel.h"
#include "game/board/model/Chess.h"
#include "game/settings/player/PlayerOnlineInfo.h"
#include "game/table/TableView.h"

namespace game {

class VipLevelNode;

class TableHead {
public:
    TableHead() = default;  // of nobody, and nothing to be seen
    TableHead(engine::Node* panel, engine::Node* arm);

    engine::Node* panel() const { return panel_.get(); }

    void show(bool visible);
    void showFace(bool visible);  // off: something else stands in its place
    void showPlayer(const PlayerOnlineInfo& player, std::string_view rank, SIDE colour);

    void showClock(std::optional<int> secondsLeft);
    void showTag(TableView::HeadTag tag);  // with a short scene, unless he has it already
    void hideTag();
    void showOffline(bool offline);  // for a while; his tag stays

private:
    engine::Node* part(std::string_view name) const;
    void showTurn(bool his);

    engine::Own<engine::Node> panel_, arm_;
    engine::Own<engine::Reel> ring_;
    VipLevelNode* badge_ = nullptr;
    std::optional<TableView::HeadTag> tag_;
};

}  // namespace game
