// What the pay service is asked for, and what becomes of its answers.
#include <gmock/gmock.h>

#include "engine/loop/MainQueue.h"
#include "game/bridge/testing/OnlineTest.h"
#include "game/models/activities/ActivityModel.h"
#include "game/models/payments/Payments.h"
#include "game/models/player/PlayerModel.h"
#include "game/notices/Items.h"
#include "game/notices/Login.h"
#include "game/shell/screens/Screen.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "host/FunctionTable.h"
#include "messages/community/ZIVOActivity.h"
#include "sdk/IOrvoPayService.h"
#include "sdk/local/LocalSdk.h"

namespace game {
namespace {

using namespace std::string_literals;

// Each number and length has four bytes, the highest first.
std::string number(unsigned char value) {
    return "\0\0\0"s + char(value);
}
std::string text(const std::string& letters) {
    return number(static_cast<unsigned char>(letters.size())) + letters;
}
const std::string kNothing = number(0), kNo = "\0"s, kYes = "\1"s;

constexpr std::int32_t kIcon = 77;

std::string order(int action, const std::string& amount, const std::string& unit) {
    std::string bytes =
        number(action) + number(1) + text(amount) + text("1") + number(kIcon) + kNo + text("1450000087");
    for (int i = 0; i < 3 + 1 + 7; ++i) bytes += kNothing;
    return bytes + text(unit) + kNo + kYes + kNothing + kNothing;
}
std::string membership(const std::string& service, const std::string& name, int months) {
    return order(16, "", "") + text(service) + text(name) + text("aid=zozuv.1000087.member") +
           number(months) + kNo;
}

struct Till : NOrvo::IOrvoPayService {
    void Initialize(std::string_view) override {}
    void Uninitialize() override {}
    bool Pay(std::string_view payInfo) override { return ++orders, asked = payInfo, accepts; }
    void answer(const std::string& response) {
        tell([&](auto& observer) { observer.OnOrvoPaySvrNotify(response); });
    }
    std::string asked;
    int orders = 0;
    bool accepts = true;
};

struct PaymentsTest : OnlineTest {
    PaymentsTest() {
        UIManager::GetInstance().EnterScene(open());
        NPlsdkAdapter::Install();
        NOrvo::FindService<NOrvo::IOrvoAccountService>()->Login(OBase::OrvoPlatform::Zank);
        auto service = std::make_unique<Till>();
        till = service.get();
        NOrvo::IOrvoEx::GetInstance().SetService(Till::kId, std::move(service));
        engine::notices().observe(&ear, NOTIFY_ON_PAY_SUCCESS, [this] { ++joined; });
        logIn("lurvi-ming");
        PlayerModel::GetInstance().Init();
        PlayerModel::GetInstance().SetMyUin(10001);
        EXPECT_TRUE(stepUntil([this] { return server.community.hasHeard(server.community.kEndOfGreeting); }));
        settle();
    }
    ~PaymentsTest() override { releaseShared(); }

    void settle() {
        int frames = 0;
        stepUntil([&frames] { return ++frames > 200; });
    }
    void refuse() {
        till->answer(number(1));
        seconds(1);
    }
    // Whether he is asked for the player's purse, and told of a membership.
    std::string becomes(const std::string& response) {
        constexpr std::int16_t kProfile = 16033;
        server.community.heard.clear();
        joined = 0;
        till->answer(response);
        const bool isLater = joined == 0;
        settle();
        return (server.community.hasHeard(kProfile) ? "asks " : "") + (joined == 0 ? ""s
                                                                       : isLater   ? "tells"
                                                                                   : "tells too early");
    }

