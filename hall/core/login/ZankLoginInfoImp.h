#pragma once

#include "hall/core/login/ZankLoginInfo.h"

namespace SorvGame {

class CZankLoginInfoImp final : public JBX::IEventProducerImpl<IZankLoginInfoEvent, IZankLoginInfo> {
public:
    bool Initialize() override;

    void SetZankSelfInfo(IZankSelfInfo* info) override;
    void OnLoginSuccess() override { FireEvent(&IZankLoginInfoEvent::OnAuthSuccess); }

    std::uint32_t GetUIN() const override;
    void SetUIN(std::uint32_t uin) override;
    std::vector<std::uint8_t> GetSignature() const override;
    void SetSignature(std::span<const std::uint8_t> signature) override;
    CryptKey GetCryptKey() const override;
    void SetCryptKey(std::span<const std::uint8_t> key) override;

    void SetZankBaseInfo(const _tagZankBaseInfo& info) override;
    std::int8_t GetGender() const override { return profile_.gender; }
    void SetZankInfoGender(std::int8_t gender) override { profile_.gender = gender; }
    std::uint8_t GetAge() const override { return profile_.age; }
    std::uint16_t GetZankFaceID() const override { return profile_.faceId; }
    const std::string& GetNickName() const override { return profile_.nickName; }
    void SetZankInfoNickName(std::string_view nickName) override;
    const std::string& GetHeadUrl() const override { return headUrl_; }
    void SetHeadUrl(std::string_view url) override;

private:
    IZankSelfInfo* self_ = nullptr;
    _tagZankBaseInfo profile_;
    std::string headUrl_;
};

}  // namespace SorvGame
