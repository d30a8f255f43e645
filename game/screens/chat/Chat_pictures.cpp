/*
 * Brings the chat into the states that are to be seen in pictures: the panel lying and upright,
 * bubbles alone and at a table, and the older panel with its own bubbles. The helpers reach a
 * state through the game's own calls and taps, and kChat at the end ties a name to each of them.
 * Entries that start from an empty scene add the backdrop themselves. Since the models are shared
 * by the whole game, a helper sets what it depends on before it opens a screen.
 */
#include "engine/scene/Stage.h"
#include "engine/ui/Layouts.h"
#include "game/board/model/ChessLogic.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/room/SelectFieldModel.h"
#include "game/models/room/TableScreen.h"
#include "game/screens/chat/ChatPaoPaoLayer.h"
#include "game/screens/chat/ChatPopLayer.h"
#include "game/screens/chat/GameChatSprite.h"
#include "game/shell/screens/Pictures.h"
#include "game/shell/screens/ways/AtTable.h"
#include "game/shell/screens/ways/Table.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

// 29 characters, more than the 24 that a bubble of ChatPaoPaoLayer shows before it ends in "...".
constexpr const char* kLong = "这步棋走得真是妙，我怎么就没有想到呢？下一局一定要赢回来！";

void openPage(bool upright, std::initializer_list<const char*> taps) {
    // Set for both ways, true and false, so that a picture doesn't inherit the mode of the one
    // before.
    SelectFieldModel::GetInstance().SetFanfanMode(upright);
    openScreen(ways::Chat);
    // The screen gets one frame before its widgets are tapped.
    engine::stage().step(engine::stage().interval());
    for (const char* widget : taps) tap(widget);
}

// The bubble comes back not yet shown, so that talk() can flip it first.
engine::Own<ChatPaoPaoLayer> say(const std::string& text, engine::Vec2 at) {
    const auto bubble = createScreen<ChatPaoPaoLayer>();
    bubble->setString(text);
    bubble->setPosition(at);
    return bubble;
}

void talk() {
    engine::stage().scene()->add(engine::loadLayout("UI/Kit/Screen.csb"));
    say("好", {60, 420})->Show();
    say(textOf("chat_3"), {60, 300})->Show();
    say(kLong, {60, 120})->Show();
    const auto across = say(textOf("chat_12"), {620, 420});
    across->setFlipX();
    across->Show();
    const auto below = say(textOf("chat_5"), {620, 260});
    below->setFlipY();
    below->Show();
}

// All four at once.
void talkAtTheTable(const std::array<std::string, SideCount>& texts) {
    ChessLogic::Singleton().SetMySide(0);
    TableSession& session = TableSession::GetInstance();
    session.m_nGameRoomType = ROOM_SIGUO_ANQI;
    session.setCurGameSceneID(11087);
    // A CHAT_MSG names its speaker by uin and not by side, so the seats are filled before anyone
    // speaks. Side 0 is the player himself, in keeping with SetMySide(0).
    session.m_adwSeatUin = {PlayerModel::GetInstance().GetMyUin(), 20001, 20002, 20003};
    for (const auto& [uin, nick] : {std::pair(20001u, "黄老将"), {20002u, "棋坛小燕"}, {20003u, "铁道兵"}})
        PlayerModel::GetInstance().AddPlayerInfo(uin).strDisplayNick = nick;
    openScreen(ways::Table);
    engine::stage().step(engine::stage().interval());
    openTable()->InitPlayerHeadView();
    for (int side = 0; side < SideCount; ++side)
        openTable()->hear(CHAT_MSG{session.m_adwSeatUin[side], texts[side]});
}

