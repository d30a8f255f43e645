// The message box: who is heard, and what stands above what.
#include <gmock/gmock.h>

#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/ScreenTest.h"
#include "game/shell/screens/TipsLayer.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Home.h"

namespace game {
namespace {

using namespace engine;
using testing::ElementsAre;

// The log gets the text and the number of the button, so "令1" is an OK to 令 and "又问0" a cancel of
// 又问. The fixture holds the owner, so a test can let him go by setting it to null.
struct MessageBoxTest : ScreenTest {
    using Box = MessageBoxUILayer;

    static Node* box() { return UIManager::GetInstance().GetUILayer(UI_TYPE_MESSAGE_BOX); }
    static std::string shown() { return box() ? textOf(box()->find("Text_tips")) : ""; }
    // Needs an open box. The frames afterwards let the old box go and the next one settle.
    static void press(const char* button) {
        tap(*box()->find(button));
        frames();
    }

    void ask(const std::string& text, bool forced = false) {
        Box::ShowMessage(
            {.text = text,
             .cancel = "取消",
             .answer = {owner.get(),
                        [this, text](int button) { log.push_back(text + std::to_string(button)); }},
             .forced = forced});
    }

    Own<Ref> owner = make<Ref>();
    std::vector<std::string> log;
};

TEST_F(MessageBoxTest, TheHigherRankIsAnsweredFirst) {
    ask("问");
    Box::ShowMessage("一");
    // Takes the place of 一 while both are hidden behind the question, so 一 is never seen.
    Box::ShowMessage("二");
    EXPECT_EQ(shown(), "问") << "a notice waits for the player's answer";
    ask("令", true);
    EXPECT_EQ(shown(), "令");
    ask("又问");  // in place of the first question
    EXPECT_EQ(shown(), "令");

    press("Button_ok");
    EXPECT_EQ(shown(), "又问");
    press("Button_cancel");
    EXPECT_EQ(shown(), "二");
    press("Button_ok");
    EXPECT_FALSE(box());
    // 问 is missing, for 又问 replaced it while it waited behind 令, and its answer was dropped with
    // it.
    EXPECT_THAT(log, ElementsAre("令1", "又问0"));
}

TEST_F(MessageBoxTest, AForcedOneOutlivesTheScene) {
    ask("令", true);
    Box::ShowMessage("一");
    // Takes the box away without an answer. The forced question is still among the waiting ones
    // and gets a new box, above the notice.
    UIManager::GetInstance().ClearAllUILayer();
    frame({1136, 640});
    frames();
    EXPECT_EQ(shown(), "令");
    press("Button_ok");
    EXPECT_THAT(log, ElementsAre("令1"));
}

TEST_F(MessageBoxTest, GoesWithItsOwner) {
    ask("问");
    Box::ShowMessage("一");
    owner = nullptr;
    // The ticker has to run before the lost owner is noticed.
    frames(2);
    EXPECT_EQ(shown(), "一");

    owner = make<Ref>();
    // Covers the notice, which goes back to waiting and not away; that is why it returns below.
    ask("问");
    EXPECT_TRUE(Box::Asks(owner.get()));
    Box::Withdraw(owner.get());
    EXPECT_FALSE(Box::Asks(owner.get()));
    // No frames are needed here, since `Withdraw` changes the box at once.
    EXPECT_EQ(shown(), "一");
    EXPECT_TRUE(log.empty());
}

TEST_F(MessageBoxTest, WhoAsksHearsOnlyAYes) {
    // The cancel comes first and must leave the log empty.
    for (const char* button : {"Button_cancel", "Button_ok"}) {
        Box::Ask("问", owner.get(), [this, button] { log.emplace_back(button); });
        press(button);
    }
    EXPECT_THAT(log, ElementsAre("Button_ok"));
}

TEST_F(MessageBoxTest, AnAnswerMayAskOn) {
    // With an answer, 一 has the rank of a question although it has one button, so 二 is of equal
    // rank. It would be lost if 一 were removed only after its answer.
    Box::ShowMessage({.text = "一", .answer = {this->owner.get(), [this](int) { ask("二"); }}});
    EXPECT_FALSE(box()->find("Button_cancel"));
    press("Button_ok");
    EXPECT_EQ(shown(), "二");
    press("Button_ok");
    EXPECT_FALSE(box());
    EXPECT_THAT(log, ElementsAre("二1"));
}

TEST_F(MessageBoxTest, TheBackKeyAnswersOrAsksWhetherToQuit) {
    openScreen<UIBaseLayer>(Screen::Manner{.type = UI_TYPE_HOME});
    openScreen<UIBaseLayer>(Screen::Manner{.type = UI_TYPE_TASK});
    ask("问");
    stage().releaseKey(kBackKey);
    frames();
    EXPECT_FALSE(box());
    EXPECT_THAT(log, ElementsAre("问0"));

    // Another key opens nothing; the back key, with no box open, brings the question whether to
    // quit.
    stage().releaseKey(kBackKey + 1);
    EXPECT_FALSE(box());
    stage().releaseKey(kBackKey);
    ASSERT_TRUE(box());
    // Presses cancel in that question, so the stage goes on.
    stage().releaseKey(kBackKey);
    frames();
    EXPECT_FALSE(box());
    EXPECT_FALSE(stage().ended());

    stage().releaseKey(kBackKey);
    press("Button_ok");
    EXPECT_TRUE(stage().ended());
}

TEST_F(MessageBoxTest, InTheTutorialOnlyForcedOnesWait) {
    ask("问");
    {
        // Lasts until the closing brace. The next call to `show` drops 问, and 一 isn't kept either.
        const Playing tutorial(Play::Tutorial);
        Box::ShowMessage("一");
        ask("令", true);
        EXPECT_FALSE(box());
    }
    // The ticker finds the tutorial over and opens 令.
    frames();
    EXPECT_EQ(shown(), "令");
    press("Button_ok");
    // Neither 问 nor 一 comes after it: they were dropped, not put off.
    EXPECT_FALSE(box());
}

TEST_F(MessageBoxTest, LongTextsScrollFromTheirFirstLine) {
    // The character takes three bytes in UTF-8, so 1020 bytes are 340 characters, too many for the
    // window.
    std::string longest;
    while (longest.size() < 1020) longest += "棋";
    Box::ShowMessage(longest);
    const Node &text = *box()->find("Text_tips"), &window = *box()->find("Scroll_tips");
    // The upper edge in world coordinates, where y grows upwards.
    const auto top = [](const Node& node) { return node.worldFrom({0, node.size().height}).y; };
    EXPECT_NEAR(top(text), top(window), 1);
    finger(TouchPhase::Began, middle(window));
    // Drags upwards in growing steps, to 570 and then 600 at the release, farther than the text
    // can scroll; it has to stop with its lower edge on the window's.
    for (int i = 1; i < 20; ++i) finger(TouchPhase::Moved, middle(window) + Vec2{0, 30.f * float(i)});
    finger(TouchPhase::Ended, middle(window) + Vec2{0, 600});
    seconds(2);
    EXPECT_NEAR(text.worldFrom({}).y, window.worldFrom({}).y, 1) << "the last line";
}

TEST_F(MessageBoxTest, StandsAboveToasts) {
    Box::ShowMessage("一");
    TipsLayer::showTips("二");
    // The toast came later, yet the box is the last child: its z decides, not the order of
    // opening.
    EXPECT_EQ(scene->children().back().get(), box());
}

}  // namespace
}  // namespace game
