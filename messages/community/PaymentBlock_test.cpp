/*
 * Holds attachPayment() to the byte in both of its ways: the longest token that still fits goes
 * in, and one byte more is refused. blockWithToken() makes the blocks for both tests.
 */
#include "messages/community/PaymentBlock.h"

#include <gmock/gmock.h>

#include "messages/community/LogicSvc_ItemOperation.h"
#include "messages/community/ZIVOVip.h"

namespace {

// Packs to 14 bytes more than the token has.
auto blockWithToken(std::size_t size) {
    auto block = std::make_unique<DBAssistSvr::TCommonDiamondReqInfo>();
    block->set_szPayToken(std::string(size, 'x'));
    return block;
}

TEST(PaymentBlock, StandsAloneInAFieldOfItsOwn) {
    ZIVOVip::CReqVipEventPara request;
    // 1010 and the 14 other bytes fill the 1024 of the field.
    EXPECT_TRUE(attachPayment(request, *blockWithToken(1010)));
    EXPECT_EQ(request.nDiamondReqInfoLen, 1024);
    DBAssistSvr::TCommonDiamondReqInfo read;
    EXPECT_EQ(read.unpack(request.bytes_szDiamondReqInfo()), 0);
    EXPECT_EQ(read.nPayTokenLen, 1010);
    EXPECT_FALSE(attachPayment(request, *blockWithToken(1011)));
}

TEST(PaymentBlock, FollowsItsSizeInTransparentBytes) {
    LogicSvc_ItemOperation::CReqSellItem request;
    // 286 + 14 is 300, or 0x012C, so 2C comes first; the two size bytes make it 302.
    EXPECT_TRUE(attachPayment(request, *blockWithToken(286)));
    EXPECT_EQ(request.nM_shTransparentLen, 302);
    EXPECT_EQ(request.szM_ucTransparent[0], 0x2C);
    EXPECT_EQ(request.szM_ucTransparent[1], 0x01);
    // 496 + 14 + 2 fills all 512 bytes.
    EXPECT_TRUE(attachPayment(request, *blockWithToken(496)));
    EXPECT_EQ(request.nM_shTransparentLen, 512);
    EXPECT_FALSE(attachPayment(request, *blockWithToken(497)));
}

}  // namespace
