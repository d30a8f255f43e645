/*
 * Fills a badge that is already in the scene: picture, name, and either single stars or a count.
 * For single stars, showStars places each one and passes the change on to just the star that was
 * won or lost; showStar resets its light and then starts the flight or the fall.
 */
#include "game/screens/common/MatchBadge.h"

#include "engine/scene/Action.h"
#include "engine/ui/Ui.h"

namespace game {
namespace {

using engine::find;
using engine::Node;
using engine::show;

constexpr int kPlaces = 5;

void flyIn(Node& light) {
    light.setScale(4);
    light.setOpacity(0);
    light.run(engine::together(engine::scaleTo(0.3f, 1), engine::fadeIn(0.2f)));
}

void fall(Node& light) {
    light.run(engine::seq(
        engine::together(engine::moveBy(0.7f, {0, -70}), engine::rotateBy(0.7f, 140), engine::fadeOut(0.7f)),
        engine::show(false)));
}

void showStar(Node& star, bool isLit, StarChange change) {
    Node* light = find(&star, "Light");
    if (!light) return;
    // The light may still be on its way from an earlier call, so whatever flyIn and fall alter is
    // put back first.
    light->stopActions();
    light->setPosition({});
    light->setRotation(0);
    light->setScale(1);
    light->setOpacity(255);
    // A lost star is no longer lit, but must be seen while it falls; fall hides it at the end.
    light->setVisible(isLit || change == StarChange::Lost);
    if (change == StarChange::Won) flyIn(*light);
    if (change == StarChange::Lost) fall(*light);
}

void showStars(Node* stars, int places, int lit, StarChange change) {
    // With 3 lit after a win, star 3 is the new one; with 2 lit after a loss, star 3 is the one
    // that went. Stars count from 1, so 0 means none.
    const int changed = change == StarChange::Won ? lit : change == StarChange::Lost ? lit + 1 : 0;
    for (int number = 1; number <= kPlaces; ++number) {
        Node* star = find(stars, "NodeStar" + std::to_string(number));
        show(star, number <= places);
        if (!star || number > places) continue;
        star->setPosition(MatchModel::GetStarPosition(places, number));
        showStar(*star, number <= lit, number == changed ? change : StarChange::None);
    }
}

}  // namespace

void showMatchBadge(Node* badge, MatchStand stand, StarChange change) {
    const MatchModel& ranks = MatchModel::GetInstance();
    const int counted = ranks.GetMatchNextToLastRankID();
    engine::setPicture(find(badge, "ImageDuanWei"), ranks.GetMatchIconIndex(stand.rank));
    engine::setText(find(badge, "TextName"), ranks.GetMatchCfgNameByID(stand.rank));

    show(find(badge, "Node_Star"), stand.rank < counted);
    show(find(badge, "NodeMultiStar1"), stand.rank == counted);
    show(find(badge, "NodeMultiStar2"), stand.rank > counted);
    for (const char* number : {"NodeMultiStar1/TextStar", "NodeMultiStar2/TextStar"})
        engine::setText(find(badge, number), "x" + std::to_string(stand.stars));
    if (stand.rank < counted)
        showStars(find(badge, "Node_Star"), ranks.GetMatchCfgStarByID(stand.rank), stand.stars, change);
}

}  // namespace game
