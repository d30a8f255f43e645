/*
 * Turns a room server's result code into the words the player reads. A table of code ranges picks
 * a function that builds the text from the keys of the current step, and a code outside every
 * range falls back to that step's `other` text. Showing a refusal goes through the same lookup,
 * except for the lack of coins, which opens a screen instead of a message.
 */
#include "game/models/room/Refusal.h"

#include "game/models/MatchModel.h"
#include "game/models/room/GameModel.h"
#include "game/notices/Login.h"
#include "game/shell/screens/ways/AtTable.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

using Say = std::string (*)(const RefusalTexts& texts, int result, std::string_view serverText);

// Support asks for the number where no text says more.
std::string reasonOf(int result) {
    // An empty text counts as missing: 10605 tries ERR_10605 first, then ERR_CODE with 10605 as
    // its argument.
    const std::string reason = textOf("ERR_" + std::to_string(result));
    return reason.empty() ? textOf("ERR_CODE", {result}) : reason;
}

std::string known(const RefusalTexts& texts, int result, std::string_view) {
    return textOf(texts.known) + reasonOf(result);
}

std::string serversOwn(const RefusalTexts& texts, int result, std::string_view serverText) {
    return serverText.empty() ? known(texts, result, {}) : std::string(serverText);
}

// Not each step has a text for this: `kNotReady` leaves `late` null, so -1 ends in its `other`
// text.
std::string late(const RefusalTexts& texts, int result, std::string_view) {
    return texts.late ? textOf(texts.late) : textOf(texts.other, {result});
}

std::string alone(const RefusalTexts& texts, int result, std::string_view) {
    return texts.alone ? textOf(texts.alone) : textOf(texts.other, {result});
}

std::string noMatch(const RefusalTexts&, int result, std::string_view) {
    return reasonOf(result);
}

// Each section adds its hours and a comma; without a current match the hours stay empty and the
// sentence is still built.
std::string matchIsClosed(const RefusalTexts&, int result, std::string_view) {
    std::string hours;
    if (const auto* match = MatchModel::GetInstance().GetCurMatchInfoByType(0)) {
        for (const auto& section : match->stMatchCfg.list_astOpenTimeSectionArray())
            hours += MatchModel::FormatOpenTime(section) + ",";
    }
    return textOf("ERR_2300203_EXT1") + hours + textOf("ERR_2300203_EXT2") + "," + reasonOf(result);
}

// The first matching row wins, so 2300203 must stand before the range 2300201 to 2300204, which
// also contains it.
constexpr struct {
    int first, last;
    Say say;
} kRefusals[] = {
    {-12, -11, late},
    {-1, -1, late},
    {10601, 10610, known},
    {10611, 10614, serversOwn},
    {10801, 10815, known},
    {10901, 10914, known},
    {13002, 13002, alone},
    {2300203, 2300203, matchIsClosed},
    {2300201, 2300204, noMatch},
};

}  // namespace

std::string refusalText(const RefusalTexts& texts, std::uint32_t result, std::string_view serverText) {
    // The signed cast lets 4294967295 arrive as -1 and match the negative rows.
    const int code = int(result);
    const auto refusal = std::ranges::find_if(
        kRefusals, [code](const auto& row) { return code >= row.first && code <= row.last; });
    return refusal != std::end(kRefusals) ? refusal->say(texts, code, serverText)
                                          : textOf(texts.other, {code});
}

void showRefusal(const RefusalTexts& texts, std::uint32_t result, std::string_view serverText,
                 MessageBoxUILayer::Answer answer) {
    constexpr std::uint32_t kCoinsLack = 10810;
    // This comes before the lookup, where 10810 would match the row from 10801; `answer` isn't
    // used on this path.
    if (result == kCoinsLack) return void(openScreen(ways::CoinsLack));
    MessageBoxUILayer::ShowMessage(
        {.text = refusalText(texts, result, serverText), .answer = std::move(answer)});
}

void tellLoggedInElsewhere(engine::Ref* owner) {
    MessageBoxUILayer::ShowMessage(
        {.text = textOf("login_multilogin"), .answer = {owner, [](int) {
                                                            // Both steps wait for his answer to the message, and
                                                            // leaving the game is requested before the logout is
                                                            // posted.
                                                            GameModel::GetInstance().ReqLeaveGame();
                                                            engine::notices().post(REQUEST_LOGOUT_DIRECT);
                                                        }}});
}

}  // namespace game
