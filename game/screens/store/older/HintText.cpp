/*
 * Turns a configured sentence with markers into text with coloured values and pictures of a
 * diamond. hintText fetches the sentence and splits that of a card at "/"; write then goes through
 * each part, asking nextMarker for the next marker and putting its value in place.
 */
#include "game/screens/store/older/HintText.h"

#include "game/config/LanguageCfg.h"

namespace game {
namespace {

constexpr engine::Colour kWords{0x5a, 0x34, 0x16}, kValue{0x2c, 0x7a, 0x30}, kRest{0xa4, 0x47, 0x2f};

// Some marks count only in the sentences of cards, others only in the rest. Elsewhere they are
// plain characters.
enum Meaning { Everywhere, ForCards, ForOthers };
struct Marker {
    std::string_view mark;
    Meaning meaning;
    std::string (*value)(const PopUpInfo& info);  // null: the diamond
};
constexpr Marker kMarkers[] = {
    {"[zuanshi]", Everywhere, nullptr},
    {"[wupin]", Everywhere, [](auto& info) { return info.propertyName; }},
    {"&", Everywhere, [](auto& info) { return std::to_string(info.propertyPrice); }},
    {"#", ForOthers, [](auto& info) { return info.diamondNum; }},
    {"{", ForCards, [](auto& info) { return info.rewardNum; }},
    {"}", ForCards, [](auto& info) { return std::to_string(info.cardDayNum); }},
    {"$", ForCards, [](auto& info) { return std::to_string(info.validity); }},
};

// The next one, and where it stands; null when the rest is plain.
std::pair<const Marker*, std::size_t> nextMarker(std::string_view words, Meaning other) {
    // Starts at the end of the words, so a mark that isn't found, whose position is npos, can
    // never be nearer.
    std::pair<const Marker*, std::size_t> next{nullptr, words.size()};
    for (const Marker& marker : kMarkers)
        if (const std::size_t at = words.find(marker.mark); marker.meaning != other && at < next.second)
            next = {&marker, at};
    return next;
}

void write(MixedText& text, std::string_view words, engine::Colour colour, PopUpType type,
           const PopUpInfo& info) {
    while (!words.empty()) {
        // The meaning handed over is the one to leave out: for a card "#" stays as it is, for
        // others "{", "}" and "$" do.
        const auto [marker, at] = nextMarker(words, type == CARDCONFIRM ? ForOthers : ForCards);
        // With a price of 30, "for & now" becomes "for ", then 30 in the colour of values, then "
        // now".
        text.addText(words.substr(0, at), colour);
        if (!marker) return;
        marker->value ? text.addText(marker->value(info), kValue)
                      : text.addPicture("AtlasCommon/diamond.png");
        words.remove_prefix(at + marker->mark.size());
    }
}

}  // namespace

// Of a card, what follows "/" tells of the one that he has, if it is still good.
engine::Own<MixedText> hintText(PopUpType type, const PopUpInfo& info) {
    constexpr float kWidth = 468;
    auto text = engine::make<MixedText>(kWidth);
    const std::string words = Utils::GetStringFromCfgFileByKey(type);
    const std::size_t end = type == CARDCONFIRM ? std::min(words.find('/'), words.size()) : words.size();
    write(*text, std::string_view(words).substr(0, end), kWords, type, info);
    // Ends here when there is no second part, or when the card he has is no longer valid.
    if (end == words.size() || info.validity <= 0) return text;
    text->breakLine();
    write(*text, std::string_view(words).substr(end + 1), kRest, type, info);
    return text;
}

}  // namespace game
