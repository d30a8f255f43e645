/*
 * Writes the values it is given into named nodes of the table's scene and keeps none of them; a
 * ping is turned into text, colour and picture by one table of limits.
 */
#include "game/table/view/TableBar.h"

#include <algorithm>
#include <climits>

#include "engine/ui/Ui.h"
#include "game/device/DeviceUtils.h"

namespace game {
namespace {

using engine::find;

constexpr int kMostSteps = 1000, kSlowest = 1000;
constexpr engine::Colour kGreen{139, 227, 92}, kYellow{255, 210, 62}, kRed{255, 90, 69};

// By the milliseconds that it takes, up to so many.
constexpr struct {
    // The rows must rise, as the first that fits is taken: 500 misses 499 and lands in the row of
    // 699. INT_MAX at the end makes sure that one is found.
    int most;
    engine::Colour colour;
    const char* picture;
} kLines[] = {
    {199, kGreen, "AtlasSiguo/wifi_1.png"},
    {499, kYellow, "AtlasSiguo/wifi_2.png"},
    {699, kYellow, "AtlasSiguo/wifi_3.png"},
    {INT_MAX, kRed, "AtlasSiguo/wifi_4.png"},
};

}  // namespace

void TableBar::showRoom(std::string_view name) {
    engine::setText(find(table_, "TextRoom"), name);
}

void TableBar::showSteps(std::optional<int> steps) {
    engine::show(find(table_, "ImageStepNone"), !steps);
    engine::show(find(table_, "TextStepNum"), steps.has_value());
    // A number outside 0 to 1000 leaves the old text standing.
    if (steps && *steps >= 0 && *steps <= kMostSteps)
        engine::setText(find(table_, "TextStepNum"), std::to_string(*steps));
}

void TableBar::showTime() {
    engine::setText(find(table_, "TextTime"), Utils::getLocalTime("%H:%M"));
}

void TableBar::showPing(int milliseconds) {
    const auto line = std::ranges::find_if(kLines, [=](const auto& it) { return milliseconds <= it.most; });
    engine::Node* text = find(table_, "Ping");
    // 1000 still reads "1000ms", 1001 reads ">1s".
    engine::setText(text, milliseconds > kSlowest ? ">1s" : std::to_string(milliseconds) + "ms");
    engine::setColour(text, line->colour);
    engine::setPicture(find(table_, "ImageAPN"), line->picture);
}

}  // namespace game
