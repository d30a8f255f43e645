// What every record owes to the runtime, shown on one of each kind.
#include "messages/runtime/Record.h"

#include <gtest/gtest.h>

#include "messages/community/AppStatusSvr.h"
#include "messages/community/DBAssistSvr.h"
#include "messages/room/BexoGameSvr.h"
#include "messages/runtime/Exchange.h"
#include "messages/testing/Bytes.h"

namespace {

using gemlo_pdx::BytesView;
using gemlo_pdx::PdxError;
using gemlo_pdx::PdxWriteBuf;
using gemlo_pdx::WritableBytes;
using messages::testing::bytes;
using messages::testing::packed;
using Text = AppStatusSvr::CCenterControlMsgVerify;  // a single string of up to 1023 characters

// The array needs two elements but finds one byte left of the seven, so packing stops at 6.
// Reading the same block back meets the count of 2 and stops at the same place.
TEST(Record, ReportsHowFarItGot) {
    BexoGameSvr::CRequestHelloBXGPara hello{.nInfoLength = 2, .szInfo = {1, 2}};
    std::uint8_t block[7] = {};
    std::size_t used = 99;
    EXPECT_EQ(hello.pack(WritableBytes(nullptr, 7), &used), PdxError::kNullPointer);
    EXPECT_EQ(hello.unpack(BytesView(nullptr, 7), &used), PdxError::kNullPointer);
    EXPECT_EQ(hello.visualize(WritableBytes(nullptr, 7), &used, 0, '\n'), PdxError::kNullPointer);
    // The 99 has survived three calls, which shows that a null block returns before used is
    // written.
    EXPECT_EQ(used, 99u);
    EXPECT_EQ(hello.pack(block, &used), PdxError::kNoRoom);
    EXPECT_EQ(used, 6u);
    EXPECT_EQ(hello.unpack(block, &used), PdxError::kNoData);
    EXPECT_EQ(used, 6u);
}

// A union does not store which member it holds, so the selector has to be handed to the
// constructor and to each later call.
TEST(Record, AUnionStandsAloneWhenItIsToldItsMember) {
    BexoGameSvr::UTLVValue value(BexoGameSvr::ETLV_MATCH_ID);
    value.stTMatchID.dwMatchID = 7;
    std::uint8_t block[64] = {};
    char text[128];
    std::size_t used = 0;
    EXPECT_EQ(value.pack(BexoGameSvr::ETLV_MATCH_ID, block, &used), 0);
    BexoGameSvr::UTLVValue read;
    EXPECT_EQ(read.unpack(BexoGameSvr::ETLV_MATCH_ID, BytesView(block, used), &used), 0);
    EXPECT_EQ(read.stTMatchID.dwMatchID, 7u);
    EXPECT_EQ(read.visualize(BexoGameSvr::ETLV_MATCH_ID, text, nullptr, 0, ';'), 0);
    // The member's fields are one level deeper than its label, hence the four blanks even though
    // the separator is not a line break.
    EXPECT_STREQ(text, "[stTMatchID];    [dwMatchID]: 7;");

    // An unknown selector packs nothing and succeeds, but a null block is refused before the
    // selector is looked at.
    EXPECT_EQ(value.pack(-5, block, &used), 0);
    EXPECT_EQ(used, 0u);
    EXPECT_EQ(value.pack(-5, WritableBytes(nullptr, 1)), PdxError::kNullPointer);
}

// The length on the wire includes the NUL: 4 for "abc".
TEST(Record, PacksAStringWithItsNul) {
    EXPECT_EQ(packed(Text{.szZkJsonStr = "abc"}), bytes("00000004 61626300"));

    // All 1024 characters are taken and no NUL is left. Packing sends the first 1023 and puts a
    // NUL of its own behind them, on the wire and not in the record.
    Text full;
    std::fill(std::begin(full.szZkJsonStr), std::end(full.szZkJsonStr), 'x');
    auto wire = packed(full);
    EXPECT_EQ(wire.size(), 4u + 1024u);
    EXPECT_EQ(wire.back(), 0);
    EXPECT_EQ(full.szZkJsonStr[1023], 'x') << "packing has changed the record";
}

// The rows depend on the order of the checks in UnpackSteps::string(). A length of ffffffff is
// kNoData because missing data is noticed before excess length; the row with 0x401 = 1025
// therefore brings all its bytes in order to reach kStringTooLong. The last three rows have a NUL
// too early or none at the end.
TEST(Record, RefusesAStringWhoseLengthIsWrong) {
    struct Case {
        std::string body;
        int result;
    };
    for (const Case& expected : std::initializer_list<Case>{
             {"00000004 61626300", 0},
             {"00000004 616263", PdxError::kNoData},
             {"000004", PdxError::kNoData},
             {"ffffffff 61", PdxError::kNoData},
             {"00000401" + std::string(2 * 1025, '0'), PdxError::kStringTooLong},
             {"00000000", PdxError::kStringTooShort},
             {"00000004 61006300", PdxError::kStringLengthWrong},
             {"00000003 616263", PdxError::kStringLengthWrong},
             {"00000400" + std::string(2 * 1024, '6'), PdxError::kStringLengthWrong},
         }) {
        Text text;
        EXPECT_EQ(text.unpack(bytes(expected.body)), expected.result) << expected.body;
        // Holds after failures too, including the one where 1024 bytes without a NUL have already
        // been copied in.
        EXPECT_LT(strnlen(text.szZkJsonStr, 1024), 1024u) << "unterminated after " << expected.body;
    }
}

// The text has 13 characters and needs a 14th byte for the terminator, which used does not count.
// With 13 bytes the same dump fails.
TEST(Record, DumpsIntoWhatRoomThereIs) {
    BexoGameSvr::CRequestLogoutBXGPara logout{.nReason = 3};
    char text[14] = {};
    std::size_t used = 0;
    EXPECT_EQ(logout.visualize(text, &used, 0, ';'), 0);
    EXPECT_STREQ(text, "[nReason]: 3;");
    EXPECT_EQ(used, 13u);
    EXPECT_EQ(logout.visualize(WritableBytes(text, 13), &used, 0, ';'), PdxError::kNoRoom);
    EXPECT_STREQ(logout.visualize_ex(WritableBytes(text, 1), &used, 0, ';'), "");
    EXPECT_STREQ(logout.visualize_ex(WritableBytes(), &used, 0, ';'), "");

    // The same rule one step lower: four characters do not fit into four bytes, and the failed
    // call leaves used where it was.
    PdxWriteBuf out{WritableBytes(text, 4)};
    EXPECT_EQ(out.textize("%s", "abcd"), PdxError::kNoRoom);
    EXPECT_EQ(out.used, 0u);
    EXPECT_EQ(out.textize("%s", "abc"), 0);
    EXPECT_EQ(out.used, 3u);
}

// The byte arrays must be missing by name as well as by content, and the trailing blank shows that
// the separator follows the last value too.
TEST(Record, ASummaryHasNoBytesAndNoEnd) {
    auto request = std::make_unique<DBAssistSvr::CReqBuyGoods>();
    request->stDiamondReqInfo.set_szPayToken("purse");
    request->set_szTransparent("secret");
    request->add_astGoodsItem() = {.iGoodsID = 7, .iMoneyType = 2, .iCount = 3};
    const std::string text = gemlo_pdx::summary(*request);
    EXPECT_TRUE(text.ends_with("[astGoodsItem][0] [iGoodsID]: 7 [iMoneyType]: 2 [iCount]: 3 ")) << text;
    EXPECT_EQ(text.find("Transparent"), text.npos);
    EXPECT_EQ(text.find("PayToken"), text.npos);

    // 256 elements, each with a label, are far more than 600 characters, so this one is cut.
    const auto bag = std::make_unique<DBAssistSvr::CRspBuyGoods>();
    for (int i = 0; i < 256; ++i) bag->add_astItemInfo();
    EXPECT_LE(gemlo_pdx::summary(*bag).size(), 600u);
}

// A positive result such as 5 counts as no error; -31 still has a text, and the number after it
// gets the fallback.
TEST(Record, NamesItsErrors) {
    EXPECT_STREQ(PdxError::getErrorString(5), "no error");
    EXPECT_STREQ(PdxError::getErrorString(PdxError::kCountTooLarge),
                 "reffer value bigger than count or size");
    EXPECT_STREQ(PdxError::getErrorString(-31), "function has NOT been implemented by derived class");
    EXPECT_STREQ(PdxError::getErrorString(-32), "unknown error");
}

}  // namespace
