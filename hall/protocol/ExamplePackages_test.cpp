// The examples stand in ExamplePackages.txt, which ExamplePackages_test.py proves right by other means.
#include <fstream>
#include <sstream>

#include "hall/core/login/ZankLoginInfo.h"
#include "hall/platform/crypto/Tea.h"
#include "hall/protocol/Message.h"
#include "hall/protocol/Package.h"
#include "messages/testing/Bytes.h"

namespace SorvGame {
namespace {

using messages::testing::bytes;

Bytes unhex(const std::string& text) {
    return text == "-" ? Bytes() : bytes(text);
}
template <class Value>
Value next(std::istream& line) {
    Value value;
    EXPECT_TRUE(line >> value);
    return value;
}

TEST(ExamplePackages, AreWrittenAndReadByteForByte) {
    const CryptKey key = {0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15};
    const CSymmetryCrypt crypt([](std::span<std::uint8_t> random) { std::ranges::fill(random, 0); });
    std::ifstream file("hall/protocol/ExamplePackages.txt");
    int count = 0;
    for (std::string text; std::getline(file, text);) {
        if (text.starts_with('#')) continue;
        SCOPED_TRACE(text);
        std::istringstream line(text);
        next<std::string>(line);
        _tagPackageHead head{next<std::int32_t>(line), next<std::int16_t>(line), next<std::uint32_t>(line)};
        const Bytes signature = unhex(next<std::string>(line));
        head.signature = signature;
        const _tagMsgHead inner{next<std::int16_t>(line),
                                next<std::int16_t>(line),
                                next<std::int32_t>(line),
                                0,
                                static_cast<std::uint8_t>(next<int>(line)),
                                next<std::int16_t>(line),
                                next<std::int16_t>(line)};
        const Bytes body = unhex(next<std::string>(line));
        const Bytes whole = unhex(next<std::string>(line));

        const Bytes cipher = crypt.SymEnCrypt(writeMessage({inner, body}), key);
        EXPECT_EQ(writePackage({head, cipher}), whole);

        const auto package = readPackage(whole);
        ASSERT_TRUE(package);
        EXPECT_EQ(package->head.headField, head.headField);
        EXPECT_EQ(package->head.sdialogID, head.sdialogID);
        EXPECT_EQ(package->head.uin, head.uin);
        EXPECT_TRUE(std::ranges::equal(package->head.signature, signature));
        const auto plain = crypt.SymDeCrypt(package->body, key);
        ASSERT_TRUE(plain);
        const auto message = readMessage(*plain);
        ASSERT_TRUE(message);
        EXPECT_EQ(message->head.shMsgID, inner.shMsgID);
        EXPECT_EQ(message->head.sequence, inner.sequence);
        EXPECT_EQ(message->head.service, inner.service);
        EXPECT_EQ(message->head.secondWord, inner.secondWord);
        EXPECT_TRUE(std::ranges::equal(message->body, body));
        ++count;
    }
    EXPECT_GE(count, 3);
}

}  // namespace
}  // namespace SorvGame
