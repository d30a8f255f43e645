#include "hall/core/login/GameLogin.h"

#include <openssl/pem.h>
#include <openssl/rsa.h>
#include <unistd.h>

#include <filesystem>

#include "hall/core/TestHall.h"
#include "hall/core/login/ResponseZankInfoPara.h"
#include "hall/log/Log.h"
#include "hall/platform/crypto/Base64.h"
#include "hall/platform/crypto/Tea.h"
#include "hall/web/WebJson.h"
#include "hall/web/WebRecorder.h"
#include "hall/web/WebSettings.h"

namespace SorvGame {
namespace {

using namespace std::chrono_literals;

// The login service's side of an exchange: it holds the private key.
class Service {
public:
    explicit Service(const std::filesystem::path& publicKey) {
        Bytes der(i2d_PublicKey(key_.get(), nullptr));
        unsigned char* end = der.data();
        i2d_PublicKey(key_.get(), &end);
        std::FILE* file = std::fopen(publicKey.c_str(), "w");
        PEM_write(file, "RSA PUBLIC KEY", "", der.data(), static_cast<long>(der.size()));
        std::fclose(file);
    }

    std::string decrypt(const Json::Value& body, const char* name) const {
        const Bytes cipher = base64_decode(body[name].asString());
        std::unique_ptr<EVP_PKEY_CTX, decltype(&EVP_PKEY_CTX_free)> context(
            EVP_PKEY_CTX_new(key_.get(), nullptr), EVP_PKEY_CTX_free);
        std::string plain(cipher.size(), '\0');
        std::size_t length = plain.size();
        EVP_PKEY_decrypt_init(context.get());
        EVP_PKEY_CTX_set_rsa_padding(context.get(), RSA_NO_PADDING);
        EVP_PKEY_decrypt(context.get(), reinterpret_cast<unsigned char*>(plain.data()), &length,
                         cipher.data(), cipher.size());
        return plain.substr(0, plain.find('\0'));
    }

    // What the service answers to the player 3000000000, with other members than usual.
    std::string accept(const WebRequest& request, const Json::Value& others = {}) const {
        const std::string randomKey = decrypt(*readJsonObject(request.body), "a3");
        Json::Value reply;
        reply["result"] = 0;
        reply["myuin"] = 3000000000u;
        reply["skey"] = encrypt(std::string("sig\0nature", 10), randomKey);
        reply["enckey"] = encrypt("0123456789abcdef+", randomKey);
        reply["webskey"] = "WEB;KEY";
        for (const std::string& name : others.getMemberNames()) {
            reply.removeMember(name);
            if (!others[name].isNull()) reply[name] = others[name];
        }
        return writeStyledJson(reply);
    }

    static std::string encrypt(std::string_view text, BytesView key) {
        return base64_encode(CSymmetryCrypt().SymEnCrypt(text, key.first<16>()));
    }

private:
    std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> key_{EVP_RSA_gen(1024), EVP_PKEY_free};
};

class GameLoginTest : public testing::Test, TestHall, ITamboHallEventToGame, IGameLoginEvent {
protected:
    GameLoginTest() {
        account.uin = 0;
        account.signature.clear();
        account.key = {};
        GetWebSettings().testBase = "https://login.test";
        hall().SetPublicKeyPath(keyFile);
        hallEvents = hall().AddHallEvent(this);
        loginEvents = login().AddEventHandler(this);
        hall::setLogSink([this](const hall::LogEntry& entry) { logged.append(entry.text).append("\n"); });
    }
    ~GameLoginTest() override {
        hall::setLogSink(nullptr);
        GetWebSettings() = {};
        std::filesystem::remove(keyFile);
    }

    CGameLogin& login() const { return hall().part<CGameLogin>(); }
    const CZankLoginInfoImp& store() const { return hall().part<CZankLoginInfoImp>(); }

    void begin(LOGINTYPE type = LOGINTYPE_ZANK, const std::string& openId = "OPEN") {
        login().SetLoginInfo(openId, "TOKEN", type);
        login().GameLoginBegin();
    }
    void beginAndAccept(LOGINTYPE type = LOGINTYPE_ZANK, const std::string& openId = "OPEN",
                        const Json::Value& others = {}) {
        begin(type, openId);
        web.answer(service.accept(web.requests.back(), others));
    }
    std::string takeHeard() { return std::exchange(heard, ""); }

