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

#include "hall/core/events/Event.h"
#include "hall/core/modules/Modules.h"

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
    std::int8_t gender = 0;  // 1 male
    std::uint8_t age = 0;
    std::uint16_t faceId = 0;
    std::string nickName;
};

class IZankLoginInfo : public ITamboObject, public JBX::IEventProducer<IZankLoginInfoEvent> {
public:
    static constexpr auto ModuleId = eumMODULEID::ZankLoginInfo;

    virtual void SetZankSelfInfo(IZankSelfInfo* info) = 0;  // null keeps the one before
    virtual void OnLoginSuccess() = 0;

    // Without self information there is no user id (0), no signature and a key of zeros.
    virtual std::uint32_t GetUIN() const = 0;
    virtual void SetUIN(std::uint32_t uin) = 0;
    virtual std::vector<std::uint8_t> GetSignature() const = 0;
    virtual void SetSignature(std::span<const std::uint8_t> signature) = 0;
    virtual CryptKey GetCryptKey() const = 0;
    virtual void SetCryptKey(std::span<const std::uint8_t> key) = 0;

    virtual void SetZankBaseInfo(const _tagZankBaseInfo& info) = 0;
    virtual std::int8_t GetGender() const = 0;
    virtual void SetZankInfoGender(std::int8_t gender) = 0;
    virtual std::uint8_t GetAge() const = 0;
    virtual std::uint16_t GetZankFaceID() const = 0;
    virtual const std::string& GetNickName() const = 0;  // at most 40 bytes
    virtual void SetZankInfoNickName(std::string_view nickName) = 0;
    virtual const std::string& GetHeadUrl() const = 0;  // at most 255 bytes
    virtual void SetHeadUrl(std::string_view url) = 0;
};

}  // namespace SorvGame
