/*
 * Draws one half of the table: the head, the turn light, the colour, and either the counter of
 * shown pieces or the latest flips. The constructor looks the widgets up once by place, and each
 * show call then pushes what it is given into them. No game state is kept here but the counter,
 * which is tied to one colour, so callers must call again whenever the rules say something new.
 */
#include "game/flip/table/FFSeat.h"

#include "engine/scene/Action.h"
#include "engine/ui/Ui.h"
#include "game/board/result/GameResultModel.h"

namespace game {
namespace {

using engine::find;

// Their widgets, by FFSeat::Place.
constexpr struct {
    const char *head, *emoji, *light, *ground, *flag, *flips, *pieces;
} kPlaces[] = {
    {"PanelHeadButtom", "EmojiRoot/Bottom", "Image_highLightBottom", "Image_bottomSide/Image_fg",
     "Node_1/Image_flag", "Node_fanqi1", "Node_numTable1"},
    {"PanelHeadTop", "EmojiRoot/Top", "Image_highLightTop", "Image_topSide/Image_fg", "Node_2/Image_flag",
     "Node_fanqi2", "Node_numTable2"},
};

// What has a colour, by eChessSide.
constexpr struct {
    const char *ground, *light, *flag;
} kLooks[] = {
    {"Texture/bg_fanfanqidikuang_red.png", "Texture/sp_ic_light_red.png", "AtlasSiguo/sp_ic_flag_red.png"},
    {"Texture/bg_fanfanqidikuang_blue.png", "Texture/sp_ic_light_blue.png", "AtlasSiguo/sp_ic_flag_blue.png"},
    {nullptr, "Texture/sp_ic_light_gold.png", "AtlasSiguo/sp_ic_flag_gray.png"},
};

}  // namespace

FFSeat::FFSeat(engine::Node& table, Place place)
    : head_(table.find(kPlaces[place].head), nullptr),
      emojiRoot_(table.find(kPlaces[place].emoji)),
      light_(table.find(kPlaces[place].light)),
      ground_(table.find(kPlaces[place].ground)),
      flag_(table.find(kPlaces[place].flag)),
      flips_(table.find(kPlaces[place].flips)),
      pieces_(table.find(kPlaces[place].pieces)) {
    // Breathes from the start, 0.6 s down to 110 and 0.6 s back to 255; showTurn() only shows,
    // hides and colours it.
    if (light_) light_->run(forever(seq(engine::fadeTo(0.6f, 110), engine::fadeTo(0.6f, 255))));
}

// --- the player

void FFSeat::showPlayer(const PlayerOnlineInfo& player) {
    const auto* rank = GameResultModel::GetInstance().GetMilitaryRankByScore(player.iFFQMilitaryRankScore);
    // A score without a rank leaves the level alone, as in "LV 7".
    head_.showPlayer(player, "LV " + std::to_string(player.iLevel) + (rank ? " " + rank->name : ""), NoSide);
}

void FFSeat::showOffline(bool offline) {
    offline ? head_.showTag(TableView::HeadTag::Offline) : head_.hideTag();
}

// --- the game

void FFSeat::showPieces(eChessSide side, const CXGameRule& rule) {
    const bool isKnown = side != FF_SIDE_UNKNOWN;
    engine::show(ground_.get(), isKnown);
    engine::show(flips_.get(), !isKnown);
    engine::setPicture(flag_.get(), kLooks[side].flag);
    // The unknown side has no ground picture, and its ground is hidden above.
    if (isKnown) engine::setPicture(ground_.get(), kLooks[side].ground);

    // The counter is made for one colour. When red gives way to unknown or blue, the old one goes,
    // and the member is emptied before the node leaves its parent.
    if (numTable_ && numTable_->m_nSide != side) std::exchange(numTable_, nullptr)->removeFromParent();
    if (!isKnown || !pieces_) return;
    if (!numTable_) pieces_->add(numTable_ = engine::make<FFChessNumTableLayer>(side));
    numTable_->InitView(rule.m_ucOpenCount, rule.m_ucDeadCount);
}

void FFSeat::showLatestOpen(const FFLatestOpen& latest) {
    for (std::size_t i = 0; i < latest.size(); ++i) {
        const std::string number = std::to_string(i + 1);
        // Widgets count from 1: latest[0] is drawn on Image_back1 and Image_chess1.
        engine::Node* stone = find(flips_, "Image_back" + number);
        engine::show(stone, latest[i].bExist);
        if (!latest[i].bExist) continue;
        engine::setPicture(stone, "AtlasSiguo/chess_bg_" + std::to_string(latest[i].nSide) + "_0.png");
        engine::setPicture(find(flips_, "Image_chess" + number),
                           "AtlasSiguo/chess_" + std::to_string(latest[i].nType) + ".png");
    }
}

void FFSeat::showTurn(bool his, eChessSide side) {
    engine::show(light_.get(), his);
    // FanfanGameUILayer passes the side to move to both seats, so this need not be the seat's own
    // colour.
    engine::setPicture(light_.get(), kLooks[side].light);
}

}  // namespace game
