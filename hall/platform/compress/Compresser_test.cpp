/*
 * Checks the round trip through zlib's format with limits at, above and just below the content's
 * size, and with cut and empty input.
 */
#include "hall/platform/compress/Compresser.h"

#include <gtest/gtest.h>

namespace {

TEST(Compresser, takesWhatFitsAndIsWhole) {
    const CCompresser::Bytes text(5000, 'x');
    const auto packed = CCompresser::Compress(text);
    EXPECT_LT(packed.size(), 100u);
    EXPECT_EQ(CCompresser::DeCompress(packed, 5000), text);
    EXPECT_EQ(CCompresser::DeCompress(packed, 70000), text);
    EXPECT_EQ(CCompresser::DeCompress(packed, 4999), std::nullopt);
    // The format ends in a four-byte checksum, so five bytes reach into the packed data too.
    EXPECT_EQ(CCompresser::DeCompress(std::span(packed).first(packed.size() - 5), 5000), std::nullopt);
    EXPECT_EQ(CCompresser::DeCompress({}, 5000), std::nullopt);

    EXPECT_EQ(CCompresser::DeCompress(CCompresser::Compress({}), 0), CCompresser::Bytes());
}

}  // namespace
