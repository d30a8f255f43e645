// The two questions about things: whether fragments are to be merged, and whether coupons are to be spent.
#include <gmock/gmock.h>

#include "game/bridge/testing/World.h"
#include "game/config/ConfigLoadModel.h"
#include "game/models/items/ItemModel.h"
#include "game/models/items/MyPropertyStoreManager.h"
#include "game/models/player/PlayerModel.h"
#include "game/notices/Players.h"
#include "game/screens/items/DQMarketMsgBoxUILayer.h"
#include "game/screens/items/MergeFragmentUILayer.h"
#include "game/shell/screens/ScreenTest.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Store.h"
#include "messages/community/DBAssistSvr.h"

namespace game {
namespace {

using namespace engine;

// The models are filled anew for every test, so nothing one test owns or buys reaches the next.
// The player is 10001, the number whose coupons are changed below.
struct ItemsTest : ScreenTest, World {
    ItemsTest() {
        frame({1136, 640});  // the world is a new one
        files().addSearchPath("UI");
        ConfigLoadModel::GetInstance().Init();
        PlayerModel::GetInstance().SetMyUin(10001);
        ItemModel::GetInstance().Init();
        MyPropertyStoreManager::GetInstance().Init();
    }
    template <class Kind, class... With>
    Node& show(With... with) {
        // Called for its effect: names left from before are dropped, so the check after opening
        // sees only those this screen failed to find.
        takeMissingNames();
        Node* screen = openScreen<Kind>(with...);
        // Thrown rather than expected, because a failed expectation would go on and the reference
        // below would have nothing to refer to.
        if (!screen) throw std::runtime_error("it does not open");
        EXPECT_THAT(takeMissingNames(), testing::IsEmpty());
        return *screen;
    }
    // Plays the server's list of items. Zero sends a list without the entry, not an entry that
    // counts 0.
    static void own(std::int32_t count) {
        DBAssistSvr::CRspGetItemInfo list;
        if (count > 0) list.add_astItem() = {.iID = kFragmentItem, .iCount = count};
        ItemModel::GetInstance().OnCommandDataRecv({SC_TAMBOHALL_FETCH_MY_ITEM, list});
    }
    static bool isEnabled(Node* button) { return cast<Widget>(button)->enabled(); }
};

// One dialog stays open throughout. Each own() changes the amount beneath it, so the later checks
// also prove that the notice reaches UpdateUI.
TEST_F(ItemsTest, FragmentsAreMergedOnceThereAreEnough) {
    own(3);
    Node& box = show<MergeFragmentUILayer>(kFragmentItem);
    // Folds three widgets into one text, such as "3/10 too few", so that a hint and a button that
    // contradict each other show up in a single comparison.
    const auto state = [&] {
        return textOf(box.find("txt_num")) + (box.find("txt_tip")->visible() ? " too few" : "") +
               (isEnabled(box.find("btn_hecheng")) ? " merge" : "");
    };
    EXPECT_EQ(textOf(box.find("txt_needNum")), "10");
    EXPECT_EQ(state(), "3/10 too few");
    own(20);
    EXPECT_EQ(state(), "20/10 merge");
    // The edge: exactly as many as needed must do.
    own(10);
    EXPECT_EQ(state(), "10/10 merge");
    own(0);
    EXPECT_EQ(state(), "0/10 too few");
}

// Follows one purchase through a refusal, a silence and a late success, then looks at goods listed
// twice and goods that don't exist.
TEST_F(ItemsTest, CouponsAreSpentOnceAndOnlyWhenThereAreEnough) {
    PlayerOnlineInfo& me = PlayerModel::GetInstance().AddPlayerInfo(10001);
    const auto answered = [](int result) {
        answer(16095, ZIVODianQuanMarket::CRspDQMarketPara{.iCmdID = DQ_MARKET_BUY, .iResult = result});
    };
    logInToSilence();
    me.iKnownSections = LogicSvc_PersonalInfo::BIT_FLAG_QUERY_ECSYS;
    // One short of the price. With 10 below it is just enough.
    me.iCoupon = 9;
    Node* box = &show<DQMarketMsgBoxUILayer>(ItemCount{kFragmentItem, 1});  // for 10
    EXPECT_FALSE(isEnabled(box->find("btn_buy")));
    EXPECT_TRUE(box->find("txt_tip2")->visible());
    EXPECT_EQ(textOf(box->find("txt_pay")), "10点券");
    me.iCoupon = 10;
    // Changing the number alone redraws nothing; the notice makes InitView read it again.
    notices().post(NOTIFY_ON_COIN_CHANGE);
    EXPECT_TRUE(isEnabled(box->find("btn_buy")));
    EXPECT_FALSE(box->find("txt_tip2")->visible());

    tap(*box->find("btn_buy"));
    EXPECT_FALSE(isEnabled(box->find("btn_buy"))) << "until the answer is there";
    // A result other than 0 is a refusal: the dialog stays, and the button comes back.
    answered(7);
    EXPECT_TRUE(isEnabled(box->find("btn_buy")));
    UIManager::GetInstance().Close(UI_TYPE_MESSAGE_BOX);
    tap(*box->find("btn_buy"));
    // No answer is given for 16 and then 40 seconds. The button must stay off all that while, or
    // the same goods could be paid for twice.
    seconds(16);
    UIManager::GetInstance().Close(UI_TYPE_MESSAGE_BOX);
    seconds(40);
    EXPECT_FALSE(isEnabled(box->find("btn_buy"))) << "until it is known what has become of it";
    // The answer still counts, however late, and closes the dialog.
    answered(0);
    EXPECT_FALSE(isOpen(UI_TYPE_DQ_MARKET_MSG_BOX));

    // The same thing may be for sale in two places.
    show<DQMarketMsgBoxUILayer>(ItemCount{kFragmentItem, 1});
    ZIVODianQuanMarket::CRspDQMarketPara market{.iCmdID = DQ_MARKET_BUY};
    // The second entry is still unsold, so the dialog can close only because the command is a
    // purchase.
    for (const int isSold : {1, 0})
        market.stMarketInfo.add_astItemState() = {.iGoodsID = kFragmentItem, .iCount = 1, .iFlag = isSold};
    answer(16095, market);
    EXPECT_FALSE(isOpen(UI_TYPE_DQ_MARKET_MSG_BOX));

    // No offer means no price, and the button must be off whatever the player owns.
    box = &show<DQMarketMsgBoxUILayer>(ItemCount{1, 1});  // no such goods
    EXPECT_FALSE(isEnabled(box->find("btn_buy")));
}

}  // namespace
}  // namespace game
