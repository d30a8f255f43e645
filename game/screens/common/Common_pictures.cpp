/*
 * Sets up boxes, tips and item cells with sample content so that each can be looked at as a
 * picture. The two tables at the end pair a name with a function that opens the screen, and where
 * needed with a delay or the scene to begin from. Some functions go through the models or change
 * the stage first, to reach a state that a plain call would not show.
 */
#include "engine/scene/Stage.h"
#include "engine/ui/Layouts.h"
#include "game/bridge/HallRecords.h"
#include "game/models/items/ItemModel.h"
#include "game/models/room/SelectFieldModel.h"
#include "game/screens/common/GuestLoginLayer.h"
#include "game/screens/common/ItemGrid.h"
#include "game/screens/common/NetworkTipsUILayer.h"
#include "game/screens/common/ToastLayer.h"
#include "game/shell/screens/LoadingLayer.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/Pictures.h"
#include "game/shell/screens/TipsLayer.h"
#include "game/shell/screens/ways/AtTable.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

constexpr engine::Colour kRed{0xFF, 0x8A, 0x70}, kWhite{255, 255, 255};

void tellAtLength() {
    std::string text;
    // Fourteen numbered lines, to show the box with far more text than the usual notice.
    for (int line = 1; line <= 14; ++line)
        text += std::to_string(line) + ". 服务器将于今晚进行维护，请提前结束对局。\n";
    MessageBoxUILayer::ShowMessage(text);
}

// The window was wider when it opened.
void askAndResize() {
    const engine::Size window = engine::stage().frame();
    // The box opens in the wide frame and gets one step there before the old size returns. Without
    // that step it would not have lived through a change of size.
    engine::stage().setFrame({1680, 720});
    MessageBoxUILayer::AskToQuit();
    engine::stage().step(engine::stage().interval());
    engine::stage().setFrame(window);
}

void tellOfPromotion() {
    // The text is left empty on purpose: this box speaks through tipsPre and has its own words on
    // both buttons.
    MessageBoxUILayer::ShowMessage(
        {.text = "", .ok = "分享", .cancel = textOf("cancelText"), .tipsPre = "晋升为少校"});
}

void refuseRunningGame() {
    constexpr std::uint32_t kRoom = 10087;
    auto& rooms = SelectFieldModel::GetInstance();
    TCMD_ROOM_LOCKED lock{1, kRoom};
    TCMD_ENTER_ROOM_FAILED refusal{10601};
    // The order is that of a real refusal: the request, then the lock that names the room, then
    // the failure. Both the request and the lock carry kRoom.
    rooms.ReqEnterGame(kRoom);
    rooms.OnCommandDataRecv({SC_TAMBOHALL_ROOM_LOCKED, lock});
    rooms.OnCommandDataRecv({SC_TAMBOHALL_ENTER_ROOM_FAILED, refusal});
    rooms.ReqExitGame();  // the local one would let him in
}

void tellInColours() {
    // One tip made of two pieces, each with its own colour.
    TipsLayer::showTips(engine::stage().scene(), {{kRed, "红方"}, {kWhite, "认输了。"}}, {568, 330});
}

void offerDraw() {
    openScreen(ways::Peace, {.name = "千里走单骑的老将军", .text = textOf("ReqPeaceTip")});
}

void showItems() {
    const auto rows = engine::make<engine::Panel>();
    int place = 0;
    for (const auto& [id, item] : configTable<ItemInfoCfgLoader>().rows()) {
        const auto cell = engine::make<ItemGrid>();
        // Timed items on even places last forever; the others get their place plus one as count,
        // so place 3 shows 4.
        ItemView view = viewOf({id, item.isTimed() && place % 2 == 0 ? kForever : place + 1});
        view.isDouble = place % 5 == 0;
        cell->SetData(view);
        // Nine cells to a row, 119 apart, with rows 130 apart going down. Place 10 is column 1 of
        // row 1, at 211, 360.
        cell->setPosition({92 + 119.f * float(place % 9), 490 - 130.f * float(place / 9)});
        cell->setScale(0.9f);
        rows->add(cell);
        ++place;
    }
    engine::stage().scene()->add(engine::loadLayout("UI/Kit/Screen.csb"));
    engine::stage().scene()->add(rows);
}

void showKit() {
    engine::stage().scene()->add(engine::loadLayout("UI/Kit/Gallery.csb"));
}

// The same offer appears three times and differs only in after, which picks the moment that is
// shown. The wait for the servers gets a condition that stays false, so it can't close by being
// answered.
const Pictures kBoxes = {
    "boxes",
    {
        {"notice", [] { MessageBoxUILayer::ShowMessage(textOf("OnLeaveRoomErr0")); }},
        {"his running game can't be reached", refuseRunningGame},
        {"question", [] { MessageBoxUILayer::AskToQuit(); }},
        {"question, resized", askAndResize},
        {"offer of a draw", offerDraw},
        {"offer of a draw, too new to agree", offerDraw, {.after = 0.5f}},
        {"offer of a draw, at the last moment", offerDraw, {.after = 9.5f}},
        {"long notice", tellAtLength},
        {"summary", tellOfPromotion},
        {"guest", [] { openScreen<GuestLoginLayer>(); }},
        {"guest, before he is one", [] { GuestLoginLayer::ShowGuestLogin(GuestLoginLayer::BeforeLogin); }},
        {"tips", [] { TipsLayer::showTips(textOf("buySuccess")); }, {.after = 1}},
        {"coloured tips", tellInColours, {.after = 1}},
        {"toast", [] { ToastLayer::show(textOf("buySuccess")); }, {.after = 1}},
        {"waiting", [] { LoadingLayer::ShowLoadingLayer(10); }},
        {"waiting for the servers", [] { openScreen<NetworkTipsUILayer>([] { return false; }); }},
    },
};

// Both start from the empty scene because they add their own layouts to it.
const Pictures kKit = {
    "kit",
    {
        {"gallery", showKit, {.from = From::EmptyScene}},
        {"items", showItems, {.from = From::EmptyScene}},
    },
};

}  // namespace
}  // namespace game
