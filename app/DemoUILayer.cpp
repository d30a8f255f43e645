/*
 * Sets up a screen mostly by what it tells its base class: the layout, the start button's handler,
 * and the nodes to move on a low screen. Start then loops the animation and replaces the list's
 * sample rows with one per entry of a fixed array. Clicks on a row or the button end in Tell,
 * which shows a tip at a fixed place.
 */
#include "app/DemoUILayer.h"

#include "engine/ui/ListView.h"
#include "game/shell/screens/TipsLayer.h"
#include "game/shell/screens/UIManager.h"
#include "game/sound/SoundManager.h"

namespace app {
namespace {

constexpr const char* kScene = "Demo/Demo.csb";

struct Room {
    const char *name, *online, *piece;
};
constexpr Room kRooms[] = {
    {"新手场", "1280 人", "red"},    {"初级场", "964 人", "blue"},    {"中级场", "715 人", "green"},
    {"高级场", "402 人", "yellow"},  {"大师场", "88 人", "red"},      {"二人军棋", "531 人", "blue"},
    {"四人明棋", "347 人", "green"}, {"翻翻棋", "1106 人", "yellow"},
};

}  // namespace

DemoUILayer::DemoUILayer()
    : UIBaseLayer({.type = game::UI_TYPE_LOGIN_CHOOSE,
                   .layout = kScene,
                   .showMask = false,
                   .widgets = {{"Button_start", &DemoUILayer::OnBtnStartClick}},
                   .lowRatioMoves = {{"Table", 0.5f}, {"Stage", 0.5f}, {"Image_rooms", 0.5f}}}) {}

void DemoUILayer::Start() {
    engine::play(m_pRootNode, kScene, "loop", true);
    auto* list = FindChildNode<engine::ListView>("ListView_room");
    // A layout without the list still gets its animation, which has been started above.
    if (!list) return;
    list->setTemplate(list->item(0));
    list->removeItems();
    for (const Room& room : kRooms) {
        engine::Node* row = list->addCopy();
        engine::setText(FindChildNode(row, "TextName"), room.name);
        engine::setText(FindChildNode(row, "TextOnline"), room.online);
        engine::setPicture(FindChildNode(row, "Piece"), std::string("Demo/piece_") + room.piece + ".png");
        // The handler copies its room but holds the layer by a bare pointer, so a row must not be
        // clicked after the layer has gone.
        engine::onClick(row, [this, room](engine::Widget&) { Tell(std::string("进入") + room.name); });
    }
}

void DemoUILayer::OnAdjustUIForLowScreenRatio() {
    UIBaseLayer::OnAdjustUIForLowScreenRatio();
    game::UIManager::ScaleBgForLowScreenRatio(FindChildNode("Table"), 1, game::UIManager::kUpward);
}

void DemoUILayer::OnBtnStartClick() {
    game::SoundManager::playSound(game::SOUND_MENU_BUTTON);
    Tell("欢迎来到四国军棋");
}

void DemoUILayer::Tell(std::string_view text) {
    game::TipsLayer::showTips(this, text, {756, 245});
}

}  // namespace app
