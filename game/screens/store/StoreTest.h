// For tests of whatever sells something or shows what the player owns: what he reads there, and what the servers hear of it.
//
//     openScreen(ways::Store, STORE_TAB_HEAD_FRAME);
//     pressText(UI_TYPE_STORE, "铁道兵");
//     EXPECT_EQ(heard(kBuy, [] { press(UI_TYPE_PROPERTY_DETAIL, "Button_2"); }), 1);
#pragma once

#include <gtest/gtest.h>

#include "engine/ui/RichText.h"
#include "engine/ui/Text.h"
#include "game/launch/LaunchedTest.h"
#include "game/shell/screens/TipsLayer.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Store.h"
#include "game/shell/widgets/KMHelper.h"

namespace game {

// Commands that the servers hear.
inline constexpr std::int16_t kBuy = 16045, kSell = 16099, kExchange = 16081, kCoupons = 16094,
                              kMarket = 16095, kMyItems = 15903, kWear = 15923;

struct StoreTest : LaunchedTest {
    StoreTest() { engine::files().addSearchPath("UI"); }

    static Screen* screen(eUIType type) { return UIManager::GetInstance().GetUILayer(type); }

    // All that can be read on a screen, from the back to the front.
    static std::vector<engine::Text*> texts(eUIType type) {
        std::vector<engine::Text*> shown;
        for (engine::Text* text : km::KMHelper::findAllComponents<engine::Text>(screen(type)))
            if (isVisible(*text)) shown.push_back(text);
        return shown;
    }
    static bool isVisible(const engine::Node& node) {
        return node.visible() && (!node.parent() || isVisible(*node.parent()));
    }
    static std::vector<std::string> names(eUIType type = UI_TYPE_STORE) {  // of the goods
        std::vector<std::string> read;
        for (engine::Text* text : texts(type))
            if (text->name() == "TextItemName") read.push_back(text->text());
        return read;
    }
    static void pressText(eUIType type, std::string_view words) {
        for (engine::Text* text : texts(type))
            if (text->text() == words) return tap(*text), seconds(0.1f);
        FAIL() << "nothing reads " << words;
    }
    static std::string question() {
        return isOpen(UI_TYPE_MESSAGE_BOX) ? engine::textOf(screen(UI_TYPE_MESSAGE_BOX)->find("Text_tips"))
                                           : "";
    }
    static std::string tip() {
        auto* tips = km::KMHelper::findComponent<TipsLayer>(engine::stage().scene());
        return engine::textOf(km::KMHelper::findComponent<engine::RichText>(tips));
    }

    // How often the servers hear a command while that happens.
    int heard(std::int16_t command, const std::function<void()>& happens) {
        settle();
        server.community.heard.clear();
        happens();
        wait(0.5f);
        return int(std::ranges::count(server.community.heard, command));
    }
    void open(StoreTab tab) {
        openScreen(ways::Store, tab);
        ASSERT_TRUE(live(5, [] { return !names().empty(); }) && settle());
    }
    static PlayerOnlineInfo& me() {
        return PlayerModel::GetInstance().AddPlayerInfo(PlayerModel::GetInstance().GetMyUin());
    }
};

}  // namespace game
