/*
 * Checks base64, TEA, the digests and RSA against fixed values, by round trips and against the
 * openssl command. Small helpers turn hex and text into bytes. The RSA tests share a fixture that
 * makes one key pair in the test folder before the first of them runs. Failures are checked by
 * their error texts as well as by empty results.
 */
#include <gtest/gtest.h>

#include <cstdlib>
#include <fstream>

#include "hall/platform/crypto/Base64.h"
#include "hall/platform/crypto/Digest.h"
#include "hall/platform/crypto/Rsa.h"
#include "hall/platform/crypto/Tea.h"
#include "hall/platform/files/TestFile.h"

namespace SorvGame {
namespace {

Bytes FromHex(std::string_view hex) {
    Bytes bytes;
    for (std::size_t i = 0; i < hex.size(); i += 2)
        bytes.push_back(std::stoi(std::string(hex.substr(i, 2)), nullptr, 16));
    return bytes;
}

Bytes AsBytes(std::string_view text) {
    return Bytes(text.begin(), text.end());
}
// Does not look at the size: the bytes must be at least TeaKey::extent long.
TeaKey AsKey(const Bytes& bytes) {
    return TeaKey(bytes.data(), TeaKey::extent);
}

const Bytes kKey = FromHex("000102030405060708090a0b0c0d0e0f");

TEST(Base64, TextsAndBack) {
    // One and two bytes need padding, three do not; the last case yields the digits 62 and 63, "+"
    // and "/".
    const std::pair<const char*, const char*> cases[] = {
        {"", ""}, {"a", "YQ=="}, {"ab", "YWI="}, {"abc", "YWJj"}, {"\xFB\xFF\xFE", "+//+"}};
    for (const auto& [plain, text] : cases) {
        EXPECT_EQ(base64_encode(plain), text);
        EXPECT_EQ(base64_decode(text), AsBytes(plain));
    }
    EXPECT_EQ(base64_decode("YWI"), AsBytes("ab"));
    // Reading ends at the line break; the lone "Z" before it holds only six bits and is dropped.
    EXPECT_EQ(base64_decode("YWJjZ\nYWJj"), AsBytes("abc"));
    EXPECT_EQ(base64_decode("-"), Bytes());
}

TEST(Tea, Blocks) {
    const struct {
        const char *key, *plain, *cipher;
    } cases[] = {
        {"00000000000000000000000000000000", "0000000000000000", "a889f798182d8083"},
        {"000102030405060708090a0b0c0d0e0f", "0011223344556677", "205f515574f0821c"},
        {"30313233343536373839414243444546", "fffefdfcfbfaf9f8", "6e52c8280c85073c"},
    };
    for (const auto& c : cases) {
        const Bytes key = FromHex(c.key);
        TeaBlock plain, cipher;
        std::ranges::copy(FromHex(c.plain), plain.begin());
        std::ranges::copy(FromHex(c.cipher), cipher.begin());
        EXPECT_EQ(TeaEncryptECB(plain, AsKey(key)), cipher);
        EXPECT_EQ(TeaDecryptECB(cipher, AsKey(key)), plain);
    }
}

TEST(Tea, ChainWithoutChance) {
    // A source that fills with zeros takes the chance out of the cipher, which can then be
    // compared with fixed bytes. An empty text gives 16 bytes, nine characters give 24.
    const CSymmetryCrypt crypt([](std::span<std::uint8_t> bytes) { std::ranges::fill(bytes, 0); });
    EXPECT_EQ(crypt.SymEnCrypt("", AsKey(kKey)), FromHex("489903fc68ca22b1caf13da2af75727f"));
    EXPECT_EQ(crypt.SymEnCrypt("123456789", AsKey(kKey)),
              FromHex("da76a9951612c3a822151b755783faabd5ea0f147b0e786f"));
}

TEST(Tea, EveryLengthComesBackAndDamageIsSeen) {
    const CSymmetryCrypt crypt;
    const Bytes otherKey(16, 1);
    // Lengths 0 to 39 meet each remainder of the eight-byte block five times.
    for (std::size_t length = 0; length < 40; ++length) {
        const Bytes plain(length, 'x');
        Bytes cipher = crypt.SymEnCrypt(plain, AsKey(kKey));
        EXPECT_EQ(cipher.size(), CSymmetryCrypt::GetEnCryptLength(length));
        EXPECT_EQ(crypt.SymDeCrypt(cipher, AsKey(kKey)), plain);
        // With text and key the same, the random bytes alone make the difference.
        EXPECT_NE(crypt.SymEnCrypt(plain, AsKey(kKey)), cipher);

        EXPECT_EQ(crypt.SymDeCrypt(cipher, AsKey(otherKey)), std::nullopt);
        EXPECT_EQ(crypt.SymDeCrypt(BytesView(cipher).first(cipher.size() - 1), AsKey(kKey)), std::nullopt);
        cipher.back() ^= 1;
        EXPECT_EQ(crypt.SymDeCrypt(cipher, AsKey(kKey)), std::nullopt);
    }
    // One block is less than even an empty text takes.
    EXPECT_EQ(crypt.SymDeCrypt(Bytes(8), AsKey(kKey)), std::nullopt);
    EXPECT_EQ(crypt.SymDeCrypt("", AsKey(kKey)), std::nullopt);
}

TEST(Digest, KnownValues) {
    const auto digest = [](std::string_view hex) {
        Md5Digest digest;
        std::ranges::copy(FromHex(hex), digest.begin());
        return digest;
    };
    EXPECT_EQ(Md5HashBuffer(""), digest("d41d8cd98f00b204e9800998ecf8427e"));
    EXPECT_EQ(Md5HashBuffer("abc"), digest("900150983cd24fb0d6963f7d28e17f72"));

    const std::string file = TestFile("digest"), content(10000, 'x');
    MD5state_st pieces;
    // The sizes add up to 10000 and lie around MD5's block of 64 bytes. The content is one letter
    // throughout, so each piece may be cut from its start.
    for (const std::size_t size : {0, 1, 63, 64, 65, 9807}) MD5_Update(pieces, content.substr(0, size));
    EXPECT_EQ(MD5_Final(pieces), Md5HashBuffer(content));
    // MD5_Final has closed the state, so it needs a new one before further use.
    MD5_Init(pieces);
    EXPECT_EQ(MD5_Final(pieces), Md5HashBuffer(""));
    std::ofstream(file) << content;
    // Longer than one read: it comes in pieces of 4096, 4096 and 1808 bytes.
    EXPECT_EQ(GetFileHash(file), Md5HashBuffer(content));
    EXPECT_EQ(GetFileHash(file + "none"), std::nullopt);
    EXPECT_EQ(GetFileHash(TestFile("")), std::nullopt);  // opens, but cannot be read

    EXPECT_EQ(CRC32(0, "123456789"), 0xCBF43926u);
    // An empty piece in the middle must hand the running value on unchanged.
    EXPECT_EQ(CRC32(CRC32(CRC32(0, "1234"), ""), "56789"), 0xCBF43926u);
}

class Rsa : public testing::Test {
protected:
    // Runs once for the whole fixture. These keys come from the openssl command, so reading is
    // tested on files that COpensslRSA did not write itself.
    static void SetUpTestSuite() {
        Run("openssl genrsa -traditional -out rsa.key 2048");
        Run("openssl rsa -in rsa.key -RSAPublicKey_out -out rsa.pub");
    }
    static void Run(const std::string& command) {
        // In a helper ASSERT_EQ leaves only the helper; the calling test goes on, already marked
        // as failed.
        ASSERT_EQ(std::system(("cd '" + TestFile("") + "' && " + command + " 2>rsa.log").c_str()), 0);
    }

