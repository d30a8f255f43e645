/*
 * Puts the table's tips together as runs of text. Fixed words are looked up by key, and the
 * numbers among them are set in green.
 */
#include "game/table/TableTips.h"

#include "game/text/StringParser.h"
#include "game/text/TextUtils.h"

namespace game {
namespace {

constexpr engine::Colour kGreen{164, 248, 67};
constexpr int kMostPasses = 5, kMostSteps = 70;

_RichTextElement plain(std::string_view key) {
    return {.text = textOf(key)};
}
_RichTextElement green(std::string text) {
    return {.colour = kGreen, .text = std::move(text)};
}

}  // namespace

Runs passTips(const std::string& name, bool passed, int passCount) {
    // Both families of keys need the endings 1, 3, 5 and 6. The endings 2 and 4 are left out
    // because the count and the limit of 5 stand there.
    const std::string key = passed ? "send_pass_tips" : "send_timeOut_tips";
    return {{.text = name},
            plain(key + "1"),
            green(std::to_string(passCount)),
            plain(key + "3"),
            green(std::to_string(kMostPasses)),
            plain(key + "5"),
            green(textOf(key + "6"))};
}

Runs offlinePassTips(const std::string& name, int passCount) {
    constexpr int kLongest = 6;
    return {{.text = "[" + Utils::ShortenUTF8String(name, kLongest) + "]超时" + std::to_string(passCount)},
            plain("offlinepass_tips")};
}

Runs outTips(const std::string& name, std::string_view why) {
    return {{.text = name}, plain(why)};
}

// The same pattern as in passTips(), but without a name in front, so the numbers are again the
// second and fourth runs.
Runs stepLimitTips(int steps) {
    return {plain("nearby_70_tips1"), green(std::to_string(steps)),
            plain("nearby_70_tips3"), green(std::to_string(kMostSteps)),
            plain("nearby_70_tips5"), green(textOf("nearby_70_tips6"))};
}

}  // namespace game