    engine::Ref ear;
    Till* till = nullptr;
    int joined = 0;
};

TEST_F(PaymentsTest, OrdersSayWhatIsBought) {
    const auto java = std::dynamic_pointer_cast<host::FunctionTable>(host::use(nullptr));
    java->add("com/gemlo/orvo/Orvo", "GetResID", [](const std::string& name, const std::string& kind) {
        return name == "com_varnok_plsdk_push_icon" && kind == "drawable" ? kIcon : 0;
    });
    host::use(java);
    Payments& payments = Payments::GetInstance();
    payments.onPayActionPay("60");
    EXPECT_EQ(till->asked, order(1, "60", "个"));
    refuse();
    payments.onPayZankVip(Membership::Open);
    EXPECT_EQ(till->asked, membership("ZANKVIP", "Zank会员", 1));
    refuse();
    payments.onPayZankVip(Membership::OpenSuper);
    EXPECT_EQ(till->asked, membership("ZANKSVIP", "Zank超级会员", 3));
    refuse();
    payments.onPayZankVip(Membership::RenewSuper);
    EXPECT_EQ(till->asked, membership("ZANKSVIP", "Zank超级会员", 1));
}

TEST_F(PaymentsTest, OnlyAGoodAnswerIsASuccess) {
    constexpr std::int16_t kFirstPurchases = 16097;
    const std::string paid(4, '\0'), refused = number(1);
    Payments& payments = Payments::GetInstance();
    payments.onPayActionPay("60");
    EXPECT_EQ(becomes(refused), "");
    EXPECT_EQ(becomes(paid), "asks ");
    EXPECT_FALSE(server.community.hasHeard(kFirstPurchases));
    ZIVOActivity::CRspBuyDiamondActivity doubles{.iCmdID = ACTIVITY_QUERY};
    ActivityModel::GetInstance().OnCommandDataRecv({SC_TAMBOHALL_DIAMOND_ACTIVITY, doubles});
    EXPECT_EQ(becomes(paid), "asks ");
    EXPECT_TRUE(server.community.hasHeard(kFirstPurchases)) << "this one brings twice as much no more";
    seconds(1);
    payments.onPayZankVip(Membership::Open);
    EXPECT_EQ(becomes(paid.substr(1)), "") << "a part of an answer";
    EXPECT_EQ(becomes(refused), "");
    EXPECT_EQ(becomes(paid), "asks tells");
}

// He has given the first one up, and it is paid all the same.
TEST_F(PaymentsTest, ALateAnswerBelongsToItsOwnOrder) {
    const std::string diamondsPaid = number(0) + number(0) + number(60), memberPaid = number(0);
    Payments& payments = Payments::GetInstance();
    for (const bool isMemberFirst : {false, true}) {
        const auto order = [&](bool isMember) {
            isMember ? payments.onPayZankVip(Membership::Open) : payments.onPayActionPay("60");
        };
        order(isMemberFirst);
        seconds(16);
        order(!isMemberFirst);
        frames();
        tap(*UIManager::GetInstance().GetUILayer(UI_TYPE_MESSAGE_BOX)->find("Button_ok"));
        EXPECT_EQ(becomes(isMemberFirst ? memberPaid : diamondsPaid), isMemberFirst ? "asks tells" : "asks ");
        EXPECT_EQ(becomes(isMemberFirst ? diamondsPaid : memberPaid), isMemberFirst ? "asks " : "asks tells");
        seconds(1);
    }
}

// He has given up a membership, and orders diamonds.
TEST_F(PaymentsTest, AnOrderStaysOpenUntilItsOwnAnswer) {
    const std::string diamondsPaid = number(0) + number(0) + number(60), memberPaid = number(0);
    Payments& payments = Payments::GetInstance();
    const auto orderAnew = [&] {
        payments.onPayZankVip(Membership::Open);
        seconds(16);
        payments.onPayActionPay("60");
        frames();
        tap(*UIManager::GetInstance().GetUILayer(UI_TYPE_MESSAGE_BOX)->find("Button_ok"));
        seconds(1);
        till->orders = 0;
    };
    orderAnew();
    EXPECT_EQ(becomes(memberPaid), "asks tells");
    payments.onPayActionPay("60");
    EXPECT_EQ(till->orders, 0) << "he would pay for it twice";
    EXPECT_EQ(becomes(diamondsPaid), "asks ");
    seconds(1);

    orderAnew();
    refuse();
    EXPECT_EQ(becomes(memberPaid), "asks tells") << "he has only cancelled the diamonds";
}

// The servers may throw him out while he pays.
TEST_F(PaymentsTest, ALoginForgetsNoOrderOfHis) {
    Payments& payments = Payments::GetInstance();
    const auto ordersAfterLogin = [&](std::uint32_t uin) {
        payments.onPayActionPay("60");
        seconds(1);
        till->orders = 0;
        engine::notices().post(NOTIFY_ONLOGINSUCCESS, uin);
        payments.onPayActionPay("60");
        return till->orders;
    };
    EXPECT_EQ(ordersAfterLogin(10001), 0);
    refuse();
    EXPECT_EQ(ordersAfterLogin(10002), 1) << "another player's order is none of his";
}

TEST_F(PaymentsTest, HePaysForOneOrderAtATime) {
    Payments& payments = Payments::GetInstance();
    const auto question = [] {
        frames();
        return UIManager::GetInstance().GetUILayer(UI_TYPE_MESSAGE_BOX);
    };
    const auto twoTaps = [&] {
        till->orders = 0;
        payments.onPayActionPay("60");
        payments.onPayActionPay("60");
        payments.onPayZankVip(Membership::Open);
        return till->orders;
    };
    EXPECT_EQ(twoTaps(), 1);
    till->answer(number(0));
    for (int taps = 0; taps < 3; ++taps) {
        seconds(0.3f);
        EXPECT_EQ(twoTaps(), 0) << "answered in no time, and he taps on";
    }
    seconds(1);
    EXPECT_EQ(twoTaps(), 1);
    seconds(14);
    EXPECT_EQ(twoTaps(), 0);
    EXPECT_FALSE(question());

    seconds(2);
    EXPECT_EQ(twoTaps(), 0);
    ASSERT_TRUE(question());
    till->answer(number(1));
    frames(2);
    EXPECT_FALSE(question()) << "nothing to decide any more";
    EXPECT_EQ(twoTaps(), 1);
    seconds(16);
    EXPECT_EQ(twoTaps(), 0);
    ASSERT_TRUE(question());
    tap(*question()->find("Button_ok"));
    EXPECT_EQ(till->orders, 1) << "the answer never came, and he wants to";

    till->accepts = false;
    refuse();
    EXPECT_EQ(twoTaps(), 1);
    seconds(1);
    EXPECT_EQ(twoTaps(), 1) << "it wasn't even taken";
}

TEST_F(PaymentsTest, WithoutThePayServiceNothingIsSold) {
    releaseShared();
    NOrvo::IOrvoEx::GetInstance().SetService(Till::kId, nullptr);
    Payments::GetInstance().onPayZankVip(Membership::Open);
    Payments::GetInstance().onPayActionPay("60");
    EXPECT_EQ(joined, 0);
}

}  // namespace
}  // namespace game
