// The answers after a login come in any order and up to 10 s late, while the player already changes a formation, exchanges coins
// and sits down at a table. Afterwards the client shows what the servers keep. `RUNS=200 SEED=7` tries longer.
#include <random>

#include "game/models/LayoutModel.h"
#include "game/models/items/ItemModel.h"
#include "game/screens/store/StoreTest.h"
#include "game/shell/screens/ways/AroundGame.h"
#include "game/shell/screens/ways/Formations.h"
#include "game/shell/screens/ways/Home.h"
#include "game/shell/screens/ways/Items.h"
#include "game/shell/screens/ways/Rooms.h"
#include "game/shell/screens/ways/Table.h"

namespace game {
namespace {

// Reads a number from the environment. An unset name gives the default, while text that atoi can't
// read counts as 0.
int setting(const char* name, int otherwise) {
    const char* value = std::getenv(name);
    return value ? std::atoi(value) : otherwise;
}

// Holds the servers' answers back in late, each with the seconds it has left, and lets goOn send
// them. Time that passes through seconds() instead doesn't bring them nearer, so a deed can run on
// screens whose answers are still out.
struct AnswersInAnyOrderTest : StoreTest {
    using Cells = std::array<std::int8_t, 30>;

    float upTo(float most) { return std::uniform_real_distribution<float>(0, most)(dice); }
    // The distribution includes both ends, hence count - 1: oneOf(3) gives 0, 1 or 2. The count
    // must be at least 1.
    int oneOf(int count) { return std::uniform_int_distribution<int>(0, count - 1)(dice); }

    // Time goes by, and answers arrive when it is their turn.
    void goOn(float time) {
        for (; time > 0; time -= kStep) {
            wait(kStep);
            // An answer with 0.25 s left drops to 0.15, 0.05 and -0.05, so it goes out in the
            // third step.
            for (auto& [left, send] : late)
                if ((left -= kStep) <= 0) std::exchange(send, [] {})();
            // Removed after the loop, since erasing inside it would upset the iteration.
            std::erase_if(late, [](const auto& answer) { return answer.first <= 0; });
        }
    }
    // Asks isOpen first, so a screen that hasn't come counts as a missing button. A node that is
    // no widget needs to be visible; a widget must be enabled, too.
    bool isThere(eUIType type, std::string_view widget) {
        engine::Node* node = isOpen(type) ? screen(type)->findIfAny(widget) : nullptr;
        const auto* button = engine::cast<engine::Widget>(node);
        return node && isVisible(*node) && (!button || button->enabled());
    }
    // With answers outstanding, a button may be missing or disabled. The press is then left out,
    // and the deed goes on without it.
    void pressIf(eUIType type, std::string_view widget) {
        if (isThere(type, widget)) press(type, widget);
    }
    void closeAll() {
        for (const eUIType open :
             {UI_TYPE_MESSAGE_BOX, UI_TYPE_RECHARGE, UI_TYPE_LAYOUT, UI_TYPE_ITEM_GET, UI_TYPE_LOGIN_REWARD})
            UIManager::GetInstance().Close(open);
    }

    // --- what he does meanwhile
    void exchangeCoins() {
        openScreen(ways::Recharge, RECHARGE_TAB_COIN);
        seconds(0.6f);
        pressIf(UI_TYPE_RECHARGE, "Button_buy");
        pressIf(UI_TYPE_MESSAGE_BOX, "Button_ok");
    }
    void changeFormation() {
        openScreen(ways::Formations);
        seconds(0.6f);
        auto* slots = screen(UI_TYPE_LAYOUT)->find<engine::ListView>("ListView_Layout");
        if (slots->count() == 0) return;  // they are on their way
        // One of the first two slots, so a list that isn't empty must hold at least two.
        engine::Node& slot = *slots->item(oneOf(2));
        tap(slot.worldFrom({10, 10}));
        seconds(1.2f);
        // The points lie within the board's own node and worldFrom converts them, so they fit
        // whichever slot was drawn.
        for (const engine::Vec2 piece : {engine::Vec2{37, 327}, {277, 37}}) {
            tap(slot.find("node_ChessBoard")->worldFrom(piece));
            seconds(0.6f);
        }
        tap(*slot.find("btn_Save"));
    }
    // Goes as far as the screens allow, with goOn between the presses so that answers arrive on
    // the way. The match screen is left after a wait of up to 3 s if it is still there, so he may
    // back out early or late.
    void sitDown() {
        pressIf(UI_TYPE_HOME, "button_dantiao");
        pressIf(UI_TYPE_SELECT_FIELD, "ImageItem");
        goOn(2);
        pressIf(UI_TYPE_GAME_CONTROLLER, "BtnStartGame");
        goOn(upTo(3));
        pressIf(UI_TYPE_GAME_MATCH, "btn_Back");
        goOn(1);
        pressIf(UI_TYPE_GAME_CONTROLLER, "BtnQuit");
        goOn(1);
    }

    // Names what differs and returns nothing when both sides agree, so a failed check tells where
    // to look. The bag is compared by its number of items alone, the formations cell by cell and
    // in their order.
    std::string difference() {
        const ItemModel& items = ItemModel::GetInstance();
        std::string told;
        if (me().llCoin != estate().coins) told += " coins";
        if (me().iDiamond != estate().diamonds) told += " diamonds";
        if (items.GetItems().size() != server.community.property.bagOf(uin()).size()) told += " bag";
        const auto& kept = server.community.formations.of(uin());
        const auto& known = LayoutModel::GetInstance().GetLayouts();
        const bool areSame = std::ranges::equal(kept, known, [](const auto& theirs, const auto& mine) {
            return std::ranges::equal(theirs.szLayout, mine.cells);
        });
        return told + (areSame ? "" : " formations");
    }

    static constexpr float kStep = 0.1f;
    std::mt19937 dice;
    std::vector<std::pair<float, std::function<void()>>> late;
};

TEST_F(AnswersInAnyOrderTest, TheClientShowsWhatTheServersKeep) {
    const int first = setting("SEED", 1);
    for (int seed = first; seed < first + setting("RUNS", 3); ++seed) {
        SCOPED_TRACE("SEED=" + std::to_string(seed));
        // Starting the dice anew ties the numbers drawn to the seed. Answers held over from the
        // run before are dropped.
        dice.seed(unsigned(seed));
        late.clear();
        // Set before begin, so the login's own answers are held as well. Each draws its own delay:
        // of two replies with 7 s and 2 s, the second arrives first.
        server.community.frames.onReply = [this](std::int16_t, auto send) {
            late.emplace_back(upTo(10), send);
        };
        // Set again for each run, whatever the run before has left.
        estate().diamonds = 5'000;
        kill();
        begin();
        for (int deed = 0; deed < 5; ++deed) {
            goOn(upTo(5));
            // An entry is picked by oneOf(3) below, so that number has to change along with this
            // list.
            constexpr void (AnswersInAnyOrderTest::*kDeeds[])() = {&AnswersInAnyOrderTest::exchangeCoins,
                                                                   &AnswersInAnyOrderTest::changeFormation,
                                                                   &AnswersInAnyOrderTest::sitDown};
            (this->*kDeeds[oneOf(3)])();
            goOn(upTo(2));
            closeAll();
        }
        // Longer than the longest delay of 10 s, with room for answers that lead to further
        // requests, whose answers are late again.
        goOn(40);
        EXPECT_EQ(difference(), "");
    }
}

}  // namespace
}  // namespace game
