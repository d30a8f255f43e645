#include "hall/protocol/DecodeHelper.h"
#include "hall/protocol/EncodeHelper.h"
#include "messages/testing/Bytes.h"

namespace SorvGame {
namespace {

using messages::testing::bytes;

TEST(Codec, FieldsStandOneBehindTheOther) {
    CEncodeHelper out;
    out.EncodeChar(0xFF);
    out.EncodeInt16(-2);
    out.EncodeInt32(0x01020304);
    out.EncodeInt64(0x0102030405060708);
    out.EncodeString("");
    out.EncodeString("ab");
    out.EncodeStringWithCharHead("c");
    EXPECT_EQ(out.bytes(), bytes("ff fffe 01020304 0102030405060708 0000 00026162 0163"));

    CDecodeHelper in(out.bytes());
    EXPECT_EQ(in.DecodeChar(), 0xFF);
    EXPECT_EQ(in.DecodeInt16(), -2);
    EXPECT_EQ(in.DecodeInt32(), 0x01020304);
    EXPECT_EQ(in.DecodeInt64(), 0x0102030405060708);
    EXPECT_EQ(in.DecodeString(), "");
    EXPECT_EQ(in.DecodeString(), "ab");
    EXPECT_EQ(in.DecodeStringWithCharHead(), "c");
    EXPECT_TRUE(in.isComplete());
    EXPECT_TRUE(in.rest().empty());
}

TEST(Codec, TypedFields) {
    CEncodeHelper out;
    out.EncodeTLVInt16(4, -2);
    out.EncodeTLVInt(21, 7);
    out.EncodeTLVBuffer(2, "");
    out.EncodeTLVToString(15, -1);
    EXPECT_EQ(out.bytes(),
              bytes("0004 0002 fffe  0015 0004 00000007  0002 0000  000f 000a 34323934393637323935"));
}

TEST(Codec, AFieldCanBeWrittenOverUpToTheEnd) {
    CEncodeHelper out;
    out.EncodeChar(1);
    const std::size_t place = out.GetCurrentPosition();
    out.EncodeInt32(0);
    EXPECT_TRUE(out.EncodeInt32At(0x02030405, place));
    EXPECT_TRUE(out.EncodeInt16At(0x0607, place + 2));
    EXPECT_TRUE(out.EncodeCharAt(8, 0));
    EXPECT_EQ(out.bytes(), bytes("08 02030607"));
    EXPECT_FALSE(out.EncodeInt16At(9, place + 3));
    EXPECT_FALSE(out.EncodeBufferAt("", place + 5));
    EXPECT_EQ(out.bytes(), bytes("08 02030607"));
}

TEST(Codec, ATextThatItsLengthCannotTellSpoilsTheMessage) {
    CEncodeHelper out;
    out.EncodeStringWithCharHead(std::string(255, 'x'));
    out.EncodeString(std::string(32767, 'x'));
    EXPECT_FALSE(out.isSpoilt());
    CEncodeHelper longer = out, shorter = out;
    longer.EncodeString(std::string(32768, 'x'));
    shorter.EncodeStringWithCharHead(std::string(256, 'x'));
    EXPECT_TRUE(longer.isSpoilt());
    EXPECT_TRUE(shorter.isSpoilt());
}

TEST(Codec, NothingIsReadBehindAMissingField) {
    const auto three = bytes("010203");
    CDecodeHelper in(three);
    EXPECT_EQ(in.DecodeInt32(), 0);
    EXPECT_EQ(in.DecodeInt16(), 0) << "read in the middle of a field";
    EXPECT_FALSE(in.isComplete());

    CDecodeHelper exact(three);
    exact.Skip(3);
    EXPECT_TRUE(exact.isComplete());
    exact.Skip(1);
    EXPECT_FALSE(exact.isComplete());
}

TEST(Codec, TextsAreCutToWhatIsThereAndWhatIsWanted) {
    const struct {
        const char* field;
        std::size_t maxLength;
        const char *gbk, *raw;
    } cases[] = {
        {"000a 61626364", 99, "abcd", "abcd"},
        {"0003 6162c4", 99, "ab", "ab\xC4"},
        {"0003 61c4e3", 99, "a\xC4\xE3", "a\xC4\xE3"},
        {"0003 61c4e3", 2, "a", "a\xC4"},
        {"0006 616263646566", 3, "abc", "abc"},
        {"0004 61620063", 99, "ab", "ab"},
        {"61", 99, "", ""},
    };
    EXPECT_EQ(CDecodeHelper::DecodeNetBufferToString(bytes("61620063"), 5), "ab");
    EXPECT_EQ(CDecodeHelper::DecodeNetBufferToString(bytes("61620063"), 4), "");
    for (const auto& c : cases) {
        const auto field = bytes(c.field);
        EXPECT_EQ(CDecodeHelper(field).DecodeString(c.maxLength), c.gbk) << c.field;
        EXPECT_EQ(CDecodeHelper(field).DecodeString_Ex(c.maxLength), c.raw) << c.field;
    }
}

}  // namespace
}  // namespace SorvGame
