// What comes by mail, from the red point on the home screen to the bag.
#include <gmock/gmock.h>

#include "game/launch/LaunchedTest.h"
#include "game/models/items/ItemModel.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Home.h"
#include "game/shell/screens/ways/Items.h"
#include "game/shell/screens/ways/Mail.h"

namespace game {
namespace {

struct MailboxTest : LaunchedTest {
    static constexpr std::int32_t kCard = 2007000013;  // in the second mail

    // The home screen must be open, as its layer is used here without a null check.
    static bool waits() {
        return UIManager::GetInstance()
            .GetUILayer(UI_TYPE_HOME)
            ->find("Button_mail/Image_redPoint")
            ->visible();
    }
    // Runs client and servers for up to five seconds until the screen is open. The result is kept
    // before the extra 0.6 seconds, so a screen that came too late still counts as a failure.
    bool opens(eUIType type) {
        const bool opened = live(5, [type] { return isOpen(type); });
        seconds(0.6f);  // until it has come in
        return opened;
    }
    // A failed ASSERT leaves this helper alone, and the test goes on with its next line.
    void takeAll(const char* tab) {
        press(UI_TYPE_MAIL, tab);
        press(UI_TYPE_MAIL, "Button_receive");
        ASSERT_TRUE(opens(UI_TYPE_ITEM_GET)) << tab;
        press(UI_TYPE_ITEM_GET, "Button_ok");
    }
};

TEST_F(MailboxTest, FromTheRedPointToTheBag) {
    ASSERT_TRUE(live(5, waits));
    // Without this, finding the card on the server later would prove nothing.
    ASSERT_FALSE(server.community.property.find(uin(), kCard));
    press(UI_TYPE_HOME, "ImageMailClick");
    ASSERT_TRUE(live(5, [] { return !isOpen(UI_TYPE_LOADING); }));
    const auto* mails = engine::cast<engine::ListView>(
        UIManager::GetInstance().GetUILayer(UI_TYPE_MAIL)->find("ListView_mail_system"));
    // Items count from 0, so this is the second mail, the one with kCard.
    tap(*engine::find(mails->item(1), "Button_bg"));
    ASSERT_TRUE(opens(UI_TYPE_HAVE_ANNEX_MAIL));
    press(UI_TYPE_HAVE_ANNEX_MAIL, "Button_receive");
    ASSERT_TRUE(opens(UI_TYPE_ITEM_GET));
    press(UI_TYPE_ITEM_GET, "Button_ok");
    // This asks the server's records; the client's own ItemModel is asked at the end, through the
    // bag.
    EXPECT_TRUE(server.community.property.find(uin(), kCard));
    EXPECT_TRUE(waits()) << "there are others";

    takeAll("Button_system");
    takeAll("Button_friend");
    press(UI_TYPE_MAIL, "Button_close");
    EXPECT_TRUE(live(5, [] { return !waits(); }));
    press(UI_TYPE_HOME, "Button_bag");
    EXPECT_TRUE(live(5, [] { return ItemModel::GetInstance().GetItemInfo(kCard); }));
}

}  // namespace
}  // namespace game
