// Who is logged in: the profile that the login replies bring, and the account's user id, signature and
// session key, which lie with the game (`IZankSelfInfo`), so that game and hall share one copy.
//
// After each login `OnLoginSuccess` tells the listeners; the links then take over the new credentials.
#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "hall/core/TamboHall.h"
#include "hall/core/events/Event.h"

namespace SorvGame {

using CryptKey = std::array<std::uint8_t, 16>;

// The account's credentials, kept by the game.
class IZankSelfInfo {
public:
    virtual ~IZankSelfInfo() = default;
    virtual std::uint32_t GetUIN() const = 0;
    virtual void SetUIN(std::uint32_t uin) = 0;
    virtual std::vector<std::uint8_t> GetSignature() const = 0;  // at most 255 bytes
    virtual void SetSignature(std::span<const std::uint8_t> signature) = 0;
    virtual CryptKey GetCryptKey() const = 0;
    virtual void SetCryptKey(std::span<const std::uint8_t> key) = 0;
};

class IZankLoginInfoEvent : public JBX::IEvent {
public:
    virtual void OnAuthSuccess() {}
};

struct _tagZankBaseInfo {
    std::uint32_t value = 0;  // the account service's own
    std::int8_t gender = 0;   // 1 male
    std::uint8_t age = 0;
    std::uint16_t faceId = 0;
    std::string nickName;
};

class CZankLoginInfoImp final : public HallPart, public JBX::IEventProducerImpl<IZankLoginInfoEvent> {
public:
    void SetZankSelfInfo(IZankSelfInfo* info) { self_ = info; }
    void OnLoginSuccess() { FireEvent(&IZankLoginInfoEvent::OnAuthSuccess); }
    void end() override;

    // Without self information there is no user id (0), no signature and a key of zeros.
    std::uint32_t GetUIN() const;
    void SetUIN(std::uint32_t uin);
    std::vector<std::uint8_t> GetSignature() const;
    void SetSignature(std::span<const std::uint8_t> signature);
    CryptKey GetCryptKey() const;
    void SetCryptKey(std::span<const std::uint8_t> key);

    void SetZankBaseInfo(const _tagZankBaseInfo& info);
    std::int8_t GetGender() const { return profile_.gender; }
    void SetZankInfoGender(std::int8_t gender) { profile_.gender = gender; }
    std::uint8_t GetAge() const { return profile_.age; }
    std::uint16_t GetZankFaceID() const { return profile_.faceId; }
    const std::string& GetNickName() const { return profile_.nickName; }  // at most 40 bytes
    void SetZankInfoNickName(std::string_view nickName);
    const std::string& GetHeadUrl() const { return headUrl_; }  // at most 255 bytes
    void SetHeadUrl(std::string_view url);
    void SetHeadUrlLen(std::size_t length);  // only shortens it

private:
    IZankSelfInfo* self_ = nullptr;
    _tagZankBaseInfo profile_;
    std::string headUrl_;
};

}  // namespace SorvGame
