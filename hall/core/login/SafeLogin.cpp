#include "hall/core/login/SafeLogin.h"

#include <algorithm>

#include "hall/platform/crypto/Base64.h"
#include "hall/platform/crypto/Random.h"
#include "hall/platform/crypto/Rsa.h"
#include "hall/web/WebJson.h"

namespace SorvGame {
namespace {

constexpr std::size_t kRandomKeyLength = 16;
constexpr std::size_t kMaxSignature = 255;  // its length travels in one byte

// Each service has its own words for the client type, and for what stands around it.
struct Service {
    LOGINTYPE type;
    std::string_view path;
    std::string_view before;
    std::string_view behind;
    std::int32_t tag;
};
constexpr Service kServices[] = {
    {LOGINTYPE_LURVI, "/cgi-bin/CommonMobileCGI/Common_Lurvi_SafeLogin", R"("plattype":1,"terminaltype":)",
     R"(,"clientip":0)", 100},
    {LOGINTYPE_ZANK, "/cgi-bin/CommonMobileCGI/Common_MobileZank_SafeLoginByOpenID",
     R"("accounttype":2,"clienttype":)", "", 101},
    {LOGINTYPE_ZANK_PC, "/cgi-bin/CommonMobileCGI/Common_MobileZank_SafeLogin",
     R"("plattype":4,"terminaltype":)", "", 102},
};

std::optional<Bytes> decrypt(const Json::Value& reply, const char* name, const std::string& randomKey) {
    const auto text = jsonText(reply, name);
    return text ? COpensslRSA().SymmetricDecBase64(*text, randomKey) : std::nullopt;
}

ZankVip readVip(const std::string& text) {
    Bytes bytes = base64_decode(text);
    bytes.resize(std::max<std::size_t>(bytes.size(), 2));
    const bool member = bytes[0] & 0x80, forTheYear = bytes[1] & 1, super = bytes[1] & 2;
    return {.info = super ? 2 : member,
            .bits = member | forTheYear << 1 | super << 2,
            .level = bytes[1] >> 2 & 15};
}

}  // namespace

std::string GenRandomString() {
    return SecureRandomText("0123456789abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ_",
                            kRandomKeyLength);
}

std::optional<SafeLoginQuestion> writeSafeLogin(LOGINTYPE type, const Account& account,
                                                const std::string& randomKey,
                                                const std::string& publicKeyPath, std::int32_t clientType,
                                                std::int16_t gameId) {
    const auto* service = std::ranges::find(kServices, type, &Service::type);
    if (service == std::end(kServices)) return std::nullopt;

    COpensslRSA rsa;
    rsa.InitalKeyFile(publicKeyPath);
    const auto a1 = rsa.PublicEncryptBase64(account.openId);
    const auto a2 = rsa.PublicEncryptBase64(account.accessToken);
    const auto a3 = rsa.PublicEncryptBase64(randomKey);
    if (!a1 || !a2 || !a3) return std::nullopt;

    std::string body = R"({"a1":")" + *a1 + R"(","a2":")" + *a2 + R"(","a3":")" + *a3 + R"(",)";
    body.append(service->before).append(std::to_string(clientType)).append(service->behind);
    body += R"(,"gameid":)" + std::to_string(gameId) + "}";
    return SafeLoginQuestion{std::string(service->path), std::move(body), service->tag};
}

SafeLoginReply readSafeLogin(std::string_view body, const std::string& randomKey) {
    constexpr std::int32_t kUnclear = 1;
    const auto json = readJsonObject(body);
    if (!json) return {.result = kUnclear, .resultText = "unreadable"};

    SafeLoginReply reply{.result = jsonInteger(*json, "result").value_or(kUnclear)};
    reply.resultText = jsonText(*json, "resultstr").value_or(reply.result == 0 ? "" : reply.resultText);
    reply.uin = jsonUnsigned(*json, "uin").value_or(reply.uin);
    reply.myUin = jsonUnsigned(*json, "myuin").value_or(reply.myUin);
    if (reply.result != 0) return reply;

    // Without one of these no server would know the player.
    const auto signature = decrypt(*json, "skey", randomKey);
    const auto cryptKey = decrypt(*json, "enckey", randomKey);
    if (reply.myUin == reply.kNobody || !signature || signature->empty() ||
        signature->size() > kMaxSignature || !cryptKey || cryptKey->size() < reply.cryptKey.size())
        return {.result = kUnclear, .resultText = "accepted without user id, signature or key"};

    reply.openId = jsonText(*json, "openid").value_or("");
    reply.skey = jsonText(*json, "skey").value_or("");
    reply.skeyLength = jsonUnsigned(*json, "skeylen").value_or(0);
    reply.signature = *signature;
    reply.encKeyLength = jsonUnsigned(*json, "enckeylen").value_or(0);
    std::copy_n(cryptKey->begin(), reply.cryptKey.size(), reply.cryptKey.begin());
    reply.webSKey = jsonText(*json, "webskey").value_or("");
    reply.vip = readVip(jsonText(*json, "IndentBuf").value_or(""));
    return reply;
}

}  // namespace SorvGame
