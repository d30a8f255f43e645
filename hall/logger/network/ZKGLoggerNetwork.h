// The link to the logging server. The client says hello there now and then, tells who plays and how much he has logged,
// and hears whether somebody wants to see it, or has other settings for the log.
//
//     logger->Startup(10240, std::make_unique<ZKGLoggerNetwork>(*logger, EConnType::Short, 87), 87);
//
// Packages and messages are those of the hall's other links. Their key is drawn here for each account, and travels with
// every hello, sealed with a key that server and clients share. Whoever answers must know it.
#pragma once

#include "hall/core/timers/Timers.h"
#include "hall/logger/LoggerNetwork.h"
#include "hall/platform/crypto/Random.h"
#include "hall/platform/crypto/Tea.h"
#include "hall/platform/net/ZKGTcpConnection.h"

namespace ZKGLoggerSystem {

enum class EConnType { Lasting = 1, Short = 2 };  // closed after some seconds

class ZKGLoggerNetwork final : public ILoggerNetwork, ZKGPlatform::ITcpConnectionObserver {
public:
    ZKGLoggerNetwork(ILoggerNetworkObserver& observer, EConnType type, std::int32_t appId,
                     SorvGame::RandomSource random = SorvGame::SecureRandom);
    ~ZKGLoggerNetwork() override { Shutdown(); }

    void SetCryptKey(const std::string& key) override;  // one of more than 16 bytes is none
    void SetAccount(std::uint32_t uin, const std::string& account, std::int32_t accountType) override;
    bool SayLogHello() override;  // false when there is no way to the server
    void Shutdown() override;

private:
    using Key = std::array<std::uint8_t, 16>;

    Key drawKey() const;
    std::int16_t dialogId() const { return accountType_ == 1 ? -3 : -1; }
    SorvGame::Bytes writeHello(const LogHello& hello) const;
    bool Connect();
    bool deliver(SorvGame::Bytes hello);
    void take(SorvGame::BytesView package);
    void lose();

    void OnTcpConnected(int code) override;
    void OnTcpDisconnected(int code) override;
    void OnTcpRecv(int code, std::span<const std::uint8_t> data) override;
    void OnTcpSent(int, std::span<const std::uint8_t>) override {}

    ILoggerNetworkObserver& observer_;
    const EConnType type_;
    const std::int32_t appId_;
    const SorvGame::RandomSource random_;
    const SorvGame::CSymmetryCrypt crypt_;

    Key sealingKey_{}, helloKey_{};
    std::uint32_t uin_ = 0;
    std::string account_;
    std::int32_t accountType_ = 0;
    SorvGame::Bytes proof_;  // the hello key, sealed
    std::int32_t hellos_ = 0;

    ZKGPlatform::ZKGTcpConnection* link_ = nullptr;
    SorvGame::Bytes waiting_;   // the latest hello, while the link is not up
    SorvGame::Bytes received_;  // the beginning of a package
    SorvGame::Timer next_, life_;
};

}  // namespace ZKGLoggerSystem
