// What the messaging services tell of the player's accounts there, beside who he is (LoginInfoManager.h): tokens, name,
// picture, purse. It proves the account: never log it.
//
// Times are in seconds since 1970.
#pragma once

#include <cstdint>
#include <string>

namespace game {

enum class LoginType : std::int32_t { None = 0, Lurvi = 1, Zank = 2, Guest = 3 };

// How a login begins: the player is asked who he is, or the account of the last login is taken.
enum class LoginHandleType : std::int32_t { Asked = 0, Stored = 1 };

class LoginRecord {
public:
    // --- The account in use. Unless it is Zank's, Lurvi's counts as that.
    const std::string& getOpenID() const { return current().openid; }
    std::uint32_t getUin() const { return current().uin; }
    bool isAccessTokenOK() const;
    bool isPayTokenOK() const;
    const std::string& getPayPF() const { return current().payPf; }
    const std::string& getMyFaceUrl() const { return current().faceUrl; }
    void setMyFaceUrl(std::string url) { current().faceUrl = std::move(url); }
    const std::string& getMyNick() const { return current().nick; }  // in GB2312
    void setMyNick(const std::string& nick);                         // with blanks for emoji
    int getMyGender() const { return current().gender; }
    void setMyGender(int gender) { current().gender = gender; }
    std::uint32_t getDefaultMoney() const { return current().defaultMoney; }
    void setDefaultMoney(std::uint32_t money) { current().defaultMoney = money; }

    // --- Zank's
    bool isZankLoginAble() const { return type_ == LoginType::Zank && zank_.uin != 0; }
    void setZankOpenID(std::string openid) { zank_.openid = std::move(openid); }
    void setZankUin(std::uint32_t uin) { zank_.uin = uin; }
    void setZankTokenAndExpireTime(std::string token, int expires) {
        zank_.accessToken = {std::move(token), expires};
    }
    void setZankPayToken(std::string token, int expires) { zank_.payToken = {std::move(token), expires}; }
    void setZankSkeyAndExpireTime(std::string skey, int expires) { zank_.skey = {std::move(skey), expires}; }
    const std::string& getZankSkey() const { return zank_.skey.text; }
    void setZankPayPF(std::string pf) { zank_.payPf = std::move(pf); }
    void setZankPayUsrQuaState(int state) { zank_.payUsrQuaState = state; }
    int getZankPayUsrQuaState() const { return zank_.payUsrQuaState; }
    void setZankSid(std::string sid) { sid_ = std::move(sid); }
    const std::string& getZankSid() const { return sid_; }
    void setZankStWeb(std::string ticket) { stWeb_ = std::move(ticket); }
    const std::string& getZankStWeb() const { return stWeb_; }

    // --- Lurvi's, which pays with the access token
    bool isLRVLoginAble() const { return type_ == LoginType::Lurvi && lurvi_.uin != 0; }
    void setLRVOpenID(std::string openid) { lurvi_.openid = std::move(openid); }
    void setLRVUin(std::uint32_t uin) { lurvi_.uin = uin; }
    void setLRVTokenAndExpireTime(std::string token, int expires) {
        lurvi_.accessToken = lurvi_.payToken = {std::move(token), expires};
    }
    void setLRVSkey(std::string skey) { lurvi_.skey.text = std::move(skey); }
    const std::string& getLRVSkey() const { return lurvi_.skey.text; }
    void setLRVPayPF(std::string pf) { lurvi_.payPf = std::move(pf); }
    void setLRVPayUsrQuaState(int state) { lurvi_.payUsrQuaState = state; }
    int getLRVPayUsrQuaState() const { return lurvi_.payUsrQuaState; }

    // --- A guest's
    bool isGuestLoginAble() const { return type_ == LoginType::Guest && guest_.uin != 0; }
    void setGuestUin(std::uint32_t uin) { guest_.uin = uin; }
    void setGuestOpenID(std::string openid) { guest_.openid = std::move(openid); }
    void setGuestAccesstoken(std::string token, int expires) {
        guest_.accessToken = {std::move(token), expires};
    }
    void setGuestPF(std::string pf, std::string pfKey) {
        guest_.payPf = std::move(pf);
        guest_.pfKey = std::move(pfKey);
    }
    void resetGuestInfo() { guest_ = {}; }

protected:
    struct Secret {
        std::string text{};
        std::int64_t expires = 0;
    };
    struct Account {
        std::string openid{};
        std::uint32_t uin = 0;
        Secret accessToken{}, payToken{}, skey{};
        std::string payPf{}, pfKey{};
        std::int32_t payUsrQuaState = 0;
        std::string faceUrl{}, nick{};
        std::int32_t gender = 1;
        std::uint32_t defaultMoney = 0;
    };
    const Account& current() const { return type_ == LoginType::Zank ? zank_ : lurvi_; }
    Account& current() { return type_ == LoginType::Zank ? zank_ : lurvi_; }

    LoginType type_ = LoginType::None;
    Account zank_, lurvi_, guest_;
    std::string sid_, stWeb_;  // Zank's, and they outlast a logout
};

}  // namespace game
