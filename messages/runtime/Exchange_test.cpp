/*
 * Reads whole, cut and miscounted bodies through the three readers, and packs a good and a wrong
 * request. The fixture collects the log in log_, so a test can check both the record it got and
 * the line written about a failure.
 */
#include "messages/runtime/Exchange.h"

#include <gtest/gtest.h>

#include "messages/room/BexoGameSvr.h"
#include "messages/testing/Bytes.h"

namespace {

using namespace BexoGameSvr;
using messages::testing::bytes;

// Puts its own log in place for one test and gives the former one back: the lambda holds a pointer
// to the fixture and must not outlive it.
class Exchange : public testing::Test {
protected:
    Exchange() {
        before_ = gemlo_pdx::setLog([this](std::string_view line) { log_ += line; });
    }
    ~Exchange() override { gemlo_pdx::setLog(std::move(before_)); }

    std::string log_;

private:
    gemlo_pdx::Log before_;
};

TEST_F(Exchange, ReportsAReplyThatIsCutAsFailure) {
    auto good = gemlo_pdx::readReply<CResponseUseItemBXGPara>(bytes("00000007 00000000"));
    EXPECT_EQ(good->iItemID, 7);
    EXPECT_EQ(good->iResult, 0);
    EXPECT_EQ(log_, "");

    // The item id had arrived whole, but a failed reply is a new record and keeps nothing of the
    // cut one.
    auto cut = gemlo_pdx::readReply<CResponseUseItemBXGPara>(bytes("00000007 0000"));
    EXPECT_EQ(cut->iItemID, 0);
    EXPECT_EQ(cut->iResult, -1);
    EXPECT_EQ(log_, "Unpack CResponseUseItemBXGPara failed! error available data in buffer is not enough");
}

TEST_F(Exchange, AShortReplyNeedsNoMoreThanItsResult) {
    // The body is a result, a counted text and a reason. Fields missing behind the result keep
    // their defaults; three bytes are no result, so it stays -1. Counts of -1 (FFFF) and 513
    // (0201) fail the reply although its result was 0.
    const struct {
        std::string body;
        std::uint32_t result;
        int reason;
    } cases[] = {
        {"00000000 0001 41 0003", 0, 3},  {"00000000 0001 41", 0, 0}, {"00000000", 0, 0},
        {"000000", 0xFFFFFFFF, 0},        {"", 0xFFFFFFFF, 0},        {"00000000 FFFF", 0xFFFFFFFF, 0},
        {"00000000 0201", 0xFFFFFFFF, 0},
    };
    for (const auto& c : cases) {
        const auto reply = gemlo_pdx::readShortReply<CResponseStandUpBXGPara>(bytes(c.body));
        EXPECT_EQ(reply->dwResultID, c.result) << c.body;
        EXPECT_EQ(reply->nStandUpReason, c.reason) << c.body;
        EXPECT_TRUE(!c.result || reply->nResultStrLen == 0) << c.body;
    }
}

TEST_F(Exchange, AShortReplyCountsWhatHasCome) {
    // The seat fields come before the count of units. A unit that is cut within itself isn't
    // counted, though two were announced.
    const std::string seat = "00000000 0000 0001 0002 0000 0002 0002 0000", unit = "271D 0002 0005";
    const struct {
        std::string body;
        std::size_t units;
    } cases[] = {
        {"0002" + unit + unit, 2}, {"0002" + unit + "271D 0002", 1}, {"0002" + unit, 1}, {"0002", 0}};
    for (const auto& c : cases) {
        const auto reply = gemlo_pdx::readShortReply<CResponseSitDownBXGPara>(bytes(seat + c.body));
        EXPECT_EQ(reply->dwResultID, 0u) << c.body;
        EXPECT_EQ(reply->list_astTLVInfo().size(), c.units) << c.body;
    }
}

TEST_F(Exchange, HandsNothingOnWhenAPushIsCut) {
    EXPECT_TRUE(gemlo_pdx::readPush<CNotifyGameDataBXGPara>(bytes("0001 07")));
    // This record cannot be marked as failed, so readReply() gives null too.
    EXPECT_FALSE(gemlo_pdx::readReply<CNotifyGameDataBXGPara>(bytes("0002 07")));
    EXPECT_FALSE(gemlo_pdx::readPush<CResponseUseItemBXGPara>({}));
}

TEST_F(Exchange, PacksNothingOfARequestThatIsWrong) {
    CRequestHelloBXGPara hello{.dwTime = 1};
    EXPECT_EQ(gemlo_pdx::packRequest(hello), bytes("00000001 0000"));
    // One more than the 32 bytes of szInfo.
    hello.nInfoLength = 33;
    EXPECT_EQ(gemlo_pdx::packRequest(hello), std::nullopt);
    EXPECT_EQ(log_, "Pack CRequestHelloBXGPara failed! error reffer value bigger than count or size");
}

}  // namespace
