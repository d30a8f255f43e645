// The older store, bag and purchase lists, with real servers.
#include <gmock/gmock.h>

#include "engine/ui/Image.h"
#include "game/config/ConfigLoadModel.h"
#include "game/models/items/ItemModel.h"
#include "game/screens/common/GoodsCell.h"
#include "game/screens/store/StoreTest.h"
#include "game/screens/store/older/BuyCoinLayer.h"
#include "game/screens/store/older/BuyHintPopUpLayer.h"
#include "game/screens/store/older/DQMarketListViewGrid.h"
#include "game/screens/store/older/MixedText.h"
#include "game/screens/store/older/MyPropertyLayer.h"
#include "game/screens/store/older/PropertyStoreLayer.h"
#include "game/settings/MyUserDefault.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Store.h"

namespace game {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::Not;

// The command expected when a card is bought, beside kBuy and kExchange.
constexpr std::int16_t kCard = 16082;

struct OlderStoreTest : StoreTest {
    template <class Kind>
    static Kind* find() {
        // Searches from the scene down. Null means that no such component is there, which the
        // tests use to see that a question has closed.
        return km::KMHelper::findComponent<Kind>(engine::stage().scene());
    }
    // What the question says, with "<>" for the diamond. It closes.
    static std::string read(PopUpType type, const PopUpInfo& info) {
        // Not every type has a question: for NOPOPUP no screen comes back, and the answer is
        // "none".
        BuyHintPopUpLayer* hint = openScreen<BuyHintPopUpLayer>(type, info);
        if (!hint) return "none";
        std::string words;
        for (const auto& piece : find<MixedText>()->children())
            words += engine::cast<engine::Image>(piece.get()) ? "<>" : engine::textOf(piece.get());
        // The words are gathered before this, while the pieces still exist. The frames afterwards
        // let the question go, so that the next find<MixedText>() does not meet the old one.
        hint->Hide();
        frames();
        return words;
    }
    // The configuration with another word in place of each such word, of the same length.
    static void reword(std::string_view word, std::string_view other) {
        std::string archive = engine::files().read("config/config.dat");
        // The step past the replaced word is right only because both words are equally long. It
        // also keeps the new word from being searched.
        for (std::size_t at = 0; (at = archive.find(word, at)) != archive.npos; at += word.size())
            archive.replace(at, word.size(), other);
        engine::files().write(ConfigLoadModel::GetConfigFileName(), archive);
        // Init has to run between write and remove: it takes in the changed archive, and the file
        // is then gone again for whatever loads the configuration later.
        ConfigLoadModel::GetInstance().Init();
        engine::files().remove(ConfigLoadModel::GetConfigFileName());
    }
    // Whether a purchase for diamonds is preceded by a question.
    static void asksFirst(bool asks) { MyUserDefault::sharedUserDefault().setZuanshiEnable(asks); }
};

// --- store and bag

TEST_F(OlderStoreTest, TheyLeadToEachOther) {
    openScreen<PropertyStoreLayer>();
    frames();
    // Each round goes from the store to the bag and back, so the next one finds the store open
    // again. After each press exactly one of the two may be open.
    for (int i = 0; i < 10; ++i) {
        press(UI_TYPE_PROPERTY_STORE, "Button_other");
        ASSERT_TRUE(isOpen(UI_TYPE_MY_PROPERTY));
        ASSERT_FALSE(isOpen(UI_TYPE_PROPERTY_STORE));
        press(UI_TYPE_MY_PROPERTY, "Button_other");
        ASSERT_TRUE(isOpen(UI_TYPE_PROPERTY_STORE));
        ASSERT_FALSE(isOpen(UI_TYPE_MY_PROPERTY));
    }
}

TEST_F(OlderStoreTest, EachThingStandsOnItsShelfOnce) {
    openScreen<PropertyStoreLayer>();
    frames();
    const std::vector<std::string> things = names(UI_TYPE_PROPERTY_STORE);
    press(UI_TYPE_PROPERTY_STORE, "CheckBox_Head");
    // From here on this vector hides the helper frames(), which can no longer be called by that
    // name in this test.
    const std::vector<std::string> frames = names(UI_TYPE_PROPERTY_STORE);
    EXPECT_THAT(things, Contains("周卡"));
    EXPECT_THAT(frames, Contains("铁道兵").Times(1));
    EXPECT_THAT(things, Not(Contains("铁道兵")));

    EXPECT_EQ(heard(kBuy, [] { pressText(UI_TYPE_PROPERTY_STORE, "铁道兵"); }), 0);
    EXPECT_FALSE(isOpen(UI_TYPE_PROPERTY_DETAIL)) << "it is marked, and no more";
}

TEST_F(OlderStoreTest, AnotherBagIsShownAtOnce) {
    // Three entries, but the first shelf shows two: the last is a head frame and appears on the
    // other shelf.
    estate().bag = {{2010010001, 3}, {2010010003, 2}, {2007030001, 1}};
    openScreen<MyPropertyLayer>();
    const auto shows = [this](std::vector<std::string> things) {
        // The bag comes from the server, so the names are compared repeatedly while the game runs,
        // not once.
        return live(5, [&] { return names(UI_TYPE_MY_PROPERTY) == things; });
    };
    ASSERT_TRUE(shows({"旧军号(3个)", "金望远镜(2个)"}));
    engine::Text* first = texts(UI_TYPE_MY_PROPERTY).front();
    ASSERT_TRUE(first);
    ItemModel::GetInstance().forgetPlayer();  // the list that the cards were made from is gone
    // The card is still on the screen although the model has forgotten its item. The press must do
    // without it, and no question opens.
    pressText(UI_TYPE_MY_PROPERTY, "金望远镜(2个)");
    EXPECT_FALSE(isOpen(UI_TYPE_CONFIRM));

    // Takes away the first entry, the three of 2010010001, so that only the second is left on this
    // shelf.
    estate().bag.erase(estate().bag.begin());
    ItemModel::GetInstance().ReqGetItemList();
    ASSERT_TRUE(shows({"金望远镜(2个)"}));
    pressText(UI_TYPE_MY_PROPERTY, "金望远镜(2个)");
    // One command sells both pieces, and the shelf is empty after it. The head frame is still in
    // the bag, as the next steps show.
    EXPECT_EQ(heard(kSell, [] { press(UI_TYPE_CONFIRM, "Button_ok"); }), 1);
    EXPECT_TRUE(shows({}));

    press(UI_TYPE_MY_PROPERTY, "CheckBox_Head");
    pressText(UI_TYPE_MY_PROPERTY, "橄榄枝");
    wait(0.5f);
    EXPECT_EQ(tip(), "头像框已佩戴。");
}

// --- questions before a purchase

TEST_F(OlderStoreTest, AQuestionHasItsValuesInPlace) {
    PopUpInfo info{
        .cardDayNum = 30, .propertyPrice = 60, .propertyName = "月卡", .rewardNum = "500", .validity = 3};
    EXPECT_EQ(read(COINNOTENOUGH, info), "金币不足，用钻石兑换一些吧。");
    EXPECT_EQ(read(DIAMONDNOTENOUGH, info), "您的钻石<>不足，购买后就能继续。");
    EXPECT_EQ(read(DIAMONDCONFIRM, info), "花费<>60购买月卡吗？");
    EXPECT_EQ(read(EMOJICONFIRM, info), "花费<>60购买这套表情吗？");
    EXPECT_EQ(read(CARDCONFIRM, info),
              "花费<>60购买月卡吗？30天里每天登录，都能领取500金币。您的月卡还剩3天。");
    // With no days left the last sentence, about the remaining 3 days, falls away and the rest
    // stays as it was.
    info.validity = 0;
    EXPECT_EQ(read(CARDCONFIRM, info), "花费<>60购买月卡吗？30天里每天登录，都能领取500金币。");
    EXPECT_EQ(read(NOPOPUP, info), "none");

    // Both words have ten characters, as reword needs. The mark is no longer recognised, so its
    // replacement is read as part of the sentence and no picture appears.
    reword("[zuanshi]&", "0123456789");
    EXPECT_EQ(read(EMOJICONFIRM, info), "花费0123456789购买这套表情吗？")
        << "without a marker it is plain text";
    // The length 10 is given because the text holds zero bytes, at which a plain literal would
    // end: four bytes in front and six for the two characters in UTF-8.
    reword(std::string_view("\5\0\0\0花费", 10), std::string_view("\x55\0\0\0花费", 10));
    EXPECT_EQ(read(DIAMONDCONFIRM, info), "") << "nothing is said, and all can be answered";
}

TEST_F(OlderStoreTest, AnAnswerBuysWhatWasAskedAbout) {
    // The purse in estate() and the player's own figure are set together, so that lack of diamonds
    // does not stand in the way on either side.
    estate().diamonds = me().iDiamond = 10'000;
    const auto confirm = [this](PopUpType type, const PopUpInfo& info) {
        openScreen<BuyHintPopUpLayer>(type, info);
        seconds(0.3f);
        // Forgets what was sent while the question opened. Only what follows the answer counts.
        server.community.heard.clear();
        tap(*find<BuyHintPopUpLayer>()->engine::Node::find("Button_ok"));
        wait(0.5f);
        // Other commands may be sent in the same half second, so only the three that buy are kept.
        // ElementsAre then also notices a purchase made twice.
        std::vector<std::int16_t> bought;
        for (const std::int16_t command : server.community.heard)
            if (command == kBuy || command == kExchange || command == kCard) bought.push_back(command);
        return bought;
    };
    // The item decides the command, not the type of question: coins are exchanged, while the next
    // call asks with the same DIAMONDCONFIRM and buys.
    EXPECT_THAT(confirm(DIAMONDCONFIRM, {.propertyID = kCoinItem, .coinNum = 6000}), ElementsAre(kExchange));
    EXPECT_FALSE(find<BuyHintPopUpLayer>());
    EXPECT_THAT(
        confirm(DIAMONDCONFIRM, {.propertyID = 2007030002, .propertyKind = PRICE_DIAMONDS, .propertyNum = 7}),
        ElementsAre(kBuy));
    EXPECT_THAT(
        confirm(EMOJICONFIRM, {.propertyID = kEmojiSetItem, .propertyKind = PRICE_COINS, .propertyNum = 30}),
        ElementsAre(kBuy));
    EXPECT_THAT(confirm(CARDCONFIRM, {.propertyID = kMonthCardItem}), ElementsAre(kCard));
    EXPECT_FALSE(find<BuyHintPopUpLayer>());
    EXPECT_THAT(confirm(CARDCONFIRM, {.propertyID = 4711}), ElementsAre());
    EXPECT_TRUE(find<BuyHintPopUpLayer>()) << "there is no such card";
}

TEST_F(OlderStoreTest, CoinsAreExchangedAfterAsMuchAsNecessary) {
    openScreen<BuyCoinLayer>();
    seconds(0.1f);
    const auto offers = km::KMHelper::findAllComponents<RechargeListViewGrid>(find<BuyCoinLayer>());
    ASSERT_EQ(offers.size(), 5u) << "of the six in the table";
    EXPECT_EQ(engine::textOf(offers[2]->find("TextExtra")), "多送1000");
    const auto buy = [&] { return heard(kExchange, [&] { tap(*offers[1]->find("Button_buy")); }); };

    // The second offer costs 60 diamonds, as the sums below show. With 59 nothing is sent, and a
    // question opens instead.
    estate().diamonds = me().iDiamond = 59;
    EXPECT_EQ(buy(), 0);
    ASSERT_TRUE(find<BuyHintPopUpLayer>());
    find<BuyHintPopUpLayer>()->Hide();
    frames();

    // Enough for two purchases. The first is asked about, so the press alone sends nothing and the
    // answer sends one command, leaving 120 - 60 = 60.
    estate().diamonds = me().iDiamond = 120;
    asksFirst(true);
    EXPECT_EQ(buy(), 0);
    ASSERT_TRUE(find<BuyHintPopUpLayer>());
    EXPECT_EQ(heard(kExchange, [] { tap(*find<BuyHintPopUpLayer>()->engine::Node::find("Button_ok")); }), 1);
    EXPECT_EQ(estate().diamonds, 60);

    // Without the question the same press buys at once and spends the last 60.
    asksFirst(false);
    EXPECT_EQ(buy(), 1);
    EXPECT_FALSE(find<BuyHintPopUpLayer>());
    EXPECT_EQ(estate().diamonds, 0);
}

// --- a card of the coupon market

TEST_F(OlderStoreTest, ACouponCardSellsToMembersOnce) {
    const auto cell = engine::make<DQMarketListViewGrid>();
    engine::stage().scene()->add(cell);
    // Hides the press of the fixture, which is therefore called as StoreTest::press further down.
    const auto press = [&cell] {
        tap(*cell->find("ImageClick"));
        frames();
    };
    // The goods are the same as in the next call, but no offer has the number 4711. The name stays
    // empty.
    cell->SetData({.iGoodsID = 2007030002, .iCount = 4711});
    EXPECT_EQ(engine::textOf(cell->find("TextItemName")), "") << "no such offer";

    me().iVipLevel = 0;
    cell->SetData({.iGoodsID = 2007030002, .iCount = 15});
    EXPECT_NE(engine::textOf(cell->find("TextItemName")), "");
    press();
    EXPECT_EQ(question(), "成为VIP后才能在点券商城购买。充值钻石可提升VIP等级。");
    StoreTest::press(UI_TYPE_MESSAGE_BOX, "Button_cancel");
    // The card is not filled again: the level is looked up at the press, so the same card now
    // opens the purchase box.
    me().iVipLevel = 1;
    press();
    EXPECT_TRUE(isOpen(UI_TYPE_DQ_MARKET_MSG_BOX));
    UIManager::GetInstance().Close(UI_TYPE_DQ_MARKET_MSG_BOX);

    // With the flag set the card is masked, and a press no longer opens the purchase box.
    cell->SetData({.iGoodsID = 2007030002, .iCount = 15, .iFlag = 1});
    EXPECT_TRUE(cell->find("ImageMask")->visible());
    press();
    EXPECT_FALSE(isOpen(UI_TYPE_DQ_MARKET_MSG_BOX));
    estate().bag = {{kFragmentItem, kForever}};
    ItemModel::GetInstance().ReqGetItemList();
    // Gives the new bag time to arrive. The same masked card then explains itself, since the press
    // finds the item in the bag.
    wait(0.5f);
    press();
    EXPECT_EQ(question(), "您拥有的数量已达上限。");
}

}  // namespace
}  // namespace game