    const std::string keyFile =
        (std::filesystem::temp_directory_path() / ("zozuv-login-" + std::to_string(getpid()) + ".key"))
            .string();
    const Service service{keyFile};
    WebRecorder web;
    using TestHall::account, TestHall::hall, TestHall::tamboHall, TestHall::timers;
    std::string heard;
    std::string logged;
    std::function<void()> onAccepted;
    hall::Subscription hallEvents, loginEvents;

private:
    void OnLoginStage(LOGIN_STAGE stage, bool ok) override {
        heard += std::to_string(stage) + (ok ? "+ " : "- ");
        if (stage == LOGIN_STAGE_SAFECGI && ok && onAccepted) onAccepted();
    }
    void OnGetPlayerInfo(int code, std::span<const _ResponseZankInfoPara> players, int) override {
        heard += "info" + std::to_string(code);
        for (const auto& player : players)
            heard += ":" + player.nickName + "," + player.gender + "," + player.headUrl;
        heard += " ";
    }
    void OnLoginAccepted() override { heard += "connect "; }
    void OnSelfInfoEnd() override { heard += "end "; }
};

TEST_F(GameLoginTest, ProvesTheAccountAndTakesOverTheKeys) {
    struct Case {
        LOGINTYPE type;
        std::string path, members;
        int tag;
    };
    const Case cases[] = {
        {LOGINTYPE_LURVI, "Common_Lurvi_SafeLogin",
         R"(,"plattype":1,"terminaltype":64,"clientip":0,"gameid":87})", 100},
        {LOGINTYPE_ZANK, "Common_MobileZank_SafeLoginByOpenID",
         R"(,"accounttype":2,"clienttype":64,"gameid":87})", 101},
        {LOGINTYPE_ZANK_PC, "Common_MobileZank_SafeLogin", R"(,"plattype":4,"terminaltype":64,"gameid":87})",
         102},
    };
    for (const auto& [type, path, members, tag] : cases) {
        account.uin = 0;
        begin(type);
        EXPECT_EQ(takeHeard(), "1+ ");
        const WebRequest request = web.requests.back();
        EXPECT_EQ(request.url, "https://login.test/cgi-bin/CommonMobileCGI/" + path);
        EXPECT_TRUE(request.body.ends_with(members)) << request.body;
        EXPECT_EQ(request.tag, tag);
        EXPECT_EQ(request.body.find_first_of(" \n"), std::string::npos);
        const auto body = readJsonObject(request.body);
        ASSERT_TRUE(body);
        EXPECT_EQ(service.decrypt(*body, "a1"), "OPEN");
        EXPECT_EQ(service.decrypt(*body, "a2"), "TOKEN");

        web.answer(service.accept(request));
        EXPECT_EQ(takeHeard(), "connect 2+ ");
        EXPECT_EQ(account.uin, 3000000000u);
        EXPECT_EQ(std::string(account.signature.begin(), account.signature.end()),
                  std::string("sig\0nature", 10));
        EXPECT_EQ(std::string(account.key.begin(), account.key.end()), "0123456789abcdef");
        EXPECT_EQ(login().GetAccountType(), type);
        EXPECT_EQ(login().GetBase64WebSKey(), "WEB;KEY");
    }
    EXPECT_EQ(web.requests.back().cookie,
              "openid=OPEN; accesstoken=TOKEN; uin=3000000000; webskey=WEBKEY; accounttype=4; clienttype=64; "
              "gameid=87; appid=; channelid=0; systemversion=0");
    for (const char* secret : {"OPEN", "TOKEN", "WEB", "nature", "0123456789abcdef"})
        EXPECT_EQ(logged.find(secret), std::string::npos) << secret;
    EXPECT_NE(logged, "");
}

TEST_F(GameLoginTest, WhatIsNoWholeAcceptanceIsARefusal) {
    const Json::Value null;
    auto with = [&](const char* member, const Json::Value& value) {
        begin();
        Json::Value others;
        others[member] = value;
        web.answer(service.accept(web.requests.back(), others));
    };
    auto with200 = [&](const char* body) { begin(), web.answer(body); };
    const std::pair<const char*, std::function<void()>> cases[] = {
        {"refused", [&] { with("result", 5); }},
        {"no result", [&] { with("result", null); }},
        {"no user id", [&] { with("myuin", null); }},
        {"user id below 0", [&] { with("myuin", -1); }},
        {"no signature", [&] { with("skey", null); }},
        {"foreign key", [&] { with("enckey", Service::encrypt("0123456789abcdef", "fedcba9876543210")); }},
        {"no cipher", [&] { with("enckey", "?"); }},
        {"list", [&] { with200("[]"); }},
        {"number", [&] { with200("5"); }},
        {"cut", [&] { with200(R"({"result":0,"myu)"); }},
        {"status 500", [&] { begin(), web.answer(service.accept(web.requests.back()), 500); }},
        {"no status", [&] { begin(), web.answer("", 0); }},
        {"silence", [&] { begin(), timers.advance(15s); }},
    };
    for (const auto& [name, fail] : cases) {
        fail();
        EXPECT_EQ(takeHeard(), "1+ 2- ") << name;
        EXPECT_EQ(account.uin, 0u) << name;
        EXPECT_TRUE(account.signature.empty()) << name;
        timers.advance(60s);
        EXPECT_EQ(takeHeard(), "") << name;
    }
    beginAndAccept();
    EXPECT_EQ(takeHeard(), "1+ connect 2+ ") << "the next try";
}

TEST_F(GameLoginTest, ARefusalLeavesTheKeysOfTheLoginBefore) {
    EXPECT_EQ(login().GetAccountFromZankLogin().reply.result, -1);
    beginAndAccept();
    begin();
    web.answer(R"({"result":5,"resultstr":"no"})");
    const SafeLoginReply& last = login().GetAccountFromZankLogin().reply;
    EXPECT_EQ(std::to_string(last.result) + last.resultText, "5no");
    EXPECT_EQ(last.myUin, 3000000000u);
    EXPECT_EQ(login().GetBase64WebSKey(), "WEB;KEY");
    EXPECT_EQ(login().GetAccountFromLurviLogin().reply.myUin, SafeLoginReply::kNobody);
}

TEST_F(GameLoginTest, ALateReplyChangesNothing) {
    const std::pair<const char*, std::function<void()>> ends[] = {
        {"cancel", [&] { hall().CancelLoginProcess(); }},
        {"log out", [&] { hall().Exit(); }},
        {"another account", [&] { begin(LOGINTYPE_LURVI, "OTHER"); }},
    };
    for (const auto& [name, end] : ends) {
        begin();
        const std::string reply = service.accept(web.requests.back());
        const auto answer = web.answers.back();
        end();
        takeHeard();
        answer({200, reply});
        EXPECT_EQ(takeHeard(), "") << name;
        EXPECT_EQ(account.uin, 0u) << name;
    }
    web.answer(service.accept(web.requests.back()));
    EXPECT_EQ(takeHeard(), "connect 2+ ") << "the other account's own reply";
    EXPECT_EQ(login().GetOpenID(), "OTHER");

    begin();
    const std::string reply = service.accept(web.requests.back());
    takeHeard();
    tamboHall.reset();
    web.answer(reply);
    EXPECT_EQ(takeHeard(), "");
}

TEST_F(GameLoginTest, NewTokensOfTheAccountLeaveItsLoginAlone) {
    begin();
    login().SetLoginInfo("OPEN", "NEW", LOGINTYPE_ZANK);
    web.answer(service.accept(web.requests.back()));
    EXPECT_EQ(takeHeard(), "1+ connect 2+ ");
    EXPECT_EQ(login().GetAccessToken(), "NEW");

    begin();
    login().SetLoginInfo("OTHER", "TOKEN", LOGINTYPE_ZANK);
    web.answer(service.accept(web.requests.back()));
    EXPECT_EQ(takeHeard(), "1+ ") << "he is somebody else now";
}

TEST_F(GameLoginTest, SendsNothingThatCannotBeProven) {
    hall().SetPublicKeyPath("/nowhere.key");
    begin();
    EXPECT_EQ(takeHeard(), "1- ");
    hall().SetPublicKeyPath(keyFile);
    begin(LOGINTYPE_ZANK, std::string(129, 'o'));  // the key has 128 bytes
    EXPECT_EQ(takeHeard(), "1- ");
    begin(LOGINTYPE_GUEST);
    begin(static_cast<LOGINTYPE>(7));
    EXPECT_EQ(takeHeard(), "");
    EXPECT_EQ(login().GetAccountType(), 0);
    EXPECT_EQ(login().GetOpenID(), "");
    EXPECT_TRUE(web.requests.empty());

    SetClientHttpsRequestHook(nullptr);
    begin();
    EXPECT_EQ(takeHeard(), "1- ");
    timers.advance(60s);
    EXPECT_EQ(takeHeard(), "");
}

TEST_F(GameLoginTest, KnowsTheMembershipOfTheAccountAlone) {
    Json::Value member;
    member["IndentBuf"] = base64_encode(Bytes{0x80, 0x0B});
    beginAndAccept(LOGINTYPE_ZANK, "OPEN", member);
    EXPECT_EQ(login().GetZankVipInfo(), 2);
    EXPECT_EQ(login().GetZankVip(), 7);
    EXPECT_EQ(login().GetZankVipLevel(), 2);
    begin(LOGINTYPE_LURVI);
    EXPECT_EQ(login().GetZankVip(), 0);
    EXPECT_TRUE(login().IsZankVip4Year());
    beginAndAccept();
    EXPECT_FALSE(login().IsZankVip());
}

TEST_F(GameLoginTest, ASinkMayLogOutWhenItHearsOfTheLogin) {
    onAccepted = [&] { hall().Exit(); };
    beginAndAccept();
    EXPECT_EQ(web.requests.size(), 1u) << "no profile is asked for";
    onAccepted = [&] { tamboHall.reset(); };
    beginAndAccept();
    EXPECT_FALSE(tamboHall);
    EXPECT_TRUE(timers.isIdle());
}

TEST_F(GameLoginTest, BringsTheOwnProfile) {
    beginAndAccept();
    takeHeard();
    web.answer(R"({"ret":0,"nickName":"小红","gender":"女","picture40":"p40","picture100":""})");
    EXPECT_EQ(takeHeard(), "info0:小红,F,p40 end ");
    EXPECT_EQ(store().GetNickName() + store().GetHeadUrl(), "小红p40");
    EXPECT_EQ(store().GetGender(), 2);
    EXPECT_TRUE(login().isSelfInfoIn());

    beginAndAccept(LOGINTYPE_LURVI);
    takeHeard();
    const std::string nick(60, 'n');
    web.answer(R"({"profilelist":[{"openid":"OPEN","nickname":")" + nick +
               R"(","sex":1,"picture":"p"},{"nickname":"b"}]})");
    EXPECT_EQ(takeHeard(), "info0:" + nick + ",M,p/96 end ");
    EXPECT_EQ(store().GetNickName(), std::string(39, 'n'));
    EXPECT_EQ(login().GetAccountFromLurviLogin().nickName, std::string(39, 'n'));
    EXPECT_TRUE(timers.isIdle());
}

TEST_F(GameLoginTest, GoesOnWithoutAProfile) {
    beginAndAccept();
    web.answer(R"({"ret":0,"nickName":"nick"})");
    for (const char* reply : {"[]", "5", "<html>", R"({"lists":3})", R"({"ret":-5,"nickName":""})"}) {
        beginAndAccept();
        takeHeard();
        web.answer(reply);
        EXPECT_TRUE(takeHeard().ends_with(" end ")) << reply;
        EXPECT_EQ(store().GetNickName(), "nick") << reply;
    }
    beginAndAccept();
    takeHeard();
    web.answer("", 500);
    timers.advance(9s);
    EXPECT_FALSE(login().isSelfInfoIn());
    timers.advance(1s);
    EXPECT_EQ(takeHeard(), "end ");

    Json::Value another;
    another["myuin"] = 7;
    const auto late = web.answers.back();
    beginAndAccept(LOGINTYPE_ZANK, "OTHER", another);
    EXPECT_EQ(store().GetNickName(), "") << "it was another player's";
    takeHeard();
    late({200, R"({"ret":0,"nickName":"late"})"});
    EXPECT_EQ(takeHeard(), "");
}

}  // namespace
}  // namespace SorvGame
