// Talk at a table: the panel with what can be said, and the bubbles in which it appears.
#include <gmock/gmock.h>

#include "engine/media/Sound.h"
#include "engine/ui/Ui.h"
#include "game/config/ConfigLoadModel.h"
#include "game/models/items/ItemModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/room/GameModel.h"
#include "game/notices/Table.h"
#include "game/screens/chat/ChatLayer.h"
#include "game/screens/chat/ChatPaoPaoLayer.h"
#include "game/screens/chat/ChatPaoPaoSprite.h"
#include "game/screens/chat/ChatPopLayer.h"
#include "game/screens/chat/GameChatSprite.h"
#include "game/screens/chat/Phrases.h"
#include "game/shell/screens/ScreenTest.h"
#include "game/shell/screens/ways/AtTable.h"
#include "game/text/StringParser.h"
#include "messages/community/DBAssistSvr.h"

namespace game {
namespace {

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

// Listens where a table would: what either panel posts as send_chat_message is collected in said.
// The way to the shop is replaced by a counter, so that a test can tell an offer from plain
// silence.
struct ChatTest : ScreenTest {
    ChatTest() {
        files().addSearchPath("UI");
        ConfigLoadModel::GetInstance().Init();
        PlayerModel::GetInstance().SetMyUin(10001);
        notices().observe(&ear, send_chat_message, [this](const std::string& text) { said.push_back(text); });
        // The comma counts the visit and then returns true; no shop is opened.
        addScreen(ways::EmojiShop, [this] { return ++offered, true; });
    }
    ChatLayer& openPanel() {
        // Throws away what earlier steps have left, so that the check below speaks of this panel
        // alone.
        takeMissingNames();
        panel = openScreen<ChatLayer>();
        // Throws, where an EXPECT would go on and the return below would dereference null.
        if (!panel) throw std::runtime_error("the panel does not open");
        seconds(0.5f);
        EXPECT_THAT(takeMissingNames(), IsEmpty());
        return *panel;
    }
    Node* row(int index) { return panel->find<ListView>("PanelText/ListView")->item(index); }
    // Counts from 0, while the codes count from 1: index 4 of "Free" is 10105.
    Node* emoji(std::string_view page, int index) {
        return panel->find<ScrollView>(page)->inner().children()[index].get();
    }
    // Empties the list as it reads it, so a check sees just what was said since the last one.
    std::vector<std::string> taken() { return std::exchange(said, {}); }

