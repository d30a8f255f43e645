#include "hall/logger/network/ZKGLoggerNetwork.h"

#include <algorithm>

#include "clocks/Clocks.h"
#include "hall/log/Log.h"
#include "hall/logger/LoggerSettings.h"
#include "hall/platform/net/Frame.h"
#include "hall/platform/system/ZKGSystem.h"
#include "hall/protocol/DecodeHelper.h"
#include "hall/protocol/EncodeHelper.h"
#include "hall/protocol/Message.h"
#include "hall/protocol/Package.h"

namespace ZKGLoggerSystem {
namespace {

using namespace SorvGame;
using namespace std::chrono_literals;

constexpr std::int16_t kHello = 20400, kAnswer = 20401;
constexpr std::uint8_t kService = 147;

std::int32_t clientType() {
    constexpr int kIos = 2;
    const auto* system = ZKGPlatform::ZKGSystem::GetInstance();
    return system && system->GetPlatform() == kIos ? 13 : 64;
}

}  // namespace

ZKGLoggerNetwork::ZKGLoggerNetwork(ILoggerNetworkObserver& observer, EConnType type, std::int32_t appId,
                                   RandomSource random)
    : observer_(observer), type_(type), appId_(appId), random_(random), crypt_(random) {
    SetCryptKey(GetLoggerSettings().sealingKey);
}

void ZKGLoggerNetwork::SetCryptKey(const std::string& key) {
    if (key.size() > sealingKey_.size()) return;
    sealingKey_ = {};
    std::ranges::copy(key, sealingKey_.begin());
}

// Of letters, as the server expects it.
ZKGLoggerNetwork::Key ZKGLoggerNetwork::drawKey() const {
    constexpr std::string_view kLetters = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ";
    Key key;
    for (std::uint8_t& letter : key) {
        std::uint32_t drawn = 0;
        random_({reinterpret_cast<std::uint8_t*>(&drawn), sizeof drawn});
        letter = std::uint8_t(kLetters[drawn % kLetters.size()]);
    }
    return key;
}

void ZKGLoggerNetwork::SetAccount(std::uint32_t uin, const std::string& account, std::int32_t accountType) {
    uin_ = uin;
    account_ = account;
    accountType_ = accountType;
    helloKey_ = drawKey();
    CEncodeHelper proof;
    proof.EncodeBuffer(helloKey_);
    proof.EncodeBuffer(std::array<std::uint8_t, 12>{});
    proof.EncodeInt32(uin);
    proof.EncodeInt32(std::uint32_t(clocks::seconds()));
    proof_ = crypt_.SymEnCrypt(proof.bytes(), sealingKey_);
}

Bytes ZKGLoggerNetwork::writeHello(const LogHello& hello) const {
    constexpr std::uint32_t kVersion = 1 << 24;  // 1.0
    CEncodeHelper body;
    for (const std::uint32_t number :
         {uin_, std::uint32_t(accountType_), std::uint32_t(appId_), std::uint32_t(clientType()), kVersion})
        body.EncodeInt32(number);
    body.EncodeBuffer(hello.digest);
    body.EncodeInt32(0);
    body.EncodeInt16(5);
    body.EncodeTLVBuffer(2, account_);
    body.EncodeTLVInt(20, hello.since);
    body.EncodeTLVInt(21, std::uint32_t(clocks::seconds()));
    body.EncodeTLVInt(22, hello.bytesWritten);
    body.EncodeTLVInt(23, std::uint32_t(hello.level));

    const Bytes message = writeMessage(
        {{.shMsgID = kHello, .type = 2, .sequence = hellos_, .service = kService}, body.bytes()});
    return writePackage({{.headField = hellos_, .sdialogID = dialogId(), .uin = uin_, .signature = proof_},
                         crypt_.SymEnCrypt(message, helloKey_)});
}

bool ZKGLoggerNetwork::SayLogHello() {
    const LogHello hello = observer_.GetLogHello();
    next_.every(hello.interval, [this] { SayLogHello(); });
    ++hellos_;
    hall::log(
        hall::LogLevel::Info, "ZelSDK",
        "SayLogHello m_unUin = " + std::to_string(uin_) + ", nDialogID = " + std::to_string(dialogId()) +
            ", m_eAccountType = " + std::to_string(accountType_) + ", m_nAppID = " + std::to_string(appId_) +
            ", m_unClientType = " + std::to_string(clientType()));
    return Connect() && deliver(writeHello(hello));
}

bool ZKGLoggerNetwork::Connect() {
    auto* system = ZKGPlatform::ZKGSystem::GetInstance();
    if (link_ || !system) return link_;
    const LoggerSettings& settings = GetLoggerSettings();
    auto* link = system->GetConnectionPool().GetFreeConnection();
    if (!link || settings.serverHost.empty()) return false;
    link->SetConnectionObserver(this);
    if (link->Connect(settings.serverHost, settings.serverPort, 20s)) link_ = link;
    return link_;
}

bool ZKGLoggerNetwork::deliver(Bytes hello) {
    if (link_->GetState() == ZKGPlatform::ZKGTcpConnection::State::Connected) return link_->Send(hello);
    waiting_ = std::move(hello);
    return true;
}

void ZKGLoggerNetwork::lose() {
    life_.stop();
    waiting_.clear();
    received_.clear();
    if (auto* link = std::exchange(link_, nullptr)) {
        link->Disconnect();
        link->SetConnectionObserver(nullptr);
    }
}

void ZKGLoggerNetwork::Shutdown() {
    next_.stop();
    lose();
}

void ZKGLoggerNetwork::OnTcpConnected(int code) {
    if (code != 0) return lose();
    link_->Send(std::exchange(waiting_, {}));
    if (type_ == EConnType::Short) life_.once(5s, [this] { lose(); });
}

void ZKGLoggerNetwork::OnTcpDisconnected(int) {
    lose();
}

void ZKGLoggerNetwork::OnTcpRecv(int code, std::span<const std::uint8_t> data) {
    if (code != 0) return;
    received_.insert(received_.end(), data.begin(), data.end());
    while (link_) {
        const auto length = frameLength(received_);
        if (!length) return lose();
        if (*length == 0) return;
        const Bytes package(received_.begin(), received_.begin() + *length);
        received_.erase(received_.begin(), received_.begin() + *length);
        take(package);
    }
}

// Only the server can know the key.
void ZKGLoggerNetwork::take(SorvGame::BytesView bytes) {
    const auto package = readPackage(bytes);
    if (!package || !package->head.isEncrypted) return;
    const auto plain = crypt_.SymDeCrypt(package->body, helloKey_);
    const auto message = plain ? readMessage(*plain) : std::nullopt;
    if (!message || message->head.shMsgID != kAnswer) return;

    CDecodeHelper in(message->body);
    in.Skip(3 * 4);
    const std::uint32_t start = in.DecodeInt32(), end = in.DecodeInt32(), size = in.DecodeInt32();
    in.Skip(4);
    in.Skip(std::uint16_t(in.DecodeInt16()));
    ZKGLoggerConfig::Digest digest{};
    std::ranges::copy(in.DecodeBuffer(digest.size()), digest.begin());
    const auto text = in.DecodeBuffer(std::uint16_t(in.DecodeInt16()));
    const std::string document(text.begin(), std::ranges::find(text, 0));
    if (in.isComplete()) observer_.OnLogHelloResp(start, end, size, digest, document);
}

}  // namespace ZKGLoggerSystem
