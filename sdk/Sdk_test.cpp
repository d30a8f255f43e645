/*
 * Tests the byte form of the records, then the local services through their public interfaces. The
 * record tests compare encoded bytes, cut them at every length and read them back. The service
 * tests share a fixture that installs the services, puts localSdk() into a known state and adds a
 * Player as observer, whose list collects the answers as short texts. Services answer in the frame
 * update, so a test makes its requests first and then calls answers().
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/assets/Files.h"
#include "engine/assets/FullDisk.h"
#include "engine/media/Device.h"
#include "sdk/IOrvoAccountService.h"
#include "sdk/IOrvoCommonService.h"
#include "sdk/IOrvoPayService.h"
#include "sdk/IOrvoSnsService.h"
#include "sdk/PayRecords.h"
#include "sdk/local/LocalSdk.h"

using namespace std::string_literals;
using OBase::OrvoPlatform;

namespace {

// Fills the last field too, so that a cut at any place loses something. The eight bytes of uin all
// differ, which would show a wrong byte order.
OBase::_tagOrvoAccountInfo fullAccount() {
    OBase::_tagOrvoAccountInfo account;
    account.platform = OrvoPlatform::LurviWithoutApp;
    account.openid = "openid";
    account.uin = 0x0102030405060708;
    account.tokens = {{1, "access", 5}, {3, "pay", -1}};
    account.pf = "pf";
    account.text11 = "end";
    return account;
}

TEST(Records, AreWrittenByteForByte) {
    // 4 bytes of type, 4 of length, 3 of text and 8 of expires make 19. The s suffix keeps the
    // zeros, at which a plain literal would end.
    EXPECT_EQ(OBase::encode(OBase::_tagOrvoToken{1, "abc"}), "\0\0\0\1\0\0\0\3abc\0\0\0\0\0\0\0\0"s);
    EXPECT_EQ(OBase::encode(OBase::_tagOrvoAccountInfo()), std::string(48, '\0'));
    // Just the first number is given; the second keeps its default of -1, hence the last four
    // bytes of FF.
    EXPECT_EQ(OBase::encode(NOrvo::_tagPlsdkAccountInitInfo{0xFFFFFF}), "\0\xFF\xFF\xFF\xFF\xFF\xFF\xFF"s);
    // Action and name lead, and a truth is a single byte.
    NOrvo::_tagPayInfo order;
    order.action = order.name = 1;
    order.flag3 = true;
    const std::string bytes = OBase::encode(order);
    // Two leading numbers, then 15 empty texts of 4 bytes each, three more numbers and three
    // truths: 83 bytes.
    EXPECT_EQ(bytes.size(), 8 + 15 * 4 + 3 * 4 + 3u);
    EXPECT_EQ(bytes.substr(0, 8), "\0\0\0\1\0\0\0\1"s);
    // Behind flag3 follow an empty text20 and integer21, 4 bytes each, so it is the ninth byte
    // from the end.
    EXPECT_EQ(bytes[bytes.size() - 9], 1);
}

TEST(Records, ComeBackAsTheyWere) {
    const std::string bytes = OBase::encode(fullAccount());
    const auto account = OBase::decode<OBase::_tagOrvoAccountInfo>(bytes);
    EXPECT_EQ(account.platform, OrvoPlatform::LurviWithoutApp);
    EXPECT_EQ(account.uin, 0x0102030405060708);
    EXPECT_EQ(account.tokens[1].value, "pay");
    EXPECT_EQ(account.tokens[1].expires, -1);
    // Encoding once more also covers the fields that aren't compared one by one.
    EXPECT_EQ(OBase::encode(account), bytes);
}

TEST(Records, GoIntoABufferThatIsLargerThanThey) {
    std::array<char, 20> room{};
    const OBase::_tagOrvoToken token{1, "abc"};
    // The token takes 19 bytes. A buffer of just that size is refused and keeps its size; one of
    // 20 is accepted, and its span shrinks to 19.
    std::span<char> full(room.data(), 19), larger(room);
    EXPECT_FALSE(OBase::encode(token, full));
    EXPECT_EQ(full.size(), 19u);
    EXPECT_TRUE(OBase::encode(token, larger));
    EXPECT_EQ(std::string_view(larger.data(), larger.size()), OBase::encode(token));
}

TEST(Records, CutAnywhereTheyReadNothingBeyondTheirEnd) {
    const std::string bytes = OBase::encode(fullAccount());
    for (std::size_t length = 0; length < bytes.size(); ++length) {
        const std::vector<char> cut(bytes.begin(), bytes.begin() + length);  // its end is guarded
        const auto account = OBase::decode<OBase::_tagOrvoAccountInfo>({cut.data(), cut.size()});
        // text11 comes last, and a text is taken whole or not at all, so each cut leaves it empty.
        // The platform is there from the fourth byte on.
        EXPECT_EQ(account.text11, "") << length;
        EXPECT_EQ(account.platform, length < 4 ? OrvoPlatform::None : OrvoPlatform::LurviWithoutApp);
    }
    // More tokens than there are bytes.
    const std::string greedy = bytes.substr(0, 30) + "\x7F\xFF\xFF\xFF\0\0\0\1"s;
    // The first 30 bytes end just before the number of tokens, which is then given as 0x7FFFFFFF.
    // Four bytes follow, enough for one token's type; reading stops when nothing is left, instead
    // of adding two billion tokens.
    EXPECT_EQ(OBase::decode<OBase::_tagOrvoAccountInfo>(greedy).tokens.size(), 1u);
}

TEST(Records, AreConvertedWhereTheyAreWhole) {
    const std::string bytes = OBase::encode(fullAccount());
    // The last text takes 4 + 3 bytes: one byte less cuts its letters, five less its length. 40
    // ends inside the first token.
    for (const std::size_t length :
         {bytes.size(), bytes.size() - 1, bytes.size() - 5, std::size_t(40), std::size_t(0)}) {
        OBase::_tagOrvoAccountInfo account;
        EXPECT_EQ(OBase::Convert(bytes.substr(0, length), account), length == bytes.size()) << length;
    }
}

TEST(Records, AWakeUpAsText) {
    NOrvo::_tagWakeupInfo info;
    info.Platform = OrvoPlatform::Zank;
    info.OpenId = "o&p";
    info.ExtInfo = {{"a", "b"}, {"c", "%"}};
    std::string text;
    info.ToString(text);
    // The "%" of the second pair becomes "%25" and then "%2525". The comma between the pairs and
    // the "&" in OpenId stay.
    EXPECT_EQ(text,
              "Platform=2&State=0&MediaTagName=&OpenId=o&p&Lang=&Country=&MessageExt="
              "&ExtInfo=key%253da%2526value%253db,key%253dc%2526value%253d%2525");
}

struct Player : NOrvo::IOrvoAccountServiceObserver,
                NOrvo::IOrvoPayObserver,
                NOrvo::IOrvoSnsObserver,
                NOrvo::IOrvoCommonObserver {
    std::vector<std::string> heard;

    void OnAccountLoginProc(int result, const OBase::_tagOrvoAccountInfo* account) override {
        // Reads the account after a failure as well, so the service has to pass one even then.
        heard.push_back("login " + std::to_string(result) + " on " + std::to_string(int(account->platform)));
    }
    void OnOrvoPaySvrNotify(std::string_view response) override {
        const auto info = OBase::decode<NOrvo::_tagOrvoPayResponseInfo>(response);
        heard.push_back("paid " + std::to_string(info.result) + ": " + std::to_string(info.realSaveNum));
    }
    void OnShareNotify(const NOrvo::_tagOrvoShareResult& result) override {
        heard.push_back("shared " + std::to_string(result.result));
    }
    void OnFeedbackNotify(int flag, std::string_view text) override {
        heard.push_back("feedback " + std::to_string(flag) + std::string(text));
    }
};

struct LocalSdkTest : testing::Test {
    LocalSdkTest() {
        NPlsdkAdapter::Install();
        localSdk() = {};
        localSdk().account = fullAccount();
    }
    // Asking again for the same service is harmless: AddObserver removes the player first, so he
    // doesn't hear things twice.
    template <class Service>
    Service& service() {
        auto& found = *NOrvo::FindService<Service>();
        found.AddObserver(&player);
        return found;
    }
    // Empties the list as it hands it over, so each call gives only what was heard since the last.
    std::vector<std::string> answers() {
        obase_target_unity_update();
        return std::exchange(player.heard, {});
    }
    Player player;
};

using testing::ElementsAre;

TEST_F(LocalSdkTest, APlayerLogsInAndIsKnownUntilTheLogout) {
    auto& account = service<NOrvo::IOrvoAccountService>();
    account.Logout();
    account.Login(OrvoPlatform::Stored);
    EXPECT_THAT(player.heard, ElementsAre());  // only later
    // With no account stored, the login fails with result 1 and names platform 0, None.
    EXPECT_THAT(answers(), ElementsAre("login 1 on 0"));
    EXPECT_FALSE(account.GetRecord());

    account.Login(OrvoPlatform::LurviWithoutApp);
    account.Login(OrvoPlatform::Stored);
    // LurviWithoutApp is 257 in the request, but the account that comes back says 1, Lurvi.
    EXPECT_THAT(answers(), ElementsAre("login 0 on 1", "login 0 on 1"));
    NPlsdkAdapter::Install();  // the next start
    EXPECT_EQ(service<NOrvo::IOrvoAccountService>().GetRecord()->platform, OrvoPlatform::Lurvi);
}

TEST_F(LocalSdkTest, OnAFullDiskALoginLastsUntilTheEndAndHeIsTold) {
    int told = 0;
    whenLoginIsNotKept([&told] { ++told; });
    auto& account = service<NOrvo::IOrvoAccountService>();
    // Without this, the account from the fixture could be taken for the one that the login leaves.
    account.Logout();
    const engine::FullDisk full;
    account.Login(OrvoPlatform::Zank);
    EXPECT_EQ(told, 1);
    EXPECT_EQ(account.GetRecord()->platform, OrvoPlatform::Zank);
    account.Logout();
    EXPECT_FALSE(account.GetRecord());
    // The callback refers to told, which ends with this test.
    whenLoginIsNotKept({});
}

TEST_F(LocalSdkTest, PaymentsAndSharesGoAsTheSettingsTell) {
    auto& pay = service<NOrvo::IOrvoPayService>();
    auto& sns = service<NOrvo::IOrvoSnsService>();
    NOrvo::_tagPayInfo order;
    order.amount = "60";
    EXPECT_FALSE(pay.Pay(OBase::encode(order)));  // nobody has registered
    pay.Initialize("");
    for (const bool works : {true, false}) {
        localSdk().payWorks = localSdk().shareWorks = works;
        // True says just that the purchase has started; whether it was paid comes later, as result
        // 0 or 1.
        EXPECT_TRUE(pay.Pay(OBase::encode(order)));
        sns.ShareImageToZank(2, "shot.png");
        EXPECT_THAT(answers(),
                    works ? ElementsAre("paid 0: 60", "shared 0") : ElementsAre("paid 1: 60", "shared 1"));
    }
}

TEST_F(LocalSdkTest, ATillMayAnswerWhenTheClientHasStartedAnew) {
    service<NOrvo::IOrvoAccountService>().Login(OrvoPlatform::Zank);
    auto& pay = service<NOrvo::IOrvoPayService>();
    pay.Initialize("");
    std::function<void(bool taken)> answer;
    // Keeps the till's answer instead of giving it, so that the test can choose the moment.
    payAt([&answer](const auto&, const auto&, auto then) { answer = std::move(then); });
    EXPECT_TRUE(pay.Pay(OBase::encode(NOrvo::_tagPayInfo())));
    payAt({});
    ASSERT_TRUE(answer);
    NPlsdkAdapter::Install();
    answer(true);
    // Nothing is heard, not even of the login that was asked for before the second Install().
    EXPECT_THAT(answers(), testing::IsEmpty());
}

TEST_F(LocalSdkTest, AddressesAreOpenedOnTheDeviceAndTheirSecretsStayOutOfTheLog) {
    auto& device = engine::recordDevice();
    std::string log;
    NOrvo::IOrvo::GetInstance().RegisterCallback(0, [&](int, std::string_view text) { log += text; });
    service<NOrvo::IOrvoCommonService>().OpenUrl("https://example.com/a?accesstoken=secret");
    // The callback refers to log, so it must be gone before this test ends.
    NOrvo::IOrvo::GetInstance().RegisterCallback(0, {});
    EXPECT_THAT(device.addresses, ElementsAre("https://example.com/a?accesstoken=secret"));
    // The device gets the full address, while the log stops before the "?".
    EXPECT_EQ(log, "open https://example.com/a");
}

}  // namespace
