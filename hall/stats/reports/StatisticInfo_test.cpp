#include "hall/stats/reports/StatisticInfo.h"

#include "hall/protocol/ProtocolTest.h"
#include "hall/stats/reports/StatisticInfoCollector.h"
#include "messages/testing/Bytes.h"

namespace SorvGame {
namespace {

using messages::testing::bytes;

class StatisticReportsTest : public ProtocolTest {
protected:
    StatisticReportsTest() {
        logIn();
        connect();
    }
    const Heard& next() {
        heard.clear();
        if (!stepUntil([&] { return !heard.empty(); })) throw std::runtime_error("nothing came");
        return heard.back();
    }

    CReportedStatisticInfoProtocolHandler reports{link};
    COSSStdReportedStatisticInfoProtocolHandler ossReports{link};
};

TEST_F(StatisticReportsTest, RecordsThatLieReadyGoOutAsTheyAre) {
    EXPECT_TRUE(reports.ReportStatisticBufferToServer({7, 8, {{1, 2}, {3}}}));
    const Heard& message = next();
    EXPECT_EQ(message.head.shMsgID, 1001);
    EXPECT_EQ(message.head.service, 6);
    EXPECT_EQ(message.head.secondWord, 1);
    EXPECT_EQ(message.body, bytes("00000007 00000008 00000002 01 02 03"));
}

TEST_F(StatisticReportsTest, TheOtherFormHasItsLimits) {
    using Item = OssStdSendStatisticInfo::Item;
    const std::string head = "00000000 FFFFFFFF FFFFFFFF FFFFFFFF 00000040 00000040 00000000 ";
    const Item item{
        .value1 = 1, .flag = 2, .text = "a", .value2 = 3, .integers = {4}, .strings = {"b"}, .data = {5}};
    EXPECT_TRUE(ossReports.ReportStatisticInfoToServer({.texts = {"x"}, .items = {item}}));
    const Heard& message = next();
    EXPECT_EQ(message.head.shMsgID, 1003);
    EXPECT_EQ(message.head.secondWord, 1);
    EXPECT_EQ(message.body, bytes(head + "0001 78 0000 0000 0000 0000 0001 " +
                                  "00000001 02 0001 61 00000003 0001 00000004 0001 0001 62 0001 05"));

    const Item full{.text = std::string(129, 'a'),
                    .integers = std::vector<std::int32_t>(33),
                    .strings = std::vector<std::string>(17, std::string(129, 'b')),
                    .data = Bytes(2049)};
    const std::size_t kItem = 4 + 1 + (2 + 128) + 4 + (2 + 32 * 4) + (2 + 16 * (2 + 128)) + (2 + 2048);
    OssStdSendStatisticInfo report{.items = {full}};
    report.texts.fill(std::string(65, 'x'));
    EXPECT_TRUE(ossReports.ReportStatisticInfoToServer(report));
    EXPECT_EQ(next().body.size(), 7 * 4 + 5 * (2 + 64) + 2 + kItem);
}

}  // namespace
}  // namespace SorvGame
