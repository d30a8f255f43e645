// The script of the tutorial. Places on the screen are those of the design (FrameShape.h).
#include "game/shell/screens/ways/AtTable.h"
#include "game/shell/screens/ways/Table.h"
#include "game/shell/screens/ways/Tutorials.h"
#include "game/tutorial/NewbieGuideView.h"

namespace game {

using Mask = NewbieFrame::Mask;
using Tap = NewbieFrame::Tap;

// A member, because the handlers it names are private. The place in the list is all that links one
// step to the next: PlayNext runs `leave` of the frame shown and plays the one behind it. Handlers
// build on earlier ones, so ExchangePieces has to follow PickPiece, and TakeFlag to follow
// ChoosePiece. The last frame is also where skipping leads and where OnNewbieInfo ends the
// tutorial, so it must stay last.
std::span<const NewbieFrame> NewbieGuideView::frames() {
    // The table uses the same two cells for its pieces and its final move, so hand, bright piece
    // and move agree.
    constexpr Tuple kEngineer = NewbieTable::kEngineer, kFlag = NewbieTable::kFlag;
    constexpr bool kLow = true;
    // Not every frame waits for a tap. The one with nothing but TakeTurn is up while MarkFlag's
    // pause runs, and the end of that pause leaves it. TakeFlag plays the next frame itself after
    // its pause, which is why its frame `stays`. Where a finger has both a widget and `at`, the
    // latter serves while the widget can't be found.
    static constexpr NewbieFrame kFrames[] = {
        {.mask = Mask::Screen,
         .panel = {"newbie_0_0", "newbie_0_1", "newbie_0_2", NewbieFrame::Panel::Welcome}},

        // --- the formation
        {.mask = Mask::UnderBoard,
         .slip = {"newbie_1_0", {572, 279}},
         .finger = {.cell = {8, 13}},
         .tap = Tap::Anywhere,
         .leave = &NewbieGuideView::EnlargeFormation},
        {.mask = Mask::UnderBoard,
         .finger = {.screen = UI_TYPE_NEWBIE_GUIDE_VIEW, .widget = "ImageNext"},
         .tap = Tap::Anywhere,
         .leave = &NewbieGuideView::CloseRules},
        {.mask = Mask::UnderBoard,
         .slip = {"newbie_3_0", {562, 350}},
         .finger = {.cell = {8, 12}},
         .tap = Tap::AtFinger,
         .leave = &NewbieGuideView::PickPiece},
        {.mask = Mask::UnderBoard,
         .slip = {"newbie_4_0", {562, 350}},
         .finger = {.cell = {10, 13}},
         .tap = Tap::AtFinger,
         .leave = &NewbieGuideView::ExchangePieces},
        {.mask = Mask::UnderBoard,
         .slip = {"newbie_5_0", {898, 326}},
         .finger = {.at = {878, 192}},
         .tap = Tap::Anywhere,
         .leave = &NewbieGuideView::ShowWholeBoard},
        {.slip = {"newbie_6_0", {926, 235}, kLow},
         .finger = {.screen = UI_TYPE_GAME_CONTROLLER, .widget = "BtnStartGame"},
         .tap = Tap::AtFinger,
         .reach = {90, 35},
         .leave = &NewbieGuideView::BeginGame},

        // --- the game
        {.mask = Mask::Screen, .panel = {"newbie_7_0", "newbie_7_1", "newbie_7_2"}, .tap = Tap::Anywhere},
        {.mask = Mask::OverBoard,
         .bright = kFlag,
         .slip = {"newbie_8_0", {755, 480}},
         .finger = {.cell = kFlag},
         .tap = Tap::AtFinger,
         .leave = &NewbieGuideView::OfferMarks},
        {.mask = Mask::UnderBoard,
         .finger = {.screen = UI_TYPE_MARK_CHESS, .widget = "Button_19", .at = {656, 230}},
         .tap = Tap::AtFinger,
         .leave = &NewbieGuideView::MarkFlag},
        {.leave = &NewbieGuideView::TakeTurn},
        {.mask = Mask::OverBoard,
         .bright = kEngineer,
         .slip = {"newbie_11_0", {755, 502}},
         .finger = {.cell = kEngineer},
         .tap = Tap::AtFinger,
         .leave = &NewbieGuideView::ChoosePiece},
        {.mask = Mask::OverBoard,
         .bright = kFlag,
         .slip = {"newbie_11_0", {755, 502}},
         .finger = {.cell = kFlag},
         .tap = Tap::AtFinger,
         .leave = &NewbieGuideView::TakeFlag,
         .stays = true},
        {.mask = Mask::Screen,
         .panel = {"newbie_13_0", "newbie_14_2", "", NewbieFrame::Panel::End},
         .tap = Tap::Anywhere,
         .leave = &NewbieGuideView::Win},

        // --- his result, and his reward
        {.tap = Tap::Anywhere, .leave = &NewbieGuideView::GameEnd},
    };
    // The span and the references that frame() gives out stay valid, as the array is static.
    return kFrames;
}

}  // namespace game
