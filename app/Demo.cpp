/*
 * Builds a scene from a saved layout: the table takes the stage's size, the room list is filled
 * from a fixed array, and a click on a row or on the start button shows a short message. If the
 * layout can't be loaded, the scene comes back empty rather than null.
 */
#include "app/Demo.h"

#include "engine/media/Sound.h"
#include "engine/scene/Action.h"
#include "engine/scene/Stage.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layouts.h"
#include "engine/ui/ListView.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"

namespace app {
namespace {

using namespace engine;

constexpr const char* kScene = "Demo/Demo.csb";
constexpr int kToastTag = 1;

struct Room {
    const char *name, *online, *piece;
};
constexpr Room kRooms[] = {
    {"新手场", "1280 人", "red"},    {"初级场", "964 人", "blue"},    {"中级场", "715 人", "green"},
    {"高级场", "402 人", "yellow"},  {"大师场", "88 人", "red"},      {"二人军棋", "531 人", "blue"},
    {"四人明棋", "347 人", "green"}, {"翻翻棋", "1106 人", "yellow"},
};

void toast(Node& parent, std::string_view text) {
    // One tag marks the message on show, so a new one replaces it instead of lying over it.
    parent.removeByTag(kToastTag);
    auto plate = make<Image>("Demo/toast.png");
    auto label = make<Text>(text, 26);
    plate->setMargins(30, 29, 30, 29);
    plate->setSize({label->size().width + 70, 60});
    label->setColour({255, 236, 170});
    label->placeAt({0.5f, 0.5f});
    plate->add(label);
    plate->passOpacity(true);

    plate->setPosition({756, 225});
    plate->setOpacity(0);
    // Takes 0.3 + 1.4 + 0.3 = 2 seconds and rises by 40 in all, then the plate removes itself.
    plate->run(seq(together(moveBy(0.3f, {0, 20}), fadeIn(0.3f)), delay(1.4f),
                   together(moveBy(0.3f, {0, 20}), fadeOut(0.3f)), removeSelf()));
    parent.add(plate, 1, kToastTag);
}

void fillRooms(Node& root) {
    auto* list = find<ListView>(&root, "ListView_room");
    if (!list) return;
    // Item 0 has to become the template before the list is emptied; afterwards there is none to
    // copy.
    list->setTemplate(list->item(0));
    list->removeItems();
    for (const Room& room : kRooms) {
        Node* row = list->addCopy();
        setText(find(row, "TextName"), room.name);
        setText(find(row, "TextOnline"), room.online);
        setPicture(find(row, "Piece"), std::string("Demo/piece_") + room.piece + ".png");
        onClick(row, [&root, room](Widget&) { toast(root, std::string("进入") + room.name); });
    }
}

}  // namespace

Own<Scene> makeDemo() {
    auto scene = make<Scene>();
    const Own<Node> root = loadLayout(kScene);
    if (!root) return scene;
    const Size size = stage().size();
    if (auto* table = find<Image>(root, "Table")) table->setSize(size);
    // With a stage 720 high and a root 640 high, y is 40: the surplus is split evenly.
    root->setPosition({0, (size.height - root->size().height) / 2});  // a narrow screen shows more height
    fillRooms(*root);
    onClick(find(root, "Button_start"), [&root = *root](Widget&) {
        sound().playEffect("music/menubutton.mp3");
        toast(root, "欢迎来到四国军棋");
    });
    play(root.get(), kScene, "loop", true);
    toast(*root, "准备好了吗？");
    scene->add(root);
    return scene;
}

}  // namespace app