    Ref ear;
    ChatLayer* panel = nullptr;
    std::vector<std::string> said;
    int offered = 0;
    // A reference to the recorder itself, so that a test can empty heard.effects between two
    // cases.
    SilentSound& heard = recordSound();
};

// --- the panel

TEST_F(ChatTest, APhraseIsSaidAndThePanelCloses) {
    openPanel();
    EXPECT_EQ(panel->find<ListView>("PanelText/ListView")->count(), 14);
    tap(*row(1));
    EXPECT_THAT(taken(), ElementsAre(textOf("chat_1")));
    EXPECT_FALSE(isOpen(UI_TYPE_CHAT));

    // Needs its name: a temporary would be destroyed at the end of this line, before the panel
    // opens.
    const Playing upright(Play::FlipVariant);
    openPanel();
    EXPECT_EQ(panel->find("Sp_bg")->rotation(), 270);
    EXPECT_EQ(panel->find<ListView>("PanelText/ListView")->count(), 10);
    tap(*row(2));
    EXPECT_THAT(taken(), ElementsAre(textOf("chat_ff_2")));
}

TEST_F(ChatTest, OpensAgainWithThePageThatWasLeft) {
    openPanel();
    EXPECT_FALSE(panel->find("PanelEmoji")->visible());
    tap(*panel->find("ButtonEmoji"));
    tap(*panel->find("Right"));
    tap({1100, 600});  // beside it
    EXPECT_FALSE(isOpen(UI_TYPE_CHAT));

    // Sets panel anew, so widgets have to be looked up again and not kept from the first opening.
    openPanel();
    EXPECT_TRUE(panel->find("PanelEmoji")->visible());
    EXPECT_FALSE(panel->find("PanelText")->visible());
    EXPECT_EQ(panel->find<PageView>("EmojiContainer")->page(), 1);
    EXPECT_TRUE(isSelected(panel->find("Right")));
}

TEST_F(ChatTest, TheArmyIsForVipsAndWhoHasBoughtIt) {
    PlayerOnlineInfo& me = PlayerModel::GetInstance().AddPlayerInfo(10001);
    openPanel();
    tap(*panel->find("ButtonEmoji"));
    tap(*emoji("Free", 4));
    EXPECT_THAT(taken(), ElementsAre("@10105"));

    // Opens the panel each time, since a pick closes it. ButtonEmoji isn't tapped again, because
    // the panel comes back with the emojis that were left open. The second of waiting lets the
    // pages turn to the army before the tap.
    const auto pickFromArmy = [&](int vipLevel) {
        me.iVipLevel = vipLevel;
        openPanel();
        tap(*panel->find("Right"));
        seconds(1);
        tap(*emoji("Army", 2));
        return taken();
    };
    EXPECT_THAT(pickFromArmy(0), IsEmpty());
    // Refused at level 0 without the item: nothing is said, the shop is offered once and the panel
    // is gone.
    EXPECT_EQ(offered, 1);
    EXPECT_FALSE(isOpen(UI_TYPE_CHAT));
    DBAssistSvr::CRspGetItemInfo owned;
    // The item arrives as it would from the server, through a reply handed to ItemModel, so that
    // the way from the message to the permission is covered as well.
    owned.add_astItem() = {.iID = kEmojiSetItem, .iCount = 1};
    ItemModel::GetInstance().OnCommandDataRecv({SC_TAMBOHALL_FETCH_MY_ITEM, owned});
    EXPECT_THAT(pickFromArmy(0), ElementsAre("@20003"));
    // Takes the item away again, so that the level alone decides the next pick.
    ItemModel::GetInstance().forgetPlayer();
    EXPECT_THAT(pickFromArmy(15), ElementsAre("@20003"));
    EXPECT_THAT(pickFromArmy(99), IsEmpty()) << "there is no such level";
    // Still the one offer from the first refusal: neither the allowed picks nor level 99 led to
    // the shop.
    EXPECT_EQ(offered, 1);
}

TEST_F(ChatTest, OwnWordsAreKeptUntilTheyAreSaid) {
    GameModel::GetInstance().m_strChatInput = "等等";
    openPanel();
    auto* field = panel->find<TextField>("MessageField");
    EXPECT_EQ(field->text(), "等等");
    std::string words;
    for (int i = 0; i < 100; ++i) words += "将";
    // Lifts the field's own limit, so that 100 characters, 300 bytes, get in. Hiding keeps them
    // uncut; the limit of 255 bytes shows itself at sending.
    field->setMaxLength(0);
    field->setText(words);
    panel->Hide();
    EXPECT_EQ(GameModel::GetInstance().m_strChatInput, words);

    openPanel();
    panel->find<TextField>("MessageField")->setMaxLength(0);
    panel->find<TextField>("MessageField")->setText(words + "军");
    panel->find<Widget>("ButtonSend")->click();
    EXPECT_THAT(taken(), ElementsAre(words.substr(0, 255))) << "255 bytes are 85 characters";
    EXPECT_EQ(GameModel::GetInstance().m_strChatInput, "");
}

// --- the bubbles

struct BubbleTest : ChatTest {
    // Null where Show() refuses the text. The pointer is borrowed and good while the bubble is
    // open; after its time or a Hide() it must not be used.
    ChatPaoPaoLayer* say(std::string_view text, char gender = 'F') {
        const auto bubble = createScreen<ChatPaoPaoLayer>();
        bubble->setGender(gender);
        bubble->setString(text);
        return bubble->Show() ? bubble.get() : nullptr;
    }
    // Gives null a word of its own, so that refused texts fit into the same table of cases.
    static std::string shown(ChatPaoPaoLayer* bubble) {
        return bubble ? textOf(bubble->find("Text")) : "no bubble";
    }
};

TEST_F(BubbleTest, ShowsWhatIsSaid) {
    std::string words;
    for (int i = 0; i < 1700; ++i) words += "棋";
    // 72 bytes are 24 characters of three bytes, the longest text shown without dots.
    const std::string first24 = words.substr(0, 72);
    const std::string thinks = textOf("chat_complex_text");
    // A phrase is also heard, in the voice of the gender. chat_4 is shown as a different text, a
    // beginning that depends on the gender followed by a common rest. Typed words have no voice.
    const struct {
        std::string said;
        char gender;
        std::string shown, voice;
    } cases[] = {
        {"你好", 'F', "你好", ""},
        {"", 'F', "no bubble", ""},
        {first24, 'F', first24, ""},
        {words, 'F', first24 + "...", ""},
        {textOf("chat_3"), 'M', textOf("chat_3"), "music/chat_M_3.mp3"},
        {textOf("chat_4"), 'F', textOf("chat_complex_F") + thinks, "music/chat_F_4.mp3"},
        {textOf("chat_4"), 'M', textOf("chat_complex_M") + thinks, "music/chat_M_4.mp3"},
    };
    for (const auto& one : cases) {
        EXPECT_EQ(shown(say(one.said, one.gender)), one.shown);
        // Taken out for each case; otherwise the voice of one phrase would count for the next text
        // that has none.
        const auto voices = std::exchange(heard.effects, {});
        EXPECT_EQ(voices.empty() ? "" : voices.back(), one.voice);
        EXPECT_TRUE(one.voice.empty() || files().exists(one.voice));
    }
}

TEST_F(BubbleTest, GrowsWithTheText) {
    // One character, eight and nineteen: the first two stay on one line and differ in width alone,
    // the third wraps and grows in height.
    const Size small = say("好")->getPaoPaoSize(), line = say("这步棋走得真是妙")->getPaoPaoSize(),
               lines = say("这步棋走得真是妙，我怎么就没有想到呢？")->getPaoPaoSize();
    EXPECT_LT(small.width, line.width);
    EXPECT_EQ(small.height, line.height);
    EXPECT_LT(line.height, lines.height);
}

TEST_F(BubbleTest, AnEmojiMovesOnceAndIsHeard) {
    ChatPaoPaoLayer* bubble = say("@10105");
    ASSERT_TRUE(bubble);
    EXPECT_TRUE(bubble->isEmoji());
    // The folder is the set, 10105 / 100 = 101.
    EXPECT_THAT(heard.effects, ElementsAre("Emoji/101/sound/default.mp3"));
    EXPECT_TRUE(bubble->find("Face"));
    // Two stages: by 2.5 seconds the face has moved and is removed while the bubble is still open;
    // by 5.1 seconds the bubble has closed too.
    seconds(2.5f);
    EXPECT_FALSE(bubble->findIfAny("Face"));
    EXPECT_TRUE(isOpen(UI_TYPE_CHAT_PAO_PAO));
    seconds(2.6f);
    EXPECT_FALSE(isOpen(UI_TYPE_CHAT_PAO_PAO));

    bubble = say("@10105");
    seconds(0.5f);
    bubble->Hide();  // while it moves
    // Runs past both stages after an early Hide(). Nothing is compared here; what matters is that
    // no step left over from the movement touches the closed bubble.
    seconds(6);

    // No number, no digits, a set that doesn't exist (150), a number beyond the set (99), one too
    // large for an int, a negative one and a path. Each has to be refused without a bubble.
    for (const char* stranger : {"@", "@x", "@15001", "@10199", "@99999999999", "@-1", "@../1"})
        EXPECT_FALSE(say(stranger)) << stranger;
}

// Goes through the codes the panel offers, so an emoji added to a set without its picture,
// movement or sound fails here with its code.
TEST_F(BubbleTest, AllEmojisOfThePanelCanBeShown) {
    for (const EmojiType set : {EMOJI_TYPE_DEFAULT, EMOJI_TYPE_KIND}) {
        EXPECT_FALSE(emojisOf(set).empty());
        for (const int code : emojisOf(set)) {
            EXPECT_EQ(code / 100, set);
            EXPECT_TRUE(sheets().frame(emojiPicture(code))) << code;
            ChatPaoPaoLayer* bubble = say("@" + std::to_string(code));
            ASSERT_TRUE(bubble) << code;
            EXPECT_TRUE(files().exists(heard.effects.back())) << code;
        }
    }
    // Asked once after the loop, so it covers the names looked up by all the bubbles before it.
    EXPECT_THAT(takeMissingNames(), IsEmpty());
}

// --- the older panel

struct OlderChatTest : ChatTest {
    static Vec2 headOf(int seat) { return {float(100 + 300 * seat), 300}; }