auto showEmojis(EmojiType set) {
    // Captures the set by value, as the function runs long after showEmojis() has returned.
    return [set] {
        engine::stage().scene()->add(engine::loadLayout("UI/Kit/Screen.csb"));
        const std::vector<int> codes = emojisOf(set);
        // Four in a row, 270 apart, and rows 180 apart going down: index 5 stands at (420, 300).
        // The "@" with the code is how ChatPaoPaoLayer takes an emoji, while the older panel uses
        // names such as "/defaultEmotion_5".
        for (int i = 0; i < int(codes.size()); ++i)
            say("@" + std::to_string(codes[i]), {150 + 270.f * float(i % 4), 480 - 180.f * float(i / 4)})
                ->Show();
    };
}

// --- the older panel

engine::Vec2 headOf(int seat) {
    // In the order of the seats, which must be 0 to 3, as the index isn't checked. Seats 1 and 2
    // are on the right, where ChatPopLayer puts the bubble to the left of the head.
    constexpr engine::Vec2 kHeads[] = {{300, 160}, {1040, 300}, {840, 500}, {90, 300}};
    return kHeads[seat];
}

auto openOlder(std::initializer_list<const char*> taps) {
    // Copies the names into a vector: the array behind an initializer_list is gone once the table
    // kChat has been built, and the taps come later.
    return [taps = std::vector(taps)] {
        createScreen<ChatPopLayer>(headOf)->Show();
        engine::stage().step(engine::stage().interval());
        for (const char* widget : taps) tap(widget);
    };
}

void talkAsBefore() {
    engine::stage().scene()->add(engine::loadLayout("UI/Kit/Screen.csb"));
    const auto chat = createScreen<ChatPopLayer>(headOf);
    engine::stage().scene()->add(engine::make<GameChatSprite>([] {}));
    chat->Show();
    chat->chatWordReceivedShowAction(1, textOf("chat_3"));
    chat->chatWordReceivedShowAction(2, "/defaultEmotion_5");
    // Twice 29 characters are well over three lines, so this bubble has to move its text up.
    chat->chatWordReceivedShowAction(3, std::string(kLong) + kLong);
    engine::keyboard().close();
    tap("PanelItem");
}

// An entry is a name, the function that makes the state and, where needed, how to start.
// openOlder() and showEmojis() are called while the table is built and return that function; the
// others are the function itself.
const Pictures kChat = {
    "chat",
    {
        {"phrases", [] { openPage(false, {"ButtonText"}); }},
        {"pieces",
         [] {
             openPage(false, {"ButtonEmoji", "Left"});
         }},
        {"army",
         [] {
             openPage(false, {"ButtonEmoji", "Right"});
         }},
        {"upright, phrases", [] { openPage(true, {"ButtonText"}); }},
        {"upright, pieces",
         [] {
             openPage(true, {"ButtonEmoji", "Left"});
         }},
        {"upright, army",
         [] {
             openPage(true, {"ButtonEmoji", "Right"});
         }},
        {"bubbles", talk, {.from = From::EmptyScene}},
        {"at the table",
         [] {
             talkAtTheTable({textOf("chat_1"), textOf("chat_5"), textOf("chat_3"), textOf("chat_7")});
         }},
        {"at the table, at length",
         [] {
             talkAtTheTable({kLong, kLong, kLong, kLong});
         }},
        {"at the table, without words",
         [] {
             // Two of each set. The last two digits count within the set: 10104 is the fourth of
             // 101, 20007 the seventh of 200.
             talkAtTheTable({"@10101", "@10104", "@20001", "@20007"});
         }},
        {"older, phrases", openOlder({})},
        {"older, pieces", openOlder({"Emoji"})},
        {"older, army", openOlder({"Emoji", "Right"})},
        {"older, bubbles", talkAsBefore, {.from = From::EmptyScene, .after = 0.6f}},
        {"pieces move", showEmojis(EMOJI_TYPE_DEFAULT), {.from = From::EmptyScene, .after = 0.8f}},
        {"army moves", showEmojis(EMOJI_TYPE_KIND), {.from = From::EmptyScene, .after = 0.9f}},
    },
};

}  // namespace
}  // namespace game
