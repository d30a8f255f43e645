#include "hall/core/login/ZankLoginInfo.h"

#include "hall/platform/text/Utf8.h"

namespace SorvGame {
namespace {

constexpr std::size_t kMaxNickName = 40;
constexpr std::size_t kMaxHeadUrl = 255;

// Texts come out of fixed fields: the first zero byte ends them.
std::string_view untilZero(std::string_view text) {
    return text.substr(0, text.find('\0'));
}

}  // namespace

void CZankLoginInfoImp::end() {
    self_ = nullptr;
}

std::uint32_t CZankLoginInfoImp::GetUIN() const {
    return self_ ? self_->GetUIN() : 0;
}
std::vector<std::uint8_t> CZankLoginInfoImp::GetSignature() const {
    return self_ ? self_->GetSignature() : std::vector<std::uint8_t>();
}
CryptKey CZankLoginInfoImp::GetCryptKey() const {
    return self_ ? self_->GetCryptKey() : CryptKey();
}

void CZankLoginInfoImp::SetUIN(std::uint32_t uin) {
    if (self_) self_->SetUIN(uin);
}
void CZankLoginInfoImp::SetSignature(std::span<const std::uint8_t> signature) {
    if (self_) self_->SetSignature(signature);
}
void CZankLoginInfoImp::SetCryptKey(std::span<const std::uint8_t> key) {
    if (self_) self_->SetCryptKey(key);
}

void CZankLoginInfoImp::SetZankBaseInfo(const _tagZankBaseInfo& info) {
    profile_ = info;
    SetZankInfoNickName(info.nickName);
}

void CZankLoginInfoImp::SetZankInfoNickName(std::string_view nickName) {
    profile_.nickName = ZKGPlatform::CutUtf8(untilZero(nickName), kMaxNickName);
}

void CZankLoginInfoImp::SetHeadUrl(std::string_view url) {
    headUrl_ = untilZero(url).substr(0, kMaxHeadUrl);
}

void CZankLoginInfoImp::SetHeadUrlLen(std::size_t length) {
    headUrl_.resize(std::min(length, headUrl_.size()));
}

}  // namespace SorvGame