    ChatPopLayer& show() {
        chat->Show();
        seconds(0.5f);
        return *chat;
    }
    static ChatPaoPaoSprite* bubble(int seat) {
        // 10000 repeats kBubbles in ChatPopLayer.cpp, which can't be reached from here; the two
        // must change together.
        return cast<ChatPaoPaoSprite>(stage().scene()->childByTag(10000 + seat));
    }
    static std::size_t bubbles() {
        return km::KMHelper::findAllComponents<ChatPaoPaoSprite>(stage().scene()).size();
    }

    // Made after the constructor of ChatTest has run, so the search path and the configuration are
    // in place. The fixture keeps the panel through many openings and closings, as a table would.
    Own<ChatPopLayer> chat = createScreen<ChatPopLayer>(headOf);
};

TEST_F(OlderChatTest, WhateverIsSaidStandsInOneBubbleAndThePanelCloses) {
    // Call it right after the act, since taken() empties the list. That there is still one bubble
    // after the second and third words shows that seat 0's earlier one was replaced.
    const auto said = [&](const char* what, std::vector<std::string> texts) {
        EXPECT_EQ(taken(), texts) << what;
        EXPECT_FALSE(isOpen(UI_TYPE_CHAT)) << what;
        EXPECT_EQ(bubbles(), 1u) << what;
    };
    tap(*show().find<ListView>("ListView")->item(1));
    said("a phrase", {textOf("chat_1")});

    tap(*show().find("Emoji"));
    // The first page, then its fifth button.
    tap(*chat->find<PageView>("Pages")->inner().children()[0]->children()[4]);
    said("an emoji", {"/defaultEmotion_5"});

    show().find<TextField>("TextField")->setText("好棋");
    tap(*chat->find("Button_send"));
    said("own words", {"好棋"});

    // The field is empty although "好棋" was typed before, because opening the panel clears it.
    tap(*show().find("Button_send"));
    EXPECT_THAT(taken(), IsEmpty());
    EXPECT_TRUE(isOpen(UI_TYPE_CHAT)) << "he has written nothing";

    tap(*show().find("Emoji"));
    tap(*chat->find("Right"));
    tap(*chat->find<PageView>("Pages")->inner().children()[0]->children()[0]);
    EXPECT_THAT(taken(), IsEmpty()) << "the army isn't his";
}

TEST_F(OlderChatTest, ATapBesideItEndsTheWritingFirst) {
    auto* field = show().find<TextField>("TextField");
    tap(*field);
    EXPECT_TRUE(field->editing());
    std::string words;
    for (int i = 0; i < 24; ++i) words += "将";
    keyboard().type(words);
    EXPECT_EQ(field->text(), words);
    keyboard().type("军");
    EXPECT_EQ(field->text(), words + "...");
    // Erasing isn't an insertion, so limitText() leaves the 26 characters as they are.
    keyboard().erase();
    EXPECT_EQ(field->text(), words + "..");
    field->setText("");
    // One insertion far over the limit ends the same as the single character too many.
    keyboard().type(words + words + "司令军长师长旅长团长营长");
    EXPECT_EQ(field->text(), words + "...");

    tap({20, 600});
    EXPECT_FALSE(field->editing());
    EXPECT_TRUE(isOpen(UI_TYPE_CHAT));
    tap({20, 600});
    EXPECT_FALSE(isOpen(UI_TYPE_CHAT));
}

TEST_F(OlderChatTest, ABubbleGoesAfterItsTimeAndWhenItsSeatSpeaksAgain) {
    chat->chatWordReceivedShowAction(0, "我");
    EXPECT_EQ(bubbles(), 0u) << "he has seen it already";
    chat->chatWordReceivedShowAction(2, "你好");
    const ChatPaoPaoSprite* first = bubble(2);
    seconds(3);
    // Seat 2 speaks again after three seconds, which must start a new time for it. Seat 3's emoji
    // gives no bubble, hence two and not three.
    chat->chatWordReceivedShowAction(2, "再来一局吧");
    chat->chatWordReceivedShowAction(1, "/eKind1_3");
    chat->chatWordReceivedShowAction(3, "/defaultEmotion_25");  // nobody has drawn it
    EXPECT_NE(bubble(2), first);
    EXPECT_EQ(bubbles(), 2u);
    // 7.9 seconds after seat 2's first words and 4.9 after its second. The bubble still stands, so
    // the first one's time no longer counts; by 7 seconds after the second words it is gone.
    seconds(4.9f);
    EXPECT_EQ(bubbles(), 1u) << "the emoji has moved once";
    seconds(2.1f);
    EXPECT_EQ(bubbles(), 0u);

    std::string words;
    for (int i = 0; i < 40; ++i) words += "将";
    chat->chatWordReceivedShowAction(2, words);  // five lines
    // Two lines more than the three that fit have to move up first, so this bubble lasts between
    // 10.7 and 12.8 seconds, where a short text is gone by 7.
    seconds(10.7f);
    EXPECT_EQ(bubbles(), 1u);
    seconds(2.1f);
    EXPECT_EQ(bubbles(), 0u);
}

TEST_F(OlderChatTest, ABubbleOfHisOwnMayStayAndBeLookedAt) {
    // Lines and the height of the bubble. From two lines to three it grows by one step of 32;
    // beyond three it stays at 152, as the text then moves inside it.
    const std::pair<int, float> kHeights[] = {{1, 137}, {2, 149}, {3, 181}, {4, 152}, {9, 152}};
    for (const auto& [lines, height] : kHeights) {
        std::string words;
        // Eight characters fill a line, so lines * 8 gives exactly that many lines.
        for (int i = 0; i < lines * 8; ++i) words += "将";
        EXPECT_EQ(ChatPaoPaoSprite::createMeChatInputWordPaoPao(words)->size(), (Size{235, height})) << lines;
    }
    // With false the bubble doesn't go by itself: it is still there after 20 seconds, long past
    // the time of a short text.
    const auto bubble = ChatPaoPaoSprite::createMeChatInputWordPaoPao(textOf("chat_13"), false);
    stage().scene()->add(bubble);
    seconds(20);
    EXPECT_EQ(bubbles(), 1u);
    bubble->runPaoPaoBlinkAction();
    int blinks = 0;
    for (int frame = 0; frame < 75; ++frame) {
        const bool wasVisible = bubble->visible();
        frames();
        // Counts the changes from visible to hidden, so a blink that lasts several frames counts
        // once.
        blinks += wasVisible && !bubble->visible();
    }
    EXPECT_EQ(blinks, 4);
    EXPECT_TRUE(bubble->visible());
    // Hides the text inside, not the bubble, which is why the check goes two children deep.
    bubble->changePaoPaoGameState(false);
    EXPECT_FALSE(bubble->children()[0]->children()[0]->visible());
    EXPECT_TRUE(ChatPaoPaoSprite::isInDefaultWords(textOf("chat_13")));
    EXPECT_FALSE(ChatPaoPaoSprite::isInDefaultWords("chat_13"));
}

TEST_F(OlderChatTest, EmojisTravelByTheirNames) {
    // The number is added to a hundred times the set: 5 gives 10105. Names must match exactly; a
    // number past the end of the set, a leading zero, a space behind it or no number at all gives
    // 0, which means a plain text.
    const std::pair<const char*, int> kCases[] = {{"/defaultEmotion_5", 10105},
                                                  {"/defaultEmotion_30", 10130},
                                                  {"/defaultEmotion_31", 0},
                                                  {"/defaultEmotion_05", 0},
                                                  {"/defaultEmotion_5 ", 0},
                                                  {"/eKind1_20", 20020},
                                                  {"/eKind1_21", 0},
                                                  {"/eKind1_", 0},
                                                  {"", 0}};
    for (const auto& [text, code] : kCases) EXPECT_EQ(emotionCode(text), code) << text;
}

TEST_F(OlderChatTest, TextsStandInLines) {
    // At size 22 a width of 88 holds four Chinese characters, and 66 holds three. A character is
    // never split, and a line narrower than one character still takes one, so that breaking comes
    // to an end. Bytes of an unfinished character are kept as they came.
    const struct {
        std::string text;
        float width;
        std::vector<std::string> lines;
    } kCases[] = {
        {"军旗军旗", 88, {"军旗军旗"}},          // exactly
        {"军旗军旗军", 88, {"军旗军旗", "军"}},  // the rest fits
        {"军旗A军旗", 88, {"军旗A军", "旗"}},
        {"军😀军😀军", 66, {"军😀军", "😀军"}},
        {"军旗\xE5\x86", 200, {"军旗\xE5\x86"}},  // cut in a character
        {"军旗", 10, {"军", "旗"}},
    };
    for (const auto& [text, width, lines] : kCases) {
        const auto item = ChatTextItemSprite::createMixWordItemWithData(text, width, 22, 10);
        std::vector<std::string> shown;
        for (const auto& line : item->children()) shown.push_back(textOf(line.get()));
        EXPECT_EQ(shown, lines) << text;
        EXPECT_EQ(item->size(), (Size{width, float(lines.size()) * 32 - 10})) << text;
    }
    EXPECT_FALSE(ChatTextItemSprite::createMixWordItemWithData("", 200, 22, 10));
}

TEST_F(OlderChatTest, AFaceStandsWhereItsWordWas) {
    // An empty picture of 44 by 44 is drawn for "/lrv", so the test doesn't depend on real
    // artwork.
    const Own<Node> nothing = make<Node>();
    ASSERT_TRUE(stage().save(*nothing, {44, 44}, files().writable() + "chat_face_0.png"));
    // Must come before the item is made, because takeFaces() looks for the picture while it reads
    // the words.
    files().addSearchPathInFront(files().writable());
    // Three characters and the face fill the 88 of the first line. The face therefore stands at 3
    // * 22 = 66, at half its size, and "旗/pz" falls to the second line, with its word left as
    // typed.
    const auto item = ChatTextItemSprite::createMixWordItemWithData("军旗军/lrv旗/pz", 88, 22, 10);
    ASSERT_EQ(item->lineCount(), 2);
    const auto& lines = item->children();
    EXPECT_EQ(textOf(lines[1].get()), "旗/pz") << "nobody has drawn that one";
    ASSERT_EQ(lines[0]->children().size(), 1u);
    EXPECT_NEAR(lines[0]->children()[0]->position().x, 66, 1);
    EXPECT_EQ(lines[0]->children()[0]->scale().x, 0.5f);
    EXPECT_TRUE(lines[1]->children().empty());
}

TEST_F(OlderChatTest, TheStripOpensThePanel) {
    const auto strip = make<GameChatSprite>([this] { chat->Show(); });
    stage().scene()->add(strip);
    tap(*strip->find("Button_chat"));
    EXPECT_TRUE(isOpen(UI_TYPE_CHAT));
}

}  // namespace
}  // namespace game
