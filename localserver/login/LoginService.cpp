/*
 * Answers login requests whose account, token and random key come encrypted with RSA. The path
 * picks a `Door`, which fixes the login type, the account family and the members that the body
 * must have. `reply` goes through its checks one by one and begins a login only when all of them
 * hold. Signature and session key then go back encrypted with the client's random key.
 */
#include "localserver/login/LoginService.h"

#include <openssl/encoder.h>
#include <openssl/rsa.h>

#include <algorithm>

#include "hall/platform/crypto/Base64.h"
#include "hall/platform/crypto/Tea.h"

namespace localserver {
namespace {

using namespace SorvGame;

constexpr int kKeyBits = 2048;
constexpr char kMember[] = "\x80\x08";  // of the first service's club, level 2

// Each kind of login has its own path, and its own members beside the encrypted ones and the client type.
struct Door {
    std::string_view path;
    LOGINTYPE type;
    Family family;
    const char* clientType;
    std::vector<std::pair<const char*, int>> members;
};
// Both Zank doors look up the same family, but their types differ, and `Logins::isProven` expects
// another dialog id for each.
const Door kDoors[] = {
    {"/cgi-bin/CommonMobileCGI/Common_Lurvi_SafeLogin",
     LOGINTYPE_LURVI,
     Family::Lurvi,
     "terminaltype",
     {{"plattype", 1}, {"clientip", 0}, {"gameid", 87}}},
    {"/cgi-bin/CommonMobileCGI/Common_MobileZank_SafeLoginByOpenID",
     LOGINTYPE_ZANK,
     Family::Zank,
     "clienttype",
     {{"accounttype", 2}, {"gameid", 87}}},
    {"/cgi-bin/CommonMobileCGI/Common_MobileZank_SafeLogin",
     LOGINTYPE_ZANK_PC,
     Family::Zank,
     "terminaltype",
     {{"plattype", 4}, {"gameid", 87}}},
};

const Door* findDoor(std::string_view path) {
    // Paths are compared whole, so one with a query finds no door.
    const auto* door = std::ranges::find(kDoors, path, &Door::path);
    return door == std::end(kDoors) ? nullptr : door;
}

std::string encrypt(BytesView plain, BytesView key) {
    return base64_encode(CSymmetryCrypt().SymEnCrypt(plain, key.first<16>()));
}

}  // namespace

PrivateKey LoginService::usualKey() {
    static const PrivateKey key = makeKey();
    // The static owner keeps its own reference and each caller gets one more, so the key outlives
    // any service that frees it.
    EVP_PKEY_up_ref(key.get());
    return PrivateKey(key.get());
}

PrivateKey LoginService::makeKey() {
    PrivateKey key(EVP_RSA_gen(kKeyBits));
    require(key != nullptr, "no key could be made");
    return key;
}

LoginService::LoginService(const World& world, Logins& logins, PrivateKey key)
    : world_(world), logins_(logins), key_(std::move(key)) {}

std::string LoginService::publicKey() const {
    // "type-specific" asks for the bare RSA form; the general form would be headed "PUBLIC KEY".
    const std::unique_ptr<OSSL_ENCODER_CTX, OpensslDelete<OSSL_ENCODER_CTX_free>> encoder(
        OSSL_ENCODER_CTX_new_for_pkey(key_.get(), EVP_PKEY_PUBLIC_KEY, "PEM", "type-specific", nullptr));
    // Null makes OpenSSL allocate the buffer, which is therefore freed with OPENSSL_free once it
    // has been copied.
    unsigned char* text = nullptr;
    std::size_t length = 0;
    require(OSSL_ENCODER_to_data(encoder.get(), &text, &length), "the public key cannot be written");
    std::string pem(reinterpret_cast<char*>(text), length);
    OPENSSL_free(text);
    return pem;
}

bool LoginService::hasPath(std::string_view path) const {
    return findDoor(path);
}

// The text stands alone at the start of a block of zeros.
std::string LoginService::decrypt(const Json::Value& text) const {
    const Bytes cipher = base64_decode(text.asString());
    const std::unique_ptr<EVP_PKEY_CTX, OpensslDelete<EVP_PKEY_CTX_free>> context(
        EVP_PKEY_CTX_new(key_.get(), nullptr));
    std::string plain(kKeyBits / 8, '\0');
    std::size_t length = plain.size();
    // Without padding, the cipher is exactly as long as the modulus: 2048 / 8 = 256 bytes.
    require(cipher.size() == plain.size() && EVP_PKEY_decrypt_init(context.get()) > 0 &&
                EVP_PKEY_CTX_set_rsa_padding(context.get(), RSA_NO_PADDING) > 0 &&
                EVP_PKEY_decrypt(context.get(), reinterpret_cast<unsigned char*>(plain.data()), &length,
                                 cipher.data(), cipher.size()) > 0,
            "not encrypted with this service's key");
    // A 16-byte key comes out with 240 zeros behind it and is cut back to 16. If there are only
    // zeros, npos + 1 is 0 and the text is empty.
    return plain.substr(0, plain.find_last_not_of('\0') + 1);
}

Json::Value LoginService::reply(const WebQuestion& question) {
    // Relies on `hasPath` having accepted the path.
    const Door& door = *findDoor(question.path);
    const Json::Value body = readObject(question.body);
    // The 4 are a1, a2, a3 and the client type, so the first door wants 7 members. With the count
    // fixed, an additional member is refused too.
    require(body.size() == 4 + door.members.size(), "other members than expected");
    for (const auto& [name, value] : door.members) require(body[name] == value, name);
    const Json::Value& clientType = body[door.clientType];
    require(clientType == 13 || clientType == 64, "client type");

    const Player* player = world_.findPlayer(door.family, decrypt(body["a1"]));
    require(player, "unknown account");
    require(player->token == decrypt(body["a2"]), "wrong access token");
    require(!logins_.hasEnded(player->uin), "the account has been ended");
    const std::string randomKey = decrypt(body["a3"]);
    require(randomKey.size() == 16, "a random key of another length");

    // Comes after the checks because it replaces the player's earlier login; a refused request
    // leaves that one valid.
    const Login& login = logins_.begin(*player, door.type);
    Json::Value reply;
    reply["result"] = 0;
    reply["resultstr"] = "";
    reply["uin"] = player->uin;
    reply["myuin"] = player->uin;
    reply["openid"] = player->openId;
    reply["skey"] = encrypt(login.signature, randomKey);
    // The length before encryption and base64: 20 for the signature.
    reply["skeylen"] = static_cast<unsigned>(login.signature.size());
    reply["enckey"] = encrypt(std::span(login.key), randomKey);
    reply["enckeylen"] = static_cast<unsigned>(login.key.size());
    reply["webskey"] = login.webKey;
    if (door.family == Family::Zank) reply["IndentBuf"] = base64_encode(kMember);
    return reply;
}

}  // namespace localserver