    COpensslRSA rsa_;
};

TEST_F(Rsa, TheServerOpensLoginValues) {
    rsa_.InitalKeyFile(TestFile("rsa.pub"));
    const std::string openid = "6F2A0C1D";
    const std::optional<std::string> sent = rsa_.PublicEncryptBase64(openid);
    ASSERT_TRUE(sent) << rsa_.ErrorText();
    // A 2048-bit key gives 256 bytes, and (256 + 2) / 3 * 4 is 344.
    EXPECT_EQ(sent->size(), 344u);

    std::ofstream(TestFile("rsa.sent")) << *sent;
    // With no padding to remove, the tool shows the block as it went in: 8 characters, then 248
    // zeros.
    Run("base64 -d rsa.sent | openssl pkeyutl -decrypt -inkey rsa.key -pkeyopt rsa_padding_mode:none -out "
        "rsa.plain");
    std::string plain(256, '\0');
    std::ifstream(TestFile("rsa.plain")).read(plain.data(), plain.size());
    EXPECT_EQ(plain, openid + std::string(256 - openid.size(), '\0'));
}

TEST_F(Rsa, ANewPairOpensWhatItHasClosed) {
    const std::string secret = TestFile("own.key");
    // A file that is there already, open to everyone, must come out with 0600.
    std::ofstream(secret) << "old";
    std::filesystem::permissions(secret, std::filesystem::perms::all);
    rsa_.InitalKeyFile(TestFile("own.pub"), secret);
    ASSERT_TRUE(rsa_.GenPairKey()) << rsa_.ErrorText();
    Run("openssl rsa -in own.key -check -noout && openssl rsa -RSAPublicKey_in -in own.pub -noout");
    EXPECT_EQ(std::filesystem::status(secret).permissions(), std::filesystem::perms(0600));

    Bytes block = AsBytes("6F2A0C1D");
    const auto sent = rsa_.PublicEncryptBase64("6F2A0C1D");
    block.resize(256);
    EXPECT_EQ(rsa_.PrivateDecryptBase64(sent.value_or("")), block) << rsa_.ErrorText();

    EXPECT_FALSE(rsa_.SavePubKeyIntoFile(nullptr));
    EXPECT_EQ(rsa_.ErrorText(), "pRsa is NULL");
    // GenPairKey writes the private file first, so the error names that one.
    rsa_.InitalKeyFile(TestFile("own.pub"), TestFile("none/own.key"));
    EXPECT_FALSE(rsa_.GenPairKey());
    EXPECT_EQ(rsa_.ErrorText(), "create file " + TestFile("none/own.key") + " failed!");
}

TEST_F(Rsa, FailuresSayWhy) {
    rsa_.InitalKeyFile(TestFile("rsa.pub"));
    // A 2048-bit modulus has its top bit set, so 256 bytes of 'a' (0x61) stay below it; 256 of
    // 0xFF, the highest number of that length, do not.
    EXPECT_TRUE(rsa_.PublicEncryptBase64(std::string(256, 'a')));
    EXPECT_FALSE(rsa_.PublicEncryptBase64(std::string(257, 'a')));
    EXPECT_EQ(rsa_.ErrorText(), "text is longer than the public key");
    EXPECT_FALSE(rsa_.PublicEncryptBase64(std::string(256, '\xFF')));  // a number above the modulus
    EXPECT_EQ(rsa_.ErrorText(), "RSA_public_encrypt failed");

    rsa_.InitalKeyFile(TestFile("none"));
    EXPECT_FALSE(rsa_.PublicEncryptBase64("a"));
    EXPECT_EQ(rsa_.ErrorText(), "open public key file error, path is " + TestFile("none"));

    // The frame is right but holds three bytes, too few for a key, so the file opens and the
    // reading fails.
    std::ofstream(TestFile("broken"))
        << "-----BEGIN RSA PUBLIC KEY-----\nMIIB\n-----END RSA PUBLIC KEY-----\n";
    rsa_.InitalKeyFile(TestFile("broken"));
    EXPECT_FALSE(rsa_.PublicEncryptBase64("a"));
    EXPECT_EQ(rsa_.ErrorText(), "PEM_read_RSAPublicKey failed");
}

TEST_F(Rsa, RepliesOpenWithTheRandomKeyOnly) {
    const std::string key = "a1B2c3D4e5F6g7H_";
    const std::string reply = rsa_.SymmetricEncBase64("signature", key).value_or("");
    EXPECT_EQ(rsa_.SymmetricDecBase64(reply, key), AsBytes("signature"));

    std::string tampered = reply;
    // The new character is a base64 digit too, so decoding succeeds and the cipher's own check has
    // to notice.
    tampered[30] = tampered[30] == 'A' ? 'B' : 'A';
    EXPECT_FALSE(rsa_.SymmetricDecBase64(tampered, key));
    EXPECT_EQ(rsa_.ErrorText(), "DecryptData error!iRet = -3");
    EXPECT_FALSE(rsa_.SymmetricDecBase64(reply, "short"));
    EXPECT_FALSE(rsa_.SymmetricDecBase64("%", key));
    EXPECT_EQ(rsa_.ErrorText(), "base64_decode failed!");

    // 4086 bytes is the longest text whose cipher keeps within 4096.
    EXPECT_TRUE(rsa_.SymmetricEncBase64(std::string(4086, 'x'), key));
    EXPECT_FALSE(rsa_.SymmetricEncBase64(std::string(4087, 'x'), key));
    EXPECT_EQ(rsa_.ErrorText(), "EncryptData error!iRet = -2");
}

}  // namespace
}  // namespace SorvGame
